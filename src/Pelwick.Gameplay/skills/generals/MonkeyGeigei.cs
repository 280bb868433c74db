namespace Pelwick.Gameplay;

// 猴子给给: 哈气 sets off Ostravel憾地掌, an attack on up to two seats.
public static partial class NewGeneralsController
{
    private static void ForgetHisses()
    {
    }

    private static IEnumerator HissAtTurnStart(Player p)
    {
        yield break;
    }

    /// <summary>Whether 哈气 answers this targeting; MaoDie's own then stays silent.</summary>
    private static bool MonkeyAnswers(Player source, Player target) => false;

    private static IEnumerator HissAtSource(Player source, Player target)
    {
        yield break;
    }

    public static IEnumerator UseMonkey(Player p, Player? requiredTarget = null)
    {
        yield break;
    }
}

public partial class Player
{
    public readonly HashSet<Player> monkeyHaqiSourcesThisTurn = [];

    /// <summary>Seats at distance 1 from this one for the rest of the turn.</summary>
    public readonly HashSet<Player> monkeyDamageSourcesThisTurn = [];

    /// <summary>哈气 of the monkey: whoever hurt it is within its reach for the rest of the turn.</summary>
    private IEnumerator OfferHiss(Player source)
    {
        if (generalId != GeneralId.MonkeyGeigei || !Expansion16Controller.Has(this, "哈气"))
            yield break;

        var accepted = false;
        yield return Expansion16Controller.OfferSkill(this, "哈气", "是否令本回合与你伤害来源的距离视为1", yes => accepted = yes, true);
        if (!accepted)
            yield break;
        monkeyDamageSourcesThisTurn.Add(source);
        Expansion16Controller.Flash(this, "哈气");
    }
}
