/*
 * These coroutines end at once and leave the game state untouched; ResolveUse waits for
 * ShiPinOnSha before an attack reaches its first target.
 */
namespace Pelwick.Gameplay;

// 势拼 and 找茬.
public static partial class Expansion16Controller
{
    /// <summary>
    /// AiWants passes this no on for 势拼.
    /// </summary>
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
