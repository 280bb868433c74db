/*
 * Plays through the pages around the main menu as a player would, and checks what they show, where
 * their buttons lead and what the profile keeps. A test prepares ProfileService or GameSession,
 * opens a page, acts through the inherited stage and then reads the nodes or the active scene.
 * Scene changes need time on the stage, so a Wait or Step stands between an action and the check
 * of its result. Profile, session and scenes are reached through static members, so the
 * preparation has to come before the page that shows it. The draft tests share OpenDraft, Choose
 * and Change, and those about leaving a page share Escape.
 */
using SkiaSharp;

namespace Pelwick.Tests.Pages;

/// <summary>
/// The nickname carries a size tag so that the lobby test can tell whether a name is shown letter
/// by letter or read as markup.
/// </summary>
public sealed class MenuPageTests() : AtHome("<size=90>阿明</size>")
{
    /// <summary>
    /// Taken from the enum, so a new mode becomes a case of its own and fails until a card leads to
    /// it.
    /// </summary>
    public static TheoryData<GameMode> ChosenModes => [.. Enum.GetValues<GameMode>().Where(mode => mode != GameMode.Prologue)];

    public static TheoryData<string> PageScenes
        => [.. SceneShellBootstrap.ManagedScenes.Except([GameSession.DuelScene, GameSession.TeamScene, GameSession.RankedLobbyScene])];

    [Fact]
    public void TheLobbyShowsTheProfileAndFollowsTheMail()
    {
        Assert.Equal("MainMenu", Scenes.Active.Name);
        // A level takes accountLevel * AccountExpPerLevel, so half of that must fill half the bar,
        // which is the 0.5 expected of the fill's right anchor below.
        ProfileService.Data.accountExp = ProfileService.Data.accountLevel * ProfileService.AccountExpPerLevel / 2;
        Open(GameSession.MainMenuScene);
        Assert.Equal("<size=90>阿明</size>", stage.Find("nickname").Get<Text>()!.Content);
        Assert.False(stage.Find("nickname").Get<Text>()!.Rich);
        Assert.Equal(0.5f, stage.Find("experienceFill/inside/fill").AnchorMax.X, 0.02f);
        Assert.False(stage.Shows("开始游戏"));

        Assert.True(stage.Find("unreadDot").IsActiveInTree);
        // What a letter brings may lead to the next level, and so to another letter.
        while (ProfileService.GetMails().Find(ProfileService.IsPending) is { } mail)
        {
            // Reading alone is not enough for a letter with something to claim: both calls are
            // made, and the loop asks again for a pending one.
            ProfileService.ReadMail(mail.id!);
            ProfileService.TryClaimMail(mail.id!);
        }
        // Find throws when it meets no such node in view, so the exception is the proof that the
        // dot is gone.
        Assert.Throws<InvalidOperationException>(() => stage.Wait(0.2f).Find("unreadDot"));

        // Nor does it flash in the first picture when the player comes back.
        Open(GameSession.SettingsScene);
        // Goes on in single steps and stops at the first one that shows the menu. A longer wait
        // could let a brief flash of the dot pass unseen.
        GameSession.Load(GameSession.MainMenuScene);
        while (!stage.Shows("选择模式"))
            stage.Step();
        // The hidden dot can't be found by its name, so it is reached through the badge that holds
        // it.
        Assert.False(stage.Find("mailButton").Get<UnreadMailBadge>()!.Dot.Active);
    }

