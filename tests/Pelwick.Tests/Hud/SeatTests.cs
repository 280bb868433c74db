/*
 * Checks the seat panels of a battle scene: where they stand, which marks and times they show, and
 * which menus and windows open from them and close again. Open loads a scene and returns its view,
 * Table builds a TurnManager with seats numbered from 1, BindPlayers joins the two, and Shown
 * reads the active panels back. Two tests let the scene set up its own table and tick until the
 * view is ready. FriendRoomState.PlayMode and the Loop outlive a test, so Dispose resets them.
 */
namespace Pelwick.Tests;

public sealed class SeatTests : IDisposable
{
    public SeatTests()
    {
        // .NET loads an assembly when something first uses it. This brings the gameplay types in
        // before a scene is opened.
        System.Reflection.Assembly.Load("Pelwick.Gameplay");
        Loop.Reset();
    }

    public void Dispose()
    {
        // PlayMode is static and OtherTablesAreCountedFromTheLocalSeat changes it, so it is put
        // back for whatever runs next.
        FriendRoomState.PlayMode = RoomPlayMode.Identity;
        Loop.Reset();
    }

    [Fact]
    public void AMatchThatFitsItsSceneKeepsTheScenesPlaces()
    {
        var view = Open("Battle2v2");
        // Taken before the bind, so that the last assertion can tell whether the bind moved the
        // panel.
        var left = view.Seats.Left.Node.Position;

        view.Seats.BindPlayers(Table(GameMode.Team2v2, seats: 4, local: 1), useSummonedLayout: false);

        Assert.Equal([(1, 1759, 145), (2, 1355, 820), (3, 955, 820), (4, 187, 571)], Shown(view));
        Assert.Equal(left, view.Seats.Left.Node.Position);
    }

    [Theory]
    [InlineData(GameMode.Team2v2, 4, 2, "2 1759,145|3 1759,571|4 965,820|1 565,820")]
    [InlineData(GameMode.FriendRoom, 4, 3, "3 1759,145|4 1355,820|1 955,820|2 187,571")]
    [InlineData(GameMode.Duel, 2, 2, "2 1759,145|1 955,819")]
    [InlineData(GameMode.Landlord, 3, 2, "2 1759,145|3 1759,571|1 810,820")]
    public void OtherTablesAreCountedFromTheLocalSeat(GameMode mode, int seats, int local, string expected)
    {
        FriendRoomState.PlayMode = RoomPlayMode.TeamBattle;
        var view = Open("Battle2v2");
        view.Seats.BindPlayers(Table(mode, seats, local), useSummonedLayout: false);

        var shown = Shown(view).ToDictionary(seat => seat.Seat, seat => $"{seat.Seat} {seat.X},{seat.Y}");
        // The index walks round the table from the local seat: local 3 of 4 gives 3, 4, then 4 % 4
        // + 1 = 1, then 2. That is the order in which the rows list their places.
        Assert.Equal(expected, string.Join('|', Enumerable.Range(0, seats).Select(i => shown[(local - 1 + i) % seats + 1])));
    }

    [Fact]
    public void EverySeatHasItsPanelWhenTheTableGrows()
    {
        var view = Open("Battle2v2");
        var turns = Table(GameMode.JunZheng, seats: 8, local: 5);
        view.Seats.BindPlayers(turns, useSummonedLayout: false);
        // Distinct counts seat numbers, so two panels for one seat would not make up for a seat
        // without one.
        Assert.Equal(8, Shown(view).Select(seat => seat.Seat).Distinct().Count());

        turns.players.Add(Seat(9));
        view.Seats.BindPlayers(turns, useSummonedLayout: true);
        var shown = Shown(view);

        // Nine different places mean that no panel lies exactly on another, and the range below
        // keeps them off the left and right edges.
        Assert.Equal(9, shown.Select(seat => (seat.X, seat.Y)).Distinct().Count());
        Assert.All(shown, seat => Assert.InRange(seat.X, 100, 1820));

        // Those who go leave no panel behind.
        turns.players.RemoveRange(3, 6);
        // Indexes 3 to 8 are gone, which are seats 4 to 9, among them the local seat 5. The bind
        // has to manage although LocalPlayer is no longer in the list.
        view.Seats.BindPlayers(turns, useSummonedLayout: true);
        Assert.Equal([1, 2, 3], Shown(view).Select(seat => seat.Seat));
    }

    [Fact]
    public void TheSidesOfAFullTableFollowTheWindow()
    {
        var view = Open("Battle1v1");
        view.Node.Get<ReleaseViewport>()!.Initialize();
        view.Seats.BindPlayers(Table(GameMode.JunZheng, seats: 8, local: 1), useSummonedLayout: false);
        var (left, right) = (view.Seats.Left.Node, view.Seats.Right.Node);
        Assert.Equal((162, 1784), (left.Position.X, right.Position.X));

        Screen.Resize(2400, 1080);
        Loop.Tick(0.02);
        // Half of the added width goes to either side: (2400 - 1920) / 2 = 240, so 162 becomes -78
        // and 1784 becomes 2024.
        Assert.Equal((-78, 2024), (left.Position.X, right.Position.X));
    }

