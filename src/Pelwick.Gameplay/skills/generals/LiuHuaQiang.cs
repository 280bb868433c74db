namespace Pelwick.Gameplay;

// 严较劲: 势拼 stakes everything on one turn of attacks, 找茬 lives on whoever is not weaker.
public static partial class Expansion16Controller
{
    private static bool CanUseShiPin(Player p) => InOwnPlayPhase(p) && !p.pack.shiPinUsed;

    public static bool ShouldAiUseShiPin(Player p) => false;

    public static IEnumerator UseShiPin(Player p)
    {
        yield break;
    }

    /// <summary>Before each attack of the seat.</summary>
    public static IEnumerator ShiPinOnSha(Player p)
    {
        yield break;
    }

    public static IEnumerator ResolveShiPinResets()
    {
        yield break;
    }

    public static IEnumerator FindFault(Player p)
    {
        yield break;
    }
}

public sealed partial class Expansion16State
{
    // 势拼: limited, but a kill may give it back.
    public bool shiPinUsed;
    public bool shiPinActive;
    public bool shiPinResetPending;
    public int shiPinRangeBonus;
}
