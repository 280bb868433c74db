using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Widths at the left, top, right and bottom of a rectangle.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public bool IsNone => this == default;
}

/// <summary>
/// A picture as a page sees it: its size in design pixels and, when it stretches in nine parts, the borders that keep
/// theirs. Behind it lie images for a window of the design size, of twice that and of half; each is read when first drawn,
/// and again when <see cref="PictureMemory"/> has let go of it.
/// </summary>
public sealed class Picture
{
    private readonly Func<float, SKImage> read;
    private readonly bool isGiven;

    private bool isBroken;

    // For 2 pixels to each design pixel, for 1, and then always half as many.
    private readonly SKImage?[] images = new SKImage?[5];
    private readonly Lock reading = new();
    private Dictionary<Color, Picture>? tinted;

    /// <param name="read">Gets the image's pixels for each design pixel; may be called on any thread.</param>
    public Picture(float width, float height, Func<float, SKImage> read)
    {
        Width = width;
        Height = height;
        this.read = read;
    }

    /// <summary>A picture made at run time, for instance a still of the screen.</summary>
    public Picture(SKImage image)
        : this(image.Width, image.Height, _ => image)
    {
        isGiven = true;
    }

    /// <summary>For a place that must have a picture.</summary>
    internal static Picture Nothing { get; } = new(1, 1, density => Blank(density, density));

    public float Width { get; }

    public float Height { get; }

    /// <summary>Borders that keep their size when the picture stretches; none for most pictures.</summary>
    public Insets Parts { get; init; }

    /// <summary>How far its images reach out on every side, with a shadow for instance, in design pixels.</summary>
    public float Bleed { get; init; }

    /// <summary>Some pictures have parts in a colour that the game chooses, such as a faction's. Draw them
    /// <see cref="In"/> the widget's colour, where other pictures are multiplied by it.</summary>
    public bool HasTint => Light is not null;

    /// <summary>The pixels for each design pixel of its smallest image. Where a smaller one is needed, that is halved.</summary>
    internal float Smallest { get; init; } = 1;

    /// <summary>Has no image for twice the design size.</summary>
    internal bool IsCoarse { get; init; }

    /// <summary>Drawn in place of the images.</summary>
    internal LineArt? Lines { get; init; }

    /// <summary>What the chosen colour adds to the image, for full white.</summary>
    internal Picture? Light { get; init; }

    /// <summary>The frame in which it was last drawn.</summary>
    internal int LastDrawn { get; private set; }

    /// <summary>The image to draw when one design pixel is <paramref name="scale"/> pixels of the screen wide.</summary>
    public SKImage Image(float scale)
    {
        lock (reading)
        {
            LastDrawn = Clock.FrameCount;
            var level = LevelFor(scale);
            return images[level] ??= Hold(Read(level));
        }
    }

    /// <summary>Whether that image is there already. Does not wait for a thread that is reading it.</summary>
    internal bool Has(float scale) => images[LevelFor(scale)] is not null;

    /// <summary>Reads that image in the background, so that the first frame with it is not late.</summary>
    public Task Prepare(float scale) => Task.Run(() => Image(scale));

    /// <summary>The picture with its tinted parts in that colour; kept, since the game uses few colours.</summary>
    public Picture In(Color tint)
    {
        if (Light is null)
            return this;
        tint = tint.Alpha(1);
        if ((tinted ??= []).TryGetValue(tint, out var known))
            return known;
        if (tinted.Count >= 32)
            tinted.Clear();
        return tinted[tint] = Paint(tint);
    }

    /// <summary>It is on the screen in that colour, though this frame has not drawn it.</summary>
    internal void Touch(Color tint)
    {
        LastDrawn = Clock.FrameCount;
        if (tinted is not null && tinted.TryGetValue(tint.Alpha(1), out var shown))
            shown.LastDrawn = LastDrawn;
    }

    /// <summary>Lets go of the images and tells how many bytes they took.</summary>
    internal long Drop()
    {
        lock (reading)
        {
            var bytes = 0L;
            foreach (var image in images)
            {
                bytes += image?.Info.BytesSize64 ?? 0;
                image?.Dispose();
            }
            Array.Clear(images);
            return bytes;
        }
    }

    private int LevelFor(float scale)
    {
        // A little enlargement is not worth four times the pixels.
        var level = scale > 1.1f && !IsCoarse ? 0 : 1;
        // Drawn at less than half its size, an image would lose its fine lines.
        for (; scale < 0.55f && level < images.Length - 1; scale *= 2)
            level++;
        return level;
    }

