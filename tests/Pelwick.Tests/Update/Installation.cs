using Pelwick.Launcher;

namespace Pelwick.Tests.Update;

/// <summary>The game as a player has installed it, started in this process again and again, and a release host.</summary>
public sealed class Installation : IDisposable
{
    public static readonly string Code = Path.Combine(AppContext.BaseDirectory, "HotUpdate", "Pelwick.Gameplay.dll");

    private static readonly string Shipped = HotUpdateLauncher.InstalledFolder;

    private readonly List<string> log = [];
    private readonly DirectoryInfo installed = Directory.CreateTempSubdirectory("pelwick-installed-");

    public Installation()
    {
        Forget();
        Directory.CreateDirectory(HotUpdateLauncher.Root);
        Preferences.SetString("LastAnnouncementVersion", ReleaseBuildInfo.Version);
        HotUpdateLauncher.LoadCode = code => code.Length > 100 ? typeof(HotGameEntry).Assembly : throw new BadImageFormatException();
        ReleaseHost.Address = new(Server.Address);
        Log.Written += Listen;
    }

    public ReleaseServer Server { get; } = new();

    public Stage Stage { get; private set; } = new();

    public IEnumerable<string> Logged => log;

    public static string Picture(int width) => $"""<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="9"/>""";

    /// <summary>Puts a published revision into the cache, as a download does.</summary>
    public HotUpdateLauncher.Manifest Store(int revision, params string[] asWhat)
    {
        Server.Publish(revision, "", Code, ("Pieces/petal.svg", Picture(revision)));
        var manifest = HotUpdateLauncher.ReadManifest(Server.File($"hot-update-{HotUpdateLauncher.Platform}.json"))!;
        var directory = Directory.CreateDirectory(HotUpdateLauncher.RevisionDirectory(manifest)).FullName;
        foreach (var file in manifest.files!)
            File.Copy(Server.File(file.name!), Path.Combine(directory, file.name!), overwrite: true);
        foreach (var name in asWhat)
            File.WriteAllText(name, ProfileJson.ToJson(manifest));
        return manifest;
    }

    /// <summary>Replaces the files of the first revision.</summary>
    public void Install(string? baseline)
    {
        HotUpdateLauncher.InstalledFolder = installed.FullName;
        File.Copy(Code, Path.Combine(installed.FullName, Path.GetFileName(Code)));
        if (baseline is not null)
            File.WriteAllText(Path.Combine(installed.FullName, "baseline.json"), baseline);
    }

    /// <summary>Starts the game; false when that ends before the main menu.</summary>
    public bool Start(bool untilMenu = true)
    {
        log.Clear();
        ContentFolder.Places = [ContentFolder.Root];
        Stage = new();
        // Each start reads its pictures anew, and otherwise only a frame that is drawn lets go of the old ones.
        PictureMemory.Tidy([]);
        new Node("HotUpdateLauncher").Add<HotUpdateLauncher>();
        if (!Until(untilMenu ? "HOT_UPDATE_READY" : "HOT_GAMEPLAY_STARTED"))
            return false;
        if (untilMenu)
            Stage.Step(4);
        return true;
    }

    public bool Until(string line) => Until(() => log.Exists(entry => entry.Contains(line)));

    /// <summary>Lets frames go by until then; work on other threads takes real time.</summary>
    public bool Until(Func<bool> condition)
    {
        for (var frame = 0; frame < 2000; frame++)
        {
            if (condition())
                return true;
            Stage.Step();
            Thread.Sleep(1);
            if (Stage.Shows("游戏启动失败") || Stage.Shows("缺少"))
                return false;
        }
        return false;
    }

    public void Dispose()
    {
        Log.Written -= Listen;
        Loop.Reset();
        Forget();
        HotUpdateLauncher.InstalledFolder = Shipped;
        installed.Delete(recursive: true);
        Server.Dispose();
    }

    private static void Forget()
    {
        ContentFolder.Places = [ContentFolder.Root];
        HotUpdateLauncher.CurrentRevision = 1;
        ReleaseHost.Address = null;
        // Pictures of the last page may still be on their way, so nothing is deleted here.
        if (Directory.Exists(HotUpdateLauncher.Root))
            Directory.Move(HotUpdateLauncher.Root, DataFolder.File($"{Guid.NewGuid()}"));
    }

    private void Listen(LogLevel level, string line) => log.Add(line);
}
