namespace Pelwick.Gameplay;

/// <summary>The parts of the banner that announces kills and heavy blows.</summary>
public sealed class AuthoredAnnouncementView : Component
{
    public CanvasGroup Group = null!;

    /// <summary>The paper.</summary>
    public Image Glow = null!;

    /// <summary>The word on it.</summary>
    public Image Art = null!;
    public Image Sweep = null!;
    public Image CyanLight = null!;
    public Image ImpactLight = null!;
    public AuthoredKillSlashView EnergyVfx = null!;
    public Image[] Embers = [];
}
