namespace Pelwick.Gameplay;

/// <summary>
/// The pages that are built in code, from the kit alone. The game shows those that are laid out in files and never opens
/// these: they need no scene file.
/// </summary>
public static class CodeBuiltPages
{
    private static readonly Dictionary<string, Page> Pages = new()
    {
        ["Entry"] = new(GameSession.MainMenuScene, EntryMenuPage.Build),
        ["Lobby"] = new(GameSession.MainMenuScene, MainMenuLobby.Build),
        ["SaveSlots"] = new(GameSession.SaveSlotsScene, ProgressionPages.BuildSaveSlots),
        ["Settings"] = new(GameSession.SettingsScene, SettingsPage.Build),
        ["Inventory"] = new(GameSession.InventoryScene, InventoryPage.Build),
        ["Shop"] = new(GameSession.ShopScene, ShopPage.Build),
    };

    public static IEnumerable<string> Names => Pages.Keys;

    /// <summary>Puts the page in place of the active scene.</summary>
    public static void Open(string name)
    {
        if (!Pages.TryGetValue(name, out var page))
            throw new ArgumentException($"There is no page {name} built in code; there are: {string.Join(", ", Names)}");
        var previous = Scenes.Active;
        Scenes.Active = Scenes.Create(page.Scene);
        var root = RuntimeUiFactory.ContentRoot(RuntimeUiFactory.CreateCanvas("AppCanvas"))!;
        RuntimeUiFactory.AddPageBackground(root);
        page.Build(root);
        Scenes.Unload(previous);
    }

    /// <param name="Scene">The name of the scene in which the page stands.</param>
    private sealed record Page(string Scene, Action<Node> Build);
}
