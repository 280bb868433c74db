namespace Pelwick.Platform;

/// <summary>
/// On a root object: the object covers the whole screen, and canvases of higher order lie over the others; one that is
/// switched off is neither seen nor met by the pointer, while its objects go on. A root without a canvas stands on a page
/// of the design size in the middle of the screen.
/// </summary>
public sealed class Canvas : Component
{
    private int sortingOrder;
    private float scaleFactor;

    public int SortingOrder
    {
        get => sortingOrder;
        set => Painter.Change(ref sortingOrder, value);
    }

    /// <summary>Pixels for each unit; until it is set, such that a page of the design size fits into the screen.</summary>
    public float ScaleFactor
    {
        get => scaleFactor > 0 ? scaleFactor : Screen.Scale;
        set
        {
            if (scaleFactor == value)
                return;
            scaleFactor = value;
            Node.Resized();
        }
    }

    /// <summary>Brings all layouts up to date now; otherwise that happens once a frame, before it is drawn.</summary>
    public static void ForceUpdate() => LayoutPass.Run();

    protected override void OnEnable() => Node.Resized();

    protected override void OnDisable() => Painter.Touch();
}
