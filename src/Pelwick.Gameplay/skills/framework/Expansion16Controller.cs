namespace Pelwick.Gameplay;

/// <summary>
/// The hub through which the rules reach every skill: who has which skill, the card uses in progress, the hooks of each
/// battle event, and the questions and card moves of which skills are made. A skill has no object; it is its name.
/// </summary>
public static partial class Expansion16Controller
{
    private static readonly Color AnnouncementColor = new(0.95f, 0.68f, 0.25f);
    private static readonly Color SceneColor = new(1, 0.73f, 0.24f);

    /// <summary>The one card that every rider of 骑豹 shows as its horse.</summary>
    public static readonly Card SnowLeopard = new SnowLeopardCard();

    /// <summary>Skills that their holder starts with a button.</summary>
    public static readonly HashSet<string> ActiveSkills =
    [
        "天皇征讨", "天皇诏令", "味真足", "求玩", "啤酒洗礼", "糖答", "偷取", "做鸡", "制作成吉思鸡", "武士斩",
        "理塘", "势拼", "卖瓜", "重组Zodazev", "烂姜", "赴阉", "凶悍",
    ];

    /// <summary>Skills of the earlier generals that 偷取 may copy.</summary>
    public static readonly HashSet<string> LegacyCopies =
    [
        "武圣", "龙胆", "烈弓", "穿杨", "铁骑", "蛙志", "神怒", "肘击", "大狗嚼", "我的刀盾", "八嘎呀楼", "送橘",
        "外卖", "帝王", "Ostravel憾地掌", "双雄", "雨中跳舞", "蛊惑", "飞脚", "咕咕嘎嘎", "咕嘎", "饱食", "狂怒", "挥霍", "空城计",
    ];

    /// <summary>The card uses in progress, the innermost last.</summary>
    private static readonly List<UseFrame> frames = [];

    // Events that wait for a moment at which a question may be asked.
    private static readonly Queue<Player> horseEvents = new();
    private static readonly Queue<Player> darkEquipment = new();
    private static readonly Queue<Player> deaths = new();

    /// <summary>饮血: chances of 乱战 that each holder has won and not yet spent.</summary>
    private static readonly Dictionary<Player, int> blood = [];

    private static bool drainingEquipment;
    private static bool syncingHeal;
    private static bool resolvingDeaths;

    private static int linkedDamageDepth;
    private static int reflectionDepth;
    private static int deathDepth;
    private static int healthTargetDepth;

    /// <summary>0 until the first round begins.</summary>
    public static int RoundNumber { get; private set; }

    /// <summary>Forgets the last battle; the seats forget theirs in their own reset.</summary>
    public static void Reset()
    {
        ZodazevController.Reset();
        NewFiveController.Reset();
        ResetMelonShelter();
        frames.Clear();
        horseEvents.Clear();
        darkEquipment.Clear();
        deaths.Clear();
        blood.Clear();
        drainingEquipment = syncingHeal = resolvingDeaths = false;
        linkedDamageDepth = reflectionDepth = deathDepth = healthTargetDepth = 0;
        RoundNumber = 0;
    }

    /// <summary>Leaves a depth that was entered before; harmless when a new battle has zeroed it meanwhile.</summary>
    private static void Leave(ref int depth) => depth = Math.Max(0, depth - 1);

    /// <summary>A faulty skill costs a log line; the rest of the hook goes on.</summary>
    private static IEnumerator Guarded(IEnumerator? routine) => Routine.Guarded(routine);
}
