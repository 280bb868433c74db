using System.Numerics;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Lines whose sides fade out. Each is drawn as several thin layers of growing width: without a graphics card that
/// takes a fifth of the time that shading it would.</summary>
internal sealed class SoftStrokes
{
    private const int FewestLayers = 2;
    private const int MostLayers = 5;

    /// <summary>How far the edges of two layers lie apart, in units.</summary>
    private const float LayerWidth = 1.6f;

    /// <summary>Lines in turn in two or three colours still come together.</summary>
    private const int LookBack = 4;

    private readonly List<Bundle> bundles = [];
    private readonly Stack<Bundle> spare = [];

    public SKRect Bounds
    {
        get
        {
            var all = SKRect.Empty;
            foreach (var bundle in bundles)
                all = all.IsEmpty ? bundle.Bounds : SKRect.Union(all, bundle.Bounds);
            return all;
        }
    }

    /// <param name="thickness">From the middle of the line to where nothing is left of it.</param>
    public void Add(Vector2 from, Vector2 to, float thickness, Color color)
    {
        if (color.A <= 0 || thickness <= 0)
            return;
        Find(thickness, color).Add(new(from.X, -from.Y), new(to.X, -to.Y));
    }

    public void Clear()
    {
        foreach (var bundle in bundles)
        {
            bundle.Clear();
            spare.Push(bundle);
        }
        bundles.Clear();
    }

    public void AddParts(List<SKRect> parts)
    {
        foreach (var bundle in bundles)
            parts.Add(bundle.Bounds);
    }

    public void Draw(SKCanvas canvas, float alpha)
    {
        foreach (var bundle in bundles)
            bundle.Draw(canvas, alpha);
    }

    private Bundle Find(float thickness, Color color)
    {
        for (var i = bundles.Count - 1; i >= Math.Max(0, bundles.Count - LookBack); i--)
        {
            if (bundles[i].Thickness == thickness && bundles[i].Color == color)
                return bundles[i];
        }
        var bundle = spare.TryPop(out var used) ? used : new();
        (bundle.Thickness, bundle.Color) = (thickness, color);
        bundles.Add(bundle);
        return bundle;
    }

    /// <summary>Lines that have thickness and colour in common.</summary>
    private sealed class Bundle
    {
        private readonly SKPathBuilder lines = new();
        private SKPath? path;
        private SKPoint end = new(float.NaN, float.NaN);
        private SKRect reach;

        public float Thickness { get; set; }

        public Color Color { get; set; }

        public SKRect Bounds => SKRect.Inflate(reach, Thickness + 1, Thickness + 1);

        public void Add(SKPoint from, SKPoint to)
        {
            var area = new SKRect(Math.Min(from.X, to.X), Math.Min(from.Y, to.Y), Math.Max(from.X, to.X), Math.Max(from.Y, to.Y));
            reach = float.IsNaN(end.X) ? area : SKRect.Union(reach, area);
            if (from != end)
                lines.MoveTo(from);
            lines.LineTo(to);
            end = to;
        }

        public void Clear()
        {
            lines.Reset();
            path?.Dispose();
            path = null;
            end = new(float.NaN, float.NaN);
        }

        public void Draw(SKCanvas canvas, float alpha)
        {
            path ??= lines.Detach();
            var layers = Math.Clamp((int)MathF.Ceiling(Thickness / LayerWidth), FewestLayers, MostLayers);
            // In the middle, where all of them lie, they come to the line's own strength.
            var layer = 1 - MathF.Pow(1 - Math.Min(Color.A * alpha, 0.99f), 1f / layers);
            var pen = Brush.Of(Color.Alpha(layer));
            pen.Style = SKPaintStyle.Stroke;
            for (var i = 0; i < layers; i++)
            {
                pen.StrokeWidth = 2 * Thickness * (i + 0.5f) / layers;
                canvas.DrawPath(path, pen);
            }
            pen.Style = SKPaintStyle.Fill;
        }
    }
}
