/*
 * Checks that the result of a duel appears and leads back to the main menu, whatever is open,
 * broken or still running. The tests start from the player's turn that AtTable reaches, end the
 * battle directly or by a death, and step the stage on. Where a test breaks a part on purpose, it
 * first declares the errors as meant.
 */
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

    /// <summary>An extra play phase has interrupted the player's own.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void ASeatWhoseTimeCannotBeShownHoldsUpNobody(int seat)
    {
        ErrorsAtTable.AreMeant = true;
        BattlePlayerPanel.Of(Turns.players[seat])!.authoredTimerFill = null!;

        var extra = Turns.Run(Turns.RunExtraPlayPhase(Turns.players[1], "自首", unrestricted: false));
        // The limit of 400 steps, 80 seconds of play, turns a hang into a failed test.
        for (var i = 0; i < 400 && !extra.IsDone; i++)
            stage.Wait(0.2f);
        stage.Wait(1);

        Assert.True(Turns.IsWaitingForHumanPlay);
    }

    /// <summary>It is the only way out, and nothing of the battle goes on behind it.</summary>
    [Theory]
    [InlineData("match")]
    [InlineData("details")]
    [InlineData("general")]
    public void TheResultComesWhateverCannotBeShown(string part)
    {
        var other = Turns.players[1];
        Turns.FinishHumanPlayPhase();
        while (Turns.PlayPhasePlayer != other)
            stage.Step();
        // This routine never ends by itself, so it is done only if the end of the battle stops it.
        var running = Turns.RunInMatch(PlayForEver());
        ErrorsAtTable.AreMeant = true;
        if (part == "match")
            other.pack = null!;
        else if (part == "details")
            PlayerInfoPanel.Instance!.overlay = null!;
        else
            Turns.LocalPlayer!.generalId = (GeneralId)(-1);

        GameManager.Instance!.GameOver(other);

        Assert.True(running.IsDone);
        stage.Wait(2).Click("返回大厅").Wait(1);
        Assert.Equal(GameSession.MainMenuScene, Scenes.Active.Name);

        static IEnumerator PlayForEver()
        {
            while (true)
                yield return null;
        }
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
        // The match is already recorded while the banner still hides the result, so closing the
        // window then loses nothing.
        Assert.True(Assert.Single(ProfileService.Data.matchHistory!, match => match.mode == "Duel").won);
        Assert.False(UI_GameOverPanel.IsShowingResult);

        if (closes)
            UnsavedQuestion.MayQuit();
        else
            stage.Wait(1);
        Assert.True(UI_GameOverPanel.IsShowingResult);
    }
}
