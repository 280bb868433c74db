/*
 * Resolves tricks that set a user against one target: a duel, taking or discarding a card, a
 * borrowed weapon and a fire attack. Each method collects the choices of the seats first, through
 * a prompt for humans and AiStrategy or a simple rule for computer seats, and then moves cards or
 * deals damage. Cards that change owner go through HandOver, which expects them to be detached
 * from their old place already. Attacks made with an answer card go through AttackWith, and fire
 * damage through DealDamageAndWait, so that it can spread along chains.
 */
namespace Pelwick.Gameplay;

// The tricks that act on one seat.
public partial class ResponseSystem
{
    /// <summary>
    /// The target answers first, then the two swap roles until one falls short of the needed
    /// attacks and takes the damage from the other. If the seat whose turn it is has died in the
    /// meantime, the duel ends without damage. A computer initiator that spares its target stops
    /// answering while it has more than one health point; on its last one it fights on, unless it
    /// duels itself.
    /// </summary>
    private IEnumerator ResolveDuel(Player initiator, Player target)
    {
        var empowered = new HashSet<Player>();
        foreach (var seat in new[] { initiator, target })
        {
            if (!Expansion16Controller.Has(seat, "神力"))
                continue;
            var accepts = false;
            yield return Expansion16Controller.OfferSkill(seat, "神力", "是否令对方在本次决斗中每次打出两张杀", yes => accepts = yes);
            if (!accepts)
                continue;
            empowered.Add(seat);
            Expansion16Controller.Flash(seat, "神力");
        }

        // A duel with oneself or a friend costs the side one health point in any case: no card is spent on winning it.
        bool Yields() => AiStrategy.Spares(initiator, target) && (initiator == target || initiator.currentHP > 1);
        var (responder, opponent) = (target, initiator);
        while (responder.Exists() && responder.IsAlive)
        {
            var answers = 0;
            // Worked out anew each turn, so an opponent who has lost 神力 since accepting it demands
            // only one attack again.
            var needed = empowered.Contains(opponent) && Expansion16Controller.Has(opponent, "神力") ? 2 : 1;
            // When the card in use allows no response, nobody is asked: answers stays 0 and the
            // responder takes the damage at once.
            if (Expansion16Controller.Current is not { } use || !Expansion16Controller.CardCannotBeRespondedTo(use.user, use.card))
            {
                // Stops at the first refusal. With two needed and none played for the first,
                // answers is 0 where the second round wants 1, so the second question is never
                // put.
                for (var number = 1; number <= needed && answers == number - 1; number++)
                {
                    Card? sha = null;
                    yield return ChooseAnswer(
                        responder,
                        CardType.Sha,
                        card => CanRespondAsSha(responder, card),
                        $"【决斗】：打出第 {number}/{needed} 张杀，或取消",
                        () => responder == initiator && Yields() ? null : FindShaResponseCard(responder),
                        card => sha = card);
                    yield return responder.UseShaResponseAndWait(sha, () => answers++);
                }
            }
            if (answers < needed)
            {
                yield return responder.TakeDamageAndWait(Expansion16Controller.BoostDamage(opponent, 1), opponent);
                yield break;
            }
            (responder, opponent) = (opponent, responder);
        }
    }

    /// <summary>过河拆桥 and, with <paramref name="gain"/>, 顺手牵羊.</summary>
    private static IEnumerator ResolveAreaChoice(Player user, Player target, bool gain)
    {
        if (!user.IsAlive || !target.HasAnyAreaCard())
            yield break;

        // Copied before the choice, because choosing already takes the card out of the target's
        // area. The copy tells later whether the card came from the hand.
        List<Card> hand = [.. target.handCards];
        Card? card = null;
        yield return NewGeneralsController.WaitForAiDecision(user);
        if (Expansion16Controller.Human(user))
        {
            yield return Guarded(UI_MainPanel.Instance!.WaitForAreaCardSelection(
                target,
                gain ? "顺手牵羊：选择获得的牌" : "过河拆桥：选择弃置的牌",
                chosen => card = chosen,
                candidate => gain || candidate.Slot is null || BeskornController.CanDiscardFromArea(target, candidate, user),
                removeSelected: true));
        }
        else if (AiStrategy.ChooseAreaCard(user, target, gain) is { } chosen)
        {
            // From here on the card lies in no area of the target, so it has to reach HandOver or
            // DiscardTaken below.
            card = target.RemoveSpecificCardFromArea(AiStrategy.WithoutLooking(target, chosen, target.handCards), gain ? null : user);
        }
        if (card is null)
            yield break;

        // Nobody means to help who happens to find one in the hand.
        RoleRules.NoteUse(user, target, helps: card.IsDelayedTrick && !hand.Contains(card));

        // Only a gained hand card is kept secret, and only when the local player is neither the
        // giver nor the taker. Discards and cards from the table are named in the log.
        var isHidden = gain && hand.Contains(card) && !SeesTransfer(target, user);
        yield return gain ? HandOver(card, target, user, reveal: !isHidden) : DiscardTaken(card, target);
        Expansion16Controller.Log(user, $"{(gain ? "获得" : "弃置")}{target.playerName}的{(isHidden ? "一张手牌" : $"【{card.DisplayName}】")}");
    }

