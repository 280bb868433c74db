/*
 * Checks how the game finds, offers and downloads a new version of itself, and which versions,
 * packages and notes it accepts. Publish lays a random package and its manifest on the local
 * release server; the tests then start the game in this process, click its buttons and read what
 * the stage shows. PhoneBridge.UpdateFolder and ReleaseHost.Address are static, so Dispose must
 * reset them, the latter through Installation. The remaining tests call the rules directly.
 */
using System.Security.Cryptography;
using Pelwick.Launcher;

namespace Pelwick.Tests.Update;

public sealed class AppUpdateTests : IDisposable
{
    private readonly Installation game = new();
    private readonly DirectoryInfo phone = Directory.CreateTempSubdirectory("pelwick-phone-");
    /// <summary>
    /// One byte above 1 MiB, so the offer rounds up to 2 MB while the progress shows 1.0 MB. The
    /// server sends it in 17 parts, the last of a single byte.
    /// </summary>
    private readonly byte[] package = RandomNumberGenerator.GetBytes((1 << 20) + 1);

    public void Dispose()
    {
        PhoneBridge.UpdateFolder = () => throw new PlatformNotSupportedException();
        phone.Delete(recursive: true);
        game.Dispose();
    }

    [Fact]
    public void ANewerVersionIsOfferedAndDownloaded()
    {
        Publish("9.1", "<b>新的一切</b>");
        game.Start();

        game.Stage.Click("检查更新");
        Assert.True(game.Until(() => game.Stage.Shows("发现更新 9.1")));
        Assert.True(game.Stage.Shows("<b>新的一切</b>\n\n下载约 2 MB。建议使用 Wi-Fi。\n下载后关闭游戏，自动替换文件并重新启动。"));
        // A computer has no folder from which the system installs updates.
        game.Stage.Click("下载更新");
        Assert.True(game.Stage.Shows("无法保存更新"));
        game.Stage.Click("稍后");

        PhoneBridge.UpdateFolder = () => phone.FullName;
        game.Stage.Click("检查更新");
        Assert.True(game.Until(() => game.Stage.Shows("发现更新 9.1")));
        game.Stage.Click("下载更新");
        Assert.True(game.Until(() => game.Stage.Shows("更新已准备好")));
        Assert.Equal(package, File.ReadAllBytes(Path.Combine(phone.FullName, "updates/update.zip")));
        game.Stage.Click("安装更新");
        Assert.True(game.Stage.Shows("无法启动安装"));
    }

    [Fact]
    public void ACancelledCheckOrDownloadShowsNothingMore()
    {
        Publish("9.1", null);
        game.Server.Delay = TimeSpan.FromMilliseconds(100);
        PhoneBridge.UpdateFolder = () => phone.FullName;
        game.Start();

        // The manifest is held back for 100 ms, so the cancel comes first. After 300 ms the answer
        // should be in, and the frames that follow would show a late offer.
        game.Stage.Click("检查更新").Click("取消");
        Thread.Sleep(300);
        game.Stage.Wait(0.5f);
        Assert.False(game.Stage.Shows("发现更新"));

        // The button works again once the last check has ended.
        Assert.True(game.Until(() =>
        {
            game.Stage.Click("检查更新");
            return HotUpdateLauncher.OpenNews.Exists();
        }));
        Assert.True(game.Until(() => game.Stage.Shows("发现更新")));
        game.Stage.Click("下载更新");
        // 17 parts at 100 ms each take at least 1.7 seconds, which leaves time to cancel in the
        // middle.
        Assert.True(game.Until(() => game.Stage.Shows("/ 1.0 MB")));
        game.Stage.Click("取消").Wait(0.1f);
        Assert.True(game.Until(() => phone.GetFiles("*", SearchOption.AllDirectories).Length == 0));
        Assert.False(game.Stage.Shows("更新未完成"));
    }

