namespace Pelwick.Gameplay;

// The play phase: who drives it, and the human's driver with its deadline on the decision clock.
public partial class TurnManager
{
    /// <summary>For a play phase of the human, and for the computer's thinking within one; in seconds.</summary>
    internal const float PlayPhaseSeconds = 15;

    /// <summary>Nobody plays on while a death is being settled.</summary>
    public bool ShouldHoldPlayForDeathSkills
        => deathPipelineDepth > 0 || Expansion16Controller.DefersVictory || Expansion16Controller.HasPendingDeaths;

    /// <summary>Runs a play phase to its end, through every change between human and computer on the way.</summary>
    public IEnumerator RunControlledPlayPhase(Player? player)
    {
        bool humanDrives;
        do
        {
            if (!isGameRunning || !player.Exists() || !player.IsAlive || forceEndPlayPhase)
                yield break;
            humanDrives = IsDrivenByHuman(player);
            yield return humanDrives ? RunHumanPlayPhase() : RunAiPlayPhase(player);
        }
        while (IsDrivenByHuman(player) != humanDrives);
    }

    private bool IsDrivenByHuman(Player? player) => player.Exists() && player == LocalPlayer && !player.isAI;

    private IEnumerator RunHumanPlayPhase()
    {
        var depth = extraPlayDepth;
        // The phase itself can lie in the middle of something that the player has done.
        var actionsBefore = ActionsUnderWay;
        bool IsActing() => ActionsUnderWay > actionsBefore;
        var timedOut = false;
        waitingForHumanTurn = true;
        Call(() => UI_MainPanel.Instance?.BeginPlayPhase());
        ResetHumanPlayTimer();
        try
        {
            var held = false;
            var lastReading = SpecialSkillCinematicController.DecisionTime;
            while (isGameRunning && (extraPlayDepth != depth || (waitingForHumanTurn && !forceEndPlayPhase) || IsCardUnderWay || IsActing()))
            {
                var now = SpecialSkillCinematicController.DecisionTime;
                var step = now - lastReading;
                lastReading = now;

                if (extraPlayDepth != depth)
                {
                    yield return null;
                    continue;
                }
                if (SomebodyIsDying && !IsActing())
                {
                    yield return SettleDeaths();
                    continue;
                }
                if (UI_MainPanel.Instance is { ShouldPauseHumanPlayTimer: true } hud)
                {
                    humanPlayDeadline += Math.Max(0, step);
                    held = true;
                    if (!hud.IsLocalPlayerPrompted)
                        ShowTimer(LocalPlayer, 0, visible: false);
                    yield return null;
                    continue;
                }
                if (held)
                {
                    ResetHumanPlayTimer();
                    held = false;
                }

                if (!IsDrivenByHuman(LocalPlayer) || !LocalPlayer!.IsAlive)
                {
                    // The computer takes over when the skill has ended that the player had begun.
                    if (!IsActing())
                        break;
                    yield return null;
                    continue;
                }
                if (now < humanPlayDeadline)
                {
                    ShowTimer(LocalPlayer, (humanPlayDeadline - now) / PlayPhaseSeconds, visible: true);
                }
                else if (!IsActing())
                {
                    timedOut = true;
                    break;
                }
                yield return null;
            }
        }
        finally
        {
            waitingForHumanTurn = false;
            ShowTimer(LocalPlayer, 0, visible: false);
            UI_MainPanel.Instance?.StopActorPhaseTimer();
            UI_MainPanel.Instance?.EndPlayPhase();
        }

        if (!timedOut)
            yield break;
        UI_MainPanel.Instance?.SetStatus("出牌时间结束，已自动结束出牌阶段");
        UI_MainPanel.Instance?.AddLog($"{LocalPlayer?.playerName}出牌超时，自动结束出牌阶段");
    }

    /// <summary>Nobody has ended the phase, and the human may begin something in it.</summary>
    public bool IsWaitingForHumanPlay => waitingForHumanTurn;

    private static int ActionsUnderWay => UI_MainPanel.Instance?.ActionsUnderWay ?? 0;

    /// <summary>A phase that is ended from outside still lets the card take its whole effect.</summary>
    private static bool IsCardUnderWay => UI_MainPanel.Instance is { ShouldPauseHumanPlayTimer: true };

    /// <summary>The human has pressed the button that ends the phase.</summary>
    public void FinishHumanPlayPhase() => waitingForHumanTurn = false;

    /// <summary>Ends the running play phase, whoever plays it.</summary>
    public void ForceEndPlayPhase()
    {
        waitingForHumanTurn = false;
        forceEndPlayPhase = true;
    }

    public void ResetHumanPlayTimer()
    {
        if (waitingForHumanTurn)
            humanPlayDeadline = SpecialSkillCinematicController.DecisionTime + PlayPhaseSeconds;
    }

    /// <summary>A question within the play phase closes with that phase at the latest.</summary>
    public float LimitHumanSkillDeadline(float deadline)
        => waitingForHumanTurn ? Math.Min(deadline, humanPlayDeadline) : deadline;

    private static void ShowTimer(Player? player, float normalized, bool visible)
        => BattleVfxController.FindPanel(player)?.SetAiTimerProgress(normalized, visible);
}
