/*
 * Builds the shop: a header with three balances, a column of category tabs, and three sections
 * laid over the same area for items, generals and skins. Build creates a Counter, the page object
 * that the other methods fill with the buttons, texts and templates they make, and binds it to the
 * root at the end. Buttons are made without a handler and are reached through the page's fields.
 * Counter changes some of the wording of an offer and sends skin previews to SkinPage.
 */
using static Pelwick.Gameplay.GameUiTheme;
using static Pelwick.Gameplay.PagePieces;

namespace Pelwick.Gameplay;

public static partial class ShopPage
{
    private static readonly Color Ground = new(0.025f, 0.04f, 0.041f, 0.95f);
    private static readonly Color Card = new(0.065f, 0.078f, 0.071f, 0.97f);

    public static void Build(Node root)
    {
        root.AddArt("ShopBackdrop", "UI/Progression/ShopBackdrop", Place.Whole, stretched: true);
        root.AddRect("ShopVeil", Place.Whole, new(0.01f, 0.02f, 0.022f, 0.54f));
        root.AddPanel("ShopFrame", new(0, 0, 1, 1, 15, 15, -15, -15), Color.Clear, Bronze, cut: 30);

        // The page must exist before the Build methods below run, because they write their
        // controls into it. SafeContent is set here since Counter opens the skin views over it.
        var page = new Counter
        {
            SafeContent = root,
            backButton = root.AddHeader("商 店", lineEnd: 1010),
            coins = Resource(root, "Coins", "铜钱", "Coin", -715),
            tickets = Resource(root, "Tickets", "招募令", "RecruitTicket", -450),
            shards = Resource(root, "Shards", "通用碎片", "Shard", -185),
            status = root.AddText("TransactionStatus", "选择商品，购买或兑换后自动保存", 22, new(0.2f, 0.035f, 0.966f, 0.083f, 12, 0, 0, 0), SecondaryText, bold: true),
        };
        BuildCategories(root.AddPanel("ShopCategories", new(0, 0, 0.184f, 0.83f, 65, 108, 0, 0), Ground, Bronze), page);

        var content = root.AddPanel("ShopContent", new(0.2f, 0.1f, 0.966f, 0.83f), Ground, Bronze);
        // The order is that of the tabs in BuildCategories: items, exchange, skins. The indices 0
        // to 2 below rely on it too, so a new section has to be added in the same position in both
        // lists.
        page.sections = [.. new[] { "ItemShopPage", "GeneralExchangePage", "SkinShopPage" }.Select(name => content.AddRect(name, Place.Whole))];
        BuildItems(page.sections[0], page);
        BuildExchange(page.sections[1], page);
        BuildSkins(page.sections[2], page);
        // The purchase dialog belongs to the root and not to a section, so one dialog serves
        // items, exchange and skins alike.
        BuildPurchase(root, page);
        root.BindAs(page);
    }

    /// <summary>
    /// Returns only the amount, the one text that changes; the panel, icon and title stay as built.
    /// The x is measured from the right edge to the middle of the panel, hence negative.
    /// </summary>
    private static Text Resource(Node root, string name, string title, string art, float x)
    {
        var panel = root.AddPanel(name, Place.Around(Vector2.One, new(x, -73), new(255, 68)), Ground, Bronze, 1);
        panel.AddArt("Icon", $"UI/Progression/{art}", new(0.025f, 0.15f, 0.23f, 0.85f));
        panel.AddText("Name", title, 17, new(0.26f, 0.56f, 0.95f, 0.95f), SecondaryText, bold: true);
        return panel.AddText("Amount", "0", 27, new(0.26f, 0.08f, 0.95f, 0.59f), SoftGold, bold: true).OnOneLine(17);
    }

    private static void BuildCategories(Node pane, AuthoredShopPage page)
    {
        pane.AddText("CategoryTitle", "商店分类", 29, new(0.08f, 0.87f, 0.92f, 0.97f), align: Align.Center, bold: true);
        page.tabs = [Tab(pane, "ItemShopTab", "道具商店", 0.77f), Tab(pane, "GeneralExchangeTab", "武将兑换", 0.65f), Tab(pane, "SkinShopTab", "武将皮肤", 0.53f)];
        pane.AddArt("CategorySeal", "UI/BronzeMedallion", new(0.2f, 0.315f, 0.8f, 0.475f), new(1, 0.78f, 0.38f, 0.16f));
        pane.AddText("StoreNote", "铜钱购买道具与皮肤\n碎片兑换武将", 21, new(0.08f, 0.19f, 0.92f, 0.31f), SecondaryText, Align.Center, bold: true);
        page.recruitButton = RuntimeUiFactory.Button(pane, "GoRecruit", "前往招募  ›", new(0.5f, 0.105f), Vector2.Zero, new(238, 62), null, fontSize: 24);
    }

