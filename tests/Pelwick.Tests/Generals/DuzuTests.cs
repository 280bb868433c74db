/*
 * Covers a general with a private pile of cards, pack.duzuPile, and a set of named choices that
 * spend or refill it. Choices come up after every third card its owner uses, or are opened
 * directly through ChooseTruth. TruthOptions tells which are open at the moment, and truthChoices
 * records those taken. The rules for using a pile card differ between the owner and other seats.
 */
namespace Pelwick.Tests;

public class DuzuTests
{
    /// <summary>
    /// Makes seat 1 the general and lays the named cards straight on its pile, in the given order
    /// and without any skill running.
    /// </summary>
    private static Player Duzu(Battle battle, params string[] pile)
    {
        var owner = battle[1].Is(GeneralId.Duzu).Player;
        foreach (var card in pile)
            owner.pack.duzuPile.Add(battle.Take(card));
        return owner;
    }

    [Fact]
    public void ARoundBeginsWithUpToFiveCardsOnTheGeneral()
    {
        using var battle = Battle.With(seats: 2);
        var owner = Duzu(battle);
        battle[1].Holds("桃", "闪", "杀").Wears("青釭剑");

        battle.Run(Expansion16Controller.OnRoundStart());
        Assert.Equal((4, 4), (owner.pack.duzuPile.Count, owner.handCards.Count));

        // A second round start must leave both counts as they were, so the pile does not grow from
        // round to round.
        battle.Run(Expansion16Controller.OnRoundStart());
        Assert.Equal((4, 4), (owner.pack.duzuPile.Count, owner.handCards.Count));
    }

    [Fact]
    public void EveryThirdCardBringsAChoiceAndCryingFollowsAnger()
    {
        using var battle = Battle.With(seats: 3);
        var owner = Duzu(battle, "桃", "杀", "闪");
        battle[1].Holds("赤兔", "绝影", "仁王盾", "青釭剑", "贯石斧").IsPlaying();

        // Two cards are one short of a choice; the third, 仁王盾, opens it. The answers are therefore
        // queued just before the card that needs them.
        battle[1].Uses("赤兔").Uses("绝影");
        Assert.Empty(owner.pack.truthChoices);
        battle[1].Answers("伪怒", "闪").Uses("仁王盾");
        Assert.True(owner.HasShaDamageBonus);

        // The wine was the fourth card.
        battle[1].Answers("诚哭", "C", null).Uses("青釭剑").Uses("贯石斧");
        Assert.Equal("桃 杀", battle[3].Hand);
        Assert.Contains("A将2张置牌交给C", battle.Hud.Log);
        Assert.Empty(owner.pack.duzuPile);
        // With the pile empty, the one choice left is the one that can fill it.
        Assert.Equal(["真求"], Expansion16Controller.TruthOptions(owner));
        Assert.False(owner.pack.sincereCryPending);
    }

    [Fact]
    public void OthersUseThePileFreelyAndTheOwnerByTheRules()
    {
        using var battle = Battle.With(seats: 5);
        var owner = Duzu(battle, "杀");
        var sha = owner.pack.duzuPile[0];
        var (user, far) = (battle[2].Player, battle[4].Player);
        // Having used up its 杀, and with seat 4 two seats off, B could not strike by the ordinary
        // rules; free lifts both limits. The owner is measured by distance: seat 4 is refused, its
        // neighbour allowed.
        user.MarkShaUsed(sha);
        Assert.True(Expansion16Controller.PileTargetLegal(user, sha, far, free: true));
        Assert.False(Expansion16Controller.PileTargetLegal(owner, sha, far, free: false));
        Assert.True(Expansion16Controller.PileTargetLegal(owner, sha, user, free: false));

        battle[1].IsPlaying().Answers("伪善", "B").Player.MarkShaUsed(sha);
        // Now that the owner's own 杀 is used up, 真刚 has no card it could play and drops out; 诚哭 is
        // missing because no anger came before it.
        Assert.Equal(["伪善", "伪怒", "真求"], Expansion16Controller.TruthOptions(owner));
        battle.Run(Expansion16Controller.ChooseTruth(owner, owner));

        Assert.Contains("B从A武将牌上使用【杀】", battle.Hud.Log);
        Assert.Equal(sha, Assert.Single(battle.Piles.discardPile));
        // The marks that made the free use possible must be gone afterwards, or the same card
        // would keep its freedom when drawn again.
        Assert.Null(user.pack.pileUseCard);
        Assert.False(((ShaCard)sha).IgnoreUsageLimit);
    }

