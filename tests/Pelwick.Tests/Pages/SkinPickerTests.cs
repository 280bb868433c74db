namespace Pelwick.Tests.Pages;

public sealed class SkinPickerTests : IDisposable
{
    private readonly ProfileFolder folder = new();
    private readonly Stage stage = new();
    private readonly Node table;

    public SkinPickerTests()
    {
        ProfileService.CreateSlot(0, null);
        ProfileService.CompleteStoryOpening();
        table = new("Table") { SizeDelta = Screen.DesignSize };
        table.Add<Canvas>();
    }

    public void Dispose()
    {
        Loop.Reset();
        folder.Dispose();
    }

    [Fact]
    public void ThePlayerDressesHisGeneral()
    {
        SkinPage.ShowForGeneral(table, GeneralId.Beskorn);
        Assert.Empty(table.Children);

        SkinPage.ShowForGeneral(table, GeneralId.Tarnovel);
        stage.Step();
        Assert.True(stage.Shows("当前：默认原画"));
        stage.Click(AtHome.Card("苍龙武圣").previewButton!.Node).Click("使用皮肤");
        Assert.Equal("tarnovel-canglong", ProfileService.SelectedSkin(GeneralId.Tarnovel));
        Assert.True(stage.Shows("当前：苍龙武圣"));

        stage.Click("原画").Press(Key.Escape);
        Assert.False(stage.Shows("皮肤原画"));
        stage.Press(Key.Escape);
        Assert.Empty(table.Children);
    }

    [Fact]
    public void OnlyAPriceOutOfReachIsRed()
    {
        const int Price = ProfileService.SkinPrice;
        ProfileService.Data.currency!.coins = Price - 1;
        SkinPage.Show(table, GeneralId.Anon, null);
        Assert.Contains(GameUiTheme.Price($"{Price} 铜钱", isPayable: false), stage.Texts);

        stage.Press(Key.Escape);
        ProfileService.Data.currency.coins = Price;
        SkinPage.Show(table, GeneralId.Anon, null);
        Assert.Contains($"{Price} 铜钱", stage.Texts);
    }

    [Fact]
    public void HisGreatSkillShowsTheSkinThatHeWears()
    {
        ProfileService.GetGeneral(nameof(GeneralId.Vellicor))!.owned = true;
        ProfileService.TryEquipSkin(GeneralId.Vellicor, "vellicor-kunpeng");
        var player = new Node("Player").Add<Player>();
        player.generalId = GeneralId.Vellicor;

        Assert.True(SpecialSkillCinematicController.TryDescribe(player, "逍遥游", out _, out var figure));
        Assert.Equal(GeneralSkinCatalog.Find("vellicor-kunpeng")!.ArtPath, figure);
    }

    [Fact]
    public void TheLooksOfOthersCanOnlyBeSeen()
    {
        var other = new Node("Other", table).Add<Player>();
        (other.generalId, other.isAI) = (GeneralId.Drummet, true);
        SkinPage.Show(table, GeneralId.Drummet, other);
        stage.Step();
        Assert.True(stage.Shows("其他玩家的皮肤仅可查看"));
        Assert.False(stage.Find("useButton").Get<Button>()!.Interactable);
    }
}
