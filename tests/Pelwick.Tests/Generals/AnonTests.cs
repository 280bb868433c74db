/*
 * Plays cards as the general Anon and checks what she, and the player she names, gain from them.
 */
namespace Pelwick.Tests;

public class AnonTests
{
    /// <summary>Whoever names nobody draws for himself alone.</summary>
    [Theory]
    [InlineData("C", 2, 5, 2)]
    [InlineData(null, 3, 6, 0)]
    public void ACardOfEachKindDrawsAndAllThreeAreLove(string? loved, int hp, int cards, int cardsOfTheLoved)
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Anon).Has(hp: 3);
        battle.StartHumanPlayPhase();
        battle[1].Player.handCards.Clear();
        battle[1].Holds("酒", "赤兔", "桃园结义").Answers(true, 1, loved);

        battle[1].Uses("酒").Uses("赤兔").Uses("桃园结义");

        Assert.Equal((hp, cards), (battle[1].Player.currentHP, battle[1].Player.handCards.Count));
        // C is seat 3, so its hand shows the share of the loved one: two cards when named, none
        // otherwise.
        Assert.Equal(cardsOfTheLoved, battle[3].Player.handCards.Count);
    }

    [Fact]
    public void SheLaughsAboutTheCardThatSavesHer()
    {
        using var battle = Battle.With(seats: 2).NextCards("闪");
        // The blow takes her to 0 and the peach is used up, so the one card left is the 闪 she drew
        // for it.
        battle[1].Is(GeneralId.Anon).Has(hp: 1).Holds("桃").Suffers(1);
        Assert.Equal("闪", battle[1].Hand);
    }

    [Fact]
    public void AComputerIsLovedForThreeCards()
    {
        using var battle = Battle.With(seats: 2).DrawingOnly("闪");
        battle[1].Is(GeneralId.Anon).Holds("赤兔", "无中生有", "杀").TakesTurn();
        Assert.Contains("A发动【圣爱】", battle.Hud.Log);
    }
}
