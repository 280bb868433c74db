namespace Pelwick.Gameplay;

/// <summary>Puts the managers, the seats and the seat panels of a battle together.</summary>
public static class RuntimeBattleBuilder
{
    public static void RebindSavedPlayerPanels(TurnManager turns)
    {
    }
}

/// <summary>Whether the battle uses the places laid out in its scene.</summary>
public static class RuntimeBattleLayout
{
    public static bool UseSavedSceneLayout => false;

    public static bool Active { get; set; }

    public static bool SavedScene { get; set; }
}
