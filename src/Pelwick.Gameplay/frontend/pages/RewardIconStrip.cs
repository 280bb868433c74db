namespace Pelwick.Gameplay;

/// <summary>A row of things gained or paid.</summary>
public static partial class RewardIconStrip
{
    /// <summary>One thing: an icon by name below "UI/Progression/", by address or ready made, and a signed amount.</summary>
    public sealed record Item(string? Art, string Name, int Amount, Picture? Icon = null);

    /// <summary>A number on its way to the last one, whose sign it has all the time.</summary>
    public static string SignedAmount(int amount, int finalAmount) => finalAmount >= 0 ? $"+{amount}" : $"-{Math.Abs(amount)}";
}
