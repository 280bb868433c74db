/*
 * Checks the comparison of card ranks that follows when Belial attacks with a black 杀. Each test
 * seats him as A with 杀♠7, lets him use it on B and then reads health, hands and piles. Extra
 * damage, the cards he keeps and the pile that B's card goes to depend on that comparison.
 */
namespace Pelwick.Tests;

public class BelialTests
{
    /// <summary>
    /// A win costs B 2 health in place of 1, so 4 becomes 2; a draw counts as no win. After a loss
    /// A holds a 杀 and the stacked 桃.
    /// </summary>
    [Theory]
    [InlineData("杀♠10", "杀♥Q", "拼点 13 对 12：胜", 2, "")]
    [InlineData("杀♥9", "闪♦9", "拼点 9 对 9：平局", 3, "")]
    [InlineData("杀♥9", "杀♠K", "拼点 9 对 13：负", 3, "杀 桃")]
    public void TheHigherCardDecidesABlackAttack(string own, string other, string result, int hpLeft, string hand)
    {
        using var battle = Battle.With(seats: 2).NextCards("桃");
        battle[1].Is(GeneralId.Belial).Holds("杀♠7", own);
        battle[2].Holds(other);

        battle[1].Uses("杀", on: 2);

        Assert.Contains("A" + result, battle.Hud.Log);
        Assert.Equal([hpLeft], battle.Hp(2));
        Assert.Equal(hand, battle[1].Hand);
        Assert.Empty(battle.Piles.processingArea);
    }

    [Fact]
    public void WhoeverRoamsLosesItToHisOwnPile()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Belial).Holds("杀♠7", "杀♥Q");
        var roaming = battle[2].Is(GeneralId.Vellicor).Holds("桃").Player;
        roaming.UsesPersonalDrawPile = true;

        battle[1].Uses("杀", on: 2);

        Assert.Equal(CardType.Tao, Assert.Single(roaming.personalDiscardPile).type);
    }

    [Fact]
    public void APersonChoosesTheCardAndMoreTargets()
    {
        using var battle = Battle.With(seats: 4);
        // The answers stand in the order of the questions: the extra target C, then a yes and a
        // card for each target. 3 loses to 4 and 2 to 6, so both targets take just 1.
        battle[1].Is(GeneralId.Belial).Holds("杀♠7", "桃♥3", "闪♦2").Wears("方天画戟").Answers(new[] { "C" }, true, "桃♥3", true, "闪♦2");
        battle[2].Holds("桃♥4");
        battle[3].Holds("桃♥6");

        battle[1].Uses("杀", on: 2);

        Assert.Equal([3, 3, 4], battle.Hp(2, 3, 4));
        Assert.Equal(2, battle[1].Player.handCards.Count);
    }
}