    /// <summary>None of these has a picture of its own that could brighten.</summary>
    [Theory]
    [InlineData("Generals", "template/actionButton")]
    [InlineData("Generals", "introTabButton")]
    [InlineData("Skins", "template/previewButton")]
    [InlineData("Inventory", "rows[1]/button")]
    [InlineData("Settings", "battleAnimation/toggle")]
    public void AWholeCardLightsUpWithinItsCutCorners(string scene, string card)
    {
        Open(scene);
        // A list may reach below the window.
        stage.Find(card).Above<ScrollView>()?.Reveal(stage.Find(card));
        // Measured after the list has scrolled, because Look reads its pixels at this place. Taken
        // earlier, it would point to where the card was before.
        var place = stage.Find(card).ScreenRect;
        var (side, corner) = Look();
        stage.Point(card).Wait(0.5f);
        var (lit, litCorner) = Look();
        Pointer.Down();
        stage.Wait(0.5f);
        var (pressed, _) = Look();
        Pointer.Lose();

        // Brightness is the sum of three channels, 0 to 765. The order must be pressed, then
        // untouched, then lit, from dark to bright.
        Assert.True(lit > side && pressed < side, $"{side}, {lit}, {pressed}");
        // The pixel in the cut corner belongs to what lies behind the card, so it must keep its
        // colour while the card lights up.
        Assert.Equal(corner, litCorner);

        (int Side, SKColor Corner) Look()
        {
            // Draws a new picture at each call. For a card from x 100 to 300 with its top at 50,
            // the side is read at x 106 at half height and the corner at (298, 51).
            using var screen = stage.Draw();
            using var pixels = screen.PeekPixels();
            var color = pixels.GetPixelColor((int)place.Left + 6, (int)place.MidY);
            return (color.Red + color.Green + color.Blue, pixels.GetPixelColor((int)place.Right - 2, (int)place.Top + 1));
        }
    }

    [Fact]
    public void OfTwoClicksAtOnceOnlyTheFirstOpensItsPage()
    {
        // Both buttons are clicked directly with no step of the stage between them, so the second
        // click comes while the first page has yet to open.
        stage.Find("shopButton").Get<Button>()!.Click();
        stage.Find("generalsButton").Get<Button>()!.Click();
        stage.Wait(2);
        Assert.Equal("Shop", Scenes.Active.Name);

        stage.Click("返回").Wait(1);
        Assert.True(stage.Shows("选择模式"));
        // The same settings page, opened from the entry instead of the lobby, must lead back to
        // the entry.
        stage.Click("returnToEntryButton").Wait(1).Click("设置").Wait(1).Click("返回").Wait(1);
        Assert.True(stage.Shows("开始游戏"));
    }

    [Theory]
    [InlineData("Shop", "actionButton")]
    [InlineData("Settings")]
    [InlineData("Inventory")]
    [InlineData("ModeSelect")]
    [InlineData("Generals", "皮肤", "原画")]
    [InlineData("Recruitment")]
    [InlineData("FriendRoom", "选将", "台词")]
    [InlineData("PersonalProfile", "更换头像")]
    [InlineData("SaveSlots", "删除")]
    [InlineData("Skins", "原画")]
    public void EscapeLeavesAPageAfterAllThatLiesOverIt(string page, params string[] windows)
    {
        ProfileService.Save();
        FriendRoomState.FillWithBots();
        Open(page);
        // Opened in the order given, so a later window may be one that the former offers, as 原画
        // after 皮肤.
        Array.ForEach(windows, window => stage.Click(window));

        // One press for each window, and the page must still be there after it. With 选将 and 台词
        // that makes two presses on FriendRoom, and the third leads to the menu. Without windows
        // the first press leaves.
        Assert.All(windows, _ => Assert.Equal(page, Escape()));
        Assert.Equal(GameSession.MainMenuScene, Escape());
    }

    /// <summary>It lies beside the way back.</summary>
    [Fact]
    public void EscapeClosesAnExplanationBeforeItsPage()
    {
        Open(GameSession.GeneralsScene);
        stage.Find("skillBody").Get<DerivedSkillLinks>()!.Open(CardFactory.Create(CardType.Sha, CardSuit.Spade, 7));

        // The pair is evaluated from left to right: the first press closes the explanation and
        // stays, the second leaves the page.
        Assert.Equal((GameSession.GeneralsScene, GameSession.MainMenuScene), (Escape(), Escape()));
    }