    [Fact]
    public void TheMostUrgentMarksStandFirstAndTheRestIsCounted()
    {
        var view = Open("Battle2v2");
        var turns = Table(GameMode.Team2v2, seats: 4, local: 1);
        var player = turns.players[1];
        (player.poison, player.juMark, player.elbowPoints, player.frogWill) = (2, 1, 3, 4);
        player.pack.wine = true;
        player.pack.sealedBy = turns.players[0];
        view.Seats.BindPlayers(turns, useSummonedLayout: false);

        // Top[0] is the panel of seat 2, the first one after the local seat.
        var marks = view.Seats.Top[0].authoredMarks;
        // Sorted by Index, because the order among siblings decides what stands first on the
        // screen, and the array need not follow it.
        var shown = marks.authoredTokens.Where(token => token.Active).OrderBy(token => token.Index).Select(token => token.Find<Text>()!.Content);
        // Six marks hold, but four tokens are shown: the first three, then one that counts the
        // other three. The summary below names the six in the same order.
        Assert.Equal(["手牌封锁", "中毒 2", "醉酒", "+3 状态"], shown);
        Assert.Equal("手牌封锁 · 中毒 2 · 醉酒 · 肘力 3 · 蛙志 4 · 橘 1", marks.StatusSummary);
    }

    [Fact]
    public void TwoCatsThatAreBoundToEachOtherNameTheOtherOnce()
    {
        var view = Open("Battle2v2");
        var turns = Table(GameMode.Team2v2, seats: 4, local: 1);
        (turns.players[0].pack.confrontation, turns.players[1].pack.confrontation) = (turns.players[1], turns.players[0]);
        view.Seats.BindPlayers(turns, useSummonedLayout: false);

        Assert.Equal("对峙 2", view.Seats.Local.authoredMarks.StatusSummary);
    }

    [Fact]
    public void ASeatThatMustAnswerShowsThatTimeBeforeItsTurns()
    {
        var view = Open("Battle2v2");
        view.Seats.BindPlayers(Table(GameMode.Team2v2, seats: 4, local: 1), useSummonedLayout: false);
        var panel = view.Seats.Top[0];
        // A hidden bar reads as 0, so that a fill left over from before does not pass for time on
        // show.
        float Bar() => panel.authoredTimerFill.Node.IsActiveInTree ? panel.authoredTimerFill.Node.AnchorMax.X : 0;

        panel.SetResponseTimerProgress(0.5f, visible: true);
        panel.SetAiTimerProgress(0.9f, visible: true);
        Assert.Equal(0.5f, Bar());

        // Hiding the answer's time does not bring back the 0.9 that came in meanwhile. The bar
        // stays empty until SetAiTimerProgress is called again.
        panel.SetResponseTimerProgress(0, visible: false);
        Assert.Equal(0, Bar());
        panel.SetAiTimerProgress(0.9f, visible: true);
        Assert.Equal(0.9f, Bar());
    }

    [Fact]
    public void AnotherSeatDoesNotInheritThePanelsTime()
    {
        var view = Open("Battle2v2");
        var turns = Table(GameMode.Team2v2, seats: 4, local: 1);
        view.Seats.BindPlayers(turns, useSummonedLayout: false);
        var panel = BattlePlayerPanel.Of(turns.players[1])!;
        panel.SetResponseTimerProgress(0.5f, visible: true);

        turns.players.Add(Seat(5));
        view.Seats.BindPlayers(turns, useSummonedLayout: true);

        // With five seats, the panel that was seat 2's belongs to seat 3, and its time starts from
        // 0. The 0.9 below gets through, so the old answer no longer holds back the time of a
        // turn.
        Assert.Equal((turns.players[2], 0), (panel.player, panel.TimeLeft));
        panel.SetAiTimerProgress(0.9f, visible: true);
        Assert.Equal(0.9f, panel.TimeLeft);
    }

