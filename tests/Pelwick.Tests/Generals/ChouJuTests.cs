namespace Pelwick.Tests;

public class ChouJuTests
{
    [Fact]
    public void GingerCostsWhoeverSitsFurtherAwayASecondCard()
    {
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.ChouJu).Holds("杀").Wears("赤兔", "绝影").IsPlaying();
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "烂姜"));
        foreach (var seat in new[] { 2, 3, 4, 5 })
            battle[seat].Holds("闪", "闪", "闪");
        battle[5].Wears("大宛");

        battle[1].Presses("烂姜");

        Assert.Equal([1, 1, 1, 3], Enumerable.Range(2, 4).Select(seat => battle[seat].Player.GetDiscardableCards().Count));
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "烂姜"));
    }

    /// <summary>The horse at the end costs the driver health, and nobody drives to his death.</summary>
    [Theory]
    [InlineData(4, false, new[] { 2, 2, 1, 0 }, new[] { 3, 4, 4, 4 })]
    [InlineData(4, true, new[] { 5, 2, 3, 3 }, new[] { 4, 4, 2, 4 })]
    [InlineData(1, false, new[] { 5, 3, 3, 3 }, new[] { 1, 4, 4, 4 })]
    public void FourSuitsDriveRoundTheTableUntilSomebodyRefuses(int driverHp, bool thirdRefuses, int[] hands, int[] hp)
    {
        using var battle = Battle.With(seats: 4);
        var driver = battle[1].Is(GeneralId.ChouJu).Has(driverHp).Holds("闪♦2", "闪♦2", "闪♦2", "闪♦2", "闪♦2").Player;
        foreach (var seat in new[] { 2, 3, 4 })
            battle[seat].Holds("闪", "闪", "闪");
        if (thirdRefuses)
            battle[3].Declines();

        CollectAllSuits(battle);

        Assert.Equal(hp, battle.Hp(1, 2, 3, 4));
        Assert.Equal(hands, battle.Turns.players.Select(seat => seat.handCards.Count));
        Assert.Equal(hp[0] < driverHp, driver.GetHorseCards().Count == 1);
    }

    /// <summary>D is the driver's partner; or A is a spy, who would lose with the lord C, or one of the rebels. Whoever has too few
    /// cards for his price is hit, and only two payments bring a horse.</summary>
    [Theory]
    [InlineData(Role.None, "4 0 3 3", 4, new[] { 4, 2, 4, 4 })]
    [InlineData(Role.None, "4 1 1 3", 1, new[] { 1, 4, 2, 4 })]
    [InlineData(Role.None, "4 1 2 2", 4, new[] { 4, 4, 4, 4 })]
    [InlineData(Role.None, "3 1 2 3", 4, new[] { 4, 4, 4, 4 })]
    [InlineData(Role.Spy, "4 1 1 3", 4, new[] { 4, 4, 4, 4 })]
    [InlineData(Role.Rebel, "4 1 1 3", 4, new[] { 4, 4, 2, 4 })]
    public void AComputerDrivesOnlyIntoEnemies(Role role, string hands, int driverHp, int[] hp)
    {
        using var battle = Battle.With(seats: 4, play: role == Role.None ? RoomPlayMode.TeamBattle : RoomPlayMode.Identity);
        battle[1].Is(GeneralId.ChouJu).Has(driverHp);
        if (role != Role.None)
        {
            (battle[1].Player.role, battle[3].Player.role) = (role, Role.Lord);
            RoleRules.BeginIdentityMatch(battle.Turns.players);
        }
        foreach (var (seat, cards) in hands.Split(' ').Index())
            battle[seat + 1].Holds([.. Enumerable.Repeat("闪♦2", int.Parse(cards))]);

        CollectAllSuits(battle);

        Assert.Equal(hp, battle.Hp(1, 2, 3, 4));
    }

    /// <summary>All could pay, and the partner D dies of every horse.</summary>
    [Fact]
    public void AComputerWinsNoHorseThatKillsAFriend()
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.TeamBattle);
        battle[1].Is(GeneralId.ChouJu);
        battle[4].Is(GeneralId.MaoDie);
        foreach (var seat in new[] { 1, 2, 3, 4 })
            battle[seat].Holds("闪", "闪", "闪", "闪");

        CollectAllSuits(battle);

        Assert.Equal(9, battle[4].Player.maoLives);
    }

    /// <summary>The enemy B and the partner D sit beside A, and from a +1 horse he takes two cards of each.</summary>
    [Theory]
    [InlineData(1, 2, false, true)]
    [InlineData(1, 2, true, false)]
    [InlineData(0, 1, false, false)]
    public void AComputerThrowsNoGingerThatCostsFriendsMore(int cardsOfB, int cardsOfD, bool rides, bool throws)
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.TeamBattle);
        battle[1].Is(GeneralId.ChouJu).Wears(rides ? ["绝影"] : []);
        battle[2].Holds([.. Enumerable.Repeat("闪", cardsOfB)]);
        battle[4].Holds([.. Enumerable.Repeat("闪", cardsOfD)]);

        Assert.Equal(throws, Expansion16Controller.AiWants(battle[1].Player, "烂姜"));
    }

    /// <summary>In the first seat's turn.</summary>
    private static void CollectAllSuits(Battle battle)
    {
        battle.Turns.ResolvingTurnPlayer = battle[1].Player;
        foreach (var card in new[] { "杀♠7", "桃♥3", "杀♣2", "闪♦2" })
            battle.Piles.Discard(battle.Take(card));
        battle.Run(NewFiveController.ResolvePending());
    }
}
