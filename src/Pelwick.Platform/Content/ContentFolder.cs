namespace Pelwick.Platform;

/// <summary>Where scenes, templates, art, sound and data lie, and which file an address means.</summary>
public static class ContentFolder
{
    /// <summary>In every place, the folder with the images made from its vector art; may be deleted at any time.</summary>
    public const string PaintedName = ".painted";

    private static readonly Dictionary<string, Dictionary<string, string>> tables = [];

    /// <summary>What came with the program, beside its libraries. While the game is being made this is a link to the source.</summary>
    public static string Root { get; } = Path.Combine(AppContext.BaseDirectory, "content");

    private static string[] places = [Root];

    /// <summary>The folders in which an address is looked up, in this order. Assets that are in use stay as they are.</summary>
    public static IReadOnlyList<string> Places
    {
        get => places;
        set
        {
            places = [.. value];
            tables.Clear();
            Assets.Forget();
        }
    }

    /// <summary>Those in the first of the places.</summary>
    public static IEnumerable<string> Files(string pattern)
        => Directory.EnumerateFiles(places[0], pattern, SearchOption.AllDirectories);

    /// <summary>The file at an address, or none. Other names for files stand in aliases.txt; there a star at the end
    /// of both sides stands for the rest of the name.</summary>
    internal static string? Find(string address, params ReadOnlySpan<string> endings)
    {
        if (AtAddress(address, endings) is { } file)
            return file;
        var aliases = Table("aliases.txt");
        if (aliases.TryGetValue(address, out var other))
            return AtAddress(other, endings);
        for (var end = address.Length; end > 0; end--)
        {
            if (aliases.TryGetValue(address[..end] + "*", out other))
                return AtAddress(other.TrimEnd('*') + address[end..], endings);
        }
        return null;
    }

    /// <summary>The lines of all files of that name, which give words their meaning.</summary>
    internal static Dictionary<string, string> Table(string file)
        => tables.TryGetValue(file, out var table) ? table : ReadTable(file, Log.Error);

    /// <param name="report">Hears of words without a meaning, which are left out.</param>
    internal static Dictionary<string, string> ReadTable(string file, Action<string> report)
    {
        var table = tables[file] = [];
        foreach (var path in places.Select(place => Path.Combine(place, file)).Where(File.Exists))
        {
            foreach (var (index, line) in File.ReadLines(path).Index().Where(line => line.Item.Length > 0 && !line.Item.StartsWith("# ")))
            {
                if (line.Split(' ', 2, StringSplitOptions.TrimEntries) is [var word, { Length: > 0 } meaning])
                    table.TryAdd(word, meaning);
                else
                    report($"{file}:{index + 1}: {line} has no meaning");
            }
        }
        return table;
    }

    /// <summary>What a file is called in its folder of content, with its ending.</summary>
    internal static string NameOf(string file) => Path.GetRelativePath(PlaceOf(file), file).Replace('\\', '/');

    internal static string PlaceOf(string file)
        => places.FirstOrDefault(place => file.StartsWith(place, StringComparison.Ordinal)) ?? Root;

    private static string? AtAddress(string address, ReadOnlySpan<string> endings)
    {
        foreach (var place in places)
        {
            foreach (var ending in endings)
            {
                var file = Path.Combine(place, address + ending);
                if (File.Exists(file))
                    return file;
            }
        }
        return null;
    }
}
