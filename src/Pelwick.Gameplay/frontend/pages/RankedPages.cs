namespace Pelwick.Gameplay;

/// <summary>The choice of a general for a ranked match, next to that of the player's ally where there is one.</summary>
public static partial class RankedPages
{
    public static string ModeName(GameMode mode) => mode == GameMode.Team2v2 ? "2v2 成双" : ModeDefinition.Of(mode).Title;
}
