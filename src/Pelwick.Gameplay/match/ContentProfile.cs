namespace Pelwick.Gameplay;

/// <summary>The release names: every shown name and skill text passes through here, and every address of art.</summary>
public static class ContentProfile
{
    public static string DisplayName(GeneralId id, string memeName) => memeName;

    public static string Scrub(string text) => text;

    public static string ResolveArt(string address) => address;
}
