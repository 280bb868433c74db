namespace Pelwick.Gameplay;

/// <summary>The one way for the game to load an asset by its address.</summary>
public static class GameplayAssets
{
    /// <summary>The asset, in the form in which it was released, or none. Callers share it.</summary>
    public static T? Load<T>(string? address) where T : class
        => string.IsNullOrEmpty(address) ? null : HotAssets.Load<T>(ContentProfile.ResolveArt(address));

    /// <summary>Makes a template that the game cannot do without, and gives the component that it was made for.</summary>
    public static T Create<T>(string address, Node? parent = null) where T : class
        => (Load<Template>(address) ?? throw new InvalidOperationException($"Missing authored {Path.GetFileName(address)} prefab.")).Create<T>(parent);
}
