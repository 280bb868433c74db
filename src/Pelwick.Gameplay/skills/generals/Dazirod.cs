namespace Pelwick.Gameplay;

// 堇刃: 饮血 counts all damage at the table and buys 乱战 with it; 最终兵器 is her last word.
public static partial class Expansion16Controller
{
    /// <summary>饮血: chances of 乱战 that each holder has won and not yet spent.</summary>
    private static readonly Dictionary<Player, int> blood = [];

    private static bool resolvingBlood;

    /// <summary>饮血: two points of damage anywhere at the table win a chance; an odd one is kept.</summary>
    private static void TallyBlood(Player holder, int amount)
    {
        var total = holder.pack.damageRemainder + amount;
        holder.pack.damageRemainder = total % 2;
        if (total >= 2)
            blood[holder] = blood.GetValueOrDefault(holder) + total / 2;
    }

    /// <summary>Offers the chances of 乱战 won by damage; those not taken are lost. What 乱战 itself wins is offered by the run
    /// that is under way.</summary>
    public static IEnumerator DrainBlood()
    {
        if (resolvingBlood)
            yield break;
        resolvingBlood = true;
        try
        {
            while (blood.Count > 0)
            {
                var (holder, chances) = blood.First();
                blood.Remove(holder);
                for (; chances > 0 && Has(holder, "饮血") && holder.IsAlive && CanPay(holder); chances--)
                    yield return Guarded(OfferRandomBattle(holder));
            }
        }
        finally
        {
            resolvingBlood = false;
        }
    }

    private static IEnumerator OfferRandomBattle(Player p)
    {
        var cards = p.GetDiscardableCards();
        // The blow may hit herself, and what she pays saves nobody.
        var dares = !AiStrategy.IsAtLastHealth(p, new() { Card = AiStrategy.ChooseSkillCost(p, cards)! });
        Card? cost = null;
        yield return OfferForCard(p, "【饮血】：弃置一张牌发动乱战？", cards, "【饮血】：选择弃置牌", card => cost = card, dares);
        if (cost is null)
            yield break;
        Flash(p, "饮血");
        yield return Discard(p, cost);
        yield return RandomBattle(p);
    }

    /// <summary>乱战: a judgment counts round the table to the seat that is attacked. The dead fight too.</summary>
    public static IEnumerator RandomBattle(Player p)
    {
        Flash(p, "乱战");
        Card? judged = null;
        yield return Judge(p, "乱战", card => judged = card, "从自己起按座次，以判定点数确定杀的目标；选中自己先摸两张牌",
            card => DescribeRandomBattleJudgment(p, card));
        if (judged is null || CountRound(p, judged) is not { } target)
            yield break;

        if (target == p)
            yield return p.DrawCardsAndWait(2);
        yield return VirtualSha(p, target, "乱战");
    }

    public static string DescribeRandomBattleJudgment(Player p, Card? judge)
    {
        if (judge is null || CountRound(p, judge) is not { } target)
            return "没有可结算的目标";
        var at = IsConfused(p) ? "" : target == p ? "对自己" : $"对{target.playerName}";
        return $"点数{Card.GetRankText(judge.rank)}，{(target == p ? "目标为自己：先摸两张牌，再" : "")}{at}视为使用杀";
    }

    /// <summary>The living seat at which the count from this one on ends.</summary>
    private static Player? CountRound(Player p, Card judge)
    {
        var seats = InSeatOrder(Living, p);
        return seats.Count == 0 ? null : seats[(judge.rank - 1) % seats.Count];
    }

    /// <summary>最终兵器: one 乱战 for each seat that is still alive.</summary>
    private static IEnumerator LastWeapon(Player dead)
    {
        var times = Living.Count;
        Log(dead, "发动【最终兵器】");
        yield return SkillPresentation.PlaySpecialAndWait(dead, "最终兵器", SceneViolet);
        for (var i = 0; i < times && Living.Count > 0; i++)
            yield return Guarded(RandomBattle(dead));
    }
}

public sealed partial class Expansion16State
{
    /// <summary>饮血: the odd point of damage that waits for a second one.</summary>
    public int damageRemainder;

    /// <summary>最终兵器: the seat's last death is past the moment at which it fires.</summary>
    public bool lastWeaponSpent;
}
