/*
 * Runs two skills and the computer's reasoning about one of them. For 挥霍, OnTurnStart draws and
 * sets a flag, and OnTurnEnd discards everything if that flag is set. For 空城计, NoteEmptyHand turns
 * a newly emptied hand into a pending request, AskForGifts switches protection on and collects
 * cards from the other seats, and Protected and Blocks answer whether the seat may be aimed at.
 * Computer donors decide in ChooseGift, which leaves gifts to opponents to AiStrategy; there a
 * gift is worth making only if enough hits could follow.
 */
using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// 顾空庭: 挥霍 draws for every living seat and leaves nothing; 空城计 protects the empty hand.
public static partial class PardovenController
{
    private static readonly Color Extravagance = new(1, 0.65f, 0.2f);
    private static readonly Color EmptyCity = new(0.9f, 0.85f, 0.4f);

    /// <summary>挥霍, at the start of his turn.</summary>
    public static IEnumerator OnTurnStart(Player p)
    {
        if (!p.Exists() || !p.IsAlive || !Expansion16Controller.Has(p, "挥霍"))
            yield break;
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(p, "挥霍", "是否额外摸牌，并在回合结束时弃置所有手牌和装备", yes => accepted = yes);
        if (!accepted)
            yield break;

        p.extravaganceActiveThisTurn = true;
        // Counted after the answer, with the drawing seat among the living: five living seats mean
        // five extra cards.
        var count = Expansion16Controller.Living.Count;
        Log($"【挥霍】{p.playerName} 额外摸 {count} 张牌");
        SkillPresentation.Activate(p, "挥霍", Extravagance);
        yield return p.DrawCardsAndWait(count);
    }

    /// <summary>Nothing is left of it at the end of the turn.</summary>
    public static IEnumerator OnTurnEnd(Player p)
    {
        if (!p.Exists() || !p.extravaganceActiveThisTurn || !p.IsAlive)
            yield break;
        // Cleared before the discard starts to wait, so a second call in the same turn finds
        // nothing to do.
        p.extravaganceActiveThisTurn = false;
        var cards = p.GetDiscardableCards();
        if (cards.Count > 0)
            SkillPresentation.Activate(p, "挥霍", Extravagance);
        Log($"【挥霍】{p.playerName} 弃置所有手牌和装备牌");
        yield return Expansion16Controller.DiscardBatch(p, cards);
        // The discard can empty the hand, so whatever that left pending is settled before the end
        // of the turn goes on.
        yield return ResolvePending();
    }

    /// <summary>空城计: no attack and no duel may aim at the seat. A card in the hand ends that at once.</summary>
    public static bool Protected([NotNullWhen(true)] Player? p)
        => p.Exists() && p.emptyCityActive && !p.IsDead && p.handCards.Count == 0 && Expansion16Controller.Has(p, "空城计");

    /// <summary>
    /// Covers the whole Sha family and JueDou; other cards, and a null card, are never blocked
    /// here.
    /// </summary>
    public static bool Blocks(Player? p, Card? c)
        => c is not null && (Card.IsSha(c.type) || c.type == CardType.JueDou) && Protected(p);

    /// <summary>
    /// Compares the hand with the count last observed, so only the step from some cards to none
    /// makes a request: 2 to 0 adds one, 0 to 0 adds nothing. The observed count is only read here
    /// and must still hold the old value when this is called.
    /// </summary>
    private static void NoteEmptyHand(Player p)
    {
        if (p.handCards.Count > 0)
            p.emptyCityActive = false;
        else if (p.observedHandCount > 0 && !p.IsDead && Expansion16Controller.Has(p, "空城计"))
            p.pendingEmptyHandRequests++;
    }

    /// <summary>空城计: everybody is asked at once and may refuse.</summary>
    private static IEnumerator AskForGifts(TurnManager turns, Player receiver)
    {
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(
            receiver, "空城计", "是否请求其他角色交牌，并在此次空手期间防止成为杀或决斗的目标", yes => accepted = yes);
        if (!accepted)
            yield break;

        // Cards may have arrived during the question, so protection starts only if the hand is
        // still empty. It must be set before gifts are collected, because ChooseEmptyCityGift
        // gives nothing to an unprotected receiver.
        receiver.emptyCityActive = receiver.handCards.Count == 0;
        var donors = turns.players.FindAll(seat => seat != receiver && seat.IsAlive).OrderBy(seat => seat.seatIndex).ToList();
        SkillPresentation.Activate(receiver, "空城计", EmptyCity);
        if (BattleVfxController.Instance is { } effects)
            yield return Routine.Guarded(effects.PlayTargetArrowsUntilVisible(receiver, donors));

        var gifts = new Dictionary<Player, Card?>();
        yield return SimultaneousResponseWindow.Collect(
            donors,
            donor => donor.IsAlive && donor.GetDiscardableCards().Count > 0,
            donor => ChooseGift(turns, donor, receiver),
            UI_MainPanel.Instance is { } hud
                ? (donor, answer) => hud.WaitForOwnGiftSelection(
                    donor, $"【空城计】交给 {receiver.playerName} 一张牌？可选手牌或装备，取消则拒绝", answer, manageTimer: false)
                : null,
            gifts,
            valid: () => !receiver.IsDead);

        // Cards move only once the answers are in, in seat order. Life is tested for each donor
        // because an earlier handover may have changed it, and a donor without an entry yields
        // null, which HandOver treats as a refusal unless there was nothing to give.
        foreach (var donor in donors)
        {
            if (!receiver.IsDead && donor.IsAlive)
                yield return HandOver(donor, receiver, gifts.GetValueOrDefault(donor));
        }
    }

