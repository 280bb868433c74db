namespace Pelwick.Gameplay;

// 骑手: chases whoever ate his owner's deliveries, whatever the distance.
public static partial class MeituanMouseController
{
    /// <summary>It takes a living rider a frame to set out.</summary>
    public static IEnumerator OnTurnStart(Player rider)
    {
        if (rider is { generalId: GeneralId.Rider, IsAlive: true })
            yield return null;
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

public partial class TurnManager
{
    private static readonly Color RiderBlue = new(0.2f, 0.75f, 0.95f);

    /// <summary>A rider's first attack of the phase goes to whoever has eaten its owner's deliveries.</summary>
    private IEnumerator Chase(Player rider, Card sha, Player prey)
    {
        yield return NewGeneralsController.WaitForAiDecision(rider);
        if (!CanContinueAiPlay(rider))
            yield break;
        SkillPresentation.Activate(rider, "追击", RiderBlue);
        yield return ResolveAiPlayCard(rider, rider.UseCardAndWait(sha, prey));
        ResetAiPlayTimer(rider);
    }
}

public partial class Player
{
    /// <summary>On a summoned rider: the seat that summoned it.</summary>
    public Player? riderOwner;
}
