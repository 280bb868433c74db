/*
 * Runs the shell commands and build settings of the main folder as real processes and judges them
 * by exit code and output. xUnit creates the class anew for each test, so each one works in a
 * fresh temporary folder, which Dispose removes. Bring copies a real file into it and Write makes
 * up the rest, often with shell functions that replace slow or system-wide steps. Run starts the
 * command there, and RunInBash hands tools/setup.sh to a script that loads it.
 */
using System.Diagnostics;
using System.Net;
using System.Runtime.InteropServices;

namespace Pelwick.Tests;

/// <summary>The commands of the main folder and the build behind them, in a folder of their own.</summary>
public sealed class CommandTests : IDisposable
{
    /// <summary>
    /// The content folder beside the tests is a link into the source tree, so the parent of its
    /// final target is the main folder. If it were a plain folder, ResolveLinkTarget would return
    /// null and every test here would fail.
    /// </summary>
    private static readonly string Source = Path.GetDirectoryName(Directory.ResolveLinkTarget(ContentFolder.Root, returnFinalTarget: true)!.FullName)!;

    private readonly string folder = Directory.CreateTempSubdirectory("pelwick-commands-").FullName;

    /// <summary>
    /// Deleting recursively removes a symbolic link itself and leaves its target alone, so the
    /// linked test output survives.
    /// </summary>
    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void AFilterThatFitsNoTestFails()
    {
        Bring("test");
        Write("tools/setup.sh", "build() { :; }");
        // As build does nothing here, the command needs a finished program in the usual place. The
        // link leads to the output of the tests now running, and the filter fits none of them, so
        // the inner run does not start this test again.
        var built = Directory.CreateDirectory(Path.Combine(folder, "tests/Pelwick.Tests/bin/Release")).FullName;
        Directory.CreateSymbolicLink(Path.Combine(built, "net10.0"), AppContext.BaseDirectory);

        var (code, output) = Run("./test", "-class", "NoSuchTests");

        Assert.NotEqual(0, code);
        Assert.EndsWith("\n0 passed, 0 failed\n", output);
    }

    /// <summary>Players may have it, and then the next revision is made against it.</summary>
    [Fact]
    public void APublishedFolderIsNotReplaced()
    {
        Bring("publish");
        Write("tools/setup.sh", "build() { :; }");
        // This version and the folder name below must agree, or the command would find nothing in
        // its way.
        Write("src/Pelwick.Launcher/ReleaseBuildInfo.cs", "Version = \"7.3\"");
        Write("artifacts/win-x64-7.3/PelwickQuorvate/PelwickQuorvate.exe", "");

        var (code, output) = Run("./publish", "win-x64");

        Assert.NotEqual(0, code);
        Assert.StartsWith("artifacts/win-x64-7.3/PelwickQuorvate is there already.", output);
    }

    /// <summary>Players get this computer's own libraries.</summary>
    [Fact]
    public void AnArmComputerIsRefusedAtOnce()
    {
        Bring("publish");
        // The function shadows the real uname once the command loads this file, so the test works
        // on an x64 computer.
        Write("tools/setup.sh", "uname() { echo aarch64; }");

        Assert.Equal((1, "./publish needs an x64 computer: players get its own libraries.\n"), Run("./publish"));
    }

    /// <summary>His PATH may lack the folder of ldconfig.</summary>
    [Fact]
    public void AnOrdinaryUserGivesAwayTheLibrariesToo()
    {
        Assert.Equal((0, ""), Run("env", "PATH=/usr/bin:/bin", Path.Combine(Source, "tools/libraries.sh"), folder, folder));
        Assert.True(File.Exists(Path.Combine(folder, "libX11.so.6")));
    }

    [Fact]
    public void ALibraryThatIsMissingIsNamed()
    {
        // With bash -c, the first argument after the script becomes $0 and the two folders become
        // $1 and $2, which the loaded file sees too. The empty ldconfig lists no library at all,
        // so the first one looked for is named.
        var (code, output) = Run("bash", "-c", "ldconfig() { :; }; . \"$0\"", Path.Combine(Source, "tools/libraries.sh"), folder, folder);

        Assert.NotEqual(0, code);
        Assert.StartsWith("This computer has no libfontconfig.so.1.", output);
    }

