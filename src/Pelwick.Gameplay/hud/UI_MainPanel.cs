namespace Pelwick.Gameplay;

/// <summary>
/// The battle screen: the local seat's hand and skills, the questions that the rules ask, flights and the log. What it
/// does lies in one file per topic; this one holds the state, which all of them share.
/// </summary>
public partial class UI_MainPanel : Singleton<UI_MainPanel>
{
    /// <summary>For every question, whatever its caller asks for; in seconds of the decision clock.</summary>
    public const float DecisionTimeLimit = 15;

    public const string PlayPhasePrompt = "出牌：选牌和目标后确定；有选择时取消清选择，无选择时回合结束";

    // What the scene gives the panel. A panel without a scene, as in tests, has none of it: everything but the binding
    // goes through the names below, which may be missing.
    public bool authoredView;
    public Picture? authoredEndTurn;
    public Button[] authoredSkills = null!;
    public AuthoredCardFaceView authoredAreaCard = null!;
    public Text authoredAreaSection = null!;
    public Text authoredAreaEmpty = null!;
    public Button authoredHiddenChoice = null!;
    public Node authoredCardBack = null!;
    public Text authoredEnemyCount = null!;
    public Text authoredDrawCount = null!;
    public Text authoredPlayedName = null!;
    public Text authoredPlayedSuit = null!;
    public Text authoredLocalAreas = null!;
    public Text authoredEnemyAreas = null!;
    public Text authoredDescription = null!;
    public Image authoredDescriptionBackground = null!;
    public Node authoredDescriptionShade = null!;
    public Text authoredPrompt = null!;
    public Image authoredPromptBackground = null!;
    public Image authoredActionBackground = null!;
    public Text authoredLog = null!;
    public Image authoredLogBackground = null!;
    public ScrollView authoredLogScroll = null!;
    public Button authoredLogToggle = null!;
    public Button authoredZhangBa = null!;
    public Button authoredRecast = null!;
    public Node authoredLocalCards = null!;
    public Node authoredEnemyCards = null!;

    /// <summary>One hand card; flights show their cards with it too.</summary>
    public Template CardPrefab = null!;

    /// <summary>A row inside a view that scrolls sideways.</summary>
    public Node CardItemParent = null!;

    public Button Confirm_Button = null!;
    public Button Cancel_Button = null!;
    public Picture Confirm_Button_Normal = null!;
    public Picture Confirm_Button_Disable = null!;
    public Text Player_HP_Text = null!;
    public Text Enemy_HP_Text = null!;

    /// <summary>The card that is being used, in the middle of the table; transparent while there is none.</summary>
    public Image UserCardEF_Image = null!;

    // How skill buttons stand on the wide page of a phone.
    public Vector2 MobileSkillSize { get; set; } = new(166, 58);

    public Vector2 MobileSkillFirstPosition { get; set; } = new(-388, 220);

    public float MobileSkillSpacing { get; set; } = 14;

    public float MobileSkillFontSize { get; set; } = 24;

    internal Text? enemyHandCountText => authoredEnemyCount;

    /// <summary>Where cards of a seat without a panel come from.</summary>
    internal Node? enemyCardSource => authoredEnemyCount?.Node.Parent;

    internal Text? drawPileCountText => authoredDrawCount;

    internal Node? drawPileSource => authoredDrawCount?.Node.Parent;

    internal Text? processingCardText => authoredPlayedName;

    internal Text? processingCardSuitText => authoredPlayedSuit;

    internal Text? localAreaText => authoredLocalAreas;

    internal Text? enemyAreaText => authoredEnemyAreas;

    internal Text? cardDescriptionText => authoredDescription;

    internal Image? cardDescriptionBubble => authoredDescriptionBackground;

    internal Text? responsePromptText => authoredPrompt;

    internal Image? responsePromptBackground => authoredPromptBackground;

    internal Image? actionBarBackground => authoredActionBackground;

    internal Text? combatLogText => authoredLog;

    internal Image? combatLogBackground => authoredLogBackground;

    internal ScrollView? combatLogScroll => authoredLogScroll;

    internal Node? localAreaCards => authoredLocalCards;

    internal Node? enemyAreaCards => authoredEnemyCards;

    /// <summary>The seat whose hand and questions are shown: the local one.</summary>
    internal Player? currentPlayer;

    /// <summary>By the card's place in the hand, which is not its place on the screen once the hand is sorted.</summary>
    internal readonly Dictionary<int, UI_CardItem> cardItems = [];

    /// <summary>Button i stands for the i-th skill shown.</summary>
    internal readonly List<Button> generalSkillButtons = [];

    internal Picture? processingFallbackSprite;

    /// <summary>The prompt line, as long as the local player is the one who is asked.</summary>
    internal string localResponsePrompt = "";

    // The play phase.
    internal int selectedCardIndex = -1;

    /// <summary>In the order in which they were picked.</summary>
    internal readonly List<Player> selectedPlayTargets = [];

