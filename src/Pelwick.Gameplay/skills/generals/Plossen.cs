/*
 * Two linked skills of one seat, driven by who has hurt it. Damage feeds two sets: one for the
 * whole game, read by the awakening, and one marked for the turn, which lets each source set off
 * 自首 once. 自首 claims the harmful cards, then judges: red may end the source's play phase, black
 * may give the victim one, put off while a trick that goes through all seats is in progress.
 * Awakening turns the long record into damage and grants 惩恶, whose judgment card is given away,
 * used or discarded.
 */
namespace Pelwick.Gameplay;

// 靳索: 自首 takes the card that hurt it and plays out of turn; 绳法 awakens 惩恶.
public static partial class Expansion16Controller
{
    /// <summary>Plossen remembers who has hurt it.</summary>
    public static void RecordPlossenDamage(Player victim, Player? source)
    {
        // Recorded whether or not 绳法 is held at the time. Damage without a source, or by the seat
        // itself, leaves no debt.
        if (victim.generalId == GeneralId.Plossen && source.Exists() && source != victim)
            victim.pack.plossenDamageHistory.Add(source);
    }

    /// <summary>自首, at the first damage by each seat in a turn: takes the cards that dealt it, and judges.</summary>
    public static IEnumerator PlossenAfterDamage(Player victim, Player? source, Card? cause)
    {
        // The order counts: sourceless and own damage never reach Add, while a source's first hit
        // is marked even if the victim is dead or lacks 自首. A second hit by that source makes Add
        // return false and ends here.
        if (!source.Exists() || source == victim || !victim.pack.ziShouSourcesThisTurn.Add(source) || victim.IsDead || !Has(victim, "自首"))
            yield break;
        Flash(victim, "自首");
        if (cause is not null && CardManager.Instance is { } piles)
        {
            // A card made out of others is no card to hold, so the physical ones beneath it are
            // taken; a plain card stands for itself.
            var cards = cause.PhysicalSubcards.Count > 0 ? cause.PhysicalSubcards : [cause];
            // The filter does the claiming as it runs: only cards the piles let go end up in the
            // list, so it must run once per card.
            var won = cards.FindAll(piles.TryClaimResolutionCard);
            if (won.Count > 0)
                Log(victim, $"获得【{string.Join("】【", won.Select(card => card.DisplayName))}】");
            yield return GainBatch(victim, won, publicCard: true);
        }

        Card? judgment = null;
        yield return Judge(
            victim, "自首", card => judgment = card, "红色：可结束伤害来源的出牌阶段；黑色：可执行一次出牌阶段",
            card => card.Color != CardColor.Red ? "黑色，可执行一次出牌阶段"
                : IsPlaying() ? $"红色，可结束{source.playerName}的出牌阶段"
                : "红色，没有可结束的出牌阶段");
        // The judgment stays null when no result was handed back; then neither colour applies.
        if (judgment is null || victim.IsDead)
            yield break;
        if (judgment.Color != CardColor.Red)
            yield return OfferPlayPhase(victim);
        // The answer of a computer seat tells friend from enemy.
        else if (IsPlaying())
            yield return OfferToEndPlay(victim, source);

        // Asked afresh for the judgment text and again after it, since the phase may end in
        // between. Without a TurnManager the answer is false.
        bool IsPlaying() => TurnManager.Instance?.HasPlayPhase(source) == true;
    }

    private static IEnumerator OfferToEndPlay(Player victim, Player source)
    {
        var accepted = false;
        yield return Ask(victim, $"【自首·红色】：是否结束{source.playerName}的出牌阶段？", answer => accepted = answer, ai: !Allied(victim, source));
        // The seat may have died during the question, and the log line appears only if a phase was
        // really ended.
        if (accepted && victim.IsAlive && TurnManager.Instance is { } turns && turns.EndPlayPhaseOf(source))
            Log(victim, $"【自首】结束{source.playerName}的出牌阶段");
    }

    /// <summary>At once, but not in the middle of a trick that goes through all seats.</summary>
    private static IEnumerator OfferPlayPhase(Player victim)
    {
        static UseFrame? TrickInProgress() => frames.Find(frame => GlobalCard(frame.card));

        var later = TrickInProgress() is null ? "" : "（当前群体锦囊结算完毕后开始）";
        var accepted = false;
        yield return Ask(victim, $"【自首·黑色】：是否执行一次出牌阶段？{later}", answer => accepted = answer);
        if (!accepted || !victim.IsAlive || TurnManager.Instance is not { } turns)
            yield break;
        // Looked up again, because the first look only worded the question and time has passed
        // since. The queue belongs to the trick's own frame, so the phase waits for that trick and
        // no other.
        if (TrickInProgress() is { } trick)
        {
            trick.deferredPlayPhases.Enqueue(victim);
            Log(victim, $"【自首】额外出牌阶段将在【{trick.card!.DisplayName}】结算完毕后开始");
            yield break;
        }
        yield return turns.RunExtraPlayPhase(victim, "自首", unrestricted: false);
    }

    /// <summary>The extra play phases won while a card was being resolved.</summary>
    public static IEnumerator RunDeferredPlayPhases(Queue<Player> phases)
    {
        // Taking seats one at a time also serves those queued while an earlier extra phase runs.
        // Dead seats are dropped without a phase.
        while (phases.TryDequeue(out var seat))
        {
            if (seat.Exists() && seat.IsAlive && TurnManager.Instance is { } turns)
                yield return Guarded(turns.RunExtraPlayPhase(seat, "自首", unrestricted: false));
        }
    }

