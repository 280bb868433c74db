/*
 * Plays battles with seeds counted up from 0, so every run of the bench plays the same ones, and
 * divides their number by the seconds taken. PerSecond also serves as mere load, with its result
 * dropped, before the timings and between the two memory readings.
 */
using System.Diagnostics;
using Pelwick.Soak;

namespace Pelwick.Bench;

/// <summary>How many whole battles without a screen one core plays, and whether they leave anything behind.</summary>
public class BattleGroup : BenchGroup
{
    private const int Matches = 2000;
    private const int LongRun = 10_000;

    public override void Run()
    {
        var duel = Array.Find(Table.All, table => table.Mode == GameMode.Duel)!;
        var eight = Array.Find(Table.All, table => table.Mode == GameMode.JunZheng)!;
        // Warms up the code so that compiling it does not count in the figures below.
        PerSecond(duel, 200);

        Report("duels per second", $"{PerSecond(duel, Matches):0}");
        Report("battles of eight seats per second", $"{PerSecond(eight, Matches):0}");

        // Read after thousands of battles, so what is set up only once does not look like growth.
        var before = Memory();
        PerSecond(duel, LongRun);
        Report("memory kept after 10,000 duels, MB", $"{(Memory() - before) / 1e6:0.00}");
    }

    private static double PerSecond(Table table, int matches)
    {
        var start = Stopwatch.GetTimestamp();
        for (var seed = 0; seed < matches; seed++)
            new HeadlessMatch(table, seed).Play();
        return matches / Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    private static long Memory()
    {
        Loop.Reset();
        return GC.GetTotalMemory(forceFullCollection: true);
    }
}
