using System.Numerics;
using SkiaSharp;

namespace Pelwick.Platform;

public enum ImageType
{
    /// <summary>Stretched as a whole.</summary>
    Simple,

    /// <summary>Stretched in nine parts where the picture has borders.</summary>
    Sliced,

    /// <summary>Only a share of it is shown, as in a progress bar.</summary>
    Filled,
}

/// <summary>The side from which a filled image grows.</summary>
public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,
}

/// <summary>A picture, or without one a plain rectangle, in a colour.</summary>
public sealed class Image : Graphic, ILayoutSize
{
    private Picture? picture;
    private ImageType type = ImageType.Sliced;
    private float borders = 1;
    private bool preserveAspect;
    private bool covers;
    private bool coversScreen;
    private bool flat;
    private float fillAmount = 1;
    private FillFrom fillFrom;

    public Picture? Picture
    {
        get => picture;
        set
        {
            if (picture == value)
                return;
            picture = value;
            Redraw();
            if (Node is not null)
                LayoutPass.Mark(Node);
        }
    }

    public ImageType Type
    {
        get => type;
        set => ChangeLook(ref type, value);
    }

    /// <summary>How wide the borders of a picture in nine parts are drawn; 1 is their own width.</summary>
    public float Borders
    {
        get => borders;
        set => ChangeLook(ref borders, value);
    }

    /// <summary>Fits the picture into the rectangle, centred, in place of stretching it.</summary>
    public bool PreserveAspect
    {
        get => preserveAspect;
        set => ChangeLook(ref preserveAspect, value);
    }

    /// <summary>Keeps the picture's shape too, but fills the whole rectangle and reaches beyond it.</summary>
    public bool Covers
    {
        get => covers;
        set => ChangeLook(ref covers, value);
    }

    /// <summary>The same for the whole screen, wherever the object stands: the ground of a page.</summary>
    public bool CoversScreen
    {
        get => coversScreen;
        set => ChangeLook(ref coversScreen, value);
    }

    /// <summary>Shows only the picture's shape, filled with the colour.</summary>
    public bool Flat
    {
        get => flat;
        set => ChangeLook(ref flat, value);
    }

    /// <summary>The share that a filled image shows, from 0 to 1.</summary>
    public float FillAmount
    {
        get => fillAmount;
        set => ChangeLook(ref fillAmount, Math.Clamp(value, 0, 1));
    }

    public FillFrom FillFrom
    {
        get => fillFrom;
        set => ChangeLook(ref fillFrom, value);
    }

    /// <summary>Begins to read the picture in the size that it has here, so that no frame has to wait for it.</summary>
    public Task Prepare()
    {
        if (picture?.In(ShownColor(1)) is not { } read)
            return Task.CompletedTask;
        var scale = Screen.Scale * Math.Min(Node.Rect.Width / read.Width, Node.Rect.Height / read.Height);
        return read.Prepare(scale);
    }

    /// <summary>A picture that stretches in parts suits any size.</summary>
    Vector2 ILayoutSize.Preferred(float width)
        => picture is null || (type == ImageType.Sliced && !picture.Parts.IsNone) ? default : new(picture.Width, picture.Height);

    internal override Picture? Shows => picture;

    private bool FillsAll => covers || coversScreen;

    internal override SKRect Extent(SKRect area)
        => FillsAll && picture is not null ? Fit(area, picture)
            : picture is null or { Bleed: 0 } ? area
            : type == ImageType.Sliced && !picture.Parts.IsNone ? SKRect.Inflate(area, picture.Bleed * borders, picture.Bleed * borders)
            : PictureBrush.Reach(picture, area);

    internal override void Paint(SKCanvas canvas, SKRect area, Color color)
    {
        if (type != ImageType.Filled || fillAmount >= 1)
        {
            PaintWhole(canvas, area, color);
            return;
        }
        canvas.Save();
        canvas.ClipRect(Filled(area), antialias: true);
        PaintWhole(canvas, area, color);
        canvas.Restore();
    }

    private SKRect Filled(SKRect area) => fillFrom switch
    {
        FillFrom.Left => area with { Right = area.Left + area.Width * fillAmount },
        FillFrom.Right => area with { Left = area.Right - area.Width * fillAmount },
        FillFrom.Top => area with { Bottom = area.Top + area.Height * fillAmount },
        _ => area with { Top = area.Bottom - area.Height * fillAmount },
    };

    private void PaintWhole(SKCanvas canvas, SKRect area, Color color)
    {
        if (picture is null)
            canvas.DrawRect(area, Brush.Of(color));
        else if (type == ImageType.Sliced && !picture.Parts.IsNone)
            PictureBrush.Sliced(canvas, picture, area, borders, color, flat);
        else
            PictureBrush.Whole(canvas, picture, preserveAspect || FillsAll ? Fit(area, picture) : area, color, flat);
    }

    private SKRect Fit(SKRect area, Picture picture)
    {
        if (coversScreen)
        {
            var (low, high) = (Node.ToLocal(Vector2.Zero), Node.ToLocal(new(Screen.Width, Screen.Height)));
            area = new(low.X, -high.Y, high.X, -low.Y);
        }
        var (across, down) = (area.Width / picture.Width, area.Height / picture.Height);
        var scale = FillsAll ? Math.Max(across, down) : Math.Min(across, down);
        return SKRect.Create(area.MidX - picture.Width * scale / 2, area.MidY - picture.Height * scale / 2, picture.Width * scale, picture.Height * scale);
    }
}