    /// <summary>绳法, at the start of a play phase in which nobody has less health: all who ever hurt the seat pay for it.</summary>
    public static IEnumerator PlossenAwaken(Player owner)
    {
        // A tie for lowest is enough: with 2 health against 2 and 3 the owner awakens, against a
        // living seat with 1 it does not.
        if (!owner.IsAlive || owner.pack.plossenAwakened || !Has(owner, "绳法") || Living.Exists(seat => seat.currentHP < owner.currentHP))
            yield break;
        // Set before the first wait, so a second call during the animation or the damage cannot
        // awaken the seat again.
        owner.pack.plossenAwakened = true;
        Log(owner, "发动【绳法】");
        yield return SkillPresentation.PlaySpecialAndWait(owner, "绳法", SceneGold);
        // The maximum goes up before the healing, or a seat at full health would gain nothing from
        // it.
        RaiseMax(owner, "绳法");
        owner.Heal(1);
        owner.RefreshUI();
        yield return owner.DrawCardsAndWait(3);

        // Filtering Players gives the debtors in that list's order, which a hash set does not
        // promise.
        var debtors = Players.FindAll(seat => seat != owner && owner.pack.plossenDamageHistory.Contains(seat));
        yield return ResolveHealthTargets(
            debtors, owner, seat => SkillDamage(seat, 2, owner, DamageNature.Normal), stopIfSourceDies: true);
        // An owner who dies while the debts are collected stays awakened but never receives 惩恶.
        if (!owner.IsAlive)
            yield break;
        owner.pack.hasChengE = true;
        Log(owner, "【绳法】觉醒完成，获得【惩恶】");
        owner.RefreshUI();
    }

    /// <summary>惩恶, after the owner has damaged another seat: a red card is given away, a black one is used at once.</summary>
    public static IEnumerator ChengE(Player owner)
    {
        Flash(owner, "惩恶");
        yield return owner.DrawCardsAndWait(1);
        // From here the drawn card lies in no hand, so each branch below has to bring it
        // somewhere: to a recipient, into use or to the discard pile.
        if (!owner.IsAlive || CardManager.Instance is not { } piles || piles.DrawJudgeCard(owner) is not { } card)
            yield break;
        using var onShow = new CardsOnShow(piles, card);
        var isRed = card.Color == CardColor.Red;
        if (UI_MainPanel.Instance is { } hud)
        {
            yield return Guarded(hud.ShowJudgment(
                owner, "惩恶", "红色：交给其他角色；黑色：立即使用，不计次数；无法使用则弃置", card,
                isRed ? "红色，将判定牌交给一名其他角色" : "黑色，立即使用判定牌"));
        }
        // The owner can die while the card is on show; colour no longer matters then.
        if (!owner.IsAlive)
            yield return DiscardLoose(owner, card);
        else if (isRed)
            yield return GiveJudgmentAway(owner, card);
        else
            yield return PlayChengEJudgment(owner, card);
    }

    private static IEnumerator GiveJudgmentAway(Player owner, Card card)
    {
        Player? recipient = null;
        yield return PickPlayer(
            owner, Living.FindAll(seat => seat != owner), "【惩恶】：选择获得判定牌的其他角色", seat => recipient = seat, friendly: true, mandatory: true);
        // Even a mandatory choice can come back empty, for instance when no other seat lives.
        if (!recipient.Exists())
        {
            Log(owner, "【惩恶】判定牌无人获得，弃置");
            yield return DiscardLoose(owner, card);
            yield break;
        }
        Log(owner, $"【惩恶】令{recipient.playerName}获得【{card.DisplayName}】");
        yield return Gain(recipient, card, processing: true, publicCard: true);
    }

    public static bool ChengETargetLegal(Player owner, Card card, Player target)
    {
        // The card is treated as a use from the pile only while legality is tested; the result is
        // computed before the scope closes.
        using var use = new PileUse(owner, card, ignoreCount: true);
        return IsLegalTarget(owner, card, target);
    }

    public static IEnumerator PlayChengEJudgment(Player owner, Card card)
    {
        var legal = Living.FindAll(seat => ChengETargetLegal(owner, card, seat));
        List<Player> targets = [];
        if (legal.Count == 0)
        {
            Log(owner, "【惩恶】判定牌无法使用，弃置");
        }
        else
        {
            var (most, task) = card.type == CardType.TieSuoLianHuan ? (2, "选择1至2名角色") : (1, "选择目标");
            yield return PickTargets(
                owner, card, legal, most, $"【惩恶·{card.DisplayName}】：{task}", "【惩恶·借刀杀人】：选择出杀目标", seats => targets = seats, mandatory: true);
        }
        // Reached with no legal target as well as with none picked, so one discard covers both.
        if (targets.Count == 0)
        {
            yield return DiscardLoose(owner, card);
            yield break;
        }
        NewGeneralsController.OnCardCommitted(owner);
        Log(owner, $"因【惩恶】{Player.DescribeUse(card, owner.KnownTargets(targets))}");
        // The count is ignored here just as in the legality test; the two must agree, or a target
        // offered could be refused.
        yield return UseLoose(owner, card, targets, free: false, ignoreCount: true);
    }
}

public sealed partial class Expansion16State
{
    // 自首 and 绳法.
    [ThisTurn("自首")]
    public readonly HashSet<Player> ziShouSourcesThisTurn = [];
    public readonly HashSet<Player> plossenDamageHistory = [];
    public bool plossenAwakened;
    /// <summary>
    /// Kept apart from plossenAwakened, which is set before the damage, this only after the owner
    /// has survived it.
    /// </summary>
    public bool hasChengE;
}
