/*
 * Checks a king who is out of reach until his first turn and whose 啤酒洗礼 turns paid cards into
 * drinks for as many players. pack.frozen holds the protection, and a turn of his own or a direct
 * write lifts it. The drink lasts beyond the skill: it strengthens the drinker's next attack and
 * decides who is offered a copied card.
 */
namespace Pelwick.Tests;

public class KingTests
{
    [Fact]
    public void HeCannotBeReachedBeforeHisFirstTurn()
    {
        using var battle = Battle.With(seats: 2).DrawingOnly("闪");
        var thief = battle[1].Is(GeneralId.Ilvarsk).Holds("杀", "杀").Player;
        battle[2].Is(GeneralId.King);
        Assert.False(thief.CanPlayCard(thief.handCards[0], battle[2].Player));
        // The king is the only other player, so while he is out of reach the theft has no target
        // at all.
        Assert.False(Expansion16Controller.CanActivate(thief, "偷取"));

        battle[2].TakesTurn();

        Assert.True(thief.CanPlayCard(thief.handCards[0], battle[2].Player));
        Assert.True(Expansion16Controller.CanActivate(thief, "偷取"));
    }

    [Fact]
    public void AsManyDrinkAsCardsArePaid()
    {
        using var battle = Battle.With(seats: 3).NextCards("桃", "桃");
        // Lifts the protection without playing his first turn.
        battle[1].Is(GeneralId.King).Player.pack.frozen = false;
        battle[1].Holds("杀", "闪", "酒").Answers(new[] { "闪", "酒" }, new[] { "A", "B" }).Presses("啤酒洗礼");
        battle[2].Holds("杀");

        // Two cards paid make two drinkers, and two cards are drawn in their place.
        Assert.Equal("杀 桃 桃", battle[1].Hand);
        Assert.Contains("A【啤酒洗礼】令A、B饮酒", battle.Hud.Log);
        // Whoever drank is given a copy when he aims at it.
        battle[1].Answers(true).Uses("杀", on: 2);
        Assert.Equal("【啤酒洗礼】：赠送B一张随机手牌的复制？", battle.Hud.Questions[^1]);
        Assert.Equal([2], battle.Hp(2));
        // The king had only 桃 left when the copy was made, so the random choice is certain.
        Assert.Equal("杀 桃", battle[2].Hand);
        battle[2].Uses("杀", on: 3);
        // B drank as well, so its attack costs C two points.
        Assert.Equal([2], battle.Hp(3));
    }

    [Fact]
    public void AComputerSeatDrinksBeforeItAttacks()
    {
        using var battle = Battle.With(seats: 2).DrawingOnly("闪");
        battle[1].Is(GeneralId.King).Holds("杀", "无懈可击");

        battle[1].TakesTurn();

        // The computer pays 无懈可击 for the drink and keeps 杀, which then does 2 damage.
        Assert.Contains("A发动【啤酒洗礼】", battle.Hud.Log);
        Assert.Equal([2], battle.Hp(2));
    }
}
