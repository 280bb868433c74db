using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Graphics that are first drawn together and then, as one picture, onto the screen.</summary>
internal sealed class Layer(Mask? fading = null)
{
    public Layer? Outer { get; private set; }

    public float Alpha { get; private set; }

    /// <summary>Together with that of the layers around it.</summary>
    public float WholeAlpha { get; private set; }

    /// <summary>Where its graphics draw, in pixels of the screen.</summary>
    public SKRect Bounds { get; private set; }

    /// <summary>Called whenever the display list is made anew.</summary>
    public Layer Within(Layer? outer, float alpha = 1)
    {
        (Outer, Alpha, WholeAlpha, Bounds) = (outer, alpha, alpha * (outer?.WholeAlpha ?? 1), SKRect.Empty);
        return this;
    }

    public void Hold(SKRect bounds)
    {
        if (bounds.IsEmpty)
            return;
        Bounds = Bounds.IsEmpty ? bounds : SKRect.Union(Bounds, bounds);
        Outer?.Hold(bounds);
    }

    public bool IsIn(Layer other) => ReferenceEquals(this, other) || Outer?.IsIn(other) == true;

    /// <summary>Begins this layer and those around it that are not open yet.</summary>
    public void Open(SKCanvas canvas, Stack<Layer> open)
    {
        if (open.TryPeek(out var innermost) && ReferenceEquals(innermost, this))
            return;
        Outer?.Open(canvas, open);
        canvas.SaveLayer(Bounds, Brush.Of(Color.White.Alpha(Alpha)));
        open.Push(this);
    }

    public void Close(SKCanvas canvas, SKMatrix origin)
    {
        if (fading is not null)
        {
            canvas.SetMatrix(origin.PreConcat(DisplayList.OnScreen(fading.Node.World)));
            fading.PaintFade(canvas);
        }
        canvas.Restore();
    }
}
