using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Cuts off what the objects below this one draw outside its rectangle, or outside the game's shape in it.</summary>
public sealed class Mask : Component
{
    private readonly CutShape shape = new();
    private float cut;
    private float round;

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

    internal bool HasShape => cut > 0 || round > 0;

    /// <param name="place">Carries the object's units onto the canvas.</param>
    internal void Clip(SKCanvas canvas, in SKMatrix place)
    {
        var rect = Node.Rect;
        canvas.SetMatrix(place);
        canvas.ClipPath(shape.In(new(rect.X, -rect.Top, rect.Right, -rect.Y), cut, round), antialias: true);
    }

    protected override void OnEnable() => Painter.Touch();

    protected override void OnDisable() => Painter.Touch();

    private static void Change(ref float field, float value)
    {
        if (field == value)
            return;
        field = value;
        Painter.Touch();
    }
}
