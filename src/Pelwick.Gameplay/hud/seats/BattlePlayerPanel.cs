namespace Pelwick.Gameplay;

/// <summary>
/// One seat as it is seen at the table: portrait, marks, worn cards, state and time. It follows its seat in every frame,
/// and a click on it picks the seat or opens its menu.
/// </summary>
public sealed partial class BattlePlayerPanel : Component
{
    private static readonly Color UnknownFallen = new(0.92f, 0.12f, 0.07f);

    /// <summary>The panels that are at the table now.</summary>
    private static readonly List<BattlePlayerPanel> shown = [];

    public bool authoredView;
    public Image authoredPortrait = null!;
    public ExpansionGeneralMarks authoredMarks = null!;
    public TargetFocusGraphic authoredFocus = null!;
    public Image authoredChain = null!;
    public Text authoredHand = null!;
    public Node authoredDying = null!;
    public Node dyingSign = null!;
    public Node authoredDeath = null!;
    public Node authoredFlip = null!;
    public Node flippedSign = null!;
    public Image authoredTimerFill = null!;
    public Node guest = null!;
    public Text guestName = null!;

    /// <summary>One line for each <see cref="EquipmentSlot"/>, with its picture and name.</summary>
    public Image[] authoredEquipment = null!;
    public Image[] gear = null!;

    /// <summary>One for each delayed trick, in the order in which they came.</summary>
    public Image[] authoredJudgments = null!;

    /// <summary>Seat and name slip bear the colour of the general's faction.</summary>
    public Image[] factionGrounds = null!;

    /// <summary>Everything that loses its colours when the seat is dead.</summary>
    public CanvasGroup living = null!;
    public Node turnGlow = null!;
    public Text deathStamp = null!;
    public Plate deathStampEdge = null!;

    /// <summary>The panel's place in a scene without a battle view; 1 shows the local seat.</summary>
    public int sceneLayoutSlot = -1;

    private bool initialAlly;
    private Button button = null!;
    private Text[] equipmentNames = [];
    private Text[] judgmentNames = [];
    private PlayerHandPreview? handPreview;

    // What is shown, so that pictures and texts are only looked up when something has changed.
    private Player? portraitOwner;
    private BattlePortraits.Look portraitLook;
    private Picture? portrait;
    private readonly WornCard?[] worn = new WornCard?[4];
    private readonly Card?[] judged = new Card?[3];

    /// <summary>The template's stamp tells no role.</summary>
    private Role stampedRole;
    private float chainedSince;

    /// <summary>All that are switched on.</summary>
    internal static IReadOnlyList<BattlePlayerPanel> Shown => shown;

    /// <summary>The seat shown.</summary>
    [NonSerialized]
    public Player? player;

    public Player? Player => player;

    /// <summary>Where effects over the portrait play.</summary>
    public Node PortraitEffectAnchor => authoredPortrait.Node.Parent!;

    public Node ShieldEffectAnchor => authoredMarks.ShieldAnchor;

    public Node SwallowedAreaAnchor => authoredMarks.SwallowedAnchor;

    public Node PersonalPileAnchor => authoredMarks.PersonalAnchor;

    private VerEzSkin FrogSkin => authoredPortrait.Node.Get<VerEzSkin>()
        ?? throw new InvalidOperationException("Player portrait is missing its authored frog presentation.");

    /// <summary>Where cards fly that are laid on the general, open or hidden.</summary>
    public Node GeneralPileAnchor(bool hidden) => authoredMarks.PileAnchor(hidden);

    /// <param name="ally">Whose side the seat is on as long as there is no local seat.</param>
    /// <param name="seatLayout">The seat is placed by the rules for its table ...</param>
    /// <param name="preserveAuthoredLayout">... or stays where the scene has it.</param>
    public void Initialize(Player owner, bool ally, bool seatLayout, bool preserveAuthoredLayout)
    {
        authoredSeatContainer = preserveAuthoredLayout;
        initialAlly = ally;
        useSeatLayout = seatLayout;
        BindSavedReferences();
        BindPlayer(owner);
        Call(Refresh);
    }

