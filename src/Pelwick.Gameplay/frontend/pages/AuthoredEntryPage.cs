/*
 * Wires the buttons of the title page and fills in its version text, for as long as the lobby has
 * not been entered.
 */
namespace Pelwick.Gameplay;

/// <summary>The title page, until a save slot is open.</summary>
public class AuthoredEntryPage() : AuthoredScenePage("Entry page")
{
    public Button startButton = null!;
    public Button settingsButton = null!;
    public Button announcementButton = null!;
    public Button updateButton = null!;
    public Text versionLabel = null!;

    internal static string Version => $"试玩版 {ReleaseBuildInfo.Version} · 离线人机";

    public override bool CanBind => !GameSession.HasEnteredLobby;

    protected override void Bind()
    {
        startButton.OnClick(GameSession.OpenSaveSelection);
        // Open runs now and returns the handler, unlike the other buttons, which are given the
        // method itself.
        settingsButton.OnClick(Open(GameSession.SettingsScene));
        announcementButton.OnClick(GameUpdateService.ShowReleaseNotes);
        updateButton.OnClick(GameUpdateService.CheckManually);
        versionLabel.Content = Version;
        ProfileSaveSlots.Check(ProfileService.SavePath);

        // Comes after the wiring, so the buttons already work if release notes appear.
        GameUpdateService.OnMainMenu();
        GameUpdateService.ShowReleaseNotesIfNew();
    }
}
