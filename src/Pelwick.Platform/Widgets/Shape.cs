using System.Numerics;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>A graphic that draws itself from a few fields; it is filled anew after every <see cref="Graphic.Redraw"/>.</summary>
public abstract class Shape : Graphic
{
    private readonly Mesh mesh = new();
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
        mesh.Clear();
        Fill(mesh);
        mesh.Measure();
    }
}
