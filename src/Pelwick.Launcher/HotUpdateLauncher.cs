using System.Collections;
using System.Reflection;
using System.Runtime.Loader;

namespace Pelwick.Launcher;

/// <summary>
/// Chooses the revision of code and content to run, enters the game, which it knows only by name, and covers the screen
/// until the game's first page stands. It lives as long as the program and later offers newer revisions.
/// </summary>
public sealed partial class HotUpdateLauncher : Component
{
    private const string BuiltinAssembly = "Pelwick.Gameplay.dll";

    private static HotUpdateLauncher? instance;

    private BootUpdateView? view;
    private Revision? tried;
    private bool healthyRequested;

    /// <summary>Runs the very bytes that were checked. Tests run the game that they know already.</summary>
    internal static Func<byte[], Assembly> LoadCode { get; set; } = code => AssemblyLoadContext.Default.LoadFromStream(new MemoryStream(code));

    /// <summary>The first revision, which came with the program.</summary>
    internal static string InstalledFolder { get; set; } = Path.Combine(AppContext.BaseDirectory, "HotUpdate");

    /// <summary>The revision of the content that is running.</summary>
    public static int CurrentRevision { get; internal set; } = 1;

    /// <summary>What was installed runs, and no revision is ever looked for.</summary>
    public static bool UsesBuiltinGameplay { get; private set; }

    private static string StartFailed
        => UsesBuiltinGameplay ? "游戏启动失败，请重新启动。" : "游戏启动失败，请重新启动。下载更新将回退到之前的版本。";

    /// <summary>The game calls this whenever its main menu stands; only the first time counts.</summary>
    public static void MarkHealthy()
    {
        if (!instance.Exists() || instance.healthyRequested)
            return;
        instance.healthyRequested = true;
        instance.Run(instance.FinishLaunch());
    }

    /// <summary>The game calls this when it cannot show a page. After the first one it has a page to go back to.</summary>
    public static void MarkFailed()
    {
        if (instance.Exists() && !instance.healthyRequested)
            instance.Say(StartFailed);
    }

    protected override void Wake()
    {
        instance = this;
        Node.Keep();
        view = BootUpdateView.Create();
        view?.Node.Keep();
        view?.Bind(answer => choice = answer);
        Say("正在准备游戏…");
    }

    protected override IEnumerator? Start()
    {
        if (ReadBaseline() is not { } baseline)
        {
            Say("缺少游戏启动文件。");
            yield break;
        }
        UsesBuiltinGameplay = baseline.builtinGameplay;
        CurrentRevision = UsesBuiltinGameplay ? 1 : Math.Max(1, baseline.revision);
        if (baseline.metadata?.FirstOrDefault(name => !File.Exists(Installed(name))) is { } missing)
        {
            Say("缺少运行库：" + missing);
            yield break;
        }

        // A whole data folder can come from a stranger: where nothing is published, no revision in it is ours.
        if (ReleaseHost.Address is not null && Directory.Exists(Root))
        {
            var choosing = new Work<Revision?>(() => Prepare(baseline));
            yield return choosing;
            tried = choosing.Result;
        }

        Say("正在启动游戏…");
        try
        {
            if (tried is not null)
            {
                CurrentRevision = tried.Number;
                ContentFolder.Places = [tried.Content, ContentFolder.Root];
            }
            // Only from a file does .NET take what was compiled ahead.
            Enter(tried is not null
                ? LoadCode(tried.Code)
                : AssemblyLoadContext.Default.LoadFromAssemblyPath(Installed(UsesBuiltinGameplay ? BuiltinAssembly : baseline.assembly ?? "")));
        }
        catch (Exception error)
        {
            Log.Exception(error);
            MarkFailed();
        }
    }

    private static string Installed(string name) => Path.Combine(InstalledFolder, name);

    private static Baseline? ReadBaseline()
    {
        try
        {
            return ProfileJson.FromJson<Baseline>(File.ReadAllText(Installed("baseline.json")));
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return null;
        }
    }

    /// <summary>The revision to run, on trial from now on. Whatever goes wrong with it, the game starts as it was installed.</summary>
    private static Revision? Prepare(Baseline baseline)
    {
        try
        {
            RollBack();
            var revision = baseline.builtinGameplay ? null : Choose(CurrentRevision);
            if (revision is not null)
                Try(revision);
            return revision;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return null;
        }
    }

    private static void Enter(Assembly game)
    {
        var entry = game.GetType("HotGameEntry", throwOnError: true)!.GetMethod("Start", BindingFlags.Public | BindingFlags.Static, [])
            ?? throw new MissingMethodException("HotGameEntry", "Start");
        entry.CreateDelegate<Action>()();
    }

    private IEnumerator FinishLaunch()
    {
        yield return null;
        try
        {
            if (tried is not null)
                Confirm();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error);
        }
        Hide();
        Log.Info($"HOT_UPDATE_READY: content {CurrentRevision}");
        if (!UsesBuiltinGameplay)
            Run(CheckInBackground());
    }

    private void Say(string message, bool offers = false, bool downloaded = false, DownloadProgress? progress = null)
        => view?.Present(visible: true, message, offers, downloaded, progress);

    private void Hide() => view?.Present(visible: false, "");
}
