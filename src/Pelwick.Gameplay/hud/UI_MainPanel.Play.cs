namespace Pelwick.Gameplay;

// The local player's play phase. The turn manager opens it, keeps its time and closes it.
public partial class UI_MainPanel
{
    private string PlayPrompt => singleCardPlayActive ? singleCardPlayPrompt ?? "" : PlayPhasePrompt;

    public virtual void BeginPlayPhase()
    {
        playPhaseActive = true;
        isActing = cardResolutionActive = false;
        AppearanceOverlayGuard.MakeRoom();
        HarvestChoicePanel.GiveWay();
        inspectedPile.OrNone()?.Destroy();
        SetResponsePrompt(PlayPhasePrompt);
        UpdateSkillButtons();
        UpdateConfirmState();
        BringAnswerIntoView();
    }

    public virtual void EndPlayPhase()
    {
        if (playPhaseActive)
            playLostAt = Clock.RealTime;
        Call(() => ExitZhangBaSkillMode(false));
        playPhaseActive = isActing = cardResolutionActive = false;
        SetResponsePrompt("");
        ResetSelection(true);
    }

    /// <summary>Parks the play phase while another one or a question takes its place; what it returns brings it back.</summary>
    public virtual Action SuspendPlayInteraction(bool refreshCards)
    {
        var (wasOpen, wasBusy, wasResolving) = (playPhaseActive, isActing, cardResolutionActive);
        var (hadSkill, hadCommitted) = (activePlaySkill, activePlaySkillCommitted);
        var underWay = ActionsUnderWay;
        activePlaySkill = activePlaySkillCommitted = false;
        EndPlayPhase();
        return () =>
        {
            if (IsDestroyed)
                return;
            playPhaseActive = wasOpen;
            // What the player had started may have ended meanwhile, and would then never end again.
            if (ActionsUnderWay >= underWay)
            {
                (isActing, cardResolutionActive) = (wasBusy, wasResolving);
                (activePlaySkill, activePlaySkillCommitted) = (hadSkill, hadCommitted);
            }
            ResetSelection(false);
            if (refreshCards)
                RefreshAll();
            RestoreStatusAfterInteraction();
        };
    }

    /// <summary>Something keeps the player from beginning anything new.</summary>
    public bool IsPlayInteractionInProgress => feedingFishSelection || IsHeldUp;

    private bool IsHeldUp => interactionBusy || Expansion16UI.IsOpen || IsResolving;

    /// <summary>The time of the play phase stands still. It runs on while a skill's button was pressed and the player
    /// can still back out of the skill.</summary>
    public virtual bool ShouldPauseHumanPlayTimer
        => !HasUncommittedPlaySkill && !feedingFishSelection && (activePlaySkillCommitted || IsResolving);

    private bool IsResolving
        => openQuestions.Count > 0 || cardResolutionActive || IsJudgmentVisible
            || (currentPlayer.Exists() && currentPlayer.pack.busy)
            || BattleVfxController.Instance is { IsBoyiResultPlaying: true }
            || TurnManager.Instance is { ShouldHoldPlayForDeathSkills: true };

    public virtual bool HasUncommittedPlaySkill => activePlaySkill && !activePlaySkillCommitted;

    /// <summary>A skill of that seat has really fired.</summary>
    public virtual void NotifyPlaySkillCommitted(Player? player)
    {
        if (activePlaySkill && player.Exists() && player == currentPlayer)
            activePlaySkillCommitted = true;
    }

    /// <summary>Runs what a skill's button has started; one at a time.</summary>
    public IEnumerator RunActivePlaySkill(IEnumerator action)
    {
        if (activePlaySkill)
            yield break;
        activePlaySkill = true;
        activePlaySkillCommitted = false;
        try
        {
            yield return action;
        }
        finally
        {
            var fired = activePlaySkillCommitted;
            activePlaySkill = activePlaySkillCommitted = false;
            if (fired)
                TurnManager.Instance?.ResetHumanPlayTimer();
        }
    }

    private void ConfirmPlay()
    {
        if (GetSelectedCard() is not { } card)
            return;
        var targets = GetSelectedPlayTargets(card);
        if (!currentPlayer!.MayUseOn(card, targets))
        {
            SetResponsePrompt(GetCannotPlayReason(card, targets.FirstOrDefault()));
            UpdateConfirmState();
        }
        else if (singleCardPlayActive)
        {
            CompleteSingleCardPlay(new() { Card = card, Targets = targets });
        }
        else
        {
            Begin(Resolve(currentPlayer!.UseCardAndWait(card, targets)));
        }
    }

    /// <summary>What the player does belongs to the match and ends with it. Its play phase waits for it, so nothing more begins
    /// there once it has been ended, or the player could hold it open.</summary>
    private static void Begin(IEnumerator action)
    {
        if (TurnManager.Instance is { IsWaitingForHumanPlay: true } turns)
            turns.RunInMatch(action);
    }

    /// <summary>Plays a card: the time stands still meanwhile, and afterwards the player has all of it again.</summary>
    private IEnumerator Resolve(IEnumerator action)
    {
        TurnManager.Instance?.ResetHumanPlayTimer();
        yield return RunBusy(action);
        TurnManager.Instance?.ResetHumanPlayTimer();
    }

    /// <summary>Carries out what the player has started; until it ends the panel takes nothing else.</summary>
    private IEnumerator RunBusy(IEnumerator action)
    {
        isActing = cardResolutionActive = true;
        ActionsUnderWay++;
        try
        {
            ResetSelection(true);
            // Until the panel takes something again the line belongs to those for whom the battle waits.
            SetResponsePrompt("");
            yield return action;
        }
        finally
        {
            ActionsUnderWay--;
            isActing = cardResolutionActive = false;
            RestoreStatusAfterInteraction();
            RefreshAll();
        }
    }

    private void ClearPlaySelection()
    {
        ResetSelection(false);
        if (Asked == Question.Play)
            SetResponsePrompt(PlayPrompt);
    }

    public bool CanFinishPlayPhase()
        => playPhaseActive && currentPlayer.Exists() && !discardPhaseActive && !IsPlayInteractionInProgress
            && !zhangBaSkillActive && !generalSkillActive && selectedCardIndex < 0 && selectedPlayTargets.Count == 0;

    public virtual void OnEndTurnClick()
    {
        if (!CanFinishPlayPhase())
            return;
        ResetSelection(false);
        SetResponsePrompt("已结束出牌阶段，即将进入弃牌阶段");
        TurnManager.Instance?.FinishHumanPlayPhase();
        playPhaseActive = false;
        UpdateConfirmState();
    }

    /// <summary>Puts the text of the present phase back into the prompt line, unless a card still takes effect: then there
    /// is nothing to do but wait.</summary>
    public void RestoreStatusAfterInteraction()
    {
        if (cardResolutionActive)
            return;
        if (discardPhaseActive)
            UpdateDiscardSelectionStatus();
        else if (playPhaseActive)
            SetResponsePrompt(PlayPhasePrompt);
    }
}
