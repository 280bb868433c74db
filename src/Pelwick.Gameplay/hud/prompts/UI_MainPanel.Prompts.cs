using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// What all questions share: how they open and close, their time, the prompt line, and whether the player is being asked
// anything. Clicks write the answer into the fields of the question's family; the question looks there in every frame.
public partial class UI_MainPanel
{
    /// <summary>The newest last. While a skill asks in the middle of another question, that one goes on waiting.</summary>
    private readonly List<OpenQuestion> openQuestions = [];

    /// <summary>Answers that were open when the player was offered a card to play meanwhile. A question that ends in the
    /// meantime is struck off here, for it must not come back.</summary>
    private (bool Response, bool HandCard, bool AreaCard, bool Discard) setAside;

    /// <summary>The player has to do something before the battle goes on.</summary>
    public virtual bool IsLocalPlayerPrompted
        => feedingFishSelection || generalSkillActive || Expansion16UI.IsOpen || openQuestions.Exists(question => question.Prompt is not null);

    /// <summary>A question stands before everything else. The offer to play a card does not: it leaves the table as free as
    /// a play phase.</summary>
    internal bool IsAsked => openQuestions.Count > 0 && !openQuestions[^1].OffersPlay;

    /// <summary>The table takes no clicks: what the player has started is running, a window has the question, or the answer is
    /// there and the question about to close.</summary>
    internal bool interactionBusy
        => openQuestions.Count == 0 ? isActing
            : openQuestions[^1].ShowTime is not null || openQuestions.Exists(question => question.IsAnswered);

    /// <summary>A window shows the time itself, and the seat does not.</summary>
    public bool HasModalDecisionTimer => modalDecisionTimers > 0;

    public virtual bool IsWaitingForOtherResponder(Player? owner)
        => (TurnManager.Instance?.LocalPlayer is { } local && local != owner && IsLocalPlayerPrompted)
            || ResponsePauseTracker.IsWaitingForOtherThan(owner);

    /// <summary>Questions of a skill that has not fired yet end with the play phase at the latest.</summary>
    public virtual float DecisionDeadline(float duration)
    {
        var deadline = SpecialSkillCinematicController.DecisionTime + duration;
        return HasUncommittedPlaySkill && TurnManager.Instance is { } turns ? turns.LimitHumanSkillDeadline(deadline) : deadline;
    }

    /// <summary>
    /// Keeps a question open until it is answered, until nobody is left to answer or until its time is up. It closes in any
    /// case, also when whoever asks is cut off. An answer in the last frame counts.
    /// </summary>
    private IEnumerator Ask(OpenQuestion question)
    {
        // All these would lie over what is asked.
        inspectedPile.OrNone()?.Destroy();
        Call(() => Node.Get<BattleSocialController>()?.CloseModal());
        if (Asked != Question.PublicCard)
            Call(HarvestChoicePanel.GiveWay);
        if (question.ShowTime is not null)
        {
            foreach (var seat in BattlePlayerPanel.Shown)
                Call(seat.CloseHand);
        }
        try
        {
            if (question.ShowTime is not null)
                BeginModalDecisionTimer();
            question.Deadline = Math.Min(question.Deadline, DecisionDeadline(DecisionTimeLimit));
            openQuestions.Add(question);
            // The mouse often still lies over the hand, and the note shall tell what threatens.
            if (question.Trick is not null)
                PointAt(null, null, "");
            ChangeMeaning();
            ResetSelection(true);
            Show(question);
            while (question.Waits() && !question.IsLeftToComputer && question.SecondsLeft > 0)
            {
                question.ShowTime?.Invoke(question.SecondsLeft / DecisionTimeLimit);
                yield return null;
            }
        }
        finally
        {
            openQuestions.Remove(question);
            ChangeMeaning();
            question.Close();
            if (question.HasCountdown)
                StopPhaseTimer(true);
            if (question.ShowTime is not null)
                EndModalDecisionTimer();
            ResetSelection(true);
            if (openQuestions.Count > 0)
                Show(openQuestions[^1]);
            else if (question.Prompt is not null)
                ShowPhase();
        }
    }

    /// <summary>Keeps the window of a skill open until the seat has answered there, and then takes it away.</summary>
    public IEnumerator AskInWindow(Player owner, Node window, Image timer, Func<bool> isAnswered)
    {
        ResponsePauseTracker.Begin(owner, null);
        return Ask(new()
        {
            // The window bears the question, and the line keeps what it says.
            Prompt = null,
            Waits = () => !isAnswered() && window.Exists() && IsThere(owner),
            ShowTime = left => timer.FillAmount = left,
            Close = () =>
            {
                ResponsePauseTracker.End(owner);
                window.Destroy();
            },
        });
    }

    private void Show(OpenQuestion question)
    {
        if (question.Prompt is not null)
            SetResponsePrompt(question.Prompt);
        question.Shown?.Invoke();
        BringAnswerIntoView();
        if (question.HasCountdown)
            StartActorPhaseTimer(currentPlayer, DecisionTimeLimit, question.Deadline);
    }

    private void ShowPhase()
    {
        SetResponsePrompt("");
        RestoreStatusAfterInteraction();
    }