    [Fact]
    public void DetailsOpenFromTheSeatsMenuFollowItAndGiveWayToAQuestion()
    {
        var view = Open("Battle2v2");
        var turns = Table(GameMode.Team2v2, seats: 4, local: 1);
        (turns.players[1].playerName, turns.players[1].poison) = ("<b>乙</b>", 2);
        view.Seats.BindPlayers(turns, useSummonedLayout: false);
        // Bound by hand, since this test does not wait for view.IsReady.
        view.Information.BindSavedReferences();

        view.Seats.Top[0].Node.Get<Button>()!.Click();
        BattleAppearanceMenu.Instance!.authoredDetails.Click();
        Assert.True(view.Information.overlay.Active);
        Assert.Contains("【武圣】", view.Information.skillText.Content);
        Assert.Matches("^当前标记：<link=[^>]*><color=[^>]*><u>中毒<", view.Information.skillText.Content);
        // The name carries bold tags. The title is not rich text, so they stand there as letters
        // and cannot style it.
        Assert.Equal("武将详情  ·  2号位  ·  <b>乙</b>", view.Information.titleText.Content);
        Assert.False(view.Information.titleText.Rich);

        // They follow the seat.
        (turns.players[1].currentHP, turns.players[1].poison) = (1, 1);
        turns.players[1].handCards.Add(new ShaCard(CardSuit.Spade, 7));
        turns.players[1].weapon = CardCatalog.CreateStandardDuelDeck().Find(card => card.DisplayName == "麒麟弓");
        // One tick lets the open window read the seat again: health 1 of 4, one card in hand,
        // poison 1.
        Loop.Tick(0.02);
        Assert.Matches("</color>  1 / 4 .*</color>  1  ", view.Information.statsText.Content);
        Assert.Matches("^当前标记：.*中毒.* 1\n", view.Information.skillText.Content);
        Assert.Single(view.Information.equipmentRoot.Children).Find<Button>()!.Click();
        Assert.Equal("【麒麟弓】", Assert.Single(Scenes.All<AuthoredSkillPopup>()).title.Content);

        view.Main.SetCurrentPlayer(turns.players[0]);
        // A question to the player closes the window, even one with an empty text.
        view.Main.Run(view.Main.WaitForOptionalAction("", _ => { }));
        Loop.Tick(0.02);
        Assert.False(view.Information.overlay.Active);
    }

    [Fact]
    public void ASeatsMenuClosesWithASecondClickAndGoesOverToOtherSeats()
    {
        // Chosen before the scene opens, because here the scene sets up the table by itself.
        GameSession.SelectedMode = GameMode.Team2v2;
        var view = Open("Battle2v2");
        while (!view.IsReady)
            Loop.Tick(0.02);
        // The table stands, and nobody begins to play.
        GameManager.Instance!.gameState = GameState.Playing;
        Loop.Tick(0.02);
        var (first, second) = (view.Seats.Top[0].Node, view.Seats.Top[1].Node);
        const float BesideThePortrait = 0.1f;

        Click(first);
        Assert.True(BattleAppearanceMenu.Instance.Exists());
        // A spot a tenth of the width from the left edge, so the whole seat works the menu and not
        // just its middle.
        Click(first, BesideThePortrait);
        Assert.False(BattleAppearanceMenu.Instance.Exists());

        Click(first);
        // Kept in a variable, because Instance changes to the new menu once the second seat is
        // clicked, and the old one must be seen to go.
        var menu = BattleAppearanceMenu.Instance!;
        Click(second, BesideThePortrait);
        Assert.False(menu.Exists());
        menu = BattleAppearanceMenu.Instance!;
        Assert.True(second.ScreenRect.Contains(menu.authoredPopup.ScreenRect.MidX, menu.authoredPopup.ScreenRect.MidY));

        view.Main.Run(view.Main.WaitForOptionalAction("是否？", _ => { }));
        Loop.Tick(0.02);
        Assert.False(menu.Exists());
        Click(second);
        Assert.False(BattleAppearanceMenu.Instance.Exists());
    }

    [Fact]
    public void WhatIsOpenOverASeatClosesWhenSeatsMove()
    {
        GameSession.SelectedMode = GameMode.Team2v2;
        GameSession.SelectedLocalSeat = 1;
        var view = Open("Battle2v2");
        while (!view.IsReady)
            Loop.Tick(0.02);
        GameManager.Instance!.gameState = GameState.Playing;
        Loop.Tick(0.02);
        var turns = TurnManager.Instance!;
        var other = turns.players[3];
        other.newFive.fuyanActive = true;
        other.handCards.Add(new ShaCard(CardSuit.Spade, 7));
        Click(view.Seats.Top[0].Node);
        var badge = BattlePlayerPanel.Of(other)!.authoredHand.Node.ScreenRect;
        Pointer.Move(badge.MidX, badge.MidY);
        Loop.Tick(0.02);
        // Menu and hand must be open before the summon, or finding them closed afterwards would
        // prove nothing.
        Assert.True(BattleAppearanceMenu.Instance.Exists());
        Assert.NotNull(Scenes.Find<AuthoredHandPreviewView>(includeInactive: false));
        view.Main.Node.Get<BattleSocialController>()!.ChooseGiftTarget(new());

        // The summoned fighter takes a place at the table and the seats move, so what was opened
        // beside a seat would be left in the wrong spot.
        turns.Summon(turns.players[1], GeneralId.Rider, hand: 3);
        Assert.False(BattleAppearanceMenu.Instance.Exists());
        Assert.Null(Scenes.Find<AuthoredHandPreviewView>(includeInactive: false));
        Assert.False(view.Social.Targets.Active);
    }

