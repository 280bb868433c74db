namespace Pelwick.Gameplay;

/// <summary>The title page, until a save slot is open.</summary>
public class AuthoredEntryPage : AuthoredScenePage
{
    public Button startButton = null!;
    public Button settingsButton = null!;
    public Button announcementButton = null!;
    public Button updateButton = null!;
    public Text versionLabel = null!;
    public Text? saveTrouble;

    public override bool CanBind => !GameSession.HasEnteredLobby;

    protected override void Bind()
    {
        if (!startButton.Exists() || !settingsButton.Exists() || !announcementButton.Exists() || !updateButton.Exists() || !versionLabel.Exists())
            throw new InvalidOperationException("Entry page references are incomplete.");
        Node.Get<ReleaseViewport>()?.Initialize();

        Connect(startButton, StartGame);
        Connect(settingsButton, OpenSettings);
        Connect(announcementButton, OpenAnnouncement);
        Connect(updateButton, CheckUpdate);
        versionLabel.Content = $"试玩版 {ReleaseBuildInfo.Version} · 离线人机";
        if (saveTrouble.Exists())
            saveTrouble.Content = ProfileService.SaveTrouble ?? "";

        GameUpdateService.OnMainMenu();
        GameUpdateService.ShowReleaseNotesIfNew();
    }

    private static void StartGame()
    {
        GameAudioManager.Instance?.PlayUiClick();
        GameSession.OpenSaveSelection();
    }

    private static void OpenSettings() => Open(GameSession.SettingsScene);

    private static void OpenAnnouncement()
    {
        GameAudioManager.Instance?.PlayUiClick();
        GameUpdateService.ShowReleaseNotes();
    }

    private static void CheckUpdate()
    {
        GameAudioManager.Instance?.PlayUiClick();
        GameUpdateService.CheckManually();
    }
}
