namespace Pelwick.Gameplay;

/// <summary>The deliveries of general 17 and the riders it sends to the table.</summary>
public static class MeituanMouseController
{
    public static void OnRoundStart()
    {
    }

    public static bool CanProduce(Player? p) => false;

    public static IEnumerator Produce(Player p, Card? payment)
    {
        yield break;
    }

    public static IEnumerator OnTurnEnd(Player p)
    {
        yield break;
    }

    public static IEnumerator OnTurnStart(Player rider)
    {
        yield break;
    }

    public static Player? GetAttackTarget(Player rider) => null;
}
