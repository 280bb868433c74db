using System.Collections;

namespace Pelwick.Launcher;

/// <summary>The assets of the content revision that the launcher has chosen.</summary>
public static class HotAssets
{
    public static T? Load<T>(string? address) where T : class => Assets.Load<T>(address);

    // Nothing here calls what follows.
    public static bool IsSceneLoading { get; private set; }

    /// <summary>Puts a scene in the place of all others.</summary>
    public static void LoadScene(string name)
    {
        if (IsSceneLoading)
            return;
        IsSceneLoading = true;
        Routine.Run(Replace(name));
    }

    private static IEnumerator Replace(string name)
    {
        var load = Scenes.Load("Scenes/" + name);
        yield return load;
        IsSceneLoading = false;
        if (load.Scene is not { } next)
        {
            Log.Error("[HotUpdate] Scene load failed: " + name);
            yield break;
        }
        Scenes.Active = next;
        foreach (var scene in Scenes.Loaded.Where(scene => scene != next).ToArray())
            Scenes.Unload(scene);
    }
}
