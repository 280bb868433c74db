namespace Pelwick.Platform;

/// <summary>Keeps the images of the pictures that were drawn last, up to a limit.</summary>
internal static class PictureMemory
{
    /// <summary>For each pixel of the screen. A larger screen needs larger images.</summary>
    private const long Limit = 52;

    /// <summary>So much stays when images go, so that the next one does not bring the work back.</summary>
    private const double Kept = 0.75;

    /// <summary>In bytes. One stripe of a faded layer needs half as much on a large screen, and every frame draws it anew.</summary>
    private const int LargeImage = 1280 * 1024;

    private static readonly HashSet<Picture> Holders = [];
    private static long held;

    static PictureMemory() => MemoryReserve.KeepBelow(LargeImage);

    /// <summary>In bytes.</summary>
    public static long Held => Interlocked.Read(ref held);

    /// <summary>Called on any thread.</summary>
    public static void Add(Picture picture, long bytes)
    {
        lock (Holders)
            Holders.Add(picture);
        Interlocked.Add(ref held, bytes);
    }

    /// <summary>After a frame has been drawn: lets go of what is no longer on the screen, the oldest first.</summary>
    public static void Tidy(ReadOnlySpan<Shown> screen)
    {
        var limit = Limit * Math.Max(Screen.Width * Screen.Height, (long)(Screen.DesignSize.X * Screen.DesignSize.Y));
        if (Held <= limit)
            return;
        foreach (ref readonly var item in screen)
        {
            if (!item.Bounds.IsEmpty)
                item.Graphic.Shows?.Touch(item.Graphic.ShownColor(item.Alpha));
        }
        Picture[] oldest;
        lock (Holders)
            oldest = [.. Holders.Where(picture => picture.LastDrawn != Clock.FrameCount).OrderBy(picture => picture.LastDrawn)];
        foreach (var picture in oldest)
        {
            if (Held <= limit * Kept)
                break;
            lock (Holders)
                Holders.Remove(picture);
            // Outside the lock: whoever reads an image on another thread has locked the picture and now asks for this one.
            Interlocked.Add(ref held, -picture.Drop());
        }
    }
}
