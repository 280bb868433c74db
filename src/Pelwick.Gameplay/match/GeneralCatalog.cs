/*
 * Fills two tables, one of definitions and one of skill lists, for the generals from Tarnovel to
 * BlueBigFatFish, all in the static constructor, which runs once before a table or method is first
 * used. Each entry goes through Add, which keeps the skills and joins their names and texts into
 * the strings that a definition shows. Get and GetSkills ask Expansion16Catalog first and these
 * tables second. The pools are built anew for each caller, and the selectable one depends on the
 * order of the members of GeneralId.
 */
namespace Pelwick.Gameplay;

/// <summary>
/// The generals up to BlueBigFatFish, and the one way to any general: the others are described by
/// <see cref="Expansion16Catalog"/> and found here as well.
/// </summary>
/// <remarks>The first characters of a skill's text decide its kind, and the rules act on that.</remarks>
public static class GeneralCatalog
{
    /// <summary>
    /// Opens with none of the kind labels, so a skill made from it as it stands would count as
    /// 非锁定技.
    /// </summary>
    public const string BasketballSkillText = "回合开始时，你可以视为对一名其他角色打出一张无距离限制的【杀】；若你是岑铁肘且此杀造成伤害，你获得X点肘力（X为此杀实际造成的伤害数）。";

    public const string IcedTeaSkillText = "你进入濒死时，销毁冰红茶，将体力回复至1点，并获得1点肘力。";

    /// <summary>
    /// VerEz's first skill takes this constant as its text, so new wording here also changes that
    /// skill, and a kind label put in front would change its kind.
    /// </summary>
    public const string FrogWillText =
        "你受到伤害后，可以弃置一张牌（没有则不弃），获得一个【蛙志】标记。标记达到两个，此后摸牌阶段多摸一张牌；三个，体力上限+1并回复1点体力；四个，摸四张牌。";

    /// <summary>
    /// The constructor adds nobody beyond BlueBigFatFish, so look a general up through Get, which
    /// knows the expansion as well.
    /// </summary>
    public static readonly Dictionary<GeneralId, GeneralDefinition> Definitions = [];

    /// <summary>
    /// Add writes this table together with Definitions, so both get the same keys. Sub-skills are
    /// no entries of these lists; they hang on the skill they belong to.
    /// </summary>
    public static readonly Dictionary<GeneralId, List<GeneralSkillDefinition>> Skills = [];

    /// <summary>Who fights for the story's first battle to be won, in the order of their seats, and who against it.</summary>
    public static readonly GeneralId[] StoryHeroes =
        [GeneralId.Tarnovel, GeneralId.Brisdane, GeneralId.Drummet, GeneralId.Selkavin, GeneralId.Olvercast];
    public static readonly GeneralId[] StoryOpponents = [GeneralId.Beskorn, GeneralId.VerEz];

