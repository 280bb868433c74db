namespace Pelwick.Gameplay;

/// <summary>
/// The match around a battle: it starts when the scene is ready, and it ends exactly once, with one record in the
/// player's profile, whoever asks first. The page with the result comes when the last blow has been seen.
/// </summary>
public class GameManager : Singleton<GameManager>
{
    public GameState gameState = GameState.Start;

    /// <summary>The profile records a match only once for each of these.</summary>
    public string matchId = "";

    private Result? result;
    private bool localWon;

    /// <summary>Waits until the player has seen how the match has ended.</summary>
    private Routine? resultPage;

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

    /// <summary>The local player leaves the match. One that is decided already counts as it was decided.</summary>
    public void ForfeitBattle()
    {
        if (IsGameActive && TurnManager.Instance?.TryFinishEarly() != true)
            Close(new(_ => false, Escaped: true));
        Stop(resultPage);
    }

    /// <summary>The window is closing: a match that is decided is recorded, and the player sees it.</summary>
    public void EndIfDecided()
    {
        if (IsGameActive)
            TurnManager.Instance?.TryFinishEarly();
        if (resultPage is not { IsDone: false })
            return;
        Stop(resultPage);
        ShowResult();
    }

    /// <summary>Tells of any seat whether it has won the match that is over.</summary>
    internal bool HasWon(Player seat) => result!.IsWonBy(seat);

    private void End(Result ending)
    {
        if (gameState == GameState.Over)
            return;
        Close(ending);
        resultPage = Run(ShowResultAfterLastBlow());
    }

    /// <summary>Stops the battle and records it.</summary>
    private void Close(Result ending)
    {
        gameState = GameState.Over;
        result = ending;
        var referee = TurnManager.Instance;
        Call(() => referee?.StopGame());
        if (referee?.LocalPlayer.OrNone() is not { } local)
            return;

        localWon = ending.IsWonBy(local);
        NoteResult();
        try
        {
            RecordLocalBattle(local, localWon, ending);
        }
        catch (Exception error)
        {
            // The player still has to see the result: it is the only way out of the scene.
            Log.Exception(error);
        }
    }

    /// <summary>Now nobody can learn from the log who is on his side. It also tells of the dead whose places were taken by riders.</summary>
    private void NoteResult()
    {
        var roles = Scenes.All<Player>().Where(seat => seat.role != Role.None).Select(seat => $"{seat.playerName} = {RoleRules.RoleName(seat.role)}");
        LogFile.Note(string.Join(", ", roles.Prepend(localWon ? "胜利" : "失败")));
    }

    private IEnumerator ShowResultAfterLastBlow()
    {
        while (IsLastBlowOnShow)
            yield return null;
        ShowResult();
    }

    /// <summary>Its scene, the cards of the dead, and the banner that tells who has struck it.</summary>
    private static bool IsLastBlowOnShow
        => SpecialSkillCinematicController.IsBusy || UI_MainPanel.Instance is { IsDiscardAnimationActive: true }
            || CombatFeedbackController.Instance is { IsAnnouncing: true };

    private void ShowResult()
    {
        if (UI_GameOverPanel.Instance is { } panel)
        {
            panel.ShowGameOverPanel(localWon);
            return;
        }
        Log.Error("The battle scene has no result panel.");
        GameSession.LeaveBattle();
    }

    private void RecordLocalBattle(Player local, bool won, Result ending)
    {
        if (GameSession.IsStoryBattle && won)
        {
            ProfileService.CompleteStoryOpening(local.killCount);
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

    // Nothing here calls what follows.
    public void GameOver(Player defeatedPlayer) => End(new(local => defeatedPlayer.Exists() && defeatedPlayer != local));
}

public enum GameState
{
    Start = 0,
    Playing = 1,
    Over = 2,
}
