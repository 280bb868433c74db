/*
 * Sets three costs of the platform against a bare counterpart: stepping nested routines, drawing
 * moving objects and opening the first page. The first is measured in this process; the other two
 * start programs on one shared virtual screen and learn from their standard output. InWindow does
 * the drawing and prints its own figures, while the first page is timed here, from the start of a
 * process to the line that it prints when ready.
 */
using System.Diagnostics;
using Pelwick.Tests;

namespace Pelwick.Bench;

/// <summary>What the platform layer costs, each time against the least that such a thing can cost.</summary>
public class PlatformGroup : BenchGroup
{
    private const int Steps = 2_000_000;
    private const int Depth = 10;

    public override void Run()
    {
        StepRoutines();
        using var screen = new VirtualScreen();
        DrawMovingObjects(screen);
        OpenFirstPage(screen);
    }

    private static void StepRoutines()
    {
        var bare = Time(() => Step(Forever())) / Steps;

        using var routine = new Routine(Nested(Depth));
        // One step ahead of the count, so that what only the first step does is not taken for the
        // cost of every step.
        routine.Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Step(routine);
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        var nested = Time(() => Step(routine)) / Steps;

        Report("plain iterator step, ns", $"{bare * 1e9:0.00}");
        Report("routine step through ten nested routines, ns", $"{nested * 1e9:0.00}");
        Report("ratio to the plain step", $"{nested / bare:0.00}");
        // Spreads the bytes of the whole run over two million steps: less than 1,000 bytes in all
        // still shows as 0.000.
        Report("bytes allocated for a step", $"{(double)allocated / Steps:0.000}");
    }

    private static void DrawMovingObjects(VirtualScreen screen)
    {
        using var window = screen.Start(Environment.ProcessPath!, "--in-window", "moving");
        // Waits until the child closes its output, then passes its lines on unchanged.
        Console.Write(window.StandardOutput.ReadToEnd());
    }

    /// <summary>The game says when its first page stands; the bare program when its text does.</summary>
    private static void OpenFirstPage(VirtualScreen screen)
    {
        var launcher = Path.Combine(AppContext.BaseDirectory, "Pelwick.Launcher");
        // The fastest of five starts counts, as other work on the computer can only make a start
        // slower.
        var bare = Enumerable.Range(0, 5).Min(_ => TimeUntil("ready", Environment.ProcessPath!, "--in-window", "text"));
        var game = Enumerable.Range(0, 5).Min(_ => TimeUntil("HOT_UPDATE_READY", launcher));
        Report("window with one text, ms", $"{bare * 1000:0}");
        Report("first page, ms", $"{game * 1000:0}");
        Report("ratio to the window with one text", $"{game / bare:0.00}");

        using var still = screen.Start(launcher);
        Await(still, "HOT_UPDATE_READY");
        // Lets the work of starting die down before the processor time is read.
        Thread.Sleep(2000);
        var before = still.TotalProcessorTime;
        Thread.Sleep(5000);
        // Drops the values that the Process object has cached, so that the second reading is a new
        // one. A difference of 0.25 seconds over the 5 gives 5.0 %.
        still.Refresh();
        Report("processor on a still page, % of one core", $"{(still.TotalProcessorTime - before).TotalSeconds / 5 * 100:0.0}");
        still.Kill();

        double TimeUntil(string line, string program, params string[] arguments)
        {
            var start = Stopwatch.GetTimestamp();
            using var process = screen.Start(program, arguments);
            Await(process, line);
            var time = Stopwatch.GetElapsedTime(start).TotalSeconds;
            // The text program would never end by itself. Waiting for its end keeps it from
            // running into the next measurement.
            process.Kill();
            process.WaitForExit();
            return time;
        }
    }

    private static void Await(Process process, string text)
    {
        // At the end of the output line is null, and null != true lets the loop body run, which
        // throws. Lines without the text are read and dropped.
        while (process.StandardOutput.ReadLine() is var line && line?.Contains(text) != true)
        {
            if (line is null)
                throw new InvalidOperationException($"The program ended without the line {text}.");
        }
    }

    private static void Step(IEnumerator plain)
    {
        for (var i = 0; i < Steps; i++)
        {
            // Current is read only after MoveNext has succeeded. This check is part of the time of
            // the plain step.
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
        // Nested(10) leads down to Nested(1), which yields Forever: ten routines wait on one that
        // never ends.
        yield return depth > 1 ? Nested(depth - 1) : Forever();
    }
}