    /// <summary>Cards and targets may be picked and played.</summary>
    internal bool playPhaseActive;

    /// <summary>Something the player has started is running, and the table takes no further input but answers.</summary>
    internal bool isActing;

    /// <summary>A card or skill started here is taking effect; the play timer stands still.</summary>
    internal bool cardResolutionActive;

    /// <summary>What the player has started and what has not ended yet, also in a play phase that another one interrupts.</summary>
    public int ActionsUnderWay { get; private set; }

    /// <summary>A skill started from its button is running ...</summary>
    internal bool activePlaySkill;

    /// <summary>... and has really fired: from here on the player cannot back out of it.</summary>
    internal bool activePlaySkillCommitted;

    /// <summary>丈八蛇矛: two hand cards are picked to serve as one attack.</summary>
    internal bool zhangBaSkillActive;

    /// <summary>Places in the hand, in the order in which they were picked.</summary>
    internal readonly List<int> skillCardIndices = [];

    /// <summary>A card is picked that a general's skill turns into another.</summary>
    internal bool generalSkillActive;

    /// <summary>That card, when it is one of the seat's equipment.</summary>
    internal Card? generalSkillEquipmentCard;

    internal bool feedingFishSelection;

    // One card to play outside the play phase.
    internal bool singleCardPlayActive;
    internal bool singleCardPlayResolved;
    internal AiStrategy.Decision? singleCardPlayResult;
    internal string? singleCardPlayPrompt;

    // Answer with a card of certain types.
    internal bool responseActive;
    internal bool responseResolved;
    internal bool responseSucceeded;
    internal readonly HashSet<CardType> allowedResponseTypes = [];
    internal CardType? selectedResponseType;

    // Discard down to the hand limit.
    internal bool discardPhaseActive;
    internal bool discardPhaseResolved;
    internal int discardRemaining;
    internal readonly HashSet<int> discardCardIndices = [];

    // Pick a card of another seat's areas.
    internal bool areaSelectionActive;
    internal bool areaSelectionResolved;
    internal Player? areaSelectionTarget;
    internal Card? areaSelectionResult;
    internal Func<Card, bool>? areaSelectionFilter;
    internal bool areaSelectionCanCancel;

    /// <summary>The hand is offered face down.</summary>
    internal bool areaSelectionAllowHiddenHand;

    /// <summary>The picked card leaves its area at once.</summary>
    internal bool areaSelectionRemoveSelected = true;

    // Pick a hand card.
    internal bool handCardSelectionActive;
    internal bool handCardSelectionResolved;
    internal bool handCardSelectionCanCancel;
    internal Func<Card, bool>? handCardSelectionFilter;
    internal Card? handCardSelectionResult;

    /// <summary>The card is to serve as one of this type.</summary>
    internal CardType? handCardSelectionResponseAs;
    internal string handCardSelectionPrompt = "";

    // Pick one of several public cards.
    internal bool cardPoolSelectionActive;
    internal List<Card>? autoplayCardPool;
    internal Card? cardPoolSelectionResult;

    // Yes or no.
    internal bool optionalActionActive;
    internal bool optionalActionResolved;
    internal bool optionalActionAccepted;

    // Pick a seat.
    internal bool playerSelectionActive;
    internal Player? playerSelectionResult;

    /// <summary>No arrow tells the others who was picked.</summary>
    internal bool playerSelectionSecret;

    /// <summary>There is no way out, but the time may run out.</summary>
    internal bool playerSelectionMandatory;
    internal Func<Player, bool>? playerSelectionFilter;

    // Pick several seats.
    internal bool frogTargetSelection;
    internal bool frogTargetsConfirmed;
    internal int frogTargetMax = int.MaxValue;
    internal readonly List<Player> frogTargets = [];

    // Pick cards or seats for a skill.
    internal bool nativeCards;
    internal bool nativeTargets;
    internal bool nativeFinished;
    internal bool nativeConfirmed;

    /// <summary>There is no way out, and what is picked when the time runs out counts.</summary>
    internal bool nativeMandatory;
    internal int nativeMin;
    internal int nativeMax;
    internal bool nativeDifferentSuits;
    internal Func<Card, bool>? nativeCardFilter;
    internal readonly List<Card> nativePool = [];
    internal readonly List<Card> nativeChosenCards = [];
    internal readonly List<Player> nativePlayerPool = [];
    internal readonly List<Player> nativeChosenPlayers = [];

    // Timers and what moves over the table.
    internal Routine? actorTimerCoroutine;
    internal BattlePlayerPanel? actorTimerPanel;

    /// <summary>Open windows that show the time themselves.</summary>
    internal int modalDecisionTimers;

    internal int discardAnimations;
    internal Node? judgmentOverlay;

    /// <summary>The window with the cards on a general that the player is looking at.</summary>
    internal Node? inspectedPile;

    /// <summary>Every line of the battle, oldest first.</summary>
    internal readonly List<string> combatLogHistory = [];
}
