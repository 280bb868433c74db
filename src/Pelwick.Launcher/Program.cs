using Pelwick.Launcher;
using Pelwick.Platform;

LogFile.Open();
using var window = new Window("PelwickQuorvate", 1920, 1080);
new Node("HotUpdateLauncher").Add<HotUpdateLauncher>();
window.Run();
