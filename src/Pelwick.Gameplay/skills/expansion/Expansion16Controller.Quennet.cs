namespace Pelwick.Gameplay;

// 殉情 and 坠海.
public static partial class Expansion16Controller
{
    public static bool QuennetEnhanced(Player p)
        => p.pack.quennetRevived || p.pack is { copiedSkill: "殉情", copiedQuennetEnhanced: true };

    public static IEnumerator QuennetOnHpLost(Player p)
    {
        yield break;
    }

    public static IEnumerator QuennetOnDying(Player dying)
    {
        yield break;
    }

    public static IEnumerator QuennetDeath(Player p)
    {
        yield break;
    }
}
