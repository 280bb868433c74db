namespace Pelwick.Tests;

/// <summary>What a hand at the mouse means, and what it does not.</summary>
public sealed class TableClickTests : AtTable
{
    private readonly List<string> answers = [];

    private static UI_MainPanel Table => UI_MainPanel.Instance!;

    private static Player Other => Turns.players[1];

    [Fact]
    public void ADoubleClickAnswersOneQuestion()
    {
        Table.Run(AskTwice());
        stage.Step();

        stage.DoubleClick("确定");
        Assert.Equal(["True"], answers);
        stage.Click("确定");
        Assert.Equal(["True", "True"], answers);
    }

    [Theory]
    [InlineData("badge")]
    [InlineData("Mark_poison")]
    public void AllOfASeatIsTheTargetOfACard(string part)
    {
        Turns.LocalPlayer!.handCards.Clear();
        Turns.LocalPlayer.handCards.AddRange([new ShaCard(CardSuit.Spade, 7), new TaoCard(CardSuit.Heart, 3)]);
        Turns.LocalPlayer.RefreshUI();
        Other.poison = 1;
        var seat = BattlePlayerPanel.Of(Other)!.Node.Named(part)!;
        stage.Step(2);

        Table.SelectCard(0);
        Table.selectedPlayTargets.Clear();
        stage.Click(seat);
        Assert.Equal([Other], Table.selectedPlayTargets);
        Assert.False(PlayerInfoPanel.Instance!.overlay.Active);

        // Nobody is looked for.
        Table.SelectCard(1);
        stage.Click(seat);
        Assert.Equal(part == "Mark_poison", PlayerInfoPanel.Instance.overlay.Active);
    }

    private IEnumerator AskTwice()
    {
        yield return Table.WaitForOptionalAction("发动？", accepted => answers.Add($"{accepted}"));
        yield return Table.WaitForOptionalAction("再发动？", accepted => answers.Add($"{accepted}"));
    }
}
