using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Draws the object's graphics eight more times behind them, set off all round.</summary>
public sealed class Outline : Component
{
    private Color color = new(0, 0, 0, 0.5f);
    private Vector2 distance = new(1, -1);

    public Color Color
    {
        get => color;
        set => Painter.Change(ref color, value);
    }

    public Vector2 Distance
    {
        get => distance;
        set => Painter.Change(ref distance, value);
    }

    protected override void OnEnable() => Painter.Touch();

    protected override void OnDisable() => Painter.Touch();
}
