namespace Pelwick.Tests;

/// <summary>What players send to whoever helps them.</summary>
public sealed class LogFileTests : LoopTest
{
    private readonly TextWriter terminal = Console.Out;
    private readonly StringWriter shown = new();

    public LogFileTests()
    {
        Console.SetOut(shown);
        LogFile.Open();
    }

    private static string Written => File.ReadAllText(DataFolder.File("pelwick.log"));

    public override void Dispose()
    {
        LogFile.Close();
        Console.SetOut(terminal);
        base.Dispose();
    }

    [Fact]
    public void AnErrorInEveryFrameIsWrittenFiveTimes()
    {
        new Node("broken").Add<Broken>();
        Wait(1);
        Log.Error("Another one.");

        Assert.Equal(5, Written.Split("on purpose").Length - 1);
        Assert.Contains("Another one.", Written);
    }

    private sealed class Broken : Component
    {
        protected override void Frame() => throw new InvalidOperationException("on purpose");
    }
}