    /// <summary>The command may be a script that leads there.</summary>
    [Fact]
    public void ProgramsFindDotnetWhereTheCommandFindsIt()
    {
        // The runtime lies in shared, then the framework's name, then its version, so three steps
        // up is the folder of dotnet.
        var dotnet = Path.GetFullPath("../../..", RuntimeEnvironment.GetRuntimeDirectory());

        Assert.Equal((0, dotnet + "\n"), RunInBash($$"""
            unset DOTNET_ROOT
            dotnet() { '{{dotnet}}/dotnet' "$@"; }
            . "$0"
            echo "$DOTNET_ROOT"
            """));
    }

    /// <summary>As a container's user, for whom .NET would end with a stack trace.</summary>
    [Fact]
    public void WhoeverHasNoHomeGetsOne()
        => Assert.Equal((0, $"{folder}/artifacts/home\n"), RunInBash("""
            unset HOME
            . "$0"
            touch "$HOME/a-file" && echo "$HOME"
            """));

    [Fact]
    public void WhatHasBeenCleanedIsBuiltAgain()
    {
        // Three builds give two messages: the first finds no program, the second finds it up to
        // date, and the third runs after it was removed. The false dotnet only touches the file
        // that a real build would make.
        Assert.Equal((0, "Building tools/Pelwick.Soak …\nBuilding tools/Pelwick.Soak …\n"), RunInBash("""
            exec 2>&1
            . "$0"
            set_up() { :; }
            dotnet() { touch $program; }
            program=tools/Pelwick.Soak/bin/Release/net10.0/Pelwick.Soak.dll
            mkdir -p ${program%/*} src/Pelwick.Platform tests/Pelwick.Tests content
            touch Directory.Build.props

            build tools/Pelwick.Soak
            build tools/Pelwick.Soak
            rm $program
            build tools/Pelwick.Soak
            """));
    }

    /// <summary>A fresh Ubuntu updates itself in its first minutes. What the game needs waits for that, the rest comes with the
    /// next build.</summary>
    [Theory]
    [InlineData("also=xvfb set_up")]
    [InlineData("set_up; rm locked; set_up")]
    public void PackagesComeOnceAnotherProgramHasReleasedApt(string commands)
    {
        Write("apt-get", """
            #!/bin/sh
            if [ -e locked ]; then echo "E: Could not get lock /var/lib/apt/lists/lock."; exit 100; fi
            echo "$@" >> came
            """);

        // The made-up tools stand for a root user with a font and the three listed packages. The
        // lock goes away in sleep, so a set_up that waits gets through; in the second row the
        // script removes it between two calls. The chmod is needed because Write makes no file
        // executable.
        RunInBash($$"""
            exec 2>&1
            . "$0"
            chmod +x apt-get
            PATH=$PWD:$PATH XDG_CACHE_HOME=$PWD
            id() { echo 0; }
            fc-list() { echo a font; }
            dpkg-query() { printf 'installed %s\n' libfontconfig1 libx11-6 libxext6; }
            sleep() { rm locked; }
            touch locked
            {{commands}}
            """);

        Assert.Contains("libgl1\n", File.ReadAllText(Path.Combine(folder, "came")));
    }

    /// <summary>Where there is no apt to bring one, the game would open without a word of text.</summary>
    [Fact]
    public void AMissingChineseFontIsNamedBeforeTheBuild()
        => Assert.Equal((1, "Please install fontconfig and a Chinese font first, Noto Sans CJK for example.\n"), RunInBash("""
            exec 2>&1
            . "$0"
            fc-list() { :; }
            PATH=
            build_now tools/Pelwick.Soak
            """));

    /// <summary>Some have variables of these names.</summary>
    [Fact]
    public void TheShellChangesNeitherTheVersionNorThePlaceOfABuild()
    {
        Bring("Directory.Build.props");
        Write("Game.csproj", """<Project Sdk="Microsoft.NET.Sdk" />""");

        // MSBuild reads environment variables as properties, ignoring case. Several properties at
        // once are printed as JSON, hence the quotes and the doubled backslash expected below.
        var (_, output) = Run("env", "VERSION=jammy", "PLATFORM=x64", "dotnet", "msbuild", "-getProperty:Version,OutputPath");

        Assert.Contains("\"1.0.0\"", output);
        Assert.Contains("\"bin\\\\Debug/net10.0/\"", output);
    }

