using System.Reflection;

namespace Pelwick.Platform;

/// <summary>Where scenes, templates, art, sound and data lie, and which file an address means.</summary>
public static class ContentFolder
{
    private static readonly Lazy<Dictionary<string, string>> Aliases = new(() => Table("aliases.txt"));

    public static string Root { get; } = typeof(ContentFolder).Assembly
        .GetCustomAttributes<AssemblyMetadataAttribute>().First(entry => entry.Key == "ContentFolder").Value!;

    /// <summary>Comes before the content folder where a test has files of its own, such as a broken scene.</summary>
    internal static string? TestFolder { get; set; }

    /// <summary>The images made from vector art; may be deleted at any time.</summary>
    internal static string Painted { get; } = Path.Combine(Root, ".painted");

    public static IEnumerable<string> Files(string pattern)
        => Directory.EnumerateFiles(Root, pattern, SearchOption.AllDirectories);

    /// <summary>The file at an address, or none. Other names for files stand in aliases.txt; there a star at the end
    /// of both sides stands for the rest of the name.</summary>
    internal static string? Find(string address, params ReadOnlySpan<string> endings)
    {
        if (AtAddress(address, endings) is { } file)
            return file;
        if (Aliases.Value.TryGetValue(address, out var other))
            return AtAddress(other, endings);
        for (var end = address.Length; end > 0; end--)
        {
            if (Aliases.Value.TryGetValue(address[..end] + "*", out other))
                return AtAddress(other.TrimEnd('*') + address[end..], endings);
        }
        return null;
    }

    /// <summary>A file of lines that give each word its meaning.</summary>
    internal static Dictionary<string, string> Table(string file)
        => File.ReadLines(Path.Combine(Root, file))
            .Where(line => line.Length > 0 && !line.StartsWith("# "))
            .Select(line => line.Split(' ', 2, StringSplitOptions.TrimEntries))
            .ToDictionary(parts => parts[0], parts => parts[1]);

    private static string? AtAddress(string address, ReadOnlySpan<string> endings)
    {
        foreach (var ending in endings)
        {
            if (TestFolder is not null && Path.Combine(TestFolder, address + ending) is var own && File.Exists(own))
                return own;
            var file = Path.Combine(Root, address + ending);
            if (File.Exists(file))
                return file;
        }
        return null;
    }
}
