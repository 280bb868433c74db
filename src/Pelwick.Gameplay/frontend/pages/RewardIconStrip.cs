namespace Pelwick.Gameplay;

/// <summary>A row of things gained or paid.</summary>
public static partial class RewardIconStrip
{
    /// <summary>One thing: an icon by name below "UI/Progression/", by address or ready made, and a signed amount.</summary>
    public sealed record Item(string? Art, string Name, int Amount, Picture? Icon = null);
}
