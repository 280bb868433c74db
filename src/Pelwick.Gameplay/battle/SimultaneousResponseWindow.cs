namespace Pelwick.Gameplay;

/// <summary>Asks several seats the same question at once. Everybody has the usual time; the first accepted answer may close
/// the window for the others.</summary>
public static class SimultaneousResponseWindow
{
    private static readonly List<Action> active = [];

    /// <summary>
    /// Fills <paramref name="results"/>; a seat that gave no answer has no entry. Seats that are not
    /// <paramref name="eligible"/> are not asked. The person at the screen answers through <paramref name="localChoice"/>,
    /// computer seats decide by <paramref name="aiChoice"/> once they have thought. The window closes early when an answer
    /// is <paramref name="firstAccepted"/> or the question is no longer <paramref name="valid"/>.
    /// </summary>
    /// <param name="showsWhoThinks">Unset where the time bar of a computer seat would tell the person what it is about to do.</param>
    public static IEnumerator Collect<T>(
        List<Player> players,
        Func<Player, bool> eligible,
        Func<Player, T> aiChoice,
        Func<Player, Action<T>, IEnumerator>? localChoice,
        Dictionary<Player, T> results,
        Func<T, bool>? firstAccepted = null,
        Func<bool>? valid = null,
        bool showsWhoThinks = true)
    {
        var window = new Window<T>(players, eligible, aiChoice, localChoice, results, firstAccepted, showsWhoThinks);
        active.Add(window.Close);
        try
        {
            window.Open();
            do
                yield return window.UntilNextPoll();
            while (window.IsOpen && valid?.Invoke() != false && window.Poll());
        }
        finally
        {
            window.Close();
            active.Remove(window.Close);
        }
    }

    /// <summary>The battle is over: nobody is asked any more.</summary>
    public static void CancelAll()
    {
        foreach (var close in active.ToArray())
            close();
    }

    private sealed class Window<T>(
        List<Player> players,
        Func<Player, bool> eligible,
        Func<Player, T> aiChoice,
        Func<Player, Action<T>, IEnumerator>? localChoice,
        Dictionary<Player, T> results,
        Func<T, bool>? firstAccepted,
        bool showsWhoThinks)
    {
        /// <summary>The seats that still have to answer, each with the time at which it has thought long enough.</summary>
        private readonly Dictionary<Player, float> pending = [];

        private readonly TurnManager? turns = TurnManager.Instance;
        private readonly Player? local = TurnManager.Instance?.LocalPlayer;
        private readonly float deadline = Now + UI_MainPanel.DecisionTimeLimit;
        private Routine? localPrompt;
        private bool localDone;
        private T? localAnswer;

        public bool IsOpen { get; private set; } = true;

        private static float Now => SpecialSkillCinematicController.DecisionTime;

        public void Open()
        {
            foreach (var seat in players)
            {
                if (!seat.Exists() || !seat.IsAlive || seat.pack.frozen || pending.ContainsKey(seat))
                    continue;
                pending.Add(seat, Now + NewGeneralsController.ChooseAiDecisionDuration(-1));
                ResponsePauseTracker.Begin(seat, null);
                ShowTimer(seat, 1, true);
            }
            KeepLocalPrompt();
        }

        /// <summary>Without a screen there is nothing to draw in between: sleep until the next seat has thought.</summary>
        public object? UntilNextPoll()
        {
            if (UI_MainPanel.Instance is not null || BattleVfxController.Instance is not null || pending.Count == 0)
                return null;
            var next = deadline;
            foreach (var due in pending.Values)
                next = Math.Min(next, due);
            return next > Now ? Wait.Seconds(next - Now) : null;
        }

        /// <summary>Takes the answers of this frame, and so also of the last; false when the window has nothing more to wait for.</summary>
        public bool Poll()
        {
            if (TurnManager.Instance != turns)
                return false;

            KeepLocalPrompt();
            StepLocalPrompt();
            if (localDone && pending.ContainsKey(local!) && CanAnswer(local!) && Take(local!, localAnswer!))
                return false;

            foreach (var seat in players)
            {
                if (!seat.Exists() || !pending.TryGetValue(seat, out var due))
                    continue;
                if (!CanAnswer(seat))
                    Finish(seat);
                else if (seat == local && localPrompt is not null)
                    continue;
                else if (Now >= due && Take(seat, seat.isAI ? aiChoice(seat) : default!))
                    return false;
            }

            foreach (var seat in pending.Keys)
                ShowTimer(seat, Math.Clamp((deadline - Now) / UI_MainPanel.DecisionTimeLimit, 0, 1), true);
            return pending.Count > 0 && Now < deadline;
        }

        public void Close()
        {
            if (!IsOpen)
                return;
            IsOpen = false;
            localPrompt?.Stop();
            foreach (var seat in pending.Keys.ToArray())
                Finish(seat);
        }

        private bool CanAnswer(Player seat) => seat.IsAlive && !seat.pack.frozen && eligible(seat);

        /// <summary>True when the answer decides the question for everybody.</summary>
        private bool Take(Player seat, T answer)
        {
            results[seat] = answer;
            Finish(seat);
            return firstAccepted?.Invoke(answer) == true;
        }

        private void Finish(Player seat)
        {
            if (!pending.Remove(seat))
                return;
            ShowTimer(seat, 0, false);
            ResponsePauseTracker.End(seat);
        }

        /// <summary>Autoplay can be switched on and off while the question is open.</summary>
        private void KeepLocalPrompt()
        {
            if (!local.Exists() || !pending.ContainsKey(local))
                return;
            if (local.isAI)
            {
                // The computer thinks only from now on, and whoever has pressed autoplay by mistake still answers himself.
                if (localPrompt is not null)
                    pending[local] = Math.Min(deadline, Now + NewGeneralsController.ChooseAiDecisionDuration(-1));
                localPrompt?.Stop();
                localPrompt = null;
                localDone = false;
            }
            else if (localPrompt is null && localChoice is not null && eligible(local))
            {
                localPrompt = new(AskLocal(local, localChoice));
                StepLocalPrompt();
            }
        }

        private void StepLocalPrompt()
        {
            if (localPrompt is not null && !localDone && !localPrompt.Step())
                localDone = true;
        }

        // The window steps this question itself, so that the local answer comes first in its frame.
        private IEnumerator AskLocal(Player seat, Func<Player, Action<T>, IEnumerator> question)
        {
            yield return Routine.Guarded(question(seat, answer =>
            {
                localAnswer = answer;
                localDone = true;
            }));
        }

        private void ShowTimer(Player seat, float left, bool visible)
            => BattleVfxController.FindPanel(seat)?.SetResponseTimerProgress(left, visible && (showsWhoThinks || !seat.isAI));
    }
}
