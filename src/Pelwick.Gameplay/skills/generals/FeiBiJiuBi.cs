/*
 * Resolves two skills: one fires at the start of a seat's turn, where each able owner may discard
 * a card whose suit decides the effect, and the other at the end of the holder's own turn, taking
 * a random card from other seats. OfferFeiBi goes through the owners, and UseFeiBi asks, gets the
 * cost from ChooseFeiBiCost, discards it and branches on its suit. For a computer seat UsefulCosts
 * supplies both the answer and the cards to choose from, so it accepts only when some card pays.
 * CollectTribute starts with MayCollectTribute, which demands a turn without a Sha or damage card.
 */
namespace Pelwick.Gameplay;

// 菲比啾比: a card of each suit does something else to whoever begins a turn; 帝王 collects from a peaceful table.
public static partial class NewGeneralsController
{
    private static readonly Color FeiBiPink = new(0.9f, 0.35f, 0.65f);
    private static readonly Color EmperorGold = new(0.95f, 0.7f, 0.2f);

    /// <summary>菲比啾比, at the start of every seat's turn.</summary>
    private static IEnumerator OfferFeiBi(Player beginner)
    {
        foreach (var owner in Expansion16Controller.Living.FindAll(CanUseFeiBi))
        {
            // Tested for each owner, because the strike or poison of an earlier one may have
            // finished the beginner.
            if (beginner.IsAlive)
                yield return Guarded(UseFeiBi(owner, beginner));
        }
    }

    private static bool CanUseFeiBi(Player p)
        => p.generalId == GeneralId.FeiBiJiuBi && p.NonLockedSkillsEnabled && p.GetDiscardableCards().Count > 0;

    private static IEnumerator UseFeiBi(Player owner, Player beginner)
    {
        var accepted = false;
        yield return Expansion16Controller.Ask(
            owner, $"【菲比啾比】：是否弃置一张牌对{beginner.playerName}发动技能？", yes => accepted = yes, ai: UsefulCosts(owner, beginner).Count > 0);
        // Other things can happen while the question is open, so life and targeting are tested
        // again before a card is asked for.
        if (!accepted || !owner.IsAlive || !Expansion16Controller.CanTarget(owner, beginner))
            yield break;
        Card? cost = null;
        yield return ChooseFeiBiCost(owner, beginner, card => cost = card);
        // Null means that the choice was cancelled or found nothing; a card that has left the
        // discardable ones meanwhile can't pay either. Up to here nothing has been spent.
        if (cost is null || !owner.GetDiscardableCards().Contains(cost))
            yield break;

        // Spade and club share the last cue.
        var voiceCue = cost.suit switch { CardSuit.Heart => "菲比啾比", CardSuit.Diamond => "净化", _ => "黑桃，梅花" };
        SkillPresentation.Activate(owner, "菲比啾比", FeiBiPink, voiceCue);
        yield return Expansion16Controller.Discard(owner, cost);
        Expansion16Controller.Log(owner, $"发动【菲比啾比】，弃置{Card.GetSuitSymbol(cost.suit)}");
        // A club on the owner's own turn matches no case, so the card is discarded without further
        // effect.
        switch (cost.suit)
        {
            case CardSuit.Spade:
                beginner.AddPoison(1);
                break;
            case CardSuit.Heart:
                yield return owner.DrawCardsAndWait(2);
                break;
            case CardSuit.Club when beginner != owner:
                // The strike is a new card with the rank of the cost, which itself has already
                // been discarded.
                yield return Expansion16Controller.Strike(owner, beginner, new(CardSuit.Club, cost.rank, true));
                break;
            case CardSuit.Diamond:
                yield return Cleanse(owner, beginner);
                break;
        }
    }

