using System.Runtime.InteropServices;
using System.Text;
using Pelwick.Publisher;

namespace Pelwick.Tests.Update;

/// <summary>Revisions for players who have this very build.</summary>
public sealed class PublisherTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("pelwick-publisher-");
    private readonly string installed;

    public PublisherTests()
    {
        installed = folder.CreateSubdirectory("installed").FullName;
        foreach (var part in Directory.GetFileSystemEntries(AppContext.BaseDirectory).Concat(Directory.GetFiles(RuntimeEnvironment.GetRuntimeDirectory(), "System.*.dll")))
            File.CreateSymbolicLink(Path.Combine(installed, Path.GetFileName(part)), part);
    }

    public void Dispose() => folder.Delete(recursive: true);

    [Theory]
    [InlineData("SetStrong", "Plate", "Method not found: 'Void Pelwick.Platform.Preferences.SetStrong(")]
    [InlineData("SetString", "Fanfare", "Scenes/New.scene:1: there is no component Fanfare")]
    public void NobodyIsOfferedWhatHisLibrariesLack(string method, string component, string problem)
        => Assert.Contains(problem, Assert.Throws<InvalidOperationException>(() => Offer("2", method, component)).Message);

    [Fact]
    public void TheNumberOfARevisionRises()
    {
        Offer("3");

        Assert.All(["3", "1", "four"], number => Assert.Contains("above 3", Assert.Throws<InvalidOperationException>(() => Offer(number)).Message));
        Offer("4");
    }

    /// <param name="method">What the game's code calls in the platform.</param>
    /// <param name="component">What a new scene is made of.</param>
    private void Offer(string number, string method = "SetString", string component = "Plate")
    {
        var code = Path.Combine(folder.FullName, "game.dll");
        var content = folder.CreateSubdirectory("content");
        // The names in a library stand there as they are.
        File.WriteAllText(code, File.ReadAllText(Installation.Code, Encoding.Latin1).Replace("\0SetString\0", $"\0{method}\0"), Encoding.Latin1);
        File.WriteAllText(Path.Combine(content.CreateSubdirectory("Scenes").FullName, "New.scene"), $"Page {component}");
        RevisionMaker.Offer(number, "", installed, code, content.FullName, folder.FullName);
    }
}