    /// <summary>借刀杀人: the target attacks the victim, by default the first seat in its range, or gives up its weapon.</summary>
    public IEnumerator ResolveBorrowedSword(Player user, Player? target, Player? victim = null)
    {
        if (!target.Exists() || target.weapon is null || TurnManager.Instance is not { } turns)
            yield break;

        victim ??= turns.players.Find(target.MayStrikeInRange);
        if (!target.MayStrikeInRange(victim))
            yield break;

        Card? sha = null;
        // If the trick allows no response, sha stays null and the target goes straight to losing
        // its weapon.
        if (!Expansion16Controller.CardCannotBeRespondedTo(user, Expansion16Controller.Current?.card))
        {
            yield return NewGeneralsController.WaitForAiDecision(target);
            // A computer target strikes only a victim that is its enemy; otherwise it answers with
            // nothing and gives up the weapon.
            yield return ChooseAnswer(
                target,
                CardType.Sha,
                card => CanRespondAsSha(target, card),
                $"【借刀杀人】：选择一张杀对{victim.playerName}使用，或取消并交出武器",
                () => turns.GetEnemies(target).Contains(victim) ? FindShaResponseCard(target) : null,
                card => sha = card,
                hasThought: true);
        }
        if (sha is not null)
        {
            yield return AttackWith(sha, target, victim, "借刀杀人");
        }
        else if (user.IsAlive && target.TakeWeapon() is { } weapon)
        {
            yield return HandOver(weapon, target, user, reveal: true);
            Expansion16Controller.Log(user, $"获得{target.playerName}的【{weapon.DisplayName}】");
        }
    }

    /// <summary>Uses an answer card as an attack of its own, whatever it is made of. It does not count against the limit.</summary>
    private static IEnumerator AttackWith(Card card, Player attacker, Player target, string sourceSkill)
    {
        // Tested first, because such a card is recognised by its origin and its two physical
        // cards, whatever its type says. Both are passed on separately. Of the rest, real attack
        // cards are used as they are and others as converted ones.
        if (card is { SkillOrigin: "丈八蛇矛", PhysicalSubcards: [var first, var second] })
            return attacker.UseZhangBaAsShaAndWait(first, second, target, ignoreUsageLimit: true);
        return Card.IsSha(card.type)
            ? attacker.UseTriggeredShaAndWait(card, target, sourceSkill)
            : attacker.UseConvertedShaAndWait(card, target, ignorePlayPhaseLimit: true);
    }

    /// <summary>
    /// The target shows a hand card, and the user must discard one of the same suit to deal 1 fire
    /// damage. Without a shown card or a matching payment no damage is dealt.
    /// </summary>
    private IEnumerator ResolveFireAttack(Player user, Player target)
    {
        if (target.handCards.Count == 0)
            yield break;

        Card? shown = null;
        yield return NewGeneralsController.WaitForAiDecision(target);
        if (Expansion16Controller.Human(target))
        {
            yield return Guarded(UI_MainPanel.Instance!.WaitForHandCardSelection(
                target, null, "【火攻】：选择一张手牌展示", false, card => shown = card, trick: TrickAgainst(target)));
        }
        else if (target.handCards.Count > 0)
        {
            shown = Chance.Pick(target.handCards);
        }
        if (shown is null)
            yield break;
        Expansion16Controller.Log(target, $"展示{shown.GetTopLeftText()}【{shown.DisplayName}】");
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateRevealedHandCard(shown, target));

        // Besides the suit it asks that the card is still in the user's hand, which makes it fit
        // both for offering cards and for checking the answer after the wait.
        bool Pays(Card card) => card.suit == shown.suit && user.handCards.Contains(card);
        Card? payment = null;
        yield return NewGeneralsController.WaitForAiDecision(user);
        if (Expansion16Controller.Human(user))
        {
            yield return Guarded(UI_MainPanel.Instance!.WaitForHandCardSelection(
                user, Pays, $"【火攻】：弃置一张{Card.GetSuitSymbol(shown.suit)}手牌（手牌中的装备牌也可以），或取消", true, card => payment = card));
        }
        else if (!AiStrategy.Spares(user, target))
        {
            payment = AiStrategy.ChooseSkillCost(user, user.handCards.FindAll(Pays));
        }

        if (payment is null || !Pays(payment))
        {
            Expansion16Controller.Log(user, "未弃置同花色手牌，【火攻】未造成伤害");
            yield break;
        }
        yield return user.DiscardCardAndWait(payment);
        // Goes through the shared damage path, so armour and chains count: a target in 藤甲 takes 2
        // instead of 1 when nothing else adds to it, and if it is chained, those 2 spread.
        yield return DealDamageAndWait(target, 1, user, DamageNature.Fire);
    }

    /// <summary>The player knows a card that leaves or joins his own hand, also while the computer plays for him.</summary>
    public static bool SeesTransfer(Player from, Player to) => TurnManager.Instance?.LocalPlayer is { } local && (local == from || local == to);

    /// <summary>Brings a card that has just been taken from one seat into the hand of another.</summary>
    private static IEnumerator HandOver(Card card, Player from, Player to, bool reveal)
    {
        // The card has already left its old owner, so the finally block delivers it even if the
        // animation throws here or the coroutine is disposed. The receiver holds it before the old
        // owner is notified.
        try
        {
            if (UI_MainPanel.Instance is { } hud)
                yield return Guarded(hud.AnimateTransferredCard(card, from, to, reveal));
        }
        finally
        {
            to.GainCard(card);
            from.NotifyCardTakenFromPersonalPile(card);
        }
    }
}
