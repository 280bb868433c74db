namespace Pelwick.Platform;

/// <summary>A component on whose settings sizes and places depend.</summary>
public abstract class LayoutPart : Component
{
    protected override void OnEnable() => LayoutPass.Mark(Node);

    private protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (Node is not null)
            LayoutPass.Mark(Node);
    }
}
