namespace Pelwick.Gameplay;

/// <summary>The battle page of a scene.</summary>
public sealed class AuthoredBattleView : Component
{
    /// <summary>Set once the view has bound the battle.</summary>
    public bool IsReady { get; set; }
}
