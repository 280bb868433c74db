namespace Pelwick.Gameplay;

// 偷取 and the skills it copies.
public static partial class Expansion16Controller
{
    public static List<GeneralSkillDefinition> Copyable(Player p) => [];

    public static IEnumerator Steal(Player p)
    {
        yield break;
    }

    public static void ReleaseCopy(Player p)
    {
        p.pack.copiedSkill = null;
    }

    public static bool CanLegacyActive(Player p, string name) => false;

    public static IEnumerator ActivateLegacy(Player p, string name)
    {
        yield break;
    }

    public static IEnumerator CopiedAfterDamage(Player p, int amount, Player? source)
    {
        yield break;
    }
}
