/*
 * Opens the pages that are built in code and clicks through them as a player would. Visit plays a
 * fresh stage up to the wanted page, and InReach lists the widgets there that a pointer really
 * meets, scrolling lists where it has to. The large test repeats ways of clicks from the start and
 * judges them by the log. The others look at when a reveal ends, at the skins laid over a page,
 * and at a round button without a picture.
 */
namespace Pelwick.Tests.Pages;

public sealed class CodeBuiltPageTests : AtHome
{
    public static TheoryData<string> Names => [.. CodeBuiltPages.Names];

    /// <summary>Also whatever a click brings into sight: a dialog, or another tab. Each way there begins anew.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void EverythingCanBeClickedWithoutAnError(string page)
    {
        var problems = new List<string>();
        Log.Written += Listen;
        // The log outlives the test, so the listener has to go even when a click throws, or it
        // would collect the lines of later tests.
        try
        {
            // A search in breadth: the empty way stands for the page as it opens, and a widget
            // path not met before adds a way one click longer. Buttons A and B give [A] and [B];
            // if A opens a dialog with C, [A, C] follows. Since a path is queued once, the search
            // ends when nothing new comes into sight.
            var known = new HashSet<string>();
            var ways = new Queue<string[]>([[]]);
            while (ways.TryDequeue(out var way))
            {
                // What an earlier way bought or changed must not decide what this one meets.
                ProfileService.DeleteSlot(0);
                var player = Visit(page);
                // First throws if a step is out of reach this time, so a way has to lead to the
                // same place when it is repeated.
                foreach (var step in way)
                    player.Click(InReach(player).First(widget => Stage.PathOf(widget) == step));
                foreach (var path in InReach(player).Select(Stage.PathOf).Where(known.Add))
                    ways.Enqueue([.. way, path]);
            }
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.Empty(problems);

        void Listen(LogLevel level, string line)
        {
            if (level != LogLevel.Info)
                problems.Add(line);
        }
    }

    [Theory]
    [InlineData("StoryBattle", 0.7f, GameSession.DuelScene)]
    [InlineData("Recruitment", 2.85f, GameSession.RecruitmentScene)]
    [InlineData("TenRecruitment", 5.5f, GameSession.RecruitmentScene, "收下武将")]
    public void ARevealLeadsOnWhenItHasEnded(string page, float seconds, string next, string? answer = null)
    {
        // With 2.85 the page must still stand at 2.65 seconds. At 2.95 the answer is clicked, if
        // there is one, and a second later the next scene must be there without the canvas.
        var player = Visit(page).Wait(seconds - 0.2f);
        Assert.NotNull(Scenes.Active.Named("AppCanvas"));
        player.Wait(0.3f);
        if (answer is not null)
            player.Click(answer);
        player.Wait(1);
        Assert.Equal((next, null), (Scenes.Active.Name, Scenes.Active.Named("AppCanvas")));
    }

    [Theory]
    [InlineData(true, "龙霄战神", "关闭")]
    [InlineData(false, "鲲鹏逍遥", "‹ 返回")]
    public void SkinsOpenOnceOverAPage(bool ofOneGeneral, string shown, string close)
    {
        var player = Visit("Settings");
        var page = Scenes.Active.Named("AppCanvas")!.At("Content")!;
        // Asked for twice, as by a double click; the single text below shows that one overlay came
        // of it.
        for (var i = 0; i < 2; i++)
            SkinPage.ShowOverlay(page, GeneralId.Drummet, null, compact: ofOneGeneral);

        player.Step(2);
        Assert.Single(player.Texts, shown);
        player.Click(close);
        Assert.False(player.Shows(shown));
        Assert.True(player.Shows("基 础 设 置"));
    }

    [Fact]
    public void ARoundButtonWithoutAPictureBearsItsNameAndOneDotForMail()
    {
        var clicks = 0;
        var button = MenuOverlayUi.CircularButton(new("Page"), "Mail", "邮件", new(0.5f), default, 82, () => clicks++, iconName: "None");
        UnreadMailBadge.Attach(button.Node);
        stage.Step(2);

        button.Click();
        Assert.Equal((1, 2), (clicks, button.Node.All<Text>().Count(text => text.Content == "邮件")));
        Assert.True(Assert.Single(button.Node.All<HudShapeGraphic>()).IsRunning);
    }

    private static Stage Visit(string page)
    {
        var player = new Stage().PlayAWhile();
        // This page needs a draft that has begun, so one is started before the page is opened.
        if (page == "RankedDraft")
        {
            GameSession.BeginRankedDraft(GameMode.Team2v2);
            player.Wait(1);
        }
        return player.Open("code:" + page);
    }

    /// <summary>Nothing once the page has been left.</summary>
    private static IEnumerable<Node> InReach(Stage player)
        => Scenes.All<Selectable>(includeInactive: false).ToList()
            .Where(widget => !GameplayScenes.IsBusy && Scenes.Active.Named("AppCanvas") is not null && widget.IsInteractable && IsInReach(player, widget.Node))
            .Select(widget => widget.Node);

    private static bool IsInReach(Stage player, Node widget)
    {
        // Brings the widget into view first. Position 1 is the top of the list and 0 its end, so a
        // widget a quarter of the way down the content gives 1 - 0.25 = 0.75.
        if (widget.Above<ScrollView>() is { Content: { } list } view)
            view.NormalizedPosition = new(0, 1 - (widget.ScreenRect.MidY - list.ScreenRect.Top) / list.ScreenRect.Height);
        return player.Reach(widget)?.IsBelow(widget) == true;
    }
}
