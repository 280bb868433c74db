/*
 * Checks what the log writes to pelwick.log and what it shows on the terminal. The constructor
 * points Console.Out at a StringWriter before it opens the log, so a test can compare the file
 * with what was shown. Written reads the file while the log is still open, so a line must reach
 * the disk without waiting for Close.
 */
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

        // Split gives one piece more than there are matches, so taking 1 away counts how often the
        // error stands in the file.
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

    /// <summary>Whoever reads along must not learn who is on his side.</summary>
    [Theory]
    [InlineData(false, "胜利")]
    [InlineData(true, "失败")]
    public void RolesAreToldWhenTheMatchIsOver(bool leaves, string result)
    {
        using var disk = new ProfileFolder();
        ProfileService.CreateSlot(0, null);
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.Identity);
        Role[] roles = [Role.Lord, Role.Loyalist, Role.Rebel, Role.Spy];
        for (var i = 0; i < roles.Length; i++)
            battle.Turns.players[i].role = roles[i];
        Assert.DoesNotMatch("忠臣|反贼|内奸", Written);
        // A summoned seat has taken C's place.
        battle.Turns.players.RemoveAt(2);

        if (leaves)
            battle.Manager.ForfeitBattle();
        else
            battle.Manager.GameOverIdentity(RoleWinCamp.LordCamp);

        // C is still named although its player was taken out of the list above, so the roles
        // cannot be read from players alone at the end.
        Assert.Contains($" {result}, A = 主公, B = 忠臣, C = 反贼, D = 内奸\n", Written);
    }

    /// <summary>
    /// A trailing slash on the home folder does not matter, a Windows path matches in either case
    /// and with single, doubled or forward slashes, and its brackets are plain text. A home of "/"
    /// hides nothing, or else the start of "/usr/lib" would be replaced.
    /// </summary>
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
