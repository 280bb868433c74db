/*
 * Keeps the state of two skills in two static dictionaries keyed by seat. ChooseWhomToGuard binds
 * an owner to a target in guards; damage to that target leads through AvengeGuarded to
 * BiteAttacker, its death through MournGuarded to cards and a queued play phase, and
 * RescueForTheGuarded heals an owner whose target lives. NoteUikaCard compares a card with the
 * entry in previousCards, replaces the entry and draws on a match. ShowGuardMark and
 * TryGetUikaPreviousCard only read this state.
 */
using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// 铃澄: 护祥 guards another seat, secretly until it is hurt, and 主唱 draws for cards that resemble the one before.
public static partial class ZodazevController
{
    private static readonly Color SongPink = new(0.94f, 0.55f, 0.8f);

    /// <summary>By guard, in the order of the seats.</summary>
    private static readonly OrderedDictionary<Player, GuardState> guards = [];

    /// <summary>
    /// A seat has no entry until its first card counts, so that card cannot match.
    /// </summary>
    private static readonly Dictionary<Player, PreviousCard> previousCards = [];

    private sealed class GuardState(Player target)
    {
        public readonly Player target = target;

        /// <summary>Everybody knows whom the seat guards.</summary>
        public bool revealed;

        /// <summary>
        /// Set once the owner accepts, not when it is asked; a declined bite can be offered again
        /// at the next damage.
        /// </summary>
        [ThisTurn("护祥")]
        public bool biteUsed;
        [ThisTurn("护祥")]
        public bool rescueUsed;
    }

    /// <summary>The last card that the seat has used, played or judged by.</summary>
    private sealed class PreviousCard(Card card)
    {
        public readonly CardSuit suit = card.suit;
        public readonly int rank = card.rank;
        /// <summary>
        /// The suit is filled even for a colourless card, so it counts only while this is true.
        /// </summary>
        public readonly bool hasSuit = !card.IsColorless;

        public readonly string text = (card.IsColorless ? "无花色" : Card.GetSuitSymbol(card.suit)) + (card.rank > 0 ? Card.GetRankText(card.rank) : "");
    }

    private static IEnumerator ChooseWhomToGuard(Player owner)
    {
        var candidates = Expansion16Controller.Living.FindAll(seat => seat != owner);
        if (candidates.Count == 0)
            yield break;

        Player? choice = null;
        yield return NewGeneralsController.WaitForAiDecision(owner);
        if (Expansion16Controller.Human(owner))
        {
            yield return Expansion16Controller.WhileAnswering(owner, UI_MainPanel.Instance!.WaitForPlayerSelection(
                candidates.Contains, "【护祥】：暗中选择一名其他角色", seat => choice = seat, secret: true, mandatory: true));
        }
        else
        {
            // MaxBy gives null when no ally is left, and then the lowest health wins, with 20
            // added for the lord: a lord at 4 counts 24 and loses to another seat at 5.
            choice = candidates.Where(seat => Expansion16Controller.Allied(owner, seat)).MaxBy(WorthGuarding)
                ?? candidates.MinBy(seat => seat.currentHP + (seat.role == Role.Lord ? 20 : 0));
        }
        // If no answer comes, the first candidate is taken, so a guard is bound whenever another
        // seat lives.
        var target = choice ?? candidates[0];
        guards[owner] = new(target);
        Expansion16Controller.Flash(owner, "护祥");
        target.RefreshUI();
    }

    /// <summary>
    /// An ally with 4 cards and 3 health is worth 4.2, a lord with 1 health and no cards 9.
    /// </summary>
    private static float WorthGuarding(Player ally)
        => ally.handCards.Count * 0.3f + ally.currentHP + (ally.role == Role.Lord ? 8 : 0);

    /// <summary>Whether the viewer may see that the seat is guarded.</summary>
    public static bool ShowGuardMark(Player? target, Player? viewer)
    {
        foreach (var (owner, guard) in guards)
        {
            if (guard.target == target && !owner.IsDead && (guard.revealed || owner == viewer))
                return true;
        }
        return false;
    }

    /// <summary>The guarded seat was damaged: its guard shows itself and may bite whoever did it.</summary>
    private static IEnumerator AvengeGuarded(Player target, Player? source)
    {
        // The loop waits for answers and bites, and the copy keeps it valid if guards changes
        // meanwhile.
        foreach (var (owner, guard) in guards.ToArray())
        {
            if (guard.target != target)
                continue;
            // Revealed even when there is no source to bite or the bite is spent.
            guard.revealed = true;
            target.RefreshUI();
            if (!guard.biteUsed && source.Exists() && source.IsAlive)
                yield return Guarded(BiteAttacker(owner, guard, source));
        }
    }