    /// <summary>Nobody is struck for a player who is away.</summary>
    [Theory]
    [InlineData(true, 3, 0)]
    [InlineData(false, 4, 1)]
    public void WhoeverTakesACardFromThePileMustNameItsTarget(bool isThere, int hp, int pile)
    {
        using var battle = Battle.With(seats: 3);
        var owner = Duzu(battle, "杀");
        battle[1].Answers("真刚", "杀");
        if (isThere)
            battle[1].Answers(null, "C");

        battle.Run(Expansion16Controller.ChooseTruth(owner, battle[2].Player));

        Assert.Equal([4, hp], battle.Hp(2, 3));
        // Without a named target the 杀 stays on the pile and C keeps 4 health.
        Assert.Equal(pile, owner.pack.duzuPile.Count);
    }

    [Fact]
    public void AFullPileLeavesOnlyThePainfulAnswer()
    {
        using var battle = Battle.With(seats: 2);
        // Five cards fill the pile, so B has no room to lay its 桃 and can only choose to hurt the
        // owner.
        var owner = Duzu(battle, "桃", "杀", "闪", "酒", "闪");
        battle[1].Answers("真求", "不发动");
        battle[2].Holds("桃");

        battle.Run(Expansion16Controller.ChooseTruth(owner, battle[2].Player));

        Assert.Equal([2], battle.Hp(1));
        Assert.Single(owner.handCards);
        Assert.Equal("桃", battle[2].Hand);
        Assert.DoesNotContain("真求", Expansion16Controller.TruthOptions(owner));
    }

    [Fact]
    public void WhoeverPromisesACardGivesOne()
    {
        using var battle = Battle.With(seats: 2);
        var owner = Duzu(battle);
        // The null refuses to pick a card after the promise was made; one is taken all the same.
        battle[2].Holds("桃").Answers("交一张牌置于武将牌上", null);

        battle.Run(Expansion16Controller.ChooseTruth(owner, battle[2].Player));

        Assert.Single(owner.pack.duzuPile);
        Assert.Equal([3], battle.Hp(1));
    }

    [Theory]
    [InlineData(true, 29)]
    [InlineData(false, 19)]
    public void AComputerGivesItsPileToAFriend(bool friend, int worth)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2);
        var owner = Duzu(battle, "闪");
        battle[1].Holds("桃", "杀").Wears("青釭剑");
        // Looks for a seat on the wanted side, since the seating of the teams is not fixed here.
        var recipient = battle.Turns.players.Find(seat => seat != owner && Expansion16Controller.Allied(owner, seat) == friend)!;

        Assert.Equal(worth, Expansion16Controller.DuzuCryValue(owner, recipient, afterAnger: false));
        Assert.Equal(friend, Expansion16Controller.DuzuCryRecipient(owner, afterAnger: false) == recipient);
    }

    [Theory]
    [InlineData("杀", false, "真刚")]
    [InlineData("闪", false, "真求")]
    [InlineData("闪", true, "诚哭")]
    [InlineData("酒", false, "真求")]
    public void AComputerChoosesWhatItsPileIsGoodFor(string pile, bool hasDrunk, string truth)
    {
        using var battle = Battle.With(seats: 2);
        var owner = Duzu(battle, pile);
        // Stands in for an earlier anger; with it the same 闪 is given away instead of 真求 being
        // chosen.
        owner.pack.sincereCryPending = hasDrunk;
        battle[1].Holds("杀");

        battle.Run(Expansion16Controller.ChooseTruth(owner, battle[2].Player));

        Assert.Equal([truth], owner.pack.truthChoices);
    }
}
