using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Draws pictures with the image that suits the size they have on the screen.</summary>
internal static class PictureBrush
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    /// <summary>Borders that would fill an area take this share of it: where they met, there would be a seam.</summary>
    private const float MostBorder = 0.8f;

    /// <summary>What is drawn here only asks for its images.</summary>
    private static readonly SKNoDrawCanvas Rehearsal = new(1, 1);

    private static readonly HashSet<(Picture Picture, float Scale)> Missing = [];

    /// <summary>Finds out which image the graphic will need.</summary>
    public static void Rehearse(Graphic graphic, SKRect area, in SKMatrix matrix, float alpha)
    {
        Rehearsal.SetMatrix(matrix);
        try
        {
            graphic.Paint(Rehearsal, area, graphic.ShownColor(alpha));
        }
        catch (Exception)
        {
            // It fails again when it is drawn, and is left out there.
            Rehearsal.RestoreToCount(1);
        }
    }

    /// <summary>Reads the images that rehearsals have asked for in vain, on all cores. Until then the screen stays as it is.</summary>
    public static void ReadMissing()
    {
        if (Missing.Count == 0)
            return;
        Parallel.ForEach(Missing, image => image.Picture.Image(image.Scale));
        Missing.Clear();
    }

    public static void Whole(SKCanvas canvas, Picture picture, SKRect area, Color color, bool flat)
    {
        if (picture.Lines is { } lines)
        {
            canvas.Translate(area.Left, area.Top);
            canvas.Scale(area.Width / picture.Width, area.Height / picture.Height);
            lines.Draw(canvas, color);
            return;
        }
        if (ImageFor(canvas, picture, ScaleOf(canvas.TotalMatrix) * area.Width / picture.Width, flat, ref color) is not { } image)
            return;
        Draw(canvas, image, new(0, 0, image.Width, image.Height), Reach(picture, area), color, flat);
    }

    /// <param name="part">The cut-out, from 0 to 1 and from the top left.</param>
    public static void Part(SKCanvas canvas, Picture picture, SKRect part, SKRect area, Color color)
    {
        if (ImageFor(canvas, picture, ScaleOf(canvas.TotalMatrix) * area.Width / (picture.Width * part.Width), false, ref color) is not { } image)
            return;
        var density = Density(image, picture);
        var (width, height, bleed) = (picture.Width * density, picture.Height * density, picture.Bleed * density);
        var source = new SKRect(part.Left * width, part.Top * height, part.Right * width, part.Bottom * height);
        source.Offset(bleed, bleed);
        Draw(canvas, image, source, area, color, false);
    }

    /// <summary>In nine parts, whose borders keep their size, times <paramref name="borders"/>.</summary>
    public static void Sliced(SKCanvas canvas, Picture picture, SKRect area, float borders, Color color, bool flat)
    {
        var (parts, bleed) = (picture.Parts, picture.Bleed);
        var room = Math.Min(area.Width / (parts.Left + parts.Right), area.Height / (parts.Top + parts.Bottom));
        if (room > 0 && borders >= room)
            borders = room * MostBorder;
        var matrix = canvas.TotalMatrix;
        if (ImageFor(canvas, picture, ScaleOf(matrix) * borders, flat, ref color) is not { } image)
            return;
        var density = Density(image, picture);
        var middle = new SKRectI(
            (int)((parts.Left + bleed) * density), (int)((parts.Top + bleed) * density),
            image.Width - (int)((parts.Right + bleed) * density), image.Height - (int)((parts.Bottom + bleed) * density));
        // The borders are as wide as the image has pixels, so they are drawn in the image's own units.
        var fineness = density / borders;
        canvas.Scale(1 / fineness);
        var fine = new SKRect(area.Left * fineness, area.Top * fineness, area.Right * fineness, area.Bottom * fineness);
        fine.Inflate(bleed * density, bleed * density);
        canvas.DrawImageNinePatch(image, middle, fine, SKFilterMode.Linear, Brush.Over(color, IsTurned(matrix), flat));
        canvas.Scale(fineness);
    }

    /// <summary>What the picture covers when it is drawn into an area.</summary>
    public static SKRect Reach(Picture picture, SKRect area)
        => SKRect.Inflate(area, picture.Bleed * area.Width / picture.Width, picture.Bleed * area.Height / picture.Height);

    private static void Draw(SKCanvas canvas, SKImage image, SKRect source, SKRect area, Color color, bool flat)
    {
        var paint = Brush.Over(color, IsTurned(canvas.TotalMatrix), flat);
        // Without a cut-out Skia takes a shorter way.
        if (source.Width == image.Width && source.Height == image.Height)
            canvas.DrawImage(image, area, Smooth, paint);
        else
            canvas.DrawImage(image, source, area, Smooth, paint);
    }

    private static float Density(SKImage image, Picture picture) => image.Width / (picture.Width + 2 * picture.Bleed);

    /// <summary>A tinted picture takes the colour into some of its parts; any other one is multiplied by it.</summary>
    private static SKImage? ImageFor(SKCanvas canvas, Picture picture, float scale, bool flat, ref Color color)
    {
        if (!flat && picture.HasTint)
        {
            picture = picture.In(color);
            color = Color.White.Alpha(color.A);
        }
        if (canvas != Rehearsal)
            return picture.Image(scale);
        if (!picture.Has(scale))
            Missing.Add((picture, scale));
        return null;
    }

    private static float ScaleOf(in SKMatrix matrix)
        => MathF.Sqrt(MathF.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));

    private static bool IsTurned(in SKMatrix matrix) => matrix.SkewX != 0 || matrix.SkewY != 0;
}
