/*
 * Builds the views in which skins are looked at and put on: a full gallery with filters and a
 * details pane, and a small picker for use in battle. Build makes the gallery as a page, while
 * ShowOverlay lays either view over another page and removes it again when it closes. Both views
 * make their entries through Choice and have a hidden large preview from AddPreview. Preview uses
 * that same builder to show one skin over a page that has neither view.
 */
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

public static partial class SkinPage
{
    private const string OverlayName = "SkinOverlay";
    private const string PreviewName = "SkinArtPreview";

    /// <summary>The width of a portrait for its height.</summary>
    private const float PortraitShape = 0.75f;

    private static readonly Color Edge = new(0.78f, 0.58f, 0.31f, 0.8f);

    /// <summary>Every skin that there is.</summary>
    public static void Build(Node root) => BuildGallery(root);

    /// <param name="compact">Only the skins of this general, or of the seat that plays it.</param>
    public static void ShowOverlay(Node root, GeneralId id, Player? player, bool compact)
    {
        // An overlay is known by its name under the root, and while one is there a further request
        // does nothing, even for another general or the other view.
        if (root.At(OverlayName).Exists())
            return;
        // The battle view lets the table show through at 0.35, while the gallery covers what is
        // behind it almost fully at 0.99.
        var overlay = RuntimeUiFactory.PanelRect(root, OverlayName, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero, new(0.01f, 0.02f, 0.025f, compact ? 0.35f : 0.99f));
        // Either view gets the overlay's own Destroy as its way to close. That takes the named
        // node away, so the check above lets the next request through. The player is passed only
        // to the compact view.
        if (compact)
            BuildBattleView(overlay).Show(id, player, inBattle: true, overlay.Destroy);
        else
            BuildGallery(overlay).ShowOverlay(id, overlay.Destroy);
    }

    /// <summary>
    /// Returns the page for ShowOverlay, which still has to show a general on it; Build has no use
    /// for the result.
    /// </summary>
    private static AuthoredSkinGalleryPage BuildGallery(Node root)
    {
        root.AddArt("SkinBackdrop", "UI/Progression/PrologueBackdrop", Place.Whole, new(0.4f, 0.48f, 0.5f), stretched: true);
        root.AddRect("SkinShade", Place.Whole, new(0.01f, 0.03f, 0.04f, 0.72f));
        var page = new AuthoredSkinGalleryPage
        {
            backButton = root.AddHeader("皮肤收藏", lineEnd: 1140, "‹ 返回"),
            summary = root.AddText("SkinCount", "", 22, new(0.48f, 0.885f, 0.97f, 0.98f), SecondaryText, Align.Right),
            filterOn = GameplayAssets.Load<Picture>("Pieces/option-chosen")!,
            filterOff = GameplayAssets.Load<Picture>("Pieces/option")!,
        };
        // The two panes split the width, with the cards up to 0.735 and the details from 0.75.
        // Widening one has to narrow the other.
        BuildCards(root.AddPanel("SkinGallery", new(0.03f, 0.045f, 0.735f, 0.875f), Glass, Edge, cut: 24), page);
        BuildDetails(root.AddPanel("SkinGalleryDetails", new(0.75f, 0.045f, 0.97f, 0.875f), Glass, Edge, cut: 24), page);
        (page.preview, page.previewGround, page.previewArt, page.closePreviewButton) = AddPreview(root, 0.95f, new(820, 1020));
        root.BindAs(page);
        return page;
    }

    private static void BuildCards(Node pane, AuthoredSkinGalleryPage page)
    {
        pane.AddText("GalleryHint", "点击皮肤预览与换装", 20, new(0.02f, 0.925f, 0.48f, 0.995f), SecondaryText);
        // The middles of the tabs lie at 0.67, 0.79 and 0.91 of the width. The order is all, free,
        // collected, and the position in the array is all that tells the page which is which, so
        // it must not change alone.
        page.filters = [.. new[] { "全部", "免费", "收藏" }.Select((caption, i) => pane.AddTab($"SkinFilter{i}", caption, 19, Place.Around(new(0.67f + 0.12f * i, 0.961f), Vector2.Zero, new(136, 44))))];
        RuntimeUiFactory.VerticalScrollArea(pane, "AllSkinScroll", new(0.012f, 0.015f), new(0.99f, 0.918f), out var list);
        // Four columns of 304 with three gaps of 16 take 1264 in width before padding.
        list.Add(new Grid { CellSize = new(304, 382), Spacing = new(16), Padding = new(12, 10, 12, 10), Columns = 4 });
        list.Add<SizeFitter>();
        page.content = list;
        page.template = list.AddTemplate(AddCard);
    }

