/*
 * Covers a draw that shows two cards, keeps one and lets cards of the other colour serve as duels
 * until the turn ends. ResolveFembrillDraw either stores the kept card in fembrillDuelColorCard or
 * falls back to the ordinary draw. CanUseFembrillDuel and UseFembrillDuel depend on that card, and
 * OnTurnEnd clears it, so the calls have to come in this order.
 */
namespace Pelwick.Tests;

public class FembrillTollaverTests
{
    [Fact]
    public void TheKeptCardMakesDuelsOfTheOtherColourForOneTurn()
    {
        using var battle = Battle.With(seats: 3);
        var twins = battle[1].Is(GeneralId.FembrillTollaver).Holds("闪♦2", "杀♠7").Answers(true, "杀").Player;
        // These are the two cards shown: the answer "杀" keeps the club, and 桃 is discarded.
        battle.NextCards("桃♥3", "杀♣2");

        battle.Run(NewGeneralsController.ResolveFembrillDraw(twins));
        Assert.Equal("闪 杀 杀", battle[1].Hand);
        Assert.Equal("桃", Assert.Single(battle.Piles.discardPile).DisplayName);
        Assert.Contains("A发动【双雄】，获得♣2【杀】", battle.Hud.Log);
        // The kept club is black, so the black 杀♠7 at index 1 is refused, while the red 闪♦2 at
        // index 0 may become a duel.
        Assert.False(NewGeneralsController.CanUseFembrillDuel(twins, twins.handCards[1], battle[2].Player));

        battle.Run(NewGeneralsController.UseFembrillDuel(twins, twins.handCards[0], battle[2].Player));
        Assert.Equal([3], battle.Hp(2));
        Assert.Equal("杀 杀", battle[1].Hand);

        battle.Run(NewGeneralsController.OnTurnEnd(twins));
        Assert.Null(twins.fembrillDuelColorCard);
    }

    [Theory]
    [InlineData(0, 9, 2, "A未发动【双雄】，摸2张牌")]
    [InlineData(2, 9, 4, "A未发动【双雄】，摸4张牌")]
    [InlineData(0, 1, 1, "A未发动【双雄】，摸1张牌")]
    public void WhoeverDeclinesDrawsAsUsual(int oranges, int pile, int drawn, string line)
    {
        using var battle = Battle.With(seats: 2);
        // Cuts the draw pile down to the given number of cards. With one card left, the usual two
        // become one, and the log has to report the number really drawn.
        battle.Piles.drawPile.RemoveRange(pile, battle.Piles.drawPile.Count - pile);
        var twins = battle[1].Is(GeneralId.FembrillTollaver).Declines().Player;
        // Each point of juMark adds a card to the ordinary draw: 2 + 2 gives 4.
        twins.juMark = oranges;

        battle.Run(NewGeneralsController.ResolveFembrillDraw(twins));

        Assert.Equal(drawn, twins.handCards.Count);
        Assert.Contains(line, battle.Hud.Log);
    }

    [Fact]
    public void AComputerSeatKeepsWhatMakesMoreDuels()
    {
        using var battle = Battle.With(seats: 2);
        var twins = battle[1].Is(GeneralId.FembrillTollaver).Holds("杀♠7", "杀♠8", "杀♣2").Player;
        battle.NextCards("杀♣3", "闪♦2");
        // Without a play phase there would be no chance to use the duels, and the computer leaves
        // the skill alone.
        twins.SkipPlayPhase = true;
        Assert.False(AiStrategy.ShouldActivateFembrillDraw(twins));
        twins.SkipPlayPhase = false;

        battle.Run(NewGeneralsController.ResolveFembrillDraw(twins));

        // The hand holds three black cards, so keeping the red 闪♦2 makes all three usable as
        // duels, whereas 杀♣3 would make none.
        Assert.Equal(CardColor.Red, twins.fembrillDuelColorCard?.Color);
        Assert.True(AiStrategy.ChoosePlayAction(twins, null)?.IsFembrillDuel);
    }
}
