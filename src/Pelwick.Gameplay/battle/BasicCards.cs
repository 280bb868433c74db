/*
 * Defines the four basic kinds: attack, dodge, peach and wine. They hold data and wording more
 * than rules: attack, peach and wine inherit Card.Use, which hands the effect to ResponseSystem,
 * while the dodge turns off both play and effect. CardFactory normally builds them, and pairs an
 * attack's type with its nature.
 */
namespace Pelwick.Gameplay;

/// <summary>An attack of any nature.</summary>
public class ShaCard : Card
{
    /// <summary>
    /// Fixed when the card is made, unlike VirtualColorless, which can be set later; either one is
    /// enough to make the attack colorless.
    /// </summary>
    private readonly bool colorless;

    public ShaCard(CardSuit suit, int rank)
        : this(CardType.Sha, suit, rank, DamageNature.Normal)
    {
    }

    /// <summary>
    /// Type and nature arrive separately and are not compared, so the caller must pass a matching
    /// pair, such as HuoSha with Fire.
    /// </summary>
    public ShaCard(CardType type, CardSuit suit, int rank, DamageNature nature)
        : base(type, suit, rank, CardCategory.Basic) => Nature = nature;

    /// <summary>
    /// The suit is still stored, but Color answers Colorless and the corner text is empty.
    /// </summary>
    public ShaCard(CardSuit suit, int rank, bool isColorless)
        : this(suit, rank) => colorless = isColorless;

    public DamageNature Nature { get; }

    /// <summary>
    /// Belongs to the card object, not to one use, so it holds until someone sets it back.
    /// </summary>
    public bool IgnoreArmor { get; set; }

    /// <summary>The attack is neither counted nor refused by the count.</summary>
    public bool IgnoreUsageLimit { get; set; }

    public override bool IsColorless => colorless || base.IsColorless;

    public override string ShortDescription => Nature switch
    {
        DamageNature.Fire => "造成1点火焰伤害，可传导给其他连环角色",
        DamageNature.Thunder => "造成1点雷电伤害，可传导给其他连环角色",
        _ => "造成1点普通伤害",
    };

    public override string Explanation => ShortDescription + "；每回合限一张杀；目标须在攻击范围内，没有武器时为1";

    public override bool RequiresTarget => true;
}

/// <summary>The dodge, only ever given in answer.</summary>
public sealed class ShanCard(CardSuit suit, int rank) : Card(CardType.Shan, suit, rank, CardCategory.Basic)
{
    public override string ShortDescription => "响应杀";

    public override string Explanation => "抵消一张对你使用的【杀】，或免受【万箭齐发】的伤害";

    /// <summary>
    /// Refused for every user and target, since a dodge only answers another card.
    /// </summary>
    public override bool CanUseInPlayPhase(Player user, Player? target) => false;

    /// <summary>
    /// Yields no step and keeps the dodge away from the resolver that Card.Use would call.
    /// </summary>
    public override IEnumerator Use(Player user, Player target) => Nothing();
}

/// <summary>The peach, which heals and rescues.</summary>
public sealed class TaoCard(CardSuit suit, int rank) : Card(CardType.Tao, suit, rank, CardCategory.Basic)
{
    public override string ShortDescription => "回复1点体力；也可以救援濒死的角色";
}

/// <summary>The wine, which strengthens the next attack or rescues its drinker.</summary>
public sealed class JiuCard(CardSuit suit, int rank) : Card(CardType.Jiu, suit, rank, CardCategory.Basic)
{
    public override string ShortDescription => "下一张【杀】伤害+1";

    public override string Explanation => "本回合下一张【杀】伤害+1，每回合限一张酒；也可以在自己濒死时回复1点体力";
}
