/*
 * Checks the queue of skill scenes: which skills get one, how long it lasts, what it does to the
 * decision clock and which voice lines go with it. Scenes are queued directly with
 * SpecialSkillCinematicController.Enqueue, or through SkillPresentation where voices or waiting
 * routines matter. Time advances with Wait, while Spoken shows what is heard. The battle animation
 * preference set by some tests is deleted again by the base class.
 */
namespace Pelwick.Tests;

public sealed class SkillSceneTests : EffectTest
{
    /// <summary>The menu stops the game, but not the scenes behind it.</summary>
    [Fact]
    public void NobodyRunsOutOfTimeWhileScenesPlayOrTheMenuIsOpen()
    {
        Wait(1);
        var before = SpecialSkillCinematicController.DecisionTime;
        // Each of these scenes lasts 1.2 s, so they end at 1.2 s and 2.4 s. The checks come at 2.3
        // s and 2.5 s, with the game's clock stopped since 0.5 s.
        var first = SpecialSkillCinematicController.Enqueue(dancer, "众宾欢也", Color.White);
        var second = SpecialSkillCinematicController.Enqueue(dancer, "众宾欢也·再来", Color.White);
        Wait(0.5f);
        Clock.Scale = 0;

        Wait(1.8f);
        Assert.True(first!.Completed);
        Assert.False(second!.Completed);
        Assert.True(SpecialSkillCinematicController.IsBusy);

        Wait(0.2f);
        Assert.True(second.Completed);
        Assert.False(SpecialSkillCinematicController.IsBusy);
        // The scenes are over, but the menu still holds the clock: three more seconds must not
        // count as time to decide.
        Wait(3);
        Assert.Equal(before, SpecialSkillCinematicController.DecisionTime, 0.001f);

        Clock.Scale = 1;
        Wait(1);
        Assert.Equal(before + 1, SpecialSkillCinematicController.DecisionTime, 0.03f);
    }

    [Fact]
    public void ASceneSpeaksAtOnceForTheGeneralWhoBeganIt()
    {
        GameAudioManager.EnsureExists().PlayGeneralSkill(dancer, "蛙志");
        SkillPresentation.BeginSpecial(dancer, "众宾欢也", Color.White);
        // The general changes after the scene began. The line must still be that of the first one,
        // and it must have replaced the line that was already playing.
        dancer.generalId = GeneralId.Drummet;
        Wait(0.1f);

        var line = GeneralVoiceLibrary.GetEntries(GeneralId.VerEz).Single(entry => entry.skill == "众宾欢也");
        Assert.Equal([GameplayAssets.Load<Sound>(line.resourcePath)!], Spoken());
    }

    /// <summary>Whoever has felled the general waits for both.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void TheSkillOfADeathIsPartOfTheLastWords(int animation)
    {
        Preferences.SetInt("BattleAnimation", animation);
        var (audio, killer) = (GameAudioManager.EnsureExists(), new Node("Killer").Add<Player>());
        (dancer.generalId, killer.generalId) = (GeneralId.Dazirod, GeneralId.Tarnovel);
        dancer.MarkDead();
        audio.PlayDeathVoice(dancer);
        audio.PlayKillVoice(killer);
        SkillPresentation.BeginSpecial(dancer, "最终兵器", Color.White);

        List<string> heard = [];
        for (var frame = 0; frame < 50; frame++)
        {
            // The filter compares with the last name already in the list, so a clip that lasts
            // many frames is noted once. If two voices overlapped, their names would alternate and
            // the order below would not match.
            heard.AddRange(Spoken().Select(clip => clip.Name).Where(name => heard.LastOrDefault() != name));
            Wait(0.1f);
        }
        Assert.Equal(["death", "zuizhong", "kill"], heard);
    }

    private static Sound[] Spoken() => [.. Scenes.All<SoundSource>()
        .Where(source => source.IsPlaying && source.Node.Name.StartsWith("Voice", StringComparison.Ordinal)).Select(source => source.Clip!)];

    [Theory]
    [InlineData("众宾欢也", 1, 1.2f)]
    [InlineData("Veviravuzu", 1, 2.2f)]
    [InlineData("Veviravuzu", 0, 1.5f)]
    public void AScenePlaysItsTime(string skill, int animation, float seconds)
    {
        Preferences.SetInt("BattleAnimation", animation);
        var scene = SpecialSkillCinematicController.Enqueue(dancer, skill, Color.White)!;

        Wait(seconds - 0.05f);
        Assert.False(scene.Completed);
        Wait(0.1f);
        Assert.True(scene.Completed);
        Assert.False(SpecialSkillCinematicController.Instance!.authoredStage.Node.Active);
    }

    /// <summary>Players leave the game open for days.</summary>
    [Fact]
    public void ASceneMovesEvenlyAfterAWeek()
    {
        // A week is 604,800 s. A float of that size moves in steps of 0.0625 s, so a frame of
        // 0.016 s would vanish in it; the elapsed time has to come from something finer.
        Loop.Tick(TimeSpan.FromDays(7).TotalSeconds);
        _ = SpecialSkillCinematicController.Enqueue(dancer, "众宾欢也", Color.White);
        var scene = SpecialSkillCinematicController.Instance!;
        while (scene.Elapsed < 0.5f)
            Loop.Tick(0.016);

        var before = scene.Elapsed;
        Loop.Tick(0.016);
        Assert.Equal(before + 0.016f, scene.Elapsed, 0.001f);
    }

    /// <summary>A waiting battle would hang for ever, and so would the clock.</summary>
    [Fact]
    public void AScenesEndLetsGoOfEverybodyWhoWaits()
    {
        // One scene runs and one is queued when the controller is destroyed. The decision clock
        // stood still for the first 0.5 s and must run again for the last 0.1 s. A later scene
        // must find a working controller.
        var before = SpecialSkillCinematicController.DecisionTime;
        var waiting = Routine.Run(SkillPresentation.PlaySpecialAndWait(dancer, "众宾欢也", Color.White));
        SkillPresentation.BeginSpecial(dancer, "众宾欢也", Color.White);
        Wait(0.5f);
        Assert.False(waiting.IsDone);

        SpecialSkillCinematicController.Instance!.Node.Destroy();
        Wait(0.1f);

        Assert.True(waiting.IsDone);
        Assert.Equal(before + 0.1f, SpecialSkillCinematicController.DecisionTime, 0.02f);
        Assert.NotNull(SpecialSkillCinematicController.Enqueue(dancer, "众宾欢也", Color.White));
    }

    /// <summary>
    /// The animation setting removes the scene of "众宾欢也" but not that of "Veviravuzu", while "蛙志"
    /// has none even with animations on.
    /// </summary>
    [Theory]
    [InlineData("众宾欢也", 1, true)]
    [InlineData("众宾欢也", 0, false)]
    [InlineData("蛙志", 1, false)]
    [InlineData("Veviravuzu", 0, true)]
    public void OnlyGreatSkillsHaveScenes(string skill, int animation, bool expected)
    {
        Preferences.SetInt("BattleAnimation", animation);

        Assert.Equal(expected, SpecialSkillCinematicController.Enqueue(dancer, skill, Color.White) is not null);
    }
}
