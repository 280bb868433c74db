using System.Collections;
using System.Reflection;
using System.Runtime.Loader;
using Pelwick.Platform;

namespace Pelwick.Launcher;

/// <summary>
/// Enters the game, which it knows only by name, and covers the screen until the game's first page stands. It lives as
/// long as the program.
/// </summary>
public sealed class HotUpdateLauncher : Component
{
    private const string AssemblyName = "Pelwick.Gameplay";
    private const string StartFailed = "游戏启动失败，请重新启动。";

    private static HotUpdateLauncher? instance;

    private BootUpdateView? view;
    private bool healthyRequested;

    /// <summary>The revision of the content that is running.</summary>
    public static int CurrentRevision { get; } = 1;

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
            instance.view?.Present(visible: true, StartFailed);
    }

    protected override void Wake()
    {
        instance = this;
        Node.Keep();
        view = Assets.Load<Template>("UI/BootUpdate")?.Create().Get<BootUpdateView>();
        view?.Node.Keep();
        view?.Present(visible: true, "正在启动游戏…");
    }

    protected override IEnumerator? Start()
    {
        // The player sees the view while the game is loaded.
        yield return null;
        try
        {
            var game = AssemblyLoadContext.Default.LoadFromAssemblyPath(Path.Combine(AppContext.BaseDirectory, AssemblyName + ".dll"));
            var entry = game.GetType("HotGameEntry", throwOnError: true)!.GetMethod("Start", BindingFlags.Public | BindingFlags.Static, [])
                ?? throw new MissingMethodException("HotGameEntry", "Start");
            entry.CreateDelegate<Action>()();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            MarkFailed();
        }
    }

    private IEnumerator FinishLaunch()
    {
        yield return null;
        view?.Present(visible: false, "");
        Log.Info($"HOT_UPDATE_READY: content {CurrentRevision}");
    }
}
