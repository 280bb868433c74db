namespace Pelwick.Gameplay;

/// <summary>The arrows from one seat to its targets.</summary>
public sealed class AuthoredTargetArrowsView : Component
{
    public CanvasGroup Group = null!;

    /// <summary>Copied for every target.</summary>
    public AuthoredTargetArrowView Template = null!;
}
