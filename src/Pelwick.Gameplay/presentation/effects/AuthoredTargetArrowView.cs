namespace Pelwick.Gameplay;

/// <summary>One arrow; its parts are placed from the middle of the screen.</summary>
public sealed class AuthoredTargetArrowView : Component
{
    public Image Shaft = null!;
    public Image LeftWing = null!;
    public Image RightWing = null!;
}
