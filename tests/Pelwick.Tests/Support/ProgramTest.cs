using System.Diagnostics;
using SkiaSharp;

namespace Pelwick.Tests;

/// <summary>A test with the program itself, in a real window, with a real mouse.</summary>
public abstract class ProgramTest : IDisposable
{
    /// <summary>Only a program that hangs takes so long, however busy the machine is.</summary>
    protected static readonly TimeSpan Patience = TimeSpan.FromSeconds(60);

    protected static string Program => Path.Combine(AppContext.BaseDirectory, "Pelwick.Launcher");

    protected VirtualScreen Screen { get; private set; } = new();

    protected Process Game { get; set; } = null!;

    public virtual void Dispose()
    {
        if (Game is not null)
            End();
        Screen.Dispose();
    }

    /// <summary>Takes another screen than the usual one of 1920 × 1080.</summary>
    protected void UseScreen(int width, int height)
    {
        Screen.Dispose();
        Screen = new(width, height);
    }

    protected void Start() => Game = Screen.Start(Program);

    protected void End()
    {
        Game.Kill();
        Game.WaitForExit();
        Game.Dispose();
        Game = null!;
    }

    protected void Click(int x, int y) => Screen.Do($"mousemove {x} {y} click 1");

    /// <summary>Waits until a page stands. Until then it takes no clicks.</summary>
    protected void AwaitPage(string scene) => Await($"SCENE_TAKES_CLICKS: {scene}");

    /// <summary>They lie over the first page that a new player sees.</summary>
    protected void CloseNews()
    {
        AwaitPage("MainMenu");
        SeeNews();
        Screen.Do("key Escape");
    }

    protected void SeeNews() => See("the news", 510, 560, color => color is { Red: > 200, Green: > 200, Blue: > 150 });

    /// <summary>Waits until the pixel has the colour of what should stand there.</summary>
    protected void See(string what, int x, int y, Predicate<SKColor> hasColor)
    {
        var seen = SpinWait.SpinUntil(() =>
        {
            using var picture = Screen.Picture();
            return hasColor(picture.GetPixel(x, y));
        }, Patience);
        if (seen)
            return;
        Game.Kill();
        Assert.Fail($"Nothing at {x}, {y} looks like {what}:\n{Game.StandardOutput.ReadToEnd()}");
    }

    protected void Await(string line)
    {
        var lines = new List<string>();
        while (Game.StandardOutput.ReadLineAsync().WaitAsync(Patience).Result is { } next)
        {
            if (next.Contains(line))
                return;
            lines.Add(next);
        }
        Assert.Fail($"The game ended without the line \"{line}\":\n{string.Join('\n', lines)}");
    }
}