    [Theory]
    [InlineData(GameMode.Duel)]
    [InlineData(GameMode.JunZheng)]
    [InlineData(GameMode.FriendRoom)]
    public void EscapeLosesNoDraft(GameMode mode)
    {
        OpenDraft(mode);
        // Without this check a draft that failed to open would pass the next line, since Escape on
        // the menu may well stay there.
        Assert.NotEqual(GameSession.MainMenuScene, Scenes.Active.Name);
        // The name on the left is read before Escape presses the key, so this compares the scene
        // before with the scene after.
        Assert.Equal(Scenes.Active.Name, Escape());
    }

    [Fact]
    public void ASlotIsDeletedOnlyAfterAQuestion()
    {
        // A fixed clock makes the time on the card predictable. It is given in UTC and turned to
        // local time below, so the test holds in any time zone.
        ProfileSaveSlots.Now = () => new(2026, 12, 17, 23, 5, 0, DateTimeKind.Utc);
        ProfileService.Save();
        GameSession.OpenSaveSelection();
        stage.Wait(1);
        var saved = ProfileSaveSlots.Now().ToLocalTime().ToString("MM-dd HH:mm");
        Assert.True(stage.Shows($"Lv{ProfileService.Data.accountLevel}  ·  1 场 / 1 胜\n序章已通关\n上次保存 {saved}"));
        Assert.Equal("存档 01", stage.Find("slots[0]").Get<SaveSlotView>()!.numberLabel.Content);

        // 保留 closes the question without touching the slot, and the second round shows that the
        // question can be asked again.
        stage.Click("删除").Click("保留");
        Assert.True(ProfileService.HasSlot(0));
        stage.Click("删除").Click("确认删除");
        Assert.False(ProfileService.HasSlot(0));
        // The deleted slot offers a new save like the other five, which makes six.
        Assert.Equal(6, stage.Texts.Count(text => text == "创建存档"));
    }

    [Fact]
    public void EverySlotShowsItsOwnSkin()
    {
        // From here on the calls act on the new slot 1, so the skin is equipped there and slot 0
        // keeps the default.
        ProfileService.CreateSlot(1, "乙");
        ProfileService.CompleteStoryOpening();
        ProfileService.TryEquipSkin(GeneralId.Tarnovel, "tarnovel-canglong");
        GameSession.OpenSaveSelection();
        stage.Wait(1);

        Assert.Equal([GeneralSkinCatalog.DefaultId, "tarnovel-canglong"], ProfileService.GetSlotSummaries().Take(2).Select(slot => slot.SkinId));
        // Slot 1 is the one being played, so GetForGeneral gives its equipped picture, while slot
        // 0 must not borrow it.
        Assert.Equal([BattlePortraits.GetDefaultForGeneral(GeneralId.Tarnovel), BattlePortraits.GetForGeneral(GeneralId.Tarnovel)],
            new[] { 0, 1 }.Select(slot => stage.Find($"slots[{slot}]").Get<SaveSlotView>()!.avatar!.Picture));
    }

    [Fact]
    public void TheSlotPlayedLastGoesOnWithOneClick()
    {
        // One value for each slot in order, true where the label of the enter button has the ink
        // colour that marks the slot played last.
        bool[] Marked() => [.. stage.Find("slots[0]").Parent!.All<SaveSlotView>().Select(slot => slot.enterLabel.Color == GameUiTheme.InkText)];

        // The computer's clock was wrong once.
        ProfileSaveSlots.Now = () => DateTime.UtcNow.AddYears(1);
        ProfileService.Save();
        ProfileSaveSlots.Now = () => DateTime.UtcNow;
        // Slot 0 now bears a time one year ahead of slot 1. The mark must still go to slot 1, so
        // the newest time can't be what decides.
        ProfileService.CreateSlot(1, "乙");
        GameSession.OpenSaveSelection();
        stage.Wait(1);
        Assert.Equal([false, true, false, false, false, false], Marked());

        // With the marked slot gone, the mark falls back to the one save that is left.
        stage.Click("slots[1]/deleteButton").Click("确认删除");
        Assert.Equal([true, false, false, false, false, false], Marked());
    }

