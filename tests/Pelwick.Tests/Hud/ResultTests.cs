/*
 * Checks what the end of a battle shows: the outcome, the ranked points, the roles, and rewards
 * that count up. A test records a battle in ProfileService or hands a reward to the piece, ticks
 * the Loop by hand and reads the texts. ProfileService is static, so the constructor gives it a
 * fresh slot before a battle is recorded; the folder field is made even earlier, since field
 * initialisers run before the constructor's body.
 */
namespace Pelwick.Tests;

public sealed class ResultTests : IDisposable
{
    private readonly ProfileFolder folder = new();

    public ResultTests()
    {
        ProfileService.CreateSlot(0, "墨白");
        ProfileService.CompleteStoryOpening();
    }

    public void Dispose() => folder.Dispose();

    [Fact]
    public void TheResultTellsScoreAndRoles()
    {
        using var battle = Battle.With(seats: 5, mode: GameMode.FriendRoom, play: RoomPlayMode.Identity);
        foreach (var (seat, role) in battle.Turns.players.Zip([Role.Lord, Role.Rebel, Role.Rebel, Role.Loyalist, Role.Spy]))
            seat.role = role;
        battle[2].Player.MarkDead();
        battle[3].Player.playerName = "<b>C";
        var panel = Assets.Load<Template>("Pieces/BattleResult")!.Create<UI_GameOverPanel>();
        Loop.Tick(0.01);

        ProfileService.RecordBattle(nameof(GeneralId.Tarnovel), won: true, kills: 1, identityWin: false, GameMode.Duel, "1", null, escaped: false);
        panel.ShowGameOverPanel(playerWon: true);
        Assert.Equal(("胜利", "排位积分 +25"), (Shown("Result"), Shown("ExpSummary")));
        // C's name begins with a bold tag. An empty bold pair behind its first bracket breaks the
        // tag, so it shows as letters. StartsWith leaves the last two seats unchecked.
        Assert.StartsWith("<color=#E64C40>主公·A</color>  <color=#66D973>†反贼·B</color>  <color=#66D973>反贼·<<b></b>b>C</color>  ", Shown("RoleSummary"));

        ProfileService.RecordBattle(nameof(GeneralId.Tarnovel), won: false, kills: 0, identityWin: false, GameMode.Duel, "2", null, escaped: false);
        panel.ShowGameOverPanel(playerWon: false);
        Assert.Equal(("失败", "排位积分 -15"), (Shown("Result"), Shown("ExpSummary")));

        string Shown(string name) => panel.OverMainPanel!.Named(name)!.Get<Text>()!.Content;
    }

    [Fact]
    public void RewardsThatCanBeSeenCountUpWhileTheGameStands()
    {
        Loop.Reset();
        var row = Assets.Load<Template>("Pieces/BattleResult")!.Create<BattleRewardPresentation>();
        row.Node.SetParent(null);
        Clock.Scale = 0;
        var page = row.Node.Add<CanvasGroup>();
        // At 0.4 the numbers stay at +0 for a whole second, and at 0.5 they start. With
        // Clock.Scale at 0 the count must run on unscaled time.
        page.Alpha = 0.4f;

        row.PlayAuthored(new() { AccountGain = 100, GeneralGain = 40, CoinsGain = 30 });
        Assert.False(row.authoredChips[1].Active);
        Wait(1);
        Assert.Equal(["+0", "+0", "+0"], Numbers());
        page.Alpha = 0.5f;
        Wait(0.45f);
        // Later numbers lag behind: 45 ticks bring 95 of 100, but 35 of 40 and 22 of 30.
        Assert.Equal(["+95", "+35", "+22"], Numbers());
        Wait(0.5f);
        Assert.Equal(["+100", "+40", "+30"], Numbers());

        IEnumerable<string> Numbers() => row.authoredValues.Select(value => value.Content);
    }

    [Theory]
    [InlineData(8, "Tarnovel经验 · Lv9", true)]
    [InlineData(9, "Tarnovel · 已满级", false)]
    public void OnlyWhoCanStillGrowIsShownToLearn(int level, string title, bool learns)
    {
        // The general stands one point short of the next level, so a win lifts 8 to 9. From 9 it
        // reaches the top, and the number is hidden.
        var general = ProfileService.GetGeneral(nameof(GeneralId.Tarnovel))!;
        (general.level, general.exp) = (level, level * ProfileService.GeneralExpPerLevel - 1);
        ProfileService.RecordBattle(general.id!, won: true, kills: 0, identityWin: false, GameMode.Duel, "1", null, escaped: false);
        var row = Assets.Load<Template>("Pieces/BattleResult")!.Create<BattleRewardPresentation>();

        row.PlayAuthored(ProfileService.LastReward!);
        Assert.Equal((title, learns), (row.authoredTitles[1].Content, row.authoredValues[1].Node.Active));
    }

    private static void Wait(float seconds)
    {
        for (var frame = 0; frame < seconds * 100; frame++)
            Loop.Tick(0.01);
    }
}