    private static CatalogProductView AddCard(Node list)
    {
        var card = list.AddCard("SkinCard", default, Glass, Edge, 1.5f);
        // The whole card is the button, so a click on the name or the state chooses the skin as
        // well.
        var choose = Clickable(card, null);
        return Choice(card, choose, new(0.014f, 0.22f, 0.986f, 0.987f),
            card.AddText("SkinName", "", 25, new(0.015f, 0.105f, 0.985f, 0.215f, 18, 0, -18, 0), SoftGold),
            card.AddText("GeneralName", "", 18, new(0.015f, 0.01f, 0.62f, 0.112f, 18, 0, 0, 0), SecondaryText),
            card.AddText("Ownership", "", 17, new(0.55f, 0.01f, 0.985f, 0.112f, 0, 0, -18, 0), align: Align.Right));
    }

    /// <summary>
    /// Shared by the gallery card and the battle row, which differ only in what they pass: the row
    /// has no description and smaller corners. The cut should follow the corners of the card, as in
    /// AddRow, where both are 10, or the frame will not lie on the edge.
    /// </summary>
    private static CatalogProductView Choice(Node card, Button choose, Place art, Text name, Text? description, Text state, float cut = 14)
    {
        var (ground, portrait) = card.AddPortrait("Art", art);
        var product = card.AddProduct(portrait, choose, name, description, state);
        product.factionGround = ground;
        // Added last, with no fill and a border of 4 over the whole card, so it marks the choice
        // without covering the art.
        product.SelectedFrame = card.AddPanel("SelectedFrame", Place.Whole, Color.Clear, SoftGold, 4, cut);
        return product;
    }

    private static void BuildDetails(Node pane, AuthoredSkinGalleryPage page)
    {
        page.skinName = pane.AddText("GallerySkinName", "", 29, new(0.015f, 0.905f, 0.985f, 0.985f, 18, 0, -18, 0), SoftGold);
        page.generalName = pane.AddText("GalleryGeneralName", "", 21, new(0.015f, 0.845f, 0.985f, 0.91f, 18, 0, -18, 0), SecondaryText);
        (page.factionGround, page.portrait) = pane.AddPortrait("SkinPortrait", new(0.08f, 0.31f, 0.92f, 0.835f));
        // Needs the line above to have run, as the click area is put on the ground of the
        // portrait.
        page.previewButton = Clickable(page.factionGround.Node, null);
        page.description = pane.AddText("SkinDescription", "", 18, new(0.03f, 0.235f, 0.97f, 0.305f), SecondaryText, Align.Center);
        page.status = pane.AddText("SkinStatus", "", 19, new(0.015f, 0.175f, 0.985f, 0.23f), SoftGold, Align.Center);
        page.useButton = RuntimeUiFactory.Button(pane, "UseSkin", "", new(0.5f, 0.125f), Vector2.Zero, new(310, 56), null, fontSize: 23);
        // The button is made with an empty caption, and the text is fetched from inside it because
        // the words change with the skin.
        page.useCaption = page.useButton.Node.Find<Text>()!;
        page.resetButton = RuntimeUiFactory.Button(pane, "RestoreDefaultArt", "恢复默认原画", new(0.5f, 0.05f), Vector2.Zero, new(260, 44), null, fontSize: 17);
    }

    private static AuthoredSkinPicker BuildBattleView(Node root)
    {
        var panel = root.AddPanel("BattleSkinPanel", Place.Around(new(0.5f), Vector2.Zero, new(700, 480)), new(0.035f, 0.065f, 0.067f, 0.98f), Edge, cut: 24);
        // On a panel of 700 by 480 this is 252 by 336, which keeps the shape of 0.75. A new panel
        // size needs new fractions here.
        var (ground, portrait) = panel.AddPortrait("SkinPortrait", new(0.075f, 0.15f, 0.435f, 0.85f));
        // The area is 0.42 of 480, about 202 high. Two rows of 95 with a gap of 10 need 200, so
        // two is what fits at full height.
        var rows = panel.AddRect("SkinRows", new(0.49f, 0.34f, 0.965f, 0.76f));
        rows.Add(new Column { Spacing = 10, ControlsWidth = true, ControlsHeight = true, ExpandsWidth = true });
        var use = RuntimeUiFactory.Button(panel, "UseSkin", "", new(0.845f, 0.225f), Vector2.Zero, new(160, 46), null, fontSize: 20);
        var picker = new Picker
        {
            title = panel.AddText("SkinTitle", "", 28, new(0.015f, 0.86f, 0.77f, 0.99f, 18, 0, 0, 0), SoftGold),
            closeButton = RuntimeUiFactory.Button(panel, "BackFromSkins", "关闭", new(0.9f, 0.925f), Vector2.Zero, new(94, 42), null, fontSize: 18),
            factionGround = ground,
            portrait = portrait,
            battleSkinName = panel.AddText("ArtName", "", 19, new(0.02f, 0.075f, 0.47f, 0.145f), SoftGold, Align.Center),
            battleEquippedName = panel.AddText("EquippedSkin", "", 18, new(0.49f, 0.77f, 0.98f, 0.86f), SecondaryText),
            status = panel.AddText("SkinStatus", "", 17, new(0.02f, 0.01f, 0.98f, 0.073f), SecondaryText, Align.Center),
            content = rows,
            template = rows.AddTemplate(AddRow),
            previewButton = RuntimeUiFactory.Button(panel, "PreviewSkin", "查看原画", new(0.6f, 0.225f), Vector2.Zero, new(138, 46), null, fontSize: 20),
            useButton = use,
            useCaption = use.Node.Find<Text>()!,
        };
        (picker.preview, picker.previewGround, picker.previewArt, picker.closePreviewButton) = AddPreview(root, 0.38f, new(480, 620));
        // The picker is added only after its fields are filled, the preview included, and
        // ShowOverlay calls Show on it right away.
        return root.Add(picker);
    }

