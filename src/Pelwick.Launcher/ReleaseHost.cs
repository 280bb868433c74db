using System.Reflection;

namespace Pelwick.Launcher;

/// <summary>Where new versions and new content are published. The build names the address; to try something out, the
/// variable PELWICK_RELEASES may name a server on this computer.</summary>
public static class ReleaseHost
{
    /// <summary>Below its address, the folder with everything that is published.</summary>
    public const string Folder = "pelwick-game-download/releases";

    /// <summary>None where nothing is published; then nobody is asked.</summary>
    internal static Uri? Address { get; set; } = Local(Environment.GetEnvironmentVariable("PELWICK_RELEASES")) ?? Public();

    /// <summary>The full address of something published.</summary>
    public static string? Find(string path) => Address is null ? null : $"{Address}{Folder}/{path}";

    /// <summary>Whether the address leads to the same server by the same way.</summary>
    public static bool Holds(string? other)
        => Address is not null && Uri.TryCreate(other, UriKind.Absolute, out var found) && found.UserInfo == ""
            && Uri.Compare(found, Address, UriComponents.SchemeAndServer, UriFormat.UriEscaped, StringComparison.OrdinalIgnoreCase) == 0;

    private static Uri? Local(string? named)
        => Uri.TryCreate(named, UriKind.Absolute, out var found) && found.IsLoopback && found.Scheme is "http" or "https" ? found : null;

    private static Uri? Public()
    {
        var named = typeof(ReleaseHost).Assembly.GetCustomAttributes<AssemblyMetadataAttribute>().FirstOrDefault(entry => entry.Key == "ReleaseBase")?.Value;
        return Uri.TryCreate(named, UriKind.Absolute, out var found) && found.Scheme == Uri.UriSchemeHttps ? found : null;
    }
}
