namespace Pelwick.Gameplay;

// 我的刀盾: its shield heals it, and it trades health for armour and for attacks that nobody dodges.
public static partial class NewGeneralsController
{
    public static bool CanRestoreShield(Player? p) => false;

    public static IEnumerator RestoreShield(Player p)
    {
        yield break;
    }

    public static bool WantsShield(Player p) => p.currentHP >= 2;
}

public partial class Player
{
    public bool daoDunUsed;

    /// <summary>比比拉布: what the shield has taken comes back as health.</summary>
    private IEnumerator HealBehindShield(int absorbed)
    {
        Heal(absorbed);
        if (shieldValue == 0)
            yield return DrawCardsAndWait(1);
    }
}

public static partial class FiveTigerRules
{
    /// <summary>我的刀盾.</summary>
    private static IEnumerator StrikeWithShield(Player attacker, Player target, ShaEffect effect)
    {
        yield break;
    }
}
