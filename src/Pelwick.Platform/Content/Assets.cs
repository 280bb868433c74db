namespace Pelwick.Platform;

/// <summary>Everything that lies in the content folder, loaded by address ("UI/OpeningHand") and kept.</summary>
public static class Assets
{
    private static readonly Lazy<Dictionary<string, string>> NineParts = new(() => ContentFolder.Table("nine-parts.txt"));

    /// <summary>The asset of that kind (<see cref="Picture"/>, <see cref="Template"/>, <see cref="Sound"/>, or string
    /// for a text), or none; both answers come from memory the second time.</summary>
    public static T? Load<T>(string? address) where T : class
    {
        if (string.IsNullOrEmpty(address))
            return null;
        if (!Known<T>.Assets.TryGetValue(address, out var asset))
        {
            asset = (T?)Read(typeof(T), address);
            Known<T>.Assets[address] = asset;
        }
        return asset;
    }

    internal static object? Load(Type type, string address)
        => type == typeof(Picture) ? Load<Picture>(address)
            : type == typeof(Template) ? Load<Template>(address)
            : type == typeof(Sound) ? Load<Sound>(address)
            : Read(type, address);

    private static object? Read(Type type, string address)
    {
        if (type == typeof(Picture))
            return ReadPicture(address);
        if (type == typeof(Template))
            return ContentFolder.Find(address, ".template") is { } template
                ? Template.Read(File.ReadAllText(template), Path.GetRelativePath(ContentFolder.Root, template))
                : null;
        if (type == typeof(Sound))
            return ContentFolder.Find(address, ".ogg", ".wav") is { } sound ? Sound.Read(sound) : null;
        if (type == typeof(string))
            return ContentFolder.Find(address, ".json", ".txt", ".html") is { } text ? File.ReadAllText(text) : null;
        throw new ArgumentException($"The content folder holds no {type.Name}.");
    }

    private static Picture? ReadPicture(string address)
    {
        if (ContentFolder.Find(address, ".svg", ".png", ".jpg") is not { } file)
            return null;
        var name = Path.ChangeExtension(Path.GetRelativePath(ContentFolder.Root, file), null).Replace('\\', '/');
        var parts = NineParts.Value.TryGetValue(name, out var insets) ? (Insets)Values.Read(insets, typeof(Insets), "nine-parts.txt")! : default;
        if (file.EndsWith(".svg"))
            return VectorArt.Load(file, parts);
        var image = new Lazy<SkiaSharp.SKImage>(() => VectorArt.Read(file));
        return new(image.Value.Width, image.Value.Height, _ => image.Value) { Parts = parts };
    }

    private static class Known<T>
    {
        public static readonly Dictionary<string, T?> Assets = [];
    }
}
