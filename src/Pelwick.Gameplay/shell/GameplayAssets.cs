namespace Pelwick.Gameplay;

/// <summary>The one way to load an asset by its address.</summary>
public static class GameplayAssets
{
    /// <summary>The picture, template, sound or text, or none; a general's art under any of its names.</summary>
    public static T? Load<T>(string? address) where T : class
        => string.IsNullOrEmpty(address) ? null : Assets.Load<T>(ContentProfile.ResolveArt(address));
}
