/*
 * Checks the download of new content in the background: the offer, the files that are fetched, the
 * start after it, and failures on the way. The constructor publishes revision 2 on the local
 * server before each test, while the game begins at revision 1. The tests then change the cache,
 * the published files or the pace of the server, start the game through Installation and step its
 * frames until a text or a log line appears.
 */
using Pelwick.Launcher;

namespace Pelwick.Tests.Update;

public sealed class BackgroundUpdateTests : IDisposable
{
    private const string Notes = "新的花瓣，0.1.4 / 0.1.5 MB";
    private const string Offer = $"发现内容更新\n{Notes}\n下载后重新打开游戏生效，无需重新安装。";

    private readonly Installation game = new();

    public BackgroundUpdateTests() => game.Server.Publish(2, Notes, Installation.Code, ("Pieces/petal.svg", Installation.Picture(20)));

    public void Dispose() => game.Dispose();

    [Fact]
    public void OnlyWhatIsMissingIsDownloadedAndRunsFromTheNextStart()
    {
        // Code and catalog lie in the cache before the start, just as they were published, so only
        // content-2.zip is missing and may be requested besides the manifest.
        var directory = Path.Combine(HotUpdateLauncher.Root, "revision-2");
        Directory.CreateDirectory(directory);
        File.Copy(game.Server.File("gameplay-2.dll.bytes"), Path.Combine(directory, "gameplay-2.dll.bytes"));
        File.Copy(game.Server.File("catalog-2.json"), Path.Combine(directory, "catalog-2.json"));

        Assert.True(game.Start() && game.Until(() => game.Stage.Shows(Offer)), string.Join("\n", game.Logged) + string.Join("\n", game.Stage.Texts));
        Assert.Null(Scenes.Find<DownloadBar>(includeInactive: false));
        game.Stage.Click("下载更新");

        Assert.True(game.Until(() => game.Stage.Shows("正在下载更新资源")));
        Assert.NotNull(Scenes.Find<DownloadBar>(includeInactive: false));
        Assert.True(game.Until("HOT_BACKGROUND_UPDATE_STAGED: 2"));
        Assert.Equal(["hot-update-StandaloneWindows64.json", "content-2.zip"], game.Server.Requests);
        Assert.Empty(Directory.GetFiles(directory, "*.part"));
        Assert.True(game.Stage.Shows("更新下载完成，关闭游戏后重新打开即可生效。"));
        game.Stage.Click("关闭游戏");
        Assert.True(Loop.QuitRequested);

        // The second start in the same process stands for reopening the game; only after it is the
        // staged revision expected to be the current one.
        Assert.True(game.Start() && game.Until("HOT_BACKGROUND_CHECK_DONE"));
        Assert.Equal(2, HotUpdateLauncher.CurrentRevision);
    }

    [Theory]
    [InlineData("wrong hash")]
    [InlineData("too long")]
    [InlineData("missing")]
    [InlineData("no room")]
    [InlineData("no content in it")]
    public void AFailureLeavesTheGameAsItWas(string trouble)
    {
        var bundle = game.Server.File("content-2.zip");
        switch (trouble)
        {
            case "wrong hash":
                // Zeros of the same length: the size still fits, so the hash has to give the
                // change away.
                File.WriteAllBytes(bundle, new byte[new FileInfo(bundle).Length]);
                break;
            case "too long":
                File.AppendAllText(bundle, "more");
                break;
            case "missing":
                File.Delete(bundle);
                break;
            case "no room":
                // An empty file takes the name of the revision's directory, so the directory
                // cannot be created.
                File.WriteAllText(Path.Combine(HotUpdateLauncher.Root, "revision-2"), "");
                break;
            default:
                Directory.CreateDirectory(Path.Combine(HotUpdateLauncher.Root, "revision-2"));
                File.WriteAllText(Path.Combine(HotUpdateLauncher.Root, "revision-2", "content"), "");
                break;
        }
        Assert.True(game.Start() && game.Until(() => game.Stage.Shows(Offer)), string.Join("\n", game.Logged) + string.Join("\n", game.Stage.Texts));

        game.Stage.Click("下载更新");

        Assert.True(game.Until(() => game.Stage.Shows("更新未完成，继续使用现有内容。")));
        // Without this file no downloaded revision is chosen for the next start.
        Assert.False(File.Exists(HotUpdateLauncher.Active));
        game.Stage.Wait(1.1f).Click("设置").Wait(1);
        Assert.Equal("Settings", Scenes.Active.Name);
    }

    [Fact]
    public void TheOfferWaitsForTheMainMenuAndTheNewsAndCanBeDeclined()
    {
        game.Server.Delay = TimeSpan.FromMilliseconds(300);
        Assert.True(game.Start());
        game.Stage.Click("设置").Wait(1);
        // The answer is held back for 300 ms, so it comes in while the settings are open, where no
        // offer may appear.
        Thread.Sleep(500);
        game.Stage.Wait(0.5f);
        Assert.False(game.Stage.Shows("发现内容更新"));

        // Installation has marked the news as read; without that mark the news opens on the return
        // to the menu, and the offer has to wait for it.
        Preferences.Delete("LastAnnouncementVersion");
        game.Stage.Click("返回").Wait(1);
        Assert.True(game.Stage.Shows($"公告 · {ReleaseBuildInfo.Version}"));
        Assert.False(game.Stage.Shows("发现内容更新"));

        game.Stage.Click("关闭");
        Assert.True(game.Until(() => game.Stage.Shows(Offer)));
        game.Stage.Press(Key.Escape).Wait(0.1f).Click("开始游戏").Wait(1);
        Assert.Equal("SaveSlots", Scenes.Active.Name);
    }
}