    /// <summary>Connects the parts that the panel's file gives it.</summary>
    public void BindSavedReferences()
    {
        if (!authoredView)
            throw new InvalidOperationException("Player panel requires its editor-authored view.");
        button = Node.Get<Button>()!;
        button.Clicked = HandlePanelClick;
        handPreview = authoredHand.Node.Above<PlayerHandPreview>();
        equipmentNames = Array.ConvertAll(authoredEquipment, tag => tag.Node.Find<Text>()!);
        judgmentNames = Array.ConvertAll(authoredJudgments, tag => tag.Node.Find<Text>()!);
        if (!authoredMarks.IsInitialized)
            authoredMarks.Initialize();
    }

    public void BindPlayer(Player? owner)
    {
        // The time belongs to the old seat, and is drawn below its new panel in the next frame.
        if (owner != player)
            SetResponseTimerProgress(0, visible: false);
        player = owner;
        handPreview?.Configure(owner);
        if (sceneLayoutSlot <= 0 && owner.Exists())
            sceneLayoutSlot = owner.seatIndex;
        placedFor = default;
    }

    /// <summary>Closes the window with the seat's open hand.</summary>
    public void CloseHand() => handPreview?.ClosePreview();

    public IEnumerator PlayFrogIntro() => FrogSkin.PlayIntro();

    /// <summary>Shows the awakened frog and lets it flash; runs until that is over.</summary>
    public IEnumerator PlayFrogTransformation()
    {
        var skin = FrogSkin;
        Refresh();
        yield return skin.TransformEffect();
    }

    /// <summary>Asked in every frame while somebody's time runs.</summary>
    internal static BattlePlayerPanel? Of(Player? player)
    {
        if (!player.Exists())
            return null;
        foreach (var panel in shown)
        {
            if (panel.player == player)
                return panel;
        }
        return null;
    }

    protected override void OnEnable()
    {
        shown.Add(this);
        ProfileService.SkinChanged += ForgetPortrait;
    }

    protected override void OnDisable()
    {
        shown.Remove(this);
        ProfileService.SkinChanged -= ForgetPortrait;
    }

    protected override void Frame() => Refresh();

    /// <summary>By now one question for a seat has given way to the next, and the brackets stay.</summary>
    protected override void LateFrame()
    {
        if (player.Exists())
            RefreshFocus();
    }

    private void Refresh()
    {
        if (!player.Exists())
            return;
        var turns = TurnManager.Instance;
        RefreshPortrait(turns);
        authoredMarks.Refresh(player);
        FollowSeating(turns);
        RefreshDeath(turns);
        RefreshEquipment();
        RefreshJudgments();
        handPreview?.RefreshIfOpen();

        button.Interactable = !player.IsLionForm;
        // A skill may let somebody else play in the middle of a turn.
        turnGlow.Active = player.IsAlive && turns is { IsGameRunning: true } && player == (turns.PlayPhasePlayer.OrNone() ?? turns.CurrentPlayer);
        authoredDying.Active = dyingSign.Active = player is { IsDying: true, IsDead: false, IsLionForm: false, currentHP: <= 0 } && !NewFiveController.Sustained(player);
        authoredFlip.Active = flippedSign.Active = player is { IsFlipped: true, IsAlive: true };
        RefreshChain();
        guest.Active = turns is { gameMode: GameMode.FriendRoom } && turns.LocalPlayer != player;
        guestName.Content = player.playerName;
        authoredHand.Content = SeatTexts.Join(SeatTexts.Join(player.seatIndex.ToString(), "号·"), SeatTexts.Join(player.handCards.Count.ToString(), "张"));
    }

    private void ForgetPortrait(GeneralId general) => portraitOwner = null;

    private void RefreshPortrait(TurnManager? turns)
    {
        var look = BattlePortraits.LookOf(player!);
        if (look != portraitLook || player != portraitOwner)
        {
            var (before, isSame) = (portrait, player == portraitOwner && look.General == portraitLook.General);
            (portraitOwner, portraitLook, portrait) = (player, look, BattlePortraits.Get(player));
            BattlePortraits.FillFrame(authoredPortrait, portrait, fitInside: false);
            if (isSame && before is not null && portrait is not null && before != portrait && HasForms(player!))
                BattleVfxController.Instance?.PlayFormChange(player);
        }
        var faction = FactionCatalog.ColorOf(player!.General.Faction);
        foreach (var ground in factionGrounds)
            ground.Color = faction;
        if (portrait is not null)
            authoredPortrait.Color = Color.White;
        else
            authoredPortrait.Color = IsAlly(turns) ? new(0.84f, 0.90f, 0.82f) : new(0.93f, 0.83f, 0.79f);
    }

