namespace Pelwick.Launcher;

/// <summary>What only a phone's own system can do. On a computer nobody answers, and whoever asks gets an error.</summary>
public static class PhoneBridge
{
    /// <summary>The folder from which the system installs updates.</summary>
    public static Func<string> UpdateFolder { get; set; } = Missing<string>;

    public static Action InstallUpdate { get; set; } = () => Missing<int>();

    public static Action OpenPrivacyCenter { get; set; } = () => Missing<int>();

    private static T Missing<T>() => throw new PlatformNotSupportedException("There is no phone around the game.");
}
