using Pelwick.Launcher;

namespace Pelwick.Tests.Pages;

/// <summary>From the first start to the first battle and back, with mouse and keyboard alone.</summary>
public sealed class RoadTests : IDisposable
{
    /// <summary>Game time within which a battle ends.</summary>
    private const float LongestBattle = 3600;

    private readonly ProfileFolder folder = new();
    private readonly List<string> errors = [];
    private Stage stage = null!;

    public RoadTests()
    {
        Chance.Seed(11);
        Log.Written += Note;
    }

    public void Dispose()
    {
        Log.Written -= Note;
        Loop.Reset();
        folder.Dispose();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ANewPlayerFightsTheFirstBattleAndKeepsWhatItBrings(bool watchesTheStory)
    {
        Start();
        stage.Click("开始游戏").Wait(1).Click("创建存档").Wait(1.5f);
        if (watchesTheStory)
            LiveThroughTheStory();
        else
            stage.Click("跳过剧情").Wait(4);
        stage.Type("阿明").Click("进入游戏").Wait(1);
        Shows("MainMenu", "阿明", $"Lv. {ProfileService.Data.accountLevel}", "青铜");

        stage.Click("选择模式").Wait(1).Click("modes[0]/selectButton").Wait(1);
        stage.Click("candidates[0]/highlight/rerollButton").Click("candidates[1]/highlight/selectButton");
        Shows("RankedDraft", $"换将卡 × {ProfileService.StarterRerollCards - 1} · 每位候选仅可换 1 次", $"已选：{GeneralCatalog.Get(GameSession.SelectedGeneral).Name}");
        stage.Click("确认出战").Wait(1);
        Fight();
        stage.Click("返回大厅").Wait(1);
        Shows("MainMenu", "阿明");
        var kept = ProfileService.Data;

        folder.Restart();
        Start();
        stage.Click("开始游戏").Wait(1);
        Shows("SaveSlots", "阿明", $"2 场 / {kept.stats!.wins} 胜");
        stage.Click("继续游戏").Wait(1);
        Shows("MainMenu", "阿明", $"Lv. {kept.accountLevel}", ProfileService.GetRankTitle(GameMode.Duel));
        Assert.Equal((kept.currency!.coins, ProfileService.StarterRerollCards - 1, 2), (ProfileService.Data.currency!.coins, ProfileService.ItemCount(InventoryItemId.GeneralRerollCard),
            ProfileService.Data.matchHistory!.Count));
        Assert.Empty(errors);
    }

    private void Note(LogLevel level, string line)
    {
        if (level >= LogLevel.Error)
            errors.Add(line);
    }

    private void Start()
    {
        stage = new();
        Preferences.SetString("LastAnnouncementVersion", ReleaseBuildInfo.Version);
        HotGameEntry.Start();
        stage.Wait(1);
    }

    private void LiveThroughTheStory()
    {
        while (stage.Find("nextButton").Get<Button>()!.Interactable)
            stage.Click("继续").Wait(0.1f);
        stage.Wait(1.5f);
        Fight();
        stage.Click("继续剧情").Wait(5);
    }

    private void Fight() => Assert.True(new Newcomer(stage).Play(LongestBattle), "The battle does not end.");

    private void Shows(string scene, params string[] texts)
    {
        Assert.Equal(scene, Scenes.Active.Name);
        Assert.All(texts, text => Assert.True(stage.Shows(text), $"{scene} does not show {text}: {string.Join(" | ", stage.Texts)}"));
    }
}