    private SKImage Make(int level)
    {
        var density = DensityOf(level);
        if (density >= Smallest)
            return read(density);
        if (images[level - 1] is { } known)
            return Halve(known);
        // The larger image is not kept: of a list of small portraits it would fill the memory.
        var larger = Make(level - 1);
        var half = Halve(larger);
        if (!isGiven)
            larger.Dispose();
        return half;
    }

    private static float DensityOf(int level) => 2f / (1 << level);

    /// <summary>A page with a gap is better than none.</summary>
    private SKImage Read(int level)
    {
        try
        {
            return Make(level);
        }
        catch (Exception error)
        {
            // It is asked for again in other sizes.
            if (!isBroken)
                Log.Exception(error);
            isBroken = true;
            return Blank((Width + 2 * Bleed) * DensityOf(level), (Height + 2 * Bleed) * DensityOf(level));
        }
    }

    private static SKImage Blank(float width, float height)
    {
        // What was too large for the memory is so without its pixels, too.
        using var nothing = SKSurface.Create(new SKImageInfo((int)MathF.Ceiling(width), (int)MathF.Ceiling(height)))
            ?? SKSurface.Create(new SKImageInfo(1, 1));
        return nothing.Snapshot();
    }

    private SKImage Hold(SKImage image)
    {
        if (!isGiven)
            PictureMemory.Add(this, image.Info.BytesSize64);
        return image;
    }

    /// <summary>The picture multiplied by a colour once and for all; for large ones that move, since colouring them anew in
    /// every frame takes several times as long as drawing them. It has no more pixels than a window of the design size
    /// needs.</summary>
    public Picture Times(Color color)
    {
        return new(Width, Height, _ => Colored()) { Bleed = Bleed, IsCoarse = true };

        SKImage Colored()
        {
            // Nobody may let go of the image meanwhile.
            lock (reading)
                return Multiply(Image(1), color);
        }
    }

    // On its own, since a method with a closure allocates on every call.
    private Picture Paint(Color tint)
    {
        return new(Width, Height, Painted) { Parts = Parts, Bleed = Bleed };

        SKImage Painted(float density)
        {
            // Nobody may let go of the images meanwhile.
            lock (reading)
            {
                lock (Light!.reading)
                    return Add(Image(density), Light.Image(density), tint);
            }
        }
    }

    internal static SKImage Halve(SKImage image)
    {
        var size = new SKImageInfo((image.Width + 1) / 2, (image.Height + 1) / 2, SKColorType.Bgra8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(size);
        surface.Canvas.DrawImage(image, size.Rect, new SKSamplingOptions(SKFilterMode.Linear), null);
        return surface.Snapshot();
    }

    private static SKImage Multiply(SKImage image, Color color)
    {
        using var surface = SKSurface.Create(new SKImageInfo(image.Width, image.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        using var filter = SKColorFilter.CreateBlendMode(Brush.Kept(color), SKBlendMode.Modulate);
        using var paint = new SKPaint { ColorFilter = filter };
        surface.Canvas.DrawImage(image, 0, 0, SKSamplingOptions.Default, paint);
        return surface.Snapshot();
    }

    // The first large picture is no time to find out that this loop is hot.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static SKImage Add(SKImage image, SKImage light, Color tint)
    {
        using var from = image.PeekPixels();
        using var added = light.PeekPixels();
        using var painted = new SKBitmap(from.Info);
        var pixels = painted.GetPixelSpan();
        from.GetPixelSpan<byte>().CopyTo(pixels);
        var lights = added.GetPixelSpan<byte>();
        var blue = (int)(tint.B * 256);
        var green = (int)(tint.G * 256);
        var red = (int)(tint.R * 256);
        for (var i = 0; i < pixels.Length; i += 4)
        {
            // A colour that brightens may ask for more than white.
            pixels[i] = (byte)Math.Min(pixels[i] + (lights[i] * blue >> 8), 255);
            pixels[i + 1] = (byte)Math.Min(pixels[i + 1] + (lights[i + 1] * green >> 8), 255);
            pixels[i + 2] = (byte)Math.Min(pixels[i + 2] + (lights[i + 2] * red >> 8), 255);
        }
        painted.SetImmutable();
        return SKImage.FromBitmap(painted);
    }
}
