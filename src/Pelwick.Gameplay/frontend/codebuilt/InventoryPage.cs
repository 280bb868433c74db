/*
 * Builds the inventory: a list of items with category tabs on the left, the selected item with its
 * picture and buttons on the right. Build creates an AuthoredInventoryPage, lets BuildList and
 * BuildDetail fill in its fields, and binds it to the root at the end. The texts of the rows and
 * of the selected item start empty, and the buttons made here get no action, so both are left to
 * the bound page.
 */
using static Pelwick.Gameplay.GameUiTheme;
using static Pelwick.Gameplay.PagePieces;

namespace Pelwick.Gameplay;

/// <summary>Everything that the player owns and can spend.</summary>
public static class InventoryPage
{
    /// <summary>
    /// The number of rows made in advance. The heading takes its number from Holdings.Count
    /// instead, so the two have to be kept in step by hand.
    /// </summary>
    private const int Kinds = 6;

    /// <summary>
    /// One tab is made for each entry, in this order, so an index into the page's tabs is also an
    /// index into this array. The text also becomes part of the tab's node name.
    /// </summary>
    private static readonly string[] Categories = ["全部", "道具", "材料"];
    private static readonly Color Ground = new(0.025f, 0.04f, 0.041f, 0.94f);
    private static readonly Color Niche = new(0.035f, 0.052f, 0.05f, 0.94f);
    private static readonly Color NicheEdge = new(0.68f, 0.51f, 0.28f, 0.62f);

    public static void Build(Node root)
    {
        root.AddArt("InventoryBackdrop", "UI/Progression/ShopBackdrop", Place.Whole, Color.White.Alpha(0.76f), stretched: true);
        root.AddRect("InventoryVeil", Place.Whole, new(0.01f, 0.02f, 0.022f, 0.46f));
        root.AddPanel("InventoryOuterFrame", new(0, 0, 1, 1, 15, 15, -15, -15), Color.Clear, Bronze, cut: 30);

        var page = new AuthoredInventoryPage
        {
            backButton = root.AddHeader("背 包", lineEnd: 1312),
            slotLabel = root.AddText("SlotLabel", "", 23, new(1, 1, 1, 1, -580, -106, -67, -36), SecondaryText, Align.Right),
            tabOn = GameplayAssets.Load<Picture>("Pieces/option-chosen"),
            tabOff = GameplayAssets.Load<Picture>("Pieces/option"),
        };
        BuildList(root.AddPanel("ItemListPane", new(0, 0, 0.43f, 0.82f, 65, 77, -12, 0), Ground, Bronze), page);
        BuildDetail(root.AddPanel("SelectedItemPane", new(0.43f, 0, 1, 0.82f, 17, 77, -65, 0), Ground, Bronze), page);
        // Comes last, because the page is a bare object until then and needs the fields that both
        // panes have filled.
        root.BindAs(page);
    }

    private static void BuildList(Node pane, AuthoredInventoryPage page)
    {
        var categories = pane.AddRow("Categories", new(0, 1, 1, 1, 28, -75, -28, -18), 10, stretched: true);
        page.tabs = [.. Categories.Select(category => categories.AddTab($"{category}Tab", category, 24))];
        pane.AddText("ListTitle", "物资一览", 33, new(0, 1, 1, 1, 31, -134, -31, -88), bold: true);
        // The count is read once, while the page is built.
        pane.AddText("ListCount", $"{AuthoredInventoryPage.Holdings.Count} 种物资", 20, new(0, 1, 1, 1, 31, -130, -32, -91), SecondaryText, Align.Right);

        RuntimeUiFactory.VerticalScrollArea(pane, "ItemScroll", new(0.04f, 0.03f), new(0.96f, 0.8f), out var list);
        // The column sets the width of the rows but not their height, which is why AddItem sets
        // one. Six rows need 6 × 158 + 5 × 14 = 1018 units, and the fitter stretches the list to
        // that.
        list.Add(new Column { Spacing = 14, ControlsWidth = true, ExpandsWidth = true });
        list.Add<SizeFitter>();
        // The index is ignored: all rows start out alike and empty.
        page.rows = [.. Enumerable.Range(0, Kinds).Select(_ => list.AddTemplate(AddItem))];
    }

