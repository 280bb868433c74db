namespace Pelwick.Gameplay;

// 观星 and 炸鱼.
public static partial class Expansion16Controller
{
    /// <summary>Mode 0 arranges the top five cards, 1 shows the top three, 2 the bottom five, 3 the top five of which two may be
    /// taken.</summary>
    public static IEnumerator ObserveStars(Player p, int mode)
    {
        yield break;
    }
}
