namespace Pelwick.Gameplay;

/// <summary>The result of a battle, and the ways on from it.</summary>
public class UI_GameOverPanel : Component
{
    private static UI_GameOverPanel? instance;

    /// <summary>The battle's panel. It sleeps until the match is over, so whoever binds the scene makes it known.</summary>
    public static UI_GameOverPanel? Instance
    {
        get => instance.OrNone();
        set => instance = value;
    }

    protected override void Wake() => Instance = this;

    public virtual void ShowGameOverPanel(bool playerWon)
    {
    }
}