    private static CatalogProductView AddRow(Node list)
    {
        var row = list.AddCard("SkinChoice", default, Glass, Edge, 1, cut: 10);
        // The column on the parent sets the heights of its rows, so the row states the height it
        // wants instead of having a place.
        row.Add(new LayoutElement { PreferredHeight = 95 });
        return Choice(row, Clickable(row, null), new(0.025f, 0.07f, 0.22f, 0.93f),
            row.AddText("SkinName", "", 20, new(0.26f, 0.47f, 0.99f, 0.94f)),
            description: null,
            row.AddText("Ownership", "", 16, new(0.26f, 0.08f, 0.99f, 0.47f), SoftGold), cut: 10);
    }

    /// <summary>One skin at large, over a page that has no place for it.</summary>
    public static void Preview(Node root, GeneralId general, GeneralSkinDefinition? skin)
    {
        // Without a skin there is nothing to show, and a root that already holds a preview node of
        // this name is left as it is.
        if (skin is null || root.At(PreviewName).Exists())
            return;
        var (veil, ground, art, close) = AddPreview(root, 0.95f, new(820, 1020));
        // The veil comes hidden from AddPreview. The added component gets the art, the ground and
        // the close button before Show is called with the general and the portrait of this skin.
        veil.Add(new AuthoredSkinArtPreview { FullArt = art, Close = close, sheet = ground }).Show(general, GeneralSkinCatalog.Portrait(general, skin.Id));
        BringToFront(veil);
    }

    /// <summary>One skin at large, over everything else.</summary>
    private static (Node Veil, Image Ground, Image Art, Button Close) AddPreview(Node root, float darkness, Vector2 size)
    {
        var veil = RuntimeUiFactory.PanelRect(root, PreviewName, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero, Color.Black.Alpha(darkness));
        // Hidden from the start, since both views build their preview along with the rest, long
        // before a skin is opened.
        veil.Active = false;
        var panel = veil.AddPanel("Panel", Place.Around(new(0.5f), Vector2.Zero, size), Glass, Edge, cut: 24);
        // The height of the art follows from the panel and the width from the height, so the shape
        // holds at either size. A panel of 820 by 1020 gives about 635 by 847, one of 480 by 620
        // about 386 by 515.
        var height = 0.83f * size.Y;
        var (ground, art) = panel.AddPortrait("FullSkinArt", Place.Around(new(0.5f, 0.545f), Vector2.Zero, new(PortraitShape * height, height)));
        var close = RuntimeUiFactory.Button(panel, "CloseArt", "返回预览", new(0.5f, 0.065f), Vector2.Zero, new(200, 48), null, fontSize: 22);
        return (veil, ground, art, close);
    }

    /// <summary>Has words of its own for the same.</summary>
    private sealed class Picker : AuthoredSkinPicker
    {
        /// <summary>
        /// The first match counts. A skin in use says so even if it is free, and a free one is
        /// never called owned. Ownership is looked at only where the skin can be changed; elsewhere
        /// an owned skin of 500 coins reads "商店 · 500 铜钱".
        /// </summary>
        protected override string StateOf(GeneralSkinDefinition skin)
            => skin.Id == Equipped ? "使用中"
                : skin.Coins == 0 ? "免费"
                : CanEdit && ProfileService.OwnsSkin(skin.Id) ? "已拥有"
                : $"商店 · {skin.Coins} 铜钱";

        protected override bool Equip()
        {
            var isEquipped = base.Equip();
            // Written after the base call so that these words are the ones that remain, whether it
            // worked or not.
            status.Content = isEquipped ? "已换装 · 已自动保存" : "暂时无法使用此皮肤";
            return isEquipped;
        }
    }
}
