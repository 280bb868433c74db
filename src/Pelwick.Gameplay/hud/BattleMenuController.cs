/*
 * Binds the buttons of the menu once per instance, through Create, and then in Frame enables what
 * the state of the match allows and closes what no longer suits it. One window can be open at a
 * time: modal holds it. OpenAuthoredModal and CloseModal belong together, for the first stops
 * Clock.Scale and raises the menu's node, and the second restores both from the values saved in
 * between. Whether autoplay runs is kept by TurnManager; the menu switches it, covers the table
 * with its surface and has open prompts answered.
 */
namespace Pelwick.Gameplay;

/// <summary>
/// The menu of a battle: round and time, settings, ground, autoplay and escape. While one of its windows is open the game
/// stands still, and closing it gives time back the pace that it had.
/// </summary>
public sealed class BattleMenuController : Component
{
    /// <summary>
    /// In seconds. Below it the time has two parts, from it on three: 3599 is shown as 59:59, 3600
    /// as 01:00:00.
    /// </summary>
    private const int LongMatch = 3600;

    /// <summary>Whoever has pressed autoplay by mistake still answers an open question himself, in seconds.</summary>
    private const float TimeToTakeBack = 1.2f;

    public Button more = null!;
    public Button settings = null!;
    public Button background = null!;
    public Button autoplay = null!;
    public Button escape = null!;
    public Button skipStory = null!;
    public Node moreMenu = null!;
    public Node autoplaySurface = null!;
    public Node settingsModal = null!;
    public Node backgroundModal = null!;
    public Node escapeModal = null!;
    public Button settingsClose = null!;
    public Button backgroundsClose = null!;
    public Button backgroundsReset = null!;
    public Button escapeConfirm = null!;
    public Button escapeCancel = null!;
    public AuthoredVolumeView music = null!;
    public AuthoredVolumeView effects = null!;
    public AuthoredVolumeView voice = null!;
    public AuthoredToggleView fullscreen = null!;
    public AuthoredToggleView handStacked = null!;
    public Text fullscreenTitle = null!;
    public Text fullscreenDescription = null!;

    /// <summary>One for each ground, as are its frame, preview and label.</summary>
    public Button[] backgroundTiles = null!;
    public Node[] backgroundFrames = null!;
    public Image[] backgroundPreviews = null!;
    public Text[] backgroundLabels = null!;
    public BattleBackgroundController backgrounds = null!;
    public Text roundText = null!;
    public Text timeText = null!;

    /// <summary>
    /// The open window, or null. While it is set, previousTimeScale and usualIndex hold what
    /// CloseModal has to put back.
    /// </summary>
    private Node? modal;
    private float previousTimeScale = 1;
    /// <summary>
    /// The Clock.RealTime before which Frame leaves open prompts to the player, though autoplay is
    /// already on.
    /// </summary>
    private float answersFrom;
    private int usualIndex;
    /// <summary>
    /// Rounds are shown from 1 up, so -1 differs from the first one and makes the first update
    /// write the text.
    /// </summary>
    private int displayedRound = -1;
    private int displayedSeconds = -1;
    private bool authoredInitialized;

    /// <summary>The players are still looking at their roles or first hands, for a time that no window of the menu would stop.</summary>
    public static bool OpeningChoiceActive => TurnManager.Instance is { IsOpeningHandPhase: true } or { IsRevealingIdentity: true };

    private static bool IsRunningBattle
        => TurnManager.Instance is { IsGameRunning: true } && GameManager.Instance is { IsGameActive: true };

    /// <summary>Binds the menu of the battle scene that is active, once.</summary>
    public static void Create()
    {
        // A menu that already stands in the scene is preferred to a new one. Its flag keeps a
        // second call from binding the buttons again.
        var menu = Scenes.Active.Find<BattleMenuController>() ?? GameplayAssets.Create<BattleMenuController>("UI/BattleControls");
        if (!menu.authoredInitialized)
            menu.InitializeAuthored();
    }

    /// <summary>The parts that the wide layout of phones moves.</summary>
    internal Node? LayoutControl(string key) => key switch
    {
        "BattleMore" => more.Node,
        "BattleMorePanel" => moreMenu,
        "MatchTimeStatus" => timeText.Node.Parent,
        _ => null,
    };

