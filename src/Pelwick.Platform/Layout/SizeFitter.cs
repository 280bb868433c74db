namespace Pelwick.Platform;

/// <summary>Makes the object as large as its text or its layout group wants to be.</summary>
public sealed class SizeFitter : LayoutPart
{
    private bool width;
    private bool height = true;

    public bool Width
    {
        get => width;
        set => Change(ref width, value);
    }

    public bool Height
    {
        get => height;
        set => Change(ref height, value);
    }
}
