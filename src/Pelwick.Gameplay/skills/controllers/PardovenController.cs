namespace Pelwick.Gameplay;

/// <summary>空城计 and 挥霍 of general 9, and the watch over every hand.</summary>
public static class PardovenController
{
    public static bool Protected(Player? p) => false;

    public static bool Blocks(Player? p, Card? c) => false;

    public static void ObserveHand(Player p)
    {
    }

    public static IEnumerator OnTurnStart(Player p)
    {
        yield break;
    }

    public static IEnumerator OnTurnEnd(Player p)
    {
        yield break;
    }

    public static IEnumerator ResolvePending()
    {
        yield break;
    }
}