    [Fact]
    public void ATimeThatIsNoneKeepsNobodyFromTheSlots()
    {
        GameSession.OpenSaveSelection();
        stage.Wait(1);
        var slot = stage.Find("slots[0]").Get<SaveSlotView>()!;

        // long.MaxValue lies beyond the ticks a DateTime can hold, so turning it into a date would
        // throw. The text is expected to leave out the line about the last save and still show the
        // rest, with 0 for the level and wins not given.
        slot.Bind(new() { Occupied = true, Games = 3, UpdatedUtcTicks = long.MaxValue }, _ => { }, _ => { });

        Assert.Equal("Lv0  ·  3 场 / 0 胜\n序章待完成", slot.infoLabel.Content);
    }

    /// <summary>Also those of the dialogs that others open. Only a recorded line speaks for itself.</summary>
    [Theory]
    [MemberData(nameof(PageScenes))]
    public void EveryButtonClicksOnce(string page)
    {
        // Pages that belong to a draft need one under way before they open.
        GameSession.BeginRankedDraft(GameMode.Duel);
        stage.Wait(1);
        var audio = new Node("Sound").Add<ClickCounter>();
        audio.Node.Keep();
        Open(page);

        var pressed = new HashSet<Button>();
        var wrong = new List<string>();
        // Searches anew after each click, because a click may bring up a dialog with more buttons.
        // The set keeps a button from being pressed twice, which also lets the loop end. Buttons
        // without a handler are left out.
        while (Scenes.All<Button>().FirstOrDefault(button => button.Clicked is not null && !pressed.Contains(button)) is { } next)
        {
            pressed.Add(next);
            // Noted before the click, which may take the button out of the tree.
            var path = Stage.PathOf(next.Node);
            // With 4 clicks heard so far, an ordinary button must bring the count to 5, while one
            // inside a VoiceLineView must leave it at 4.
            var expected = audio.Clicks + (next.Node.Above<VoiceLineView>() is null ? 1 : 0);
            next.Click();
            if (audio.Clicks != expected)
                wrong.Add(path);
        }
        // Keeps the test from passing on a page where the loop found nothing to press.
        Assert.True(pressed.Count > 1);
        Assert.Empty(wrong);
    }

    [Theory]
    [MemberData(nameof(ChosenModes))]
    public void EveryModeHasACardThatLeadsToItsTable(GameMode mode)
    {
        GameSession.Load(GameSession.ModeSelectScene);
        stage.Wait(1);
        // SingleOrDefault gives null without a card, which the next line reports, and throws if
        // two cards share a mode.
        var card = Scenes.All<ModeCardView>().SingleOrDefault(card => card.mode == mode);
        Assert.True(card is not null, $"ModeSelect.scene has no card with mode:{mode}.");

        stage.Click(card.selectButton.Node).Wait(1);

        Assert.True(Scenes.Active.Name != GameSession.ModeSelectScene, $"The card of {mode} leads nowhere. Does GameSession.SelectMode know the mode?");
    }

