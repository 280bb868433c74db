namespace Pelwick.Gameplay;

/// <summary>The window through which the hand is seen, and the small buttons at its end.</summary>
public sealed class SocialHandAreaView : Component
{
    public Node Viewport = null!;

    public Node Toolbar = null!;
    public Button Sort = null!;
    public Button Chat = null!;
    public Button Gift = null!;
}
