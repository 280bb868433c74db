using System.Diagnostics;
using Pelwick.Launcher;
using Pelwick.Tests;

namespace Pelwick.Bench;

/// <summary>A new player on the way into the first battles, who never hesitates.</summary>
internal sealed class PageWalk(Window window)
{
    private readonly Stage stage = new();

    public void Run()
    {
        Preferences.SetString("LastAnnouncementVersion", ReleaseBuildInfo.Version);
        HotGameEntry.Start();
        Rest(1);

        Open("save slots", "startButton");
        Open("prologue", "slots[0]/enterButton");
        Rest(1.3f);
        Open("prologue after the battle", "skipButton");
        Rest(3.2f);
        stage.Type("阿明");
        Open("lobby", "continueButton");
        foreach (var page in (string[])["generals", "skins", "inventory", "shop", "recruitment", "profile", "settings"])
        {
            Open(page, $"{page}Button");
            Open("lobby again", "返回");
        }
        Open("mode select", "startButton");
        Open("general select", "modes[4]/selectButton");
        Open("mode select again", "Back");
        Open("ranked draft", "modes[0]/selectButton");
        stage.Click("candidates[0]/highlight/selectButton");
        Open("battle", "confirmButton");
    }

    private void Open(string page, string button)
    {
        stage.Point(button);
        Pointer.Down();
        Rest(0.1f);
        var start = Stopwatch.GetTimestamp();
        Pointer.Up();
        if (!GameplayScenes.IsBusy)
            throw new InvalidOperationException($"{button} leads nowhere.");
        do
            Frame();
        while (GameplayScenes.IsBusy || SceneLoadingOverlay.Instance.canvas.Enabled);
        Console.WriteLine(FormattableString.Invariant($"{page}: {Stopwatch.GetElapsedTime(start).TotalMilliseconds:0.0}"));
        Rest(0.3f);
    }

    private void Rest(float seconds)
    {
        for (var left = seconds; left > 0; left -= Stage.FrameSeconds)
            Frame();
    }

    /// <summary>No faster than a display shows them.</summary>
    private void Frame()
    {
        var start = Stopwatch.GetTimestamp();
        Loop.Tick(Stage.FrameSeconds);
        if (Painter.NeedsPaint)
            window.Paint();
        var left = Stage.FrameSeconds - Stopwatch.GetElapsedTime(start).TotalSeconds;
        if (left > 0)
            Thread.Sleep(TimeSpan.FromSeconds(left));
    }
}
