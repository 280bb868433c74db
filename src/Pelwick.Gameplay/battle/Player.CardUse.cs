namespace Pelwick.Gameplay;

// Using a card from the hand, from the choice of its targets to the skills that hear of it afterwards.
public partial class Player
{
    private static readonly Color RoarOrange = new(0.95f, 0.55f, 0.2f);

    public IEnumerator UseCardAndWait(Card card, Player? target) => UseCardAndWait(card, target.Exists() ? [target] : []);

    /// <summary>Uses a hand card. A use that the rules do not allow ends without a trace.</summary>
    public IEnumerator UseCardAndWait(Card? card, List<Player> targets)
    {
        if (card is null || !handCards.Contains(card) || Expansion16Controller.HandBlocked(this) || !MayUseOn(card, targets))
            yield break;
        var confused = Expansion16Controller.IsConfusedUse(this, card);
        if (confused)
        {
            targets = Expansion16Controller.RandomizeConfusedTargets(this, card, targets.Count);
            if (targets.Count == 0)
                yield break;
        }

        var place = handCards.IndexOf(card);
        handCards.Remove(card);
        Expansion16Controller.Log(this, DescribeUse(card, targets));
        PardovenController.ObserveHand(this);
        ShowShaUseCueAtCommit(card);
        NewGeneralsController.OnCardCommitted(this);
        GameAudioManager.Instance?.PlayCardVoice(card, this);

        var deferredPlayPhases = new Queue<Player>();
        yield return ResolveAndPutAway(card, place, targets, deferredPlayPhases, confused);
        yield return FinishUse(card, deferredPlayPhases);
    }

    public static string DescribeUse(Card card, List<Player> targets)
        => $"使用【{card.DisplayName}】{(card.RequiresTarget && targets.Count > 0 ? $"，目标：{string.Join("、", targets.Select(seat => seat.playerName))}" : "")}";

    /// <summary>The way of a card that has left its place, over the table to where it ends; also when the use is broken off.</summary>
    /// <param name="place">Where in the hand it lay, or -1.</param>
    public IEnumerator ResolveAndPutAway(Card card, int place, List<Player> targets, Queue<Player> deferredPlayPhases, bool confused = false)
    {
        var claim = card.ClaimVersion;
        try
        {
            yield return ShowPlayedCard(card, place, confused ? targets : KnownTargets(targets));
            CardManager.Instance?.MoveToProcessing(card);
            yield return Expansion16Controller.ResolveUse(
                this, card, targets, targetsRandomized: confused, deferredPlayPhases: deferredPlayPhases);
        }
        finally
        {
            PutAway(card, claim);
        }
    }

    /// <summary>Skills hear of the card first. Play phases that they won during a trick through all seats begin after that.</summary>
    public IEnumerator FinishUse(Card card, Queue<Player> deferredPlayPhases)
    {
        yield return NotifyCardPlayed(card, used: true);
        yield return Guarded(Expansion16Controller.RunDeferredPlayPhases(deferredPlayPhases));
    }

    /// <summary>How many seats the card may hit; the victim of 借刀杀人 is no target. With 方天画戟 an attack may hit three, when it
    /// is the last hand card.</summary>
    public int MostTargets(Card card)
    {
        if (card.type == CardType.TieSuoLianHuan)
            return 2;
        return Card.IsSha(card.type) && handCards is [var last] && last == card && HasEquipment(EquipmentKey.FangTianHuaJi) ? 3 : 1;
    }

    /// <summary>The number of targets is right, and the rules allow the card on every one of them.</summary>
    public bool MayUseOn(Card card, List<Player> targets)
    {
        if (card.type == CardType.JieDaoShaRen)
            return targets is [var holder, var victim] && CanPlayCard(card, holder) && CanUseBorrowedSword(holder, victim);
        if (targets.Count < 1 || targets.Count > MostTargets(card))
            return false;
        for (var i = 0; i < targets.Count; i++)
        {
            if (!targets[i].Exists() || targets.IndexOf(targets[i]) != i || !CanPlayCard(card, targets[i]))
                return false;
        }
        return true;
    }