    /// <summary>The same for as long as the seat is there, and gone as soon as the player is asked something.</summary>
    [Fact]
    public void AComputerSeatHasARecordOfItsOwn()
    {
        var view = Open("Battle2v2");
        var turns = Table(GameMode.Team2v2, seats: 4, local: 1);
        view.Seats.BindPlayers(turns, useSummonedLayout: false);
        var seat = PlayerAppearance.Of(turns.players[2])!;

        BattleProfileOverlay.Show(view.Node, turns.players[2]);
        // The second call must not lay a second card over the first, which Assert.Single checks.
        BattleProfileOverlay.Show(view.Node, turns.players[2]);
        var card = Assert.Single(view.Node.All<AuthoredBattleProfileView>());
        Assert.Equal(seat.Nickname, card.Nickname.Content);
        // The rate is a whole-number division: 2 wins in 3 games would read 66%.
        Assert.Contains($"总场次  {seat.Games}    胜场  {seat.Wins}    胜率  {seat.Wins * 100 / seat.Games}%", card.Stats.Content);

        view.Main.SetCurrentPlayer(turns.LocalPlayer);
        view.Main.Run(view.Main.WaitForOptionalAction("是否？", _ => { }));
        Loop.Tick(0.02);
        Assert.False(card.Exists());
    }

    /// <summary>
    /// A rebel's role is hidden until it is revealed, except from the rebel's own player. Lord and
    /// landlord share one sign and need no reveal.
    /// </summary>
    [Theory]
    [InlineData(Role.Rebel, false, false, "?")]
    [InlineData(Role.Rebel, true, false, "反")]
    [InlineData(Role.Rebel, false, true, "反")]
    [InlineData(Role.Lord, false, false, "主")]
    [InlineData(Role.Landlord, false, false, "主")]
    public void OnlyKnownRolesAreShown(Role role, bool revealed, bool isLocal, string expected)
    {
        var player = Seat(1);
        (player.role, player.roleRevealed) = (role, revealed);
        // Death reveals it, but 九命 does not.
        player.MarkDead();
        Assert.Equal(expected, ExpansionGeneralMarks.IdentityLabel(player, isLocal ? player : null, identity: true));
    }

    /// <param name="across">How far from the left edge, as a share of the width.</param>
    private static void Click(Node node, float across = 0.5f)
    {
        var place = node.ScreenRect;
        // For a panel that starts at 100 and is 200 wide, 0.1 gives X = 120. Press and release get
        // a tick each, so they arrive in separate frames.
        Pointer.Move(place.Left + place.Width * across, place.MidY);
        Pointer.Down();
        Loop.Tick(0.02);
        Pointer.Up();
        Loop.Tick(0.02);
    }

    private static AuthoredBattleView Open(string scene)
    {
        var load = Scenes.Load("Scenes/" + scene);
        // The load advances inside the Loop, so it has to be ticked until the load is done.
        while (!load.IsDone)
            Loop.Tick(0.02);
        Scenes.Active = load.Scene!;
        return load.Scene!.Find<AuthoredBattleView>()!;
    }

    /// <summary>
    /// The local seat counts from 1 like the seat numbers, while the list counts from 0.
    /// </summary>
    private static TurnManager Table(GameMode mode, int seats, int local)
    {
        var turns = new Node("Turns").Add<TurnManager>();
        turns.gameMode = mode;
        for (var i = 1; i <= seats; i++)
            turns.players.Add(Seat(i));
        turns.LocalPlayer = turns.players[local - 1];
        return turns;
    }

    private static Player Seat(int number)
    {
        var seat = new Node("Seat").Add<Player>();
        (seat.seatIndex, seat.generalId) = (number, GeneralId.Tarnovel);
        // The general is set first, so that the reset finds it. The hand is empty afterwards: the
        // details test adds one card and reads a count of 1.
        seat.ResetForNewGame();
        return seat;
    }

    /// <summary>
    /// The cast to int drops the fraction, so 819.9 would read 819. Order sorts by seat number
    /// first, which makes the result independent of where the panels stand in the scene.
    /// </summary>
    private static List<(int Seat, int X, int Y)> Shown(AuthoredBattleView view)
        => [.. view.Node.All<BattlePlayerPanel>(includeInactive: false)
            .Select(panel => (panel.Player!.seatIndex, (int)panel.Node.Position.X, (int)panel.Node.Position.Y)).Order()];
}
