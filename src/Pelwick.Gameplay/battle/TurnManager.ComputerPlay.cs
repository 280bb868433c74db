namespace Pelwick.Gameplay;

// The computer's play phase: a driver that watches the clock, and beside it the routine that thinks and plays.
public partial class TurnManager
{
    /// <summary>In one phase; more than anybody plays. Skills can feed each other new cards for ever.</summary>
    private const int MostComputerPlays = 60;

    private IEnumerator RunAiPlayPhase(Player player)
    {
        var depth = extraPlayDepth;
        var clock = new Lookout(() => SecondsUntilAiClockIsDue);
        aiPlayTimerOwner = player;
        aiPlayTimeRemaining = PlayPhaseSeconds;
        aiPlayDecisionDepth = 0;
        ShowTimer(player, 1, visible: true);
        aiPlayRoutine = RunInMatch(RunAiPlayActions(player));
        try
        {
            while (isGameRunning)
            {
                if (extraPlayDepth != depth)
                {
                    yield return clock.NextFrame();
                    continue;
                }
                if (aiPlayRoutine is not { IsDone: false })
                    yield break;

                AdvanceAiPlayTimer(Clock.Delta);
                ShowTimer(player, aiPlayTimeRemaining / PlayPhaseSeconds,
                    visible: aiPlayResolutionDepth == 0 && !ResponsePauseTracker.IsWaitingForOtherThan(player));
                if (AiPlayTimedOut(player))
                {
                    forceEndPlayPhase = true;
                    UI_MainPanel.Instance?.AddLog($"{player.playerName}出牌超时，自动结束出牌阶段");
                    yield break;
                }
                yield return clock.NextFrame();
            }
        }
        finally
        {
            ClearAiPlayTimer();
        }
    }

    public void AdvanceAiPlayTimer(float seconds)
    {
        if (IsAiClockRunning)
            aiPlayTimeRemaining = Math.Max(0, aiPlayTimeRemaining - seconds);
    }

    /// <summary>Only the owner's own thinking costs time, and only while nothing else holds up the table.</summary>
    private bool IsAiClockRunning
        => IsAiUndecided && !SpecialSkillCinematicController.IsBusy && !ResponsePauseTracker.IsWaitingForOtherThan(aiPlayTimerOwner);

    /// <summary>The owner thinks about what to do next, and nothing of that has been announced or paid.</summary>
    private bool IsAiUndecided
        => aiPlayTimerOwner.Exists() && aiPlayDecisionDepth > 0 && aiPlayResolutionDepth == 0 && !ShouldHoldPlayForDeathSkills;

    /// <summary>When the phase has ended, or its time.</summary>
    private double SecondsUntilAiClockIsDue
        => aiPlayRoutine is not { IsDone: false } ? 0 : IsAiClockRunning ? aiPlayTimeRemaining : double.PositiveInfinity;

    /// <returns>Whether the seat thinks on the clock of its play phase.</returns>
    public bool BeginAiPlayDecision(Player? player)
    {
        if (!OwnsAiPlayTimer(player))
            return false;
        aiPlayDecisionDepth++;
        return true;
    }

    public void EndAiPlayDecision(Player? player)
    {
        if (OwnsAiPlayTimer(player))
            aiPlayDecisionDepth = Math.Max(0, aiPlayDecisionDepth - 1);
    }

    public bool AiPlayTimedOut(Player? player) => OwnsAiPlayTimer(player) && aiPlayTimeRemaining <= 0;

    public void ResetAiPlayTimer(Player? player)
    {
        if (OwnsAiPlayTimer(player))
            aiPlayTimeRemaining = PlayPhaseSeconds;
    }

    private bool OwnsAiPlayTimer(Player? player) => player.Exists() && player == aiPlayTimerOwner;

    /// <summary>Stops the computer's play with everything that it waits for.</summary>
    private void ClearAiPlayTimer()
    {
        var playing = aiPlayRoutine;
        aiPlayRoutine = null;
        Stop(playing);
        ShowTimer(aiPlayTimerOwner, 0, visible: false);
        aiPlayTimerOwner = null;
        aiPlayDecisionDepth = 0;
        aiPlayResolutionDepth = 0;
    }

    private bool CanContinueAiPlay(Player? player)
        => isGameRunning && player.Exists() && player.IsAlive && !forceEndPlayPhase && !IsDrivenByHuman(player);

