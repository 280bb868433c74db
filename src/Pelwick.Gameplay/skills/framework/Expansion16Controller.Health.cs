namespace Pelwick.Gameplay;

// One effect on the health of several seats, and lost maximum health.
public static partial class Expansion16Controller
{
    /// <summary>The pause between two seats, so that players can follow; in real time.</summary>
    public static IEnumerator HealthTargetGap()
    {
        if (UI_MainPanel.Instance is not null)
            yield return Wait.RealSeconds(0.5f);
    }

    /// <summary>Runs <paramref name="resolve"/> for one seat after another, around the table from the start seat on.</summary>
    public static IEnumerator ResolveHealthTargets(IEnumerable<Player> targets, Player? start, Func<Player, IEnumerator> resolve, bool stopIfSourceDies = false)
    {
        var inMatch = TurnManager.Instance is { IsGameRunning: true };
        bool Over() => (inMatch && TurnManager.Instance is not { IsGameRunning: true })
            || (stopIfSourceDies && !(start.Exists() && start.IsAlive));

        var first = true;
        foreach (var target in InSeatOrder(targets, start))
        {
            if (Over())
                yield break;
            if (!target.IsAlive)
                continue;
            if (!first)
            {
                yield return HealthTargetGap();
                if (Over())
                    yield break;
                if (!target.IsAlive)
                    continue;
            }
            first = false;

            healthTargetDepth++;
            try
            {
                yield return resolve(target);
            }
            finally
            {
                Leave(ref healthTargetDepth);
            }
        }
    }

    public static IEnumerator ReduceMax(Player p, int amount)
    {
        LowerMax(p, amount);
        if (p.maxHP == 0)
            yield return ResolveDeaths();
    }

    public static void RaiseMax(Player p, string reason, int amount = 1)
    {
        p.maxHP += amount;
        Log(p, $"因【{reason}】增加{amount}点体力上限，体力上限：{p.maxHP}");
    }

    /// <summary>No skill answers to a lost maximum. A seat without any left dies at once; its death is settled with the next ones.</summary>
    public static void LowerMax(Player p, int amount)
    {
        p.maxHP = Math.Max(0, p.maxHP - amount);
        p.currentHP = Math.Min(p.currentHP, p.maxHP);
        p.RefreshUI();
        if (p.maxHP == 0 && !p.IsDead)
            Kill(p);
    }
}