    private IEnumerator ShowPlayedCard(Card card, int place, List<Player> targets)
    {
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimatePlayedCard(card, this, place, targets));
        else if (BattleVfxController.Instance is { } effects)
            yield return Guarded(effects.PlayTargetArrowsUntilVisible(this, UI_MainPanel.GetAnimationTargets(card, this, targets)));
    }

    /// <summary>
    /// The end of a used card's way. It stays in the slot or judgment area that its use gave it; a card that found no
    /// place there is discarded like all others. One that a skill has claimed since <paramref name="claimVersion"/> is
    /// left to the skill.
    /// </summary>
    public void PutAway(Card card, int claimVersion)
    {
        if (card.ClaimVersion == claimVersion)
        {
            var stays = !card.MovesToDiscardAfterUse(this, null) && !card.ForceDiscardAfterResolution && LiesBeforeSomeSeat(card);
            if (stays)
                CardManager.Instance?.RemoveFromProcessing(card);
            else if (!HasMovedOn(card))
                MoveToDiscard(card);
        }
        card.ForceDiscardAfterResolution = false;
    }

    /// <summary>A card in use may lie elsewhere by now: its wearer has died of it, or a skill has taken it.</summary>
    public static bool HasMovedOn(Card card)
        => CardManager.Instance is { } piles && !piles.processingArea.Contains(card)
            && TurnManager.Instance is { } turns && turns.PlacesOnTheTable().Exists(place => place.Contains(card));

    private static bool LiesBeforeSomeSeat(Card card)
        => TurnManager.Instance is { } turns
            && turns.players.Exists(seat => seat.Exists() && (seat.Wears(card) || seat.judgeCards.Contains(card)));

    public bool Wears(Card card) => card == weapon || card == armor || card == offensiveHorse || card == defensiveHorse;

    /// <summary>Tells the skills of a card that this seat has used or, if not <paramref name="used"/>, played in answer.</summary>
    public IEnumerator NotifyCardPlayed(Card card, bool used)
    {
        yield return Expansion16Controller.OnPlayed(this, card, used, finishNewFive: false);
        yield return Guarded(ZodazevController.ResolvePending());
        PardovenController.ObserveHand(this);
        yield return Guarded(PardovenController.ResolvePending());

        HasPlayedCardThisTurn = true;
        if (Expansion16Controller.DamageCard(card))
            UsedShaOrDamageCardThisTurn = true;

        if (Card.IsSha(card.type) && IsAlive && Expansion16Controller.Has(this, "狂怒"))
            yield return Expansion16Controller.OptionalDraw(this, "狂怒", 1);
        yield return Guarded(TrevallicController.OnCardPlayed(this, card));
        yield return Guarded(OnCardPlayed?.Invoke(this, card));
        yield return Guarded(NewFiveController.AfterPlayed(this, card));
    }

    /// <summary>Announces 咆哮 as soon as a further attack leaves the hand, and not only when it resolves.</summary>
    public void ShowShaUseCueAtCommit(Card card)
    {
        if (generalId != GeneralId.Brisdane || !hasUsedShaThisTurn || !Card.IsSha(card.type) || card is ShaCard { IgnoreUsageLimit: true })
            return;
        earlyShaCueCard = card;
        SkillPresentation.Activate(this, "咆哮", RoarOrange);
    }

    /// <summary>An extra play phase starts with fresh allowances; the returned action gives the interrupted turn its own back.</summary>
    public Action BeginExtraPlayPhaseUsage()
    {
        var state = pack;
        var (usedSha, usedJiu, fishFed, extraUses) = (hasUsedShaThisTurn, hasUsedJiuThisTurn, fishFedThisPlayPhase, extraShaUses);
        var (transferUsed, effectUsed) = (state.melonTransferUsed, state.melonEffectUsed);
        var transferTargets = state.melonTransferTargets.ToArray();
        var effectTargets = state.melonEffectTargets.ToArray();

        hasUsedShaThisTurn = hasUsedJiuThisTurn = fishFedThisPlayPhase = false;
        extraShaUses = LastingShaUses;

        return () =>
        {
            (hasUsedShaThisTurn, hasUsedJiuThisTurn, fishFedThisPlayPhase, extraShaUses) = (usedSha, usedJiu, fishFed, extraUses);
            (state.melonTransferUsed, state.melonEffectUsed) = (transferUsed, effectUsed);
            state.melonTransferTargets.Clear();
            state.melonTransferTargets.UnionWith(transferTargets);
            state.melonEffectTargets.Clear();
            state.melonEffectTargets.UnionWith(effectTargets);
        };
    }

    // Nothing here calls what follows.
    /// <summary>Uses a card without anybody waiting for it.</summary>
    public void UseCard(Card card, Player? target) => Run(UseCardAndWait(card, target));
}
