/*
 * Plays the title board of a six-seat battle by clicks and checks who ends up with which title.
 * Each test starts Choose as a coroutine on the hud, clicks titles, seats or a seat's mark, and
 * reads the outcome from the callback or from IsAssigned. The constructor first makes seat 1 the
 * human player the hud belongs to, with 4 health on each seat.
 */
namespace Pelwick.Tests;

public sealed class TitleBoardTests : IDisposable
{
    private readonly Battle battle = Battle.With(seats: 6);
    private readonly UI_MainPanel hud = new Node("Hud").Add<TablePanel>();

    public TitleBoardTests()
    {
        foreach (var seat in battle.Turns.players)
            seat.maxHP = seat.currentHP = 4;
        battle[1].Player.isAI = false;
        hud.SetCurrentPlayer(battle[1].Player);
    }

    public void Dispose() => battle.Dispose();

    /// <summary>A letter clicks a title, a number a seat; whatever is open after that goes when the time is up.</summary>
    [Theory]
    [InlineData("", 5, "Doloris 2, Mortis 3, Timoris 4, Amoris 5", 60)]
    [InlineData("M 3", 5, "Doloris 2, Mortis 3, Timoris 4, Amoris 5", 60)]
    [InlineData("M 2 T 2", 5, "Doloris 3, Mortis 4, Timoris 2, Amoris 5", 60)]
    [InlineData("2 3 M 2 ok", 2, "Doloris 3, Mortis 2", 0)]
    [InlineData("2 ok", 2, "Doloris 2, Mortis 3", 60)]
    [InlineData("3 auto", 2, "Doloris 3, Mortis 2", 0)]
    [InlineData("1 6 T 4 ok", 4, "Doloris 2, Mortis 3, Timoris 4, Amoris 5", 60)]
    public void EachTitleFindsOneSeat(string clicks, int candidates, string expected, float seconds)
    {
        // The last seat cannot spare the point of health that a title costs.
        battle[6].Player.maxHP = 1;
        // Stays null until the callback delivers the choice, which is what RunUntil waits for
        // below.
        Dictionary<ZodazevTitle, Player>? given = null;
        var began = Clock.Time;
        // GetRange counts from 0, so starting at 1 leaves out the chooser: 2 candidates are seats
        // 2 and 3.
        hud.Run(ZodazevAssignmentUI.Choose(battle[1].Player, battle.Turns.players.GetRange(1, candidates), chosen => given = chosen));
        var board = Scenes.All<ZodazevAssignmentBoard>().Single();

        foreach (var click in clicks.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // "ok" ends the choice only when no title is left open: "2 3 M 2 ok" takes 0 seconds,
            // with seat 3 ending on Doloris, but "2 ok" still runs the full 60. A click on a seat
            // that gets no title, such as 1 or 6, must return true as well.
            if (click == "ok")
                board.confirm.Click();
            else if (click == "auto")
                ZodazevAssignmentUI.LeaveToComputer();
            else if (char.IsDigit(click[0]))
                Assert.True(ZodazevAssignmentUI.TrySelectPlayer(battle[click[0] - '0'].Player));
            else
                board.authoredTitles["DMTA".IndexOf(click[0])].Click();
        }
        battle.RunUntil(() => given is not null);

        Assert.Equal(expected, string.Join(", ", given!.OrderBy(pair => pair.Key).Select(pair => $"{pair.Key} {pair.Value.seatIndex}")));
        Assert.InRange(Clock.Time - began, seconds, seconds + 0.1f);
        // With the choice over, a click on a seat is no longer taken, and no response pause may be
        // left behind.
        Assert.False(ZodazevAssignmentUI.TrySelectPlayer(battle[2].Player));
        Assert.False(ResponsePauseTracker.IsWaitingForOtherThan(null));
    }

    [Fact]
    public void AClickOnAMarkMeansItsSeat()
    {
        var panel = GameplayAssets.Create<BattlePlayerPanel>("UI/BattlePlayerPanel");
        panel.Initialize(battle[2].Is(GeneralId.DaGouJiao).Player, ally: false, seatLayout: false, preserveAuthoredLayout: true);
        hud.Run(ZodazevAssignmentUI.Choose(battle[1].Player, [battle[2].Player], _ => { }));

        panel.authoredMarks.authoredTokens.First(mark => mark.Active).Get<Button>()!.Click();

        Assert.True(ZodazevAssignmentUI.IsAssigned(battle[2].Player));
    }
}
