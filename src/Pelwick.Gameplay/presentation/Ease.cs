namespace Pelwick.Gameplay;

/// <summary>The course of effects and flying cards over their time.</summary>
public static class Ease
{
    /// <summary>How much of the time between two moments has passed, from 0 to 1.</summary>
    public static float Share(float elapsed, float from, float to) => Math.Clamp((elapsed - from) / (to - from), 0, 1);

    /// <summary>Leaves and lands softly.</summary>
    public static float Smooth(float share) => share * share * (3 - 2 * share);

    /// <summary>Leaves at full speed and lands softly.</summary>
    public static float Land(float share) => 1 - MathF.Pow(1 - share, 3);
}
