/*
 * Plays through the pages where generals and skins are looked at, filtered and put on. The tests
 * click by visible text or node path and then compare the texts on show with the catalogues,
 * GameSession and the saved profile. Two things are kept apart throughout: the general whose
 * details are shown, and the one the player has chosen in GameSession.SelectedGeneral. The small
 * members at the end read the detail panel and set a filter without applying it.
 */
namespace Pelwick.Tests.Pages;

public sealed class CollectionTests : AtHome
{
    /// <summary>
    /// The tint expected on the portrait of a general who is not owned.
    /// </summary>
    private static readonly Color Dimmed = new(0.79f, 0.79f, 0.79f);

    [Fact]
    public void AFilterCountsFirstAndLeavesTheChosenGeneralAlone()
    {
        Open(GameSession.GeneralsScene);
        Pick("Drummet");
        Filter("神", "未拥有");
        // Ownership is left out of this count, so it fits the filter as long as a new profile owns
        // no general of this faction. The empty list further down rests on the same.
        var gods = GeneralCatalog.CreateSelectablePool().Count(general => FactionCatalog.For(general) == "神");
        Assert.True(stage.Shows($"符合条件：{gods} 名武将"));
        Assert.Equal("Drummet", Detail);
        stage.Click("应用");
        Assert.Equal("赫临", Detail);

        Filter("神", "已拥有");
        stage.Click("应用");
        Assert.True(stage.Shows("没有符合条件的武将"));
        Assert.False(stage.Shows("体力"));

        // Closing the window throws the reset away, so the old filter still holds. The reset takes
        // effect with 应用, as the next step shows.
        stage.Click("筛选").Click("重置").Click("overlay/closeButton");
        Assert.True(stage.Shows("没有符合条件的武将") && stage.Find("activeIndicator").IsActiveInTree);
        stage.Click("筛选").Click("重置").Click("应用");
        // Find throws when there is no such node in sight, which serves here as the proof that the
        // mark has gone.
        Assert.Throws<InvalidOperationException>(() => stage.Find("activeIndicator"));
        Assert.Equal(("赫临", Dimmed), (Detail, stage.Find("detailPanel/clip/figure/portrait").Get<Image>()!.Color));
        // The filter moved the details to another general, but that must not count as a choice of
        // the player.
        Assert.Equal(GeneralId.Drummet, GameSession.SelectedGeneral);
    }

    [Fact]
    public void AGeneralShowsSkillsLifeVoicesAndSkins()
    {
        Open(GameSession.GeneralsScene);
        Pick("Drummet");
        Assert.True(stage.Shows("【龙胆】") && stage.Shows("已拥有 · 对局选将时可用"));
        stage.Click("生平");
        Assert.True(stage.Shows(GeneralBios.For(GeneralId.Drummet)!));
        stage.Click("台词");
        Assert.True(stage.Shows("Drummet · 武将台词"));
        stage.Click("voices/window/closeButton").Click("皮肤");
        Assert.True(stage.Shows("Drummet · 皮肤"));
    }

    /// <summary>The bar itself is thinner than a hand is steady.</summary>
    [Fact]
    public void AListMovesWithAHandBesideItsBar()
    {
        // The pointer works in pixels, so the size is fixed: 720 below is the lower edge of the
        // window.
        Screen.Resize(1280, 720);
        Open(GameSession.GeneralsScene);
        stage.Click("台词").Wait(1);
        var list = stage.Find("voices/window/scroll").Get<ScrollView>()!;
        var handle = stage.Find("voices/window/bar/handle").ScreenRect;

        // Five pixels to the right of the handle, beside what is drawn of it.
        Pointer.Move(handle.Right + 5, handle.MidY);
        Pointer.Wheel(-1);
        stage.Wait(1);
        var turned = list.NormalizedPosition.Y;
        Pointer.Down();
        Pointer.Move(handle.Right + 5, 720);
        Pointer.Up();

        // The wheel has to move the list part of the way. At 0 already, the drag that follows
        // would prove nothing.
        Assert.InRange(turned, 0.01f, 0.99f);
        Assert.Equal(0, list.NormalizedPosition.Y);
    }

    [Theory]
    [InlineData("筛选")]
    [InlineData("台词")]
    [InlineData("皮肤")]
    public void AnExplanationMakesRoomForWhatOpens(string button)
    {
        Open(GameSession.GeneralsScene);
        // Opens an explanation straight from the skill text, so that there is one for the button
        // to push aside.
        stage.Find("skillBody").Get<DerivedSkillLinks>()!.Open(CardFactory.Create(CardType.Sha, CardSuit.Spade, 7));
        stage.Step();
        Assert.True(stage.Shows("释义"));

        stage.Click(button);

        Assert.False(stage.Shows("释义"));
    }

