/*
 * Keeps the skills and definitions of its generals in two static tables under the same GeneralId
 * keys, and picks the portrait that fits a general's state in battle. The static constructor fills
 * both tables through Add, with skill records built by S; a skill that another skill grants or
 * contains is nested in that skill as a sub-skill. Texts that stand in constants are shared with
 * the records built here. Portrait first asks Contains, then turns the seat's state into a form,
 * and keeps each finished address in a cache under general and form.
 */
namespace Pelwick.Gameplay;

/// <summary>The generals 28 to 56, and the skill records that a battle makes while it runs.</summary>
/// <remarks>The first characters of a skill's text decide its kind, and the rules act on that.</remarks>
public static class Expansion16Catalog
{
    /// <summary>
    /// Used for the sub-skill that 绳法 grants. It opens with 派生技, and since the opening characters
    /// decide a skill's kind, a rewording has to leave them in front.
    /// </summary>
    public const string ChengEText =
        "派生技，你对其他角色造成伤害后，摸一张牌并判定：红色，将判定牌交给一名其他角色；黑色，立即按正常距离和目标规则使用此判定牌，不受且不计入次数限制。无法使用则弃置。";

    /// <summary>
    /// Belongs to a skill that is built with active set to true. The limit of once per phase has to
    /// stay at the start of the text, where the kind is read.
    /// </summary>
    public const string ChickenCraftText =
        "出牌阶段限一次，弃置一张【火杀】或【火攻】及四种花色的全部食材，获得一张【成吉思鸡】。对一名角色使用【成吉思鸡】后，其摸四张牌，体力上限+2，回复2点体力，使用【杀】的次数永久+1。";

    /// <summary>
    /// The weaker form, which is a skill of its own from the start; the stronger one below hangs
    /// under 坠海 as a sub-skill.
    /// </summary>
    public const string QuennetBeforeText = "其他角色进入濒死时，你可以失去1点体力，令其回复1点体力；你进入濒死时，可以摸两张牌。";

    public const string QuennetAfterText =
        "其他角色进入濒死时，你可以失去1点体力，令其回复1点体力并摸一张牌；你受到伤害或失去体力时，可以摸X张牌（X为此时已损失的体力值）。";

    /// <summary>
    /// Text of the skill that 减肥 grants. It starts with 锁定技, which has to stay the first word for
    /// the rules to see its kind.
    /// </summary>
    public const string TaiShanText =
        "锁定技，使用杀或伤害锦囊时，体力上限-1且此牌伤害+1；使用单目标非伤害普通锦囊时，体力上限-1且可增加一个合法目标。回合结束时，体力上限-1并摸两张牌。";

    /// <summary>
    /// Used twice, under 成神 and in ReassembleSkill, so that both records of Zodazev read the same.
    /// </summary>
    private const string ZodazevText = "锁定技，你每打出五张牌，摸一张牌并回复1点体力。";

    /// <summary>
    /// Filled only by Add, with the same keys as Skills. Contains looks here, so an entry added to
    /// just one of the two tables would leave them in disagreement.
    /// </summary>
    public static readonly Dictionary<GeneralId, GeneralDefinition> Generals = [];

    /// <summary>
    /// Each list holds just the skills passed directly to Add, in that order; nested ones are
    /// reached through their parent. Sorrendt, for example, has three entries, and 泰山压顶 is found
    /// inside the third.
    /// </summary>
    public static readonly Dictionary<GeneralId, List<GeneralSkillDefinition>> Skills = [];

    /// <summary>Addresses of portraits, by general and form.</summary>
    private static readonly Dictionary<(GeneralId, string), string> portraits = [];

    /// <summary>Skills that nobody can copy.</summary>
    public static readonly HashSet<string> Special =
    [
        "鼓舞士气", "天皇诏令", "大胃袋", "减肥", "泰山压顶", "最终兵器", "双绷", "极恶", "高领", "冷藏", "唐笑", "化作沥青",
        "冰霜行者", "痞帅", "武士道", "势拼", "赴阉",
    ];