    private static IEnumerator BiteAttacker(Player owner, GuardState guard, Player source)
    {
        if (!owner.IsAlive || !Expansion16Controller.Has(owner, "护祥") || !Expansion16Controller.CanTarget(owner, source))
            yield break;
        var accepted = false;
        yield return Expansion16Controller.Ask(
            owner, $"【护祥】：是否对伤害来源{source.playerName}发动撕咬？", yes => accepted = yes, !Expansion16Controller.Allied(owner, source));
        if (!accepted || !owner.IsAlive || !Expansion16Controller.CanTarget(owner, source))
            yield break;

        // Marked before the bites, so further damage to the guarded seat during them opens no
        // second offer.
        guard.biteUsed = true;
        Expansion16Controller.Flash(owner, "护祥");
        // Taken before the first bite changes any health, and ties count: with the owner at 2 and
        // nobody below 2, it bites twice.
        var lowest = Expansion16Controller.Players.FindAll(seat => seat is { IsDead: false, IsLionForm: false }).Min(seat => seat.currentHP);
        var bitesTwice = owner.currentHP == lowest || guard.target.currentHP == lowest;
        yield return NewGeneralsController.BiteTarget(owner, source);
        if (!bitesTwice || !owner.IsAlive)
            yield break;

        Player? second = null;
        yield return Expansion16Controller.PickPlayer(
            owner, Expansion16Controller.Living.FindAll(seat => seat != source), "【护祥】：可以额外选择一名撕咬目标", seat => second = seat);
        RoleRules.NoteDamage(second, owner);
        yield return NewGeneralsController.BiteTarget(owner, second);
    }

    /// <summary>The guard falls dying while the guarded seat lives.</summary>
    private static void RescueForTheGuarded(Player owner)
    {
        if (guards.GetValueOrDefault(owner) is not { rescueUsed: false, target.IsDead: false } guard || !Expansion16Controller.Has(owner, "护祥"))
            return;
        guard.rescueUsed = true;
        Expansion16Controller.Flash(owner, "护祥");
        owner.Heal(1);
    }

    /// <summary>The guarded seat is dead: three cards and a play phase without limits for its guard.</summary>
    private static IEnumerator MournGuarded(Player target)
    {
        if (TurnManager.Instance is not { } turns)
            yield break;
        // A match that ends with this death is closed first, and no guard draws.
        if (turns.HasFinalLordDeath)
        {
            turns.TryFinishGame();
            yield break;
        }
        foreach (var (owner, guard) in guards.ToArray())
        {
            if (guard.target != target || !owner.IsAlive || !Expansion16Controller.Has(owner, "护祥"))
                continue;
            Expansion16Controller.Log(owner, "因【护祥】摸三张牌");
            yield return Guarded(owner.DrawCardsAndWait(3));
            // Only queued: the loop goes on to the next guard without waiting for the phase.
            turns.QueueGuardPlayPhase(owner);
        }
    }

    /// <summary>主唱. What has neither suit nor rank, like the dodge of 八卦阵, leaves the last card as it is.</summary>
    private static void NoteUikaCard(Player? p, Card? card)
    {
        if (!p.Exists() || card is null or { IsColorless: true, rank: 0 }
            || p.generalId != GeneralId.MisumiUika || p.IsDead || !Expansion16Controller.Has(p, "主唱"))
            return;
        // Compared before the entry is replaced, or each card would match itself. The replacement
        // comes even without a match, so the next card is held against this one.
        var matches = MatchesUikaPreviousCard(p, card);
        previousCards[p] = new(card);
        p.RefreshUI();
        if (!matches)
            return;
        SkillPresentation.Activate(p, "主唱", SongPink);
        Expansion16Controller.Log(p, "因【主唱】摸一张牌");
        p.DrawCards(1, animate: true);
    }

    /// <summary>
    /// After ♥7, ♥2 matches by suit and ♠7 by rank, but ♠2 does not. A colourless card can match by
    /// rank alone, and rank 0 never matches.
    /// </summary>
    public static bool MatchesUikaPreviousCard(Player? player, Card? card)
        => player is not null && card is not null && previousCards.TryGetValue(player, out var previous) && Expansion16Controller.Has(player, "主唱")
            && ((previous.hasSuit && !card.IsColorless && card.suit == previous.suit) || (card.rank > 0 && card.rank == previous.rank));

    /// <summary>The card that 主唱 compares the next one with.</summary>
    public static bool TryGetUikaPreviousCard(Player? player, [NotNullWhen(true)] out string? value, out bool red)
    {
        var previous = player is null ? null : previousCards.GetValueOrDefault(player);
        value = previous?.text;
        // A colourless card may still hold a red suit value, so hasSuit has to be true as well.
        red = previous is { hasSuit: true, suit: CardSuit.Heart or CardSuit.Diamond };
        return previous is not null;
    }
}
