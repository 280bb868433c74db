namespace Pelwick.Gameplay;

/// <summary>Finds the page of a loaded scene and binds it.</summary>
public static class SceneShellBootstrap
{
    /// <summary>Each of these scenes must hold a page that can be bound.</summary>
    public static readonly string[] ManagedScenes =
    [
        GameSession.MainMenuScene, GameSession.PersonalProfileScene, GameSession.FriendRoomScene, GameSession.ModeSelectScene,
        GameSession.GeneralSelectScene, GameSession.DuelScene, GameSession.TeamScene, GameSession.GeneralsScene,
        GameSession.SkinsScene, GameSession.InventoryScene, GameSession.SettingsScene, GameSession.SaveSlotsScene,
        GameSession.ShopScene, GameSession.RecruitmentScene, GameSession.PrologueScene, GameSession.RankedLobbyScene,
        GameSession.RankedDraftScene,
    ];

    public static void BuildScene(Scene scene)
    {
        if (!scene.IsLoaded || !ManagedScenes.Contains(scene.Name))
            return;
        Scenes.Active = scene;
        // The main menu holds two pages: before a save slot is chosen only the first can be bound, afterwards the second.
        var page = scene.All<AuthoredScenePage>().FirstOrDefault(page => page.CanBind)
            ?? throw new InvalidOperationException($"Missing editor-authored page in scene: {scene.Name}");
        page.InitializeView();
    }

    // Nothing here calls what follows.
    public static void RebuildActiveScene() => BuildScene(Scenes.Active);
}