    /// <summary>
    /// Runs once, after the field initializers, so the tables exist before the first Add. Reading a
    /// constant such as ChengEText does not trigger it, because constants are copied into the
    /// caller at compile time. Add writes by key, so a second call for the same general would
    /// silently replace the first.
    /// </summary>
    static Expansion16Catalog()
    {
        Add(GeneralId.BorderCollie, "军师边牧", 3,
            S("观星", "准备阶段，你可以整理牌堆顶五张牌；出牌阶段开始时与结束阶段，你可以展示牌堆顶三张或牌堆底五张牌，按花色与点数获得牌或造成伤害。"),
            S("炸鱼", "你受到伤害后，可以展示牌堆顶五张牌，至多获得其中两张。"));
        Add(GeneralId.Emperor, "苍诏", 5,
            S("天皇征讨", "出牌阶段，每名其他角色限一次，你令其摸一张牌，然后其对另一名角色使用一张【杀】，否则视为你对其使用【杀】。", true),
            S("鼓舞士气", "锁定技，结束阶段，你失去1点体力，令任意名同势力角色各摸一张牌，然后视为使用【万箭齐发】。"),
            S("天皇诏令", "主公技，限定技。出牌阶段，你选择一名同势力角色，此后其【杀】造成伤害后，你摸一张牌。", true));
        // 泰山压顶 is nested in 减肥 and not listed beside it, because the general does not have it
        // until he awakens. The explicit false before it is needed: sub-skills can only follow the
        // active argument.
        Add(GeneralId.Sorrendt, "贲味足", 4,
            S("大胃袋", "锁定技，结束阶段，你的体力与体力上限翻倍。"),
            S("味真足", "出牌阶段限一次，你可以弃置一张牌并回复1点体力；若为红桃，体力上限+1并摸两张牌。", true),
            S("减肥", "觉醒技，准备阶段，若你已发动两次【大胃袋】，将体力上限改为当前体力，失去【大胃袋】与【味真足】，获得【泰山压顶】。", false,
                S("泰山压顶", TaiShanText)));
        Add(GeneralId.OneOneSeven, "117", 3,
            S("求玩", "出牌阶段限X次（X为你的体力），你令一名其他角色选择：对你使用一张【杀】，或交给你一张牌。", true),
            S("神权", "你每受到1点伤害后，可以亮出牌堆顶一张牌，弃置一张同花色牌以获得之并回复1点体力；每种花色每回合限一次。"));
        // 乱战 is marked 派生技 in its text but stands as a skill of its own here, so this general's
        // list has three entries.
        Add(GeneralId.Dazirod, "堇刃（战斗形态）", 3,
            S("饮血", "场上每造成2点伤害，你可以弃置一张牌，发动【乱战】。"),
            S("乱战", "派生技，判定并从你起按座次数至判定点数，视为对该角色使用【杀】；若数到自己，先摸两张牌。"),
            S("最终兵器", "亡计，你阵亡时，依次发动等同于存活角色数的【乱战】。"));
        Add(GeneralId.BearPair, "苍褐双熊", 4,
            S("双绷", "转换技，阳：其他角色使用【杀】或锦囊牌指定你时，你可以令其体力与你的差距反转；阴：你受到伤害后，可以调整伤害来源的手牌。"));
        Add(GeneralId.Belial, "黯劫", 5,
            S("暗力", "你使用黑色【杀】时，可以与目标拼点，若你赢，此【杀】对其伤害+1，若你没赢，摸一张牌；你使用黑色牌时可以多指定目标。"),
            S("极恶", "锁定技，你的黑色拼点牌点数+3，并获得对方的黑色拼点牌。"));
        Add(GeneralId.Wimbrace, "申满注", 3,
            S("高领", "锁定技，准备阶段，若其他角色与你的距离均大于1，你令一名角色获得一张【土豆】。"),
            S("投入", "出牌阶段，每种花色限一次，你使用【杀】或普通锦囊牌时，可以弃置任意张同花色牌，令此牌多结算等量次数。"));
        Add(GeneralId.King, "king", 4,
            S("冷藏", "锁定技，游戏开始时，你进入冷藏，直到你的第一个回合开始；冷藏中你不能使用牌，也不受到伤害。"),
            S("啤酒洗礼", "出牌阶段限一次，你可以弃置任意张牌并摸等量的牌，令等量名角色饮酒，其下一张【杀】伤害+1。", true));
        Add(GeneralId.Anon, "阳铃", 3,
            S("唐笑", "锁定技，你每回合首次使用或打出每种类别的牌后，摸一张牌。"),
            S("圣爱", "你于出牌阶段使用过三种类别的牌后，可以令自己与一名其他角色得到恩惠。"));
        // Three generals have a skill called 化作沥青, each with a different text, so the name alone
        // does not tell which one is meant. The single entry in Special covers all three, as it
        // goes by name.
        Add(GeneralId.OstravelCat, "Ostravel猫", 3,
            S("Ostravel", "你与一名其他角色对峙：一方受到伤害或回复体力时，另一方也受到同样的影响；你受到伤害后可以重新选择对峙角色。"),
            S("嚼口香糖", "你受到伤害后，可以判定：红色，回复1点体力；黑色，摸一张牌。"),
            S("化作沥青", "锁定技，有角色装备坐骑牌时，你受到1点伤害。"));
        Add(GeneralId.DouBao, "豆包", 3,
            S("糖答", "出牌阶段，你令一名其他角色交给你一张手牌，再翻开牌堆一端的一张牌：类别相同，其摸两张牌，此技能本回合失效；不同，将所得牌置于牌堆一端。", true),
            S("奇应", "你受到伤害后，可以将一张牌置于牌堆一端，获得牌堆另一端的一张牌。"));
        Add(GeneralId.Ilvarsk, "寒步客", 4,
            S("偷取", "出牌阶段限两次，你可以弃置一张牌，复制一名其他角色的一个技能，直到你的下回合开始。", true),
            S("冰霜行者", "锁定技，你不会失去体力；你失去复制的技能时摸一张牌。"));
        Add(GeneralId.Chicken, "鸡佬", 4,
            S("做鸡", "出牌阶段限两次，你可以将不同花色的手牌置为食材，从弃牌堆随机获得一张【火杀】或【火攻】。", true),
            S("护客", "一名角色濒死时，你可以移去一张食材，令其回复1点体力，你与其各摸一张牌。"),
            S("制作成吉思鸡", ChickenCraftText, true));
        Add(GeneralId.Coke, "coke", 4,
            S("痞帅", "锁定技，游戏开始时，你装备牌堆中的装备牌；你每回合可多使用X张【杀】（X为你装备区的牌数，至少为1）。"));
        Add(GeneralId.CokeSamurai, "柊浪", 4,
            S("漂泊", "其他角色的回合开始时，你可以暗置一张牌；你受到其他角色的牌造成的伤害时，可以移去同花色的暗置牌还击。"),
            S("武士斩", "出牌阶段限一次，你废除自己的一个装备栏，封印一名其他角色的手牌，直到你的下回合开始。", true),
            S("武士道", "限定技，其他角色受到致命伤害时，你可以代其阵亡，防止此伤害并令其摸三张牌。"));
        Add(GeneralId.Quennet, "沉潮", 3,
            S("殉情", QuennetBeforeText),
            S("坠海", "亡计，你阵亡时，令一名其他角色获得你的所有牌并回满体力；首次阵亡后，你于两轮后重新登场，【殉情】强化。", false,
                S("强化殉情", QuennetAfterText)));
        // Two entries in the list, with the five abilities that 真伪 chooses from nested below the
        // second.
        Add(GeneralId.Duzu, "浅掩", 3,
            S("终结", "每轮开始时，你可以将至多五张牌置于武将牌上，然后摸等量的牌。"),
            S("真伪", "一名角色于其出牌阶段每使用或打出第三张牌后，你可以发动一个本回合未发动过的子技能。", false,
                S("伪善", "派生技，令一名其他角色使用你武将牌上的一张牌，此牌无次数、距离限制。"),
                S("伪怒", "派生技，弃置你武将牌上的一张牌，视为饮酒。"),
                S("真刚", "派生技，使用你武将牌上的一张牌，然后摸一张牌。"),
                S("真求", "派生技，摸一张牌，然后当前角色选择：将一张牌置于你的武将牌上，或失去1点体力。"),
                S("诚哭", "派生技，本回合发动过【伪怒】后，将你武将牌上的牌交给一名其他角色，然后重新置牌并摸等量的牌。")));
        Add(GeneralId.Haskerel, "苏豹行", 4,
            S("理塘", "出牌阶段限一次，你摸X张牌（X为场上废除的装备栏数）并弃置一张牌，本回合你使用的同颜色牌不能被响应。", true),
            S("豹袭", "你对距离为1的角色造成伤害后，可以弃置一张牌，观看其手牌并立即使用其中一张。"),
            S("骑豹", "锁定技，你的-1坐骑栏空置时，视为骑乘【雪豹】。"));
        Add(GeneralId.LiuHuaQiang, "严较劲", 4,
            S("势拼", "限定技，出牌阶段，你弃置任意张手牌，体力降至1点并摸一张牌，本回合使用【杀】的次数与攻击范围增加等量。", true),
            S("找茬", "锁定技，你对体力不少于你的角色造成伤害后，回复1点体力并摸一张牌。"));
        Add(GeneralId.Gavrolt, "韦倚棚", 4,
            S("瓜棚", "锁定技，游戏开始时，你将牌堆顶X张牌置于武将牌上，称为瓜（X为存活角色数）；回合结束时若场上没有瓜，你失去所有体力，存活后重新置瓜。"),
            S("卖瓜", "出牌阶段，你可以将瓜分给其他角色并获得其各一张牌；或令有瓜的角色摸或弃置等同于其瓜数的牌。", true));
        Add(GeneralId.Plossen, "靳索", 4,
            S("自首", "其他角色每回合首次对你造成伤害后，你获得造成伤害的牌并判定：红色，可以结束其出牌阶段；黑色，可以执行一个额外的出牌阶段。"),
            S("绳法", "觉醒技，出牌阶段开始时，若你的体力为全场最少，体力上限+1，回复1点体力，摸三张牌，对伤害过你的角色各造成2点伤害，获得【惩恶】。", false,
                S("惩恶", ChengEText)));
        // The deepest nesting: 炸团 holds the record from ReassembleSkill, which in turn holds two
        // more. Code that collects derived skills has to descend more than one level to find them
        // all.
        Add(GeneralId.ToyokawaSakiko, "绮湮", 2,
            S("成神", "游戏开始时，你获得Veviravuzu，并将Doloris、Mortis、Timoris、Amoris分别交给其他角色，获得者体力上限-1，你的体力上限增加等量。", false,
                S("Veviravuzu", "锁定技，四个称号各触发一次后，除你外所有角色各失去1点体力；一轮未发动时，你失去体力。"),
                S("Doloris", "锁定技，每回合限一次，你造成伤害后摸一张牌。"),
                S("Mortis", "锁定技，你受到牌的伤害后，可以弃置一张同花色牌并回复1点体力，否则失去1点体力。"),
                S("Timoris", "锁定技，每回合限一次，你于摸牌阶段外获得牌后，本回合可多使用一张【杀】。"),
                S("Amoris", "锁定技，你回复体力后摸一张牌。"),
                S("Zodazev", ZodazevText)),
            S("炸团", "觉醒技，你首次进入濒死时，收回所有称号，失去称号的角色体力上限+1、回复体力并摸牌，你的体力上限减少等量，获得【重组Zodazev】。", false,
                ReassembleSkill()),
            S("献生", "主公技，你将受到伤害时，获得过你称号的角色可以代你承受此伤害，每名角色限一次。"));
        Add(GeneralId.MisumiUika, "铃澄", 3,
            S("护祥", "游戏开始时，你暗中选择一名其他角色守护；其受到伤害后，你可以撕咬伤害来源；其阵亡后，你摸三张牌并执行一个额外的出牌阶段。"),
            S("主唱", "你使用、打出或判定的牌与上一张花色或点数相同时，摸一张牌。"));

        // From this general on, Portrait uses another folder and NewFivePortrait. It decides by
        // comparing enum values with DaYun, so the order of GeneralId matters.
        Add(GeneralId.DaYun, "大运", 8,
            S("惯性", "锁定技，你的【杀】伤害+X（X为你的手牌数）。"),
            S("减速带", "你使用【杀】指定距离为1的角色时，按其满足的条件强化此【杀】。"));
        Add(GeneralId.Cumbrelt, "Cumbrelt", 4,
            S("僵直", "锁定技，你的手牌数变为等于体力时，受到2点伤害，所有技能失效至本回合结束。"),
            S("追瓶", "每回合限三次，一名角色的牌结算后，你可以立即使用一张无距离限制的牌，然后按手牌数与体力的大小摸牌或回复体力。"));
        Add(GeneralId.ChouJu, "丑橘", 4,
            S("烂姜", "出牌阶段限一次，与你距离为1的角色各弃置一张牌，若其与你的距离大于1，改为弃置两张。", true),
            S("驱车", "你的回合内，每当四种花色的牌进入弃牌堆后，你可以令其他角色依次弃置递增数量的牌，不弃置者受到2点伤害；至少两名角色弃牌后，你装备一张坐骑牌。"),
            S("化作沥青", "锁定技，你或与你距离为1的角色装备坐骑牌时，你受到1点伤害，然后摸一张牌。"));
        Add(GeneralId.NaiNiuMao, "奶牛猫", 3,
            S("赴阉", "限定技，游戏开始时或出牌阶段，你摸X+1张牌（X为攻击范围内有你的其他角色数），此后手牌公开，濒死时可以失去1点体力上限继续存活。", true),
            S("王之蔑视", "锁定技，你受到伤害后，你与伤害来源的攻击范围+1；你与所有其他角色互在攻击范围内时，重置以此法增加的范围与【赴阉】。"),
            S("化作沥青", "锁定技，任意角色装备坐骑牌时，你受到1点伤害。"));
        Add(GeneralId.TaiDi, "泰迪", 4,
            S("凶悍", "转换技，阳：出牌阶段，你摸一张牌，然后可以将一张牌当【决斗】使用；阴：你受到伤害后，可以摸一张牌，本回合可多发动一次【博弈】。", true),
            S("博弈", "每回合限一次，其他角色对你使用牌时，你可以与其互猜你是否响应，其每猜错一次便受到惩罚。"));
    }

