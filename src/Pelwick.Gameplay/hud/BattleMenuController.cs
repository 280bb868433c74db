namespace Pelwick.Gameplay;

/// <summary>The menu of a battle: autoplay, settings, background, escape.</summary>
public class BattleMenuController : Component
{
    /// <summary>Makes sure that the menu bar stands; once for each scene.</summary>
    public static void Create()
    {
    }
}
