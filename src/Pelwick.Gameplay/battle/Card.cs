namespace Pelwick.Gameplay;

/// <summary>
/// A card, whether it comes from the deck or from a skill. It lies in at most one place at a time; the piles and the
/// seats see to that.
/// </summary>
public abstract class Card(CardType type, CardSuit suit, int rank, CardCategory category)
{
    private static int nextInstanceId = 1;

    public readonly CardType type = type;

    /// <summary>A skill may change it for the rest of the battle.</summary>
    public CardSuit suit = suit;

    /// <summary>1 (the ace) to 13.</summary>
    public readonly int rank = rank;

    public readonly CardCategory category = category;

    /// <summary>Never given twice while the program runs.</summary>
    public int InstanceId { get; } = nextInstanceId++;

    /// <summary>A skill made the card out of nothing: it shows neither suit nor rank.</summary>
    public bool VirtualColorless { get; set; }

    /// <summary>The card leaves the game when it is discarded.</summary>
    public bool DestroyOnDiscard { get; set; }

    /// <summary>The skill or weapon through which other cards became this one.</summary>
    public string SkillOrigin { get; set; } = "";

    /// <summary>The trick was nullified: it stays before no seat.</summary>
    public bool ForceDiscardAfterResolution { get; set; }

    /// <summary>The real cards that were paid for this one.</summary>
    public List<Card> PhysicalSubcards { get; } = [];

    /// <summary>
    /// Grows whenever the card leaves its own resolution early, into a slot or to a skill. The resolution then leaves it
    /// alone at its end.
    /// </summary>
    public int ClaimVersion { get; set; }

    /// <summary>The number of the last check of the table that has found the card.</summary>
    internal int LastCheck { get; set; }

    public CardColor Color
        => IsColorless ? CardColor.Colorless
            : suit is CardSuit.Heart or CardSuit.Diamond ? CardColor.Red
            : CardColor.Black;

    public virtual bool IsColorless => VirtualColorless;

    public virtual string DisplayName => GetDisplayName(type);

    public virtual string ShortDescription => "";

    /// <summary>For whoever asks what the card does.</summary>
    public virtual string Explanation => ShortDescription;

    public virtual bool RequiresTarget => false;

    public bool IsEquipment => category == CardCategory.Equipment;

    public virtual bool IsDelayedTrick => false;

    public virtual EquipmentSlot? Slot => null;

    public bool IsHorse => Slot is EquipmentSlot.OffensiveHorse or EquipmentSlot.DefensiveHorse;

    public virtual int AttackRange => 1;

    /// <summary>Suit and rank, as they stand in the corner of the card.</summary>
    public string GetTopLeftText() => IsColorless ? "" : GetSuitSymbol(suit) + GetRankText(rank);

    public virtual bool CanUseInPlayPhase(Player user, Player? target) => true;

    public virtual bool MovesToDiscardAfterUse(Player user, Player? target) => true;

    /// <summary>Carries out the card's effect; moving the card is the business of whoever uses it.</summary>
    public virtual IEnumerator Use(Player user, Player target)
        => ResponseSystem.Instance is { } resolver ? resolver.ResolveCard(this, user, target) : Nothing();

    public static string GetDisplayName(CardType type) => type switch
    {
        CardType.Sha => "杀",
        CardType.HuoSha => "火杀",
        CardType.LeiSha => "雷杀",
        CardType.Shan => "闪",
        CardType.Tao => "桃",
        CardType.Jiu => "酒",
        CardType.WuXieKeJi => "无懈可击",
        CardType.LeBuSiShu => "乐不思蜀",
        CardType.ShanDian => "闪电",
        CardType.GuoHeChaiQiao => "过河拆桥",
        CardType.ShunShouQianYang => "顺手牵羊",
        CardType.JueDou => "决斗",
        CardType.WuZhongShengYou => "无中生有",
        CardType.NanManRuQin => "南蛮入侵",
        CardType.WanJianQiFa => "万箭齐发",
        CardType.TaoYuanJieYi => "桃园结义",
        CardType.WuGuFengDeng => "五谷丰登",
        CardType.JieDaoShaRen => "借刀杀人",
        CardType.HuoGong => "火攻",
        CardType.TieSuoLianHuan => "铁索连环",
        CardType.BingLiangCunDuan => "兵粮寸断",
        CardType.Weapon => "武器",
        CardType.Armor => "防具",
        CardType.OffensiveHorse => "-1马",
        CardType.DefensiveHorse => "+1马",
        CardType.WaiMai => "外卖",
        CardType.Potato => "土豆",
        CardType.ChengJiSiJi => "成吉思鸡",
        _ => type.ToString(),
    };

    public static string GetSuitSymbol(CardSuit suit) => suit switch
    {
        CardSuit.Spade => "♠",
        CardSuit.Heart => "♥",
        CardSuit.Club => "♣",
        CardSuit.Diamond => "♦",
        _ => "",
    };

    public static string GetRankText(int rank) => rank switch
    {
        1 => "A",
        11 => "J",
        12 => "Q",
        13 => "K",
        _ => Math.Clamp(rank, 1, 13).ToString(),
    };

    public static bool IsSha(CardType type) => type is CardType.Sha or CardType.HuoSha or CardType.LeiSha;

    private protected static IEnumerator Nothing()
    {
        yield break;
    }
}
