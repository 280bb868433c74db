namespace Pelwick.Gameplay;

/// <summary>The window through which the hand is seen, and the small buttons at its end.</summary>
public sealed class SocialHandAreaView : Component
{
    public Node Viewport = null!;

    /// <summary>Holds the buttons Sort, Chat and Gift.</summary>
    public Node Toolbar = null!;
}
