namespace Pelwick.Gameplay;

/// <summary>The stage on which the scene of a great skill is played.</summary>
public sealed class AuthoredSkillCinematicView : Component
{
}
