using System.Diagnostics;

namespace Pelwick.Soak;

/// <summary>Several random players at once, each in a process of its own, as one process plays one game.</summary>
internal static class RandomGames
{
    /// <summary>Leaves room for whoever works on the machine.</summary>
    private static readonly int Games = Math.Max(1, Environment.ProcessorCount / 2);

    /// <summary>Begins the line with which a game ends: its seconds, the megabytes that the process holds, and the generals that fought.</summary>
    public const string Played = "played";

    private static readonly Dictionary<string, int> Faults = [];
    private static readonly HashSet<string> Generals = [];
    private static readonly List<int> Megabytes = [];
    private static double seconds;

    /// <summary>Prints each fault once, however many games meet it. Every run plays other games.</summary>
    public static void Run(double minutes)
    {
        var players = Enumerable.Range(Random.Shared.Next(1_000_000), Games).Select(game => Process.Start(new ProcessStartInfo(Environment.ProcessPath!, ["clicks", $"{minutes}", $"{game}"])
        {
            RedirectStandardOutput = true,
        })!).ToList();
        players.ForEach(player => player.OutputDataReceived += (_, line) => Print(line.Data));
        players.ForEach(player => player.BeginOutputReadLine());
        players.ForEach(player => player.WaitForExit());

        foreach (var (fault, count) in Faults.Where(fault => fault.Value > 1))
            Console.WriteLine($"{count} times {fault}");
        Console.WriteLine($"{Faults.Count} faults in {seconds / 3600:0.0} hours of game time with {Generals.Count} generals");
        Console.WriteLine($"{Megabytes.Take(Megabytes.Count / 2).DefaultIfEmpty().Average():0} MB in use after the first half of the games, {Megabytes.Skip(Megabytes.Count / 2).Average():0} after the second");
    }

    /// <summary>One game after another, until the time is up.</summary>
    public static void Play(double minutes, int first)
    {
        var end = DateTime.Now.AddMinutes(minutes);
        for (var seed = first; DateTime.Now < end; seed += Games)
            new RandomPlayer(seed).Play(end);
    }

    private static void Print(string? line)
    {
        if (line is null)
            return;
        lock (Faults)
        {
            var parts = line.Split('\t');
            if (parts[0] == Played)
            {
                seconds += double.Parse(parts[1]);
                Megabytes.Add(int.Parse(parts[2]));
                Generals.UnionWith(parts[3..]);
                return;
            }
            Faults[parts[0]] = Faults.GetValueOrDefault(parts[0]) + 1;
            if (Faults[parts[0]] == 1)
                Console.WriteLine(string.Join("\n    ", parts));
        }
    }
}
