using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>A phone stores what it has taken upright as a lying picture, with a note how to turn it.</summary>
internal static class Photograph
{
    /// <summary>In bytes: the longest note, and the text that some programs write behind it.</summary>
    private const int EndOfPng = 80_000;

    public static SKEncodedOrigin OriginOf(string file, SKCodec codec)
        => codec.EncodedFormat == SKEncodedImageFormat.Png ? OriginOfPng(file) : codec.EncodedOrigin;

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

    /// <summary>The library does not look for the note there. It lies before the picture or behind it.</summary>
    private static SKEncodedOrigin OriginOfPng(string file)
    {
        using var png = File.OpenHandle(file);
        var end = new byte[EndOfPng];
        foreach (var start in new[] { 0, Math.Max(0, RandomAccess.GetLength(png) - end.Length) })
        {
            ReadOnlySpan<byte> read = end.AsSpan(0, RandomAccess.Read(png, end, start));
            if (read.IndexOf("eXIf"u8) is >= 0 and var note)
                return OriginIn(read[(note + 4)..]);
        }
        return SKEncodedOrigin.TopLeft;
    }

    private static SKEncodedOrigin OriginIn(ReadOnlySpan<byte> note)
    {
        // So begins the line that tells it, up to the value, in either order of bytes.
        ReadOnlySpan<byte> line = note.StartsWith("II"u8) ? [0x12, 1, 3, 0, 1, 0, 0, 0] : [1, 0x12, 0, 3, 0, 0, 0, 1, 0];
        var value = note.IndexOf(line) + line.Length;
        var origin = value >= line.Length && value < note.Length ? (SKEncodedOrigin)note[value] : SKEncodedOrigin.TopLeft;
        return Enum.IsDefined(origin) ? origin : SKEncodedOrigin.TopLeft;
    }
}
