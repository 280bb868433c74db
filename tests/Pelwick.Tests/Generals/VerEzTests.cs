/*
 * Checks how wounds are turned into marks at the price of cards, and how a feast then spends the
 * marks on hand cards. The tests set up seats in a Battle, run damage, a skill press or a whole
 * turn, and compare hands, health and marks. Seat 1 holds the general; persons get prepared
 * answers, computer seats decide alone.
 */
namespace Pelwick.Tests;

public class VerEzTests
{
    [Fact]
    public void EveryWoundPaysAndTheFeastTakesAllMarks()
    {
        using var battle = Battle.With(seats: 3);
        var frog = battle[1].Is(GeneralId.VerEz).Holds("杀", "闪").Wears("诸葛连弩").Player;

        battle[1].Suffers(1).Suffers(1);
        Assert.Equal(("", 2, 1), (battle[1].Hand, frog.frogWill, frog.frogDrawBonus));
        battle[1].Suffers(1);
        Assert.Equal((null, 2, 5), (frog.weapon, frog.currentHP, frog.maxHP));
        battle[1].Suffers(1);
        Assert.Equal((4, 4), (frog.frogWill, frog.handCards.Count));

        // The cast hands over the array as one answer that names two seats, instead of spreading
        // it into two answers. Four marks give four cards to both: A goes from 4 to 8, C from 0 to
        // 4.
        battle[1].Answers((object)new[] { "A", "C" }).Presses("众宾欢也");
        Assert.Equal([8, 0, 4], battle.Turns.players.Select(seat => seat.handCards.Count));
        Assert.Equal((0, true), (frog.frogWill, frog.frogJoyUsed));
    }

    [Theory]
    [InlineData("桃 闪", "闪", 0)]
    [InlineData("闪 酒", "", 1)]
    public void ADyingComputerSeatPaysForNoMarkWithItsRescue(string hand, string left, int marks)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.VerEz).Has(hp: 1).Holds(hand.Split(' ')).Suffers(1);
        // The peach row keeps 闪 and earns nothing; in the other, 闪 buys the mark and 酒 the rescue.
        Assert.Equal((1, left, marks), (battle[1].Player.currentHP, battle[1].Hand, battle[1].Player.frogWill));
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(4, 4)]
    public void AComputerSeatSavesForAFeastOfItsSide(int marks, int drawn)
    {
        using var battle = Battle.With(seats: 3).DrawingOnly("闪");
        battle[1].Is(GeneralId.VerEz).Player.frogWill = marks;
        battle[1].Player.SkipDrawPhase = true;
        // Sharing a team makes seat 2 a guest, while seat 3 must stay empty-handed.
        battle[2].Player.teamId = battle[1].Player.teamId;

        battle[1].TakesTurn();

        Assert.Equal([drawn, 0], [battle[2].Player.handCards.Count, battle[3].Player.handCards.Count]);
    }

    [Theory]
    [InlineData(true, "杀", 1)]
    [InlineData(false, "杀 闪", 0)]
    public void APersonWhoAcceptsPaysAlsoWithoutNamingACard(bool accepts, string left, int marks)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.VerEz).Holds("杀", "闪").Answers(accepts, accepts ? "闪" : null).Suffers(1);
        Assert.Equal((left, marks), (battle[1].Hand, battle[1].Player.frogWill));
    }
}
