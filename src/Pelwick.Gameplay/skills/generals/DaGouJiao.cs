namespace Pelwick.Gameplay;

// 大狗（嚼）: bites at the start of its turn and after every third damage that it deals or takes.
public static partial class NewGeneralsController
{
    private const int DamageForABite = 3;

    private static readonly Color BiteBrown = new(0.8f, 0.3f, 0.1f);

    private static IEnumerator BiteAtTurnStart(Player p)
    {
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(p, "大狗嚼", "是否发动撕咬", yes => accepted = yes);
        if (accepted)
            yield return Bite(p);
    }

    /// <summary>Damage counts for both sides, also when a shield has taken all of it.</summary>
    public static void RecordDamage(Player target, Player? source)
    {
        if (Expansion16Controller.Has(target, "大狗嚼"))
            target.dogDamageEvents++;
        if (Expansion16Controller.Has(source, "大狗嚼"))
            source.dogDamageEvents++;
    }

    /// <summary>The bites that the damage so far allows. What a bite itself adds waits for the run that is under way.</summary>
    public static IEnumerator ResolveBites()
    {
        if (TurnManager.Instance is not { resolvingBites: false } turns)
            yield break;
        turns.resolvingBites = true;
        try
        {
            while (turns.players.Find(HasABiteLeft) is { } dog)
            {
                dog.dogDamageEvents -= DamageForABite;
                var accepted = false;
                yield return Expansion16Controller.Ask(dog, $"【大狗嚼】：伤害次数累计{DamageForABite}，是否发动撕咬？", yes => accepted = yes, ai: dog.isAI);
                if (accepted)
                    yield return Routine.Guarded(Bite(dog));
                dog.RefreshUI();
            }
        }
        finally
        {
            turns.resolvingBites = false;
        }
    }

    private static bool HasABiteLeft(Player p)
        => p.IsAlive && p.dogDamageEvents >= DamageForABite && Expansion16Controller.Has(p, "大狗嚼");

    private static IEnumerator Bite(Player p)
    {
        if (!p.IsAlive)
            yield break;
        yield return WaitForAiDecision(p);
        Player? victim = null;
        yield return ChooseVictim(p, "【大狗嚼】：选择一名角色进行撕咬判定", seat => victim = seat);
        if (!victim.Exists() || !Expansion16Controller.CanTarget(p, victim))
            yield break;
        RoleRules.NoteDamage(victim, p);
        yield return BiteTarget(p, victim);
    }

    public static IEnumerator BiteTarget(Player? p, Player? t)
    {
        if (!p.Exists() || !t.Exists() || !p.IsAlive || !t.IsAlive)
            yield break;

        Expansion16Controller.TargetArrow(p, t);
        SkillPresentation.Activate(p, "撕咬", BiteBrown);
        Card? judgment = null;
        yield return Expansion16Controller.Judge(
            p, $"撕咬 · 目标{t.playerName}", card => judgment = card, "黑桃：弃目标至多两张牌；红桃：伤害并弃牌；梅花/方块：伤害", DescribeBite);
        if (judgment is null)
            yield break;

        if (judgment.suit != CardSuit.Spade)
            yield return t.TakeDamageAndWait(1, p, noDamageCard: true);
        if (t.IsAlive && judgment.suit is CardSuit.Spade or CardSuit.Heart)
            yield return Expansion16Controller.DiscardTargetBatch(p, t, judgment.suit == CardSuit.Spade ? 2 : 1, "撕咬", includeJudgment: true);
    }

    private static string DescribeBite(Card judgment) => judgment.suit switch
    {
        CardSuit.Spade => "弃置目标至多两张牌",
        CardSuit.Heart => "造成1点伤害；目标存活且有可弃牌时，弃其一张牌",
        _ => "对目标造成1点伤害",
    };

    /// <summary>A person aims at anybody, itself included; a computer seat at its first enemy.</summary>
    private static IEnumerator ChooseVictim(Player p, string prompt, Action<Player?> done)
    {
        if (Expansion16Controller.Human(p))
            yield return UI_MainPanel.Instance!.WaitForPlayerSelection(seat => Expansion16Controller.CanTarget(p, seat), prompt, done);
        else
            done(TurnManager.Instance?.GetEnemies(p).FirstOrDefault());
    }
}

public partial class Player
{
    /// <summary>Damage dealt and taken since the last bite.</summary>
    public int dogDamageEvents;
}
