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

    [Fact]
    public void TheBattleIsToldInTheFileAlone()
    {
        new Node("hud").Add<UI_MainPanel>().AddLog("<b>甲</b>使用【杀】");

        Assert.Contains(" <b>甲</b>使用【杀】\n", Written);
        Assert.DoesNotContain("使用", shown.ToString());
    }

    [Theory]
    [InlineData("/home/wei", "No /home/wei/.local/x, /home/wei!", "No ~/.local/x, ~!")]
    [InlineData("/home/wei/", "/home/wei/x", "~/x")]
    [InlineData(@"C:\Users\Wei (1)", @"at c:/users/wei (1)/x and C:\\Users\\Wei (1)\\x", @"at ~/x and ~\\x")]
    [InlineData("/", "/usr/lib", "/usr/lib")]
    public void TheHomeFolderIsNotNamed(string home, string text, string hidden) => Assert.Equal(hidden, LogFile.HideHome(text, home));

    private sealed class Broken : Component
    {
        protected override void Frame() => throw new InvalidOperationException("on purpose");
    }
}