    /// <summary>
    /// Names and texts pass through ContentProfile while the definitions are built, so what it
    /// answers at the first use of the catalog stays in them from then on.
    /// </summary>
    static GeneralCatalog()
    {
        // Shows both ways a skill gets its traits: Active or Skill decides whether it has a
        // button, while the opening 锁定技 alone makes 怒斩 locked and mandatory.
        Add(GeneralId.Tarnovel, "Tarnovel", "古", 4,
            Active("武圣", "你可以将一张红色牌当【杀】使用或打出，以此法使用的【杀】被【闪】抵消后，你可以摸一张牌。你可以令你的红桃【杀】伤害+1；你的方块【杀】无距离限制。"),
            Skill("怒斩", "锁定技，你的【杀】伤害+X（X为目标手牌中【杀】的数量，包含属性杀）。"));
        Add(GeneralId.Brisdane, "Brisdane", "古", 4,
            Skill("咆哮", "锁定技，你使用【杀】无次数限制。敌方角色（身份局中为其他角色）使用【杀】指定你为目标后，你随机弃置其一张牌。"),
            Skill("万人敌", "锁定技，准备阶段，你获得普通【杀】，直到手牌数达到体力上限。这些【杀】花色和点数随机，使用、打出或弃置后销毁。"));
        Add(GeneralId.Olvercast, "Olvercast", "古", 4,
            Skill("烈弓", "你使用【杀】无距离限制。你使用【杀】指定目标后，可以令满足的各项生效：若你的手牌数不少于目标，其不能用【闪】响应；若你的体力不多于目标，此【杀】对其伤害+1。"),
            Skill("穿杨", "其他角色的回合结束后，若你的手牌数不少于其，你可以对其使用一张【杀】。"));
        Add(GeneralId.Selkavin, "Selkavin", "古", 4,
            Skill("马术", "锁定技，你与其他角色的距离-1。你装备坐骑牌后，摸两张牌，本回合可多使用一张【杀】；你失去装备区的坐骑牌后，摸两张牌。"),
            Skill("铁骑", "你使用【杀】指定目标后，可以令其非锁定技失效至本回合结束，然后判定：红色，其不能用【闪】响应；黑色，你摸两张牌。"));
        Add(GeneralId.Drummet, "Drummet", "古", 4,
            Active("龙胆", "你可以将【杀】当【闪】、【闪】当【杀】使用或打出。你使用或打出【杀】或【闪】后，可以摸一张牌。"));

        // 肘击 has no label in front, so it is not mandatory and stops working while the seat's
        // skills are disabled; Voskane之力 goes on.
        Add(GeneralId.Beskorn, "岑铁肘", "牢", 5,
            Skill("Voskane之力", "锁定技，游戏开始时，你装备【篮球】和【冰红茶】。回合结束时，若两者均不在你的装备区，你进入濒死，失去所有肘力（每点摸两张牌），然后失去此技能。"),
            Skill("肘击", "其他角色不能弃置你装备区的牌。你造成伤害时，可以弃置一张装备牌（手牌或装备区），令此伤害+1。"));
        // 逍遥游 opens with 限定技 alone, which does not lock it: its label reads 非锁定技·限定技.
        Add(GeneralId.Vellicor, "Vellicor", "古", 4,
            Skill("濠梁之辩", "回合开始时，你可以与一名其他角色各摸三张牌，本轮内双方每使用或打出一张牌，须弃置一张牌。本轮结束时，销毁双方手牌中以此法摸到的牌，你选择：双方各视为对对方使用一张【杀】；或获得其一张牌（含判定区）并失去此技能。"),
            Skill("逍遥游", "限定技，回合结束时，若你本回合未使用或打出牌，你可以失去所有牌并翻面（跳过下个回合），体力、体力上限和手牌上限变为8；此后你只从牌堆顶八张牌组成的逍遥牌堆摸牌，弃牌也回到其中。"),
            Skill("Vellicor梦蝶", "锁定技，拥有逍遥牌堆时，你以摸牌以外的方式获得牌后，化为蝴蝶；若在你的出牌阶段，其他角色各失去1点体力，然后结束此阶段。"));
        // Needs an entry although nobody can choose it, because Get throws for an id that neither
        // catalog knows.
        Add(GeneralId.Butterfly, "蝴蝶", "古", 8,
            Skill("Vellicor梦蝶", "锁定技，体力永久；跳过出牌阶段并令全场各失去1点体力；逍遥牌堆有牌失去时，失去所有牌并恢复至原状态；经过3次你的回合后死亡。"));
        Add(GeneralId.VerEz, "奶蛙", "黄", 4,
            Skill("蛙志", FrogWillText),
            Active("众宾欢也", "限定技，出牌阶段，你可以移去所有【蛙志】标记，令任意名角色（可包括你）各摸等量的牌。"));
        Add(GeneralId.Pardoven, "顾空庭", "人", 5,
            Skill("挥霍", "回合开始时，你可以摸X张牌（X为存活角色数）；若如此做，本回合结束时，你弃置所有手牌和装备区的牌。"),
            Skill("空城计", "你失去最后的手牌后，可以请其他角色各交给你一张牌（可拒绝）；若如此做，直到你有手牌为止，你不能成为【杀】和【决斗】的目标。"));
        // 觉醒技 makes 心跳加速 mandatory without making it locked, and its label is 觉醒技·强制发动 with
        // nothing added.
        Add(GeneralId.Korrimund, "钟三生", "牢", 6,
            Skill("三生武魂", "锁定技，初始体力3。回合开始时，你随机进入一种形态（优先未进入的）。雪碧：弃最早获得的手牌（没有则弃一张装备）和判定区的牌，摸三张牌，本回合可多使用一张【杀】；巧乐兹：体力回满，获得等量层中毒；火车头：跳过本回合，视为对一名其他角色使用两张【杀】。"),
            Skill("心跳加速", "觉醒技，三种形态各变一次后火车头强化为三张雷杀，火车头概率提升至50%；觉醒后再进入并结束三次火车头形态后阵亡。"));
        Add(GeneralId.Him, "him", "神", 6,
            Skill("神力", "锁定技，你的【杀】需要两张【闪】才能抵消；与你【决斗】的角色每次需打出两张【杀】。"),
            Skill("神怒", "回合开始时，若你已受伤，你可以令自己本回合可多使用一张【杀】。从你的回合开始到下个回合开始前，你首次造成伤害后，若已受伤，可以回复1点体力。"),
            Skill("神躯", "锁定技，你受到伤害后摸一张牌。"));
        // Its one skill goes by a shorter name on the general's card.
        Add(GeneralId.DaGouJiao, "大狗（嚼）", "兽", 4, "撕咬", "",
            Skill("大狗嚼", "回合开始时，或你每累计三次造成或受到伤害后，你可以撕咬一名角色并判定：黑桃，弃置其至多两张牌；红桃，对其造成1点伤害，再弃置其一张牌；梅花或方块，对其造成1点伤害。弃置的牌可选自判定区。"));
        Add(GeneralId.DaGouJiaoJiao, "大狗（叫）", "兽", 4,
            Skill("大狗叫叫叫", "每轮开始时，你可以开始蓄力（至多4点）：每名角色的回合结束时或有角色阵亡时，蓄力+1；你于回合内每使用或打出一张牌，蓄力-1；你于回合外失去手牌，蓄力清零。本轮结束时，你可以对一名角色造成等同于蓄力的伤害。"));
        Add(GeneralId.MaoDie, "耄耋（九命）", "兽", 1,
            Skill("九命", "锁定技，你有九条命，手牌上限为1。你阵亡时失去一条命，若还有余命，则失去所有牌和哈气，以1点体力复活，摸与初始手牌等量的牌。"),
            Skill("哈气", "锁定技，距离为1的其他角色对你打出牌时，积攒1点哈气，50%概率对其造成1点伤害。"),
            Skill("脊背龙", "锁定技，从第3点哈气起，【哈气】必定造成伤害；此后【哈气】对任意距离的其他角色生效。"),
            Skill("化作沥青", "锁定技，任意角色装备坐骑牌后，你阵亡一次（有余命则由【九命】复活）。"));
        // The longer Add is used for the sake of the preface. Its line break at the end is needed,
        // since the definition puts the skill text directly behind it.
        Add(GeneralId.WoDeDaoDun, "我的刀盾", "兽", 4, "比比拉布 / 我的刀盾 / 八嘎呀楼", "初始体力1/4，护甲3。\n",
            Skill("比比拉布", "锁定技；你受到的伤害先由护甲承受，每承受1点便回复1点体力，护甲因此耗尽时摸一张牌。你的手牌上限+X（X为护甲值）。"),
            Skill("我的刀盾", "你使用【杀】指定目标后，可以对自己造成1点伤害，令目标的非锁定技失效至本回合结束，其不能用【闪】响应，此【杀】对其伤害+1。"),
            Active("八嘎呀楼", "出牌阶段限一次，你可以失去1点体力，获得1点护甲。"));
        Add(GeneralId.Dovu, "Dovu", "萌", 3,
            Skill("怀橘", "锁定技，游戏开始时，你获得三个【橘】标记（每名角色至多三个）。有【橘】的角色摸牌阶段多摸X张牌，手牌上限+X（X为其【橘】数）；其受到伤害时，移去一个【橘】，防止此伤害。"),
            Active("送橘", "出牌阶段限一次，你可以选择：失去1点体力，令至多两名角色各获得一个【橘】；或将一个【橘】交给一名其他角色，回复1点体力。"));
        Add(GeneralId.MeituanMouse, "黄色老鼠", "黄", 4,
            Active("外卖", "出牌阶段限三次，你可以弃置一张牌，获得一张【外卖】。【外卖】：对一名角色使用，随机令其回复1点体力；或摸一张牌，下一张【杀】伤害+1；或失去1点体力，获得1层中毒。"),
            Skill("肥胆", "吃过你【外卖】的其他角色对你造成伤害后，你可以对其造成1点伤害。回合结束时，若你的【外卖】本回合生效过，你可以召唤一名友方骑手（满八人时须有阵亡者的座位），其每回合首张【杀】优先指定本轮吃过你【外卖】的其他角色，否则可能指定你或队友。"));
        Add(GeneralId.Rider, "骑手", "黄", 2,
            Skill("追击", "锁定技，你使用【杀】无距离限制；攻击目标优先选择本轮食用过黄色老鼠外卖的其他角色。"));
        // 限定技，锁定技 in just this order and punctuation is recognised as locked, and the label
        // becomes 锁定技·限定技. With other punctuation between the two, the skill would no longer be
        // locked.
        Add(GeneralId.NiuLai, "牛来", "黄", 4,
            Skill("妈妈", "限定技，锁定技。你首次受到角色造成的伤害后，召唤妈妈登场（满八人时须有阵亡者的座位），她只攻击伤害过你的角色，包括队友；此后你阵亡时，她一同阵亡。若妈妈未曾登场，你阵亡时改为变成妈妈：体力为8，摸四张牌，使用牌无距离限制。"));
        Add(GeneralId.Mama, "妈妈", "黄", 8,
            Skill("护子", "锁定技，每轮开始时，你令牛来获得一个【护】标记；其受到伤害时，移去此标记，由你承受此伤害。"),
            Skill("狂怒", "回合开始时，你可以从牌堆获得一张【杀】，本回合使用【杀】无次数限制。你使用或打出【杀】后，可以摸一张牌。"));
        Add(GeneralId.FeiBiJiuBi, "菲比啾比", "萌", 3,
            Skill("菲比啾比", "每名角色的回合开始时，你可以弃置一张牌：黑桃，其获得1层中毒；红桃，你摸两张牌；梅花，视为对其使用一张【杀】（对你自己无效）；方块，清除其所有中毒，其摸一张牌。"),
            Skill("帝王", "回合结束时，若你本回合未使用或打出过【杀】、【决斗】、【南蛮入侵】、【万箭齐发】、【火攻】，你可以随机获得其他角色各一张牌（含判定区）。"));
        // 派生技 marks the first skill as derived, though it stands in the list like the others. The
        // second shares the name 哈气 with a skill of MaoDie that has another text and is locked, so
        // the name alone does not tell which is meant.
        Add(GeneralId.MonkeyGeigei, "猴子给给", "日", 4,
            Skill("Ostravel憾地掌", "派生技，弃置一张牌，视为对至多两名其他角色各使用一张【杀】（无视防具，无距离和次数限制）。"),
            Skill("哈气", "回合开始时，或与你距离为1的其他角色每回合首次使用牌指定你为目标时，你可以发动【Ostravel憾地掌】（后者的目标须包含其）。你受到其他角色造成的伤害后，可以令你与其互相的距离视为1，直到本回合结束。"));
        Add(GeneralId.FembrillTollaver, "石柯双杰", "人", 4,
            Skill("双神", "锁定技，你拥有两个回合。"),
            Active("双雄", "摸牌阶段，你可以改为展示牌堆顶两张牌，获得其中一张并弃置另一张；本回合你可以将与获得的牌颜色不同的手牌当【决斗】使用。"));
        Add(GeneralId.Trevallic, "霖止", "人", 4,
            Skill("时间定格", "锁定技，出牌阶段开始时，时间静止3秒，随后下雨15秒（等待其他角色响应时不计时）。"),
            Skill("雨中跳舞", "锁定技，下雨时，你使用或打出牌后摸一张牌；若为梅花牌，雨延长1秒，并随机对一名角色（可能是你）造成1点雷电伤害。下雨时，你受到伤害后摸一张牌。"),
            Skill("狮身人", "你在其他角色的回合进入濒死时，可以离场（不能成为目标，不受伤害），该回合结束时判定：红桃，以1点体力回归；其他花色，再次进入濒死（此次不能离场）。"));
        Add(GeneralId.CouPenguin, "凑企鹅", "萌", 3,
            Active("蛊惑", "出牌阶段，每名其他角色限一次，你可以弃置一张方块牌（手牌中须有方块牌），令其获得一个凑企鹅标记：其下个回合使用牌时，目标改为随机角色（可能是其自己）。"),
            Skill("飞脚", "其他角色使用【杀】或需选择目标的普通锦囊牌（【借刀杀人】和【外卖】除外）指定你为目标时，你可以从牌堆获得一张方块牌，然后若其有凑企鹅标记，你可以对其造成1点伤害。此技能限两次，你的回合开始时重新计次。"));
        Add(GeneralId.XiangPenguin, "香企鹅", "萌", 3,
            Skill("咕咕嘎嘎", "你将受到伤害时，可以将一张红桃手牌交给一名其他角色，由其承受此伤害，然后你选择：其摸X张牌（X为其已损失的体力）；或将你一张手牌的花色永久改为红桃，此技能本回合失效（没有手牌则只能选前者）。"),
            Skill("咕嘎", "一名角色受到的伤害结算后，若其体力未因此改变（如伤害被【咕咕嘎嘎】转移、被【橘】防止或由护甲承受），你可以令其摸一张牌。"));
        // 喂食 is nested in 吞食: it appears in the full text below its parent, but GetSkills does not
        // return it as an entry of its own.
        Add(GeneralId.BlueBigFatFish, "蓝色大肥鱼", "AI", 3,
            Skill("偷食", "锁定技，其他角色的回合开始时，若有角色的体力多于你，或你没有被吞食的牌，你随机吞食自己一张手牌。"),
            Skill("吞食", "锁定技，被吞食的牌：红色牌使体力上限+1；点数大于体力上限时回复1点体力；锦囊牌令你选择一张手牌重铸（弃置后摸一张，无手牌则跳过）。你受到伤害后吐出所有被吞食的牌，若吐出牌则体力上限-1；体力上限降至0时立即阵亡。",
                Skill("喂食", "派生技，每名角色（包括你）的出牌阶段限一次，其可以将一张手牌交给你吞食。若为锦囊牌，其摸两张牌；若为装备牌，其本回合使用【杀】无距离限制且不能被【闪】响应。吞食效果照常结算。")),
            Skill("饱食", "回合开始时，若你的体力上限为全场最高（可并列），你可以将手牌摸至体力上限。"));
    }

