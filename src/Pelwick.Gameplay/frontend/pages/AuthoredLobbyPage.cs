using Pelwick.Launcher;

namespace Pelwick.Gameplay;

/// <summary>Where the player is at home once a save slot is open: the profile at a glance, and the way to everything.</summary>
public class AuthoredLobbyPage : AuthoredScenePage
{
    private const float MailPause = 0.1f;

    public Node entryCanvas = null!;
    public Node content = null!;

    public Button profileButton = null!;
    public Button returnToEntryButton = null!;
    public Button skinsButton = null!;
    public Button settingsButton = null!;
    public Button mailButton = null!;
    public Button startButton = null!;
    public Button generalsButton = null!;
    public Button inventoryButton = null!;
    public Button shopButton = null!;
    public Button recruitmentButton = null!;

    public Text nickname = null!;
    public Text accountLevel = null!;
    public Text rank = null!;
    public Text version = null!;
    public Image avatar = null!;
    public Image experienceFill = null!;
    public Node unreadDot = null!;
    public AuthoredMailbox mailbox = null!;

    public override bool CanBind => GameSession.HasEnteredLobby;

    protected override void Bind()
    {
        SceneObject?[] references =
        [
            entryCanvas, content, profileButton, returnToEntryButton, skinsButton, settingsButton, mailButton, startButton,
            generalsButton, inventoryButton, shopButton, recruitmentButton, nickname, accountLevel, rank, version, avatar,
            experienceFill, unreadDot, mailbox,
        ];
        if (!references.All(reference => reference.Exists()))
            throw new InvalidOperationException("Lobby page references are incomplete.");
        entryCanvas.Active = false;
        Node.Active = true;
        Node.Get<ReleaseViewport>()?.Initialize();

        ShowProfile();
        version.Content = $"试玩版 {ReleaseBuildInfo.Version}  ·  离线人机";

        Connect(profileButton, OpenProfile);
        Connect(returnToEntryButton, ReturnToEntry);
        Connect(skinsButton, OpenSkins);
        Connect(settingsButton, OpenSettings);
        Connect(mailButton, OpenMail);
        Connect(startButton, OpenModes);
        Connect(generalsButton, OpenGenerals);
        Connect(inventoryButton, OpenInventory);
        Connect(shopButton, OpenShop);
        Connect(recruitmentButton, OpenRecruitment);
        foreach (var button in (Button[])[startButton, generalsButton, inventoryButton, shopButton, recruitmentButton])
            UiButtonMotion.EnableLobbyHoverScale(button);
        Run(WatchMail());
    }

    private void ShowProfile()
    {
        var profile = ProfileService.Data;
        nickname.Content = profile.nickname ?? "";
        accountLevel.Content = $"Lv. {profile.accountLevel}";
        rank.Content = ProfileService.GetRankTitle(GameMode.Duel);
        BattlePortraits.BindGeneral(avatar, ProfileService.AvatarOf(profile.avatarId));

        var levelUp = profile.accountExp + ProfileService.AccountExpToNext();
        GameUiTheme.SetBarProgress(experienceFill, levelUp < 1 ? 0 : (float)profile.accountExp / levelUp);
    }

    /// <summary>Mail comes and is read while the lobby is open. Counting it is too much for every frame.</summary>
    private IEnumerator WatchMail()
    {
        while (unreadDot.Exists())
        {
            unreadDot.Active = ProfileService.UnreadMailCount > 0;
            yield return Wait.RealSeconds(MailPause);
        }
    }

    private static void OpenProfile() => Open(GameSession.PersonalProfileScene);

    private static void OpenSkins() => Open(GameSession.SkinsScene);

    private static void OpenSettings() => Open(GameSession.SettingsScene);

    private static void OpenModes() => Open(GameSession.ModeSelectScene);

    private static void OpenGenerals() => Open(GameSession.GeneralsScene);

    private static void OpenInventory() => Open(GameSession.InventoryScene);

    private static void OpenShop() => Open(GameSession.ShopScene);

    private static void OpenRecruitment() => Open(GameSession.RecruitmentScene);

    private static void ReturnToEntry()
    {
        GameAudioManager.Instance?.PlayUiClick();
        GameSession.ReturnToEntry();
    }

    private void OpenMail()
    {
        GameAudioManager.Instance?.PlayUiClick();
        mailbox.Show();
    }
}
