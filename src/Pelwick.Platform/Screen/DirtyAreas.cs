using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>The parts of the screen that have to be drawn again: a few rectangles that do not overlap much.</summary>
internal sealed class DirtyAreas
{
    /// <summary>Every further rectangle costs another walk over all graphics.</summary>
    private const int Most = 64;

    private readonly List<SKRectI> areas = [];
    private SKRectI whole;

    public List<SKRectI> Areas => areas;

    public void Begin(int width, int height)
    {
        areas.Clear();
        whole = new(0, 0, width, height);
    }

    public void AddAll()
    {
        areas.Clear();
        areas.Add(whole);
    }

    public void Add(SKRect bounds)
    {
        if (bounds.IsEmpty)
            return;
        // One pixel more on each side for soft edges.
        var area = new SKRectI((int)MathF.Floor(bounds.Left) - 1, (int)MathF.Floor(bounds.Top) - 1,
            (int)MathF.Ceiling(bounds.Right) + 1, (int)MathF.Ceiling(bounds.Bottom) + 1);
        area = SKRectI.Intersect(area, whole);
        if (area.IsEmpty)
            return;
        for (var i = 0; i < areas.Count; i++)
        {
            var both = SKRectI.Union(areas[i], area);
            if (Size(both) > Size(areas[i]) + Size(area) && areas.Count < Most)
                continue;
            // The larger rectangle may now meet others.
            areas.RemoveAt(i);
            area = both;
            i = -1;
        }
        areas.Add(area);
    }

    private static long Size(SKRectI area) => (long)area.Width * area.Height;
}
