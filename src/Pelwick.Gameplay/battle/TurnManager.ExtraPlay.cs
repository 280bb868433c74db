namespace Pelwick.Gameplay;

// Play phases outside a seat's own turn. They interrupt whatever is being resolved, and the play phase under it.
public partial class TurnManager
{
    /// <summary>At once, but never while somebody dies: play would wait for that to be settled, and that for the play.</summary>
    /// <param name="unrestricted">The seat may attack without limit of number and distance.</param>
    public IEnumerator RunExtraPlayPhase(Player? player, string reason, bool unrestricted)
    {
        if (!isGameRunning || !player.Exists() || !player.IsAlive)
            yield break;
        if (SomebodyIsDying)
        {
            queuedPlayPhases.Enqueue(new(player, reason, unrestricted));
            yield break;
        }

        var resumeHud = UI_MainPanel.Instance?.SuspendPlayInteraction(refreshCards: true);
        var resumeUsage = player.BeginExtraPlayPhaseUsage();
        var suspended = SuspendPlayPhase();
        var pack = player.pack;
        var wasBusy = pack.busy;
        pack.busy = false;
        try
        {
            activePlayPhasePlayer = player;
            unrestrictedExtraPlayPlayer = unrestricted ? player : null;
            UI_MainPanel.Instance?.AddLog($"{player.playerName}因【{reason}】立即进入额外出牌阶段");
            SetTurnPhaseStatus(player, $"额外出牌阶段·{reason}");

            yield return Guarded(Expansion16Controller.OnPlayStart(player));
            yield return PlayOrFlutter(player);
        }
        finally
        {
            ClearAiPlayTimer();
            resumeUsage();
            pack.busy = wasBusy;
            ResumePlayPhase(suspended);
            if (isGameRunning)
            {
                resumeHud?.Invoke();
                UI_MainPanel.Instance?.AddLog($"{player.playerName}的额外出牌阶段结束，继续原结算");
                SetTurnPhaseStatus(suspended.player, "出牌阶段");
                ResetHumanPlayTimer();
            }
            else
            {
                UI_MainPanel.Instance?.EndPlayPhase();
            }
        }
    }

    /// <summary>Puts the running play phase aside. Its drivers and its routine live on and wait.</summary>
    private SuspendedPlayPhase SuspendPlayPhase()
    {
        var suspended = new SuspendedPlayPhase
        {
            player = activePlayPhasePlayer,
            endRequested = forceEndPlayPhase,
            unrestrictedPlayer = unrestrictedExtraPlayPlayer,
            waitingForHuman = waitingForHumanTurn,
            humanDeadline = humanPlayDeadline,
            aiTimerOwner = aiPlayTimerOwner,
            aiTimeRemaining = aiPlayTimeRemaining,
            aiDecisionDepth = aiPlayDecisionDepth,
            aiResolutionDepth = aiPlayResolutionDepth,
            aiRoutine = aiPlayRoutine,
        };
        suspendedPlayPhases.Push(suspended);
        extraPlayDepth++;

        ShowTimer(aiPlayTimerOwner, 0, visible: false);
        forceEndPlayPhase = false;
        waitingForHumanTurn = false;
        aiPlayTimerOwner = null;
        aiPlayDecisionDepth = 0;
        aiPlayResolutionDepth = 0;
        aiPlayRoutine = null;
        return suspended;
    }

    private void ResumePlayPhase(SuspendedPlayPhase suspended)
    {
        extraPlayDepth--;
        suspendedPlayPhases.Pop();
        unrestrictedExtraPlayPlayer = suspended.unrestrictedPlayer;
        forceEndPlayPhase = suspended.endRequested;
        humanPlayDeadline = suspended.humanDeadline;
        if (!isGameRunning)
        {
            activePlayPhasePlayer = null;
            return;
        }
        activePlayPhasePlayer = suspended.player;
        waitingForHumanTurn = suspended.waitingForHuman && !suspended.endRequested;
        aiPlayTimerOwner = suspended.aiTimerOwner;
        aiPlayTimeRemaining = suspended.aiTimeRemaining;
        aiPlayDecisionDepth = suspended.aiDecisionDepth;
        aiPlayResolutionDepth = suspended.aiResolutionDepth;
        aiPlayRoutine = suspended.aiRoutine;
    }

    /// <summary>护祥: the seat gets a play phase as soon as no death is being settled.</summary>
    public void QueueGuardPlayPhase(Player? player)
    {
        if (player.Exists() && player.IsAlive)
            queuedPlayPhases.Enqueue(new(player, "护祥", Unrestricted: true));
    }

    /// <summary>One after another, whoever asks for them: a phase that is queued during another one waits for its end.</summary>
    public IEnumerator RunGuardPlayPhases()
        => runningQueuedPhases || queuedPlayPhases.Count == 0 ? Guarded(null) : RunQueuedPlayPhases();

    private IEnumerator RunQueuedPlayPhases()
    {
        runningQueuedPhases = true;
        try
        {
            while (!SomebodyIsDying && queuedPlayPhases.TryDequeue(out var phase))
            {
                if (IsOver())
                {
                    queuedPlayPhases.Clear();
                    yield break;
                }
                if (!phase.Seat.Exists() || !phase.Seat.IsAlive)
                    continue;
                if (phase.Reason == "护祥")
                    Expansion16Controller.Flash(phase.Seat, "护祥", "护祥·额外出牌阶段");
                yield return RunExtraPlayPhase(phase.Seat, phase.Reason, phase.Unrestricted);
            }
        }
        finally
        {
            runningQueuedPhases = false;
        }
    }

    /// <summary>One is under way, or another seat's extra one has interrupted it, and nobody has ended it yet.</summary>
    public bool HasPlayPhase(Player player) => (IsInOwnPlayPhase(player) && !forceEndPlayPhase) || InterruptedPlayPhaseOf(player) is not null;

    /// <summary>Ends the seat's play phase, at once or, when another seat's extra one has interrupted it, on its return.</summary>
    /// <returns>Whether there was one to end.</returns>
    public bool EndPlayPhaseOf(Player? player)
    {
        if (!player.Exists())
            return false;
        if (IsInOwnPlayPhase(player) && !forceEndPlayPhase)
            ForceEndPlayPhase();
        else if (InterruptedPlayPhaseOf(player) is { } interrupted)
            interrupted.endRequested = true;
        else
            return false;
        return true;
    }

    private SuspendedPlayPhase? InterruptedPlayPhaseOf(Player player)
        => suspendedPlayPhases.FirstOrDefault(suspended => suspended.player == player && !suspended.endRequested);

    public bool IsUnrestrictedExtraPlay(Player? player)
        => IsInOwnPlayPhase(player) && player == unrestrictedExtraPlayPlayer;

    private bool SomebodyIsDying => ShouldHoldPlayForDeathSkills || HasUnresolvedDying;

    private sealed record QueuedPlayPhase(Player Seat, string Reason, bool Unrestricted);

    /// <summary>The play phase that an extra one has interrupted, with its clocks.</summary>
    private sealed class SuspendedPlayPhase
    {
        public Player? player;
        public bool endRequested;
        public Player? unrestrictedPlayer;
        public bool waitingForHuman;
        public float humanDeadline;
        public Player? aiTimerOwner;
        public float aiTimeRemaining;
        public int aiDecisionDepth;
        public int aiResolutionDepth;
        public Routine? aiRoutine;
    }
}
