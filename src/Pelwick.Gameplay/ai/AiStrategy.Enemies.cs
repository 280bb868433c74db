namespace Pelwick.Gameplay;

// Whom a computer seat fights.
public static partial class AiStrategy
{
    private const int DeepestNesting = 40;

    /// <summary>How many searches for enemies are running inside each other.</summary>
    private static int strategyDepth;

    public static List<Player> EnemiesOfForBeskorn(Player ai) => EnemiesOf(ai);

    /// <summary>A summoned mother knows only those who hurt her or her child.</summary>
    private static List<Player> EnemiesOf(Player ai)
    {
        if (HoldsGrudge(ai))
            return MamaController.GetAttackTargets(ai);
        if (strategyDepth > DeepestNesting)
        {
            Log.Error($"[AiStrategy] EnemiesOf 深度超限，疑似无限递归\n{Environment.StackTrace}");
            return [];
        }

        strategyDepth++;
        try
        {
            return InOrderOfMeeting(ai, TurnManager.Instance!.GetEnemies(ai));
        }
        finally
        {
            strategyDepth--;
        }
    }

    /// <summary>Shuffled, so that chance decides between equals and not the seat. The lord's side meets strangers last.</summary>
    private static List<Player> InOrderOfMeeting(Player ai, List<Player> seats)
    {
        Chance.Shuffle(seats);
        return [.. seats.OrderBy(seat => RoleRules.IsStranger(ai, seat))];
    }

    /// <summary>A mother who took her child's place fights its battle once all who hurt it are dead; otherwise the match
    /// could never end.</summary>
    internal static bool HoldsGrudge(Player ai)
        => ai.generalId == GeneralId.Mama && (ai.mamaOwner.Exists() || MamaController.GetAttackTarget(ai) != null);

    /// <summary>No damage hurts the butterfly, and whom 赴阉 keeps in play without health only gains by it. He is struck where that ends
    /// 赴阉, or when no other enemy is known any better: otherwise the match could never end.</summary>
    internal static bool IsBeyondHarm(Player ai, Player seat)
        => seat.IsPermanentHp || (NewFiveController.Sustained(seat) && !NewFiveController.EndsFuyan(seat, ai)
            && TurnManager.Instance!.players.Exists(
                other => !NewFiveController.Sustained(other) && IsEnemy(ai, other)
                    && (RoleRules.IsStranger(ai, seat) || !RoleRules.IsStranger(ai, other))));

    private static bool IsEnemy(Player ai, Player seat)
        => HoldsGrudge(ai)
            ? MamaController.GetAttackTargets(ai).Contains(seat)
            : TurnManager.Instance!.IsEnemy(ai, seat);

    /// <summary>Fire or thunder on the target would run along the chain to a friend or the lord whom a spy needs; the seat is its own
    /// friend.</summary>
    public static bool WouldChainToAlly(Player ai, Player? target)
    {
        if (!target.Exists() || !target.IsChained || TurnManager.Instance is not { } turns)
            return false;
        foreach (var seat in turns.players)
        {
            if (seat.Exists() && seat.IsAlive && seat.IsChained && Expansion16Controller.CanTarget(ai, seat) && turns.Protects(ai, seat))
                return true;
        }
        return false;
    }

    private static bool WouldChainToEnemy(Player ai, Player target)
        => target.IsChained && Expansion16Controller.Living.Exists(seat => seat != target && seat.IsChained && IsEnemy(ai, seat));

    /// <summary>蛊惑 may turn a card on its user or a friend, and a computer seat then does nothing to make it worse. A mother who
    /// strikes a friend means it.</summary>
    public static bool Spares(Player seat, Player target)
        => seat.isAI && TurnManager.Instance!.AreKnownAllies(seat, target) && !IsEnemy(seat, target);
}
