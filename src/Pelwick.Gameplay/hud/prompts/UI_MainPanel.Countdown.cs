namespace Pelwick.Gameplay;

// The bar below a seat that shows how much time it has left. There is one at a time.
public partial class UI_MainPanel
{
    public virtual void StartPhaseTimer(float duration) => StartActorPhaseTimer(currentPlayer, duration, DecisionDeadline(duration));

    public virtual void StopPhaseTimer(bool clear) => StopActorPhaseTimer();

    /// <param name="deadline">A point on the decision clock; negative for the duration from now on.</param>
    public virtual void StartActorPhaseTimer(Player? actor, float duration, float deadline)
    {
        StopActorPhaseTimer();
        actorTimerPanel = BattleVfxController.FindPanel(actor);
        if (actorTimerPanel.Exists())
            actorTimerCoroutine = Run(UpdateActorTimer(duration, deadline < 0 ? SpecialSkillCinematicController.DecisionTime + duration : deadline));
    }

    /// <summary>With a seat, only a countdown that runs there is stopped.</summary>
    public virtual void StopActorPhaseTimer(Player? actor = null)
    {
        if (actor is not null && (!actorTimerPanel.Exists() || actorTimerPanel.Player != actor))
            return;
        Stop(actorTimerCoroutine);
        actorTimerCoroutine = null;
        if (actorTimerPanel.Exists())
            actorTimerPanel.SetAiTimerProgress(0, false);
        actorTimerPanel = null;
    }

    private IEnumerator UpdateActorTimer(float duration, float deadline)
    {
        while (actorTimerPanel.Exists() && SpecialSkillCinematicController.DecisionTime < deadline)
        {
            actorTimerPanel.SetAiTimerProgress((deadline - SpecialSkillCinematicController.DecisionTime) / Math.Max(duration, 0.01f), true);
            yield return null;
        }
        StopActorPhaseTimer();
    }
}
