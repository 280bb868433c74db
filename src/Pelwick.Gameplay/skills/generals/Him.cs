namespace Pelwick.Gameplay;

// 赫临: 神力 needs two answers, 神怒 and 神躯 live on damage.
public partial class Player
{
    [UntilOwnTurn("神怒")]
    public bool himRageTriggered;

    /// <summary>神怒 of whoever dealt the first damage since its own turn began.</summary>
    private static IEnumerator OfferRage(Player source)
    {
        if (!source.IsAlive || source.currentHP >= source.maxHP || !Expansion16Controller.Has(source, "神怒"))
            yield break;

        var accepted = false;
        yield return Expansion16Controller.OfferSkill(source, "神怒", "首次造成伤害，是否回复1点体力", yes => accepted = yes, true);
        if (!accepted)
            yield break;
        Expansion16Controller.Flash(source, "神怒");
        source.Heal(1);
    }
}

public static partial class Expansion16Controller
{
    /// <summary>神怒, at the start of its turn.</summary>
    private static IEnumerator OfferAngryAttack(Player p)
    {
        var accepted = false;
        yield return OfferSkill(p, "神怒", "是否令本回合出杀次数+1", answer => accepted = answer);
        if (!accepted)
            yield break;
        Flash(p, "神怒");
        p.extraShaUsesForTurn++;
    }
}
