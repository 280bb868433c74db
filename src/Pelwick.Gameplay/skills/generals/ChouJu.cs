namespace Pelwick.Gameplay;

// 丑橘: 烂姜 makes its neighbours discard; when all four suits have gone by, 驱车 drives round the table.
public static partial class NewFiveController
{
    private const int Suits = 4;
    private const int PaymentsForHorse = 2;

    private static readonly Color DrivingOrange = new(1, 0.66f, 0.15f);

    public static bool CanThrowGinger(Player p)
        => !p.newFive.gingerUsed && Expansion16Controller.InOwnPlayPhase(p) && SeatsNear(p).Exists(seat => seat.GetDiscardableCards().Count > 0);

    /// <summary>烂姜 costs whoever sees the thrower from further away a second card.</summary>
    public static IEnumerator ThrowGinger(Player p)
    {
        p.newFive.gingerUsed = true;
        Expansion16Controller.Flash(p, "烂姜");
        foreach (var victim in SeatsNear(p))
        {
            if (p.IsAlive && victim.IsAlive)
                yield return DiscardRequired(victim, GingerPrice(p, victim), "烂姜");
        }
        yield return ResolvePending();
    }

    /// <summary>Unless it costs friends more cards than enemies.</summary>
    public static bool WantsToThrowGinger(Player p)
    {
        var near = SeatsNear(p);
        return near.FindAll(seat => Expansion16Controller.Allied(p, seat)).Sum(seat => GingerPrice(p, seat))
            <= near.FindAll(seat => TurnManager.Instance!.IsEnemy(p, seat)).Sum(seat => GingerPrice(p, seat));
    }

    private static int GingerPrice(Player p, Player victim)
        => Math.Min(victim.GetDiscardableCards().Count, TurnManager.Instance!.GetDistance(victim, p) < 2 ? 1 : 2);

    private static List<Player> SeatsNear(Player p)
        => InSeatOrder(p).FindAll(seat => seat != p && TurnManager.Instance!.GetDistance(p, seat) == 1);

    /// <summary>驱车 counts the suits of whatever is discarded in the holder's turn, by whomever.</summary>
    private static void CollectSuit(Card c)
    {
        if (c.IsColorless || TurnManager.Instance?.ResolvingTurnPlayer is not { IsAlive: true } holder || !Expansion16Controller.Has(holder, "驱车"))
            return;
        var state = holder.newFive;
        state.drivingSuits.Add(c.suit);
        if (state.drivingSuits.Count < Suits)
            return;
        state.drivingSuits.Clear();
        state.drivingPending++;
        holder.RefreshUI();
    }

    private static IEnumerator OfferDrive(Player p)
    {
        p.newFive.drivingPending--;
        if (!Expansion16Controller.Has(p, "驱车"))
            yield break;
        p.newFive.drivingReady = true;
        p.RefreshUI();
        try
        {
            var accepted = false;
            yield return Expansion16Controller.Ask(
                p, "【驱车】：已集齐四种花色，是否发动递增弃牌？", yes => accepted = yes, ai: WantsToDrive(p));
            if (accepted && p.IsAlive)
                yield return Drive(p);
        }
        finally
        {
            p.newFive.drivingReady = false;
            p.RefreshUI();
        }
    }

    /// <summary>Computer seats pay as long as they can, so it is known whom the damage will reach, if anybody: that must be an enemy.
    /// The horse that follows must neither kill the driver nor hurt a friend.</summary>
    private static bool WantsToDrive(Player p)
    {
        var row = DrivingOrder(p);
        var payers = row.TakeWhile((seat, paid) => seat.GetDiscardableCards().Count > paid).Count();
        return payers < row.Count && TurnManager.Instance!.IsEnemy(p, row[payers])
            && (payers < PaymentsForHorse || !AiStrategy.HurtsOwnSide(p, new OffensiveHorseCard(CardSuit.Spade, rank: 1)));
    }

    private static List<Player> DrivingOrder(Player p) => [.. InSeatOrder(p).Where(seat => seat != p), p];

    /// <summary>Everybody in turn, the driver last, pays one card more than the one before, until somebody takes the damage.</summary>
    private static IEnumerator Drive(Player p)
    {
        p.newFive.drivingSuits.Clear();
        p.newFive.drivingPending = 0;
        p.newFive.drivingReady = false;
        p.RefreshUI();
        Expansion16Controller.Flash(p, "驱车");
        BattleVfxController.Instance?.PlayGeneralStateChange(p, "驱车", DrivingOrange);

        var paid = 0;
        foreach (var seat in DrivingOrder(p))
        {
            if (!p.IsAlive)
                yield break;
            if (!seat.IsAlive)
                continue;
            var price = paid + 1;
            var pays = false;
            if (seat.GetDiscardableCards().Count >= price)
                yield return Expansion16Controller.Ask(seat, $"【驱车】：弃置{price}张牌？拒绝则受到2点伤害并停止本次驱车", yes => pays = yes);
            if (!pays)
            {
                yield return Expansion16Controller.SkillDamage(seat, 2, p, DamageNature.Normal);
                break;
            }
            yield return DiscardRequired(seat, price, "驱车");
            paid++;
        }

        if (paid >= PaymentsForHorse && p.IsAlive)
            yield return p.EquipAndWait(CardManager.Instance?.TakeRandomFromDeckOrDiscard(card => card.IsHorse && !p.pack.abolished.Contains(card.Slot!.Value)));
    }

    /// <summary>化作沥青 hears its own horse and those of its neighbours.</summary>
    private static bool HearsHorseNearby(Player seat, Player wearer)
        => seat.generalId == GeneralId.ChouJu
            && (seat == wearer || (TurnManager.Instance is { } turns && turns.GetDistance(seat, wearer) == 1));

    private static string DrivingStatus(NewFiveState state)
        => $"驱车花色:{string.Concat(state.drivingSuits.Select(Card.GetSuitSymbol))}{(state.drivingPending > 0 ? " 可发动" : "")}";
}

public sealed partial class NewFiveState
{
    // 烂姜 and 驱车.
    [ThisPlayPhase("烂姜")]
    public bool gingerUsed;

    /// <summary>The holder is being asked whether to drive.</summary>
    [ThisTurn("驱车")]
    public bool drivingReady;
    [ThisTurn("驱车")]
    public int drivingPending;

    /// <summary>
    /// Suits seen on their way to the discard pile during the holder's turn. Single suits are never taken out, so the
    /// set lists them in the order in which they came.
    /// </summary>
    [ThisTurn("驱车")]
    public readonly HashSet<CardSuit> drivingSuits = [];
}
