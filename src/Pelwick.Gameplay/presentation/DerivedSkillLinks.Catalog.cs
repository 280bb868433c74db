/*
 * Builds the list of things that skill texts can link to, and defines the record and kinds that
 * describe them. CreateCatalog gathers generals with their skills, two aliases, cards, equipment
 * and the fixed table below, once, on first use. The other parts of the class search that shared
 * list by name, so several entries may bear one name and the choice between them is made there.
 */
namespace Pelwick.Gameplay;

// Everything that can be looked up: generals and their skills from the catalogs, the cards, and the things of this table.
public sealed partial class DerivedSkillLinks
{
    /// <summary>
    /// TextOf needs each name here to be unique. The entries of Kind.Skill carry neither a Skill
    /// nor an owner, so they must not share a name with a general's skill: Resolve reads the
    /// owner's name when several skills match.
    /// </summary>
    private static readonly (Kind Kind, string Name, string Description)[] Things =
    [
        (Kind.Skill, "限定技", "每局游戏只能发动一次"),
        (Kind.Skill, "觉醒技", "满足条件时强制发动，每局游戏一次"),
        (Kind.Skill, "主公技", "只有主公才能发动"),
        (Kind.Skill, "手牌上限", "回合结束时最多留下的手牌数，一般等于体力值；多出的须弃置"),
        (Kind.Card, "普通锦囊", "使用后立即生效的锦囊牌，即延时锦囊以外的锦囊牌"),
        (Kind.Card, "延时锦囊", "置于判定区，到判定阶段才生效的锦囊牌：乐不思蜀、兵粮寸断、闪电"),
        (Kind.Card, "伤害锦囊", "决斗、南蛮入侵、万箭齐发、火攻"),

        (Kind.Equipment, "雪豹", Expansion16Controller.SnowLeopard.Explanation),
        (Kind.Equipment, "篮球", GeneralCatalog.BasketballSkillText),
        (Kind.Equipment, "冰红茶", GeneralCatalog.IcedTeaSkillText),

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
        (Kind.Mark, "逍遥牌堆", "Vellicor发动【逍遥游】后专用的牌堆，取自牌堆顶八张牌。其只从中摸牌，弃牌也回到其中。蝴蝶的牌被其他角色用【顺手牵羊】等获得时，其变回原状。"),

        (Kind.Form, "雪碧", "钟三生的形态：弃牌、移出判定牌、摸3张，本回合杀次数+1。"),
        (Kind.Form, "巧乐兹", "钟三生的形态：回满体力并获得中毒。"),
        (Kind.Form, "火车头", "钟三生的形态：跳过所有阶段并视为打出两张无距离杀。三种形态各变一次后强化为三张雷杀，进入概率提升至50%；觉醒后再进入并结束三次火车头形态后阵亡。"),
    ];

    /// <summary>Words that hold the name of a card or mark and mean something else.</summary>
    internal static readonly HashSet<string> BlockerNames =
        ["出杀", "击杀", "追杀", "属性杀", "篮球杀", "求桃", "闪避", "护甲", "醉酒"];

    /// <summary>
    /// Stays null until first asked for, then lives as long as the program; every label shares it,
    /// so it must not be changed after it is built.
    /// </summary>
    private static List<Target>? catalog;

    internal static List<Target> Catalog => catalog ??= CreateCatalog();

    /// <summary>
    /// Throws when the name is missing from the table or stands there twice.
    /// </summary>
    internal static string TextOf(string thing) => Things.Single(known => known.Name == thing).Description;

    /// <summary>
    /// Order matters: searches take the first match, and an alias can only be added after the entry
    /// it copies.
    /// </summary>
    private static List<Target> CreateCatalog()
    {
        List<Target> found = [];
        foreach (var id in Enum.GetValues<GeneralId>())
        {
            var general = GeneralCatalog.Get(id);
            found.Add(new(general.Name, Kind.General, Describe(general)) { General = id, OwnerGeneralName = general.Name });
            // Sub-skills get entries as well, under the general who has the skill above them, so
            // that a name mentioned only in a text can be explained.
            foreach (var skill in WithSubSkills(GeneralCatalog.GetSkills(id)))
                found.Add(new(skill.Name, Kind.Skill, skill.Description) { Skill = skill, OwnerGeneralName = general.Name });
        }
        AddAlias("堇刃", Kind.General, "堇刃（战斗形态）");
        AddAlias("撕咬", Kind.Skill, "大狗嚼");
        // Suit and number are arbitrary, as an entry keeps only name, kind and explanation.
        // Equipment is left out here and taken from the deck instead, once per display name, since
        // one type can cover several named pieces.
        var cards = Enum.GetValues<CardType>().Select(type => CardFactory.Create(type, CardSuit.Spade, 1)).Where(card => !card.IsEquipment);
        var equipment = CardCatalog.CreateStandardDuelDeck().Where(card => card.IsEquipment).DistinctBy(card => card.DisplayName);
        foreach (var card in cards.Concat(equipment))
            found.Add(TargetOf(card));
        foreach (var (kind, name, description) in Things)
            found.Add(new(name, kind, description));
        return found;

        void AddAlias(string alias, Kind kind, string name)
        {
            // The copy changes only Name. CanonicalName is set when the record is constructed and
            // is carried over by the copy, which lets Resolve recognise an alias of a skill that
            // the label already lists. Without a matching entry no alias is added.
            if (found.Find(target => target.Kind == kind && target.Name == name) is { } original)
                found.Add(original with { Name = alias });
        }
    }

    private static Target TargetOf(Card card) => new(card.DisplayName, card.IsEquipment ? Kind.Equipment : Kind.Card, card.Explanation);

    /// <summary>
    /// Lists only the general's direct skills, each after a blank line; sub-skills have entries of
    /// their own.
    /// </summary>
    private static string Describe(GeneralDefinition general)
        => $"武将  体力 {general.MaxHp} / {general.MaxHp}"
            + string.Concat(GeneralCatalog.GetSkills(general.Id).Select(skill => $"\n\n【{skill.Name}】{skill.Description}"));

    /// <summary>Each skill followed at once by what belongs to it.</summary>
    public static IEnumerable<GeneralSkillDefinition> WithSubSkills(IEnumerable<GeneralSkillDefinition> skills)
        => skills.SelectMany(skill => WithSubSkills(skill.SubSkills).Prepend(skill));

    /// <summary>
    /// The order here doesn't decide which thing a shared name means; KindsByRank does that, after
    /// skills have been considered.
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
        /// Where set, the popup shows this definition itself; otherwise one is made from the name
        /// and description.
        /// </summary>
        public GeneralSkillDefinition? Skill { get; init; }

        /// <summary>
        /// Set for generals only. Opening such an entry passes that general's skills to the popup
        /// instead of those on the label.
        /// </summary>
        public GeneralId? General { get; init; }

        /// <summary>Whose skill it is; a general owns itself.</summary>
        public string? OwnerGeneralName { get; init; }

        /// <summary>
        /// Put above the explanation of cards, equipment, marks and forms, unless their text
        /// already starts with it.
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
