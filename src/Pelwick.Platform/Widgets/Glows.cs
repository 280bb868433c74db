/*
 * Collects coloured ellipses of light, paints them into one picture at an eighth of their size,
 * and draws that picture enlarged. Add stores a light and widens Bounds; the next Draw has Paint
 * build the picture, and later draws reuse it whatever their alpha. Only Clear drops it, so a
 * changed set of lights needs Clear and then its Adds before Draw.
 */
using System.Numerics;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Soft round lights. They are painted together, small, and enlarged once: without a graphics card, shading each in
/// its full size would take longer than a frame may.</summary>
internal sealed class Glows
{
    /// <summary>How many units one pixel of the small picture covers.</summary>
    private const float Coarseness = 8;

    private const int LightSize = 64;

    private static readonly SKImage Light = PaintLight();
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly List<(SKRect Area, Color Color)> lights = [];
    private SKSurface? small;
    private SKImage? painted;

    public SKRect Bounds { get; private set; }

    public void Add(Vector2 centre, Vector2 radii, Color color)
    {
        // The centre has y pointing up, the rectangle y pointing down: a centre at y 10 with
        // radius 4 gives top -14 and bottom -6.
        var area = new SKRect(centre.X - radii.X, -centre.Y - radii.Y, centre.X + radii.X, -centre.Y + radii.Y);
        Bounds = lights.Count == 0 ? area : SKRect.Union(Bounds, area);
        lights.Add((area, color));
    }

    public void Clear()
    {
        lights.Clear();
        painted?.Dispose();
        painted = null;
        Bounds = default;
    }

    public void Draw(SKCanvas canvas, float alpha)
    {
        if (lights.Count == 0)
            return;
        painted ??= Paint();
        // Sized from the picture, not from Bounds, because Paint rounds up: 100 units become 13
        // pixels, drawn over 104 units, so nothing is squeezed.
        var area = SKRect.Create(Bounds.Left, Bounds.Top, painted.Width * Coarseness, painted.Height * Coarseness);
        canvas.DrawImage(painted, area, Smooth, Brush.Over(Color.White.Alpha(alpha), smoothEdge: false, flat: false));
    }

    private SKImage Paint()
    {
        var size = new SKSizeI((int)MathF.Ceiling(Bounds.Width / Coarseness), (int)MathF.Ceiling(Bounds.Height / Coarseness));
        if (small is null || small.Canvas.DeviceClipBounds.Size != size)
        {
            small?.Dispose();
            small = SKSurface.Create(new SKImageInfo(size.Width, size.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        }
        var canvas = small.Canvas;
        // A reused surface still has the scale, shift and pixels of the last Paint.
        canvas.ResetMatrix();
        canvas.Clear();
        canvas.Scale(1 / Coarseness);
        // Coming after the scale, the shift counts in units and brings the top left of Bounds to
        // pixel 0, 0.
        canvas.Translate(-Bounds.Left, -Bounds.Top);
        foreach (var (area, color) in lights)
            canvas.DrawImage(Light, area, Smooth, Brush.Over(color, smoothEdge: false, flat: false));
        return small.Snapshot();
    }

    /// <summary>White, and less of it the further from its middle.</summary>
    private static SKImage PaintLight()
    {
        using var surface = SKSurface.Create(new SKImageInfo(LightSize, LightSize, SKColorType.Bgra8888, SKAlphaType.Premul));
        var middle = LightSize / 2f;
        using var shader = SKShader.CreateRadialGradient(new(middle, middle), middle, [SKColors.White, SKColors.White.WithAlpha(0)], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        surface.Canvas.DrawPaint(paint);
        return surface.Snapshot();
    }
}
