namespace Pelwick.Platform;

/// <summary>Game time, which can be slowed and stopped, and real time. Both move only with <see cref="Loop.Tick"/>.
/// After some days their steps are longer than a frame: what has to move evenly adds up the deltas.</summary>
public static class Clock
{
    internal static double ExactTime { get; private set; }

    internal static double ExactRealTime { get; private set; }

    public static float Time => (float)ExactTime;

    public static float RealTime => (float)ExactRealTime;

    /// <summary>Game seconds since the last frame.</summary>
    public static float Delta { get; private set; }

    public static float RealDelta { get; private set; }

    public static int FrameCount { get; private set; }

    /// <summary>Game seconds for each real second; 0 stops the game.</summary>
    public static float Scale { get; set; } = 1;

    internal static void Advance(double realSeconds)
    {
        ExactRealTime += realSeconds;
        ExactTime += realSeconds * Scale;
        RealDelta = (float)realSeconds;
        Delta = (float)(realSeconds * Scale);
        FrameCount++;
    }

    internal static void Reset()
    {
        ExactTime = ExactRealTime = 0;
        Delta = RealDelta = 0;
        FrameCount = 0;
        Scale = 1;
    }
}
