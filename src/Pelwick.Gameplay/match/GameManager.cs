namespace Pelwick.Gameplay;

/// <summary>The match around a battle: when it starts, when it is over, and its one record.</summary>
public class GameManager : Singleton<GameManager>
{
    public GameState gameState = GameState.Start;

    public bool IsGameActive => gameState == GameState.Playing;

    public virtual void GameOver(TeamId winningTeam) => End();

    public virtual void GameOverIdentity(RoleWinCamp winCamp) => End();

    private void End()
    {
        if (!IsGameActive)
            return;
        gameState = GameState.Over;
        TurnManager.Instance?.StopGame();
    }
}

public enum GameState
{
    Start = 0,
    Playing = 1,
    Over = 2,
}