    [Fact]
    public void AnOfferIsChangedOnceForACard()
    {
        OpenDraft(GameMode.Duel);
        var offers = GameSession.RankedOffersForSeat(1);
        var first = offers[0];
        // Single holds only while exactly one general of the pool is not on offer, so the result
        // of the first change is known beforehand.
        var left = GeneralCatalog.CreateFiveTigerPool().Except(offers).Single();
        var draft = Scenes.Find<AuthoredDraftOffers>(includeInactive: false)!;

        Choose(0);
        Assert.True(draft.confirmButton.Interactable);
        // Changing the chosen offer takes the choice back: the prompt returns, confirming is
        // barred and one card is spent.
        Change(0);
        Assert.Equal((left, "请选择一位出战武将", $"换将卡 × {ProfileService.StarterRerollCards - 1} · 每位候选仅可换 1 次"), (offers[0], draft.selection.Content, draft.stock.Content));
        Assert.True(stage.Shows(GeneralCatalog.GetSkills(left)[0].Description));
        Assert.False(draft.confirmButton.Interactable);
        // Slot 0 has had its one change, so its button is gone while the other three keep theirs.
        Assert.Equal([false, true, true, true], draft.candidates.Select(card => card.rerollButton.Node.Active));

        // The general pushed out of slot 0 is now the one not on offer, so this change must bring
        // him into slot 1.
        Change(1);
        Assert.Equal(first, offers[1]);
        Assert.False(GameSession.HasGeneralSelection);
        Choose(1);
        stage.Click("确认出战").Wait(0.5f);
        Assert.Equal(("Battle1v1", first), (Scenes.Active.Name, GameSession.SelectedGeneral));
    }

    [Fact]
    public void WithoutAnotherGeneralNoOfferCanBeChanged()
    {
        // Takes away the one owned general who would be left for a change.
        ProfileService.GetGeneral(nameof(GeneralId.Drummet))!.owned = false;
        OpenDraft(GameMode.Duel);

        var draft = Scenes.Find<AuthoredDraftOffers>(includeInactive: false)!;
        // The buttons stay in view but can't be pressed, and the line below says why, with no card
        // spent.
        Assert.All(draft.candidates, card => Assert.True(card.rerollButton is { IsRunning: true, Interactable: false }));
        Assert.Equal($"换将卡 × {ProfileService.StarterRerollCards} · 没有其他已拥有的武将可换", draft.stock.Content);
    }

