namespace Pelwick.Gameplay;

/// <summary>The window over the opening hand in which the player swaps or keeps it.</summary>
public sealed class AuthoredOpeningHandView : Component
{
    public Text Countdown = null!;
    public Text Status = null!;
    public Text Supply = null!;
    public Button Swap = null!;
    public Button Keep = null!;
    public Text Note = null!;
}
