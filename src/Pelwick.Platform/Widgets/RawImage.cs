using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>A cut-out of a picture.</summary>
public sealed class RawImage : Graphic
{
    private Picture? picture;
    private Rect cutout = new(0, 0, 1, 1);

    public Picture? Picture
    {
        get => picture;
        set => ChangeLook(ref picture, value);
    }

    /// <summary>The part that is shown, from 0 to 1 and from the lower left.</summary>
    public Rect Cutout
    {
        get => cutout;
        set => ChangeLook(ref cutout, value);
    }

    internal override Picture? Shows => picture;

    internal override void Paint(SKCanvas canvas, SKRect area, Color color)
    {
        if (picture is not null)
            PictureBrush.Part(canvas, picture, new(cutout.X, 1 - cutout.Top, cutout.Right, 1 - cutout.Y), area, color);
        else
            canvas.DrawRect(area, Brush.Of(color));
    }
}
