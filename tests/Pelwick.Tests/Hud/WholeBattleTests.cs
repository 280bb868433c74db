/*
 * Drives the game through a Stage that is stepped, clicked and drawn: one test plays a battle
 * through to the result and back to the main menu, the others compare pixels while a scene
 * changes. The constructor sets up a profile and gathers logged errors, which the full battle
 * expects to be none. Play returns a weak reference, so its caller can check that the battle is
 * let go.
 */
using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Pelwick.Tests;

public sealed class WholeBattleTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor body, so the folder exists before slot 0 is
    /// created.
    /// </summary>
    private readonly ProfileFolder folder = new();
    private readonly List<string> errors = [];

    public WholeBattleTests()
    {
        ProfileService.CreateSlot(0, "墨白");
        ProfileService.CompleteStoryOpening();
        Log.Written += Note;
    }

    public void Dispose()
    {
        // Without this the event would keep the finished test alive and go on filling its list.
        Log.Written -= Note;
        Loop.Reset();
        folder.Dispose();
    }

    [Theory]
    [InlineData("Battle1v1", GameMode.Duel, 68, 1920, 1080)]
    [InlineData("Battle2v2", GameMode.Team2v2, 2, 1280, 720)]
    [InlineData("Battle1v1", GameMode.JunZheng, 6, 1600, 1200)]
    public void SomebodyWithAMousePlaysToTheResult(string scene, GameMode mode, int seed, int width, int height)
    {
        GameSession.SelectedMode = mode;
        var stage = new Stage(width, height);
        // Seeded before the scene opens, so that draws made while it opens repeat too.
        Chance.Seed(seed);
        stage.Open(scene);
        var games = ProfileService.Data.stats!.totalGames;

        var battle = Play(stage);

        Assert.Empty(errors);
        // Either outcome will do, but it must be shown exactly once.
        Assert.Single(stage.Texts, text => text is "胜利" or "失败");
        Assert.Equal(games + 1, ProfileService.Data.stats.totalGames);

        stage.Wait(1).Click("返回大厅").Wait(1);
        Assert.Equal((GameSession.MainMenuScene, 1), (Scenes.Active.Name, Clock.Scale));

        stage.Draw().Dispose();
        // A weak reference may stay alive until a collection has run, so this has to come before
        // the check.
        GC.Collect();
        Assert.False(battle.IsAlive, "something static still holds the battle");
    }

    [Fact]
    public void TheOldPageStaysSharpUntilTheBattleStands()
    {
        var stage = new Stage(1000, 600);
        stage.Open("ModeSelect").Wait(1);
        using var page = stage.Draw();
        SceneLoadingOverlay.Instance.Begin(combatTransition: true);
        stage.Step();
        using var still = stage.Draw();

        using var shown = page.PeekPixels();
        using var kept = still.PeekPixels();
        Assert.True(shown.GetPixelSpan().SequenceEqual(kept.GetPixelSpan()));
    }

    /// <summary>Each would light up the whole table between two windows that darken it.</summary>
    [Theory]
    [InlineData(GameMode.Duel)]
    [InlineData(GameMode.JunZheng)]
    public void TheTableIsEquallyDarkUntilTheOpeningHandIsChosen(GameMode mode)
    {
        var stage = new Stage(320, 180);
        GameSession.SelectMode(mode);
        stage.Wait(1);
        GameSession.StartBattle();
        while (GameplayScenes.IsBusy)
            stage.Step();
        HashSet<SKColor> moon = [];
        // A missing manager also fails the pattern, so the loop runs on until the countdown exists
        // and more than one second of it has passed.
        while (TurnManager.Instance is not { OpeningHandPhase.SecondsLeft: < OpeningHandPhase.Duration - 1 })
        {
            stage.Step();
            using var screen = stage.Draw();
            using var pixels = screen.PeekPixels();
            // The same pixel is sampled after each step; a single differing frame would add a
            // second colour to the set.
            moon.Add(pixels.GetPixelColor(24, 26));
        }
        Assert.Single(moon);
    }

    // In a method of its own: what it has in hand would keep the battle.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference Play(Stage stage)
    {
        var newcomer = new Newcomer(stage);
        Assert.True(newcomer.Play(seconds: 1800), $"the battle stands still at: {newcomer.Questions.LastOrDefault()}");
        // Reaching the end is not enough: the newcomer must have been asked to play cards along
        // the way.
        Assert.Contains(UI_MainPanel.PlayPhasePrompt, newcomer.Questions);
        return new(TurnManager.Instance);
    }

    private void Note(LogLevel level, string message)
    {
        if (level >= LogLevel.Error)
            errors.Add(message);
    }
}