    [Fact]
    public void AnotherSaveOpensOnAGeneralOfItsOwn()
    {
        // SelectedGeneral belongs to the session and not to the save, so this choice could follow
        // the player into slot 1, where Anon is not owned.
        ProfileService.GetGeneral(nameof(GeneralId.Anon))!.owned = true;
        Open(GameSession.GeneralsScene);
        Pick(GeneralCatalog.Get(GeneralId.Anon).Name);

        ProfileService.CreateSlot(1, "乙");
        ProfileService.CompleteStoryOpening();
        ProfileService.Data.storyNameEntered = true;
        GameSession.EnterSelectedSlot();
        stage.Wait(1);
        Open(GameSession.GeneralsScene);

        Assert.True(stage.Shows("已拥有 · 对局选将时可用"));
        Assert.True(ProfileService.HasGeneral(GameSession.SelectedGeneral));
    }

    [Fact]
    public void AGeneralWhoBeginsWoundedSaysSo()
    {
        Open(GameSession.GeneralsScene);
        Pick("我的刀盾");
        Assert.True(stage.Shows("初始体力1/4，护甲3。"));
    }

    [Fact]
    public void ASkinIsPutOnAndTakenOff()
    {
        Open(GameSession.SkinsScene);
        stage.Click("收藏");
        Assert.Equal(GeneralSkinCatalog.All.Count(skin => skin.Coins > 0), Scenes.All<CatalogProductView>(includeInactive: false).Count());
        Pick("闪耀舞台");
        Assert.True(stage.Shows($"{ProfileService.SkinPrice} 铜钱 · 商店解锁") && stage.Shows("前往商店"));

        // Another tab moves the details to a skin of that tab, without a card being picked.
        stage.Click("免费");
        Assert.Equal("苍龙武圣", stage.Find("skinName").Get<Text>()!.Content);
        Pick("龙霄战神");
        stage.Click("使用皮肤");
        Assert.True(stage.Shows("当前使用中"));
        // The skin has to have been saved when it was put on, for nothing else saves it before the
        // restart.
        folder.Restart();
        Assert.Equal("drummet-longxiao", ProfileService.SelectedSkin(GeneralId.Drummet));

        stage.Click("恢复默认原画");
        Assert.Equal(GeneralSkinCatalog.DefaultId, ProfileService.SelectedSkin(GeneralId.Drummet));
    }

    [Fact]
    public void AtTheTopLevelTheBarIsFull()
    {
        var general = ProfileService.GetGeneral(nameof(GeneralId.Tarnovel))!;
        (general.level, general.exp) = (8, 4 * ProfileService.GeneralExpPerLevel);
        Open(GameSession.GeneralsScene);
        Pick("Tarnovel");
        // Level 8 asks for 8 × GeneralExpPerLevel, and the general has 4 × as much, which makes a
        // half.
        Assert.Equal(0.5f, Bar.AnchorMax.X);

        (general.level, general.exp) = (ProfileService.GeneralMaxLevel, 0);
        // Experience is 0 here, so a plain share would leave the bar empty; the top level has to
        // be treated as a case of its own. Picking the card again redraws the details.
        Pick("Tarnovel");
        Assert.Equal(1, Bar.AnchorMax.X);
    }

    [Theory]
    [InlineData(GameSession.GeneralsScene, "generalScroll")]
    [InlineData(GameSession.SkinsScene, "authoredContent/list")]
    [InlineData(GameSession.GeneralsScene, "skins/window/list")]
    public void TheLastCardOfALongListIsReached(string scene, string list)
    {
        Open(scene);
        if (list.StartsWith("skins"))
            stage.Click("皮肤");
        var view = stage.Find(list).Get<ScrollView>()!;
        var cards = view.Content!;
        // Copies the first card until the content is more than twice as high as the view, so the
        // test does not depend on how many cards the catalogue has. The step lets the layout take
        // in the new card before the height is read again.
        while (cards.Height <= 2 * view.Node.Height)
        {
            cards.Children[0].Copy(cards).Active = true;
            stage.Step();
        }

        stage.Point(view.Node);
        // Far more turns than the list is long, so it comes to rest at its end.
        Pointer.Wheel(-100);
        stage.Wait(1).Point(cards.Children[^1]);

        Assert.True(view.VerticalScrollbar!.Handle!.IsActiveInTree);
    }

    /// <summary>
    /// The bar is filled by its right anchor, from 0 for empty to 1 for full.
    /// </summary>
    private Node Bar => Scenes.Find<AuthoredGeneralCollectionPage>(includeInactive: false)!.experienceFill.Node;

    private string Detail => stage.Find("generalName").Get<Text>()!.Content;

    /// <summary>
    /// Leaves the window open with the choice not yet applied, so that a test can look at it in
    /// between.
    /// </summary>
    private void Filter(string faction, string ownership) => stage.Click("筛选").Click(faction).Click(ownership);
}
