namespace Pelwick.Gameplay;

/// <summary>The root of a popup that is made for one click.</summary>
public sealed class AuthoredSkillPopupHost : Component
{
    public AuthoredSkillPopup Popup = null!;
}
