/*
 * Draws a frame of light whose colour fades from the edge of the rectangle to nothing further in.
 * Fill lays eight corner points, joins them into four bands and, if animated, has AddMotes put
 * small diamonds on top. Frame asks for a new drawing in every frame while animated, as pulse and
 * motes depend on the clock.
 */
namespace Pelwick.Gameplay;

/// <summary>A glow that stands inside the edges of a portrait, with motes rising in it.</summary>
public sealed class PortraitAuraGraphic : Shape
{
    private const int Motes = 14;

    /// <summary>Pulses and has motes.</summary>
    public bool animated = true;

    /// <summary>Its motes are larger and slower.</summary>
    public bool frost;

    protected override void Frame()
    {
        if (animated)
            Redraw();
    }

    protected override void Fill(Mesh mesh)
    {
        var (min, max) = (Rect.Min, Rect.Max);
        var band = 0.22f * Math.Min(Rect.Width, Rect.Height);
        var (innerMin, innerMax) = (min + new Vector2(band), max - new Vector2(band));
        var edge = Color.Alpha(Color.A * (animated ? 0.8f + 0.2f * MathF.Sin(2 * Clock.RealTime) : 1));
        var faded = Color.Alpha(0);

        ReadOnlySpan<(Vector2 Outer, Vector2 Inner)> corners =
        [
            (min, innerMin),
            (new(min.X, max.Y), new(innerMin.X, innerMax.Y)),
            (max, innerMax),
            (new(max.X, min.Y), new(innerMax.X, innerMin.Y)),
        ];
        foreach (var (outer, inner) in corners)
        {
            mesh.Add(outer, edge);
            mesh.Add(inner, faded);
        }
        // Even points are outer, odd ones inner, and % 8 closes the ring from the last corner to
        // the first. The numbers count from 0, so the corners must be the first points in the
        // mesh.
        for (var i = 0; i < 8; i += 2)
        {
            var next = (i + 2) % 8;
            mesh.Triangle(i, next, next + 1);
            mesh.Triangle(i, next + 1, i + 1);
        }
        if (animated)
            AddMotes(mesh, min, max, edge);
    }

    /// <summary>They rise along both sides, in turn left and right.</summary>
    private void AddMotes(Mesh mesh, Vector2 min, Vector2 max, Color color)
    {
        var speed = frost ? 0.08f : 0.18f;
        var size = frost ? 2 : 1.4f;
        for (var i = 0; i < Motes; i++)
        {
            var inset = 6 + i % 3 * 4;
            // The whole part is dropped, so a mote that reaches the top starts again below, after
            // about 5.6 s or, with frost, 12.5 s. The sine hides the jump, being 0 at both ends.
            var way = (0.173f * i + Clock.RealTime * speed) % 1;
            var x = i % 2 == 0 ? min.X + inset : max.X - inset;
            var y = min.Y + 8 + way * (max.Y - min.Y - 16);
            mesh.Quad(new(x - size, y), new(x, y + 2 * size), new(x + size, y), new(x, y - 2 * size),
                color.Alpha(MathF.Sin(MathF.PI * way) * color.A));
        }
    }
}
