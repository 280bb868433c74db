namespace Pelwick.Gameplay;

/// <summary>A skin in its whole size over a page, until it is closed.</summary>
public sealed class AuthoredSkinArtPreview : Component
{
    public Image FullArt = null!;
    public Button Close = null!;

    /// <summary>Takes the colour of the general's faction.</summary>
    public Image? sheet;

    public static void Open(Node page, GeneralId general, Picture? picture)
        => GameplayAssets.Create<AuthoredSkinArtPreview>("UI/SkinArtPreview", page).Show(general, picture);

    public void Show(GeneralId general, Picture? picture)
    {
        FullArt.Picture = picture;
        FactionCatalog.Tint(sheet, general);
        Close.OnClick(Node.Destroy);
    }

    protected override void Frame()
    {
        if (Keys.WasPressed(Key.Escape))
            Node.Destroy();
    }
}
