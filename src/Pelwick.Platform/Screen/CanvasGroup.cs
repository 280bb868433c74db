namespace Pelwick.Platform;

/// <summary>Fades or locks an object together with everything below it.</summary>
public sealed class CanvasGroup : Component
{
    private float alpha = 1;
    private bool grey;
    private bool interactable = true;
    private bool catchesPointer = true;
    private bool asOne;

    public float Alpha
    {
        get => alpha;
        set => Painter.Change(ref alpha, Math.Clamp(value, 0, 1));
    }

    /// <summary>Fades like one picture: nothing shines through what lies before it. It takes some more time to draw.</summary>
    public bool AsOne
    {
        get => asOne;
        set => Painter.Change(ref asOne, value);
    }

    /// <summary>Drawn without colours.</summary>
    public bool Grey
    {
        get => grey;
        set => Painter.Change(ref grey, value);
    }

    /// <summary>Whether buttons and the like answer.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            foreach (var widget in Node.All<Selectable>())
                widget.Follow();
        }
    }

    /// <summary>Whether the pointer meets anything here, or what lies behind it.</summary>
    public bool CatchesPointer
    {
        get => catchesPointer;
        set
        {
            if (catchesPointer == value)
                return;
            catchesPointer = value;
            DisplayList.IsStale = true;
        }
    }

    internal Layer Layer { get; } = new();

    protected override void OnEnable() => Painter.Touch();

    protected override void OnDisable() => Painter.Touch();
}
