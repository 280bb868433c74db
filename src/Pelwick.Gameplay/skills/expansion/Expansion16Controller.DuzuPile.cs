namespace Pelwick.Gameplay;

// 终结: the pile on the general.
public static partial class Expansion16Controller
{
    public static IEnumerator FillDuzuPileAndDraw(Player p, string prompt)
    {
        yield break;
    }
}
