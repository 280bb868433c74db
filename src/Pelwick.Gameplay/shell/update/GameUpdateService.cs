/*
 * Leads the player from a check to an installed update, with one dialog as its only window.
 * CheckManually runs Check, which reads the published manifest and may call Offer; the dialog's
 * main button then leads on to StartDownload, Download and, once the file is verified, Install.
 * The flag busy keeps a second check or download from starting, and cancelled tells a running one
 * to end without another message. Release notes use the same dialog and are remembered per version
 * in the preferences.
 */
namespace Pelwick.Gameplay;

/// <summary>Tells the player what is new in this version, looks for a newer one when asked to, and brings it.</summary>
public class GameUpdateService : Component
{
    private const string LastAnnouncementKey = "LastAnnouncementVersion";

    internal const string CurrentReleaseNotes =
        "卖瓜可向有瓜角色给瓜，每个出牌阶段限一次\n" +
        "丑橘的化作沥青受到伤害后摸一张牌；冰霜行者失去技能时摸一张牌\n" +
        "Veviravuzu新增全屏演出，铃澄护祥暗选不显示目标箭头\n" +
        "完善武将人机策略，补充Cumbrelt配音，启用新版标题logo";

    private const int LongestManifest = 65536;
    /// <summary>
    /// 1 GiB, or 1073741824 bytes.
    /// </summary>
    private const long LargestPackage = 1 << 30;
    private const long Megabyte = 1 << 20;

    /// <summary>How long a server may take, in seconds.</summary>
    private const float ManifestPatience = 15;
    /// <summary>
    /// 30000 seconds are 8 hours and 20 minutes, enough for a large package on a slow line.
    /// </summary>
    private const float PackagePatience = 30000;

    private static GameUpdateService? instance;

    private AuthoredUpdateDialog? dialog;
    private Download? activeRequest;
    private Manifest? available;
    private string? downloaded;
    private bool busy;
    private bool cancelled;

    public static GameUpdateService Instance
    {
        get
        {
            // Exists is asked, not only null, so that a destroyed service is replaced by a new
            // one.
            if (instance.Exists())
                return instance;
            var node = new Node(nameof(GameUpdateService));
            node.Keep();
            return instance = node.Add<GameUpdateService>();
        }
    }

    private static bool InMenu => Scenes.Active.Name == GameSession.MainMenuScene;

    private Package? CurrentPackage => ReleaseViewport.MobilePlatform ? available?.android : available?.windows;

    /// <summary>A published version of the program.</summary>
    public sealed class Manifest
    {
        public string? version;
        public string? displayVersion;
        public int build;
        public string? notes;
        public Package? windows;
        public Package? android;
    }

    public sealed class Package
    {
        /// <summary>
        /// These fields come from the manifest and may be missing or wrong; ValidPackage must pass
        /// before they are used. The size is in bytes.
        /// </summary>
        public string? url;
        public string? sha256;
        public long size;
    }

    /// <summary>Nothing is looked for before the player asks.</summary>
    public static void OnMainMenu()
    {
    }

    public static void CheckManually()
    {
        if (!Instance.busy)
            Instance.Run(Instance.Check());
    }

    public static void ShowReleaseNotesIfNew()
    {
        // Any difference counts, not only a higher number, so going back to an older version shows
        // its notes too.
        if (Preferences.GetString(LastAnnouncementKey) != ReleaseBuildInfo.Version)
            ShowReleaseNotes();
    }

    public static void ShowReleaseNotes()
    {
        Instance.Show($"公告 · {ReleaseBuildInfo.Version}", ContentProfile.Scrub(CurrentReleaseNotes));
        // Noted only after the window has been filled: if Show throws, the notes come again next
        // time.
        Preferences.SetString(LastAnnouncementKey, ReleaseBuildInfo.Version);
        Preferences.Save();
    }

    /// <summary>
    /// Compares number by number, so 1.10.0 is newer than 1.9.0. A missing part counts as lower
    /// than zero, which makes 1.2.0 newer than 1.2. Text that is no version, on either side, gives
    /// false.
    /// </summary>
    public static bool IsNewer(string? candidate, string? current)
        => Version.TryParse(candidate, out var published) && Version.TryParse(current, out var own) && published > own;

