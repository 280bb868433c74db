namespace Pelwick.Gameplay;

/// <summary>Celebrations that are no part of a page.</summary>
public static partial class ProgressionVisualEffects
{
    /// <summary>Announces the battle that begins, on its canvas.</summary>
    public static void PlayBattleOpening(Node root)
        => GameplayAssets.Create<AuthoredBattleOpeningView>("UI/Effects/BattleOpening", root).Play();
}
