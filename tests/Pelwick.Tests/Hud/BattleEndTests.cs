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

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheResultWaitsForTheLastBannerUnlessTheWindowCloses(bool closes)
    {
        var loser = Turns.players[1];
        loser.lastDamageSource = Turns.LocalPlayer;
        Turns.HandlePlayerDeath(loser);
        while (Turns.IsGameRunning)
            stage.Step();

        stage.Wait(0.3f);
        Assert.True(CombatFeedbackController.Instance!.authoredAnnouncement.Node.Active);
        Assert.True(Assert.Single(ProfileService.Data.matchHistory!, match => match.mode == "Duel").won);
        Assert.False(UI_GameOverPanel.IsShowingResult);

        if (closes)
            UnsavedQuestion.MayQuit();
        else
            stage.Wait(1);
        Assert.True(UI_GameOverPanel.IsShowingResult);
    }
}