    private static bool HasForms(Player player)
        => player.generalId is GeneralId.Korrimund or GeneralId.Trevallic or GeneralId.Sorrendt or GeneralId.King
            || (player.generalId == GeneralId.Plossen && player.pack.plossenAwakened);

    private bool IsAlly(TurnManager? turns)
        => turns?.LocalPlayer.OrNone() is { } local ? local == player || turns.AreKnownAllies(player!, local) : initialAlly;

    private void RefreshDeath(TurnManager? turns)
    {
        living.Grey = authoredDeath.Active = player!.IsDead;
        var hasRoles = turns.Exists() && (turns.IsIdentityMatch() || turns.IsLandlordMatch());
        var role = hasRoles && player.roleRevealed ? player.role : Role.None;
        if (role == stampedRole)
            return;
        stampedRole = role;
        deathStamp.Content = role == Role.None ? "已阵亡" : RoleRules.RoleName(role) + "阵亡";
        deathStamp.Color = deathStampEdge.LineColor = role == Role.None ? UnknownFallen : RoleRules.RoleColor(role);
    }

    private void RefreshFocus()
    {
        var hud = UI_MainPanel.Instance;
        var selected = player!.IsAlive && (ZodazevAssignmentUI.IsAssigned(player) || hud?.IsTargetSelected(player) == true);
        var selectable = player.IsAlive && hud is not null && (ZodazevAssignmentUI.CanSelect(player) || hud.TakesClickOn(player));
        authoredFocus.SetState(selectable, selected);
    }

    /// <summary>The chain is drawn across the portrait when the seat is chained, and glows up as it grows.</summary>
    private void RefreshChain()
    {
        var chained = player is { IsAlive: true, IsChained: true };
        if (chained && !authoredChain.Node.Active)
            chainedSince = Clock.RealTime;
        authoredChain.Node.Active = chained;
        if (!chained)
            return;
        var grown = Ease.Share(Clock.RealTime, chainedSince, chainedSince + 0.22f);
        authoredChain.Node.Scale = new(Ease.Smooth(grown), 1);
        authoredChain.Color = new(1, 0.79f, 0.18f, 0.65f + 0.35f * grown);
    }

    /// <summary>As long as a seat is looked for, a click anywhere on its panel means the seat, also on marks and badges that
    /// otherwise open something of their own.</summary>
    internal static bool TryPick(Player? player)
    {
        if (!player.Exists())
            return false;
        if (ZodazevAssignmentUI.TrySelectPlayer(player))
            return true;
        var hud = UI_MainPanel.Instance;
        if (Pointer.IsSecondHalf && hud?.IsTargetSelected(player) == true)
            return true;
        if (hud?.TakesClickOn(player) == true)
            GameAudioManager.Instance?.PlayUiClick();
        if (hud is { HasActivePlayerSelection: true })
            hud.SelectPlayerBySeat(player.seatIndex);
        else if (hud is { IsAiming: true })
            hud.SelectTargetBySeat(player.seatIndex);
        else
            return false;
        return true;
    }

    private void HandlePanelClick()
    {
        if (!TryPick(player))
            BattleAppearanceMenu.Toggle(this);
    }

    // Nothing here calls what follows.
    public void BindAuthoredSeat(Player owner) => Initialize(owner, ally: false, seatLayout: false, preserveAuthoredLayout: true);

    public void SetSceneLayoutSlot(int i) => sceneLayoutSlot = i;

    public void SetSceneSeatIndex(int i) => SetSceneLayoutSlot(i);

    public static string JoinCardNames(List<Card> cards) => cards.Count == 0 ? "无" : string.Join('、', cards.Select(card => card.DisplayName));

    public static int GetRelativeSeatIndex(int seat, int localSeat) => ((seat - localSeat) % 4 + 4) % 4;
}
