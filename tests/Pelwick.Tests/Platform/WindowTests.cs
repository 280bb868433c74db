using System.Diagnostics;

namespace Pelwick.Tests;

/// <summary>The program itself, in a real window, with a real mouse.</summary>
public sealed class WindowTests : ProgramTest
{
    /// <summary>With a graphics card, or what passes for one, and where OpenGL is installed but refuses to work.</summary>
    [Theory]
    [InlineData("force_gl_renderer", "Some graphics card")]
    [InlineData("LIBGL_ALWAYS_INDIRECT", "1")]
    public void ClicksMeetWhatTheWindowShowsAtAnySize(string setting, string value)
    {
        Screen.Setting = (setting, value);
        Start();
        CloseNews();

        // Back at its old size before the game has heard of the other one.
        Signal("STOP");
        Screen.Do("search --name PelwickQuorvate windowsize --sync 1280 720 windowsize --sync 1920 1080");
        Signal("CONT");
        ClickStart(610, 724);
        AwaitPage("SaveSlots");
        See("the way back", 72, 30, color => color is { Red: > 150, Green: > 150, Blue: > 150 });
        Click(70, 50);
        AwaitPage("MainMenu");

        // Narrower than a page, which then keeps its shape in the middle.
        Screen.Do("search --name PelwickQuorvate windowsize 1024 768");
        ClickStart(610 * 1024 / 1920, 96 + 724 * 1024 / 1920);
        AwaitPage("SaveSlots");

        // The system asks like this when it shuts down; the game then saves and ends by itself.
        Signal("TERM");
        Assert.True(Game.WaitForExit(Patience) && Game.ExitCode == 0);
        Assert.EndsWith("The game was closed.\n", Logged);
    }

    [Fact]
    public void TheLogTellsWhyNoWindowOpens()
    {
        Screen.Setting = ("DISPLAY", ":none");
        Game = Screen.Start("sh", "-c", $"exec '{Program}' 2>&1");

        Assert.True(Game.WaitForExit(Patience) && Game.ExitCode == 1);
        Assert.Contains("Cannot start the video system: ", Logged);
    }

    /// <summary>On a dense screen, where everything would be too small to read.</summary>
    [Fact]
    public void TheWindowGrowsWithTheSystemsScale()
    {
        UseScreen(3840, 2160);
        Screen.Setting = ("GDK_SCALE", "2");
        Start();
        AwaitPage("MainMenu");
        See("the news at twice their size", 1040, 1060, color => color is { Red: > 200, Green: > 200, Blue: > 150 });
    }

    /// <summary>Otherwise one click on "restore" puts parts of it where no mouse reaches them. Nobody maximises it here, so the
    /// size to which it returns shows at once.</summary>
    [Fact]
    public void AWindowThatDoesNotFitReturnsToASizeThatDoes()
    {
        UseScreen(1280, 720);
        Start();
        AwaitPage("MainMenu");
        See("the news in a window of 1024 × 576", 405, 429, color => color is { Red: > 200, Green: > 200, Blue: > 150 });
    }

    /// <summary>The volume would follow the bare pointer, and the next click be lost.</summary>
    [Fact]
    public void APressEndsWhenTheWindowIsHidden()
    {
        Start();
        CloseNews();
        Click(360, 858);
        See("a golden switch", 1130, 639, color => color is { Red: > 200, Blue: < 120 });

        Screen.Do("mousemove 1040 186 mousedown 1");
        Screen.Do("search --name PelwickQuorvate windowunmap --sync");
        Screen.Do("mouseup 1");
        Screen.Do("search --name PelwickQuorvate windowmap --sync");
        Click(600, 639);
        See("a grey switch", 1130, 639, color => color is { Red: > 90 and < 160, Blue: > 110 });
    }

    /// <summary>Whoever looks elsewhere while the computers play and then clicks a card means the card.</summary>
    [Fact]
    public void TheClickThatBringsTheWindowToTheFrontCounts()
    {
        Start();
        CloseNews();
        Screen.Do("windowfocus 0");
        Screen.Do("mousemove 610 724 search --name PelwickQuorvate windowfocus click 1");
        AwaitPage("SaveSlots");
    }

    [Fact]
    public void EscapeHeldDownLeavesTheNextWindowOpen()
    {
        Start();
        CloseNews();
        // The button brings the news back.
        Screen.Do("keydown Escape sleep 1 mousemove 180 858 click 1 sleep 1");
        SeeNews();
    }

    private string Logged => File.ReadAllText(Path.Combine(Screen.Data, "pelwick.log"));

    private void Signal(string name) => Process.Start("sh", ["-c", $"kill -{name} {Game.Id}"]).WaitForExit();

    private void ClickStart(int x, int y)
    {
        See("the orange button", x, y, color => color is { Red: > 200, Green: > 60 and < 170, Blue: < 90 });
        Click(x, y);
    }
}
