using System.Collections;

namespace Pelwick.Launcher;

// Looks for a newer revision once the main menu stands, and downloads it if the player likes. It runs from the next start on.
public sealed partial class HotUpdateLauncher
{
    /// <summary>A larger manifest is none. In bytes.</summary>
    public const int LargestManifest = 262144;

    /// <summary>Where the revisions of this version lie on the release host.</summary>
    public const string HostFolder = $"download/content-{BaseVersion}";

    /// <summary>How long a server may take, in seconds.</summary>
    private const float ManifestPatience = 8;
    private const float FilePatience = 120;

    /// <summary>How long the player reads that nothing came of it, in seconds.</summary>
    private const float FailureShown = 1;

    private bool? choice;

    /// <summary>The window in which the game itself speaks of updates and news, while it is open.</summary>
    public static Node? OpenNews { get; set; }

    public static string? ManifestUrl => Published($"hot-update-{Platform}.json");

    private static string? Published(string file) => ReleaseHost.Find($"{HostFolder}/{file}");

    /// <summary>Asks for the revision that is published now; none where there is no newer one.</summary>
    public static Download? AskForManifest() => ManifestUrl is { } address ? new(address, ManifestPatience, LargestManifest) : null;

    public static Manifest? NewerManifest(Download? answer)
        => ParseManifest(answer?.Text) is { } manifest && manifest.revision > CurrentRevision ? manifest : null;

    private IEnumerator CheckInBackground()
    {
        var asking = AskForManifest();
        if (asking is not null)
            yield return asking;
        if (NewerManifest(asking) is not { } offer)
        {
            Log.Info("HOT_BACKGROUND_CHECK_DONE: no newer content; menu remained available");
            yield break;
        }

        // Neither a battle nor another page is interrupted, nor who reads the news.
        while (Scenes.Active.Name != "MainMenu" || !Scenes.AreSettled || OpenNews.Exists())
            yield return null;
        var staged = false;
        try
        {
            choice = null;
            Say($"发现内容更新\n{ReleaseNotes.Short(offer.notes, "游戏内容优化")}\n下载后重新打开游戏生效，无需重新安装。", offers: true);
            while (choice is null)
                yield return null;
            if (choice == false)
                yield break;

            yield return Guarded(DownloadRevision(offer, done => staged = done));
            if (staged)
            {
                Say("更新下载完成，关闭游戏后重新打开即可生效。", downloaded: true);
                Log.Info($"HOT_BACKGROUND_UPDATE_STAGED: {offer.revision}");
                yield break;
            }
            Say("更新未完成，继续使用现有内容。");
            yield return Wait.RealSeconds(FailureShown);
        }
        finally
        {
            if (!staged)
                Hide();
        }
    }

    /// <summary>Brings every file of the revision that is not there yet, and makes it the one to run next.</summary>
    private IEnumerator DownloadRevision(Manifest manifest, Action<bool> completed)
    {
        var directory = Directory.CreateDirectory(RevisionDirectory(manifest)).FullName;
        foreach (var file in manifest.files!)
        {
            var destination = Path.Combine(directory, file.name!);
            var known = new Work<bool>(() => Verify(destination, file));
            yield return known;
            if (known.Result)
                continue;

            var part = destination + ".part";
            var download = new Download(Published(file.name!)!, FilePatience, file.size, part);
            while (!download.IsDone)
            {
                Follow("正在下载内容更新", new(download.Received, file.size));
                yield return null;
            }
            var intact = new Work<bool>(() => download.Result == DownloadResult.Success && Verify(part, file));
            yield return intact;
            if (!intact.Result)
            {
                Log.Info($"HOT_UPDATE_FILE_REJECTED: {file.name} {download.Result} HTTP {download.Status}");
                yield break;
            }
            File.Move(part, destination, overwrite: true);
        }

        var unpacked = new DownloadProgress(0, 0);
        var staging = new Work<string>(() =>
        {
            var content = Unpack(manifest, progress => unpacked = progress);
            SafeFile.Write(Active, ProfileJson.ToJson(manifest));
            return content;
        });
        while (!staging.IsDone)
        {
            Follow("正在下载更新资源", unpacked);
            yield return null;
        }
        _ = staging.Result;
        completed(true);
    }

    private void Follow(string work, DownloadProgress progress) => Say($"{work}\n{progress}", progress: progress);
}