    /// <summary>
    /// The expansion wins if both catalogs know an id. An id that neither knows ends in a
    /// KeyNotFoundException, not in null.
    /// </summary>
    public static GeneralDefinition Get(GeneralId id)
        => Expansion16Catalog.Generals.TryGetValue(id, out var general) ? general : Definitions[id];

    /// <summary>The general's skills in display order. This is the catalog's own list: copy it before adding to it.</summary>
    public static List<GeneralSkillDefinition> GetSkills(GeneralId id)
        => Expansion16Catalog.Skills.TryGetValue(id, out var skills) ? skills : Skills[id];

    /// <summary>Every general that a player can own or be offered, in the order in which pages show them.</summary>
    public static List<GeneralId> CreateSelectablePool()
    {
        // The generals declared before FeiBiJiuBi are listed by hand, which leaves out Butterfly,
        // Rider and Mama. A new one placed among them is not offered until it is added here.
        List<GeneralId> pool =
        [
            .. CreateFiveTigerPool(),
            GeneralId.Vellicor, GeneralId.Beskorn, GeneralId.VerEz, GeneralId.Pardoven, GeneralId.Korrimund, GeneralId.Him,
            GeneralId.Dovu, GeneralId.DaGouJiao, GeneralId.DaGouJiaoJiao, GeneralId.MaoDie, GeneralId.WoDeDaoDun,
            GeneralId.MeituanMouse, GeneralId.NiuLai,
        ];
        // Compares the enum's numbers, so whatever is declared from FeiBiJiuBi onwards is offered,
        // expansion included. A general that may only be summoned would have to be excluded here
        // if it were declared there.
        pool.AddRange(Enum.GetValues<GeneralId>().Where(id => id >= GeneralId.FeiBiJiuBi));
        return pool;
    }

