namespace Pelwick.Launcher;

/// <summary>Which build of the game this is.</summary>
public static class ReleaseBuildInfo
{
    public const string Version = "0.1.5";
    public const int Build = 22;

    /// <summary>What published builds are compared with.</summary>
    public static string UpdateVersion => $"{Version}.{Build}";
}
