/*
 * Measures in this process alone what one step costs, in time and in allocated bytes. Both kinds
 * of step run the same number of times over the same endless iterator, once directly and once
 * beneath ten waiting routines, so the ratio shows the price of the nesting.
 */
namespace Pelwick.Bench;

/// <summary>What a frame costs for a routine that waits ten routines deep, against an iterator stepped by hand.</summary>
public class RoutinesGroup : BenchGroup
{
    private const int Steps = 2_000_000;
    private const int Depth = 10;

    public override void Run()
    {
        var bare = Time(() => Step(Forever())) / Steps;

        using var routine = new Routine(Nested(Depth));
        // Keeps the work of the very first step out of both the byte count and the time.
        routine.Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        // This run counts bytes only and is not timed; the clock runs over a second one.
        Step(routine);
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        var nested = Time(() => Step(routine)) / Steps;

        Report("plain iterator step, ns", $"{bare * 1e9:0.00}");
        Report("routine step through ten nested routines, ns", $"{nested * 1e9:0.00}");
        Report("ratio to the plain step", $"{nested / bare:0.00}");
        Report("bytes allocated for a step", $"{(double)allocated / Steps:0.000}");
    }

    private static void Step(IEnumerator plain)
    {
        for (var i = 0; i < Steps; i++)
        {
            // An iterator that ended early would make the step look too cheap, so it throws
            // instead.
            if (!plain.MoveNext() || plain.Current is not null)
                throw new InvalidOperationException("The iterator should go on for ever.");
        }
    }

    private static void Step(Routine routine)
    {
        for (var i = 0; i < Steps; i++)
            routine.Step();
    }

    private static IEnumerator Forever()
    {
        while (true)
            yield return null;
    }

    private static IEnumerator Nested(int depth)
    {
        // Each level yields the next as an iterator, and depth 1 yields the endless one, so no
        // level ever finishes.
        yield return depth > 1 ? Nested(depth - 1) : Forever();
    }
}
