/*
 * Takes over from the entry screen once the lobby has been entered: Bind hides the entry canvas,
 * shows this page, fills in the profile and wires the ways out. Most buttons open a scene of
 * GameSession; the mailbox opens over the page instead, and the return button goes back to the
 * entry. CanBind holds this off until GameSession says that the lobby was entered.
 */
namespace Pelwick.Gameplay;

/// <summary>Where the player is at home once a save slot is open: the profile at a glance, and the way to everything.</summary>
public class AuthoredLobbyPage() : AuthoredScenePage("Lobby page")
{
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
    public AuthoredMailbox mailbox = null!;

    internal static string Version => $"试玩版 {ReleaseBuildInfo.Version}  ·  离线人机";

    /// <summary>
    /// The entry canvas must stay in front until then, and Bind would switch it off.
    /// </summary>
    public override bool CanBind => GameSession.HasEnteredLobby;

    protected override void Bind()
    {
        entryCanvas.Active = false;
        Node.Active = true;
        // The profile is read once per Bind; nothing here follows later changes to it.
        ShowProfile();
        version.Content = Version;

        profileButton.OnClick(Open(GameSession.PersonalProfileScene));
        returnToEntryButton.OnClick(GameSession.ReturnToEntry);
        skinsButton.OnClick(Open(GameSession.SkinsScene));
        settingsButton.OnClick(Open(GameSession.SettingsScene));
        mailButton.OnClick(mailbox.Show);
        startButton.OnClick(Open(GameSession.ModeSelectScene));
        generalsButton.OnClick(Open(GameSession.GeneralsScene));
        inventoryButton.OnClick(Open(GameSession.InventoryScene));
        shopButton.OnClick(Open(GameSession.ShopScene));
        recruitmentButton.OnClick(Open(GameSession.RecruitmentScene));
        // Just the five large ways on grow under the pointer; profile, mail and the other buttons
        // are left as they are.
        foreach (var button in (Button[])[startButton, generalsButton, inventoryButton, shopButton, recruitmentButton])
            UiButtonMotion.EnableLobbyHoverScale(button);
    }

    private void ShowProfile()
    {
        var profile = ProfileService.Data;
        // A profile may have no nickname, which shows as an empty text.
        nickname.Content = profile.nickname ?? "";
        accountLevel.Content = $"Lv. {profile.accountLevel}";
        // The title shown is the one for duels, whatever mode was played last.
        rank.Content = ProfileService.GetRankTitle(GameMode.Duel);
        BattlePortraits.BindGeneral(avatar, ProfileService.AvatarOf(profile.avatarId));
        GameUiTheme.SetBarProgress(experienceFill, ProfileService.AccountLevelShare);
    }
}
