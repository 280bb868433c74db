namespace Pelwick.Gameplay;

// 大狗（叫）: charges up over a round and lets go at its end.
public static partial class NewGeneralsController
{
    private const int FullCharge = 4;

    private static readonly Color ChargeOrange = new(0.9f, 0.4f, 0.1f);

    private static void ResetCharge(Player seat)
    {
        if (!Expansion16Controller.Has(seat, "大狗叫叫叫"))
            return;
        seat.dogCharge = 0;
        seat.dogCharging = true;
        seat.RefreshUI();
    }

    private static IEnumerator OfferCharge()
    {
        foreach (var dog in Expansion16Controller.Living)
        {
            if (!Expansion16Controller.Has(dog, "大狗叫叫叫"))
                continue;
            yield return Expansion16Controller.OfferSkill(dog, "大狗叫叫叫", "是否开始本轮蓄力", yes => dog.dogCharging = yes);
            if (dog.dogCharging)
                AnnounceCharge(dog, "大狗-蓄力");
            dog.RefreshUI();
        }
    }

    /// <summary>One step for every charging seat: at the end of a turn, and at a death.</summary>
    private static void AddCharge()
    {
        foreach (var dog in Expansion16Controller.Living)
        {
            if (!IsCharging(dog))
                continue;
            dog.dogCharge = Math.Min(dog.dogCharge + 1, FullCharge);
            AnnounceCharge(dog, dog.dogCharge > 1 ? "大狗＋蓄力，此时蓄力值大于1" : "大狗＋蓄力，此时蓄力小于等于一");
            dog.RefreshUI();
        }
    }

    /// <summary>A card played in its own turn costs charge.</summary>
    private static void SpendCharge(Player p)
    {
        if (p.dogCharge <= 0 || !IsCharging(p) || !IsOnTurn(p))
            return;
        AnnounceCharge(p, "大狗-蓄力");
        p.dogCharge--;
        p.RefreshUI();
    }

    /// <summary>A hand card lost out of its turn costs all of it, also when the seat is dying or dead: it may come back.</summary>
    private static void LoseCharge(Player p, int previousCount)
    {
        if (p.handCards.Count >= previousCount || !IsCharging(p) || IsOnTurn(p))
            return;
        p.dogCharge = 0;
        if (p.IsDead)
            return;
        AnnounceCharge(p, "大狗-蓄力");
        Expansion16Controller.Log(p, "回合外失去手牌，蓄力清零并重新开始");
    }

    /// <summary>The end of the round.</summary>
    private static IEnumerator ReleaseCharges()
    {
        var dogs = Expansion16Controller.Living.FindAll(IsCharging);
        foreach (var dog in dogs)
            dog.dogCharging = false;
        foreach (var dog in dogs)
        {
            yield return Guarded(ReleaseCharge(dog));
            dog.RefreshUI();
        }
    }

    private static IEnumerator ReleaseCharge(Player dog)
    {
        var charge = dog.dogCharge;
        Player? victim = null;
        if (dog.IsAlive && charge > 0)
            yield return AimCharge(dog, seat => victim = seat);
        // Until then its mark tells what it is asked about.
        dog.dogCharge = 0;
        if (!victim.Exists() || !Expansion16Controller.CanTarget(dog, victim))
            yield break;

        RoleRules.NoteDamage(victim, dog);
        Expansion16Controller.TargetArrow(dog, victim);
        AnnounceCharge(dog, "蓄力造成伤害");
        Expansion16Controller.Log(dog, $"结束蓄力，对{victim.playerName}造成{charge}点伤害");
        yield return victim.TakeDamageAndWait(charge, dog, noDamageCard: true);
    }

    private static IEnumerator AimCharge(Player dog, Action<Player?> done)
    {
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(dog, "大狗叫叫叫", $"是否释放蓄力造成{dog.dogCharge}点伤害", yes => accepted = yes);
        if (accepted)
            yield return ChooseVictim(dog, $"【大狗叫叫叫】：选择角色造成{dog.dogCharge}点伤害", done);
    }

    private static bool IsCharging(Player p) => p.dogCharging && Expansion16Controller.Has(p, "大狗叫叫叫");

    private static bool IsOnTurn(Player p) => TurnManager.Instance?.ResolvingTurnPlayer == p;

    private static void AnnounceCharge(Player dog, string voiceCue) => SkillPresentation.Activate(dog, "大狗叫叫叫", ChargeOrange, voiceCue);
}

public partial class Player
{
    public int dogCharge;

    /// <summary>大狗叫叫叫: the seat charges in this round.</summary>
    public bool dogCharging;
}
