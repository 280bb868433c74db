/*
 * Fills the settings controls from the values in force and gives each one the setter to call on a
 * change. Binding goes through the base page and succeeds once, so the save line and the marked
 * button show how things stood then. Preferences.Save is called when the component is destroyed.
 */
namespace Pelwick.Gameplay;

/// <summary>Sound and display. Every change holds at once.</summary>
public sealed class AuthoredSettingsPage() : AuthoredScenePage("Settings page")
{
    public AuthoredVolumeView music = null!;
    public AuthoredVolumeView effects = null!;
    public AuthoredToggleView fullscreen = null!;
    public Text fullscreenTitle = null!;
    public Text fullscreenDescription = null!;
    public AuthoredToggleView battleAnimation = null!;
    public AuthoredToggleView handCardsStacked = null!;
    public Text saveStatus = null!;
    public Button saveSlotsButton = null!;
    public Button backButton = null!;

    /// <summary>Only where the system has a privacy centre.</summary>
    public Button? privacyButton;

    protected override void Bind()
    {
        var audio = GameAudioManager.EnsureExists();
        music.Bind(audio.MusicVolume, audio.SetMusicVolume);
        effects.Bind(audio.EffectsVolume, audio.SetEffectsVolume);
        ScreenSwitch.Bind(fullscreen, fullscreenTitle, fullscreenDescription);
        battleAnimation.Bind(BattleVfxController.HasMotion, moves => BattleVfxController.HasMotion = moves);
        handCardsStacked.Bind(UI_MainPanel.StacksHand, stacked => UI_MainPanel.StacksHand = stacked);

        var hasSlot = ProfileService.HasActiveSlot;
        saveStatus.Content = hasSlot ? $"当前存档 0{ProfileService.ActiveSlotIndex + 1}  ·  进度自动保存" : "开始游戏后创建或读取存档";
        // With a slot in use the first argument is null, which no button equals, so the button
        // keeps its plain look; without one it is compared with itself and becomes the step.
        AuthoredStepButton.Mark(hasSlot ? null : saveSlotsButton, saveSlotsButton);
        saveSlotsButton.OnClick(Open(GameSession.SaveSlotsScene));
        backButton.OnClick(Open(GameSession.MainMenuScene));
        if (privacyButton.Exists())
            privacyButton.OnClick(OpenPrivacy);
    }

    protected override void OnDestroy() => Preferences.Save();

    private void OpenPrivacy()
    {
        // A failure to open the centre ends here: it is logged, and the text that stood for the
        // save state tells the player.
        try
        {
            PrivacyDocuments.OpenCenter();
            saveStatus.Content = "已打开隐私与权限说明";
        }
        catch (Exception error)
        {
            saveStatus.Content = "打开失败，请稍后重试";
            Log.Exception(error);
        }
    }
}
