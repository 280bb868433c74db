/*
 * Checks that Brisdane's hand is filled up to four cards with 杀 when he prepares, and that
 * attacking him costs an enemy, but no partner, a further card. The first test spends those 杀 and
 * finds none of them in the discard pile.
 */
namespace Pelwick.Tests;

public class BrisdaneTests
{
    [Fact]
    public void HisHandFillsWithAttacksThatLeaveTheGameWhenTheyAreUsed()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Brisdane).Holds("桃");

        battle.Run(Expansion16Controller.OnPrepare(battle[1].Player));
        Assert.Equal("桃 杀 杀 杀", battle[1].Hand);

        // Three hits take B from 4 to 1, so each 杀 really was used before the pile is found empty.
        battle[1].Uses("杀", on: 2).Uses("杀", on: 2).Uses("杀", on: 2);
        Assert.Equal([1], battle.Hp(2));
        Assert.Empty(battle.Piles.discardPile);
    }

    [Fact]
    public void AttackingHimCostsAnEnemyACardAndAFriendNothing()
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2);
        // Partner and enemy are looked up, because the mode decides who sits where.
        var friend = battle.Turns.GetAllies(battle[1].Player).Single().seatIndex;
        var enemy = battle.Turns.GetEnemies(battle[1].Player)[0].seatIndex;
        battle[1].Is(GeneralId.Brisdane);

        battle[friend].Wears("麒麟弓").Holds("杀", "桃").Uses("杀", on: 1);
        battle[enemy].Holds("杀", "桃").Uses("杀", on: 1);

        Assert.Equal("桃", battle[friend].Hand);
        Assert.Equal("", battle[enemy].Hand);
    }
}