    /// <summary>
    /// Requires a size from 1 byte to 1 GiB, a hash of 64 hex digits and an address that begins
    /// with the host's download prefix and passes ReleaseHost.Holds. Without a known prefix no
    /// package is valid.
    /// </summary>
    public static bool ValidPackage(Package? package)
        => package is { size: > 0 and <= LargestPackage, sha256: { Length: 64 } sha256, url: { } url } && sha256.All(char.IsAsciiHexDigit)
            && ReleaseHost.Find("download/") is { } prefix && url.StartsWith(prefix, StringComparison.Ordinal) && ReleaseHost.Holds(url);

    public static bool VerifyFile(string path, Package package)
        => HotUpdateLauncher.Verify(path, new() { sha256 = package.sha256, size = package.size });

    private IEnumerator Check()
    {
        string? json = null;
        HotUpdateLauncher.Manifest? content = null;
        (busy, cancelled) = (true, false);
        try
        {
            Show("检查更新", "正在连接发布服务器…");
            if (ReleaseHost.Find("latest/download/update.json") is { } address)
                yield return activeRequest = new(address, ManifestPatience, HotUpdateLauncher.LargestManifest);
            // Without an address no request was made; activeRequest is then null, json too, and
            // the player is told that the check is not possible.
            json = activeRequest?.Text;
            available = ProfileJson.ReadOrNone<Manifest>(json);
            // Content is asked about only when the program itself is up to date, since a newer
            // program is offered first.
            if (!cancelled && HasNoNewerVersion && !HotUpdateLauncher.UsesBuiltinGameplay)
            {
                yield return activeRequest = HotUpdateLauncher.AskForManifest();
                content = HotUpdateLauncher.NewerManifest(activeRequest);
            }
        }
        finally
        {
            (busy, activeRequest) = (false, null);
        }

        // Cancel has closed the window already; another Show would open it again.
        if (cancelled)
            yield break;
        // The order of the cases matters: Offer may rely on the manifest and its package because
        // IsComplete has been asked before.
        if (!InMenu)
            Close();
        else if (json is null or { Length: > LongestManifest })
            ShowWithPage("暂时无法检查更新", "网络连接不可用，或新版尚未发布。你仍可正常离线游戏，也可稍后重试。");
        else if (!IsComplete)
            ShowWithPage("更新信息暂不可用", "发布文件不完整，请稍后再试。");
        else if (!HasNoNewerVersion)
            Offer(available!, CurrentPackage!);
        else if (HotUpdateLauncher.UsesBuiltinGameplay)
            Show("已是最新版本", $"当前版本：{ReleaseBuildInfo.Version} · 构建 {ReleaseBuildInfo.Build}");
        else if (content is not null)
            Show("发现内容更新", $"{ReleaseNotes.Short(content.notes, "游戏内容优化")}\n\n关闭并重新启动游戏，即可下载内容更新，无需重新安装。", "关闭游戏", Loop.Quit);
        else
            Show("已是最新版本", $"当前版本：{ReleaseBuildInfo.Version} · 内容 {HotUpdateLauncher.CurrentRevision}");
    }

    private bool IsComplete => Version.TryParse(available?.version, out _) && ValidPackage(CurrentPackage);

    /// <summary>
    /// Also false for an incomplete manifest, so its negation means "newer" only after IsComplete
    /// has been checked.
    /// </summary>
    private bool HasNoNewerVersion => IsComplete && !IsNewer(available!.version, ReleaseBuildInfo.UpdateVersion);

    private void Offer(Manifest version, Package package)
    {
        // Rounds up to whole megabytes: 10485760 bytes give 10, one byte more gives 11.
        var size = (package.size + Megabyte - 1) / Megabyte;
        var howto = ReleaseViewport.MobilePlatform ? "无需卸载，下载后由系统确认覆盖安装。" : "下载后关闭游戏，自动替换文件并重新启动。";
        Show($"发现更新 {version.displayVersion ?? version.version}",
            $"{ReleaseNotes.Short(version.notes, "游戏体验优化")}\n\n下载约 {size} MB。建议使用 Wi-Fi。\n{howto}", "下载更新", StartDownload);
    }

    private void StartDownload()
    {
        // Checked anew because a button calls this later, also as the retry after a failed
        // download.
        if (!busy && available is not null && CurrentPackage is { } package && ValidPackage(package))
            Run(Download(package));
    }

