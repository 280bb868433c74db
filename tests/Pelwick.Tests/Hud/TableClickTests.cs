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

    private IEnumerator AskTwice()
    {
        yield return Table.WaitForOptionalAction("发动？", accepted => answers.Add($"{accepted}"));
        yield return Table.WaitForOptionalAction("再发动？", accepted => answers.Add($"{accepted}"));
    }
}
