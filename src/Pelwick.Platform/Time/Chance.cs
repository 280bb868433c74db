namespace Pelwick.Platform;

/// <summary>The one source of chance. Tests seed it to play the same game again.</summary>
public static class Chance
{
    private static Random random = new();

    /// <summary>From 0 to below 1.</summary>
    public static float Value => random.NextSingle();

    public static void Seed(int seed) => random = new(seed);

    /// <summary>From <paramref name="min"/> to below <paramref name="max"/>.</summary>
    public static int Range(int min, int max) => max > min ? random.Next(min, max) : min;

    public static float Range(float min, float max) => min + (max - min) * random.NextSingle();

    public static T Pick<T>(IReadOnlyList<T> items) => items[Range(0, items.Count)];

    /// <summary>Picks one and takes it out of the list.</summary>
    public static T Take<T>(List<T> items)
    {
        var at = Range(0, items.Count);
        var item = items[at];
        items.RemoveAt(at);
        return item;
    }

    /// <summary>Fisher-Yates, from the last index down.</summary>
    public static void Shuffle<T>(IList<T> items)
    {
        for (var last = items.Count - 1; last > 0; last--)
        {
            var other = Range(0, last + 1);
            (items[last], items[other]) = (items[other], items[last]);
        }
    }
}