    private IEnumerator Download(Package package)
    {
        if (ChooseFile() is not { } file)
        {
            ShowWithPage("无法保存更新", "请检查可用存储空间，或从下载页获取安装包。");
            yield break;
        }

        var intact = false;
        (busy, cancelled) = (true, false);
        try
        {
            Show($"正在下载 {available!.version}", "准备下载…");
            var request = activeRequest = new(package.url!, PackagePatience, package.size, file);
            // Polled frame by frame instead of yielding the request, so that the progress can be
            // shown.
            while (!request.IsDone)
            {
                var progress = new DownloadProgress(request.Received, package.size);
                // Cancel may have closed the window while this loop still runs, so it may be gone.
                dialog.OrNone()?.Say($"已下载 {progress}\n下载完成后将验证安装包。", progress);
                yield return null;
            }
            if (request.Result == DownloadResult.Success)
            {
                dialog.OrNone()?.Say("下载完成，正在验证安装包…");
                var check = new Work<bool>(() => VerifyFile(file, package));
                yield return check;
                // Stays false after an abort, a failed download or a mismatch in size or hash; all
                // but a cancelled one end in the offer to download again.
                intact = check.Result;
            }
        }
        finally
        {
            (busy, activeRequest) = (false, null);
        }

        if (cancelled)
            yield break;
        if (intact)
        {
            // Set only for a verified file; Install does nothing without it.
            downloaded = file;
            Show("更新已准备好", ReleaseViewport.MobilePlatform
                ? "点击安装，按系统提示覆盖更新。若需允许此来源安装，开启后返回游戏，再点一次安装。无需卸载旧版。"
                : "点击更新后游戏将退出，自动替换程序并重新打开。个人设置保留。", "安装更新", Install);
        }
        else
        {
            Show("更新未完成", "下载中断、存储空间不足或文件校验失败。当前游戏仍可使用。", "重新下载", StartDownload);
        }
    }

    /// <summary>
    /// The name is fixed for each platform, so a new download goes to the same path as the last.
    /// Returns null when the folder cannot be made or the platform has none; other errors pass
    /// through.
    /// </summary>
    private static string? ChooseFile()
    {
        try
        {
            var folder = Directory.CreateDirectory(Path.Combine(PhoneBridge.UpdateFolder(), "updates")).FullName;
            return Path.Combine(folder, ReleaseViewport.MobilePlatform ? "update.apk" : "update.zip");
        }
        catch (Exception error) when (error is PlatformNotSupportedException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"There is no place for an update: {error.Message}");
            return null;
        }
    }

    private void Install()
    {
        if (downloaded is null)
            return;
        try
        {
            // The bridge is given no path, so look there before changing the folder or name in
            // ChooseFile.
            PhoneBridge.InstallUpdate();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            ShowWithPage("无法启动安装", "安装包已下载。你可以从发布页手动更新；无需卸载旧版。");
        }
    }

    private void ShowWithPage(string title, string text)
    {
        if (ReleaseHost.Find("latest") is { } page)
            Show(title, text, "打开下载页", () => Browser.Open(page));
        else
            Show(title, text);
    }

    /// <summary>Without something to do the window has only the button that closes it.</summary>
    private void Show(string title, string text, string action = "", Action? callback = null)
    {
        if (!dialog.Exists())
        {
            dialog = GameplayAssets.Create<AuthoredUpdateDialog>("UI/UpdateDialog");
            dialog.Node.Keep();
            HotUpdateLauncher.OpenNews = dialog.Node;
            // The second button keeps Cancel as long as the window lives; only its caption
            // changes.
            dialog.Secondary.OnClick(Cancel);
        }
        dialog.Heading.Content = title;
        dialog.Say(text);
        dialog.Primary.Node.Active = callback is not null;
        dialog.Primary.OnClick(callback);
        dialog.PrimaryCaption.Content = action;
        // Depends on busy, so Check and Download set it before their first Show and clear it
        // before the last.
        dialog.SecondaryCaption.Content = busy ? "取消" : callback is null ? "关闭" : "稍后";
    }

    private void Cancel()
    {
        // Set before the abort, so that the routine finds it when it goes on. With nothing running
        // this only closes the window, and the next check or download resets the flag.
        cancelled = true;
        activeRequest?.Abort();
        Close();
    }

    private void Close()
    {
        dialog.OrNone()?.Node.Destroy();
        dialog = null;
    }
}