    public void CancelAutoplay() => TurnManager.Instance?.SetLocalAutoplay(false);

    protected override void Frame()
    {
        var running = IsRunningBattle;
        // True only when IsRunningBattle has matched a TurnManager, which is why the next lines
        // use Instance without a null check.
        var usable = running && !OpeningChoiceActive;
        more.Interactable = settings.Interactable = background.Interactable = escape.Interactable = usable;
        autoplay.Interactable = usable && TurnManager.Instance!.LocalPlayer is { IsAlive: true };
        // Depends on running alone, so a story can also be skipped during the opening choice.
        skipStory.Interactable = running;

        var plays = running && TurnManager.Instance!.IsLocalAutoplay;
        // A fallen seat has nothing that the player could take over again.
        autoplaySurface.Active = plays && TurnManager.Instance!.LocalPlayer is { IsDead: false };
        // Asked again in each frame once the delay is over, so prompts that come up later in
        // autoplay are answered too.
        if (plays && Clock.RealTime >= answersFrom)
            UI_MainPanel.Instance?.ResolveAutoplayPrompt();

        UpdateMatchStats(TurnManager.Instance);
        if (moreMenu.Active && (!usable || IsPressedOutside()))
            moreMenu.Active = false;
        // Set after the panel may have been closed above, so that the button follows in the same
        // frame.
        more.Node.Get<EscapeButton>()!.Enabled = moreMenu.Active;
        // A match that ends under an open window would otherwise leave the time scale at 0. The
        // opening choice alone does not close it.
        if (modal is not null && !running)
            CloseModal();
    }

    /// <summary>
    /// Clock.Scale outlives this node: destroyed with a window open, the menu would leave time
    /// standing still.
    /// </summary>
    protected override void OnDestroy() => CloseModal();

    private void InitializeAuthored()
    {
        authoredInitialized = true;
        // Without a TurnManager the mode selected for the session decides the ground.
        backgrounds.Initialize(TurnManager.Instance?.gameMode ?? GameSession.SelectedMode);
        more.OnClick(ToggleMore);
        settings.OnClick(OpenSettings);
        background.OnClick(OpenBackgrounds);
        autoplay.OnClick(StartAutoplay);
        escape.OnClick(RequestEscape);
        skipStory.OnClick(GameSession.SkipStory);
        settingsClose.OnClick(CloseModal);
        backgroundsClose.OnClick(CloseModal);
        backgroundsReset.OnClick(ResetAuthoredBackground);
        escapeCancel.OnClick(CloseModal);
        escapeConfirm.OnClick(ConfirmAuthoredEscape);
        skipStory.Node.Active = GameSession.IsStoryBattle;
        moreMenu.Active = autoplaySurface.Active = settingsModal.Active = backgroundModal.Active = escapeModal.Active = false;
    }

    private void UpdateMatchStats(TurnManager? turns)
    {
        var round = Math.Max(1, Expansion16Controller.RoundNumber);
        if (round != displayedRound)
        {
            displayedRound = round;
            roundText.Content = $"第 {round} 轮";
        }
        var seconds = (int)(turns?.MatchElapsedSeconds ?? 0);
        // Frame comes here each time, but the text is built anew only when the whole second has
        // changed.
        if (seconds == displayedSeconds)
            return;
        displayedSeconds = seconds;
        var minutes = seconds / 60;
        // For 3725 seconds minutes is 62, which gives 01:02:05.
        timeText.Content = seconds < LongMatch
            ? $"时间 {minutes:00}:{seconds % 60:00}"
            : $"时间 {minutes / 60:00}:{minutes % 60:00}:{seconds % 60:00}";
    }

    /// <summary>
    /// A press over nothing counts as outside. One on the more button does not: the panel would
    /// close here, and the button's own click would open it again.
    /// </summary>
    private bool IsPressedOutside()
        => Pointer.WasPressed && Pointer.Over?.IsBelow(moreMenu) != true && !Pointer.IsWithin(more.Node);

    private void ToggleMore()
    {
        if (modal is not null || !IsRunningBattle || OpeningChoiceActive)
            return;
        moreMenu.Active = !moreMenu.Active;
        Pointer.Renew(more.Node);
    }

