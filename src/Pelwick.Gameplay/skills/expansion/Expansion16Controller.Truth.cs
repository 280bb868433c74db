/*
 * OnPlayed waits for this before checking that the actor lives.
 */
namespace Pelwick.Gameplay;

// 真伪.
public static partial class Expansion16Controller
{
    public static IEnumerator DuzuOnPlayed(Player actor, Card card)
    {
        yield break;
    }
}
