/*
 * Plays a fixed way through the game's pages by pointing and clicking, and prints how long each
 * page took and its longest frame. Run is the script, and its order matters: each button must be
 * on the page that the step before has left open. Open, Scroll and Rest all advance the game
 * through Frame, which ticks the loop, paints when needed and keeps to the pace of a display.
 * PagesGroup reads the printed lines from the parent process.
 */
using System.Diagnostics;
using Pelwick.Launcher;
using Pelwick.Tests;

namespace Pelwick.Bench;

/// <summary>A new player on the way into the first battles, who never hesitates.</summary>
internal sealed class PageWalk(Window window)
{
    private const int Turns = 30;

    private readonly Stage stage = new();

    public void Run()
    {
        Preferences.SetString("LastAnnouncementVersion", ReleaseBuildInfo.Version);
        HotGameEntry.Start();
        Rest(1);

        Open("save slots", "startButton");
        Open("prologue", "slots[0]/enter/enterButton");
        Rest(1.3f);
        Open("prologue after the battle", "skipButton");
        Rest(3.2f);
        stage.Type("阿明");
        Open("lobby", "continueButton");
        // Each name gives its button, such as generalsButton, and each round ends in the lobby,
        // where the next button is. PagesGroup gathers the repeated "lobby again" under one name.
        foreach (var page in (string[])["generals", "skins", "inventory", "shop", "recruitment", "profile", "settings"])
        {
            Open(page, $"{page}Button");
            Open("lobby again", "返回");
        }
        Open("mode select", "startButton");
        Open("general select", "modes[4]/selectButton");
        Open("mode select again", "返回\n玩法");
        Open("friend room", "modes[3]/selectButton");
        stage.Click("fillButton");
        Open("free choice of generals", "seats[1]/chooseButton", isOtherScene: false);
        Scroll("scrolling through all generals, 1 frame in 100", "scroll");
        stage.Click("返回\n房间");
        Open("lobby again", "返回");
        Open("mode select again", "startButton");
        Open("ranked draft", "modes[0]/selectButton");
        stage.Click("candidates[0]/highlight/selectButton");
        Open("battle", "confirmButton");
    }

    private void Open(string page, string button, bool isOtherScene = true)
    {
        stage.Point(button);
        Pointer.Down();
        Rest(0.1f);
        // The press and its 0.1 seconds lie before the clock starts, so only the time from the
        // release counts.
        var start = Stopwatch.GetTimestamp();
        Pointer.Up();
        // Checked before another frame runs: the release itself must have begun a change of scene,
        // or none when isOtherScene is false.
        if (GameplayScenes.IsBusy != isOtherScene)
            throw new InvalidOperationException($"{button} leads nowhere.");
        var longest = 0.0;
        // Runs at least one frame, even where no scene changes, and goes on until the loading
        // overlay has gone too.
        do
            longest = Math.Max(longest, Frame());
        while (GameplayScenes.IsBusy || SceneLoadingOverlay.Instance.canvas.Enabled);
        Report(page, Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        Report($"{page}, longest frame", longest);
        Rest(0.3f);
    }

    /// <summary>Down to the end and up again, with the wheel.</summary>
    private void Scroll(string what, string list)
    {
        stage.Point(list);
        var frames = new List<double>();
        for (var turn = 0; turn < 2 * Turns; turn++)
        {
            Pointer.Wheel(turn < Turns ? -1 : 1);
            for (var i = 0; i < 5; i++)
                frames.Add(Frame());
        }
        // Of 300 sorted frames this takes index 297, so the two slowest do not set the figure.
        Report(what, frames.Order().ElementAt(frames.Count * 99 / 100));
    }

    /// <summary>
    /// PagesGroup splits a line at ": " and skips it unless that gives two parts, so a name must
    /// not contain these characters.
    /// </summary>
    private static void Report(string what, double milliseconds)
        => Console.WriteLine(FormattableString.Invariant($"{what}: {milliseconds:0.0}"));

    private void Rest(float seconds)
    {
        // Counts game time by frames, so slow frames make the real pause longer.
        for (var left = seconds; left > 0; left -= Stage.FrameSeconds)
            Frame();
    }

    /// <summary>No faster than a display shows them. Tells how many milliseconds of that were work.</summary>
    private double Frame()
    {
        var start = Stopwatch.GetTimestamp();
        Loop.Tick(Stage.FrameSeconds);
        if (Painter.NeedsPaint)
            window.Paint();
        var work = Stopwatch.GetElapsedTime(start);
        // Sleeps only for what is left of the frame. The wait for a page includes this sleep, the
        // returned figure does not.
        if (work.TotalSeconds < Stage.FrameSeconds)
            Thread.Sleep(TimeSpan.FromSeconds(Stage.FrameSeconds) - work);
        return work.TotalMilliseconds;
    }
}
