namespace Pelwick.Gameplay;

/// <summary>When the skills of both dogs, MaoDie, WoDeDaoDun, FeiBiJiuBi, MonkeyGeigei, FembrillTollaver and both penguins have
/// their turn, and in which order; what they do lies in the generals' files.</summary>
public static partial class NewGeneralsController
{
    /// <summary>The card whose targeting hooks run now.</summary>
    public static Card? CurrentTargetCard { get; set; }

    public static void OnRoundStart()
    {
        foreach (var seat in Expansion16Controller.Living)
        {
            GrantExtraTurn(seat);
            ResetCharge(seat);
        }
    }

    public static IEnumerator ChooseRoundSkills() => OfferCharge();

    public static IEnumerator OnRoundEnd() => ReleaseCharges();

    public static IEnumerator OnTurnStart(Player p)
    {
        if (!p.IsAlive)
            yield break;
        AllowTransfersAgain();
        ForgetHisses();
        yield return Guarded(HissAtTurnStart(p));
        yield return Guarded(OfferFeiBi(p));
        if (p.IsAlive)
            yield return Guarded(BiteAtTurnStart(p));
    }

    public static IEnumerator OnTurnEnd(Player p)
    {
        p.fembrillDuelColorCard = null;
        yield return Guarded(CollectTribute(p));
        AddCharge();
    }

    public static void OnDeath() => AddCharge();

    public static IEnumerator OnCardTargeted(Player source, Player target)
    {
        yield return Guarded(FlyingKick(source, target));
        yield return Guarded(MonkeyHiss(source, target));
        yield return Guarded(CatHiss(source, target));
    }

    public static void OnEquipmentInstalled(Card card) => TurnCatToAsphalt(card);

    public static void OnCardCommitted(Player p) => SpendCharge(p);

    public static void OnHandChanged(Player p, int previousCount) => LoseCharge(p, previousCount);

    /// <summary>The other seats at which this one may aim a skill; a computer seat spares its friends.</summary>
    private static List<Player> Victims(Player p)
        => p.isAI
            ? TurnManager.Instance?.GetEnemies(p) ?? []
            : Expansion16Controller.Living.FindAll(seat => seat != p && Expansion16Controller.CanTarget(p, seat));

    /// <summary>Chance decides, but never for a stranger while an enemy is known.</summary>
    private static Player AnyOf(Player p, List<Player> victims) => Chance.Pick([.. victims.GroupBy(seat => RoleRules.IsStranger(p, seat)).First()]);

    /// <summary>A faulty skill costs a log line; the rest of the hook goes on.</summary>
    private static IEnumerator Guarded(IEnumerator? routine) => Routine.Guarded(routine);
}
