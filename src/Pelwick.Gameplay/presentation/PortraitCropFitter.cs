namespace Pelwick.Gameplay;

/// <summary>Keeps a portrait fitted into its frame, the object above it, whatever sizes the two have.</summary>
public sealed class PortraitCropFitter : Component
{
    /// <summary>Shows the whole picture; otherwise it covers the frame.</summary>
    public bool FitInside { get; set; }

    public void Apply()
    {
        if (Node.Get<Image>() is not { Picture: { } picture } image || !Node.Parent.Exists())
            return;
        var frame = Node.Parent.Rect.Size;
        if (frame.X <= 0 || frame.Y <= 0)
            return;
        PortraitCropCatalog.Frame(picture.Width, picture.Height, frame.X, frame.Y, PortraitCropCatalog.For(picture), out var size, out var offset);
        if (FitInside)
        {
            size = new Vector2(picture.Width, picture.Height) * Math.Min(frame.X / picture.Width, frame.Y / picture.Height);
            offset = Vector2.Zero;
        }
        image.Type = ImageType.Simple;
        Node.Pivot = Node.AnchorMin = Node.AnchorMax = new(0.5f);
        Node.SizeDelta = size;
        Node.Position = offset;
    }

    protected override void OnEnable() => Apply();

    protected override void LateFrame() => Apply();
}
