namespace Pelwick.Gameplay;

/// <summary>
/// The generals 0 to 27, and the one way to any general: the generals 28 to 56 are described by
/// <see cref="Expansion16Catalog"/> and found here as well.
/// </summary>
/// <remarks>The first characters of a skill's text decide its kind, and the rules act on that.</remarks>
public static class GeneralCatalog
{
    public const string BasketballSkillText = "回合开始时，你可以视为对一名其他角色打出一张无距离限制的【杀】；若你是岑铁肘且此杀造成伤害，你获得X点肘力（X为此杀实际造成的伤害数）。";

    public const string IcedTeaSkillText = "你进入濒死时，销毁冰红茶，将体力回复至1点，并获得1点肘力。";

    public const string FrogWillText =
        "你受到伤害后，可以弃置一张牌并获得一个【蛙志】标记；集齐两个，摸牌阶段多摸一张牌；集齐三个，体力上限+1并回复1点体力；集齐四个，摸四张牌。";

    public static readonly Dictionary<GeneralId, GeneralDefinition> Definitions = [];

    public static readonly Dictionary<GeneralId, List<GeneralSkillDefinition>> Skills = [];

    static GeneralCatalog()
    {
        Add(GeneralId.Tarnovel, "Tarnovel", 4,
            Active("武圣", "你可以将一张红色牌当【杀】使用或打出；你的红桃【杀】可以伤害+1，方块【杀】无距离限制。"),
            Skill("怒斩", "锁定技，你的【杀】伤害+X（X为目标手牌中【杀】的数量，包含属性杀）。"));
        Add(GeneralId.Brisdane, "Brisdane", 4,
            Skill("咆哮", "锁定技，你使用【杀】无次数限制；敌方角色使用【杀】指定你为目标时，随机失去一张牌。"),
            Skill("万人敌", "锁定技，准备阶段，你将手牌以【杀】补至体力上限。"));
        Add(GeneralId.Olvercast, "Olvercast", 4,
            Skill("烈弓", "你使用牌无距离限制；你使用【杀】指定目标后，若你的手牌数不少于其，其不能使用【闪】；若你的体力不多于其，此【杀】伤害+1。"),
            Skill("穿杨", "其他角色的回合结束后，若你的手牌数不少于其，你可以对其使用一张【杀】。"));
        Add(GeneralId.Selkavin, "Selkavin", 4,
            Skill("马术", "锁定技，你与其他角色的距离-1；你装备或失去坐骑牌时摸两张牌，装备时本回合可多使用一张【杀】。"),
            Skill("铁骑", "你使用【杀】指定目标后，可以令其非锁定技失效至本回合结束并判定：红色，此【杀】不能被闪避；黑色，你摸两张牌。"));
        Add(GeneralId.Drummet, "Drummet", 4,
            Active("龙胆", "你可以将【杀】当【闪】、【闪】当【杀】使用或打出；你使用或打出【杀】或【闪】后摸一张牌。"));

        Add(GeneralId.Beskorn, "岑铁肘", 5,
            Skill("Voskane之力", "锁定技，游戏开始时，你装备【篮球】与【冰红茶】；回合结束时，若两者皆已失去，你失去所有肘力并进入濒死。"),
            Skill("肘击", "其他角色不能弃置你装备区的牌；你造成伤害时，可以弃置一张装备牌令伤害+1。"));
        Add(GeneralId.Vellicor, "Vellicor", 4,
            Skill("濠梁之辩", "回合开始时，你可以与一名其他角色辩论：双方各摸三张牌，使用或打出牌后须弃置一张牌，轮末分出结果。"),
            Skill("逍遥游", "限定技，回合结束时，若你本回合未使用或打出牌，你可以失去所有牌并翻面，改从八张牌的逍遥牌堆摸牌，体力与体力上限变为8。"),
            Skill("Vellicor梦蝶", "锁定技，拥有逍遥牌堆时，你获得牌后化为蝴蝶。"));
        Add(GeneralId.Butterfly, "蝴蝶", 8,
            Skill("Vellicor梦蝶", "锁定技，体力永久；跳过出牌阶段并令全场各失去1点体力；逍遥牌堆有牌失去时，失去所有牌并恢复至原状态；经过3次你的回合后死亡。"));
        Add(GeneralId.VerEz, "奶蛙", 4,
            Skill("蛙志", FrogWillText),
            Active("众宾欢也", "限定技，出牌阶段，你可以移去所有【蛙志】标记，令任意名角色各摸等量的牌。"));
        Add(GeneralId.Pardoven, "顾空庭", 5,
            Skill("挥霍", "回合开始时，你可以额外摸X张牌（X为存活角色数），本回合结束时弃置所有手牌和装备牌。"),
            Skill("空城计", "你失去最后的手牌时，可以请其他角色各交给你一张牌；你没有手牌时，不能成为【杀】或【决斗】的目标。"));
        Add(GeneralId.Korrimund, "钟三生", 6,
            Skill("三生武魂", "锁定技，回合开始时，你随机进入雪碧、巧乐兹或火车头形态，优先进入尚未有过的形态。"),
            Skill("心跳加速", "觉醒技，三种形态各变一次后火车头强化为三张雷杀，火车头概率提升至50%；觉醒后再进入并结束三次火车头形态后阵亡。"));
        Add(GeneralId.Him, "him", 6,
            Skill("神力", "锁定技，你的【杀】需要两张【闪】抵消；与你【决斗】的角色每次需打出两张【杀】。"),
            Skill("神怒", "你每回合首次造成伤害后，可以回复1点体力。"),
            Skill("神躯", "锁定技，你受到伤害后摸一张牌。"));
        // Its one skill goes by a shorter name on the general's card.
        Add(GeneralId.DaGouJiao, "大狗（嚼）", 4, "撕咬", "",
            Skill("大狗嚼", "回合开始时，或每累计三次造成或受到伤害后，你可以撕咬一名其他角色并判定，令其受到伤害或弃牌。"));
        Add(GeneralId.DaGouJiaoJiao, "大狗（叫）", 4,
            Skill("大狗叫叫叫", "每轮开始时，你可以蓄力；轮末可以对一名角色造成等同于蓄力值的伤害。"));
        Add(GeneralId.MaoDie, "耄耋（九命）", 1,
            Skill("九命", "锁定技，你有九条命；阵亡时若仍有余命，你弃置所有牌，以1点体力重新登场。"),
            Skill("哈气", "锁定技，距离为1的其他角色对你打出牌时，积攒1点哈气，50%概率对其造成1点伤害。"),
            Skill("脊背龙", "锁定技，哈气积攒至3点后，任意距离的其他角色对你使用牌时，你必定对其造成1点伤害。"),
            Skill("化作沥青", "锁定技，任意角色装备坐骑牌时，你阵亡一次。"));
        Add(GeneralId.WoDeDaoDun, "我的刀盾", 4, "比比拉布 / 我的刀盾 / 八嘎呀楼", "初始体力1/4，护甲3。\n",
            Skill("比比拉布", "锁定技；护甲先承受伤害，每承受1点便回复1点体力，护甲耗尽时摸一张牌；你的手牌上限+X（X为护甲值）。"),
            Skill("我的刀盾", "你使用【杀】指定目标后，可以对自己造成1点伤害，令此【杀】不能被闪避且伤害+1，其非锁定技失效至本回合结束。"),
            Active("八嘎呀楼", "出牌阶段限一次，你可以失去1点体力，获得1点护甲。"));
        Add(GeneralId.Dovu, "Dovu", 3,
            Skill("怀橘", "锁定技，游戏开始时，你获得三个【橘】标记。有【橘】的角色摸牌阶段额外摸X张牌且手牌上限+X；有【橘】的角色需移去1个【橘】来防止受到的伤害（X为其拥有的【橘】数量，最多为3）。"),
            Active("送橘", "出牌阶段限一次，你可以失去1点体力，令至多两名角色各获得一个【橘】；或将一个【橘】交给一名其他角色并回复1点体力。"));
        Add(GeneralId.MeituanMouse, "黄色老鼠", 4,
            Active("外卖", "出牌阶段限三次，你可以弃置一张牌，生产一张【外卖】。"),
            Skill("肥胆", "食用过你外卖的角色对你造成伤害后，你可以对其造成1点伤害；你使用过【外卖】的回合结束时，可以召唤一名骑手。"));
        Add(GeneralId.Rider, "骑手", 2,
            Skill("追击", "锁定技，你使用牌无距离限制；攻击目标优先选择本轮食用过黄色老鼠外卖的其他角色。"));
        Add(GeneralId.NiuLai, "牛来", 4,
            Skill("妈妈", "限定技，锁定技。你首次受到伤害后，召唤妈妈登场；若妈妈未曾登场，你阵亡时由妈妈代替出场。"));
        Add(GeneralId.Mama, "妈妈", 8,
            Skill("护子", "锁定技，每轮开始时，给牛来一个【护】标记。牛来受到伤害时，妈妈替其承担一次伤害，并移去【护】标记。"),
            Skill("狂怒", "回合开始时，你可以从牌堆获得一张【杀】，本回合使用【杀】无次数限制；你使用或打出【杀】后，可以摸一张牌。"));
        Add(GeneralId.FeiBiJiuBi, "菲比啾比", 3,
            Skill("菲比啾比", "每名角色的回合开始时，你可以弃置一张牌：黑桃，令其中毒；红桃，你摸两张牌；梅花，视为对其使用【杀】；方块，清除其中毒并令其摸一张牌。"),
            Skill("帝王", "回合结束时，若你本回合未使用【杀】或伤害牌，你可以随机获得其他角色各一张牌。"));
        Add(GeneralId.MonkeyGeigei, "猴子给给", 4,
            Skill("Ostravel憾地掌", "派生技，弃置一张牌，视为对至多两名其他角色使用【杀】，无视防具、距离与次数限制。"),
            Skill("哈气", "回合开始时，或距离为1的角色每回合首次对你使用牌时，你可以发动Ostravel憾地掌；你受到伤害后，可以令本回合与伤害来源的距离视为1。"));
        Add(GeneralId.FembrillTollaver, "石柯双杰", 4,
            Skill("双神", "锁定技，你拥有两个回合。"),
            Active("双雄", "摸牌阶段，你可以改为亮出牌堆顶两张牌并获得其中一张，本回合可以将与其颜色不同的手牌当【决斗】使用。"));
        Add(GeneralId.Trevallic, "霖止", 4,
            Skill("时间定格", "锁定技，出牌阶段开始时，时间静止3秒，随后下雨15秒。"),
            Skill("雨中跳舞", "锁定技，下雨时，你使用或打出牌后摸一张牌，若为梅花，雨势延长1秒并随机对一名角色造成1点雷电伤害；你受到伤害后摸一张牌。"),
            Skill("狮身人", "你在其他角色的回合进入濒死时，可以化为狮身人离场，该回合结束时判定：红桃，以1点体力回归；其他花色，再次进入濒死。"));
        Add(GeneralId.CouPenguin, "凑企鹅", 3,
            Active("蛊惑", "出牌阶段，每名其他角色限一次，你可以弃置一张方块牌，令其获得一个【凑企鹅】标记。"),
            Skill("飞脚", "其他角色使用【杀】或指定目标的普通锦囊牌指定你时，你可以从牌堆获得一张方块牌；若其有【凑企鹅】标记，你可以对其造成1点伤害。"));
        Add(GeneralId.XiangPenguin, "香企鹅", 3,
            Skill("咕咕嘎嘎", "你将受到伤害时，可以将一张红桃手牌交给一名其他角色，由其承受此伤害。"),
            Skill("咕嘎", "一名角色受到伤害后，若其体力未因此改变，你可以令其摸一张牌。"));
        Add(GeneralId.BlueBigFatFish, "蓝色大肥鱼", 3,
            Skill("偷食", "锁定技，其他角色的回合开始时，若有角色体力多于你，或你没有被吞食的牌，你随机吞食一张手牌。"),
            Skill("吞食", "锁定技，被吞食的牌：红色牌使体力上限+1；点数大于体力上限时回复1点体力；锦囊牌令你选择一张手牌重铸（弃置后摸一张，无手牌则跳过）。你受到伤害后吐出所有被吞食的牌，若吐出牌则体力上限-1；体力上限降至0时立即阵亡。",
                Skill("喂食", "派生技，每名角色（包括你）的出牌阶段限一次，其可以将一张手牌交给你吞食。若为锦囊牌，其摸两张牌；若为装备牌，其本回合使用【杀】无距离限制且不能被【闪】响应。吞食效果照常结算。")),
            Skill("饱食", "回合开始时，若你的体力上限为全场最高，你可以将手牌摸至体力上限。"));
    }