    private static Button Tab(Node pane, string name, string caption, float y)
    {
        var tab = RuntimeUiFactory.Button(pane, name, caption, new(0.5f, y), Vector2.Zero, new(238, 74), null, fontSize: 29);
        // The strip is made on all three tabs, 4 high and inset by 24 at the sides. Which tab is
        // the chosen one is not settled here.
        tab.Node.AddRect("SelectedRule", new(0, 0, 1, 0, 24, 8, -24, 12), Gold);
        return tab;
    }

    private static void PageTitle(Node pane, string title, string subtitle)
    {
        pane.AddText("SectionTitle", title, 41, new(0.032f, 0.885f, 0.58f, 0.98f), bold: true);
        pane.AddText("SectionSubtitle", subtitle, 22, new(0.034f, 0.825f, 0.94f, 0.885f), SecondaryText, bold: true);
        pane.AddRect("SectionRule", new(0.032f, 0.813f, 0.968f, 0.813f, 0, 0, 0, 2), Bronze);
    }

    private static void BuildItems(Node pane, AuthoredShopPage page)
    {
        PageTitle(pane, "道具商店", "购买后存入背包 · 经验包可在背包使用");
        // Four cards are built at once instead of one template, as their places are worked out
        // from their number and not by a grid.
        page.items = [.. Enumerable.Range(0, 4).Select(i => AddItem(pane, i))];
    }

    private static CatalogProductView AddItem(Node pane, int number)
    {
        // Even numbers go left and odd ones right, and the whole-number division gives the row.
        // Number 3 is in row 1 on the right: x 0.515, y 0.425 - 0.39 = 0.035. Cards are 0.46 by
        // 0.35, so columns are 0.03 apart and rows 0.04.
        var (x, y) = (number % 2 == 0 ? 0.025f : 0.515f, 0.425f - number / 2 * 0.39f);
        var card = pane.AddPanel($"Product{number}", new(x, y, x + 0.46f, y + 0.35f), Card, Bronze);
        // Adding 4 keeps the column and goes two rows down, so another card made from number 0 is
        // Product4 at y 0.425 - 0.78 = -0.355. It has the same function itself and can be followed
        // by Product8.
        card.MakeAnother = _ => AddItem(pane, number + 4).Node;
        var art = card.AddFrame("ItemArt", new(0.025f, 0.25f, 0.28f, 0.94f));
        // The price is written in ink.
        card.AddPanel("PriceTag", new(0.31f, 0.27f, 0.55f, 0.46f), WarmWhite, Bronze, 1, cut: 10);
        card.AddArt("PriceIcon", "UI/Progression/Coin", new(0.32f, 0.285f, 0.4f, 0.445f));
        // The caption is empty, like the texts below, because the card is built before it has a
        // product.
        var buy = RuntimeUiFactory.Button(card, "Buy", "", new(0.73f, 0.14f), Vector2.Zero, new(240, 54), null);
        return card.AddProduct(art, buy,
            card.AddText("ProductName", "", 36, new(0.31f, 0.7f, 0.96f, 0.96f), bold: true),
            card.AddText("ProductDescription", "", 21, new(0.31f, 0.47f, 0.96f, 0.7f), SecondaryText, bold: true),
            card.AddText("Held", "", 21, new(0.035f, 0.035f, 0.42f, 0.22f), SecondaryText, bold: true),
            card.AddText("Price", "", 29, new(0.42f, 0.27f, 0.54f, 0.46f), bold: true));
    }

    private static void BuildExchange(Node pane, AuthoredShopPage page)
    {
        // The price is read from ProfileService, so the sentence changes along with it.
        PageTitle(pane, "武将兑换", $"{ProfileService.GeneralShardPrice} 枚通用碎片兑换 1 名未拥有武将");
        page.exchangeCount = pane.AddText("AvailableCount", "", 24, new(0.64f, 0.88f, 0.96f, 0.97f), SoftGold, Align.Right, bold: true);
        var scroll = RuntimeUiFactory.VerticalScrollArea(pane, "GeneralProducts", new(0.025f, 0.025f), new(0.975f, 0.8f), out var list);
        scroll.Sensitivity = 62;
        // Four columns of 318 with three gaps of 18 take 1326 in width, padding not counted. A
        // wider card or a fifth column has to be weighed against the width of the section.
        list.Add(new Grid { CellSize = new(318, 344), Spacing = new(18), Padding = new(15, 12, 15, 20), Columns = 4 });
        list.Add<SizeFitter>();
        page.exchangeContent = list;
        page.portraitTemplate = list.AddTemplate(AddGeneral);
        // The page gets the node and not the text, because the words are fixed and only its being
        // shown can change. It lies over the middle of the list.
        page.allOwned = pane.AddText("AllOwned", "已拥有全部武将", 34, new(0.06f, 0.25f, 0.94f, 0.69f), SoftGold, Align.Center, bold: true).Node;
    }

