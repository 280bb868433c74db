/*
 * Walks a new player from the first start through the news and the settings to the save slots,
 * finding each button by its caption on one Stage.
 */
using Pelwick.Launcher;

namespace Pelwick.Tests.Shell;

public sealed class EntryPageTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose() => Loop.Reset();

    [Fact]
    public void ANewPlayerReadsTheNewsOnceAndLooksAround()
    {
        // Without this key the player counts as new, and the news opens.
        Preferences.Delete("LastAnnouncementVersion");
        HotGameEntry.Start();
        stage.Wait(1);
        Assert.True(stage.Shows($"公告 · {ReleaseBuildInfo.Version}"));

        stage.Click("关闭").Click("设置").Wait(1);
        Assert.Equal("Settings", Scenes.Active.Name);

        stage.Click("返回").Wait(1);
        Assert.True(stage.Shows($"试玩版 {ReleaseBuildInfo.Version} · 离线人机"));
        Assert.False(stage.Shows($"公告 · {ReleaseBuildInfo.Version}"));

        stage.Click("开始游戏").Wait(1);
        Assert.Equal("SaveSlots", Scenes.Active.Name);
    }
}
