using System.Collections;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Everything that lies in the content folder, loaded by address ("UI/OpeningHand") and kept.</summary>
public static class Assets
{
    private static readonly List<IDictionary> caches = [];

    /// <summary>The asset of that kind (<see cref="Picture"/>, <see cref="Template"/>, <see cref="Sound"/>, or string
    /// for a text), or none; both answers come from memory the second time. A damaged picture or sound counts as none.</summary>
    public static T? Load<T>(string? address) where T : class
    {
        if (string.IsNullOrEmpty(address))
            return null;
        if (Known<T>.ByAddress.TryGetValue(address, out var asset))
            return asset;
        // One file may have several addresses.
        if (ContentFolder.Find(address, Endings(typeof(T))) is { } file && !Known<T>.ByFile.TryGetValue(file, out asset))
            Known<T>.ByFile[file] = asset = (T?)Read(typeof(T), file);
        return Known<T>.ByAddress[address] = asset;
    }

    /// <summary>Files of the content folder that are damaged, or that no address leads to, one line each. What they should
    /// have replaced is then still seen or heard.</summary>
    public static List<string> CheckAll()
        => [.. ContentFolder.Files("*").AsParallel().Select(file => (Name: ContentFolder.NameOf(file), File: file))
            .Where(entry => entry.Name != "README.md" && !entry.Name.StartsWith(ContentFolder.PaintedName, StringComparison.Ordinal))
            .Select(entry => ProblemWith(entry.File) is { } problem ? $"{entry.Name}: {problem}" : null).OfType<string>().Order()];

    /// <summary>Of pictures that differ only in their ending, the one that is shown. Any other file stands for itself.</summary>
    public static string ShownFor(string file)
    {
        var endings = Endings(typeof(Picture));
        return endings.Contains(Path.GetExtension(file)) ? endings.Select(ending => Path.ChangeExtension(file, ending)).First(File.Exists) : file;
    }

    /// <summary>Addresses may lead to other files from now on.</summary>
    internal static void Forget() => caches.ForEach(cache => cache.Clear());

    internal static object? Load(Type type, string address)
        => type == typeof(Picture) ? Load<Picture>(address)
            : type == typeof(Template) ? Load<Template>(address)
            : type == typeof(Sound) ? Load<Sound>(address)
            : throw new ArgumentException($"A file of the content folder cannot name a {type.Name}.");

    /// <summary>Whether the address leads to a file, damaged or not.</summary>
    internal static bool Has(Type type, string address) => ContentFolder.Find(address, Endings(type)) is not null;

    // A painting stands in for the drawing beside it.
    private static string[] Endings(Type type)
        => type == typeof(Picture) ? [".png", ".jpg", ".jpeg", ".webp", ".svg"]
            : type == typeof(Template) ? [".template"]
            : type == typeof(Sound) ? [".ogg"]
            : type == typeof(string) ? [".json", ".txt", ".html", ".ps1"]
            : throw new ArgumentException($"The content folder holds no {type.Name}.");

    private static object? Read(Type type, string file)
        => type == typeof(Picture) ? Intact(ReadPicture, file)
            : type == typeof(Template) ? Template.Read(File.ReadAllText(file), ContentFolder.NameOf(file))
            : type == typeof(Sound) ? Intact(Sound.Read, file)
            : File.ReadAllText(file);

    /// <summary>Whoever asks is in the middle of a match, which can do without.</summary>
    private static T? Intact<T>(Func<string, T> read, string file) where T : class
    {
        try
        {
            return read(file);
        }
        catch (Exception error)
        {
            Log.Error($"{file} is left out. {error.Message}");
            return null;
        }
    }

    private static Picture ReadPicture(string file)
    {
        var name = Path.ChangeExtension(ContentFolder.NameOf(file), null);
        var parts = ContentFolder.Table("nine-parts.txt").TryGetValue(name, out var insets) ? (Insets)Values.Read(insets, typeof(Insets), "nine-parts.txt")! : default;
        if (file.EndsWith(".svg", StringComparison.Ordinal))
            return VectorArt.Load(file, parts);
        using var codec = SKCodec.Create(file) ?? throw new ContentException("It is not a picture.");
        var origin = codec.EncodedOrigin;
        var size = Photograph.Upright(codec.Info.Size, origin);
        return new(size.Width, size.Height, _ => Photograph.Upright(VectorArt.Read(file), origin)) { Parts = parts, IsCoarse = true };
    }

    private static string? ProblemWith(string file)
    {
        var ending = Path.GetExtension(file);
        if (ending == ".scene")
            return null;
        var type = new[] { typeof(Picture), typeof(Sound), typeof(Template), typeof(string) }.FirstOrDefault(type => Endings(type).Contains(ending));
        if (type is null)
            return $"is never read; pictures end in {string.Join(", ", Endings(typeof(Picture)))}, sounds in {string.Join(", ", Endings(typeof(Sound)))}";
        try
        {
            if (type == typeof(Sound))
                Sound.Read(file).Check();
            if (type != typeof(Picture) || ending == ".svg")
                return null;
            VectorArt.Read(file).Dispose();
            var used = ShownFor(file);
            return used == file ? null : $"is never read, since {Path.GetFileName(used)} comes first";
        }
        catch (Exception error)
        {
            return $"is damaged. {error.Message}";
        }
    }

    private static class Known<T>
    {
        public static readonly Dictionary<string, T?> ByAddress = New();
        public static readonly Dictionary<string, T?> ByFile = New();

        private static Dictionary<string, T?> New()
        {
            var cache = new Dictionary<string, T?>();
            caches.Add(cache);
            return cache;
        }
    }
}
