/*
 * Runs the PowerShell update script on a small installed game and checks what lies there
 * afterwards and which version was started. The constructor sets up the old version, Pack builds
 * the archive of the new one, and RunScript writes the script and its configuration into the work
 * folder and returns the exit code. Each program is a shell script that appends its name to the
 * file ran, from which WhoRan reads the order of starts.
 */
using System.Diagnostics;
using System.IO.Compression;
using System.Security.Cryptography;

namespace Pelwick.Tests.Update;

/// <summary>The script that puts a new version in the place of the old one. Programs are scripts here, which write down who ran.</summary>
public sealed class InstallerTests : IDisposable
{
    private const string Program = "PelwickQuorvate.exe";

    /// <summary>
    /// The spaces in the name put the quoting of paths to the test.
    /// </summary>
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("pelwick installer ");
    private readonly string install;
    private readonly string work;
    private readonly string archive;

    /// <summary>
    /// Runs once before the first test, since RunScript starts pwsh as a local dotnet tool, which
    /// must be restored first.
    /// </summary>
    static InstallerTests() => Run("dotnet", "tool", "restore");

    public InstallerTests()
    {
        install = folder.CreateSubdirectory("game").FullName;
        work = folder.CreateSubdirectory("work").FullName;
        archive = Path.Combine(folder.FullName, "update.zip");
        Write(Path.Combine(install, Program), "old", exitCode: 0);
        File.WriteAllText(Path.Combine(install, "picture"), "old");
        // Not part of the new version, so an update must leave it alone.
        File.WriteAllText(Path.Combine(install, "notes of the player"), "mine");
    }

    private string WhoRan => File.ReadAllText(Path.Combine(folder.FullName, "ran")).Trim();

    public void Dispose() => folder.Delete(recursive: true);

    [Fact]
    public void TheNewVersionTakesThePlaceOfTheOld()
    {
        Pack(exitCode: 0);

        Assert.Equal(0, RunScript());

        Assert.Equal("new", WhoRan);
        Assert.Equal("new", File.ReadAllText(Path.Combine(install, "picture")));
        Assert.Equal("new", File.ReadAllText(Path.Combine(install, "content/more")));
        Assert.Equal("mine", File.ReadAllText(Path.Combine(install, "notes of the player")));
        Assert.Empty(Directory.GetDirectories(work));
    }

    /// <summary>
    /// With exit code 3 the new version is started, fails and gives way to the old one, hence new
    /// before old. The other two archives are refused before the new program runs: one is checked
    /// against a well-formed but wrong hash, the other has the right hash but an entry that leads
    /// out of its folder.
    /// </summary>
    [Theory]
    [InlineData("ends at once", "new\nold")]
    [InlineData("was changed", "old")]
    [InlineData("reaches outside", "old")]
    public void TheOldVersionStaysWhenTheNewOne(string trouble, string ran)
    {
        Pack(exitCode: trouble == "ends at once" ? 3 : 0, outside: trouble == "reaches outside");

        Assert.Equal(1, RunScript(trouble == "was changed" ? new('a', 64) : null));

        Assert.Equal(ran, WhoRan);
        Assert.Equal("old", File.ReadAllText(Path.Combine(install, "picture")));
        Assert.False(File.Exists(Path.Combine(install, "content/more")));
        Assert.False(File.Exists(Path.Combine(folder.FullName, "outside")));
    }

    [Fact]
    public void WithoutTheWindowsProgramNothingIsStarted()
        => Assert.Equal("Game executable missing", Assert.Throws<InvalidOperationException>(() => WindowsGameUpdater.Launch(archive, "", work)).Message);

    private void Pack(int exitCode, bool outside = false)
    {
        var source = folder.CreateSubdirectory("source").FullName;
        Write(Path.Combine(source, Program), "new", exitCode);
        File.WriteAllText(Path.Combine(source, "picture"), "new");
        Directory.CreateDirectory(Path.Combine(source, "content"));
        File.WriteAllText(Path.Combine(source, "content/more"), "new");
        ZipFile.CreateFromDirectory(source, archive);
        if (outside)
        {
            // CreateFromDirectory takes its entry names from below the source folder, so the one
            // with ../ is added afterwards.
            using var packed = ZipFile.Open(archive, ZipArchiveMode.Update);
            packed.CreateEntryFromFile(Path.Combine(source, "picture"), "../outside");
        }
    }

    private void Write(string path, string name, int exitCode)
    {
        File.WriteAllText(path, $"#!/bin/sh\necho {name} >> '{folder.FullName}/ran'\nexit {exitCode}\n");
        Run("chmod", "+x", path);
    }

    private int RunScript(string? hash = null)
    {
        var script = Path.Combine(work, "InstallUpdate.ps1");
        var config = Path.Combine(work, "install.json");
        File.WriteAllText(script, Assets.Load<string>("Updates/WindowsUpdate"));
        // The hash is taken from the archive as Pack has left it, unless a test gives another.
        // int.MaxValue is above any process id that Linux gives out, so no old game is running
        // under it.
        File.WriteAllText(config, ProfileJson.ToJson(new WindowsGameUpdater.UpdateConfig
        {
            archive = archive,
            sha256 = hash ?? Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(archive))),
            installDirectory = install,
            executable = Path.Combine(install, Program),
            expectedVersion = "0.1.5",
            processId = int.MaxValue,
        }));
        return Run("dotnet", "tool", "run", "pwsh", "--", "-NoProfile", "-NonInteractive", "-File", script, "-ConfigPath", config);
    }

    private static int Run(string program, params string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo(program, arguments) { WorkingDirectory = AppContext.BaseDirectory, RedirectStandardOutput = true })!;
        // Reading comes before waiting: a child that fills the pipe would otherwise block, and
        // WaitForExit would not return.
        process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode;
    }
}
