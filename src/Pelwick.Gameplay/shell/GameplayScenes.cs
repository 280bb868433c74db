namespace Pelwick.Gameplay;

/// <summary>The change from one scene to the next behind the loading overlay.</summary>
public static class GameplayScenes
{
    public static bool IsSceneLoading { get; private set; }

    public static bool IsBusy { get; private set; }

    public static void Load(string name)
    {
    }
}
