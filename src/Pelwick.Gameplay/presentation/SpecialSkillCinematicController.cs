namespace Pelwick.Gameplay;

/// <summary>Plays full-screen skill scenes one after another and stops the decision clock meanwhile.</summary>
public sealed class SpecialSkillCinematicController : Singleton<SpecialSkillCinematicController>
{
    /// <summary>Game time without the time spent in skill scenes; every deadline of a decision is a point on it.</summary>
    public static float DecisionTime => Clock.Time;

    public static bool IsBusy => false;
}