    private static CatalogProductView AddGeneral(Node list)
    {
        // The place is left at its default because the grid on the list gives the card its cell of
        // 318 by 344.
        var card = list.AddPanel("Exchange", default, Card, Bronze, cut: 10);
        var (ground, portrait) = card.AddPortrait("Portrait", new(0.025f, 0.43f, 0.975f, 0.975f));
        var buy = RuntimeUiFactory.Button(card, "ExchangeButton", "", new(0.5f, 0.12f), Vector2.Zero, new(258, 52), null, fontSize: 23);
        var product = card.AddProduct(portrait, buy,
            card.AddText("GeneralName", "", 28, new(0.045f, 0.29f, 0.955f, 0.425f), align: Align.Center, bold: true),
            card.AddText("GeneralInfo", "", 19, new(0.06f, 0.215f, 0.94f, 0.295f), SecondaryText, Align.Center, bold: true));
        // The portrait comes with a ground of its own, which AddProduct is not given, so it is set
        // on the product afterwards.
        product.factionGround = ground;
        return product;
    }

    private static void BuildSkins(Node pane, AuthoredShopPage page)
    {
        PageTitle(pane, "武将皮肤", $"收藏皮肤每款 {ProfileService.SkinPrice} 铜钱 · 六款国风新皮肤在皮肤页面免费使用");
        page.skinContent = pane.AddRow("Skins", new(0.035f, 0.03f, 0.965f, 0.795f), 73, stretched: true);
        page.skinTemplate = page.skinContent.AddTemplate(AddSkin);
    }

    private static CatalogProductView AddSkin(Node row)
    {
        var card = row.AddPanel("SkinProduct", default, Card, Bronze);
        // The art is put inside this window and not straight on the card, so that the window can
        // be clicked for a preview while the buy button below it stays separate.
        var window = card.AddRect("SkinProductClip", new(0.015f, 0.31f, 0.985f, 0.985f));
        var buy = RuntimeUiFactory.Button(card, "BuySkin", "", new(0.5f, 0.075f), Vector2.Zero, new(350, 64), null, fontSize: 25);
        var product = card.AddProduct(window.AddFrame("SkinProductArt", Place.Whole), buy,
            card.AddText("SkinName", "", 27, new(0.02f, 0.22f, 0.98f, 0.315f), align: Align.Center, bold: true),
            status: card.AddText("SkinOwned", "", 21, new(0.035f, 0.14f, 0.965f, 0.22f), SoftGold, Align.Center, bold: true));
        product.previewButton = Clickable(window, null);
        return product;
    }

    private static void BuildPurchase(Node root, AuthoredShopPage page)
    {
        page.purchaseResult = RewardIconStrip.AddDialog(root);
        // One dialog is stored in two fields: as the page's general dialog and as the purchase
        // dialog. Replacing it means setting both.
        page.dialog = page.purchaseDialog = MenuOverlayUi.Question(root, "PurchaseConfirmation", new(850, 560), new(0.72f, 0.44f, 0.94f, 0.61f), 40);
        // The rest of the dialog is placed inside its inner window, found by name, so the
        // fractions below are parts of the window of 850 by 560 and not of the screen.
        var window = page.purchaseDialog.Node.At("Window")!;
        page.purchaseRewards = RewardIconStrip.Add(window, "ProductPreview", new(0.06f, 0.31f, 0.48f, 0.75f));
        window.AddText("CostLabel", "需要支付", 24, new(0.55f, 0.62f, 0.95f, 0.73f), SecondaryText, Align.Center);
        page.CostIcon = window.AddFrame("CostIcon", new(0.56f, 0.43f, 0.7f, 0.62f));
        page.Available = window.AddText("Available", "", 22, new(0.53f, 0.31f, 0.96f, 0.42f), SecondaryText, Align.Center);
    }

    /// <summary>Has words of its own for the same, and other ways to its skins.</summary>
    private sealed class Counter : AuthoredShopPage
    {
        /// <summary>
        /// Exchange is asked first and would win over skin if an offer were both. Exchange and
        /// items keep the base words except for refusal and hint, and skins get a full set of their
        /// own. An item at a price of 300 is refused with "铜钱不足，需要 300 铜钱".
        /// </summary>
        protected override Words WordsFor(Offer offer)
            => offer.IsExchange ? base.WordsFor(offer) with { Refusal = "碎片不足或已拥有该武将", Hint = "碎片不足或已拥有该武将" }
                : offer.IsSkin ? new(SkinTitle, "确认购买", "皮肤解锁成功", "购买失败：铜钱不足或已拥有皮肤", "铜钱不足")
                : base.WordsFor(offer) with { Refusal = $"铜钱不足，需要 {offer.Price} 铜钱", Hint = "铜钱不足" };

        protected override string Describe(GeneralDefinition general) => $"{general.Faction}  ·  {general.MaxHp} 体力";

        /// <summary>
        /// The picture passed in is not used: Preview looks up the portrait itself from the general
        /// and the id of the skin.
        /// </summary>
        protected override void OpenSkin(GeneralSkinDefinition skin, Picture? sprite) => SkinPage.Preview(SafeContent, skin.General, skin);

        protected override void OpenSkinGallery(GeneralSkinDefinition skin) => SkinPage.Show(SafeContent, skin.General, null);
    }
}
