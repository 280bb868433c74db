using System.Globalization;
using Pelwick.Tests;

namespace Pelwick.Bench;

/// <summary>How long a player waits for each page, from letting go of the mouse to the whole picture. Every page is
/// opened for the first time, by a new player in a new process.</summary>
public class PagesGroup : BenchGroup
{
    private const int Players = 3;

    public override void Run()
    {
        var waits = new OrderedDictionary<string, List<double>>();
        for (var player = 0; player < Players; player++)
        {
            using var screen = new VirtualScreen();
            using var window = screen.Start(Environment.ProcessPath!, "--in-window", "pages");
            while (window.StandardOutput.ReadLine() is { } line)
            {
                if (line.Split(": ") is not [var page, var wait] || !double.TryParse(wait, CultureInfo.InvariantCulture, out var milliseconds))
                    continue;
                waits.TryAdd(page, []);
                waits[page].Add(milliseconds);
            }
            window.WaitForExit();
            if (window.ExitCode != 0)
                throw new InvalidOperationException("The way through the pages came to an end too soon.");
        }
        foreach (var (page, all) in waits)
            Report($"{page}, ms", $"{all.Order().ElementAt(all.Count / 2):0}");
        Report("longest, ms", $"{waits.Values.Max(all => all.Order().ElementAt(all.Count / 2)):0}");
    }
}
