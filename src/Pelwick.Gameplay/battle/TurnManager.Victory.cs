namespace Pelwick.Gameplay;

// Who has won, and whether the match may end yet.
public partial class TurnManager
{
    /// <summary>The lord of an identity match is dead and will not come back: the match ends at once.</summary>
    public bool HasFinalLordDeath
    {
        get
        {
            if (!identityMatchActive)
                return false;
            foreach (var seat in players)
            {
                if (seat.Exists() && seat.role == Role.Lord && seat.IsDead && !IsAwaitingLifeTransition(seat))
                    return true;
            }
            return false;
        }
    }

    /// <summary>Ends the match when somebody has won and nothing is left that could still change that.</summary>
    /// <returns>True when this call ended the match.</returns>
    public bool TryFinishGame()
    {
        if (isGameRunning && HasFinalLordDeath && RoleRules.TryResolveIdentityVictory(players, out var camp))
            return Finish(camp);

        if (SpecialSkillCinematicController.IsBusy)
        {
            pendingVictoryCheck = true;
            return false;
        }
        if (!isGameRunning || HasUnresolvedDying || Expansion16Controller.DefersVictory || Expansion16Controller.HasPendingDeaths)
            return false;
        return FinishIfWon();
    }

    /// <summary>For a player who is leaving: ends the match although the last death has not been settled, unless that could
    /// still change who has won.</summary>
    /// <returns>True when this call ended the match.</returns>
    public bool TryFinishEarly()
        => TryFinishGame() || (isGameRunning && IsDecided && FinishIfWon());

    /// <summary>Somebody has won, whatever the last death still brings: nobody is asked for what would help him later.</summary>
    public bool IsDecided
        => !HasUnresolvedDying && !HasPendingLifeTransition && !Expansion16Controller.CanDeathsTurnTheMatch && HasWinner;

    /// <summary>Only one side is left, if nobody comes back.</summary>
    public bool HasWinner => identityMatchActive ? RoleRules.TryResolveIdentityVictory(players, out _) : TryGetWinningTeam(out _);

    private bool FinishIfWon()
    {
        if (identityMatchActive)
            return RoleRules.TryResolveIdentityVictory(players, out var camp) && Finish(camp);

        if (!TryGetWinningTeam(out var winningTeam))
            return false;
        GameManager.Instance?.GameOver(winningTeam);
        StopIfRunning();
        return true;
    }

    private bool Finish(RoleWinCamp camp)
    {
        GameManager.Instance?.GameOverIdentity(camp);
        StopIfRunning();
        return true;
    }

    /// <summary>The match controller usually stops the battle itself.</summary>
    private void StopIfRunning()
    {
        if (isGameRunning)
            StopGame();
    }

    /// <summary>
    /// The side that has won a duel, team or landlord match. <see cref="TeamId.None"/> can win too: a duellist has no
    /// side, and nobody may be left alive.
    /// </summary>
    public bool TryGetWinningTeam(out TeamId winningTeam)
    {
        winningTeam = TeamId.None;
        if (landlordMatchActive)
            return LandlordRules.TryResolveVictory(players, out winningTeam);
        if (identityMatchActive)
            return false;

        Player? survivor = null;
        var living = 0;
        var oneOwner = true;
        var oneSide = true;
        foreach (var seat in players)
        {
            if (!seat.Exists())
                continue;
            if (seat.IsLionForm)
                return false;
            if (!seat.IsAlive)
                continue;

            living++;
            var owner = RoleRules.IdentityOwner(seat);
            survivor ??= owner;
            oneOwner &= owner == survivor;
            oneSide &= owner.teamId == survivor.teamId;
        }

        if (living == 0)
            return true;
        if (!oneOwner && (!oneSide || survivor!.teamId == TeamId.None))
            return false;
        winningTeam = survivor!.teamId;
        return true;
    }
}
