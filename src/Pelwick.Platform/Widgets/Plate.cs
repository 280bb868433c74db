using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>
/// A plain area, as grounds, wells and lines need it. It may have the game's shape, whose top right and bottom left
/// corners are cut off, a line along its edge, and a second colour at its foot.
/// </summary>
public sealed class Plate : Graphic
{
    private readonly CutShape shape = new();
    private readonly CutShape edge = new();
    private float cut;
    private float round;
    private float line;
    private Color lineColor = Color.Black;
    private Color? foot;

    /// <summary>How much of the top right and bottom left corners is cut off.</summary>
    public float Cut
    {
        get => cut;
        set => ChangeLook(ref cut, value);
    }

    /// <summary>Radius of the other corners, or of all four.</summary>
    public float Round
    {
        get => round;
        set => ChangeLook(ref round, value);
    }

    /// <summary>Width of the line along the edge, which lies inside it.</summary>
    public float Line
    {
        get => line;
        set => ChangeLook(ref line, value);
    }

    public Color LineColor
    {
        get => lineColor;
        set => ChangeLook(ref lineColor, value);
    }

    /// <summary>The colour passes into this one from top to bottom.</summary>
    public Color? Foot
    {
        get => foot;
        set => ChangeLook(ref foot, value);
    }

    internal override bool IsClear => Color.A <= 0 && line <= 0 && foot is null;

    internal override void Paint(SKCanvas canvas, SKRect area, Color color)
    {
        if (color.A > 0 || foot is not null)
        {
            var paint = Brush.Of(foot is null ? color : Color.White);
            using var shader = foot is not { } below ? null : SKShader.CreateLinearGradient(
                new(area.Left, area.Top), new(area.Left, area.Bottom), [Brush.Plain(color), Brush.Plain(Faded(below))], SKShaderTileMode.Clamp);
            paint.Shader = shader;
            canvas.DrawPath(shape.In(area, cut, round), paint);
        }
        if (line <= 0)
            return;
        var pen = Brush.Of(Faded(lineColor));
        pen.Style = SKPaintStyle.Stroke;
        pen.StrokeWidth = line;
        // Further in by half the line the slanted corners are shorter.
        canvas.DrawPath(edge.In(SKRect.Inflate(area, -line / 2, -line / 2), cut - 0.293f * line, round - line / 2), pen);
        pen.Style = SKPaintStyle.Fill;
    }

    /// <summary>The other colours fade and darken together with the first one.</summary>
    private Color Faded(Color own) => new(own.R * Tint.R, own.G * Tint.G, own.B * Tint.B, own.A * Tint.A * Look.Alpha);
}
