using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Triangles with a colour at each corner; y points up. Its rim is drawn soft.</summary>
/// <remarks>Without a graphics card it takes far less time to fill a path than to shade a triangle, so a mesh whose
/// triangles have one colour each is drawn as paths.</remarks>
public sealed class Mesh
{
    /// <summary>How far the rim fades out, in units.</summary>
    private const float Rim = 0.8f;

    private readonly List<Vector2> places = [];
    private readonly List<Color> colors = [];
    private readonly List<int> corners = [];

    /// <summary>The sides that one triangle has alone, each with its third corner.</summary>
    private readonly Dictionary<(Vector2, Vector2), (int From, int To, int Inside)> sides = [];

    private readonly Glows glows = new();
    private readonly SoftStrokes strokes = new();
    private readonly List<(Color Color, SKPath Path)> plain = [];
    private SKPoint[] drawnPlaces = [];
    private SKColor[] drawnColors = [];
    private int drawn;
    private SKVertices? shaded;

    public int Count => places.Count;

    internal SKRect Bounds { get; private set; }

    /// <summary>Adds the rectangles of all parts that lie apart from each other, such as the four corners of a frame.</summary>
    internal void AddParts(List<SKRect> parts)
    {
        if (!glows.Bounds.IsEmpty)
            parts.Add(glows.Bounds);
        strokes.AddParts(parts);
        var triangles = CollectionsMarshal.AsSpan(corners);
        for (var i = 0; i < triangles.Length; i += 3)
        {
            var (first, second, third) = (places[triangles[i]], places[triangles[i + 1]], places[triangles[i + 2]]);
            var part = Around(Vector2.Min(first, Vector2.Min(second, third)), Vector2.Max(first, Vector2.Max(second, third)));
            for (var j = parts.Count - 1; j >= 0; j--)
            {
                if (!parts[j].IntersectsWith(part))
                    continue;
                part = SKRect.Union(parts[j], part);
                parts.RemoveAt(j);
            }
            parts.Add(part);
        }
    }

    public void Clear()
    {
        places.Clear();
        colors.Clear();
        corners.Clear();
        foreach (var (_, path) in plain)
            path.Dispose();
        plain.Clear();
        shaded?.Dispose();
        shaded = null;
        glows.Clear();
        strokes.Clear();
        Bounds = default;
    }

    /// <summary>Adds a corner and gives its number.</summary>
    public int Add(Vector2 place, Color color)
    {
        places.Add(place);
        colors.Add(color);
        return places.Count - 1;
    }

    public void Triangle(int first, int second, int third)
    {
        corners.Add(first);
        corners.Add(second);
        corners.Add(third);
    }

    /// <summary>Two triangles between four corners in order.</summary>
    public void Quad(Vector2 first, Vector2 second, Vector2 third, Vector2 fourth, Color color)
    {
        var start = Add(first, color);
        Add(second, color);
        Add(third, color);
        Add(fourth, color);
        Triangle(start, start + 1, start + 2);
        Triangle(start, start + 2, start + 3);
    }

    /// <summary>A light that fades out towards its rim. It lies behind everything else.</summary>
    public void Glow(Vector2 centre, Vector2 radii, Color color) => glows.Add(centre, radii, color);

    /// <summary>A line that fades out towards both sides, over all triangles.</summary>
    /// <param name="thickness">From its middle to where nothing is left of it.</param>
    public void Stroke(Vector2 from, Vector2 to, float thickness, Color color) => strokes.Add(from, to, thickness, color);

    internal void Draw(SKCanvas canvas, float alpha)
    {
        glows.Draw(canvas, alpha);
        DrawTriangles(canvas, alpha);
        strokes.Draw(canvas, alpha);
    }

    private void DrawTriangles(SKCanvas canvas, float alpha)
    {
        if (corners.Count == 0)
            return;
        if (shaded is null && plain.Count == 0)
            Build();
        foreach (var (color, path) in plain)
            canvas.DrawPath(path, Brush.Of(color.Alpha(color.A * alpha)));
        if (shaded is not null)
            canvas.DrawVertices(shaded, SKBlendMode.Modulate, Brush.Of(Color.White.Alpha(alpha)));
    }

