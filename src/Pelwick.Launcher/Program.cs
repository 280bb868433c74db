using Pelwick.Launcher;
using Pelwick.Platform;

if (!DataFolder.TryClaim())
{
    Window.Tell("PelwickQuorvate", "游戏已经在运行。");
    return;
}
LogFile.Open();
using var window = new Window("PelwickQuorvate", 1920, 1080);
new Node("HotUpdateLauncher").Add<HotUpdateLauncher>();
window.Run();
