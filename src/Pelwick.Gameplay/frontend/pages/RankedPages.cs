namespace Pelwick.Gameplay;

/// <summary>The choice of a general for a ranked match, next to that of the player's ally where there is one.</summary>
public static partial class RankedPages
{
    public static string ModeName(GameMode mode) => mode switch
    {
        GameMode.Duel => "1v1 对决",
        GameMode.Team2v2 => "2v2 成双",
        _ => "斗地主",
    };
}