    /// <summary>
    /// Active stays false unless given, and without further arguments the sub-skills are an empty
    /// array.
    /// </summary>
    public static GeneralSkillDefinition S(string name, string text, bool active = false, params GeneralSkillDefinition[] subSkills)
        => new(name, text, active, subSkills);

    /// <summary>The skill that an awakened ToyokawaSakiko gains.</summary>
    public static GeneralSkillDefinition ReassembleSkill() => S(
        "重组Zodazev",
        "限定技，出牌阶段展示牌堆顶一张牌：红桃，其他存活角色各失去1点体力上限，你增加并摸等量；Veviravuzu变为Zodazev。其他花色，你获得Amoris、Timoris、Mortis、Doloris，并获得强化Veviravuzu。",
        true,
        S("强化Veviravuzu", "锁定技，取消Veviravuzu每轮未发动时自己流失体力的负面效果。你自己使用称号技能也计入触发；在场存活角色的称号技能各触发一次后（包括称号都在自己身上、由你自己用满的情况），除你外所有其他角色仍各流失1点体力。"),
        S("Zodazev", ZodazevText));

    public static bool Contains(GeneralId id) => Generals.ContainsKey(id);

    /// <summary>The address of a portrait, which follows what has become of the general in this battle; null for the generals 0 to 27.</summary>
    public static string? Portrait(GeneralId id, Player? p)
    {
        if (!Contains(id))
            return null;
        // Without a seat both states below are null, no state pattern matches, and the general's
        // plain portrait results.
        var seat = p.OrNone();
        // The form is both part of the cache key and the end of the address, so a changed state
        // finds another entry and no stale portrait has to be cleared. A revived Quennet gives
        // "Generals/Expansion16/QuennetRevived"; before that the form is empty and the address
        // ends in "Quennet".
        var form = id >= GeneralId.DaYun ? NewFivePortrait(id, seat?.newFive) : Form(id, seat?.pack);
        // Every seat asks in every frame.
        if (!portraits.TryGetValue((id, form), out var address))
            portraits[(id, form)] = address = id >= GeneralId.DaYun ? $"Generals/NewFive/{form}" : $"Generals/Expansion16/{id}{form}";
        return address;
    }

