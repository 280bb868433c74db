namespace Pelwick.Gameplay;

// 寒步客: 偷取 copies a skill of another seat until its next turn; 冰霜行者 loses no health.
public static partial class Expansion16Controller
{
    private static bool CanSteal(Player p) => CanPay(p) && p.pack.stealingUses <= 1 && AnyOther(p, other => Copyable(other).Count > 0);

    private static bool WantsToSteal(Player p) => string.IsNullOrEmpty(p.pack.copiedSkill);

    public static List<GeneralSkillDefinition> Copyable(Player p) => [];

    public static IEnumerator Steal(Player p)
    {
        yield break;
    }

    public static void ReleaseCopy(Player p)
    {
        p.pack.copiedSkill = null;
    }

    public static IEnumerator CopiedAfterDamage(Player p, int amount, Player? source)
    {
        yield break;
    }
}

public sealed partial class Expansion16State
{
    public int stealingUses;

    // 偷取.
    public string? copiedSkill;
    public bool copiedQuennetEnhanced;
}
