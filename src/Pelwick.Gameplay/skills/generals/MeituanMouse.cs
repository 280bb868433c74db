namespace Pelwick.Gameplay;

// 黄色老鼠: cooks 外卖 of mixed blessing, pays back whoever ate it and bites, and sends a rider.
public static partial class MeituanMouseController
{
    private const int MostDeliveries = 3;
    private const int RidersHand = 3;

    private static readonly Color DeliveryOrange = new(1, 0.55f, 0.15f);
    private static readonly Color CourageRed = new(0.95f, 0.35f, 0.2f);

    public static void OnRoundStart()
    {
        foreach (var seat in Expansion16Controller.Players)
            seat.deliveryEatersThisRound.Clear();
    }

    // 外卖, the button.
    public static bool CanProduce(Player? p)
        => p.Exists() && p.IsAlive && p.deliveryUsesThisTurn < MostDeliveries && p.GetDiscardableCards().Count > 0
            && Expansion16Controller.Has(p, "外卖");

    public static bool WantsToProduce(Player p) => !p.HasCard(CardType.WaiMai) && AiStrategy.CanPayLessThan(p, 6, p.GetDiscardableCards());

    public static IEnumerator Produce(Player p)
    {
        Card? payment = null;
        yield return Expansion16Controller.PickCard(
            p, p.GetDiscardableCards(), "【外卖】：选择一张手牌或装备牌弃置", card => payment = card);
        if (payment is null || !CanProduce(p) || !p.GetDiscardableCards().Contains(payment))
            yield break;

        SkillPresentation.Activate(p, "外卖", DeliveryOrange);
        yield return Expansion16Controller.Discard(p, payment);
        p.deliveryUsesThisTurn++;
        p.GainCard(new WaiMaiCard(CardSuit.Heart, Chance.Range(1, 14)));
        Expansion16Controller.Log(p, $"弃置1张牌，生产【外卖】（本回合 {p.deliveryUsesThisTurn}/{MostDeliveries}）");
    }

    /// <summary>肥胆: a delivery that was eaten brings a rider at the end of the turn.</summary>
    public static IEnumerator OnTurnEnd(Player p)
    {
        if (p.generalId != GeneralId.MeituanMouse || !p.IsAlive || !p.usedDeliveryThisTurn
            || TurnManager.Instance is not { HasRoomForSummon: true } turns)
            yield break;
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(p, "肥胆", "是否召唤一名骑手", yes => accepted = yes);
        if (!accepted || turns.Summon(p, GeneralId.Rider, RidersHand) is not { } rider)
            yield break;
        rider.riderOwner = p;
        SkillPresentation.Activate(p, "肥胆", CourageRed);
        Expansion16Controller.Log(p, $"召唤骑手，替补座位{rider.seatIndex}");
    }
}

public partial class Player
{
    [UntilOwnTurn("外卖")]
    public int deliveryUsesThisTurn;

    /// <summary>One of its deliveries was eaten.</summary>
    [UntilOwnTurn("肥胆")]
    public bool usedDeliveryThisTurn;

    // Who has eaten a delivery of this seat, in the match and in this round.
    public readonly HashSet<Player> ateDeliveriesFrom = [];
    public readonly HashSet<Player> deliveryEatersThisRound = [];

    /// <summary>肥胆: whoever once ate this seat's delivery and now hurts it may be paid back.</summary>
    public bool MayPayBack(Player source)
        => generalId == GeneralId.MeituanMouse && ateDeliveriesFrom.Contains(source) && Expansion16Controller.Has(this, "肥胆");

    private IEnumerator OfferCourage(Player source)
    {
        if (!source.IsAlive || !MayPayBack(source))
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
