/*
 * Builds the list of names that links in skill texts can lead to. On first use CreateCatalog walks
 * the generals, adding each one and then its skills with their sub-skills, next adds two aliases,
 * and last the fixed entries of Things. The finished list is kept and shared by later reads, so it
 * does not follow names or descriptions that change afterwards. Entries are not merged by name, so
 * the same name can occur more than once.
 */
namespace Pelwick.Gameplay;

// Everything that can be looked up: generals and their skills from the catalogs, and the things of this table.
public sealed partial class DerivedSkillLinks
{
    /// <summary>
    /// Each row becomes a target without skill, general or owner. A name has to stand here in the
    /// form that texts use: 中毒 and 中毒标记 are two rows with one description.
    /// </summary>
    private static readonly (Kind Kind, string Name, string Description)[] Things =
    [
        (Kind.Card, "杀", "造成1点普通伤害"),
        (Kind.Card, "火杀", "造成1点火焰伤害，可传导给其他连环角色"),
        (Kind.Card, "雷杀", "造成1点雷电伤害，可传导给其他连环角色"),
        (Kind.Card, "闪", "响应杀"),
        (Kind.Card, "桃", "回复1点体力；也可以救援濒死的角色"),
        (Kind.Card, "酒", "下一张【杀】伤害+1"),
        (Kind.Card, "无懈可击", "抵消锦囊"),
        (Kind.Card, "乐不思蜀", "延时锦囊。红桃：正常出牌；其他花色：跳过出牌阶段。"),
        (Kind.Card, "闪电", "延时锦囊。黑桃2—9：受到3点雷电伤害；否则移交闪电。"),
        (Kind.Card, "过河拆桥", "弃置对方一张牌"),
        (Kind.Card, "顺手牵羊", "获得对方一张牌"),
        (Kind.Card, "决斗", "双方轮流出杀"),
        (Kind.Card, "无中生有", "摸两张牌"),
        (Kind.Card, "南蛮入侵", "其他角色需打出杀，否则受到1点伤害"),
        (Kind.Card, "万箭齐发", "其他角色需打出闪，否则受到1点伤害"),
        (Kind.Card, "桃园结义", "所有受伤角色回复1点体力"),
        (Kind.Card, "五谷丰登", "所有角色依次获得一张亮出的牌"),
        (Kind.Card, "借刀杀人", "令有武器的角色出杀，否则获得其武器"),
        (Kind.Card, "火攻", "选择一名有手牌的角色；展示其手牌，弃同花色牌造成1点火焰伤害"),
        (Kind.Card, "铁索连环", "选择一至两名角色横置或重置；也可重铸摸一张牌"),
        (Kind.Card, "兵粮寸断", "判定不为梅花则跳过摸牌阶段"),
        (Kind.Card, "外卖", "选择一名角色食用，随机触发回复体力、摸牌并强化下一张杀，或流失体力并中毒"),
        (Kind.Card, "土豆", "对自己使用，选择花色，从牌堆随机获得一张该花色牌；使用后销毁"),
        (Kind.Card, "成吉思鸡", "令一名角色摸4张牌，体力上限+2，回复2点体力，出杀次数永久+1；使用后销毁"),
        (Kind.Card, "普通锦囊", "使用后立即生效的锦囊牌，即延时锦囊以外的锦囊牌"),
        (Kind.Card, "延时锦囊", "置于判定区，到判定阶段才生效的锦囊牌：乐不思蜀、兵粮寸断、闪电"),
        (Kind.Card, "伤害锦囊", "决斗、南蛮入侵、万箭齐发、火攻"),

        (Kind.Equipment, "雪豹", "骑豹的虚拟坐骑：距离-2；杀造成伤害后废除对方一个装备栏；对方对你造成杀伤害后可以恢复一个被你废除的栏。不能获得、弃置、转交或重铸。"),
        (Kind.Equipment, "篮球", GeneralCatalog.BasketballSkillText),
        (Kind.Equipment, "冰红茶", GeneralCatalog.IcedTeaSkillText),
        (Kind.Equipment, "诸葛连弩", "范围1；出牌阶段使用杀无次数限制"),
        (Kind.Equipment, "雌雄双股剑", "范围2；对异性角色出杀时令其弃牌或令你摸牌"),
        (Kind.Equipment, "青釭剑", "范围2；你的杀无视目标防具"),
        (Kind.Equipment, "青龙偃月刀", "范围3；目标闪避后可继续对其使用杀"),
        (Kind.Equipment, "丈八蛇矛", "范围3；可将两张手牌当杀使用"),
        (Kind.Equipment, "贯石斧", "范围3；目标闪避后可弃两张牌强制造成伤害"),
        (Kind.Equipment, "方天画戟", "范围4；最后一张手牌为杀时可额外指定目标"),
        (Kind.Equipment, "朱雀羽扇", "范围4；可将普通杀改为火杀"),
        (Kind.Equipment, "麒麟弓", "范围5；杀造成伤害时可弃置目标坐骑"),
        (Kind.Equipment, "寒冰剑", "范围2；杀将造成伤害时可改为弃置目标两张牌"),
        (Kind.Equipment, "古锭刀", "范围2；目标没有手牌时杀的伤害+1"),
        (Kind.Equipment, "八卦阵", "需要闪时可判定红色视为闪"),
        (Kind.Equipment, "仁王盾", "黑色杀对你无效"),
        (Kind.Equipment, "藤甲", "普通杀、南蛮和万箭无效；火焰伤害+1"),
        (Kind.Equipment, "白银狮子", "每次最多受1点伤害；失去时回复1点体力"),
        (Kind.Equipment, "赤兔", "你与其他角色的距离-1"),
        (Kind.Equipment, "紫骍", "你与其他角色的距离-1"),
        (Kind.Equipment, "大宛", "你与其他角色的距离-1"),
        (Kind.Equipment, "爪黄飞电", "其他角色与你的距离+1"),
        (Kind.Equipment, "的卢", "其他角色与你的距离+1"),
        (Kind.Equipment, "绝影", "其他角色与你的距离+1"),
        (Kind.Equipment, "骅骝", "其他角色与你的距离+1"),

        (Kind.Mark, "橘", "有【橘】的角色摸牌阶段额外摸X张牌且手牌上限+X；有【橘】的角色需移去1个【橘】来防止受到的伤害（X为其拥有的【橘】数量，最多为3）。"),
        (Kind.Mark, "护", "每轮开始时，给牛来一个【护】标记。牛来受到伤害时，妈妈替其承担一次伤害，并移去【护】标记。"),
        (Kind.Mark, "蛙志", GeneralCatalog.FrogWillText),
        (Kind.Mark, "瓜", "从牌堆取出并置于武将牌上的牌称为瓜。有瓜的角色每受到1点伤害后，韦倚棚回复1点体力，伤害来源获得该角色武将牌上的一张瓜；逐点结算，瓜被取完后停止。"),
        (Kind.Mark, "凑企鹅标记", "有标记角色回合内使用装备牌、基本牌和锦囊牌时，目标随机（包括自己），全局牌改为随机一名角色；桃、酒和装备也可能对他人生效。其回合结束移除标记。"),
        (Kind.Mark, "中毒", "回合结束时，移去1层中毒并失去1点体力。回复体力时，每1点先清除1层中毒，剩余部分才回复体力。"),
        (Kind.Mark, "中毒标记", "回合结束时，移去1层中毒并失去1点体力。回复体力时，每1点先清除1层中毒，剩余部分才回复体力。"),
        (Kind.Mark, "肘力", "岑铁肘专属：【篮球】造成伤害时，获得X点肘力（X为此杀实际造成的伤害数）；【冰红茶】触发时获得1点肘力。失去【篮球】与【冰红茶】进入濒死前，先失去所有肘力值（每失去1点摸两张牌）。"),
        (Kind.Mark, "食材", "做鸡将至少一张手牌置为食材，食材区每种花色至多一张。制作【成吉思鸡】需弃置四种花色的全部食材；【护客】可移去一张食材令濒死角色回复1点体力。"),
        (Kind.Mark, "蓄力", "大狗（叫）的蓄力，至多4点。每名角色的回合结束时或有角色阵亡时，+1；其于回合内每使用或打出一张牌，-1；其于回合外失去手牌，清零。每轮结束时，其可以对一名角色造成等同于蓄力的伤害，然后清零。"),
        (Kind.Mark, "逍遥牌堆", "Vellicor发动【逍遥游】后专用的牌堆，取自牌堆顶八张牌。其只从中摸牌，弃牌也回到其中。"),

        (Kind.Form, "雪碧", "钟三生的形态：弃牌、移出判定牌、摸3张，本回合杀次数+1。"),
        (Kind.Form, "巧乐兹", "钟三生的形态：回满体力并获得中毒。"),
        (Kind.Form, "火车头", "钟三生的形态：跳过所有阶段并视为打出两张无距离杀。三种形态各变一次后强化为三张雷杀，进入概率提升至50%；觉醒后再进入并结束三次火车头形态后阵亡。"),
    ];

