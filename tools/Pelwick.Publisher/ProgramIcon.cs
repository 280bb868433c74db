/*
 * Draws the window's vector icon in six sizes and writes them as one icon file: a head, one entry
 * for each image, then the images themselves. All are drawn before anything is written, since the
 * entries hold their lengths and places.
 */
using SkiaSharp;
using Svg.Skia;

namespace Pelwick.Publisher;

/// <summary>What Windows shows for the program's file: the icon of its window.</summary>
public static class ProgramIcon
{
    private const int HeadLength = 6;
    private const int EntryLength = 16;

    /// <summary>The system shows these, in pixels; 256 is written as 0.</summary>
    private static readonly int[] sizes = [256, 64, 48, 32, 24, 16];

    public static void Draw(string file)
    {
        using var art = SKSvg.CreateFromFile(Path.Combine(ContentFolder.Root, "Pieces/window-icon.svg"));
        var images = sizes.Select(size => Draw(art, size / art.Picture!.CullRect.Width)).ToArray();
        using var icon = new BinaryWriter(File.Create(file));
        icon.Write([0, 0, 1, 0, (byte)sizes.Length, 0]);
        // The first image starts behind the head and all entries, at 6 + 16 * 6 = 102.
        var place = HeadLength + EntryLength * sizes.Length;
        foreach (var (size, image) in sizes.Zip(images))
        {
            // These 8 bytes, with the length and the place of 4 bytes each, make up EntryLength.
            icon.Write([(byte)size, (byte)size, 0, 0, 1, 0, 32, 0]);
            icon.Write(image.Length);
            icon.Write(place);
            place += image.Length;
        }
        // Must keep the order of the entries, as their places were summed in it.
        Array.ForEach(images, icon.Write);
    }

    private static byte[] Draw(SKSvg art, float scale)
    {
        using var image = new MemoryStream();
        art.Save(image, SKColor.Empty, scaleX: scale, scaleY: scale);
        return image.ToArray();
    }
}
