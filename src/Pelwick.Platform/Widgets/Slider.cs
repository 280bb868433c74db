namespace Pelwick.Platform;

/// <summary>A value between two ends, set by dragging a handle from left to right.</summary>
public sealed class Slider : Selectable, IDrag
{
    private float value;
    private float min;
    private float max = 1;
    private Node? fill;
    private Node? handle;

    public float Value
    {
        get => value;
        set
        {
            var before = this.value;
            SetSilently(value);
            if (this.value != before)
                Changed?.Invoke(this.value);
        }
    }

    public float Min
    {
        get => min;
        set
        {
            min = value;
            SetSilently(this.value);
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            SetSilently(this.value);
        }
    }

    /// <summary>The part that grows with the value, inside the area that it fills at the most.</summary>
    public Node? Fill
    {
        get => fill;
        set
        {
            fill = value;
            SetSilently(this.value);
        }
    }

    /// <summary>The part that is dragged, inside the area along which it moves.</summary>
    public Node? Handle
    {
        get => handle;
        set
        {
            handle = value;
            SetSilently(this.value);
        }
    }

    public Action<float>? Changed { get; set; }

    /// <summary>The player has let go of it.</summary>
    public Action? Released { get; set; }

    /// <summary>Sets the value without telling anybody.</summary>
    public void SetSilently(float value)
    {
        this.value = Math.Clamp(value, min, Math.Max(min, max));
        var share = max > min ? (this.value - min) / (max - min) : 0;
        if (fill.Exists())
            fill.AnchorMax = fill.AnchorMax with { X = share };
        if (handle.Exists())
        {
            handle.AnchorMin = handle.AnchorMin with { X = share };
            handle.AnchorMax = handle.AnchorMax with { X = share };
        }
    }

    public override void OnPointerDown(PointerEvent data)
    {
        base.OnPointerDown(data);
        OnDrag(data);
    }

    public override void OnPointerUp(PointerEvent data)
    {
        base.OnPointerUp(data);
        Released?.Invoke();
    }

    public void OnDrag(PointerEvent data)
    {
        if (!IsInteractable)
            return;
        var track = handle.Exists() && handle.Parent is { } area ? area : Node;
        var share = (track.ToLocal(data.Position).X - track.Rect.X) / Math.Max(1, track.Width);
        Value = min + Math.Clamp(share, 0, 1) * (max - min);
    }
}