    /// <summary>Words that hold the name of a card or mark and mean something else.</summary>
    private static readonly HashSet<string> BlockerNames =
        ["出杀", "击杀", "追杀", "属性杀", "篮球杀", "求桃", "闪避", "护甲", "醉酒"];

    private static List<Target>? catalog;

    private static List<Target> Catalog => catalog ??= CreateCatalog();

    /// <summary>
    /// The order of the list is the order of adding: generals with their skills, aliases, then
    /// Things.
    /// </summary>
    private static List<Target> CreateCatalog()
    {
        List<Target> found = [];
        // A new value of GeneralId gets its targets without further work here, but GeneralCatalog
        // must have a definition for it, as its name is read at once.
        foreach (var id in Enum.GetValues<GeneralId>())
        {
            var general = GeneralCatalog.Get(id);
            found.Add(new(general.Name, Kind.General, Describe(general)) { General = id, OwnerGeneralName = general.Name });
            // Sub-skills at any depth become targets of their own, owned by the same general as
            // the skill they belong to.
            foreach (var skill in WithSubSkills(GeneralCatalog.GetSkills(id)))
                found.Add(new(skill.Name, Kind.Skill, skill.Description) { Skill = skill, OwnerGeneralName = general.Name });
        }
        // Has to come after the loop, since an alias copies a target already in the list.
        // ContentProfile shortens 堇刃（战斗形态） to 堇刃 when it replaces a short source name, so texts
        // can hold a form that is not the general's full name.
        AddAlias("堇刃", Kind.General, "堇刃（战斗形态）");
        AddAlias("撕咬", Kind.Skill, "大狗嚼");
        foreach (var (kind, name, description) in Things)
            found.Add(new(name, kind, description));
        return found;

        void AddAlias(string alias, Kind kind, string name)
        {
            // Kind and name must both match exactly; otherwise no alias is added and nothing
            // reports it. The copy made by "with" does not run the initializer of CanonicalName,
            // so the alias 撕咬 still has 大狗嚼 there, along with the skill and owner of the first
            // match.
            if (found.Find(target => target.Kind == kind && target.Name == name) is { } original)
                found.Add(original with { Name = alias });
        }
    }

