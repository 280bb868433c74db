namespace Pelwick.Gameplay;

/// <summary>
/// What is chosen before a battle: mode, seats, generals and roles; and the one way to another scene. A battle reads it
/// and leaves it as it is, so the same match can be set up again.
/// </summary>
/// <remarks>While one scene makes way for another, every request is dropped before it changes anything: the scene that
/// opens would not fit what had been chosen meanwhile.</remarks>
public static partial class GameSession
{
    public const string MainMenuScene = "MainMenu";
    public const string PersonalProfileScene = "PersonalProfile";
    public const string FriendRoomScene = "FriendRoom";
    public const string ModeSelectScene = "ModeSelect";
    public const string GeneralSelectScene = "GeneralSelect";
    public const string DuelScene = "Battle1v1";
    public const string TeamScene = "Battle2v2";
    public const string GeneralsScene = "Generals";
    public const string SkinsScene = "Skins";
    public const string InventoryScene = "Inventory";
    public const string SettingsScene = "Settings";
    public const string SaveSlotsScene = "SaveSlots";
    public const string ShopScene = "Shop";
    public const string RecruitmentScene = "Recruitment";
    public const string PrologueScene = "Prologue";
    public const string RankedLobbyScene = "RankedLobby";
    public const string RankedDraftScene = "RankedDraft";

    /// <summary>Generals fixed in advance, by seat; never the local one.</summary>
    private static readonly Dictionary<int, GeneralId> preparedGenerals = [];

    public static GameMode SelectedMode { get; set; } = GameMode.Duel;

    /// <summary>The local player's general, as soon as <see cref="HasGeneralSelection"/> is set.</summary>
    public static GeneralId SelectedGeneral { get; set; } = GeneralId.Tarnovel;

    public static bool HasGeneralSelection { get; set; }

    public static bool IsStoryBattle { get; set; }

    /// <summary>The main menu shows the lobby instead of the entry page.</summary>
    public static bool HasEnteredLobby { get; private set; }

    /// <summary>Counted from 1, like all seats.</summary>
    public static int SelectedLocalSeat { get; internal set; } = 1;

    /// <summary>The seats of a friend room or of the eight-seat identity match.</summary>
    public static int SelectedPlayerCount { get; internal set; } = 4;

    /// <summary>Roles prepared for an identity match, in seat order.</summary>
    public static List<Role> PreparedIdentityRoles { get; } = [];

    public static void SelectMode(GameMode mode)
    {
        switch (mode)
        {
            case GameMode.FriendRoom:
                ConfigureFriendRoom(SelectedPlayerCount);
                break;
            case GameMode.JunZheng:
                SelectJunZheng();
                break;
            case GameMode.Prologue:
                StartStoryBattle();
                break;
            default:
                BeginRankedDraft(mode);
                break;
        }
    }

    public static void StartStoryBattle()
    {
        if (GameplayScenes.IsBusy)
            return;
        SelectedMode = GameMode.Prologue;
        IsStoryBattle = true;
        SelectedGeneral = GeneralId.Tarnovel;
        SelectedLocalSeat = 1;
        SelectedPlayerCount = ModeDefinition.Of(SelectedMode).Seats;
        HasGeneralSelection = true;
        ForgetPreparations();
        LoadBattle();
    }

    public static void StartBattle()
    {
        if (GameplayScenes.IsBusy)
            return;
        IsStoryBattle = false;
        HasGeneralSelection = true;
        LoadBattle();
    }

    /// <summary>The way out of a battle that has ended.</summary>
    public static void LeaveBattle() => Load(IsStoryBattle ? PrologueScene : MainMenuScene);

    public static void ResetEntry() => HasEnteredLobby = false;

    public static void ReturnToEntry()
    {
        if (GameplayScenes.IsBusy)
            return;
        if (ProfileService.HasActiveSlot)
            ProfileService.Save();
        HasEnteredLobby = false;
        IsStoryBattle = false;
        Load(MainMenuScene);
    }

    public static void OpenSaveSelection()
    {
        if (GameplayScenes.IsBusy)
            return;
        IsStoryBattle = false;
        Load(SaveSlotsScene);
    }

    /// <summary>The player has chosen a save slot: into the lobby, or to what is left of the story.</summary>
    public static void EnterSelectedSlot()
    {
        if (GameplayScenes.IsBusy)
            return;
        IsStoryBattle = false;
        // The pages open on the general of the last choice, which may have been made in another save.
        if (!CanPick(SelectedGeneral))
            SelectedGeneral = GeneralCatalog.CreateSelectablePool().Find(CanPick);
        HasEnteredLobby = HasFinishedStory;
        Load(HasEnteredLobby ? MainMenuScene : PrologueScene);
    }

    public static void SkipStory()
    {
        if (GameplayScenes.IsBusy)
            return;
        if (!ProfileService.HasActiveSlot)
        {
            OpenSaveSelection();
            return;
        }
        TurnManager.Instance?.StopGame();
        ProfileService.CompleteStoryOpening();
        IsStoryBattle = false;
        Load(PrologueScene);
    }

    /// <summary>The one way to another scene. The main menu sends on whoever has no profile or no finished story.</summary>
    public static void Load(string sceneName)
    {
        Clock.Scale = 1;
        if (GameplayScenes.IsBusy)
            return;
        if (sceneName == MainMenuScene && HasEnteredLobby)
        {
            if (!ProfileService.HasActiveSlot)
                sceneName = SaveSlotsScene;
            else if (!HasFinishedStory)
                sceneName = PrologueScene;
        }
        // There may be room again.
        ProfileSaveSlots.SavePending();
        GameplayScenes.Load(sceneName);
    }

    /// <summary>Binds the page of a scene that has just become active.</summary>
    public static void BuildSceneUi(Scene scene)
    {
        SceneShellBootstrap.BuildScene(scene);
        if (scene.Name == MainMenuScene)
            HotUpdateLauncher.MarkHealthy();
    }

    /// <summary>The story is played and the player has a name.</summary>
    private static bool HasFinishedStory => ProfileService.StoryCompleted && !ProfileService.NeedsStoryName;

    private static void LoadBattle() => Load(ModeDefinition.Of(SelectedMode).Scene);

    internal static void ForgetPreparations()
    {
        PreparedIdentityRoles.Clear();
        preparedGenerals.Clear();
    }

    private static int DrawSeat(int seats) => Chance.Range(1, seats + 1);
}
