using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// 凑企鹅: 蛊惑 marks a seat, whose cards then fly at anybody; 飞脚 answers whoever aims at the penguin.
public static partial class NewGeneralsController
{
    public static bool CanUseCouPenguin(Player p)
        => p.GetCard(CardSuit.Diamond) is not null
            && Expansion16Controller.Living.Exists(seat => seat != p && !p.couPenguinTargetsThisTurn.Contains(seat));

    public static bool WantsToUseCouPenguin(Player p)
        => AiStrategy.CanPayLessThan(p, 8, p.handCards.FindAll(card => card.suit == CardSuit.Diamond));

    public static IEnumerator UseCouPenguin(Player p)
    {
        yield break;
    }

    /// <summary>飞脚.</summary>
    private static IEnumerator FlyingKick(Player source, Player target)
    {
        yield break;
    }
}

public static partial class Expansion16Controller
{
    /// <summary>A seat under 蛊惑 does not choose its targets in its own turn.</summary>
    public static bool IsConfusedUse([NotNullWhen(true)] Player? p, [NotNullWhen(true)] Card? card)
        => p.Exists() && p.couPenguinMarks > 0
            && card is not null && card.type is not (CardType.Shan or CardType.WuXieKeJi)
            && TurnManager.Instance is { } turns && ReferenceEquals(turns.CurrentPlayer, p);

    public static List<Player> RandomizeConfusedTargets(Player p, Card card, int count)
    {
        var pool = Living.FindAll(seat => CanBeConfusedTarget(p, card, seat));
        var single = GlobalCard(card) || card.IsEquipment || card.IsDelayedTrick || card.type == CardType.JieDaoShaRen;
        var wanted = single ? 1 : Math.Max(1, count);
        List<Player> chosen = [];
        while (chosen.Count < wanted && pool.Count > 0)
            chosen.Add(Chance.Take(pool));
        if (card.type == CardType.JieDaoShaRen && chosen.Count == 1)
            chosen.Add(Chance.Pick(BorrowedSwordVictims(chosen[0])));

        if (chosen.Count > 0)
        {
            Flash(p, "蛊惑");
            Log(p, "受【蛊惑】影响，随机目标：" + string.Join("、", chosen.Select(seat => seat.playerName)));
        }
        return chosen;
    }

    private static bool CanBeConfusedTarget(Player p, Card card, Player seat)
        => CanTarget(p, seat)
            && !(card.Slot is { } slot && seat.pack.abolished.Contains(slot))
            && !(card.IsDelayedTrick && seat.HasJudgeCard(card.type))
            && (card.type != CardType.JieDaoShaRen || (seat.weapon is not null && BorrowedSwordVictims(seat).Count > 0));

    private static List<Player> BorrowedSwordVictims(Player holder)
        => Living.FindAll(victim => victim != holder && CanTarget(holder, victim)
            && !PardovenController.Protected(victim) && TurnManager.Instance!.IsInAttackRange(holder, victim));
}

public partial class Player
{
    public int couPenguinMarks;
    public int couPenguinFootUses;
    public readonly HashSet<Player> couPenguinTargetsThisTurn = [];
    public bool couPenguinSkillBusy;
}
