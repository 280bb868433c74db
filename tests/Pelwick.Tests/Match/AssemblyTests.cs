/*
 * Checks how a battle is put together: the managers and seats RuntimeBattleBuilder creates, the
 * header texts, and where RuntimeBattleLayout and SeatLayoutCatalog place the seats. The tests
 * share static state such as the active scene, the session and the platform flag, so the loop is
 * reset before and after each case. Seat numbers start at 1, while the last argument of the slot
 * lookups starts at 0.
 */
namespace Pelwick.Tests;

public sealed class AssemblyTests : IDisposable
{
    public AssemblyTests() => Loop.Reset();

    public void Dispose()
    {
        // The flag is static, so a phone row would otherwise make later tests run as on a phone.
        ReleaseViewport.MobilePlatform = false;
        Loop.Reset();
    }

    /// <summary>
    /// The second value is the player count chosen beforehand. In a friend room it is held between
    /// 2 and 8, so 1 gives 2 seats and 11 gives 8; the other rows leave it at 0 and get the number
    /// of their mode.
    /// </summary>
    [Theory]
    [InlineData(GameMode.Duel, 0, 2)]
    [InlineData(GameMode.Team2v2, 0, 4)]
    [InlineData(GameMode.Landlord, 0, 3)]
    [InlineData(GameMode.JunZheng, 0, 8)]
    [InlineData(GameMode.Prologue, 0, 7)]
    [InlineData(GameMode.FriendRoom, 1, 2)]
    [InlineData(GameMode.FriendRoom, 11, 8)]
    public void ASceneGetsWhatItLacksAndNothingTwice(GameMode mode, int chosen, int seats)
    {
        GameSession.SelectedPlayerCount = chosen;
        var turns = RuntimeBattleBuilder.EnsureSavedBattleRuntime(mode, Scenes.Active);
        Assert.Equal(seats, turns.players.Count);
        var managers = Scenes.Active.Named("BattleManagers")!;
        // Counted before the second call, which must add the lost seat but no further component.
        var parts = managers.Components.Count;

        turns.players[1].Node.Destroy();
        // One tick lets the destruction take effect before the builder looks at the scene again.
        Loop.Tick(0.02);
        Assert.Same(turns, RuntimeBattleBuilder.EnsureSavedBattleRuntime(mode, Scenes.Active));

        Assert.Equal((parts, seats), (managers.Components.Count, managers.Children.Count));
        // Sorted first, because the replaced seat may stand anywhere in the list; the numbers must
        // still run from 1 without a gap or a double.
        Assert.Equal([.. Enumerable.Range(1, seats)], turns.players.Select(seat => seat.seatIndex).Order());
        Assert.Single(turns.players, seat => !seat.isAI);
    }

