namespace Pelwick.Gameplay;

// 天皇征讨.
public static partial class Expansion16Controller
{
    public static IEnumerator Conquest(Player p)
    {
        yield break;
    }
}
