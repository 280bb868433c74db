namespace Pelwick.Platform;

/// <summary>Shows which part of a scroll view is seen, and moves it; away while that is everything. It stands upright when
/// it is higher than wide.</summary>
public sealed class Scrollbar : Selectable, IDrag, IScroll
{
    private const float ShortestHandle = 0.06f;

    private float start;
    private float length = 1;
    private float grip;

    /// <summary>The part that is dragged; it moves within its parent.</summary>
    public Node? Handle { get; set; }

    /// <summary>The player moved the handle: from 0 at the top or left end to 1 at the other.</summary>
    internal Action<float>? Moved { get; set; }

    /// <summary>The wheel turned over the bar, which lies beside what it moves.</summary>
    internal Action<PointerEvent>? Turned { get; set; }

    private bool IsUpright => Node.Height > Node.Width;

    /// <param name="position">0 at the top or left end, 1 at the other.</param>
    /// <param name="seen">The share of the whole that is seen.</param>
    internal void Show(float position, float seen)
    {
        length = Math.Clamp(seen, ShortestHandle, 1);
        start = position * (1 - length);
        if (Node.Get<Graphic>() is { } track)
            track.Enabled = length < 1;
        if (!Handle.Exists())
            return;
        Handle.Active = length < 1;
        if (IsUpright)
        {
            Handle.AnchorMin = Handle.AnchorMin with { Y = 1 - start - length };
            Handle.AnchorMax = Handle.AnchorMax with { Y = 1 - start };
        }
        else
        {
            Handle.AnchorMin = Handle.AnchorMin with { X = start };
            Handle.AnchorMax = Handle.AnchorMax with { X = start + length };
        }
    }

    public override void OnPointerDown(PointerEvent data)
    {
        base.OnPointerDown(data);
        var place = PlaceOf(data);
        // Beside the handle, a press brings its middle there.
        grip = place >= start && place <= start + length ? place - start : length / 2;
        OnDrag(data);
    }

    public void OnDrag(PointerEvent data)
    {
        if (IsInteractable && length < 1)
            Moved?.Invoke(Math.Clamp((PlaceOf(data) - grip) / (1 - length), 0, 1));
    }

    public void OnScroll(PointerEvent data) => Turned?.Invoke(data);

    private float PlaceOf(PointerEvent data)
    {
        var track = Handle.Exists() && Handle.Parent is { } area ? area : Node;
        var place = track.ToLocal(data.Position);
        return IsUpright ? (track.Rect.Top - place.Y) / track.Height : (place.X - track.Rect.X) / track.Width;
    }
}
