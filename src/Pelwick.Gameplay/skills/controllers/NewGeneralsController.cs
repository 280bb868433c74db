namespace Pelwick.Gameplay;

/// <summary>Skills of the generals that came after the classic five, and the pace at which computer seats decide.</summary>
public static partial class NewGeneralsController
{
    /// <summary>The card whose targeting hooks run now.</summary>
    public static Card? CurrentTargetCard { get; set; }

    public static IEnumerator OnRoundEnd()
    {
        yield break;
    }

    public static void OnRoundStart()
    {
    }

    public static IEnumerator ChooseRoundSkills()
    {
        yield break;
    }

    public static IEnumerator OnTurnStart(Player p)
    {
        yield break;
    }

    public static IEnumerator ResolveFembrillDraw(Player p)
    {
        p.fembrillDuelColorCard = null;
        var count = p.OrangesThatCount + 2;
        yield return p.DrawCardsAndWait(count);
        UI_MainPanel.Instance?.AddLog($"{p.playerName}未发动【双雄】，摸{count}张牌");
    }

    public static IEnumerator OnTurnEnd(Player p)
    {
        yield break;
    }

    public static void OnDeath()
    {
    }

    public static IEnumerator OnCardTargeted(Player source, Player target)
    {
        yield break;
    }

    public static void OnEquipmentInstalled(Card card)
    {
    }

    public static void OnCardCommitted(Player p)
    {
    }

    public static void OnHandChanged(Player p, int previousCount)
    {
    }

    public static IEnumerator TryXiangGuguGaga(Player owner, int amount, Player? source, bool ignoreArmor, DamageNature nature, Action<bool> completed, bool noDamageCard)
    {
        completed(false);
        yield break;
    }

    public static IEnumerator TryXiangGagaDraw(Player damaged, int beforeHp)
    {
        yield break;
    }

    public static void RecordDamage(Player target, Player? source)
    {
    }

    public static IEnumerator ResolveBites()
    {
        yield break;
    }

    public static IEnumerator UseCouPenguin(Player p)
    {
        yield break;
    }

    public static IEnumerator RestoreShield(Player p)
    {
        yield break;
    }

    public static IEnumerator UseMonkey(Player p, Player? requiredTarget = null)
    {
        yield break;
    }

    public static bool CanRestoreShield(Player? p) => false;

    public static bool CanUseFembrillDuel(Player? p, Card? source, Player? target) => false;

    public static IEnumerator UseFembrillDuel(Player p, Card source, Player? target)
    {
        yield break;
    }

    public static IEnumerator BiteTarget(Player p, Player t)
    {
        yield break;
    }
}
