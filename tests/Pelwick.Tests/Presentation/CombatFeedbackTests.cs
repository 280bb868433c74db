/*
 * Checks when combat banners and their sounds appear, how long they stand and what they show.
 * Feedback is started through static calls on the controller, time passes through Wait, and Banner
 * and Heard read the result.
 */
namespace Pelwick.Tests;

public sealed class CombatFeedbackTests : EffectTest
{
    private static AuthoredAnnouncementView Banner => CombatFeedbackController.Instance!.authoredAnnouncement;

    [Fact]
    public void ABannerWaitsForTheSceneOfASkillAndTheLastOneWins()
    {
        SkillPresentation.BeginSpecial(dancer, "众宾欢也", Color.White);
        CombatFeedbackController.PlayDamageFeedback(3);
        CombatFeedbackController.PlayKillFeedback(1);

        // The blow is heard at once, although its banner has to wait for the scene.
        Assert.Equal([("CombatHit3", 0.8f)], Heard());
        Wait(0.5f);
        Assert.False(Banner.Node.Active);

        while (SpecialSkillCinematicController.IsBusy)
            Wait(0.02f);
        Wait(0.05f);
        // Only the kill, which came last, gets a banner, and its sound waited with it.
        Assert.Equal([("CombatAnnouncement1", 0.508f)], Heard());
        Assert.True(Banner.Node.Active);
        Assert.Same(Assets.Load<Picture>("UI/CombatAnnouncements/Kill1"), Banner.Art.Picture);
        Assert.Equal((1040, 347), (Banner.Node.Width, MathF.Round(Banner.Node.Height)));

        Wait(0.98f);
        // Near the end of its 1.1 s the banner has left the middle and is on its way out.
        Assert.InRange(Banner.Node.Position.X, 1, 2300);
        Wait(0.2f);
        Assert.False(Banner.Node.Active);
    }

    [Theory]
    [InlineData(1, "Kill1", 1.1f)]
    [InlineData(8, "Kill7", 1.31f)]
    public void AStreakStandsLongerWithEveryKill(int kills, string art, float seconds)
    {
        CombatFeedbackController.PlayKillFeedback(kills);

        Assert.Same(Assets.Load<Picture>("UI/CombatAnnouncements/" + art), Banner.Art.Picture);
        // Checked 0.03 s before and 0.03 s after the expected end. Eight kills still use the
        // seventh picture.
        Wait(seconds - 0.03f);
        Assert.True(Banner.Node.Active);
        Wait(0.06f);
        Assert.False(Banner.Node.Active);
    }

    [Fact]
    public void AnOpeningThatFailsDoesNotStayOverTheBattle()
    {
        CombatFeedbackController.PlayBattleStart();
        // Breaks the running opening on purpose; its next step fails, and the view must be gone
        // rather than cover the table.
        Scenes.Find<AuthoredBattleOpeningView>()!.Atmosphere.halo = null!;
        Wait(0.02f);
        Assert.Null(Scenes.Find<AuthoredBattleOpeningView>());
    }

    /// <summary>Through chained seats, blows follow each other twice a second.</summary>
    [Fact]
    public void OnlyTheFirstOfSeveralBannersComesInSoThatNoneFlickers()
    {
        CombatFeedbackController.PlayDamageFeedback(3);
        Assert.Equal((0, 0), Seen());
        Wait(0.5f);

        CombatFeedbackController.PlayDamageFeedback(3);
        // Already fully visible, with no second fade-in, and its time starts again: 1.5 s after
        // the first blow it still stands.
        Assert.Equal((1, 1), Seen());
        Wait(1);
        Assert.True(Banner.Node.Active);
        Wait(0.2f);
        Assert.False(Banner.Node.Active);

        CombatFeedbackController.PlayKillFeedback(1);
        // The last banner has gone, so this one fades in from nothing again.
        Assert.Equal((0, 0), Seen());

        static (float, float) Seen() => (Banner.Glow.Color.A, Banner.Art.Color.A);
    }

    private static IEnumerable<(string, float)> Heard()
        => CombatFeedbackController.Instance!.sounds.Where(source => source.IsPlaying)
            .Select(source => (source.Clip!.Name, MathF.Round(source.Volume, 3)));
}
