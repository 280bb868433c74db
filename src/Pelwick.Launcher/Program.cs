/*
 * Opens the game's window if the data folder can be claimed, else a smaller one that only says the
 * game is running. Both go through Run, which calls enter once the window exists and returns the
 * exit code: 0 after closing, 1 without a window.
 */
using System.Runtime.InteropServices;
using Pelwick.Launcher;

SystemLibraries.Complete();
BootUpdateView.ReadAhead();
if (DataFolder.TryClaim())
{
    LogFile.Open();
    Log.Info($"{DateTime.Now:yyyy-MM-dd}, version {ReleaseBuildInfo.UpdateVersion}, {RuntimeInformation.OSDescription} {RuntimeInformation.OSArchitecture}");
    Screen.FullScreen = Window.WasFullScreen;
    return Run(1920, 1080, () => new Node("HotUpdateLauncher").Add<HotUpdateLauncher>());
}
// In a window of its own: the system's message boxes often have no Chinese.
return Run(960, 540, () => BootUpdateView.Create()?.Present(visible: true, "游戏已经在运行。"));

static int Run(int width, int height, Action enter)
{
    Window window;
    // Only the constructor is tried, so an InvalidOperationException from the running game is not
    // reported as a missing window.
    try
    {
        window = new("PelwickQuorvate", width, height);
    }
    catch (InvalidOperationException error)
    {
        Console.Error.WriteLine(error.Message);
        LogFile.Note(error.Message);
        MessageBox.Show($"游戏无法打开窗口。请重新启动电脑，或更新显卡驱动，然后再试一次。\n\n{error.Message}");
        return 1;
    }
    using (window)
    {
        enter();
        if (Assets.Load<Picture>("Pieces/window-icon") is { } icon)
            window.SetIcon(icon);
        window.Run();
    }
    Log.Info("The game was closed.");
    return 0;
}