    /// <summary>
    /// A fresh list each time, so callers may remove from it, as the friend room does with the
    /// selectable pool built on it.
    /// </summary>
    public static List<GeneralId> CreateFiveTigerPool()
        => [GeneralId.Tarnovel, GeneralId.Brisdane, GeneralId.Olvercast, GeneralId.Selkavin, GeneralId.Drummet];

    /// <summary>
    /// The usual case: the card shows the joined skill names, and there is no preface.
    /// </summary>
    private static void Add(GeneralId id, string name, string faction, int maxHp, params GeneralSkillDefinition[] skills)
        => Add(id, name, faction, maxHp, JoinNames(skills), "", skills);

    /// <summary>
    /// Takes the displayed skill name as given, so it may differ from the names of the skills
    /// themselves. Adding an id twice replaces the earlier entry without an error.
    /// </summary>
    private static void Add(
        GeneralId id, string name, string faction, int maxHp, string skillName, string preface, params GeneralSkillDefinition[] skills)
    {
        Skills[id] = [.. skills];
        // The text is joined once, here; a later change to the list in Skills would not reach it.
        Definitions[id] = new GeneralDefinition(id, name, faction, maxHp, skillName, JoinTexts(skills), preface);
    }

    /// <summary>
    /// Tarnovel's two skills become "武圣 / 怒斩"; a single name stays without a separator.
    /// </summary>
    internal static string JoinNames(GeneralSkillDefinition[] skills) => string.Join(" / ", skills.Select(skill => skill.Name));

    /// <summary>
    /// One line for each skill, such as 【怒斩】锁定技…, but a skill with sub-skills runs over several,
    /// because FullDescription appends them.
    /// </summary>
    internal static string JoinTexts(GeneralSkillDefinition[] skills)
        => string.Join("\n", skills.Select(skill => $"【{skill.Name}】{skill.FullDescription}"));

    /// <summary>
    /// For skills without a button, whether they trigger by choice or are locked. Left out,
    /// subSkills is an empty array.
    /// </summary>
    private static GeneralSkillDefinition Skill(string name, string text, params GeneralSkillDefinition[] subSkills)
        => new(name, text, isActive: false, subSkills);

    private static GeneralSkillDefinition Active(string name, string text) => new(name, text, isActive: true);
}
