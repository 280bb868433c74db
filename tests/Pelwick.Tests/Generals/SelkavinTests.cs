/*
 * Covers Selkavin's dealings with horses and the judgment his attack brings. Horses are put on and
 * removed directly or through 麒麟弓, and the judgment card is stacked on the pile, so hands and
 * health show exactly which effect ran.
 */
namespace Pelwick.Tests;

public class SelkavinTests
{
    [Fact]
    public void EveryHorseThatComesOrGoesBringsTwoCards()
    {
        using var battle = Battle.With(seats: 3);
        var rider = battle[1].Is(GeneralId.Selkavin).Player;

        battle[1].Wears("赤兔");
        Assert.Equal((2, 1), (rider.handCards.Count, rider.extraShaUsesForTurn));

        // Losing the horse brings two more cards, 2 to 4, but no second extra attack.
        rider.RemoveSpecificCardFromArea(rider.offensiveHorse);
        Assert.Equal((4, 1), (rider.handCards.Count, rider.extraShaUsesForTurn));
    }

    /// <summary>A computer seat lets him keep what he would draw for.</summary>
    [Theory]
    [InlineData(GeneralId.Selkavin, true)]
    [InlineData(GeneralId.Drummet, false)]
    public void TheBowLeavesHimHisHorse(GeneralId general, bool keepsIt)
    {
        using var battle = Battle.With(seats: 2);
        // Putting on the horse makes Selkavin draw, and a drawn 闪 could stop the attack, so the
        // hand is emptied.
        battle[2].Is(general).Wears("赤兔").Player.handCards.Clear();

        battle[1].Wears("麒麟弓").Holds("杀").Uses("杀", on: 2);

        Assert.Equal(keepsIt, battle[2].Player.offensiveHorse is not null);
    }

    [Theory]
    [InlineData("桃♥3", 3, "")]
    [InlineData("闪电♠A", 4, "桃 闪")]
    public void RedRidesTheTargetDownAndBlackDraws(string judgment, int hpLeft, string drawn)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Selkavin).Holds("杀").Answers(true);
        battle[2].Is(GeneralId.Drummet).Holds("杀", "闪");
        // The judgment takes the first card. Only a black one lets him draw the next two.
        battle.NextCards(judgment, "桃", "闪");

        battle[1].Uses("杀", on: 2);

        Assert.Equal([hpLeft], battle.Hp(2));
        Assert.Equal(drawn, battle[1].Hand);
        // 龙胆 rests and draws nothing for the dodge.
        Assert.Equal(hpLeft == 4 ? "杀" : "杀 闪", battle[2].Hand);
    }
}
