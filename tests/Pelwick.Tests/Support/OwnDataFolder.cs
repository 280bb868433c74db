using System.Runtime.CompilerServices;

namespace Pelwick.Tests;

/// <summary>Tests and measurements never touch the saves and settings of whoever runs them.</summary>
internal static class OwnDataFolder
{
    [ModuleInitializer]
    internal static void Choose()
    {
        var folder = Directory.CreateTempSubdirectory("pelwick-tests-").FullName;
        Environment.SetEnvironmentVariable("PELWICK_DATA", folder);
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
    }
}