    /// <summary>
    /// Returns false and changes nothing when a window is already open or the battle does not allow
    /// one, so callers fill a window only after true.
    /// </summary>
    private bool OpenAuthoredModal(Node view)
    {
        if (modal is not null || !IsRunningBattle || OpeningChoiceActive)
            return false;
        moreMenu.Active = false;
        PlayerInfoPanel.Instance?.Hide();
        // Must be read before the scale is set to 0. The check for an open window above keeps a
        // second opening from saving that 0 as the pace to return to.
        previousTimeScale = Clock.Scale;
        Clock.Scale = 0;
        modal = view;
        view.Active = true;
        view.Index = int.MaxValue;
        // For as long as it is open it also lies over the windows that a click on a seat has opened.
        usualIndex = Node.Index;
        Node.Index = int.MaxValue;
        return true;
    }

    private void CloseModal()
    {
        // May be called with nothing open, as StartAutoplay does: scale and index then stay as
        // they are, and only the preferences are saved.
        if (modal is not null)
        {
            modal.Active = false;
            modal = null;
            Node.Index = usualIndex;
            Clock.Scale = previousTimeScale;
        }
        Preferences.Save();
    }

    private void OpenSettings()
    {
        if (!OpenAuthoredModal(settingsModal))
            return;
        var audio = GameAudioManager.EnsureExists();
        music.Bind(audio.MusicVolume, audio.SetMusicVolume);
        effects.Bind(audio.EffectsVolume, audio.SetEffectsVolume);
        voice.Bind(audio.VoiceVolume, audio.SetVoiceVolume);
        ScreenSwitch.Bind(fullscreen, fullscreenTitle, fullscreenDescription);
        handStacked.Bind(UI_MainPanel.StacksHand, stacked => UI_MainPanel.StacksHand = stacked);
    }

    private void OpenBackgrounds()
    {
        if (OpenAuthoredModal(backgroundModal))
            RefreshBackgrounds();
    }

    private void RefreshBackgrounds()
    {
        for (var i = 0; i < backgroundTiles.Length; i++)
        {
            // The click handler below needs its own copy, for by the time of a click the shared i
            // has run to the end of the array.
            var index = i;
            var selected = index == backgrounds.SelectedIndex;
            backgroundPreviews[index].Picture = backgrounds.Preview(index);
            backgroundPreviews[index].Color = backgrounds.PreviewColor(index);
            backgroundLabels[index].Content = selected ? "免费 · 已使用" : "免费 · 点击使用";
            backgroundLabels[index].Color = selected ? GameUiTheme.SoftGold : GameUiTheme.SecondaryText;
            backgroundFrames[index].Active = selected;
            var tile = backgroundTiles[index];
            tile.Node.Get<Plate>()!.Color = selected ? GameUiTheme.SelectedSurface : GameUiTheme.Glass;
            tile.Interactable = backgrounds.CanShow(index);
            tile.OnClick(() =>
            {
                // When the ground is not applied, the tiles keep the selection that they show.
                if (backgrounds.Apply(index, save: true))
                    RefreshBackgrounds();
            });
        }
    }

    private void ResetAuthoredBackground()
    {
        backgrounds.RestoreModeDefault();
        RefreshBackgrounds();
    }

    private void StartAutoplay()
    {
        moreMenu.Active = false;
        // Time has to run again before the computer plays on.
        CloseModal();
        TurnManager.Instance?.SetLocalAutoplay(true);
        // Pressed at 10.0, autoplay leaves an open question alone until 11.2.
        answersFrom = Clock.RealTime + TimeToTakeBack;
        // Nobody can scroll the log while the computer plays.
        UI_MainPanel.Instance?.ShowLatestLog();
    }

    private void RequestEscape() => OpenAuthoredModal(escapeModal);

    private void ConfirmAuthoredEscape()
    {
        // Closing first gives time its pace back before the battle is forfeited and left.
        CloseModal();
        GameManager.Instance?.ForfeitBattle();
        GameSession.LeaveBattle();
    }

    // Nothing here calls what follows.
    public void OpenEscapeConfirmation() => RequestEscape();
}
