namespace Pelwick.Gameplay;

// 求玩 and 神权.
public static partial class Expansion16Controller
{
    public static IEnumerator Beg(Player p)
    {
        yield break;
    }

    public static IEnumerator Prayer(Player p)
    {
        yield break;
    }
}
