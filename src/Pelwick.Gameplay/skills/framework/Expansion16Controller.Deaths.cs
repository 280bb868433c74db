namespace Pelwick.Gameplay;

// Dying and death: rescues by skills, and the queue in which the skills of the dead have their say, one death at a time,
// before anybody can win.
public static partial class Expansion16Controller
{
    /// <summary>Some death has not been settled yet.</summary>
    public static bool HasPendingDeaths => deaths.Count > 0 || TurnManager.Instance is { HasPendingLifeTransition: true };

    /// <summary>No winner is sought while the skills of the dead are at work.</summary>
    public static bool DefersVictory => deathDepth > 0 || ZodazevController.DefersVictory;

    /// <summary>Whoever has won by the last death may yet lose before it is settled: these skills can still strike a survivor or
    /// bring somebody back.</summary>
    public static bool CanDeathsTurnTheMatch
        => ZodazevController.HasPendingRevivals || Players.Exists(seat => seat.IsDead
            ? Has(seat, "最终兵器") && !seat.pack.lastWeaponSpent
            : Has(seat, "成神") || Has(seat, "僵直") || Has(seat, "驱车"));

    public static bool HasPendingDeath(Player? player)
        => player.Exists() && (deaths.Contains(player) || (TurnManager.Instance is { } turns && turns.IsAwaitingLifeTransition(player)));

    public static void NoteDying(Player p) => frames.ForEach(frame => frame.dying.Add(p));

    /// <summary>护客: an ingredient saves the dying seat, once for each holder and dying.</summary>
    public static IEnumerator Rescue(Player dying)
    {
        foreach (var q in Players)
        {
            if (dying.currentHP > 0)
                yield break;
            if (!q.IsDead && (q.IsAlive || q == dying) && q.pack.ingredients.Count > 0
                && !dying.hukeRescuersThisDying.Contains(q) && Has(q, "护客"))
                yield return Guarded(RescueWithIngredient(q, dying));
        }
    }

    /// <summary>Once for each life.</summary>
    public static void QueueDeath(Player p)
    {
        if (p.pack.deathResolved)
            return;
        p.pack.deathResolved = true;
        deaths.Enqueue(p);
    }

    /// <summary>Death at once: no damage, no killer, no rescue.</summary>
    public static IEnumerator ForceDeath(Player p)
    {
        Kill(p);
        yield return ResolveDeaths();
    }

    private static void Kill(Player p)
    {
        p.lastDamageSource = null;
        p.currentHP = 0;
        if (TurnManager.Instance is { } turns)
        {
            turns.HandlePlayerDeath(p);
        }
        else
        {
            p.MarkDead();
            QueueDeath(p);
        }
    }

    /// <summary>Works the queue off. Only one run does so at a time, and only while nobody is dying; the others end at once.</summary>
    public static IEnumerator ResolveDeaths()
    {
        var referee = TurnManager.Instance;
        if (referee is not null)
            yield return referee.ResolveLifeTransitions();
        if (resolvingDeaths || SomebodyIsDying)
            yield break;

        resolvingDeaths = true;
        deathDepth++;
        var resolution = ResponsePauseTracker.TrackResolution(deaths.FirstOrDefault(), "阵亡技能结算");
        try
        {
            while (deaths.Count > 0 && !SomebodyIsDying)
            {
                // The lord's death ends an identity match on the spot. While it does not, for a seat in lion form may yet
                // return, the queue has to go on: nobody can play as long as a death waits in it.
                if (referee is { HasFinalLordDeath: true } && referee.TryFinishGame())
                    yield break;
                if (referee is not null)
                    yield return referee.WaitForCardsOfTheDead();
                yield return Guarded(ResolveDeath(deaths.Dequeue()));
            }
        }
        finally
        {
            resolvingDeaths = false;
            Leave(ref deathDepth);
            resolution?.Dispose();
        }

        if (referee is not null)
        {
            referee.TryFinishGame();
            yield return referee.RunGuardPlayPhases();
        }
    }

    private static bool SomebodyIsDying => TurnManager.Instance is { HasUnresolvedDying: true };

    private static IEnumerator ResolveDeath(Player dead)
    {
        if (Has(dead, "坠海"))
            yield return Guarded(QuennetDeath(dead));
        yield return DiscardPiles(dead);
        if (Has(dead, "最终兵器"))
            yield return Guarded(LastWeapon(dead));
        // It may have brought about her return, and even her next death.
        dead.pack.lastWeaponSpent = dead.IsDead && !deaths.Contains(dead);
        foreach (var seat in Living)
        {
            if (IsBoundTo(seat, dead))
                yield return Guarded(BindCat(seat));
        }
        yield return Guarded(LandlordRules.OnDeath(dead));
        yield return Guarded(ResolveShiPinResets());
        yield return Guarded(ZodazevController.OnGuardTargetDeath(dead));
        yield return Guarded(ZodazevController.AfterDeathResolved(dead));
        ZodazevController.OnTitleHolderDeath();
        yield return Guarded(ZodazevController.ResolvePending());
    }

    /// <summary>The cards that skills had set aside on the seat.</summary>
    private static IEnumerator DiscardPiles(Player dead)
    {
        var cards = dead.PilesOnGeneral.SelectMany(pile => pile).ToList();
        foreach (var pile in dead.PilesOnGeneral)
            pile.Clear();
        return DiscardBatch(dead, cards, loose: true);
    }

    /// <summary>The match is decided at the start of a round. A dying seat leaves it open.</summary>
    private static bool VictoryReady()
    {
        if (TurnManager.Instance is not { } turns)
            return false;
        foreach (var seat in turns.players)
        {
            if (!seat.IsDead && seat.currentHP <= 0)
                return false;
        }
        return turns.HasWinner;
    }
}