    /// <summary>
    /// Gives the whole last part of the address, unlike Form, which gives only a suffix. The last
    /// arm takes every id not named above it, so another general placed after DaYun would get the
    /// portrait of 泰迪 until it has its own arm.
    /// </summary>
    private static string NewFivePortrait(GeneralId id, NewFiveState? state) => id switch
    {
        GeneralId.DaYun => "大运",
        GeneralId.Cumbrelt => state is { bottleDisabled: true } ? "Cumbrelt（追瓶失效）" : "Cumbrelt",
        GeneralId.ChouJu => state is { drivingPending: > 0 } or { drivingReady: true } ? "丑橘（达到驱车条件）" : "丑橘",
        GeneralId.NaiNiuMao => state is { fuyanActive: true } ? "奶牛猫（赴阉发动后）" : "奶牛猫",
        _ => "泰迪",
    };

    /// <summary>
    /// Gives a suffix to the id, empty for the plain portrait. Sorrendt changes from a bellyCount
    /// of 2 on; at 1 the pattern fails and the plain one stays.
    /// </summary>
    private static string Form(GeneralId id, Expansion16State? state) => id switch
    {
        GeneralId.Quennet when state is { quennetRevived: true } => "Revived",
        GeneralId.Plossen when state is { plossenAwakened: true } => "Awakened",
        GeneralId.Sorrendt when state is { bellyCount: > 1 } => "Expanded",
        GeneralId.King when state is { frozen: true } => "Frozen",
        _ => "",
    };

    /// <summary>
    /// The one way into both tables, which keeps their keys equal.
    /// </summary>
    private static void Add(GeneralId id, string name, int hp, params GeneralSkillDefinition[] skills)
    {
        // A list of its own, so adding to it or removing from it later does not touch the array or
        // the joined texts in the definition below.
        Skills[id] = [.. skills];
        Generals[id] = new GeneralDefinition(id, name, hp, GeneralCatalog.JoinNames(skills), GeneralCatalog.JoinTexts(skills));
    }
}