    [Theory]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.TeamBattle, 6, "好友房 · 6人局", "座次顺序 1 → 6  ·  隔位同队")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.TeamBattle, 4, "好友房 · 4人局", "座次顺序 1 → 4  ·  1/4同队，2/3同队")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.TeamBattle, 2, "好友房 · 2人局", "击败对手获得胜利")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.Solo, 5, "好友房 · 5人局", "个人混战 · 最后存活的玩家获胜")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.Landlord, 3, "好友房 · 斗地主", LandlordRules.Summary)]
    [InlineData(GameMode.JunZheng, RoomPlayMode.Identity, 8, "军争 · 八人身份局", "八人身份局 · 主公先手 · 按身份目标获胜")]
    [InlineData(GameMode.Duel, RoomPlayMode.Landlord, 8, "1v1 对决", "击败对手获得胜利")]
    public void TheHeaderTellsTheGame(GameMode mode, RoomPlayMode play, int seats, string expected, string rule)
    {
        FriendRoomState.PlayMode = play;
        GameSession.SelectedPlayerCount = seats;

        RuntimeBattleBuilder.GetBattleHeaderText(mode, out var modeText, out var ruleText);

        Assert.Equal((expected, rule), (modeText, ruleText));

        // Once seats have moved, the printed order would be wrong, so no arrow may remain in the
        // rule.
        RuntimeBattleBuilder.GetBattleHeaderText(mode, out _, out var laterRule, seatsMoved: true);
        Assert.DoesNotContain("→", laterRule);
    }

    /// <summary>
    /// Place 1 is the local seat and later places count on from it, wrapping after the last: local
    /// 3, place 2 of 4 is seat 4, while local 4, place 2 wraps to seat 1. Zeros, a place beyond the
    /// table and an empty table must still give seat 1.
    /// </summary>
    [Theory]
    [InlineData(3, 2, 4, 4)]
    [InlineData(4, 2, 4, 1)]
    [InlineData(0, 0, 4, 1)]
    [InlineData(2, 9, 3, 1)]
    [InlineData(5, 1, 0, 1)]
    public void PlacesFollowTheLocalSeatRoundTheTable(int local, int place, int seats, int expected)
        => Assert.Equal(expected, RuntimeBattleLayout.SeatForVisualSlot(local, place, seats));

    [Fact]
    public void PanelsWithoutAViewShowTheSeatsFromTheLocalOne()
    {
        // Makes seat 2 the local one, so that panels bound simply in seat order would fail.
        var turns = RuntimeBattleBuilder.EnsureSavedBattleRuntime(GameMode.Duel, Scenes.Active);
        (turns.players[0].isAI, turns.players[1].isAI) = (true, false);
        // ToList creates the panels here, before the rebinding; a lazy query would create them
        // only when the result is read.
        var panels = new[] { 1, 2 }.Select(place =>
        {
            var panel = Assets.Load<Template>("UI/BattlePlayerPanel")!.Create<BattlePlayerPanel>();
            panel.sceneLayoutSlot = place;
            return panel;
        }).ToList();

        RuntimeBattleBuilder.RebindSavedPlayerPanels(turns);

        Assert.Equal([2, 1], panels.Select(panel => panel.player!.seatIndex));
    }

    [Fact]
    public void EverySeatOfATableHasAPlaceOfItsOwn()
    {
        for (var seats = 2; seats <= 8; seats++)
        {
            for (var local = 1; local <= seats; local++)
            {
                // A failed lookup yields the default position, which is dropped below, so a
                // missing place lowers the count just as a shared one does.
                var places = Enumerable.Range(0, seats)
                    .Select(seat => SeatLayoutCatalog.TryGetFriendRoomSlot(seats, local, seat, out var slot) ? slot!.Position : default);
                Assert.Equal(seats, places.Where(place => place != default).Distinct().Count());
                Assert.False(SeatLayoutCatalog.TryGetFriendRoomSlot(seats, local, seats, out _));
            }
        }
        // A farmer sees the other one beside him, and the landlord at the top.
        Assert.True(SeatLayoutCatalog.TryGetLandlordSlot(2, 1, out var partner) && partner!.Edge == SeatLayoutCatalog.RightEdge);
        // Counted as steps from the local seat, one on from seat 2 is seat 3, and two on from seat
        // 3 passes seat 1 and reaches seat 2.
        Assert.True(SeatLayoutCatalog.TryGetLandlordSlot(3, 2, out partner) && partner!.Edge == SeatLayoutCatalog.LeftEdge);
    }

    /// <summary>
    /// On the desktop the extra width is split between both sides: 2400 is 480 more than 1920, so x
    /// grows by 240, from 1784 to 2024.
    /// </summary>
    [Theory]
    [InlineData(true, 2400, 40, -172, 157)]
    [InlineData(true, 2400, 0, -161, 157)]
    [InlineData(false, 1920, 0, 1784, 145)]
    [InlineData(false, 2400, 0, 2024, 145)]
    public void SeatsKeepToTheEdgesOfTheScreen(bool phone, int width, int inset, float x, float y)
    {
        Screen.Resize(width, 1080);
        Screen.SafeArea = new(0, 0, width - inset, 1080);
        ReleaseViewport.MobilePlatform = phone;
        var canvas = new Node("Canvas");
        canvas.Add<Canvas>();
        var viewport = canvas.Add<ReleaseViewport>();
        viewport.authoredContent = new Node("Page", canvas);
        viewport.Initialize();
        SeatLayoutCatalog.TryGetFriendRoomSlot(8, 1, 0, out var slot);
        var panel = new Node("Panel", viewport.Content) { Position = slot!.Position };

        SeatLayoutCatalog.ApplyMobileSlot(panel, slot);
        // Both calls run for each row, so on a phone this one must leave the mobile position as it
        // is.
        SeatLayoutCatalog.ApplyEightPlayerDesktopSlot(panel, slot);

        Assert.Equal(new Vector2(x, y), panel.Position);
    }
}
