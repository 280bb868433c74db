namespace Pelwick.Gameplay;

public static partial class NewGeneralsController
{
    private const float ShortestThought = 1.2f;
    private const float LongestThought = 1.5f;

    /// <summary>How long a computer seat thinks, in seconds; the answer does not depend on the question.</summary>
    public static float ChooseAiDecisionDuration(float duration) => Chance.Range(ShortestThought, LongestThought);

    /// <summary>The pause before a decision of a computer seat; none for a human one.</summary>
    public static IEnumerator WaitForAiDecision(Player? player, float duration = -1, string? prompt = null)
    {
        if (player == null || !player.isAI)
            yield break;

        var thinking = ChooseAiDecisionDuration(duration);
        var turns = TurnManager.Instance;
        ResponsePauseTracker.Begin(player, prompt);
        var usesPlayTimer = turns != null && turns.BeginAiPlayDecision(player);
        try
        {
            if (!usesPlayTimer)
                UI_MainPanel.Instance?.StartActorPhaseTimer(player, UI_MainPanel.DecisionTimeLimit, -1);
            yield return null;
            yield return Wait.Seconds(thinking);
            // A seat that has used up its play time never decides: the play phase ends this routine.
            while (usesPlayTimer && turns.Exists() && turns.AiPlayTimedOut(player))
                yield return null;
        }
        finally
        {
            ResponsePauseTracker.End(player);
            if (usesPlayTimer)
                turns.OrNone()?.EndAiPlayDecision(player);
            else
                UI_MainPanel.Instance?.StopActorPhaseTimer(player);
        }
    }
}
