using System.Diagnostics;

namespace Pelwick.Bench;

/// <summary>Measurements that belong together. Each group is one file with one class "…Group"; <c>./bench</c> finds it by
/// that name.</summary>
public abstract class BenchGroup
{
    public string Name => GetType().Name.Replace("Group", "").ToLowerInvariant();

    public abstract void Run();

    protected static void Report(string name, FormattableString value) => Console.WriteLine(FormattableString.Invariant($"{name}: ") + FormattableString.Invariant(value));

    /// <summary>Seconds that the action takes, as the best of several rounds: in the others the processor was elsewhere
    /// or the code not yet compiled in full.</summary>
    protected static double Time(Action action)
    {
        var best = double.PositiveInfinity;
        for (var round = 0; round < 10; round++)
        {
            var start = Stopwatch.GetTimestamp();
            action();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalSeconds);
        }
        return best;
    }
}
