namespace Pelwick.Gameplay;

/// <summary>A skin in its whole size over a page, until it is closed.</summary>
public sealed class AuthoredSkinArtPreview : Component
{
    public Image FullArt = null!;
    public Button Close = null!;

    /// <summary>Takes the colour of the general's faction.</summary>
    public Image? sheet;

    public static void Open(Node page, GeneralId general, Picture? picture)
    {
        var preview = GameplayAssets.Create<AuthoredSkinArtPreview>("UI/SkinArtPreview", page);
        preview.FullArt.Picture = picture;
        FactionCatalog.Tint(preview.sheet, general);
        preview.Close.OnClick(preview.Node.Destroy);
    }
}
