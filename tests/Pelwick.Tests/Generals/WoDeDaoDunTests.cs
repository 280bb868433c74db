/*
 * Checks a general who starts with 3 armour, spends it on strikes that cannot be dodged, and buys
 * more with health. Persons and computer seats must reach the same results, so the tests run both
 * through the same numbers.
 */
namespace Pelwick.Tests;

public class WoDeDaoDunTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AStrikeWithTheShieldCannotBeDodged(bool isPerson)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.WoDeDaoDun).Holds("杀");
        battle[2].Holds("闪");
        if (isPerson)
            battle[1].Answers(true);

        battle[1].Uses("杀", on: 2);

        Assert.Contains("A受到1点伤害（其中1点由护甲承受），体力：1", battle.Hud.Log);
        // The armour pays one point, 3 - 1 = 2. Health stands one above the figure in the log
        // line, so a point has come back since.
        Assert.Equal((2, 2), (battle[1].Player.currentHP, battle[1].Player.shieldValue));
        Assert.Equal([2], battle.Hp(2));
        Assert.False(battle[2].Player.NonLockedSkillsEnabled);

        // The target's skills stay off until the striker's turn ends, so that end is run by hand.
        battle.Run(battle.Turns.EndTurnSlot(battle[1].Player, hadTurn: true));
        Assert.True(battle[2].Player.NonLockedSkillsEnabled);
    }

    /// <summary>One click does not cost the last point of health.</summary>
    [Theory]
    [InlineData(3, 2, 4, false)]
    [InlineData(1, 1, 3, true)]
    public void HealthBecomesArmourOnceATurn(int hp, int hpAfterwards, int armour, bool again)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Is(GeneralId.WoDeDaoDun).Has(hp).Presses("八嘎呀楼").Player;

        // From 3 health one point becomes armour, 3 + 1 = 4, and the skill is used up. At 1 health
        // nothing changes and it stays available.
        Assert.Equal((hpAfterwards, armour), (seat.currentHP, seat.shieldValue));
        Assert.Equal(again, Expansion16Controller.CanActivate(seat, "八嘎呀楼"));
    }

    [Theory]
    [InlineData(3, 2, 4)]
    [InlineData(1, 1, 3)]
    public void AComputerSeatDoesNotBuyArmourWithItsLife(int hp, int hpLeft, int shield)
    {
        using var battle = Battle.With(seats: 2).NextCards("闪", "闪");
        var seat = battle[1].Is(GeneralId.WoDeDaoDun).Has(hp).TakesTurn().Player;

        Assert.Equal((hpLeft, shield), (seat.currentHP, seat.shieldValue));
    }
}