    private static IEnumerator HandOver(Player donor, Player receiver, Card? gift)
    {
        var held = donor.GetDiscardableCards();
        if (held.Count == 0)
        {
            Log($"【空城计】{donor.playerName} 无牌可交");
            yield break;
        }
        // The card may have gone elsewhere while the others thought.
        if (gift is null || !held.Contains(gift))
        {
            Log($"【空城计】{donor.playerName} 拒绝交牌");
            yield break;
        }
        yield return Expansion16Controller.Give(donor, receiver, gift);
        donor.NotifyCardTakenFromPersonalPile(gift);
        Log($"【空城计】{donor.playerName} 交给 {receiver.playerName} 一张牌");
    }

    /// <summary>
    /// An ally helps only in the receiver's own play phase, when the card can be put to use.
    /// </summary>
    private static Card? ChooseGift(TurnManager turns, Player donor, Player receiver)
    {
        if (!turns.AreAllies(donor, receiver))
            return AiStrategy.ChooseEmptyCityGift(donor, receiver);
        // Outside his play phase a card would only end his protection.
        if (!turns.IsInOwnPlayPhase(receiver))
            return null;
        // A donor with 空城计 itself does not part with its last hand card; it offers equipment
        // instead, or nothing.
        var mayGiveFromHand = !Expansion16Controller.Has(donor, "空城计") || donor.handCards.Count > 1;
        return (mayGiveFromHand ? donor.handCards.Find(card => card.type is not (CardType.Tao or CardType.Jiu)) : null)
            ?? donor.GetEquipmentCards().FirstOrDefault();
    }

    private static void Log(string line) => UI_MainPanel.Instance?.AddLog(line);
}

public static partial class AiStrategy
{
    /// <summary>空城计 shields a seat without cards: a cheap gift ends that, if two hits can then follow.</summary>
    public static Card? ChooseEmptyCityGift(Player? donor, Player? receiver)
    {
        if (!donor.Exists() || !receiver.Exists() || !donor.IsAlive || !PardovenController.Protected(receiver)
            || Expansion16Controller.HandBlocked(donor) || !IsEnemy(donor, receiver))
            return null;

        // Sets aside cards that could do damage or serve as attacks, since giving one away would
        // cost a hit that the gift is meant to open.
        var gift = ChooseSkillCost(donor, donor.handCards.FindAll(card
            => !Expansion16Controller.DamageCard(card) && !donor.CanConvertToSha(card) && !IsTooGoodForSha(card)
                && card.type is not (CardType.Shan or CardType.Jiu)));
        if (gift is null || SkillCost(donor, gift) > 4)
            return null;

        // Protection is lifted for the count so that the legality checks see the receiver as it
        // would be once it holds a card. Nothing waits in between, and finally restores the old
        // value on every way out.
        var wasActive = receiver.emptyCityActive;
        receiver.emptyCityActive = false;
        try
        {
            return CountHits(donor, receiver, gift) >= 2 ? gift : null;
        }
        finally
        {
            receiver.emptyCityActive = wasActive;
        }
    }

    /// <summary>
    /// Counts attacks up to the allowance and adds playable duels, which do not use it up. With an
    /// allowance of 1, two legal attacks and one duel make 2, just enough for the gift.
    /// </summary>
    private static int CountHits(Player donor, Player receiver, Card gift)
    {
        var inOwnPlay = TurnManager.Instance!.IsInOwnPlayPhase(donor);
        // Outside its own play phase the donor is credited with one attack plus its extra uses.
        var allowance = donor.HasUnlimitedSha ? donor.handCards.Count : inOwnPlay ? AttacksLeft(donor) : donor.extraShaUsesForTurn + 1;
        var attacks = 0;
        var duels = 0;
        foreach (var card in donor.handCards)
        {
            // The gift will have left the hand, so it cannot count as a hit.
            if (card == gift)
                continue;
            if (card.type == CardType.JueDou && donor.CanPlayCard(card, receiver))
                duels++;
            if (attacks < allowance && CanServeAsSha(donor, card) && IsLegalHit(donor, card, receiver, inOwnPlay)
                && CanStrike(donor, card, receiver, !Card.IsSha(card.type)))
                attacks++;
        }
        return attacks + duels;
    }

    private static bool IsLegalHit(Player donor, Card card, Player receiver, bool inOwnPlay)
    {
        if (!Card.IsSha(card.type))
            return donor.CanUseConvertedSha(card, receiver, ignorePlayPhaseLimit: !inOwnPlay);
        // Outside the play phase a copy with the same suit and rank, free of the usage limit, is
        // tested, so attacks already made do not rule it out.
        return donor.CanPlayCard(inOwnPlay ? card : new ShaCard(card.suit, card.rank) { IgnoreUsageLimit = true }, receiver);
    }
}

public partial class Player
{
    /// <summary>
    /// Set when 挥霍 is accepted; it is the only sign that the discard at the end of the turn is
    /// owed.
    /// </summary>
    [UntilOwnTurn("挥霍")]
    public bool extravaganceActiveThisTurn;
    /// <summary>
    /// Not enough by itself: Protected also wants an empty hand and the skill, so the seat loses
    /// cover even before NoteEmptyHand resets this.
    /// </summary>
    public bool emptyCityActive;
    public int pendingEmptyHandRequests;
}
