namespace Pelwick.Gameplay;

// 钟三生: 三生武魂 gives him another form in every turn; once he has known all three, 心跳加速 makes the train stronger and counts down
// to his death.
public static class KorrimundController
{
    private const int TrainsUntilDeath = 3;

    private static readonly Color SpiritCyan = new(0, 1, 1);
    private static readonly Color TrainViolet = new(0.75f, 0.2f, 1);
    private static readonly Color AwakeningViolet = new(0.78f, 0.18f, 1);

    private static readonly KorrimundForm[] AllForms = [KorrimundForm.Sprite, KorrimundForm.Qiaolezi, KorrimundForm.Train];

    /// <summary>The forms of this turn.</summary>
    public static readonly Dictionary<Player, KorrimundForm> Forms = [];

    /// <summary>Seats that were awakened already when they became a train in this turn.</summary>
    private static readonly HashSet<Player> AwakenedTrainTurns = [];

    public static void Reset()
    {
        Forms.Clear();
        AwakenedTrainTurns.Clear();
    }

    /// <summary>三生武魂.</summary>
    public static IEnumerator OnTurnStart(Player? p)
    {
        if (!p.Exists() || p.generalId != GeneralId.Korrimund || !p.IsAlive || !Expansion16Controller.Has(p, "三生武魂"))
            yield break;
        yield return NewGeneralsController.WaitForAiDecision(p);

        var form = Pick(p);
        Forms[p] = form;
        p.korrimFormsMask |= Bit(form);
        var awakens = !p.korrimAwakened && Array.TrueForAll(AllForms, known => HasTaken(p, known));
        if (p.korrimAwakened && form == KorrimundForm.Train)
            AwakenedTrainTurns.Add(p);
        else
            AwakenedTrainTurns.Remove(p);
        UI_MainPanel.Instance?.AddLog($"【三生武魂】变为{Name(form)}");
        SkillPresentation.Activate(p, "三生武魂·" + Name(form), form == KorrimundForm.Train ? TrainViolet : SpiritCyan);

        if (form == KorrimundForm.Train)
        {
            yield return RunOver(p, awakens);
        }
        else
        {
            if (awakens)
                yield return ShowAwakening(p);
            if (form == KorrimundForm.Sprite)
                yield return Refresh(p);
            else
                HealWithPoison(p);
        }

        if (!awakens)
            yield break;
        p.korrimAwakened = true;
        p.korrimCountdown = TrainsUntilDeath;
        UI_MainPanel.Instance?.AddLog("【心跳加速】火车头强化，再结束三次觉醒火车头形态后阵亡");
    }

    /// <summary>Forms that the seat does not know yet come first; after the awakening every other one is the train.</summary>
    private static KorrimundForm Pick(Player p)
    {
        var unknown = Array.FindAll(AllForms, form => !HasTaken(p, form));
        if (unknown.Length > 0)
            return Chance.Pick(unknown);
        if (!p.korrimAwakened)
            return Chance.Pick(AllForms);
        return Chance.Value switch
        {
            < 0.5f => KorrimundForm.Train,
            < 0.75f => KorrimundForm.Sprite,
            _ => KorrimundForm.Qiaolezi,
        };
    }

    /// <summary>雪碧.</summary>
    private static IEnumerator Refresh(Player p)
    {
        foreach (var card in p.GetDiscardableCards().Take(1).Concat(p.judgeCards).ToList())
        {
            if (p.RemoveSpecificCardFromArea(card) is null)
                continue;
            p.MoveToDiscard(card);
            p.LogDiscard(card);
        }
        yield return p.DrawCardsAndWait(3);
        p.extraShaUsesForTurn++;
    }

    /// <summary>巧乐兹. The poison that was there stays.</summary>
    private static void HealWithPoison(Player p)
    {
        var missing = p.maxHP - p.currentHP;
        if (missing <= 0 || p.IsPermanentHp)
            return;
        p.RestoreHp(missing);
        p.AddPoison(missing);
    }

