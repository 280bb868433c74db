/*
 * Makes revisions against an imitation of a player's installation and checks what is refused, with
 * which words, and what goes into the bundle. The constructor fills installed/game with links to
 * this build and the runtime, and a test swaps single libraries there. Offer writes altered game
 * code and a one-line scene before it calls RevisionMaker.Offer, and Refusal expects that to throw
 * and returns the message. Two tests call RevisionMaker.Make directly, with plain files in place
 * of code.
 */
using System.IO.Compression;
using System.Runtime.InteropServices;
using System.Text;
using Pelwick.Launcher;
using Pelwick.Publisher;

namespace Pelwick.Tests.Update;

/// <summary>Revisions for players who have this very build.</summary>
public sealed class PublisherTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("pelwick-publisher-");
    private readonly string installed;

    public PublisherTests()
    {
        installed = folder.CreateSubdirectory("installed/game").FullName;
        // Links spare copying the build and the runtime, but writing through one would change the
        // real library.
        foreach (var part in Directory.GetFileSystemEntries(AppContext.BaseDirectory).Concat(Directory.GetFiles(RuntimeEnvironment.GetRuntimeDirectory(), "System.*.dll")))
            File.CreateSymbolicLink(Path.Combine(installed, Path.GetFileName(part)), part);
    }

    public void Dispose() => folder.Delete(recursive: true);

    [Theory]
    [InlineData("SetString", "Method not found: 'Void Pelwick.Platform.Preferences.SetString(")]
    [InlineData("Plate", "Scenes/New.scene:1: there is no component Plate")]
    public void WhatOnlyThePlayersLackNeedsANewVersion(string name, string problem)
    {
        var theirs = Path.Combine(installed, "Pelwick.Platform.dll");
        // The link has to go first, or Rename would write through it into the library that the
        // tests themselves run on.
        File.Delete(theirs);
        // SetString becomes _etString: the length stays, so all offsets in the library hold, and a
        // name stored as the tail of this one keeps its letters.
        Rename(typeof(Plate).Assembly.Location, theirs, name, $"_{name[1..]}");

        var refusal = Refusal("2");

        Assert.Contains(problem, refusal);
        Assert.EndsWith("Release a new version of the whole game.", refusal);
    }

    /// <summary>
    /// Here the method or component exists neither with the players nor in this build, so a new
    /// version of the game would not help and must not be advised.
    /// </summary>
    [Theory]
    [InlineData("SetStrong", "Plate", "Method not found: 'Void Pelwick.Platform.Preferences.SetStrong(")]
    [InlineData("SetString", "Fanfare", "Scenes/New.scene:1: there is no component Fanfare")]
    public void AMistakeIsNamedAndNeedsNoNewVersion(string method, string component, string problem)
    {
        var refusal = Refusal("2", method, component);

        Assert.StartsWith(problem, refusal);
        Assert.DoesNotContain("Release", refusal);
    }

    [Fact]
    public void PlayersOfAnotherVersionGetNoRevision()
    {
        // Any library has a version.
        var theirs = Path.Combine(installed, "Pelwick.Launcher.dll");
        // File.Copy without overwriting fails while the link is still there.
        File.Delete(theirs);
        File.Copy(Path.Combine(installed, "NVorbis.dll"), theirs);

        Assert.Contains("has version 0.10.5, and the code ", Refusal("2"));
    }

    [Fact]
    public void TheNumberOfARevisionRises()
    {
        // Revision 3 now lies in the folder, and later numbers are measured against it. An equal
        // one, a lower one and a word that is no number all get the same refusal, while 4 passes.
        Offer("3");

        Assert.All(["3", "1", "four"], number => Assert.Contains("above 3", Refusal(number)));
        Offer("4");
    }

    [Fact]
    public void AFileTooLargeForPlayersIsNamedWithTheLimit()
    {
        var code = Path.Combine(folder.FullName, "game.dll");
        // SetLength gives the size without writing any content, and the stream is closed before
        // Make opens the file. The limit of 67.1 MB and a million bytes more make the 68.1 MB in
        // the message.
        using (var file = File.Create(code))
            file.SetLength(HotUpdateLauncher.LargestFile + 1_000_000);
        var content = folder.CreateSubdirectory("content").FullName;

        var refusal = Assert.Throws<InvalidOperationException>(() => RevisionMaker.Make(folder.FullName, 2, "", code, content, installed)).Message;

        Assert.StartsWith("gameplay-2.dll.bytes has 68.1 MB, and players get no file above 67.1 MB.", refusal);
    }

    [Theory]
    [InlineData(true, "new.txt")]
    [InlineData(false, "Sha.svg, new.txt")]
    public void ADrawingIsSentOnlyWhereNoPaintingStandsInForIt(bool isPainted, string sent)
    {
        var code = Path.Combine(folder.FullName, "game.dll");
        var content = folder.CreateSubdirectory("content").FullName;
        foreach (var place in new[] { installed, content })
        {
            File.WriteAllText(Path.Combine(place, "Sha.svg"), "drawn");
            File.WriteAllText(Path.Combine(place, "Sha.png"), "painted");
        }
        // With the painting in place, even a changed drawing stays out. Once the new content has
        // lost the painting, the drawing must be sent although its text equals the installed one.
        if (isPainted)
            File.WriteAllText(Path.Combine(content, "Sha.svg"), "drawn anew");
        else
            File.Delete(Path.Combine(content, "Sha.png"));
        File.WriteAllText(Path.Combine(content, "new.txt"), "");
        File.WriteAllText(code, "code");

        RevisionMaker.Make(folder.FullName, 2, "", code, content, installed);

        using var bundle = ZipFile.OpenRead(Path.Combine(folder.FullName, "content-2.zip"));
        // Ordinal order puts capitals before small letters, hence Sha.svg before new.txt.
        Assert.Equal(sent, string.Join(", ", bundle.Entries.Select(entry => entry.Name).Order(StringComparer.Ordinal)));
    }

    private string Refusal(string number, string method = "SetString", string component = "Plate")
        => Assert.Throws<InvalidOperationException>(() => Offer(number, method, component)).Message;

    /// <param name="method">What the game's code calls in the platform.</param>
    /// <param name="component">What a new scene is made of.</param>
    private void Offer(string number, string method = "SetString", string component = "Plate")
    {
        var code = Path.Combine(folder.FullName, "game.dll");
        var content = folder.CreateSubdirectory("content");
        // With the default method the name is replaced by itself and the code stays as it was.
        Rename(Installation.Code, code, "SetString", method);
        File.WriteAllText(Path.Combine(content.CreateSubdirectory("Scenes").FullName, "New.scene"), $"Page {component}");
        // Offer takes the folder above game, whereas Make is given the game folder itself.
        RevisionMaker.Offer(number, "", Path.GetDirectoryName(installed)!, code, content.FullName, folder.FullName);
    }

    /// <summary>Copies a library. The names in it stand there as they are, and those that end alike share their letters.</summary>
    private static void Rename(string library, string copy, string name, string other)
        => File.WriteAllText(copy, File.ReadAllText(library, Encoding.Latin1).Replace($"\0{name}\0", $"\0{other}\0"), Encoding.Latin1);
}
