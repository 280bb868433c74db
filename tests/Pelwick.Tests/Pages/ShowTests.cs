namespace Pelwick.Tests.Pages;

/// <summary>What lies over a whole page until it ends.</summary>
public sealed class ShowTests : AtHome
{
    private static readonly ProfileService.RecruitResult Recruit = new() { GeneralId = "", GeneralName = "" };

    public static TheoryData<string, Func<Action, Component>> Failures => new()
    {
        { "a title", end => With<AuthoredTitleSequence>(show => { show.backdrop = null!; show.Play("", 1, end); }) },
        { "what a title brings", end => With<AuthoredTitleSequence>(show => show.Play("", 0, end + Fail, holdDark: true)) },
        { "the heroes of the story", end => With<AuthoredStoryRewards>(show => { show.portraits = []; show.Play(end); }) },
        { "a recruit", end => With<AuthoredRecruitmentStage>(show => { show.atmosphere = null!; show.ticket = null!; show.Play([Recruit], end); }) },
        { "ten recruits", end => With<AuthoredRecruitmentStage>(show => { show.cardTemplate = null!; show.Play([Recruit, Recruit], end); }) },
    };

    [Theory]
    [MemberData(nameof(Failures))]
    public void AnErrorGivesThePageBack(string what, Func<Action, Component> play)
    {
        stage.Open("Prologue").Open("Recruitment");
        var ends = 0;

        var show = play(() => ends++);
        stage.Step();
        if (stage.Shows("收下武将"))
            stage.Click("收下武将");

        Assert.True((ends, show.IsRunning) == (1, false), what);
    }

    private static T With<T>(Action<T> play) where T : Component
    {
        var show = Scenes.Find<T>()!;
        play(show);
        return show;
    }

    private static void Fail() => throw new InvalidOperationException("on purpose");
}
