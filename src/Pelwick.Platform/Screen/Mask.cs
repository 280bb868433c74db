using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Cuts off what the objects below this one draw outside its rectangle, or outside the game's shape in it.</summary>
public sealed class Mask : Component
{
    private readonly CutShape shape = new();
    private float cut;
    private float round;
    private float fade;
    private float sideFade;
    private Layer? layer;

    /// <summary>How much of the top right and bottom left corners is cut off.</summary>
    public float Cut
    {
        get => cut;
        set => Painter.Change(ref cut, value);
    }

    /// <summary>Radius of the other corners, or of all four.</summary>
    public float Round
    {
        get => round;
        set => Painter.Change(ref round, value);
    }

    /// <summary>So much of it fades out towards its lower edge.</summary>
    public float Fade
    {
        get => fade;
        set => Painter.Change(ref fade, value);
    }

    /// <summary>So much of it fades out towards its left edge and its right edge.</summary>
    public float SideFade
    {
        get => sideFade;
        set => Painter.Change(ref sideFade, value);
    }

    internal bool Fades => fade > 0 || sideFade > 0;

    internal Layer Layer => layer ??= new(this);

    internal bool HasShape => cut > 0 || round > 0;

    /// <param name="place">Carries the object's units onto the canvas.</param>
    internal void Clip(SKCanvas canvas, in SKMatrix place)
    {
        var rect = Node.Rect;
        canvas.SetMatrix(place);
        canvas.ClipPath(shape.In(new(rect.X, -rect.Top, rect.Right, -rect.Y), cut, round), antialias: true);
    }

    /// <summary>Takes away from what has been drawn in the layer.</summary>
    internal void PaintFade(SKCanvas canvas)
    {
        var rect = Node.Rect;
        var place = new SKRect(rect.X, -rect.Top, rect.Right, -rect.Y);
        if (fade > 0)
            Weaken(new(place.Left, place.Bottom), new(place.Left, place.Bottom - fade));
        if (sideFade > 0)
        {
            Weaken(new(place.Left, place.Top), new(place.Left + sideFade, place.Top));
            Weaken(new(place.Right, place.Top), new(place.Right - sideFade, place.Top));
        }

        // Nothing is left at the first point, all from the second on.
        void Weaken(SKPoint from, SKPoint to)
        {
            using var shader = SKShader.CreateLinearGradient(from, to, [SKColors.Transparent, SKColors.White], SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shader, BlendMode = SKBlendMode.DstIn };
            // All the rest keeps what it has; to go over it takes as long as to draw it.
            canvas.DrawRect(from.X == to.X
                ? new(place.Left, to.Y, place.Right, from.Y)
                : new(Math.Min(from.X, to.X), place.Top, Math.Max(from.X, to.X), place.Bottom), paint);
        }
    }

    protected override void OnEnable() => Painter.Touch();

    protected override void OnDisable() => Painter.Touch();
}
