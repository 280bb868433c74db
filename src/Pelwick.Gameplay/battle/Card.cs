namespace Pelwick.Gameplay;

/// <summary>
/// A card, whether it comes from the deck or from a skill. It lies in at most one place at a time; the piles and the
/// seats see to that.
/// </summary>
public abstract class Card(CardType type, CardSuit suit, int rank, CardCategory category)
{
    /// <summary>In the order of <see cref="CardType"/>.</summary>
    private static readonly string[] TypeNames =
    [
        "杀", "火杀", "雷杀", "闪", "桃", "酒", "无懈可击", "乐不思蜀", "闪电", "过河拆桥", "顺手牵羊", "决斗", "无中生有", "南蛮入侵", "万箭齐发", "桃园结义", "五谷丰登", "借刀杀人", "火攻", "铁索连环", "兵粮寸断", "武器", "防具", "-1马", "+1马", "外卖", "土豆", "成吉思鸡",
    ];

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

    /// <summary>A card that would stay somewhere after its use, a delayed trick for instance, has failed to.</summary>
    public bool ForceDiscardAfterResolution { get; set; }

    /// <summary>The real cards that were paid for this one.</summary>
    public List<Card> PhysicalSubcards { get; } = [];

    /// <summary>
    /// Grows whenever the card leaves its own resolution early, into a slot or to a skill. The resolution then leaves it
    /// alone at its end.
    /// </summary>
    public int ClaimVersion { get; set; }

    public CardColor Color
        => IsColorless ? CardColor.Colorless
            : suit is CardSuit.Heart or CardSuit.Diamond ? CardColor.Red
            : CardColor.Black;

    public virtual bool IsColorless => VirtualColorless;

    public virtual string DisplayName => GetDisplayName(type);

    public virtual string ShortDescription => "";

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

    public static string GetDisplayName(CardType type)
        => (uint)type < (uint)TypeNames.Length ? TypeNames[(int)type] : type.ToString();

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
