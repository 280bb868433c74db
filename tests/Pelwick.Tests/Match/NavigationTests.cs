/*
 * Follows which scene a choice leads to, even where that scene cannot be loaded. Opens runs the
 * choice, ticks until the change of scene is over and returns the name, taken from the active
 * scene or, through Note, from the logged failure. Both write to the same field, which keeps its
 * last value when a choice opens nothing.
 */
namespace Pelwick.Tests;

public sealed class NavigationTests : IDisposable
{
    private readonly ProfileFolder disk = new();
    private string opened = "";

    public NavigationTests()
    {
        Loop.Reset();
        Log.Written += Note;
        ProfileService.CreateSlot(0, "阿明");
    }

    public void Dispose()
    {
        Log.Written -= Note;
        Loop.Reset();
        disk.Dispose();
    }

    private void Note(LogLevel level, string line)
    {
        // The scene's name is the last word of the message, so this depends on the wording of the
        // log.
        if (line.StartsWith("[HotUpdate] Scene load failed: "))
            opened = line.Split(' ')[^1];
    }

    /// <summary>The scene that a choice leads to, whether it can be shown or not.</summary>
    private string Opens(Action choice)
    {
        var before = Scenes.Active;
        choice();
        // The limit of 600 frames, 12 seconds of game time, ends a change of scene that never
        // finishes.
        for (var frame = 0; GameplayScenes.IsBusy && frame < 600; frame++)
        {
            Loop.Tick(0.02);
            if (Scenes.Active != before)
                opened = Scenes.Active.Name;
        }
        return opened;
    }

    [Fact]
    public void TheMainMenuSendsOnWhoeverHasNoProfileOrNoName()
    {
        // The slot has a name, but its opening is not completed yet, and that alone leads to the
        // prologue.
        Assert.Equal("Prologue", Opens(GameSession.EnterSelectedSlot));

        ProfileService.CompleteStoryOpening();
        ProfileService.Rename("阿明");
        Opens(GameSession.EnterSelectedSlot);
        Assert.True(GameSession.HasEnteredLobby);

        ProfileService.Data.storyNameEntered = false;
        Assert.Equal("Prologue", Opens(() => GameSession.Load("MainMenu")));

        ProfileService.DeleteSlot(0);
        Assert.Equal("SaveSlots", Opens(() => GameSession.Load("MainMenu")));
    }

    [Fact]
    public void ASecondChoiceInTheSameMomentChangesNothing()
    {
        var scene = Opens(() =>
        {
            // All four calls happen before the first tick, so the first has to block the rest,
            // including the return.
            GameSession.SelectMode(GameMode.Prologue);
            GameSession.SelectMode(GameMode.Duel);
            GameSession.SelectMode(GameMode.JunZheng);
            GameSession.ReturnToEntry();
        });

        Assert.Equal("Battle1v1", scene);
        Assert.Equal((GameMode.Prologue, true, 7), (GameSession.SelectedMode, GameSession.IsStoryBattle, GameSession.SelectedPlayerCount));
    }

    [Fact]
    public void WithoutAResultPanelTheBattleIsLeft()
    {
        using var battle = Battle.With(seats: 2, GameMode.Duel);
        battle.Result.Node.Remove(battle.Result);
        ErrorsAtTable.AreMeant = true;

        battle.Manager.GameOver(battle[2].Player);

        Assert.Equal(["The battle scene has no result panel."], battle.Errors);
        Assert.True(GameplayScenes.IsBusy);
        // The missing panel must not cost the player the record of the match.
        Assert.Single(ProfileService.Data.matchHistory!);
    }
}