    /// <summary>火车头: attacks in place of the whole turn.</summary>
    private static IEnumerator RunOver(Player p, bool awakens)
    {
        p.SkipAllPhases = p.SkipPlayPhase = p.SkipDrawPhase = true;
        var attacks = p.korrimAwakened ? 3 : 2;
        var turns = TurnManager.Instance!;
        var inTheWay = Expansion16Controller.Living.FindAll(seat => p.MayAimSha(new KorrimundVirtualSha(thunder: p.korrimAwakened), seat));
        var target = turns.GetEnemies(p).Find(inTheWay.Contains);
        if (Expansion16Controller.Human(p))
        {
            target ??= inTheWay.Find(seat => !turns.IsKnownFriend(p, seat));
            // There is no refusing, so nobody is asked who could only strike a friend.
            if (target is not null)
            {
                yield return UI_MainPanel.Instance!.WaitForPlayerSelection(
                    inTheWay.Contains,
                    $"【火车头】：选择一名目标，视为打出{(p.korrimAwakened ? "三张雷杀" : "两张杀")}",
                    seat => target = seat ?? target, secret: Expansion16Controller.IsConfused(p), mandatory: true);
            }
        }
        if (awakens)
            yield return ShowAwakening(p);

        for (var i = 0; i < attacks && target is { IsAlive: true } && p.IsAlive; i++)
        {
            yield return NewGeneralsController.WaitForAiDecision(p);
            var sha = new KorrimundVirtualSha(thunder: p.korrimAwakened);
            Expansion16Controller.Log(p, $"因【三生武魂】视为使用【{sha.DisplayName}】{p.AimedAt(target)}");
            yield return Routine.Guarded(Expansion16Controller.Strike(p, target, sha));
        }
    }

    private static IEnumerator ShowAwakening(Player p) => SkillPresentation.PlaySpecialAndWait(p, "心跳加速·觉醒", AwakeningViolet);

    /// <summary>心跳加速: the third train after the awakening is the last.</summary>
    public static IEnumerator OnTurnEnd(Player? p)
    {
        if (!p.Exists() || p.generalId != GeneralId.Korrimund)
            yield break;
        Forms[p] = KorrimundForm.None;
        if (!AwakenedTrainTurns.Remove(p))
            yield break;
        p.korrimCountdown--;
        if (p.korrimCountdown != 0 || p.IsDead)
            yield break;
        UI_MainPanel.Instance?.AddLog("【心跳加速】三次觉醒火车头形态结束，钟三生阵亡");
        yield return Expansion16Controller.ForceDeath(p);
    }

    private static bool HasTaken(Player p, KorrimundForm form) => (p.korrimFormsMask & Bit(form)) != 0;

    private static int Bit(KorrimundForm form) => 1 << (int)form;

    private static string Name(KorrimundForm form) => form switch
    {
        KorrimundForm.Sprite => "雪碧",
        KorrimundForm.Qiaolezi => "巧乐兹",
        _ => "火车头",
    };

    /// <summary>The attack of the train, which no card is paid for.</summary>
    private sealed class KorrimundVirtualSha(bool thunder)
        : ShaCard(thunder ? CardType.LeiSha : CardType.Sha, CardSuit.Spade, 1, thunder ? DamageNature.Thunder : DamageNature.Normal)
    {
        public override bool IsColorless => true;

        public override string DisplayName => thunder ? "无色雷杀" : "无色杀";
    }
}

public enum KorrimundForm
{
    None,
    Sprite,
    Qiaolezi,
    Train,
}

public partial class Player
{
    /// <summary>One bit for each form that the seat has taken.</summary>
    public int korrimFormsMask;
    public bool korrimAwakened;

    /// <summary>Turns as an awakened train that are left to the seat.</summary>
    public int korrimCountdown;
}