    private static IEnumerator ChooseFeiBiCost(Player owner, Player beginner, Action<Card?> done)
    {
        if (Expansion16Controller.Human(owner))
        {
            yield return UI_MainPanel.Instance!.WaitForOwnDiscardableCardSelection(
                owner, $"【菲比啾比】：选择弃置牌（对{beginner.playerName}发动）", done, canCancel: true);
            yield break;
        }
        // Only a seat marked isAI is held to the useful cards; one that is neither Human nor isAI
        // may pay with any discardable card.
        done(AiStrategy.ChooseSkillCost(owner, owner.isAI ? UsefulCosts(owner, beginner) : owner.GetDiscardableCards()));
    }

    /// <summary>A computer seat helps its friends and hurts its enemies; a heart is always good for itself.</summary>
    private static List<Card> UsefulCosts(Player owner, Player beginner)
    {
        var helps = Expansion16Controller.Allied(owner, beginner);
        // Without a TurnManager nobody counts as an enemy, which rules out spades and clubs.
        var hurts = TurnManager.Instance is { } turns && turns.IsEnemy(owner, beginner);
        // A peach stays for whoever may need it next, and is too good for a friend's single card.
        var sparesPeach = !Expansion16Controller.Living.Exists(seat => seat.currentHP == 1 && Expansion16Controller.Allied(owner, seat));
        // The last arm is the spade. For an ally without poison, a diamond that is no peach
        // qualifies and a diamond peach doesn't; with poison the peach qualifies too, unless an
        // allied seat is down to 1 health.
        return owner.GetDiscardableCards().FindAll(card => card.suit switch
        {
            CardSuit.Heart => card.type != CardType.Tao || sparesPeach,
            CardSuit.Diamond => helps && (card.type != CardType.Tao || (sparesPeach && beginner.poison > 0)),
            CardSuit.Club => hurts && owner.MayAimSha(new ShaCard(CardSuit.Club, card.rank, true), beginner),
            _ => hurts,
        });
    }

    /// <summary>
    /// The card is drawn even if there was no poison to remove.
    /// </summary>
    private static IEnumerator Cleanse(Player owner, Player beginner)
    {
        Expansion16Controller.TargetArrow(owner, beginner);
        beginner.poison = 0;
        beginner.RefreshUI();
        Expansion16Controller.Log(beginner, "的负面状态已被净化");
        yield return beginner.DrawCardsAndWait(1);
    }

    /// <summary>帝王, at the end of its turn.</summary>
    private static IEnumerator CollectTribute(Player p)
    {
        if (!MayCollectTribute(p))
            yield break;
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(p, "帝王", "是否随机获得其他角色各一张牌", yes => accepted = yes);
        if (!accepted)
            yield break;

        // Arrows, log and loop share this one list, but each giver's cards are read when its turn
        // comes, so a seat emptied in between is passed over.
        var givers = GiversTo(p);
        Expansion16Controller.TargetArrow(p, givers);
        SkillPresentation.Activate(p, "帝王", EmperorGold);
        Expansion16Controller.Log(p, $"发动【帝王】，获得{string.Join("、", givers.Select(seat => seat.playerName))}各一张牌");
        foreach (var giver in givers)
        {
            var cards = giver.GetAllCardsInAllAreas();
            if (cards.Count > 0)
                yield return Expansion16Controller.Give(giver, p, Chance.Pick(cards));
        }
        // Runs once after the last gift, not between two of them.
        yield return Guarded(PardovenController.ResolvePending());
    }

    /// <summary>帝王 would bring a card if the seat's turn ended now.</summary>
    internal static bool MayCollectTribute(Player p)
        => p is { IsAlive: true, UsedShaOrDamageCardThisTurn: false } && Expansion16Controller.Has(p, "帝王") && GiversTo(p).Count > 0;

    /// <summary>
    /// Having a card in some area is the only condition for another seat; neither CanTarget nor
    /// alliance is asked.
    /// </summary>
    private static List<Player> GiversTo(Player p) => Expansion16Controller.Players.FindAll(seat => seat != p && seat.HasAnyAreaCard());
}
