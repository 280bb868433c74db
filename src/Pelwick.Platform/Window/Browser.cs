namespace Pelwick.Platform;

/// <summary>The player's own browser, which the window knows how to open.</summary>
public static class Browser
{
    internal static Action<string>? Show { get; set; }

    public static void Open(string address) => Show?.Invoke(address);
}
