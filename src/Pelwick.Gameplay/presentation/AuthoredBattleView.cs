namespace Pelwick.Gameplay;

/// <summary>The battle page of a scene.</summary>
public sealed class AuthoredBattleView : Component
{
    private static AuthoredBattleView? current;

    /// <summary>The view that was bound last.</summary>
    public static AuthoredBattleView? Current => current.OrNone();

    /// <summary>Set once the view has bound the battle.</summary>
    public bool IsReady { get; set; }

    public void Bind() => current = this;
}
