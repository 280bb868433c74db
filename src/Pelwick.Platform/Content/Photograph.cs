using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>A phone stores what it has taken upright as a lying picture, with a note how to turn it.</summary>
internal static class Photograph
{
    public static SKSizeI Upright(SKSizeI size, SKEncodedOrigin origin)
        => origin >= SKEncodedOrigin.LeftTop ? new(size.Height, size.Width) : size;

    /// <summary>Lets go of the lying image.</summary>
    public static SKImage Upright(SKImage lying, SKEncodedOrigin origin)
    {
        if (origin == SKEncodedOrigin.TopLeft)
            return lying;
        using var _ = lying;
        var size = Upright(lying.Info.Size, origin);
        using var pixels = new SKBitmap(lying.Info.WithSize(size));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        // An origin is called after the sides at which the first row and the first column belong.
        var sides = origin.ToString();
        if (sides.Contains("Right"))
            canvas.Scale(-1, 1, size.Width / 2f, 0);
        if (sides.Contains("Bottom"))
            canvas.Scale(1, -1, 0, size.Height / 2f);
        if (origin >= SKEncodedOrigin.LeftTop)
            canvas.Concat(new SKMatrix(0, 1, 0, 1, 0, 0, 0, 0, 1));
        canvas.DrawImage(lying, 0, 0, SKSamplingOptions.Default);
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }
}
