namespace Pelwick.Gameplay;

/// <summary>
/// The hub through which the rules reach every skill: who has which skill, the card uses in progress, the hooks of each
/// battle event, and the questions and card moves of which skills are made. A skill has no object; it is its name.
/// </summary>
public static partial class Expansion16Controller
{
    private static readonly Color AnnouncementColor = new(0.95f, 0.68f, 0.25f);

    // Skill scenes: most of them, those of a sacrifice or a gamble, those of the dead.
    private static readonly Color SceneGold = new(1, 0.73f, 0.24f);
    private static readonly Color SceneOrange = new(1, 0.48f, 0.14f);
    private static readonly Color SceneViolet = new(0.64f, 0.36f, 1);

    /// <summary>The one card that every rider of 骑豹 shows as its horse.</summary>
    public static readonly Card SnowLeopard = new SnowLeopardCard();

    /// <summary>The card uses in progress, the innermost last.</summary>
    private static readonly List<UseFrame> frames = [];

    // Events that wait for a moment at which a question may be asked.
    private static readonly Queue<Player> horseEvents = new();
    private static readonly Queue<Player> darkEquipment = new();
    private static readonly Queue<Player> deaths = new();

    private static bool drainingEquipment;
    private static bool syncingHeal;
    private static bool resolvingDeaths;

    /// <summary>For each damage that 对峙 is sharing, how many uses were in progress when it began.</summary>
    private static readonly Stack<int> sharedDamage = new();

    /// <summary>The same for damage that 漂泊 is turning back.</summary>
    private static readonly Stack<int> reflectedDamage = new();

    private static int deathDepth;
    private static int healthTargetDepth;

    /// <summary>0 until the first round begins.</summary>
    public static int RoundNumber { get; private set; }

    /// <summary>Forgets the last battle; the seats forget theirs in their own reset.</summary>
    public static void Reset()
    {
        TrevallicController.Reset();
        KorrimundController.Reset();
        NewGeneralsController.CurrentTargetCard = null;
        ZodazevController.Reset();
        NewFiveController.Reset();
        ResetMelonShelter();
        frames.Clear();
        horseEvents.Clear();
        darkEquipment.Clear();
        deaths.Clear();
        blood.Clear();
        drainingEquipment = syncingHeal = resolvingDeaths = resolvingBlood = false;
        sharedDamage.Clear();
        reflectedDamage.Clear();
        deathDepth = healthTargetDepth = 0;
        RoundNumber = 0;
    }

    /// <summary>Leaves a depth that was entered before; harmless when a new battle has zeroed it meanwhile.</summary>
    private static void Leave(ref int depth) => depth = Math.Max(0, depth - 1);

    /// <summary>A faulty skill costs a log line; the rest of the hook goes on.</summary>
    private static IEnumerator Guarded(IEnumerator? routine) => Routine.Guarded(routine);
}
