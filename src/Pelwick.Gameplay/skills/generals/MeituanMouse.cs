namespace Pelwick.Gameplay;

// 黄色老鼠: cooks 外卖 of mixed blessing, pays back whoever ate it and bites, and sends a rider.
public static partial class MeituanMouseController
{
    public static void OnRoundStart()
    {
    }

    public static bool CanProduce(Player? p) => false;

    public static bool WantsToProduce(Player p) => !p.HasCard(CardType.WaiMai) && AiStrategy.CanPayLessThan(p, 6, p.GetDiscardableCards());

    public static IEnumerator Produce(Player p)
    {
        yield break;
    }

    public static IEnumerator OnTurnEnd(Player p)
    {
        yield break;
    }
}

public partial class Player
{
    // General 17 and its deliveries. Who has eaten one counts for the match, the turn and the round.
    public int deliveryUsesThisTurn;
    public bool usedDeliveryThisTurn;
    public readonly HashSet<Player> ateDeliveriesFrom = [];
    public readonly HashSet<Player> deliveryEatersThisTurn = [];
    public readonly HashSet<Player> deliveryEatersThisRound = [];

    /// <summary>肥胆: whoever once ate this seat's delivery and now hurts it may be paid back.</summary>
    private IEnumerator OfferCourage(Player source)
    {
        if (generalId != GeneralId.MeituanMouse || !source.IsAlive || !ateDeliveriesFrom.Contains(source)
            || !Expansion16Controller.Has(this, "肥胆"))
            yield break;

        var accepted = false;
        yield return Expansion16Controller.OfferSkill(
            this, "肥胆", $"是否对{source.playerName}造成1点伤害", yes => accepted = yes, !Expansion16Controller.Allied(this, source));
        if (!accepted || !source.IsAlive)
            yield break;
        Expansion16Controller.Flash(this, "肥胆");
        BattleVfxController.Instance?.PlayTargetArrows(this, [source]);
        yield return source.TakeDamageAndWait(1, this, noDamageCard: true);
    }
}
