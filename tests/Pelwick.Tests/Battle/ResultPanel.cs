namespace Pelwick.Tests;

/// <summary>Remembers each result that a match has shown: whether the local player has won.</summary>
public sealed class ResultPanel : UI_GameOverPanel
{
    public ResultPanel() => authoredView = true;

    public List<bool> Shown { get; } = [];

    public override void ShowGameOverPanel(bool playerWon) => Shown.Add(playerWon);
}
