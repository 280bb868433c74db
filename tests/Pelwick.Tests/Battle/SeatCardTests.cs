/*
 * Plays single steps of card handling on small tables and compares health, piles and log
 * afterwards. Each test builds its own Battle and prepares the seats through the chained Seat
 * calls. It then runs one routine to its end with battle.Run, so the assertions see a settled
 * table.
 */
namespace Pelwick.Tests;

/// <summary>How cards come to a seat, stay with it and leave it.</summary>
public sealed class SeatCardTests
{
    [Fact]
    public void TheDeckHoldsItsCards()
    {
        var deck = CardCatalog.CreateStandardDuelDeck();

        Assert.Equal(160, deck.Select(card => card.InstanceId).Distinct().Count());
        Assert.Equal(44, deck.Count(card => Card.IsSha(card.type)));
        Assert.Equal(24, deck.Count(card => card.type == CardType.Shan));
        Assert.Equal(25, deck.Count(card => card.IsEquipment));
        Assert.Equal(3, deck.Count(card => card is { type: CardType.JueDou, rank: 1 }));
    }

    [Fact]
    public void AnEmptyDrawPileTakesTheDiscardsBack()
    {
        using var battle = Battle.With(seats: 2);
        var piles = battle.Piles;
        // Just the hearts reach the discard pile, so a later draw can succeed only if the discards
        // come back. ToArray is needed because the loop removes from the list it walks.
        foreach (var card in piles.drawPile.ToArray())
        {
            piles.drawPile.Remove(card);
            if (card.suit == CardSuit.Heart)
                piles.Discard(card);
        }
        var hearts = piles.DiscardPileCount;

        // Searching for a suit must not bring the discards back; the plain draw below does, and
        // leaves all hearts but one in the draw pile.
        Assert.Null(piles.DrawCardOfSuit(CardSuit.Spade));
        Assert.Equal(hearts, piles.DiscardPileCount);
        Assert.Equal(CardSuit.Heart, piles.DrawCard()?.suit);
        Assert.Equal((hearts - 1, 0), (piles.DrawPileCount, piles.DiscardPileCount));
    }

    [Fact]
    public void CardsForADeadSeatAreDiscarded()
    {
        using var battle = Battle.With(seats: 3);
        var dead = battle[2].Player;
        dead.MarkDead();
        var card = battle.Take("桃");

        dead.GainCard(card);
        battle.Run(dead.DrawCardsAndWait(2));

        Assert.Empty(dead.handCards);
        Assert.Equal([card], battle.Piles.discardPile);
    }

    [Fact]
    public void LeavingArmourHealsBeforeTheNewOneIsWorn()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Wears("白银狮子").Has(hp: 2);

        battle.Run(battle[1].Player.EquipAndWait(battle.Take("藤甲")));

        Assert.Equal([3], battle.Hp(1));
        Assert.Equal(["A装备【白银狮子】", "A回复1点体力，体力：3", "A装备【藤甲】，替换【白银狮子】"], battle.Hud.Log);
        Assert.Equal("白银狮子", Assert.Single(battle.Piles.discardPile).DisplayName);

        // Both swaps together leave one notice, as the second starts at 4 health.
        battle[1].Has(hp: 4).Wears("白银狮子");
        battle.Run(battle[1].Player.EquipAndWait(battle.Take("八卦阵")));
        Assert.Equal(["【白银狮子】离开装备区：回复1点体力"], battle.Hud.Notices);
    }

    [Fact]
    public void TheNewestCardsGoOverTheHandLimit()
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Has(hp: 1).Holds("杀", "闪", "桃", "酒").Player;
        seat.juMark = 5;
        // 1 health plus at most 3 for the marks gives 4. With one mark the limit is 2, so two of
        // four cards go, the last one first.
        Assert.Equal(4, seat.HandLimit);
        seat.juMark = 1;

        battle.Run(seat.DiscardOverflowCardsAndWait());

        Assert.Equal("杀 闪", battle[1].Hand);
        Assert.Equal(["A一次弃置2张牌：【酒】【桃】"], battle.Hud.Log);
    }

    [Theory]
    [InlineData("桃♥3", 5, 2)]
    [InlineData("无懈可击♠K", 4, 3)]
    public void TheFishGrowsOnRedCardsAndHealsOnHighOnes(string food, int maxHp, int hp)
    {
        using var battle = Battle.With(seats: 2);
        var fish = battle[1].Is(GeneralId.BlueBigFatFish).Has(hp: 2, max: 4).Player;
        var giver = battle[2].Holds(food).Player;

        Assert.True(fish.SwallowCard(giver.handCards[0], giver));

        // ♥3 raises the maximum from 4 to 5 without healing; ♠K heals from 2 to 3 and leaves the
        // maximum alone. Damage then returns the card to the hand and costs one maximum in either
        // case.
        Assert.Equal((maxHp, hp, 1, 0), (fish.maxHP, fish.currentHP, fish.SwallowedCount, giver.handCards.Count));
        battle[1].Suffers(1, from: 2);
        Assert.Equal((maxHp - 1, hp - 1, 0, 1), (fish.maxHP, fish.currentHP, fish.SwallowedCount, fish.handCards.Count));
    }

    [Fact]
    public void PoisonTakesOneHealthPointEachTurnEnd()
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Player;
        seat.AddPoison(2);
        battle.Hud.Log.Clear();

        // Two poison need two turn ends. The second falls under IsPermanentHp: the poison still
        // runs out, but no health is lost and nothing is logged.
        battle.Run(seat.ResolvePoisonEndTurn());
        seat.IsPermanentHp = true;
        battle.Run(seat.ResolvePoisonEndTurn());

        Assert.Equal((seat.maxHP - 1, 0), (seat.currentHP, seat.poison));
        Assert.Equal(["A回合结束因中毒失去1点体力，剩余中毒1", $"A失去1点体力，体力：{seat.currentHP}"], battle.Hud.Log);
    }
}
