using Pelwick.Tests;

namespace Pelwick.Bench;

/// <summary>How smoothly battles run on the screen, how soon they answer, and whether they leave anything behind.</summary>
public class HudGroup : BenchGroup
{
    public override void Run()
    {
        using var screen = new VirtualScreen();
        using var window = screen.Start(Environment.ProcessPath!, "--in-window", "hud");
        while (window.StandardOutput.ReadLine() is { } line)
            Console.WriteLine(line);
        window.WaitForExit();
        if (window.ExitCode != 0)
            throw new InvalidOperationException("The battles came to an end too soon.");
    }
}
