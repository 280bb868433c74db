namespace Pelwick.Gameplay;

/// <summary>Announces the start of a battle, heavy hits and kill streaks.</summary>
public static class CombatFeedbackController
{
    public static void PlayBattleStart()
    {
        if (BattleVfxController.Instance is { Node.Parent: { } canvas })
            ProgressionVisualEffects.PlayBattleOpening(canvas);
    }

    public static void PlayDamageFeedback(int amount)
    {
    }

    public static void PlayKillFeedback(int enemyKillsThisTurn)
    {
    }
}