    /// <summary>Seats, cards and buttons answer whatever is asked: a click that was meant for the last question does not
    /// answer the next.</summary>
    private void ChangeMeaning() => Pointer.Renew(Node.Parent ?? Node);

    private static bool IsThere([NotNullWhen(true)] Player? seat) => seat.Exists() && !seat.IsDead;

    private void SetQuestionsAside()
    {
        setAside = (responseActive, handCardSelectionActive, areaSelectionActive, discardPhaseActive);
        responseActive = handCardSelectionActive = areaSelectionActive = discardPhaseActive = false;
    }

    private void TakeQuestionsUpAgain()
    {
        responseActive |= setAside.Response;
        handCardSelectionActive |= setAside.HandCard;
        areaSelectionActive |= setAside.AreaCard;
        discardPhaseActive |= setAside.Discard;
        setAside = default;
    }

    public void BeginModalDecisionTimer()
    {
        modalDecisionTimers++;
        GiveWayToWindow();
    }

    public void EndModalDecisionTimer()
    {
        modalDecisionTimers = Math.Max(0, modalDecisionTimers - 1);
        GiveWayToWindow();
    }

    /// <summary>Under a window that asks, the table's own buttons would only peep out.</summary>
    private void GiveWayToWindow()
    {
        if (actionBarBackground?.Node.Get<CanvasGroup>() is { } buttons)
            buttons.Alpha = HasModalDecisionTimer ? 0 : 1;
        BattleVfxController.FindPanel(TurnManager.Instance?.LocalPlayer)?.RefreshTimerVisibility();
    }

    public void SetResponsePrompt(string? message)
    {
        if (!string.IsNullOrWhiteSpace(message) && IsLocalPlayerPrompted)
            PlayerInfoPanel.Instance?.Hide();
        localResponsePrompt = message ?? "";
        Call(RefreshResponsePrompt);
    }

    /// <summary>With nothing to say to the player, the line tells for whom the battle waits: not for others while a window
    /// asks the player.</summary>
    public void RefreshResponsePrompt()
    {
        if (!responsePromptText.Exists() || !responsePromptBackground.Exists())
            return;
        var line = localResponsePrompt != "" || HasModalDecisionTimer ? localResponsePrompt : ResponsePauseTracker.WaitingPrompt(TurnManager.Instance?.LocalPlayer);
        responsePromptText.Content = line;
        responsePromptText.Node.Active = responsePromptBackground.Node.Active
            = !string.IsNullOrWhiteSpace(line) && Node.Get<BattleSocialController>() is not { IsAiming: true };
    }

    /// <summary>Nothing is asked or played any more; a question that is still open has no time left.</summary>
    public void ResetInteractionState()
    {
        openQuestions.ForEach(question => question.Deadline = 0);
        StopPhaseTimer(true);
        EndPlayPhase();
    }

    /// <summary>What the table is waiting for, for whoever looks into why it does not go on.</summary>
    public string GetInteractionDebugState()
    {
        var card = GetSelectedCard();
        var target = card is { RequiresTarget: true } ? GetEnemy(currentPlayer) : currentPlayer;
        return $"selected={selectedCardIndex}, card={card?.DisplayName ?? "null"}, play={playPhaseActive}, busy={interactionBusy}, "
            + $"handSelect={handCardSelectionActive}, areaSelect={areaSelectionActive}, optional={optionalActionActive}, response={responseActive}, "
            + $"canPlay={currentPlayer.Exists() && currentPlayer.CanPlayCard(card, target)}, targets={selectedPlayTargets.Count}, "
            + $"discards={discardCardIndices.Count}, confirm={Confirm_Button.Exists() && Confirm_Button.Interactable}";
    }

    private sealed class OpenQuestion
    {
        /// <summary>For the prompt line; none leaves the line alone.</summary>
        public string? Prompt { get; init; } = "";

        /// <summary>The trick that asks for a hand card.</summary>
        public Card? Trick { get; init; }

        /// <summary>There is no answer yet, and somebody is there to give it.</summary>
        public required Func<bool> Waits { get; init; }

        /// <summary>Takes the question back from the fields of its family.</summary>
        public required Action Close { get; init; }

        /// <summary>Draws what the question shows beside its line.</summary>
        public Action? Shown { get; init; }

        /// <summary>The time is shown at the seat.</summary>
        public bool HasCountdown { get; init; } = true;

        /// <summary>The time is shown in the question's own window: gets the share that is left.</summary>
        public Action<float>? ShowTime { get; init; }

        /// <summary>The question is whether to play a card.</summary>
        public bool OffersPlay { get; init; }

        /// <summary>Autoplay has been on for a while.</summary>
        public bool IsLeftToComputer { get; set; }

        /// <summary>Or nobody is left to answer.</summary>
        public bool IsAnswered => !Waits();

        /// <summary>A point on the decision clock. It comes after the usual time at the latest.</summary>
        public float Deadline { get; set; } = float.PositiveInfinity;

        public float SecondsLeft => Deadline - SpecialSkillCinematicController.DecisionTime;
    }
}