    /// <summary>
    /// Both numbers are the maximum, as a definition has no current health. Sub-skills are left out
    /// of this text and are reached through their own targets.
    /// </summary>
    private static string Describe(GeneralDefinition general)
        => $"武将  体力 {general.MaxHp} / {general.MaxHp}"
            + string.Concat(GeneralCatalog.GetSkills(general.Id).Select(skill => $"\n\n【{skill.Name}】{skill.Description}"));

    /// <summary>Each skill followed at once by what belongs to it.</summary>
    private static IEnumerable<GeneralSkillDefinition> WithSubSkills(IEnumerable<GeneralSkillDefinition> skills)
        => skills.SelectMany(skill => WithSubSkills(skill.SubSkills).Prepend(skill));

    /// <summary>
    /// A new kind also needs an arm in KindLabel, or it is labelled like a skill.
    /// </summary>
    public enum Kind
    {
        Skill,
        Card,
        General,
        Equipment,
        Mark,
        Form,
    }

    /// <summary>Something that a link leads to.</summary>
    /// <param name="Name">As the texts call it.</param>
    public sealed record Target(string Name, Kind Kind, string Description)
    {
        /// <summary>Its own name, where <see cref="Name"/> is another one for the same thing.</summary>
        public string CanonicalName { get; } = Name;

        /// <summary>
        /// CreateCatalog sets this for skills and sub-skills, and an alias of a skill shares it;
        /// for other kinds it stays null.
        /// </summary>
        public GeneralSkillDefinition? Skill { get; init; }

        /// <summary>
        /// Set for generals alone. A skill names its general only through OwnerGeneralName.
        /// </summary>
        public GeneralId? General { get; init; }

        /// <summary>Whose skill it is; a general owns itself.</summary>
        public string? OwnerGeneralName { get; init; }

        /// <summary>
        /// Skill has no arm of its own and gets its label from the last one.
        /// </summary>
        public string KindLabel => Kind switch
        {
            Kind.Card => "卡牌",
            Kind.General => "武将",
            Kind.Equipment => "装备",
            Kind.Mark => "标记",
            Kind.Form => "形态",
            _ => "衍生技",
        };
    }
}
