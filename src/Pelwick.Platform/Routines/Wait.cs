namespace Pelwick.Platform;

/// <summary>A pause inside a routine: <c>yield return Wait.Seconds(0.5f)</c>.</summary>
public sealed class Wait : IOperation
{
    private readonly double due;
    private readonly bool real;

    private Wait(double due, bool real)
    {
        this.due = due;
        this.real = real;
    }

    public bool IsDone => SecondsLeft <= 0;

    /// <summary>In seconds of the clock's real time, at the present scale; never ends while game time stands.</summary>
    internal double SecondsLeft => real
        ? due - Clock.ExactRealTime
        : due <= Clock.ExactTime ? 0 : Clock.Scale > 0 ? (due - Clock.ExactTime) / Clock.Scale : double.PositiveInfinity;

    /// <summary>Game time: stands still while the clock's scale is 0.</summary>
    public static Wait Seconds(float seconds) => new(Clock.ExactTime + seconds, real: false);

    public static Wait RealSeconds(float seconds) => new(Clock.ExactRealTime + seconds, real: true);
}
