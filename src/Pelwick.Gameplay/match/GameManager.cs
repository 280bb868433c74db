namespace Pelwick.Gameplay;

/// <summary>
/// The match around a battle: it starts when the scene is ready, and it ends exactly once, with one record in the
/// player's profile, whoever asks first.
/// </summary>
public class GameManager : Singleton<GameManager>
{
    public GameState gameState = GameState.Start;

    /// <summary>The profile records a match only once for each of these.</summary>
    public string matchId = "";

    /// <summary>How the match is decided. Before it is over, cards may still fly and a skill scene may play.</summary>
    private Result? result;

    public bool IsGameActive => gameState == GameState.Playing;

    protected override void Wake()
    {
        base.Wake();
        matchId = Guid.NewGuid().ToString("N");
    }

    protected override IEnumerator Start()
    {
        yield return null;
        while (GameplayScenes.IsSceneLoading)
            yield return null;
        var view = Scene.Find<AuthoredBattleView>();
        while (view.Exists() && !view.IsReady)
            yield return null;

        if (gameState != GameState.Start)
            yield break;
        if (TurnManager.Instance is not { } referee)
        {
            Log.Error("TurnManager is missing.");
            yield break;
        }
        gameState = GameState.Playing;
        referee.StartGame();
    }

    /// <param name="winningTeam">None where nobody has a side: then the first living seat tells who has won.</param>
    public virtual void GameOver(TeamId winningTeam) => End(new(local => IsWonBy(winningTeam, local)));

    public virtual void GameOverIdentity(RoleWinCamp winCamp)
        => End(new(local => IsInCamp(local.role, winCamp), ByIdentity: winCamp != RoleWinCamp.None));

    public void GameOver(Player defeatedPlayer) => End(new(local => defeatedPlayer.Exists() && defeatedPlayer != local));

    /// <summary>The local player leaves the match. One that is decided already counts as it was decided.</summary>
    public void ForfeitBattle()
    {
        if (!IsGameActive)
            return;
        result ??= new(_ => false, Escaped: true);
        Close(result);
    }

    /// <summary>Tells of any seat whether it has won the match that is over.</summary>
    internal bool HasWon(Player seat) => result!.IsWonBy(seat);

    private void End(Result ending)
    {
        if (result is not null)
            return;
        result = ending;
        if (HasPendingGameOverWork)
            Run(FinishAfterCinematic());
        else
            Finish(ending);
    }

    private IEnumerator FinishAfterCinematic()
    {
        while (HasPendingGameOverWork)
            yield return null;
        if (gameState != GameState.Over)
            Finish(result!);
    }

    private static bool HasPendingGameOverWork
    {
        get
        {
            if (SpecialSkillCinematicController.IsBusy || UI_MainPanel.Instance is { IsDiscardAnimationActive: true })
                return true;
            // A battle that has stopped settles no more deaths.
            if (TurnManager.Instance is not { IsGameRunning: true } referee || referee.HasFinalLordDeath)
                return false;
            return Expansion16Controller.DefersVictory || Expansion16Controller.HasPendingDeaths || referee.HasUnresolvedDying;
        }
    }

    private void Finish(Result ending)
    {
        var won = Close(ending);
        if (UI_GameOverPanel.Instance is { } panel)
        {
            panel.ShowGameOverPanel(won);
            return;
        }
        Log.Error("The battle scene has no result panel.");
        GameSession.LeaveBattle();
    }

    /// <summary>Stops the battle and records it. Returns whether the local player has won.</summary>
    private bool Close(Result ending)
    {
        gameState = GameState.Over;
        var referee = TurnManager.Instance;
        referee?.StopGame();
        if (referee?.LocalPlayer.OrNone() is not { } local)
            return false;

        var won = ending.IsWonBy(local);
        try
        {
            RecordLocalBattle(local, won, ending);
        }
        catch (Exception error)
        {
            // The player still has to see the result: it is the only way out of the scene.
            Log.Exception(error);
        }
        return won;
    }

    private void RecordLocalBattle(Player local, bool won, Result ending)
    {
        if (GameSession.IsStoryBattle && won)
        {
            ProfileService.CompleteStoryOpening();
            return;
        }
        var general = ChosenAs(local.generalId).ToString();
        var experience = ProfileService.RecordBattle(general, won, local.killCount, ending.ByIdentity,
            TurnManager.Instance!.gameMode, matchId, local.role.ToString(), ending.Escaped);
        Log.Info($"[Profile] 战斗结算：经验+{experience}，武将={general}，总场次={ProfileService.Data.stats!.totalGames}");
    }

    /// <summary>A battle can turn a general into another being, but the player learns to play the one that was chosen.</summary>
    private static GeneralId ChosenAs(GeneralId general) => general switch
    {
        GeneralId.Butterfly => GeneralId.Vellicor,
        GeneralId.Mama => GeneralId.NiuLai,
        _ => general,
    };

    private static bool IsWonBy(TeamId winningTeam, Player local)
    {
        if (winningTeam != TeamId.None && RoleRules.IdentityOwner(local).teamId == winningTeam)
            return true;
        // A landlord's rider may outlive him without having won.
        var referee = TurnManager.Instance!;
        return !referee.IsLandlordMatch() && referee.AreAllies(local, referee.players.Find(seat => seat.Exists() && seat.IsAlive));
    }

    private static bool IsInCamp(Role role, RoleWinCamp camp) => camp switch
    {
        RoleWinCamp.LordCamp => role is Role.Lord or Role.Loyalist,
        RoleWinCamp.RebelCamp => role == Role.Rebel,
        RoleWinCamp.Spy => role == Role.Spy,
        _ => false,
    };

    /// <summary>How a match has ended, as seen from any seat.</summary>
    private sealed record Result(Func<Player, bool> IsWonBy, bool ByIdentity = false, bool Escaped = false);
}

public enum GameState
{
    Start = 0,
    Playing = 1,
    Over = 2,
}