    /// <summary>From one day to the next any package may get one, and a company may have a source of its own.</summary>
    [Fact]
    public void ANoticeAboutPackagesStopsNoBuild()
    {
        using var notices = new HttpListener();
        var address = $"http://127.0.0.1:{Random.Shared.Next(20_000, 30_000)}/{Guid.NewGuid():N}/";
        notices.Prefixes.Add(address);
        notices.Start();
        notices.BeginGetContext(Answer, null);
        Bring("Directory.Build.props");
        Write("Game.csproj", """<Project Sdk="Microsoft.NET.Sdk"><ItemGroup><PackageReference Include="NVorbis" /></ItemGroup></Project>""");
        Bring("Directory.Packages.props");
        // Two package sources without a mapping bring NU1507 under central package versions, and
        // the audit source brings the other four notices.
        Write("nuget.config", $"""
            <configuration>
              <packageSources><clear /><add key="one" value="{address}1" allowInsecureConnections="true" /><add key="two" value="{address}2" allowInsecureConnections="true" /></packageSources>
              <auditSources><clear /><add key="notices" value="{address}index.json" allowInsecureConnections="true" /></auditSources>
            </configuration>
            """);

        var (code, output) = Run("dotnet", "restore", "--disable-build-servers");

        Assert.All(["NU1507", "NU1901", "NU1902", "NU1903", "NU1904"], notice => Assert.Contains("warning " + notice, output));
        Assert.Equal(0, code);

        void Answer(IAsyncResult request)
        {
            // Disposing the listener also ends the pending wait and calls this once more, when
            // EndGetContext would throw.
            if (!notices.IsListening)
                return;
            var context = notices.EndGetContext(request);
            notices.BeginGetContext(Answer, null);
            using var body = new StreamWriter(context.Response.OutputStream);
            // The index leads to the list of pages, and that to the notices, which the last case
            // gives. Severities 0 to 3 become NU1901 to NU1904, and the range "[0,)" fits any
            // version of the package.
            body.Write(Path.GetFileName(context.Request.Url!.AbsolutePath) switch
            {
                "index.json" => $$"""{"version":"3.0.0","resources":[{"@id":"{{address}}pages.json","@type":"VulnerabilityInfo/6.7.0"}]}""",
                "pages.json" => $$"""[{"@name":"all","@id":"{{address}}all.json","@updated":"2026-01-01T00:00:00Z"}]""",
                _ => $$"""{"nvorbis":[{{string.Join(',', Enumerable.Range(0, 4).Select(severity => $$"""{"url":"{{address}}{{severity}}","severity":{{severity}},"versions":"[0,)"}"""))}}]}""",
            });
        }
    }

    private void Write(string file, string text)
    {
        var path = Path.Combine(folder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>
    /// File.Copy keeps the Unix permissions, so a command stays executable. It creates no folders
    /// and throws if the file is there already.
    /// </summary>
    private void Bring(string file) => File.Copy(Path.Combine(Source, file), Path.Combine(folder, file));

    /// <param name="script">Finds what all commands share as "$0".</param>
    private (int Code, string Output) RunInBash(string script) => Run("bash", "-c", script, Path.Combine(Source, "tools/setup.sh"));

    private (int Code, string Output) Run(string command, params IEnumerable<string> arguments)
    {
        // A relative program path is not looked up in WorkingDirectory, so "./" is resolved here.
        // Only standard output is caught; scripts whose errors matter redirect them with exec
        // 2>&1.
        var start = new ProcessStartInfo(command.StartsWith("./") ? Path.Combine(folder, command) : command, arguments)
        {
            WorkingDirectory = folder,
            RedirectStandardOutput = true,
        };
        using var process = Process.Start(start)!;
        // Reading comes before waiting, since a process that fills the pipe would otherwise never
        // exit.
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return (process.ExitCode, output);
    }
}