    /// <summary>
    /// With null nothing is published and the server answers 404; with "" a manifest arrives that
    /// names no version.
    /// </summary>
    [Theory]
    [InlineData(null, "暂时无法检查更新")]
    [InlineData("", "更新信息暂不可用")]
    [InlineData(ReleaseBuildInfo.Version + ".1", "已是最新版本")]
    public void ThePlayerLearnsWhyThereIsNothingNew(string? version, string title)
    {
        if (version is not null)
            Publish(version, null);
        game.Start();

        game.Stage.Click("检查更新");

        Assert.True(game.Until(() => game.Stage.Shows(title)));
    }

    [Fact]
    public void NewContentIsAnnouncedWhereTheProgramIsNew()
    {
        Publish(ReleaseBuildInfo.UpdateVersion, null);
        game.Start();
        // Revision 2 must come after the background check, which could otherwise find it and make
        // its own offer.
        game.Until("HOT_BACKGROUND_CHECK_DONE");
        game.Server.Publish(2, "新的花瓣", Installation.Code, ("Pieces/petal.svg", Installation.Picture(20)));

        game.Stage.Click("检查更新");

        Assert.True(game.Until(() => game.Stage.Shows("新的花瓣\n\n关闭并重新启动游戏，即可下载内容更新，无需重新安装。")));
    }

    [Theory]
    [InlineData("0.1.6", "0.1.5.22", true)]
    [InlineData("0.1.5.23", "0.1.5.22", true)]
    [InlineData("0.1.5.22", "0.1.5.22", false)]
    [InlineData("1.0", "0.1.5.22", true)]
    [InlineData("0.1", "0.1.0", false)]
    [InlineData("1", "0.1.0", false)]
    [InlineData("2.x", "0.1.0", false)]
    public void VersionsAreComparedNumberByNumber(string candidate, string current, bool newer)
        => Assert.Equal(newer, GameUpdateService.IsNewer(candidate, current));

    /// <summary>
    /// A package may have 1 byte to 1 GiB, and its address must match the release host in scheme,
    /// port and host, without a user name. PadRight makes 64 hex digits of "", but of "x" a hash of
    /// the right length with a wrong first character.
    /// </summary>
    [Theory]
    [InlineData("https://releases.example/someone/", "", 1 << 30, true)]
    [InlineData("https://releases.example/someone/", "", (1 << 30) + 1, false)]
    [InlineData("https://releases.example/someone/", "", 0, false)]
    [InlineData("http://releases.example/someone/", "", 1, false)]
    [InlineData("https://releases.example:444/someone/", "", 1, false)]
    [InlineData("https://me@releases.example/someone/", "", 1, false)]
    [InlineData("https://other.example/someone/", "", 1, false)]
    [InlineData("https://releases.example/someone/", "x", 1, false)]
    public void APackageComesFromTheReleaseHostOnly(string host, string hash, long size, bool valid)
    {
        ReleaseHost.Address = new("https://releases.example/someone/");
        Assert.Equal(valid, GameUpdateService.ValidPackage(new()
        {
            url = host + "pelwick-game-download/releases/download/0.1.6/game.zip",
            sha256 = hash.PadRight(64, 'a'),
            size = size,
        }));
    }

    /// <summary>
    /// The ellipsis comes on top of the limit: 341 characters become 340 and the ellipsis.
    /// </summary>
    [Theory]
    [InlineData(340, false)]
    [InlineData(341, true)]
    public void LongNotesAreCut(int length, bool cut)
        => Assert.Equal(new string('新', Math.Min(length, 340)) + (cut ? "…" : ""), ReleaseNotes.Short(new('新', length), ""));

    /// <summary>
    /// The package lies under 0.1.6 whatever version is offered. Hash and size come from the real
    /// bytes, so that the finished download matches its manifest.
    /// </summary>
    private void Publish(string version, string? notes)
    {
        File.WriteAllBytes(game.Server.Offer("download/0.1.6/game.zip"), package);
        File.WriteAllText(game.Server.Offer("latest/download/update.json"), ProfileJson.ToJson(new GameUpdateService.Manifest
        {
            version = version,
            notes = notes,
            windows = new()
            {
                url = game.Server.Address + "pelwick-game-download/releases/download/0.1.6/game.zip",
                sha256 = Convert.ToHexString(SHA256.HashData(package)),
                size = package.Length,
            },
        }));
    }
}
