/*
 * Defines trick cards as subclasses of Card that mostly state facts: their texts, whether they
 * need a target, whether they are delayed and whether they go to the discard pile after use. For
 * most types the effect lies in ResponseSystem.ResolveCardCore, which switches on the card type
 * and reads these flags on the way. WuXieCard and WaiMaiCard override Use instead, and WaiMaiCard
 * carries out its own effect, asking ResponseSystem only whether it is negated.
 */
namespace Pelwick.Gameplay;

/// <summary>无懈可击, only ever given in answer.</summary>
public sealed class WuXieCard(CardSuit suit, int rank) : Card(CardType.WuXieKeJi, suit, rank, CardCategory.Trick)
{
    public override string ShortDescription => "抵消锦囊";

    public override string Explanation => "抵消一张锦囊牌对一名角色的效果，或另一张【无懈可击】";

    public override bool CanUseInPlayPhase(Player user, Player? target) => false;

    /// <summary>
    /// ResolveCardCore has no case for this type and would throw, so the use must end here.
    /// </summary>
    public override IEnumerator Use(Player user, Player target) => Nothing();
}

public sealed class LeBuCard(CardSuit suit, int rank) : Card(CardType.LeBuSiShu, suit, rank, CardCategory.Trick)
{
    public override string ShortDescription => "延时锦囊";

    public override string Explanation => "延时锦囊。红桃：正常出牌；其他花色：跳过出牌阶段。";

    public override bool RequiresTarget => true;

    /// <summary>
    /// Makes ResolveCardCore skip TryNegateTrick, so laying the card down offers no chance to
    /// negate it.
    /// </summary>
    public override bool IsDelayedTrick => true;

    /// <summary>
    /// The card stays in the target's judgment area; discarding it as well would put it in two
    /// places, which TurnManager.CheckTable reports.
    /// </summary>
    public override bool MovesToDiscardAfterUse(Player user, Player? target) => false;
}

/// <summary>闪电 starts at its user and wanders on.</summary>
public sealed class ShanDianCard(CardSuit suit, int rank) : Card(CardType.ShanDian, suit, rank, CardCategory.Trick)
{
    public override string ShortDescription => "延时锦囊";

    public override string Explanation => $"延时锦囊。置于自己的判定区。黑桃2—9：受到{TurnManager.LightningDamage}点雷电伤害；否则移交闪电。";

    public override bool IsDelayedTrick => true;

    public override bool MovesToDiscardAfterUse(Player user, Player? target) => false;
}

public sealed class GuoHeChaiQiaoCard(CardSuit suit, int rank) : Card(CardType.GuoHeChaiQiao, suit, rank, CardCategory.Trick)
{
    public override string ShortDescription => "弃置对方一张牌";

    public override bool RequiresTarget => true;
}

/// <summary>
/// Shares ResolveAreaChoice with GuoHeChaiQiaoCard; only the argument gain, true here and false
/// there, tells them apart.
/// </summary>
public sealed class ShunShouQianYangCard(CardSuit suit, int rank) : Card(CardType.ShunShouQianYang, suit, rank, CardCategory.Trick)
{
    public override string ShortDescription => "获得对方一张牌";

    public override string Explanation => "获得对方一张牌；只能对距离为1的角色使用（相邻为1，坐骑另计）";

    public override bool RequiresTarget => true;
}

public sealed class JueDouCard(CardSuit suit, int rank) : Card(CardType.JueDou, suit, rank, CardCategory.Trick)
{
    public override string ShortDescription => "双方轮流出杀";

    public override string Explanation => "双方轮流出杀，目标先出；先不出的一方受到1点伤害";

    public override bool RequiresTarget => true;
}

public sealed class WuZhongShengYouCard(CardSuit suit, int rank) : Card(CardType.WuZhongShengYou, suit, rank, CardCategory.Trick)
{
    /// <summary>
    /// The number is repeated in ResolveCardCore, which draws 2, so the two must change together.
    /// </summary>
    public override string ShortDescription => "摸两张牌";
}

/// <summary>The tricks that need no class of their own.</summary>
public sealed class ClassicTrickCard(
    CardType type, CardSuit suit, int rank, string text, bool requiresTarget, bool delayed, string? explanation = null)
    : Card(type, suit, rank, CardCategory.Trick)
{
    public override string ShortDescription => text;

    public override string Explanation => explanation ?? text;

    public override bool RequiresTarget => requiresTarget;

    public override bool IsDelayedTrick => delayed;

    /// <summary>
    /// Follows the same flag as IsDelayedTrick: a delayed card remains on the table, any other is
    /// discarded.
    /// </summary>
    public override bool MovesToDiscardAfterUse(Player user, Player? target) => !delayed;
}

/// <summary>The delivery that MeituanMouse makes: good or bad luck for whoever eats it.</summary>
public sealed class WaiMaiCard(CardSuit suit, int rank) : Card(CardType.WaiMai, suit, rank, CardCategory.Trick)
{
    public override string ShortDescription => "选择一名角色食用，随机触发回复体力、摸牌并强化下一张杀，或流失体力并中毒";

    public override bool RequiresTarget => true;

    /// <summary>
    /// Use claims the card itself, so the usual discard must not follow.
    /// </summary>
    public override bool MovesToDiscardAfterUse(Player user, Player? target) => false;

    public override IEnumerator Use(Player user, Player target)
    {
        // Once delivered it is gone: the discard pile would bring it into everybody's deck.
        CardManager.Instance?.TryClaimResolutionCard(this);
        if (!user.Exists() || !target.Exists() || !target.IsAlive)
            yield break;

        var negated = false;
        // The answer comes back through the callback because an iterator cannot return it; without
        // a ResponseSystem the delivery counts as not negated.
        if (ResponseSystem.Instance is { } resolver)
            yield return resolver.TryNegateTrick(this, user, target, answer => negated = answer);
        if (negated)
            yield break;

        // Noted only once the delivery has got past negation, but before the draw of luck, so good
        // and bad outcomes count alike.
        user.usedDeliveryThisTurn = true;
        user.ateDeliveriesFrom.Add(target);
        user.deliveryEatersThisRound.Add(target);

        switch (Chance.Range(0, 3))
        {
            case 0:
                // Heal may change nothing, so the log compares: 3 before and 4 after reads as
                // healed, 4 and 4 as not healed.
                var before = target.currentHP;
                target.Heal(1);
                UI_MainPanel.Instance?.AddLog($"{target.playerName}食用外卖，{(target.currentHP > before ? "回复1点体力" : "未回复体力")}");
                break;
            case 1:
                yield return target.DrawCardsAndWait(1);
                target.AddDeliveryShaDamageBonus(1);
                UI_MainPanel.Instance?.AddLog($"{target.playerName}食用外卖，摸1张牌且下一张杀伤害+1");
                break;
            default:
                // Logged before the loss, so that CanLoseHp is read in the state the loss will
                // meet and the line precedes whatever the loss sets off.
                UI_MainPanel.Instance?.AddLog($"{target.playerName}食用外卖，{(target.CanLoseHp ? "流失1点体力并" : "")}中毒");
                yield return target.LoseHpAndWait(1, user);
                // The loss has been waited for and may have killed the target; only a survivor is
                // poisoned.
                if (!target.IsDead)
                    target.AddPoison(1);
                break;
        }
    }
}
