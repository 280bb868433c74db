namespace Pelwick.Gameplay;

/// <summary>The window in which cards of the draw pile are put in order.</summary>
public sealed class AuthoredDeckArrangeView : Component
{
    /// <summary>The whole screen; cards that are being dragged lie here, on top.</summary>
    public Node Canvas = null!;
    public ExpansionDeckBoard Board = null!;
    public Button Confirm = null!;
    public Image Timer = null!;
}
