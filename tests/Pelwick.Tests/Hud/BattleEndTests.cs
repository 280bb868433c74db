namespace Pelwick.Tests;

public sealed class BattleEndTests : AtTable
{
    [Fact]
    public void NoWindowOfTheTableLiesOverTheResult()
    {
        stage.Click(BattlePlayerPanel.Of(Turns.players[1])!.Node).Click("档案");

        GameManager.Instance!.GameOver(Turns.players[1]);
        stage.Wait(1).Click("返回大厅").Wait(1);

        Assert.Equal(GameSession.MainMenuScene, Scenes.Active.Name);
    }
}
