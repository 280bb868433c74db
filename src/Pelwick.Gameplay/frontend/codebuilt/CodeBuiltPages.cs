/*
 * Keeps a table from page names to a scene name and a build action, and opens a page by name. Open
 * creates and activates a new scene, gives it a canvas and background, lets the page build itself
 * and then unloads the former scene. Entries that need more than a root node go through lambdas or
 * the helpers PickBot and Recruit, which prepare the data their page shows.
 */
namespace Pelwick.Gameplay;

/// <summary>
/// The pages that are built in code, from the kit alone. The game shows those that are laid out in files and never opens
/// these: they need no scene file.
/// </summary>
public static class CodeBuiltPages
{
    /// <summary>
    /// Keys are matched exactly, including case. Several pages may share a scene name, since it
    /// only names the scene that Open creates.
    /// </summary>
    private static readonly Dictionary<string, Page> Pages = new()
    {
        ["Entry"] = new(GameSession.MainMenuScene, EntryMenuPage.Build),
        ["Lobby"] = new(GameSession.MainMenuScene, MainMenuLobby.Build),
        ["SaveSlots"] = new(GameSession.SaveSlotsScene, ProgressionPages.BuildSaveSlots),
        ["Settings"] = new(GameSession.SettingsScene, SettingsPage.Build),
        ["Inventory"] = new(GameSession.InventoryScene, InventoryPage.Build),
        ["Shop"] = new(GameSession.ShopScene, ShopPage.Build),
        ["Skins"] = new(GameSession.SkinsScene, SkinPage.Build),
        ["ModeSelect"] = new(GameSession.ModeSelectScene, RankedPages.BuildLobby),
        ["RankedDraft"] = new(GameSession.RankedDraftScene, RankedPages.BuildDraft),
        ["GeneralSelect"] = new(GameSession.GeneralSelectScene, FriendRoomDraftPage.Build),

        // What lies over a page stands alone here.
        ["BotPicker"] = new(GameSession.FriendRoomScene, PickBot),
        ["SkinPicker"] = new(GameSession.GeneralsScene, root => SkinPage.ShowOverlay(root, GameSession.SelectedGeneral, null, compact: true)),
        ["Voices"] = new(GameSession.GeneralsScene, root => GeneralVoicePreviewUI.Show(root, GameSession.SelectedGeneral)),
        ["Recruitment"] = new(GameSession.RecruitmentScene, root => Recruit(root, 1)),
        ["TenRecruitment"] = new(GameSession.RecruitmentScene, root => Recruit(root, 10)),
        ["StoryIntro"] = new(GameSession.PrologueScene, root => ProgressionVisualEffects.PlaySceneIntro(root, "序章 · 城门对峙")),
        ["StoryBattle"] = new(GameSession.PrologueScene, root => ProgressionVisualEffects.PlayBattleTransition(root, GameSession.StartStoryBattle)),
        ["StoryRewards"] = new(GameSession.PrologueScene, ProgressionVisualEffects.PlayStoryRewards),
    };

    public static IEnumerable<string> Names => Pages.Keys;

    /// <summary>Puts the page in place of the active scene.</summary>
    public static void Open(string name)
    {
        // An unknown name throws before any scene is touched, and the message lists the valid
        // ones.
        if (!Pages.TryGetValue(name, out var page))
            throw new ArgumentException($"There is no page {name} built in code; there are: {string.Join(", ", Names)}");
        // Remembered because Scenes.Active is replaced on the next line. The former scene is
        // unloaded last, so if a builder throws it has not been unloaded.
        var previous = Scenes.Active;
        Scenes.Active = Scenes.Create(page.Scene);
        var root = RuntimeUiFactory.ContentRoot(RuntimeUiFactory.CreateCanvas("AppCanvas"))!;
        RuntimeUiFactory.AddPageBackground(root);
        page.Build(root);
        Scenes.Unload(previous);
    }

    /// <summary>
    /// Fills the room first, because the picker works on its last seat and an empty list would have
    /// none.
    /// </summary>
    private static void PickBot(Node root)
    {
        FriendRoomState.FillWithBots();
        var seat = FriendRoomState.Seats[^1];
        var back = AuthoredScenePage.Open(GameSession.FriendRoomScene);
        // A picked general and the last callback both go through Assign, the latter storing null
        // to clear the seat. The plain back action leaves the seat's choice as it is.
        FriendRoomDraftPage.BuildBotPicker(root, seat, general => Assign(general), back, () => Assign(null));

        void Assign(GeneralId? general)
        {
            seat.SelectedGeneral = general;
            back();
        }
    }

    /// <summary>
    /// When the recruitment fails, the page stays with only its background. A count of 1 shows the
    /// first general drawn; any other count hands the whole list to the effect for ten.
    /// </summary>
    private static void Recruit(Node root, int count)
    {
        if (!ProfileService.TryRecruit(count, out var drawn))
            return;
        var back = AuthoredScenePage.Open(GameSession.RecruitmentScene);
        if (count == 1)
            ProgressionVisualEffects.PlayRecruitment(root, drawn![0], back);
        else
            ProgressionVisualEffects.PlayRecruitmentTen(root, drawn!, back);
    }

    /// <param name="Scene">The name of the scene in which the page stands.</param>
    private sealed record Page(string Scene, Action<Node> Build);
}
