using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>A component that draws something into its object's rectangle.</summary>
public abstract class Graphic : Component
{
    private Color color = Color.White;
    private Color tint = Color.White;
    private bool grey;

    public Color Color
    {
        get => color;
        set => ChangeLook(ref color, value);
    }

    /// <summary>Whether the pointer meets this, or what lies behind it.</summary>
    public bool CatchesPointer { get; set; } = true;

    /// <summary>A second colour by which a button shows its state; parts above 1 brighten.</summary>
    internal Color Tint
    {
        get => tint;
        set => ChangeLook(ref tint, value);
    }

    internal bool Grey
    {
        get => grey;
        set => ChangeLook(ref grey, value);
    }

    /// <summary>Counts what has changed in the look, apart from the place.</summary>
    internal int Changes { get; private set; }

    internal Look Look { get; set; } = Look.None;

    /// <summary>Drawing it has ended in an error. It is left out until it changes.</summary>
    internal bool HasFailed { get; set; }

    /// <summary>What is shown has changed; the next frame draws it.</summary>
    public void Redraw()
    {
        Changes++;
        if (IsRunning)
            Painter.Touch();
    }

    /// <summary>Nothing of it would be seen.</summary>
    internal virtual bool IsClear => color.A <= 0;

    internal virtual Color ShownColor(float alpha)
        => new(color.R * tint.R, color.G * tint.G, color.B * tint.B, color.A * tint.A * alpha);

    /// <summary>The picture that it draws, if it does.</summary>
    internal virtual Picture? Shows => null;

    /// <summary>Where it draws, which may be outside its rectangle.</summary>
    internal virtual SKRect Extent(SKRect area) => area;

    /// <summary>Where the last redraw, in the same place, has changed something; none for everywhere.</summary>
    internal virtual IReadOnlyList<SKRect>? Redrawn => null;

    /// <summary>Draws in the object's own units, y pointing down from its pivot as on every Skia canvas.</summary>
    internal abstract void Paint(SKCanvas canvas, SKRect area, Color color);

    private protected void ChangeLook<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Redraw();
    }

    protected override void OnEnable() => Painter.Touch();

    protected override void OnDisable() => Painter.Touch();
}