    public static GeneralDefinition Get(GeneralId id)
        => Expansion16Catalog.Generals.TryGetValue(id, out var general) ? general : Definitions[id];

    /// <summary>The general's skills in display order. This is the catalog's own list: copy it before adding to it.</summary>
    public static List<GeneralSkillDefinition> GetSkills(GeneralId id)
        => Expansion16Catalog.Skills.TryGetValue(id, out var skills) ? skills : Skills[id];

    /// <summary>Every general that a player can own or be offered, in the order in which pages show them.</summary>
    public static List<GeneralId> CreateSelectablePool()
    {
        List<GeneralId> pool =
        [
            .. CreateFiveTigerPool(),
            GeneralId.Vellicor, GeneralId.Beskorn, GeneralId.VerEz, GeneralId.Pardoven, GeneralId.Korrimund, GeneralId.Him,
            GeneralId.Dovu, GeneralId.DaGouJiao, GeneralId.DaGouJiaoJiao, GeneralId.MaoDie, GeneralId.WoDeDaoDun,
            GeneralId.MeituanMouse, GeneralId.NiuLai,
        ];
        for (var id = GeneralId.FeiBiJiuBi; id <= GeneralId.TaiDi; id++)
            pool.Add(id);
        return pool;
    }

    public static List<GeneralId> CreateFiveTigerPool()
        => [GeneralId.Tarnovel, GeneralId.Brisdane, GeneralId.Olvercast, GeneralId.Selkavin, GeneralId.Drummet];

    private static void Add(GeneralId id, string name, int maxHp, params GeneralSkillDefinition[] skills)
        => Add(id, name, maxHp, JoinNames(skills), "", skills);

    private static void Add(
        GeneralId id, string name, int maxHp, string skillName, string preface, params GeneralSkillDefinition[] skills)
    {
        Skills[id] = [.. skills];
        Definitions[id] = new GeneralDefinition(id, name, maxHp, skillName, preface + JoinTexts(skills));
    }

    internal static string JoinNames(GeneralSkillDefinition[] skills) => string.Join(" / ", skills.Select(skill => skill.Name));

    internal static string JoinTexts(GeneralSkillDefinition[] skills)
        => string.Join("\n", skills.Select(skill => $"【{skill.Name}】{skill.FullDescription}"));

    private static GeneralSkillDefinition Skill(string name, string text, params GeneralSkillDefinition[] subSkills)
        => new(name, text, isActive: false, subSkills);

    private static GeneralSkillDefinition Active(string name, string text) => new(name, text, isActive: true);
}
