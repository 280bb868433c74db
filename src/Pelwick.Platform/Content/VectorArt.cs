using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace Pelwick.Platform;

/// <summary>
/// Paints the vector files of the content folder to images, once: for a window of the design size, of twice that and of
/// half, and, where the file has the tint, for the tint alone. The build paints everything; a file changed since is
/// painted when it is next loaded.
/// </summary>
public static class VectorArt
{
    /// <summary>Stands in vector files for a colour that the game chooses.</summary>
    private const string Tint = "#62BC7D";

    /// <summary>On the outermost element: what lies outside the picture's size, such as a soft shadow, belongs to it.</summary>
    private const string Overflow = "overflow=\"visible\"";

    /// <summary>Beside it: how far such a picture reaches out, in design pixels.</summary>
    private const string Reach = "data-reach=\"";

    private const int UsualReach = 20;

    private const float Half = 0.5f;

    /// <summary>From 1, for players who wait for the pictures of an update, to 9, for publishing the whole game.</summary>
    public static int Compression { get; set; } = 1;

    private static readonly bool isInstalled = new DirectoryInfo(ContentFolder.Root).LinkTarget is null;

    /// <summary>Paints what is new or changed in a folder of content; gives the number of files.</summary>
    /// <param name="painted">Hears of each of them, on any thread.</param>
    public static int PaintAll(string place, Action<string>? painted = null)
    {
        var stale = Directory.EnumerateFiles(place, "*.svg", SearchOption.AllDirectories).Where(file => IsStale(place, file)).ToArray();
        // The longest first, so that no single one is left at the end.
        Parallel.ForEach(stale.OrderByDescending(file => new FileInfo(file).Length), file =>
        {
            Paint(place, file);
            painted?.Invoke(file);
        });
        return stale.Length;
    }

    internal static Picture Load(string file, Insets parts)
    {
        var place = ContentFolder.PlaceOf(file);
        if (IsStale(place, file))
            Paint(place, file);
        using var codec = SKCodec.Create(Painted(place, file, 1)) ?? Repair(place, file);
        var head = File.ReadLines(file).First();
        var bleed = ReachOf(head, file);
        var (width, height) = (codec.Info.Width - 2 * bleed, codec.Info.Height - 2 * bleed);
        return new(width, height, density => ReadPainted(place, file, density))
        {
            Parts = parts,
            Bleed = bleed,
            Smallest = Half,
            Lines = head.Contains(LineArt.Mark) ? new(File.ReadAllText(file)) : null,
            Light = File.Exists(Painted(place, file, 1, "-tint")) ? new(width, height, density => ReadPainted(place, file, density, "-tint")) : null,
        };
    }

    private static int ReachOf(string head, string name)
    {
        if (!head.Contains(Overflow))
            return 0;
        var place = head.IndexOf(Reach);
        if (place < 0)
            return UsualReach;
        var reach = head[(place + Reach.Length)..].Split('"')[0];
        return int.TryParse(reach, out var pixels) ? pixels : throw new ContentException($"{name}: {reach} is not a whole number");
    }

    internal static SKImage Read(string file)
        => TryRead(file) ?? throw new ContentException($"{file}: not a picture");

    private static SKImage ReadPainted(string place, string file, float density, string what = "")
    {
        if (TryRead(Painted(place, file, density, what)) is { } image)
            return image;
        Paint(place, file);
        return Read(Painted(place, file, density, what));
    }

    private static SKCodec Repair(string place, string file)
    {
        Paint(place, file);
        return SKCodec.Create(Painted(place, file, 1));
    }

    private static SKImage? TryRead(string file)
    {
        // Decoding through a codec here and now; an image made from encoded data would decode while it is drawn.
        using var codec = SKCodec.Create(file);
        if (codec is null)
            return null;
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var pixels = new SKBitmap(info);
        if (codec.GetPixels(info, pixels.GetPixels()) != SKCodecResult.Success)
            return null;
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    // Written last, the plain image vouches for the others. An installation is complete, and copying it may have changed
    // the times of its files.
    private static bool IsStale(string place, string file)
        => isInstalled && place == ContentFolder.Root
            ? !File.Exists(Painted(place, file, 1))
            : File.GetLastWriteTimeUtc(Painted(place, file, 1)) < File.GetLastWriteTimeUtc(file);

    private static string Painted(string place, string file, float density, string what = "")
        => Path.ChangeExtension(Path.Combine(place, ContentFolder.PaintedName, Path.GetRelativePath(place, file)), null) + what
            + density switch { 2 => "@2x.png", 1 => ".png", _ => "@half.png" };

    private static void Paint(string place, string file)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Painted(place, file, 1))!);
        var source = File.ReadAllText(file);
        var name = Path.GetRelativePath(place, file);
        var tinted = source.Contains(Tint, StringComparison.OrdinalIgnoreCase);
        using var art = Parse(tinted ? source.Replace(Tint, "#000000", StringComparison.OrdinalIgnoreCase) : source, name);
        using var white = tinted ? Parse(source.Replace(Tint, "#FFFFFF", StringComparison.OrdinalIgnoreCase), name) : null;
        var bleed = ReachOf(source[..source.IndexOf('>')], name);
        for (var density = 2; density >= 1; density--)
        {
            using var image = Draw(art.Picture!, density, bleed);
            if (white is not null)
            {
                using var light = Draw(white.Picture!, density, bleed);
                Subtract(light, image);
                Write(light.PeekPixels(), Painted(place, file, density, "-tint"));
            }
            else
            {
                // The file may have had the tint before.
                File.Delete(Painted(place, file, density, "-tint"));
            }
            if (density == 1)
            {
                using var whole = SKImage.FromBitmap(image);
                using var half = Picture.Halve(whole);
                Write(half.PeekPixels(), Painted(place, file, Half));
            }
            Write(image.PeekPixels(), Painted(place, file, density));
        }
    }

    private static SKSvg Parse(string source, string name)
    {
        var art = new SKSvg();
        using var stream = new MemoryStream(Encoding.UTF8.GetBytes(source));
        try
        {
            return art.Load(stream) is null ? throw new ContentException($"{name}: not a picture") : art;
        }
        catch (Exception error) when (error is not ContentException)
        {
            // The library lets out whatever it stumbles over.
            throw new ContentException($"{name}: not a picture. {error.Message}");
        }
    }

    private static SKBitmap Draw(SKPicture art, int density, int bleed)
    {
        var size = SKRect.Inflate(art.CullRect, bleed, bleed);
        var image = new SKBitmap(new SKImageInfo(
            (int)MathF.Ceiling(size.Width * density), (int)MathF.Ceiling(size.Height * density),
            SKColorType.Bgra8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(image);
        canvas.Clear();
        canvas.Scale(density);
        canvas.Translate(bleed, bleed);
        canvas.DrawPicture(art);
        return image;
    }

    /// <summary>What white adds to black: painting is linear in the tint, so any colour lies on that line.</summary>
    private static void Subtract(SKBitmap white, SKBitmap black)
    {
        var light = white.GetPixelSpan();
        var dark = black.GetPixelSpan();
        for (var i = 0; i < light.Length; i++)
            light[i] = i % 4 == 3 ? (byte)255 : (byte)Math.Max(0, light[i] - dark[i]);
    }

    private static void Write(SKPixmap pixels, string file)
    {
        using var _ = pixels;
        // Without a filter, drawings like these are both smallest and quickest to read.
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.None, Compression))!;
        var unfinished = $"{file}.{Guid.NewGuid():N}";
        File.WriteAllBytes(unfinished, data.ToArray());
        File.Move(unfinished, file, overwrite: true);
    }
}
