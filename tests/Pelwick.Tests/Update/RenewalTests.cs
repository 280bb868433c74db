/*
 * Plays through updates in the real program, with a local release server and with clicks and
 * colour checks on the screen. Revision 2 is downloaded during one run and takes effect at the
 * next start. Revision 3 has unusable code, so one start fails and the start after it is back at
 * revision 2. Each step waits for a line in the log before it goes on, so the order of starts,
 * clicks and waits matters.
 */
namespace Pelwick.Tests.Update;

/// <summary>The way of a player from one revision to the next.</summary>
public sealed class RenewalTests : ProgramTest
{
    private readonly ReleaseServer server = new();

    public override void Dispose()
    {
        base.Dispose();
        server.Dispose();
    }

    [Fact]
    public void ThePlayerGetsTheNextRevisionAndLosesOneStartToABrokenOne()
    {
        Screen.Releases = server.Address;
        // Slows the server's answers so that the progress stays on the screen long enough to be
        // seen.
        server.Delay = TimeSpan.FromMilliseconds(40);
        var menu = File.ReadAllText(Path.Combine(ContentFolder.Root, "Scenes/MainMenu.scene"));
        // The code is the installed one; only a text and a picture differ, and both are looked for
        // after the restart.
        server.Publish(2, "新的标题", Installation.Code,
            ("Scenes/MainMenu.scene", menu.Replace("一卷战记，一场PelwickQuorvate", "████")),
            ("Pieces/title-logo.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="856" height="403"><path d="M0 0H856V403H0Z" fill="#00FF00"/></svg>"""));

        Start();
        Await("HOT_UPDATE_READY: content 1");
        CloseNews();
        Accept();
        See("the download's progress", 600, 568, color => color is { Red: < 60, Green: > 80, Blue: > 90 });
        Await("HOT_BACKGROUND_UPDATE_STAGED: 2");
        // The button that closes the game has come to the same place.
        Click(1295, 560);
        Assert.True(Game.WaitForExit(Patience) && Game.ExitCode == 0);

        Start();
        Await("HOT_UPDATE_READY: content 2");
        // The new start has moved the log of the run before to this name.
        Assert.Contains("HOT_BACKGROUND_UPDATE_STAGED: 2", File.ReadAllText(Path.Combine(Screen.Data, "pelwick.log.old")));
        See("the new picture", 500, 300, color => color is { Red: < 20, Green: > 240, Blue: < 20 });
        See("the new text", 140, 580, color => color is { Red: > 240, Green: > 220, Blue: > 180 });
        End();

        var broken = Path.GetTempFileName();
        // Plain text is no assembly, so it downloads well and fails only when it is loaded.
        File.WriteAllText(broken, "no code");
        server.Publish(3, "坏掉的版本", broken);
        File.Delete(broken);
        Start();
        Await("HOT_UPDATE_READY: content 2");
        AwaitPage("MainMenu");
        Accept();
        Await("HOT_BACKGROUND_UPDATE_STAGED: 3");
        End();

        Start();
        Await("BadImageFormatException");
        End();
        // The failed start has used up the trial of revision 3, so this one takes the last good
        // revision.
        Start();
        Await("HOT_UPDATE_READY: content 2");
    }

    private void Accept()
    {
        // The colour is checked at the very point that is clicked next, so the click meets the
        // offer.
        See("the offer", 1380, 600, color => color is { Red: > 200, Green: > 60 and < 170, Blue: < 90 });
        Click(1380, 600);
    }
}
