/*
 * Checks BorderCollie, whose skills read several cards of the draw pile at once, at different
 * points of a turn and after damage. The tests stack known cards, call the phase hook or deal the
 * damage, and compare where each card ended up. The top of the pile is index 0, so stacked cards
 * lie at the front and appended ones at the bottom.
 */
namespace Pelwick.Tests;

public class BorderCollieTests
{
    /// <summary>
    /// 4, 6 and 5 of hearts meet both conditions at once, and the run counts although they lie out
    /// of order. The cards go to his hand, so neither pile holds them, while B and C lose 1 health
    /// each.
    /// </summary>
    [Fact]
    public void OneSuitIsAGiftAndARunABlow()
    {
        using var battle = Battle.With(seats: 4).NextCards("闪♥4", "闪♥6", "闪♥5");
        battle[1].Is(GeneralId.BorderCollie);
        battle[3].Has(hp: 3);

        battle.Run(Expansion16Controller.OnPlayStart(battle[1].Player));

        Assert.Equal("闪 闪 闪", battle[1].Hand);
        Assert.Equal([3, 2, 4], battle.Hp(2, 3, 4));
        Assert.Empty(battle.Piles.discardPile);
        Assert.Empty(battle.Piles.processingArea);
    }

    /// <summary>
    /// An ace is low only: A to 5 is a run and costs C 2 health, 10 to A is none. The pair of
    /// threes breaks the third row. The five cards are discarded in every row.
    /// </summary>
    [Theory]
    [InlineData("杀♠A 杀♥2 杀♠3 杀♠4 杀♠5", 2)]
    [InlineData("杀♠10 杀♥J 杀♠Q 杀♠K 杀♠A", 4)]
    [InlineData("杀♠3 杀♥3 杀♠4 杀♠5 杀♠6", 4)]
    public void TheLowestFiveStrikeOneSeatWithThunder(string lowest, int hpLeft)
    {
        using var battle = Battle.With(seats: 3);
        battle.Piles.drawPile.AddRange(lowest.Split(' ').Select(battle.Take).ToList());
        battle[1].Is(GeneralId.BorderCollie).Answers(true, "C");

        battle.Run(Expansion16Controller.OnEndPhase(battle[1].Player));

        Assert.Equal([hpLeft], battle.Hp(3));
        Assert.Equal(5, battle.Piles.discardPile.Count);
    }

    [Fact]
    public void AComputerSeatLaysTheBestCardsOnTop()
    {
        using var battle = Battle.With(seats: 2).NextCards("杀♠3", "赤兔", "闪", "杀♠9", "桃");
        battle[1].Is(GeneralId.BorderCollie);

        battle.Run(Expansion16Controller.OnPrepare(battle[1].Player));
        // In the prepare phase nothing is taken, only sorted, best card first. The damage below
        // then gives him the two on top, which is why 桃 and 闪 are what he gets.
        Assert.Equal("桃 闪 赤兔 杀 杀", string.Join(' ', battle.Piles.drawPile.Take(5).Select(card => card.DisplayName)));
        Assert.Contains("A将5张牌置于牌堆顶、0张置于牌堆底，获得0张，弃置0张", battle.Hud.Log);

        battle[1].Suffers(1);
        Assert.Equal("桃 闪", battle[1].Hand);
        Assert.Empty(battle.Hud.OpenDraws);
    }

    [Fact]
    public void APersonSortsTheCardsAfterDamage()
    {
        using var battle = Battle.With(seats: 2).NextCards("杀♠3", "赤兔", "闪", "酒", "桃");
        battle[1].Is(GeneralId.BorderCollie).Answers("观顶五张并获得至多两张");
        var cards = battle.Piles.drawPile.Take(5).ToList();

        // Turns.Run starts the damage without waiting for its end, so the test can work the board
        // while the damage is held up by it.
        var damage = battle.Turns.Run(battle[1].Player.TakeDamageAndWait(1));
        battle.RunUntil(() => Expansion16UI.IsOpen);
        var board = Scenes.All<ExpansionDeckBoard>().Single();
        // Each entry is card, zone, place. Zone 1 goes to the hand, 2 to the bottom and 3 to the
        // discard pile; card 2 is not moved and stays on top. Place 0 of zone 2 lies deepest, so
        // cards 0 and 1 end the pile as 1, 0.
        foreach (var (card, zone, place) in new[] { (4, 1, 0), (0, 2, 0), (1, 2, 1), (3, 3, 0) })
            Assert.True(board.Move(cards[card], zone, place));
        Scenes.All<AuthoredDeckArrangeView>().Single().Confirm.Click();
        battle.RunUntil(() => damage.IsDone);

        Assert.Equal("桃", battle[1].Hand);
        Assert.Same(cards[2], battle.Piles.drawPile[0]);
        Assert.Equal([cards[1], cards[0]], battle.Piles.drawPile.TakeLast(2));
        Assert.Equal([cards[3]], battle.Piles.discardPile);
    }
}
