namespace Pelwick.Tests;

/// <summary>A test that begins without any object, and lets time go by in small frames.</summary>
public abstract class LoopTest : IDisposable
{
    protected LoopTest() => Loop.Reset();

    public virtual void Dispose()
    {
        Loop.Reset();
        GC.SuppressFinalize(this);
    }

    protected static void Wait(float seconds)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end;)
            Loop.Tick(0.01);
    }
}
