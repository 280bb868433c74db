using System.Diagnostics;
using SkiaSharp;

namespace Pelwick.Tests;

/// <summary>The program itself, in a real window, with a real mouse.</summary>
public sealed class WindowTests : IDisposable
{
    private readonly VirtualScreen screen = new();
    private Process game = null!;

    public void Dispose()
    {
        game.Kill();
        game.WaitForExit();
        game.Dispose();
        screen.Dispose();
    }

    [Theory]
    [InlineData(null)]
    [InlineData("Some graphics card")]
    public void ClicksMeetWhatTheWindowShowsAtAnySize(string? card)
    {
        screen.GraphicsCard = card;
        game = screen.Start(Path.Combine(AppContext.BaseDirectory, "Pelwick.Launcher"));
        Await("SCENE_UI_READY: MainMenu");
        See("the news", 510, 560, color => color is { Red: > 200, Green: > 200, Blue: > 150 });
        Click(1295, 682);

        ClickStart(610, 724);
        Await("SCENE_UI_READY: SaveSlots");
        See("the way back", 72, 30, color => color is { Red: > 150, Green: > 150, Blue: > 150 });
        Click(70, 50);
        Await("SCENE_UI_READY: MainMenu");

        // Narrower than a page, which then keeps its shape between two dark bars.
        screen.Do("search --name PelwickQuorvate windowsize 1024 768");
        ClickStart(610 * 1024 / 1920, 96 + 724 * 1024 / 1920);
        Await("SCENE_UI_READY: SaveSlots");

        // The system asks like this when it shuts down; the game then saves and ends by itself.
        Process.Start("sh", ["-c", $"kill {game.Id}"]).WaitForExit();
        Assert.True(game.WaitForExit(5000) && game.ExitCode == 0);
    }

    private void ClickStart(int x, int y)
    {
        See("the orange button", x, y, color => color is { Red: > 200, Green: > 60 and < 170, Blue: < 90 });
        Click(x, y);
    }

    /// <summary>A change of pages takes no clicks until its last frame, which no hand could beat.</summary>
    private void Click(int x, int y)
    {
        Thread.Sleep(200);
        screen.Do($"mousemove {x} {y} click 1");
    }

    /// <summary>Waits until the pixel has the colour of what should stand there.</summary>
    private void See(string what, int x, int y, Predicate<SKColor> hasColor)
    {
        var seen = SpinWait.SpinUntil(() =>
        {
            using var picture = screen.Picture();
            return hasColor(picture.GetPixel(x, y));
        }, TimeSpan.FromSeconds(10));
        Assert.True(seen, $"Nothing at {x}, {y} looks like {what}.");
    }

    private void Await(string line)
    {
        var lines = new List<string>();
        while (game.StandardOutput.ReadLineAsync().WaitAsync(TimeSpan.FromSeconds(20)).Result is { } next)
        {
            if (next.Contains(line))
                return;
            lines.Add(next);
        }
        Assert.Fail($"The game ended without the line \"{line}\":\n{string.Join('\n', lines)}");
    }
}
