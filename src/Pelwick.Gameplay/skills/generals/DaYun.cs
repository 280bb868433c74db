namespace Pelwick.Gameplay;

// 大运: 惯性 hits with the weight of its whole hand, 减速带 is hardest on its own kind.
public static partial class FiveTigerRules
{
    /// <summary>惯性.</summary>
    private static int Momentum(Player attacker) => 0;

    private static IEnumerator SlowDown(Player attacker, Player target, ShaEffect effect)
    {
        yield break;
    }
}
