using System.Numerics;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>
/// Draws everything that can be seen. It remembers how each graphic was last drawn, so a canvas that still shows the
/// last picture needs only the places where something changed.
/// </summary>
public static class Painter
{
    /// <summary>The sides of a square along its diagonal.</summary>
    private const float Slant = 0.707f;

    private static readonly List<Graphic> Before = [];
    private static readonly List<Graphic> Now = [];
    private static readonly DirtyAreas Dirty = new();
    private static readonly Stack<Layer> Open = [];
    private static bool missedChanges;

    /// <summary>Whether the screen no longer looks as it was last drawn.</summary>
    public static bool NeedsPaint { get; private set; } = true;

    /// <summary>Shows where no page covers the screen.</summary>
    public static Color Background { get; set; } = new(0.018f, 0.035f, 0.065f);

    /// <summary>What the last call has drawn, in pixels of the screen.</summary>
    internal static List<SKRectI> Drawn => Dirty.Areas;

    public static void Paint(SKCanvas canvas) => Paint(canvas, changesOnly: false);

    /// <summary>Brings a canvas up to date that was drawn by the last call and has not been touched since.</summary>
    public static void PaintChanges(SKCanvas canvas) => Paint(canvas, changesOnly: true);

    /// <summary>A picture of the whole screen as it stands.</summary>
    public static SKImage Still()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        Paint(surface.Canvas);
        // What has changed since the last frame is now in this picture, but not on the screen.
        NeedsPaint = missedChanges = true;
        return surface.Snapshot();
    }

    internal static void Touch()
    {
        NeedsPaint = true;
        DisplayList.IsStale = true;
    }

    /// <summary>Sets a field on which it depends how objects are drawn.</summary>
    internal static void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Touch();
    }

    private static void Paint(SKCanvas canvas, bool changesOnly)
    {
        LayoutPass.Run();
        var items = DisplayList.Items;
        Dirty.Begin(Screen.Width, Screen.Height);
        Compare(items);
        if (!changesOnly || missedChanges)
            Dirty.AddAll();
        missedChanges = false;
        PictureBrush.ReadMissing();
        var isWhole = true;
        foreach (var area in Dirty.Areas)
            isWhole &= Paint(canvas, items, area);
        // What has failed halfway is still to be seen.
        NeedsPaint = !isWhole;
        PictureMemory.Tidy(items);
    }

    private static void Compare(Span<Shown> items)
    {
        var last = -1;
        for (var i = 0; i < items.Length; i++)
        {
            ref var item = ref items[i];
            var graphic = item.Graphic;
            var rect = graphic.Node.Rect;
            var area = new SKRect(rect.X, -rect.Top, rect.Right, -rect.Y);
            var known = graphic.Look;
            graphic.HasFailed = graphic.HasFailed && known.Changes == graphic.Changes && known.Area == area;
            var isSeen = item.Alpha > 0 && !graphic.IsClear && !item.Clip.IsEmpty && !graphic.HasFailed;
            item.Bounds = isSeen ? Reach(item, area) : default;
            item.Layer?.Hold(item.Bounds);

            // Where two have changed places, one of them comes after a graphic that it was behind before.
            var isMoved = known.Order < last;
            last = Math.Max(last, known.Order);
            var look = new Look(i, graphic.Changes, area, item.Matrix, item.Bounds, item.Alpha, item.Layer?.WholeAlpha ?? 1, item.Grey);
            if (!isMoved && look.IsRedrawn(known) && graphic.Redrawn is { } parts)
            {
                for (var j = 0; j < parts.Count; j++)
                    Dirty.Add(SKRect.Intersect(item.Matrix.MapRect(parts[j]), item.Clip));
            }
            else if (isMoved || !look.IsLike(known))
            {
                Dirty.Add(known.Bounds);
                Dirty.Add(item.Bounds);
                if (graphic.Shows is not null && !item.Bounds.IsEmpty)
                    PictureBrush.Rehearse(graphic, area, item.Matrix, item.Alpha);
            }
            graphic.Look = look;
            Now.Add(graphic);
        }
        foreach (var graphic in Before)
        {
            if (graphic.Look.Order < items.Length && graphic.Look.Order >= 0 && ReferenceEquals(items[graphic.Look.Order].Graphic, graphic))
                continue;
            Dirty.Add(graphic.Look.Bounds);
            graphic.Look = Look.None;
        }
        Before.Clear();
        Before.AddRange(Now);
        Now.Clear();
    }

    /// <summary>Where it draws, in pixels of the screen.</summary>
    private static SKRect Reach(in Shown item, SKRect area)
    {
        try
        {
            var extent = item.Graphic.Extent(area);
            if (item.Graphic.Node.Outline is { IsRunning: true } outline)
                extent.Inflate(MathF.Abs(outline.Distance.X), MathF.Abs(outline.Distance.Y));
            return SKRect.Intersect(item.Matrix.MapRect(extent), item.Clip);
        }
        catch (Exception error)
        {
            LeaveOut(item.Graphic, error);
            return default;
        }
    }

    /// <summary>One ornament less is better than no picture.</summary>
    private static void LeaveOut(Graphic graphic, Exception error)
    {
        graphic.HasFailed = true;
        Log.Exception(error);
    }

    /// <summary>False when something in the area has failed.</summary>
    private static bool Paint(SKCanvas canvas, ReadOnlySpan<Shown> items, SKRectI area)
    {
        var isWhole = true;
        var start = canvas.Save();
        canvas.ClipRect(area);
        Brush.Grey = false;
        canvas.Clear(Brush.Plain(Background));
        var origin = canvas.TotalMatrix;
        var layerStart = canvas.SaveCount;
        Open.Clear();
        var clip = SKRect.Empty;
        Mask? shape = null;
        foreach (ref readonly var item in items)
        {
            if (item.Bounds.IsEmpty || !item.Bounds.IntersectsWith(area) || item.Graphic.HasFailed)
                continue;
            var isOtherLayer = !ReferenceEquals(item.Layer, Open.Count > 0 ? Open.Peek() : null);
            if (isOtherLayer)
            {
                canvas.RestoreToCount(layerStart);
                Switch(canvas, origin, item.Layer);
                layerStart = canvas.SaveCount;
            }
            if (isOtherLayer || item.Clip != clip || !ReferenceEquals(item.Shape, shape))
            {
                canvas.RestoreToCount(layerStart);
                canvas.Save();
                canvas.SetMatrix(origin);
                canvas.ClipRect(item.Clip);
                item.Shape?.Clip(canvas, origin.PreConcat(DisplayList.OnScreen(item.Shape.Node.World)));
                clip = item.Clip;
                shape = item.Shape;
            }
            canvas.SetMatrix(origin.PreConcat(item.Matrix));
            Brush.Grey = item.Grey;
            try
            {
                Paint(canvas, item);
            }
            catch (Exception error)
            {
                // So the next one begins with a clip of its own, as after another layer.
                canvas.RestoreToCount(layerStart);
                clip = SKRect.Empty;
                Brush.Of(Color.White).Style = SKPaintStyle.Fill;
                LeaveOut(item.Graphic, error);
                isWhole = false;
            }
        }
        canvas.RestoreToCount(layerStart);
        Switch(canvas, origin, null);
        canvas.RestoreToCount(start);
        return isWhole;
    }

    /// <summary>Ends the layers that the next graphic is not part of, and begins its own.</summary>
    private static void Switch(SKCanvas canvas, SKMatrix origin, Layer? next)
    {
        while (Open.TryPeek(out var layer) && next?.IsIn(layer) != true)
            Open.Pop().Close(canvas, origin);
        canvas.SetMatrix(origin);
        next?.Open(canvas, Open);
    }

    private static void Paint(SKCanvas canvas, in Shown item)
    {
        var graphic = item.Graphic;
        var area = graphic.Look.Area;
        if (graphic.Node.Outline is { IsRunning: true, Color.A: > 0 } outline)
        {
            var color = outline.Color.Alpha(outline.Color.A * graphic.Color.A * item.Alpha);
            ReadOnlySpan<Vector2> around = [new(1, 0), new(Slant, Slant), new(0, 1), new(-Slant, Slant), new(-1, 0), new(-Slant, -Slant), new(0, -1), new(Slant, -Slant)];
            foreach (var side in around)
            {
                var offset = outline.Distance * side;
                canvas.Translate(offset.X, offset.Y);
                graphic.Paint(canvas, area, color);
                canvas.Translate(-offset.X, -offset.Y);
            }
        }
        graphic.Paint(canvas, area, graphic.ShownColor(item.Alpha));
    }
}

/// <summary>How a graphic was last drawn.</summary>
internal readonly record struct Look(int Order, int Changes, SKRect Area, SKMatrix Matrix, SKRect Bounds, float Alpha, float LayerAlpha, bool Grey)
{
    public static readonly Look None = new(-1, -1, default, default, default, 0, 1, false);

    public bool IsLike(in Look other) => Changes == other.Changes && Bounds == other.Bounds && IsPlacedLike(other);

    /// <summary>The graphic has changed in itself, and nothing else about it has.</summary>
    public bool IsRedrawn(in Look other) => Changes != other.Changes && IsPlacedLike(other);

    private bool IsPlacedLike(in Look other)
        => Alpha == other.Alpha && LayerAlpha == other.LayerAlpha && Grey == other.Grey && Area == other.Area && Matrix == other.Matrix;
}
