namespace Pelwick.Gameplay;

/// <summary>Short texts that seats show in every frame; each is put together once.</summary>
internal static class SeatTexts
{
    private static readonly Dictionary<(string, string), string> Joined = [];

    public static string Join(string first, string second)
        => Joined.TryGetValue((first, second), out var known) ? known : Joined[(first, second)] = first + second;

    /// <summary>Small numbers are kept by the runtime.</summary>
    public static string Join(string first, int number) => Join(first, number.ToString());
}
