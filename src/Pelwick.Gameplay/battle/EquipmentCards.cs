/*
 * Covers what goes into a seat's equipment slots: four plain cards, one for each slot, the named
 * equipment of the deck, and a virtual horse that is only shown. Slot says where a card belongs.
 * Real equipment answers false to MovesToDiscardAfterUse, so that whoever uses it leaves it out of
 * the discard pile. The effects of named pieces are not here; other code looks them up by Key.
 */
namespace Pelwick.Gameplay;

/// <summary>A weapon without a name or an effect.</summary>
public sealed class WeaponCard(CardSuit suit, int rank) : Card(CardType.Weapon, suit, rank, CardCategory.Equipment)
{
    public override string ShortDescription => "攻击范围2";

    public override EquipmentSlot? Slot => EquipmentSlot.Weapon;

    /// <summary>
    /// Plain weapons reach one seat further than the default of 1 in Card.
    /// </summary>
    public override int AttackRange => 2;

    public override bool MovesToDiscardAfterUse(Player user, Player? target) => false;
}

/// <summary>
/// Armor that carries no key, so no effect can ask for it.
/// </summary>
public sealed class ArmorCard(CardSuit suit, int rank) : Card(CardType.Armor, suit, rank, CardCategory.Equipment)
{
    public override string ShortDescription => "防具（暂未启用）";

    public override EquipmentSlot? Slot => EquipmentSlot.Armor;

    public override bool MovesToDiscardAfterUse(Player user, Player? target) => false;
}

/// <summary>
/// The shortened distance is only text here; the card itself holds no number for it.
/// </summary>
public sealed class OffensiveHorseCard(CardSuit suit, int rank) : Card(CardType.OffensiveHorse, suit, rank, CardCategory.Equipment)
{
    public override string ShortDescription => "距离-1";

    public override EquipmentSlot? Slot => EquipmentSlot.OffensiveHorse;

    public override bool MovesToDiscardAfterUse(Player user, Player? target) => false;
}

/// <summary>
/// Lengthens the distance that others count to its owner; again only Slot and type say so.
/// </summary>
public sealed class DefensiveHorseCard(CardSuit suit, int rank) : Card(CardType.DefensiveHorse, suit, rank, CardCategory.Equipment)
{
    public override string ShortDescription => "被计算距离+1";

    public override EquipmentSlot? Slot => EquipmentSlot.DefensiveHorse;

    public override bool MovesToDiscardAfterUse(Player user, Player? target) => false;
}

/// <summary>Equipment as the deck holds it; the rules ask for its <see cref="Key"/>.</summary>
public class NamedEquipmentCard(EquipmentKey key, string name, string text, EquipmentSlot slot, int range, CardSuit suit, int rank)
    : Card(GetCardType(slot), suit, rank, CardCategory.Equipment)
{
    /// <summary>
    /// Built once from the constructor's values: range 2 and the text 你的杀无视目标防具 give 范围2；你的杀无视目标防具.
    /// </summary>
    private readonly string description = slot == EquipmentSlot.Weapon ? $"范围{range}；{text}" : text;

    public EquipmentKey Key { get; } = key;

    public override string DisplayName => name;

    public override string ShortDescription => description;

    public override EquipmentSlot? Slot => slot;

    public override int AttackRange => range;

    public override bool MovesToDiscardAfterUse(Player user, Player? target) => false;

    /// <summary>
    /// Static because the base constructor needs the type before the object exists. Whatever is not
    /// one of the first three slots counts as a defensive horse.
    /// </summary>
    public static CardType GetCardType(EquipmentSlot slot) => slot switch
    {
        EquipmentSlot.Weapon => CardType.Weapon,
        EquipmentSlot.Armor => CardType.Armor,
        EquipmentSlot.OffensiveHorse => CardType.OffensiveHorse,
        _ => CardType.DefensiveHorse,
    };
}

/// <summary>The horse that riders of 骑豹 show. It is never in a slot, a hand or a pile.</summary>
public sealed class SnowLeopardCard : Card
{
    /// <summary>
    /// Spade and 1 only fill the base constructor: being colorless, the card shows neither.
    /// </summary>
    public SnowLeopardCard()
        : base(CardType.OffensiveHorse, CardSuit.Spade, 1, CardCategory.Equipment) => VirtualColorless = true;

    public override string DisplayName => "雪豹（-2）";

    public override string ShortDescription => "骑豹的虚拟坐骑：距离-2；杀造成伤害后废除对方一个装备栏；对方对你造成杀伤害后可以恢复一个被你废除的栏。不能获得、弃置、转交或重铸。";

    /// <summary>
    /// Makes IsHorse true, although the card never occupies the slot.
    /// </summary>
    public override EquipmentSlot? Slot => EquipmentSlot.OffensiveHorse;

    /// <summary>
    /// Together with the empty Use below, this keeps the shown horse from being played or resolved.
    /// </summary>
    public override bool CanUseInPlayPhase(Player user, Player? target) => false;

    public override IEnumerator Use(Player user, Player target) => Nothing();
}
