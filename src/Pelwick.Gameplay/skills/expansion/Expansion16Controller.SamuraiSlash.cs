/*
 * The coroutine behind the 武士斩 button ends at once, changing nothing.
 */
namespace Pelwick.Gameplay;

// 武士斩.
public static partial class Expansion16Controller
{
    public static IEnumerator SamuraiSlash(Player p)
    {
        yield break;
    }
}
