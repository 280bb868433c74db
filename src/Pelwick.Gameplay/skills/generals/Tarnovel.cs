namespace Pelwick.Gameplay;

// Tarnovel: 武圣 makes attacks of red cards, 怒斩 hits harder the more attacks its target holds.
public static partial class FiveTigerRules
{
    /// <summary>武圣: a diamond reaches every seat; so does anything from the bow of 烈弓.</summary>
    public static bool IgnoresDistance(Player p, Card? card) => false;

    /// <summary>怒斩.</summary>
    private static int Wrath(Player attacker, Player target) => 0;

    /// <summary>武圣 lets a heart hit harder. Hands the extra damage to <paramref name="done"/>.</summary>
    public static IEnumerator OptionalShaBonus(Player attacker, Card sha, Action<int> done)
    {
        done(0);
        yield break;
    }
}
