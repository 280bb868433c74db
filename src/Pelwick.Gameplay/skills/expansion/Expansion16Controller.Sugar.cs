/*
 * Pressing 糖答 runs a coroutine that ends without any effect.
 */
namespace Pelwick.Gameplay;

// 糖答.
public static partial class Expansion16Controller
{
    public static IEnumerator Sugar(Player p)
    {
        yield break;
    }
}
