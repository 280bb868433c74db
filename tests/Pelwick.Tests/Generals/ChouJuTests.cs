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
        battle.Turns.ResolvingTurnPlayer = driver;
        if (thirdRefuses)
            battle[3].Declines();

        foreach (var card in new[] { "杀♠7", "桃♥3", "杀♣2", "闪♦2" })
            battle.Piles.Discard(battle.Take(card));
        battle.Run(NewFiveController.ResolvePending());

        Assert.Equal(hp, battle.Hp(1, 2, 3, 4));
        Assert.Equal(hands, battle.Turns.players.Select(seat => seat.handCards.Count));
        Assert.Equal(hp[0] < driverHp, driver.GetHorseCards().Count == 1);
    }
}
