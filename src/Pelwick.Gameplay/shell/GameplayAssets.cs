namespace Pelwick.Gameplay;

/// <summary>The one way to load an asset by its address.</summary>
public static class GameplayAssets
{
    public static T? Load<T>(string? address) where T : class => null;
}
