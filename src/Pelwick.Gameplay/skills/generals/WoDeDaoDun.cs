/*
 * Lets a seat turn health into shield and shield back into health. RestoreShield pays a point of
 * health for a point of shield, HealBehindShield gives absorbed damage back, and StrikeWithShield
 * takes damage to strengthen one attack. Both paid skills check that the seat has survived the
 * price before they grant anything.
 */
namespace Pelwick.Gameplay;

// 我的刀盾: its shield heals it, and it trades health for armour and for attacks that nobody dodges.
public static partial class NewGeneralsController
{
    private static readonly Color ShieldSteel = new(0.5f, 0.7f, 1);

    // 八嘎呀楼, the button.
    public static bool CanRestoreShield(Player p) => !p.daoDunUsed && Expansion16Controller.InOwnPlayPhase(p);

    /// <summary>
    /// From 2 health on, the point paid still leaves one.
    /// </summary>
    public static bool WantsShield(Player p) => p.currentHP >= 2;

    public static IEnumerator RestoreShield(Player p)
    {
        yield return WaitForAiDecision(p);
        // Starts as true because the question is put only at 1 health, where a computer seat
        // declines.
        var accepted = true;
        // His first turn begins like this, with the button lit.
        if (p.currentHP == 1)
            yield return Expansion16Controller.Ask(p, "【八嘎呀楼】：你只剩1点体力，是否仍要失去1点体力？", yes => accepted = yes, ai: false);
        if (!accepted || !CanRestoreShield(p))
            yield break;

        // Set before the price is paid, so the use is gone even if the loss kills.
        p.daoDunUsed = true;
        SkillPresentation.Activate(p, "八嘎呀楼", ShieldSteel);
        Expansion16Controller.Log(p, "发动【八嘎呀楼】");
        yield return p.LoseHpAndWait(1);
        if (p.IsAlive)
            p.shieldValue++;
        p.RefreshUI();
    }
}

public partial class Player
{
    [UntilOwnTurn("八嘎呀楼")]
    public bool daoDunUsed;

    /// <summary>比比拉布: what the shield has taken comes back as health.</summary>
    private IEnumerator HealBehindShield(int absorbed)
    {
        Heal(absorbed);
        // The healing comes in any case, the card only when the shield is used up.
        if (shieldValue > 0)
            yield break;
        Expansion16Controller.Log(this, "因【比比拉布】摸一张牌");
        yield return DrawCardsAndWait(1);
    }
}

public static partial class FiveTigerRules
{
    /// <summary>我的刀盾.</summary>
    private static IEnumerator StrikeWithShield(Player attacker, Player target, ShaEffect effect)
    {
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(
            attacker,
            "我的刀盾",
            $"对自己造成1点伤害，使此杀强命、伤害+1，并令{target.playerName}非锁定技失效至本回合结束",
            yes => accepted = yes,
            ai: attacker.shieldValue > 0 || attacker.currentHP > 1);
        if (!accepted)
            yield break;
        Expansion16Controller.Flash(attacker, "我的刀盾");
        yield return attacker.TakeDamageAndWait(1, attacker, noDamageCard: true);
        if (!attacker.IsAlive)
            yield break;
        Suppress(target);
        // Changes only the effect of this one attack, and the bonus adds to those already on it.
        effect.cannotDodge = true;
        effect.damageBonus++;
    }
}
