namespace Pelwick.Gameplay;

/// <summary>When the skills that change attacks and horses have their turn, and in which order; what they do lies in the generals'
/// files.</summary>
public static partial class FiveTigerRules
{
    /// <summary>What skills add to one attack on one target.</summary>
    public sealed class ShaEffect
    {
        public bool cannotDodge;
        public int damageBonus;
        public int requiredShan = 1;
    }

    public static IEnumerator Prepare(Player p) => FillHandWithAttacks(p);

    /// <summary>Fills the effect of an attack on one target.</summary>
    public static IEnumerator OnShaTargeted(Player attacker, Player target, ShaEffect effect)
    {
        if (!attacker.Exists() || !target.Exists() || !target.IsAlive)
            yield break;
        if (Expansion16Controller.Has(attacker, "减速带"))
            yield return SlowDown(attacker, target, effect);
        var sharpens = !AiStrategy.Spares(attacker, target);
        if (sharpens && Expansion16Controller.Has(attacker, "我的刀盾"))
            yield return StrikeWithShield(attacker, target, effect);
        if (!attacker.IsAlive)
            yield break;
        if (sharpens && Expansion16Controller.Has(attacker, "铁骑"))
            yield return RideDown(attacker, target, effect);
        if (sharpens && Expansion16Controller.Has(attacker, "烈弓"))
            yield return DrawTheBow(attacker, target, effect);
        if (Expansion16Controller.Has(target, "咆哮"))
            yield return RoarAt(attacker, target);
    }

    public static int DamageBonus(Player attacker, Player target) => Wrath(attacker, target) + Momentum(attacker);

    public static IEnumerator OnPlayed(Player p, Card card) => DrawWithDragon(p, card);

    public static IEnumerator TurnEnded(Player current) => ShootAfter(current);

    /// <summary>The target's non-locked skills rest until the present turn ends.</summary>
    public static void Suppress(Player target)
    {
        target.skillsSuppressedThisTurn = true;
        UI_MainPanel.Instance?.AddLog($"{target.playerName}的非锁定技失效，持续至当前回合结束");
        target.RefreshUI();
    }

    public static void ClearSuppression()
    {
        foreach (var seat in Expansion16Controller.Players)
            seat.skillsSuppressedThisTurn = false;
        UI_MainPanel.Instance?.RefreshAll();
    }
}