    private static InventoryItemView AddItem(Node list)
    {
        var row = list.AddPanel("Item", default, Color.White, new(0.62f, 0.48f, 0.28f, 0.6f), 1.5f);
        row.Height = 158;
        // Fixed to the middle of the left edge and square: 146 - 23 = 123 wide and 63 + 60 = 123
        // high. The texts start at 165, so a wider field would run into them.
        var niche = row.AddPanel("IconField", new(0, 0.5f, 0, 0.5f, 23, -60, 146, 63), Niche, NicheEdge, 1);
        return row.Add(new InventoryItemView
        {
            button = Clickable(row, null),
            background = row.Get<Plate>()!,
            art = niche.AddFrame("Icon", new(0, 0, 1, 1, 11, 8, -11, -8)),
            title = row.AddText("Name", "", 32, new(0, 0.48f, 1, 0.92f, 165, 0, -135, 0), bold: true),
            summary = row.AddText("Summary", "", 21, new(0, 0.12f, 1, 0.49f, 165, 0, -135, 0), SecondaryText),
            amount = row.AddText("Amount", "", 27, new(1, 0.1f, 1, 0.92f, -168, 0, -24, 0), SoftGold, Align.Right, bold: true),
            selectedRail = row.AddRect("SelectedRail", new(0, 0, 0, 1, 0, 14, 8, -5), SoftGold),
        });
    }

    private static void BuildDetail(Node pane, AuthoredInventoryPage page)
    {
        var stage = pane.AddPanel("ArtStage", new(0.018f, 0.4f, 0.982f, 0.98f), Niche, NicheEdge, 1.5f);
        // A faint seal behind the item; it has to be added before the picture to stay behind it.
        stage.AddArt("BronzeSeal", "UI/BronzeMedallion", new(0.3f, 0.01f, 0.7f, 0.99f), new(1, 0.75f, 0.4f, 0.13f));
        page.art = stage.AddFrame("SelectedArt", new(0.29f, 0.07f, 0.71f, 0.96f));

        var details = pane.AddRect("ItemDetails", new(0, 0, 1, 0.4f, 36, 20, -36, -10));
        page.category = details.AddText("Category", "", 20, new(0, 0.82f, 1, 0.98f, 4, 0, -4, 0), SoftGold, bold: true);
        page.title = details.AddText("Name", "", 46, new(0, 0.65f, 0.7f, 0.87f, 3, 0, 0, 0), bold: true);
        page.amount = details.AddText("Quantity", "", 28, new(0.68f, 0.66f, 1, 0.86f, 0, 0, -5, 0), SoftGold, Align.Right, bold: true);
        details.AddRect("Divider", new(0, 0.62f, 1, 0.62f, 0, 0, 0, 2), Bronze);
        // Ends at 0.61 of the width to leave room for the use button, which is centred at 0.78 on
        // the right.
        page.description = details.AddText("Description", "", 24, new(0, 0.31f, 0.61f, 0.59f, 3, 0, -3, 0), align: Align.TopLeft);
        page.useHint = details.AddText("UseHint", "当前存档持有物资", 18, new(0, 0.23f, 1, 0.33f, 3, 0, 0, 0), SecondaryText);
        page.shopButton = JumpButton(details, "ToShop", "前往商店", new(0, 0, 0.47f, 0.21f));
        page.recruitButton = JumpButton(details, "ToRecruit", "前往招募", new(0.53f, 0, 1, 0.21f));
        // The caption is left empty here, unlike those of the two jump buttons.
        page.useButton = RuntimeUiFactory.Button(details, "UseExperiencePack", "", new(0.78f, 0.49f), Vector2.Zero, new(290, 52), null, fontSize: 22);
    }

    /// <summary>
    /// Gives the shop and recruitment buttons the same look; the place passed in decides which half
    /// of the bottom edge is filled.
    /// </summary>
    private static Button JumpButton(Node parent, string name, string caption, Place place)
        => parent.AddGoldButton(name, place, $"{caption}   ›", 27, new(0, 0, 1, 1, 25, 0, -25, 0));
}