    private IEnumerator RunAiPlayActions(Player player)
    {
        // An extra play phase puts this routine's handle aside, so the handle has to be known before the first play.
        yield return null;
        if (!CanContinueAiPlay(player))
            yield break;
        UI_MainPanel.Instance?.SetStatus($"{player.playerName}出牌阶段");

        if (VellicorController.Instance is { } vellicor && vellicor.ShouldSaveForXiaoYao(player))
        {
            UI_MainPanel.Instance?.AddLog($"{player.playerName}保留不出牌的条件，准备发动【逍遥游】");
        }
        else
        {
            yield return ResolveAiSkill(player, VerEzController.ComputerInvitesGuests(player));
            yield return TryAiFeedFish(player);
            yield return PlayAiCards(player);
        }

        if (BattleVfxController.Instance is { } effects)
            yield return Guarded(effects.WaitForTargetArrows());
        // The player may know better than to end his phase here, and has time to take over.
        if (player == LocalPlayer && CanContinueAiPlay(player))
            yield return NewGeneralsController.WaitForAiDecision(player);
        UI_MainPanel.Instance?.StopActorPhaseTimer(player);
    }

    private IEnumerator PlayAiCards(Player player)
    {
        var failedCards = new HashSet<Card>();
        // One that is drawn again at once, from a pile that has run low, would be played for ever.
        var playedCards = new HashSet<Card>();
        var chaseDecided = player.generalId != GeneralId.Rider;
        while (playedCards.Count < MostComputerPlays && CanContinueAiPlay(player))
        {
            yield return SettleDeaths();
            if (!CanContinueAiPlay(player))
                yield break;
            yield return Guarded(Expansion16Controller.AiAct(player));
            if (!CanContinueAiPlay(player))
                yield break;

            var decision = AiStrategy.ChoosePlayAction(player, failedCards);
            if (decision is null)
                yield break;
            if (!chaseDecided && IsAttack(decision))
            {
                chaseDecided = true;
                if (MeituanMouseController.GetAttackTarget(player) is { } prey
                    && player.handCards.Find(card => Card.IsSha(card.type) && player.CanPlayCard(card, prey)
                        && AiStrategy.WantsToStrike(player, card, prey)) is { } sha)
                {
                    yield return Chase(player, sha, prey);
                    continue;
                }
            }

            yield return NewGeneralsController.WaitForAiDecision(player);
            if (!CanContinueAiPlay(player))
                yield break;

            // A refused play leaves its card where it was: in the hand, or worn when worn equipment was to be an attack.
            var card = decision.Card;
            var wasInHand = player.handCards.Contains(card);
            yield return ResolveAiPlayCard(player, CarryOut(player, decision));
            if (wasInHand ? player.handCards.Contains(card) : player.GetEquipmentCards().Contains(card))
            {
                failedCards.Add(card);
            }
            else
            {
                playedCards.Add(card);
                failedCards.Clear();
                failedCards.UnionWith(playedCards);
                ResetAiPlayTimer(player);
            }
        }
    }

    private static bool IsAttack(AiStrategy.Decision decision)
        => decision.IsConvertedSha || decision.IsZhangBaSha || Card.IsSha(decision.Card.type);

    private static IEnumerator CarryOut(Player player, AiStrategy.Decision decision)
    {
        var card = decision.Card;
        var target = decision.Targets.FirstOrDefault();
        if (decision.IsRecast)
            return player.RecastCardAndWait(card, allowAnyHandCard: false);
        if (decision.IsFembrillDuel)
            return NewGeneralsController.UseFembrillDuel(player, card, target);
        if (decision.IsZhangBaSha)
            return player.UseZhangBaAsShaAndWait(card, decision.SecondCard, target, ignoreUsageLimit: false);
        if (decision.IsConvertedSha)
            return player.UseConvertedShaAndWait(card, target, ignorePlayPhaseLimit: false);
        return player.UseCardAndWait(card, decision.Targets);
    }

    /// <summary>Runs a skill that the seat starts in its play phase. Until it makes itself known, the seat is undecided.</summary>
    public IEnumerator ResolveAiSkill(Player player, IEnumerator skill)
    {
        var fired = false;
        void Commit(Player user, string name)
        {
            if (fired || user != player)
                return;
            fired = true;
            aiPlayResolutionDepth++;
        }

        SkillPresentation.Fired += Commit;
        try
        {
            yield return Guarded(skill);
        }
        finally
        {
            SkillPresentation.Fired -= Commit;
            if (fired)
                aiPlayResolutionDepth = Math.Max(0, aiPlayResolutionDepth - 1);
            ResetAiPlayTimer(player);
        }
    }

    /// <summary>While a card of the seat takes its effect, the seat's time stands still.</summary>
    private IEnumerator ResolveAiPlayCard(Player player, IEnumerator action)
    {
        aiPlayResolutionDepth++;
        ResetAiPlayTimer(player);
        try
        {
            yield return action;
        }
        finally
        {
            aiPlayResolutionDepth = Math.Max(0, aiPlayResolutionDepth - 1);
        }
    }
}
