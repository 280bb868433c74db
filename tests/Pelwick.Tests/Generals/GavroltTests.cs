/*
 * Follows the melons of one general from the start of the game through damage, trade and renewal.
 * They lie in pack.melons of whoever holds them: damage to a holder moves them to the source and
 * heals the owner, and a sale hands them to other players for cards. Table builds the usual
 * starting point, and the tests then drive Expansion16Controller directly or through whole turns.
 * A sale by a person stops at a card window, so that test starts the routine and steps the battle
 * until the window appears.
 */
namespace Pelwick.Tests;

public class GavroltTests
{
    private static Battle Table(int seats, params string[] melons)
    {
        var battle = Battle.With(seats);
        var owner = battle[1].Is(GeneralId.Gavrolt).Player;
        // The flag is set by hand because no opening of the game is played here.
        owner.pack.melonShelterStarted = true;
        foreach (var melon in melons)
            owner.pack.melons.Add(battle.Take(melon));
        return battle;
    }

    [Fact]
    public void EveryPointOnAHolderHealsTheShelterAndFeedsTheSource()
    {
        using var battle = Table(seats: 3);
        // Table was given no melons, so the three counted below come from this call.
        battle.Run(Expansion16Controller.OnGameStart());
        var melons = battle[1].Player.pack.melons;
        Assert.Equal(3, melons.Count);

        // Take is evaluated lazily, so the two melons must be copied to B before they are removed
        // from the owner's list.
        battle[2].Player.pack.melons.AddRange(melons.Take(2));
        melons.RemoveRange(0, 2);
        battle[1].Has(hp: 1);
        battle[2].Suffers(3, from: 3);

        // B takes three points but holds two melons, so the owner heals from 1 to 3 and C receives
        // two cards; the third point finds nothing.
        Assert.Equal([3], battle.Hp(1));
        Assert.Equal(2, battle[3].Player.handCards.Count);
        Assert.Contains("C获得B的一张瓜，剩余0张", battle.Hud.Log);
    }

    [Fact]
    public void AComputerTakesTheBestMelon()
    {
        using var battle = Table(seats: 2, "借刀杀人", "桃", "闪");

        battle[1].Suffers(1, from: 2);

        Assert.Equal("桃", battle[2].Hand);
    }

    [Theory]
    [InlineData(2, "桃", 1, 3)]
    [InlineData(1, "桃", 1, 3)]
    [InlineData(2, "闪", 0, 0)]
    public void WithoutMelonsTheOwnerStakesItsLifeOnNewOnes(int turnOf, string held, int hpLeft, int melons)
    {
        // Draws can bring only 闪, so the held card decides. With 桃 the owner ends at 1 point with
        // three new melons, and with 闪 it ends at 0 with none, on its own turn or on another's.
        using var battle = Table(seats: 3).DrawingOnly("闪");
        battle[1].Has(hp: 3).Holds(held);
        battle[turnOf].TakesTurn();

        Assert.Equal([hpLeft], battle.Hp(1));
        Assert.Equal(melons, battle[1].Player.pack.melons.Count);
    }

    [Fact]
    public void APersonTradesMelonsAndThenMakesTheirHoldersDiscard()
    {
        using var battle = Table(seats: 4, "桃", "杀", "闪");
        var owner = battle[1].Player;
        battle[2].Holds("酒", "无中生有", "决斗");
        battle[1].IsPlaying().Answers("给瓜", new[] { "B", "C" }, "酒");
        // The sale is started without waiting for its end, since it cannot finish before the
        // window below is confirmed.
        var sale = battle.Turns.Run(Expansion16Controller.Activate(owner, "卖瓜"));
        AuthoredPileInspectorView? window = null;
        battle.RunUntil(() => (window = Scenes.All<AuthoredPileInspectorView>().FirstOrDefault()) is not null);
        // The order of the clicks matches the order of the buyers: the third melon, 闪, goes to B
        // and the first, 桃, to C.
        window!.Cards.Children[2].Get<Button>()!.Click();
        window.Cards.Children[0].Get<Button>()!.Click();
        window.Confirm.Click();
        battle.RunUntil(() => sale.IsDone);

        // Only B had a card to give. C had none and still received its melon.
        Assert.Equal("酒", battle[1].Hand);
        Assert.Equal(["闪", "桃"], [battle[2].Player.pack.melons[0].DisplayName, battle[3].Player.pack.melons[0].DisplayName]);
        Assert.False(Expansion16Controller.CanSellMelon(owner, battle[4].Player, 0));

        battle[1].Answers("弃牌", new[] { "B" }).Presses("卖瓜");
        // B began with three cards, gave 酒 in the sale and discards one more here.
        Assert.Single(battle[2].Player.handCards);
        Assert.False(Expansion16Controller.CanSellMelon(owner, battle[2].Player, 1));
    }

    [Fact]
    public void WhoeverNamesTooFewCardsGivesTheFirstOnes()
    {
        using var battle = Table(seats: 2);
        battle[1].IsPlaying();
        battle[2].Player.pack.melons.AddRange([battle.Take("桃"), battle.Take("桃")]);
        // Two melons cost B two cards. Only 决斗 is named, so 酒, the first in hand, makes up the
        // number.
        battle[2].Holds("酒", "无中生有", "决斗").Answers("决斗");

        battle.Run(Expansion16Controller.ResolveSellMelonBatch(battle[1].Player, [battle[2].Player], 1, draw: false));

        Assert.Equal("无中生有", battle[2].Hand);
    }

    [Fact]
    public void AComputerTradesWithWhoeverHasACardForIt()
    {
        using var battle = Table(seats: 3, "闪", "闪").DrawingOnly("闪");
        // C's armour is the only card among the other players, so C is the one worth trading with,
        // although its hand is empty.
        battle[3].Wears("仁王盾");

        battle[1].TakesTurn();

        Assert.Contains("A获得C的一张牌", battle.Hud.Log);
        Assert.Single(battle[3].Player.pack.melons);
        Assert.Empty(battle[2].Player.pack.melons);
    }

    [Fact]
    public void AComputerRidsItsFriendOfADelayedTrick()
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2);
        // isAI is written after the rest of the chain, so the computer chooses whatever the
        // earlier calls have set.
        battle[1].Is(GeneralId.Gavrolt).IsPlaying().Player.isAI = true;
        battle[1].Player.pack.melons.Add(battle.Take("闪"));
        battle[4].Holds("桃", "桃", "桃", "桃").Faces("乐不思蜀");

        battle.Run(Expansion16Controller.SellMelon(battle[1].Player));

        // The delayed trick was taken from the friend's judgement area in preference to four 桃 in
        // his hand.
        Assert.Equal("乐不思蜀", battle[1].Hand);
    }
}
