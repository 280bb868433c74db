using System.Diagnostics;
using System.Text;

namespace Pelwick.Gameplay;

/// <summary>Has a downloaded version take the place of this one as soon as the game is closed: a script does it, which
/// outlives the game. Nothing here calls it.</summary>
public static class WindowsGameUpdater
{
    private const string Executable = "PelwickQuorvate.exe";

    /// <summary>What the script is told.</summary>
    public sealed class UpdateConfig
    {
        public string? archive;
        public string? sha256;
        public string? installDirectory;
        public string? executable;
        public string? expectedVersion;
        public int processId;
    }

    /// <param name="workDirectory">An existing folder for the script and what it needs.</param>
    public static void Launch(string archive, string sha256, string workDirectory)
    {
        var resource = GameplayAssets.Load<string>("Updates/WindowsUpdate") ?? throw new InvalidOperationException("Updater resource missing");
        var installDirectory = Path.GetDirectoryName(Environment.ProcessPath)!;
        var executable = Path.Combine(installDirectory, Executable);
        if (!File.Exists(executable))
            throw new InvalidOperationException("Game executable missing");

        var script = Path.Combine(workDirectory, "InstallUpdate.ps1");
        var config = Path.Combine(workDirectory, "install.json");
        // Windows PowerShell takes a script without this mark for one in the system's old character set.
        File.WriteAllText(script, resource, new UTF8Encoding(encoderShouldEmitUTF8Identifier: true));
        File.WriteAllText(config, ProfileJson.ToJson(new UpdateConfig
        {
            archive = Path.GetFullPath(archive),
            sha256 = sha256,
            installDirectory = installDirectory,
            executable = executable,
            expectedVersion = ReleaseBuildInfo.Version,
            processId = Environment.ProcessId,
        }));
        Process.Start(new ProcessStartInfo
        {
            FileName = Path.Combine(Environment.SystemDirectory, @"WindowsPowerShell\v1.0\powershell.exe"),
            Arguments = $"-NoProfile -NonInteractive -ExecutionPolicy Bypass -File \"{script}\" -ConfigPath \"{config}\"",
            UseShellExecute = false,
            CreateNoWindow = true,
            WindowStyle = ProcessWindowStyle.Hidden,
        })?.Dispose();
    }
}