    [Fact]
    public void AnAllyHasChosenAmongHisOwnOffers()
    {
        OpenDraft(GameMode.Team2v2);

        var ally = GeneralCatalog.Get(GameSession.RankedAllyGeneral!.Value).Name;
        Assert.True(stage.Shows($"AI 已锁定：{ally}"));
        var locked = Assert.Single(Scenes.All<DraftCandidateView>(includeInactive: false), card => card.locked.Active);
        Assert.Equal(ally, locked.generalName.Content);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheLordChoosesFirstInTheIdentityMatch(bool isLord)
    {
        // The seat differs from draft to draft, so drafts are opened until it fits. With isLord
        // true and seat 3, (3 == 1) != true holds and another one is opened.
        do
            OpenDraft(GameMode.JunZheng);
        while (GameSession.SelectedLocalSeat == 1 != isLord);
        var view = Scenes.All<AuthoredGeneralSelectPage.MilitaryView>().Single(view => view.Root.Active);
        // Null while the player is the lord and has yet to choose. Otherwise the lord's general is
        // known from the start.
        var lord = GameSession.GeneralForBattleSeat(1);
        Assert.Equal(lord is { } known ? GeneralCatalog.Get(known).Name : "请选择武将", view.Name.Content);

        Choose(0);
        var chosen = GameSession.SelectedGeneral;
        // As lord the player sees his own choice here. In another seat the view keeps showing the
        // lord, whatever he picks.
        Assert.Equal(GeneralCatalog.Get(lord ?? chosen).Name, view.Name.Content);
        Assert.Equal(isLord, view.Meta.Content.Contains(" · 主公 · "));
        stage.Point(view.Name.Node.Parent!);
        Assert.Equal((true, view.Name.Content), (view.Offers.skills!.Node.Active, view.Offers.skills.title.Content));

        stage.Click(isLord ? "确认主公武将" : "确认出战").Wait(0.5f);
        var players = TurnManager.Instance!.players;
        Assert.Equal(("Battle1v1", 8), (Scenes.Active.Name, players.Count));
        // Seats count from 1 and players from 0, so seat 3 is players[2] and the lord is
        // players[0].
        Assert.Equal((chosen, lord ?? chosen), (players[GameSession.SelectedLocalSeat - 1].generalId, players[0].generalId));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnlyThePlayersOwnChoiceWearsHisSkin(bool isOwn)
    {
        ProfileService.TryEquipSkin(GeneralId.Tarnovel, "tarnovel-canglong");
        var look = isOwn ? BattlePortraits.GetForGeneral(GeneralId.Tarnovel) : BattlePortraits.GetDefaultForGeneral(GeneralId.Tarnovel);

        OpenDraft(GameMode.Team2v2);
        var card = Scenes.Find<AuthoredRankedDraftPage>()!.allyCandidates[0];
        // Bound by hand to the general with the skin, so the result doesn't depend on which offers
        // were dealt.
        card.Bind(GeneralId.Tarnovel, available: true, null, null, showReroll: false, canReroll: false, ai: !isOwn);
        Assert.Equal(look, card.portrait.Picture);

        do
            OpenDraft(GameMode.JunZheng);
        while (GameSession.SelectedLocalSeat == 1 != isOwn);
        // In this mode the detail shows the lord, so the skin may appear only when the player sits
        // in seat 1.
        Scenes.Find<AuthoredGeneralSelectPage>()!.ShowDetail(GeneralId.Tarnovel);
        Assert.Equal(look, Scenes.All<AuthoredGeneralSelectPage.MilitaryView>().Single(view => view.Root.Active).Portrait.Picture);
    }

    /// <summary>The smallest letters have room for the longest text.</summary>
    [Fact]
    public void TheLordReadsTheWholeTextOfEachGeneral()
    {
        do
            OpenDraft(GameMode.JunZheng);
        while (GameSession.SelectedLocalSeat != 1);
        var page = Scenes.Find<AuthoredGeneralSelectPage>()!;
        // Set to its smallest size, with the line height shrunk in proportion: size 20 and line
        // height 30 become 14 and 21 at a minimum of 14. The right side is computed first, so it
        // still divides by the old size.
        var text = page.lordView.Skill;
        (text.Size, text.LineHeight) = (text.MinSize, text.LineHeight * text.MinSize / text.Size);
        // The last line needs no gap below it, so that gap counts as room: a height of 100 with
        // the values 21 and 14 gives 107.
        var room = text.Node.Height + text.LineHeight - text.Size;

        Assert.All(Enum.GetValues<GeneralId>(), general =>
        {
            page.ShowDetail(general);
            Assert.InRange(text.PreferredSize(text.Node.Width).Y, text.Size, room);
        });
    }

    [Fact]
    public void WhoIsChangedForAnotherIsNoLongerShownAsTheLord()
    {
        // A change needs another owned general to take, so one more is provided.
        ProfileService.GetGeneral(nameof(GeneralId.Vellicor))!.owned = true;
        do
            OpenDraft(GameMode.JunZheng);
        while (GameSession.SelectedLocalSeat != 1);

        Choose(0);
        Assert.False(stage.Shows("请选择武将"));
        Change(0);
        Assert.True(stage.Shows("请选择武将"));
    }

    /// <summary>
    /// Presses the key, waits a second for a page to close or load, and returns the scene that is
    /// active then, so callers can compare staying with leaving.
    /// </summary>
    private string Escape()
    {
        stage.Press(Key.Escape).Wait(1);
        return Scenes.Active.Name;
    }

    /// <summary>
    /// Serves for a first draft and for replacing one that is already open, which the loops over
    /// the seat rely on.
    /// </summary>
    private void OpenDraft(GameMode mode)
    {
        GameSession.SelectMode(mode);
        stage.Wait(1);
    }

    private void Choose(int slot) => stage.Click($"candidates[{slot}]/highlight/selectButton");

    private void Change(int slot) => stage.Click($"candidates[{slot}]/highlight/rerollButton");
}
