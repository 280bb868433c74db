using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>A graphic that draws itself from a few fields; it is filled anew after every <see cref="Graphic.Redraw"/>.</summary>
public abstract class Shape : Graphic
{
    private readonly Mesh mesh = new();
    private readonly List<SKRect> changed = [];
    private SKRect filledFor;
    private int filledAt = -1;

    /// <summary>The object's rectangle in its own units, into which the shape is drawn.</summary>
    protected Rect Rect => Node.Rect;

    /// <summary>Adds the corners and triangles to an empty mesh, in the object's own units.</summary>
    protected abstract void Fill(Mesh mesh);

    internal sealed override SKRect Extent(SKRect area)
    {
        Prepare(area);
        return mesh.Bounds;
    }

    /// <summary>A thin figure leaves most of its rectangle as it was.</summary>
    internal sealed override IReadOnlyList<SKRect>? Redrawn => Node.Outline is null ? changed : null;

    internal sealed override void Paint(SKCanvas canvas, SKRect area, Color color)
    {
        Prepare(area);
        mesh.Draw(canvas, color.A / Math.Max(Color.A, 0.001f));
    }

    private void Prepare(SKRect area)
    {
        if (filledFor == area && filledAt == Changes)
            return;
        filledFor = area;
        filledAt = Changes;
        changed.Clear();
        mesh.AddParts(changed);
        mesh.Clear();
        Fill(mesh);
        mesh.Measure();
        mesh.AddParts(changed);
    }
}
