/*
 * Builds the title page onto the given root, from the backdrop up to the buttons and the version
 * text. The buttons only carry callbacks to the session, the settings scene and the update
 * service. Once the page stands, the update service is told that the main menu is open and may
 * show its release notes.
 */
using static Pelwick.Gameplay.AuthoredScenePage;
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

/// <summary>The title page: the way into the game before a save slot is open.</summary>
public static class EntryMenuPage
{
    public static void Build(Node root)
    {
        root.AddArt("EntryBackdrop", "UI/Progression/PrologueBackdrop", Place.Whole, stretched: true);
        root.AddRect("EntryShade", Place.Whole, new(0.01f, 0.025f, 0.028f, 0.38f));
        root.AddPanel("EntryFrame", new(0, 0, 1, 1, 28, 28, -28, -28), Color.Clear, new(0.88f, 0.68f, 0.37f, 0.36f), 1.5f, cut: 30);
        root.AddArt("TitleLogo", "Branding/TitleLogo", new(0.22f, 0.44f, 0.78f, 0.89f));
        // Both anchors are the same point, so the offsets alone give the size: -305 to 305 by -76
        // to 76 makes 610 by 152.
        root.AddGoldButton("StartGame", new(0.5f, 0.3f, 0.5f, 0.3f, -305, -76, 305, 76), "开始游戏", 57, new(0, 0, 1, 1, 40, 0, -40, 0), GameSession.OpenSaveSelection);
        root.AddText("EntryHint", "一卷战记，一场PelwickQuorvate", 24, new(0.2f, 0.12f, 0.8f, 0.19f), SecondaryText, Align.Center);

        MenuOverlayUi.SmallButton(root, "Settings", "设置", new(-205, -95), Open(GameSession.SettingsScene));
        MenuOverlayUi.SmallButton(root, "Announcement", "公告", new(-86, -95), GameUpdateService.ShowReleaseNotes);
        RuntimeUiFactory.Button(root, "CheckUpdate", "检查更新", Vector2.Zero, new(160, 76), new(200, 58), GameUpdateService.CheckManually, fontSize: 24);
        root.AddText("Version", AuthoredEntryPage.Version, 20, new(0, 0, 1, 0, 320, 46, -65, 100), SecondaryText, Align.Right);

        // Runs after the page is built, so that anything the service shows comes on top of a
        // finished page.
        GameUpdateService.OnMainMenu();
        GameUpdateService.ShowReleaseNotesIfNew();
    }
}
