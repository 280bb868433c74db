using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>
/// A plain area, as grounds, wells and lines need it. It may have the game's shape, whose top right and bottom left
/// corners are cut off, a line along its edge, and a second colour at its foot.
/// </summary>
public sealed class Plate : Graphic
{
    private float cut;
    private float round;
    private float line;
    private Color lineColor = Color.Black;
    private Color? foot;

    /// <summary>How much of the top right and bottom left corners is cut off.</summary>
    public float Cut
    {
        get => cut;
        set => Change(ref cut, value);
    }

    /// <summary>Radius of the other corners, or of all four.</summary>
    public float Round
    {
        get => round;
        set => Change(ref round, value);
    }

    /// <summary>Width of the line along the edge, which lies inside it.</summary>
    public float Line
    {
        get => line;
        set => Change(ref line, value);
    }

    public Color LineColor
    {
        get => lineColor;
        set => Change(ref lineColor, value);
    }

    /// <summary>The colour passes into this one from top to bottom.</summary>
    public Color? Foot
    {
        get => foot;
        set => Change(ref foot, value);
    }

    internal override bool IsClear => Color.A <= 0 && line <= 0 && foot is null;

    internal override void Paint(SKCanvas canvas, SKRect area, Color color)
    {
        if (color.A > 0 || foot is not null)
        {
            using var shape = Shape(area, cut, round);
            var paint = Brush.Of(foot is null ? color : Color.White);
            using var shader = foot is not { } below ? null : SKShader.CreateLinearGradient(
                new(area.Left, area.Top), new(area.Left, area.Bottom), [Brush.Plain(color), Brush.Plain(Faded(below))], SKShaderTileMode.Clamp);
            paint.Shader = shader;
            canvas.DrawPath(shape, paint);
        }
        if (line <= 0)
            return;
        // Further in by half the line the slanted corners are shorter.
        using var edge = Shape(SKRect.Inflate(area, -line / 2, -line / 2), cut - 0.293f * line, round - line / 2);
        var pen = Brush.Of(Faded(lineColor));
        pen.Style = SKPaintStyle.Stroke;
        pen.StrokeWidth = line;
        canvas.DrawPath(edge, pen);
        pen.Style = SKPaintStyle.Fill;
    }

    /// <summary>The game's shape: the top right and bottom left corners cut off, the others round.</summary>
    internal static SKPath Shape(SKRect area, float cut, float round)
    {
        var most = Math.Min(area.Width, area.Height) / 2;
        cut = Math.Min(cut, most);
        round = Math.Clamp(round, 0, most);
        using var path = new SKPathBuilder();
        if (cut <= 0)
        {
            path.AddRoundRect(area, round, round);
            return path.Detach();
        }
        path.MoveTo(area.Left + round, area.Top);
        path.LineTo(area.Right - cut, area.Top);
        path.LineTo(area.Right, area.Top + cut);
        path.LineTo(area.Right, area.Bottom - round);
        path.QuadTo(area.Right, area.Bottom, area.Right - round, area.Bottom);
        path.LineTo(area.Left + cut, area.Bottom);
        path.LineTo(area.Left, area.Bottom - cut);
        path.LineTo(area.Left, area.Top + round);
        path.QuadTo(area.Left, area.Top, area.Left + round, area.Top);
        path.Close();
        return path.Detach();
    }

    /// <summary>The other colours fade and darken together with the first one.</summary>
    private Color Faded(Color own) => new(own.R * Tint.R, own.G * Tint.G, own.B * Tint.B, own.A * Tint.A * Look.Alpha);

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Redraw();
    }
}
