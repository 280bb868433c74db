namespace Pelwick.Gameplay;

// 啤酒洗礼.
public static partial class Expansion16Controller
{
    public static IEnumerator Beer(Player p)
    {
        yield break;
    }
}