    internal void Measure()
    {
        Bounds = glows.Bounds;
        Reach(strokes.Bounds);
        if (places.Count == 0)
            return;
        var (min, max) = (places[0], places[0]);
        foreach (var place in places)
        {
            min = Vector2.Min(min, place);
            max = Vector2.Max(max, place);
        }
        Reach(Around(min, max));
    }

    private void Reach(SKRect area)
    {
        if (!area.IsEmpty)
            Bounds = Bounds.IsEmpty ? area : SKRect.Union(Bounds, area);
    }

    private static SKRect Around(Vector2 min, Vector2 max) => new(min.X - Rim, -max.Y - Rim, max.X + Rim, -min.Y + Rim);

    private void Build()
    {
        for (var i = 0; i < corners.Count; i++)
        {
            if (colors[corners[i]] == colors[corners[i / 3 * 3]])
                continue;
            shaded = Shade();
            return;
        }
        Trace();
    }

    /// <summary>One path for all triangles in a row that have the same colour.</summary>
    private void Trace()
    {
        using var path = new SKPathBuilder();
        for (var i = 0; i < corners.Count; i += 3)
        {
            var (first, second, third) = (places[corners[i]], places[corners[i + 1]], places[corners[i + 2]]);
            // Where triangles that turn different ways lie over each other, the path would have a hole.
            if ((second.X - first.X) * (third.Y - first.Y) < (second.Y - first.Y) * (third.X - first.X))
                (second, third) = (third, second);
            path.MoveTo(first.X, -first.Y);
            path.LineTo(second.X, -second.Y);
            path.LineTo(third.X, -third.Y);
            path.Close();
            var color = colors[corners[i]];
            if (i + 3 == corners.Count || colors[corners[i + 3]] != color)
                plain.Add((color, path.Detach()));
        }
    }

    private SKVertices Shade()
    {
        drawn = 0;
        var triangles = CollectionsMarshal.AsSpan(corners);
        for (var i = 0; i < triangles.Length; i += 3)
        {
            for (var j = 0; j < 3; j++)
            {
                Put(places[triangles[i + j]], colors[triangles[i + j]]);
                Side(triangles[i + j], triangles[i + (j + 1) % 3], triangles[i + (j + 2) % 3]);
            }
        }
        foreach (var (from, to, inside) in sides.Values)
            Soften(from, to, inside);
        sides.Clear();
        // The arrays only grow; what is left over of them draws nothing.
        Array.Clear(drawnPlaces, drawn, drawnPlaces.Length - drawn);
        return SKVertices.CreateCopy(SKVertexMode.Triangles, drawnPlaces, drawnColors);
    }

    private void Side(int from, int to, int inside)
    {
        var (first, second) = (places[from], places[to]);
        if (first == second || colors[from].A + colors[to].A <= 0)
            return;
        var key = first.X < second.X || (first.X == second.X && first.Y < second.Y) ? (first, second) : (second, first);
        if (!sides.TryAdd(key, (from, to, inside)))
            sides.Remove(key);
    }

    private void Soften(int from, int to, int inside)
    {
        var along = places[to] - places[from];
        var outward = Vector2.Normalize(new(along.Y, -along.X)) * Rim;
        if (Vector2.Dot(outward, places[inside] - places[from]) > 0)
            outward = -outward;
        var (first, second) = (colors[from], colors[to]);
        Put(places[from], first);
        Put(places[to], second);
        Put(places[to] + outward, second.Alpha(0));
        Put(places[from], first);
        Put(places[to] + outward, second.Alpha(0));
        Put(places[from] + outward, first.Alpha(0));
    }

    private void Put(Vector2 place, Color color)
    {
        if (drawn == drawnPlaces.Length)
        {
            var length = Math.Max(48, drawn * 2);
            Array.Resize(ref drawnPlaces, length);
            Array.Resize(ref drawnColors, length);
        }
        drawnPlaces[drawn] = new(place.X, -place.Y);
        drawnColors[drawn++] = Brush.Plain(color);
    }
}
