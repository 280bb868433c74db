namespace Pelwick.Gameplay;

/// <summary>
/// The referee of one battle: the seats in turn order, whose turn it is and which phase runs, who is dying, who has
/// died and who has won. All rules and skills reach the running battle through its <c>Instance</c>.
/// </summary>
public partial class TurnManager : Singleton<TurnManager>
{
    // The match.
    public GameMode gameMode = GameMode.Duel;
    private bool isGameRunning;
    private bool seatingInitialized;
    private bool identityMatchActive;
    private bool landlordMatchActive;
    private bool teamDeathDrawActive;
    private bool isTwoAgainstTwo;
    private float matchStartTime;
    private float completedMatchSeconds;

    // The table. The list is the turn order; dead seats keep their places, and their turn slots still come round.
    public List<Player> players = [];
    private int currentPlayerIndex;

    // Rounds begin before the slot of one seat.
    private Player? roundStartPlayer;
    private int roundStartPlayerIndex;
    private bool firstTurnOfGame = true;
    private bool suppressRoundStart;

    // The running turn.
    private int enemyKillsThisTurn;
    private bool inDrawPhase;
    private Player? activePlayPhasePlayer;
    private bool forceEndPlayPhase;

    // The human play phase. The deadline is a point on the decision clock.
    private bool waitingForHumanTurn;
    private float humanPlayDeadline;

    // The computer play phase: its seat, the thinking time left in seconds, and the routine that plays the cards.
    private Player? aiPlayTimerOwner;
    private float aiPlayTimeRemaining;
    private int aiPlayDecisionDepth;
    private int aiPlayResolutionDepth;
    private Routine? aiPlayRoutine;

    // Play phases outside a seat's own turn.
    private int extraPlayDepth;
    private Player? unrestrictedExtraPlayPlayer;
    private readonly Queue<QueuedPlayPhase> queuedPlayPhases = [];
    private bool runningQueuedPhases;
    private readonly Stack<SuspendedPlayPhase> suspendedPlayPhases = [];

    // Dying, death and the ways back.
    private readonly HashSet<Player> resolvingDyingPlayers = [];
    private readonly HashSet<Player> handledDeaths = [];
    private readonly List<Routine> cardsOnTheirWay = [];
    private int deathPipelineDepth;
    private bool pendingVictoryCheck;

    /// <summary>空城计 is asking for one empty hand; the others come after it.</summary>
    public bool resolvingEmptyHandRequests;

    /// <summary>Keeps the bites that wait for their turn from being started twice.</summary>
    public bool resolvingBites;

    /// <summary>The seat that the human plays.</summary>
    public Player? LocalPlayer { get; set; }

    /// <summary>The computer plays the local seat for now.</summary>
    public bool IsLocalAutoplay { get; private set; }

    public OpeningHandPhase? OpeningHandPhase { get; private set; }

    /// <summary>The seat whose turn is being played; none between turns and while the slot of a dead seat passes.</summary>
    public Player? ResolvingTurnPlayer { get; internal set; }

    public bool IsGameRunning => isGameRunning;

    public bool IsOpeningHandPhase => OpeningHandPhase is { Active: true };

    /// <summary>The local player looks at its role.</summary>
    public bool IsRevealingIdentity { get; private set; }

    public float MatchElapsedSeconds => isGameRunning ? Math.Max(0, Clock.Time - matchStartTime) : completedMatchSeconds;

    public Player? CurrentPlayer => players.Count > 0 ? players[currentPlayerIndex] : null;

    public bool IsInDrawPhase => inDrawPhase && extraPlayDepth == 0;

    public bool IsPlayPhaseActive => activePlayPhasePlayer.Exists();

    public Player? PlayPhasePlayer => activePlayPhasePlayer;

    public bool IsInOwnPlayPhase(Player? player) => player.Exists() && player == activePlayPhasePlayer;

    public bool IsLandlordMatch() => landlordMatchActive;

    public bool IsIdentityMatch() => identityMatchActive;
}
