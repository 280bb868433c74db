namespace Pelwick.Platform;

/// <summary>For a routine that looks at something in every frame although it can only matter after a while: a battle without a
/// screen stops for it no earlier.</summary>
public sealed class Lookout(Func<double> secondsUntilDue) : IOperation
{
    private int lastLook;

    public bool IsDone => Clock.FrameCount > lastLook;

    internal double SecondsUntilDue => secondsUntilDue();

    /// <summary>To be yielded like null.</summary>
    public Lookout NextFrame()
    {
        lastLook = Clock.FrameCount;
        return this;
    }
}
