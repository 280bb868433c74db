namespace Pelwick.Gameplay;

/// <summary>Announces the start of a battle, heavy hits and kill streaks.</summary>
public static class CombatFeedbackController
{
    public static void PlayBattleStart()
    {
    }

    public static void PlayDamageFeedback(int amount)
    {
    }

    public static void PlayKillFeedback(int enemyKillsThisTurn)
    {
    }
}
