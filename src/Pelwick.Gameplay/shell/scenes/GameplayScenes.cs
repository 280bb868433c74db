namespace Pelwick.Gameplay;

/// <summary>
/// The change from one scene to the next behind the loading overlay. What fails leaves the player where he was. There is
/// one change at a time: whatever is asked for meanwhile is dropped.
/// </summary>
public static class GameplayScenes
{
    /// <summary>The new scene is not there yet. Cleared just before its page is bound.</summary>
    public static bool IsSceneLoading { get; private set; }

    /// <summary>A change is under way.</summary>
    public static bool IsBusy { get; private set; }

    public static void Load(string name)
    {
        if (!IsBusy)
            SceneLoadingOverlay.Instance.Run(Switch(name));
    }

    private static IEnumerator Switch(string name)
    {
        IsBusy = IsSceneLoading = true;
        try
        {
            var previous = Scenes.Active;
            var leavesBattle = IsBattle(previous.Name);
            var overlay = SceneLoadingOverlay.Instance;
            overlay.Begin(combatTransition: leavesBattle || IsBattle(name));

            var load = Scenes.Load("Scenes/" + name);
            while (!load.IsDone)
            {
                overlay.Report(load.Progress * 0.9f, "正在加载资源…");
                yield return null;
            }
            if (load.Scene is not { } next)
            {
                Log.Error($"[HotUpdate] Scene load failed: {name}");
                overlay.Failed("场景加载失败，已保留原界面。请稍后重试。");
                HotUpdateLauncher.MarkFailed();
                yield break;
            }

            Scenes.Active = next;
            overlay.Report(0.9f, "正在准备界面…");
            // Two battles would not fit beside each other: their managers are reached through one Instance.
            if (leavesBattle)
                Scenes.Unload(previous);
            IsSceneLoading = false;
            var hidden = previous.Roots.Where(root => root.Active).ToList();
            hidden.ForEach(root => root.Active = false);

            if (!Build(next))
            {
                if (previous.IsLoaded)
                    Scenes.Active = previous;
                hidden.ForEach(root => root.Active = true);
                Scenes.Unload(next);
                overlay.Failed("界面准备失败，请重新启动游戏。", staysShown: leavesBattle);
                HotUpdateLauncher.MarkFailed();
                yield break;
            }

            yield return null;
            Scenes.Unload(previous);
            MemoryReserve.Empty();
            overlay.Complete();
        }
        finally
        {
            IsBusy = IsSceneLoading = false;
        }
    }

    private static bool Build(Scene scene)
    {
        try
        {
            GameSession.BuildSceneUi(scene);
            Log.Info($"SCENE_UI_READY: {scene.Name}");
            return true;
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return false;
        }
    }

    private static bool IsBattle(string name) => name is GameSession.DuelScene or GameSession.TeamScene;
}
