using System.Collections.Concurrent;
using System.Diagnostics;

namespace Pelwick.Soak;

/// <summary>Many matches on all cores, each core with a process of its own, as one process plays one match. Half of them begin
/// hard and count for faults only.</summary>
internal static class TableRuns
{
    private const int MatchesOfAProcess = 1000;
    private const int MostFaultsTold = 10;

    private sealed record Part(Table Table, int First, int Count, bool Hard);

    private sealed class Result
    {
        public readonly SortedDictionary<string, (int Won, int Played)> Sides = new(StringComparer.Ordinal);
        public int Matches;
        public double Minutes;
        public int Faults;
    }

    /// <summary>Prints faults as they are found, and in the end who has won.</summary>
    public static void Run(int matches, int first, Table[] tables)
    {
        var watch = Stopwatch.StartNew();
        var results = tables.ToDictionary(table => table, _ => new Result());
        var parts = new ConcurrentQueue<Part>(
            from start in Enumerable.Range(0, (matches + MatchesOfAProcess - 1) / MatchesOfAProcess).Select(part => part * MatchesOfAProcess)
            from table in tables
            from hard in (bool[])[false, true]
            select new Part(table, first + start, Math.Min(MatchesOfAProcess, matches - start), hard));
        Parallel.For(0, Environment.ProcessorCount, _ =>
        {
            while (parts.TryDequeue(out var part))
                PlayElsewhere(part, results[part.Table]);
        });

        foreach (var (table, result) in results)
        {
            Console.WriteLine($"{table.Name}: {result.Matches} matches, {result.Minutes / Math.Max(1, result.Matches):0.0} minutes each, {result.Faults} faults");
            foreach (var (side, (won, played)) in result.Sides)
                Console.WriteLine($"  {100.0 * won / played,5:0.0} %  {side}");
        }
        Console.WriteLine($"Seeds {first} to {first + matches - 1}, each twice, in {watch.Elapsed.TotalMinutes:0.0} minutes");
    }

    /// <summary>A match that ends its process costs only itself: another process goes on behind it.</summary>
    private static void PlayElsewhere(Part part, Result result)
    {
        var (next, end) = (part.First, part.First + part.Count);
        while (next < end)
        {
            using var process = Process.Start(new ProcessStartInfo(
                Environment.ProcessPath!, ["part", part.Table.Name, $"{next}", $"{end - next}", .. (string[])(part.Hard ? ["hard"] : [])])
            {
                RedirectStandardOutput = true,
                RedirectStandardError = true,
            })!;
            process.ErrorDataReceived += (_, _) => { };
            process.BeginErrorReadLine();
            while (process.StandardOutput.ReadLine() is { } line)
            {
                if (Note(part, result, line.Split('\t')))
                    next++;
            }
            process.WaitForExit();
            if (next < end)
                Note(part, result, ["fault", $"{next++}", "the match ends its process"]);
        }
    }

    /// <returns>Whether the line tells of the end of a match.</returns>
    private static bool Note(Part part, Result result, string[] line)
    {
        lock (result)
        {
            if (line[0] == "fault")
            {
                if (++result.Faults <= MostFaultsTold)
                    Console.WriteLine($"{part.Table.Name} {line[1]}{(part.Hard ? " hard" : "")}: {line[2]}");
                return false;
            }
            if (!part.Hard)
            {
                result.Matches++;
                result.Minutes += double.Parse(line[1]);
                foreach (var side in line[2..])
                {
                    var (won, played) = result.Sides.GetValueOrDefault(side[1..]);
                    result.Sides[side[1..]] = (won + (side[0] == '+' ? 1 : 0), played + 1);
                }
            }
            return true;
        }
    }

    /// <summary>Plays these matches here, and tells of each in a line.</summary>
    public static void Play(Table table, int first, int count, bool hard)
    {
        var seed = first;
        Log.Written += (level, line) =>
        {
            if (level >= LogLevel.Error)
                Console.WriteLine($"fault\t{seed}\t{line.Split('\n')[0]}");
        };
        for (; seed < first + count; seed++)
        {
            // Nobody reads this log, but some pauses exist only with one, and the same match must be found again.
            var seats = new HeadlessMatch(table, seed, _ => { }, hard).Play();
            if (seats is null)
                Console.WriteLine($"fault\t{seed}\tthe match does not end");
            // A side wins or loses as a whole, however many play for it.
            var sides = seats?.Index().GroupBy(seat => SideOf(seat.Item.Seat, seat.Index + 1, table))
                .Select(side => (side.Any(seat => seat.Item.Won) ? "+" : "-") + side.Key);
            Console.WriteLine(string.Join('\t', ["match", $"{Clock.Time / 60}", .. sides ?? []]));
        }
    }

    // Summoned seats move the others on, so the place is counted without them.
    private static string SideOf(Player seat, int place, Table table) => seat.role switch
    {
        Role.None when table.Play == RoomPlayMode.Solo => $"seat {place}",
        Role.None => $"side {(int)seat.teamId}",
        Role.Lord or Role.Loyalist => "lord and loyalists",
        var role => role.ToString().ToLowerInvariant(),
    };
}
