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

    /// <summary>Whoever ate the owner's delivery this round, the owner too if need be; otherwise anybody.</summary>
    public static Player? GetAttackTarget(Player? rider)
    {
        if (!rider.Exists() || TurnManager.Instance is not { } referee)
            return null;
        var others = referee.players.FindAll(seat => seat.IsAlive && seat != rider);
        if (rider.riderOwner.OrNone() is { } owner)
        {
            var eaters = others.FindAll(seat => seat != owner && owner.deliveryEatersThisRound.Contains(seat));
            if (eaters.Count > 0)
                return Chance.Pick(eaters);
            if (owner.IsAlive && owner.deliveryEatersThisRound.Contains(owner))
                return owner;
        }
        return others.Count > 0 ? Chance.Pick(others) : null;
    }
}
