/*
 * Shows one of three sections at a time and sells what is in it. Callers from other pages leave
 * their wish in a static field through OpenAt and load the shop scene; Bind then opens that tab,
 * points out the card and clears the wish. Select switches the sections and RefreshProducts fills
 * the cards of the visible one. Each card carries an Offer, which Confirm passes to the purchase
 * dialog together with the words for the outcome.
 */
namespace Pelwick.Gameplay;

/// <summary>Sells things and skins for coins, and generals for shards.</summary>
public class AuthoredShopPage() : AuthoredScenePage("Shop page")
{
    /// <summary>
    /// These three numbers index both tabs and sections, so the scene has to hold both arrays in
    /// this order.
    /// </summary>
    private const int Things = 0;
    private const int Generals = 1;
    private const int Skins = 2;

    private static readonly Color IdleTab = new(0.56f, 0.66f, 0.72f);

    /// <summary>
    /// The balance is a function that goes through ProfileService.Data at each call, so a purchase
    /// shows in the next reading without anything being reset here.
    /// </summary>
    private static readonly Currency Coins = new("铜钱", "Coin", () => ProfileService.Data.currency!.coins);
    private static readonly Currency Shards = new("通用碎片", "Shard", () => ProfileService.Data.currency!.souls);

    /// <summary>
    /// The position in this list decides which card shows the goods, as ShowGoods pairs them by
    /// index. Prices and texts are worked out once, when the list is made; the number held is asked
    /// for anew at each showing.
    /// </summary>
    internal static readonly List<Goods> Shelf =
    [
        new("招募令", "RecruitTicket", "招募1名武将，重复获得通用碎片。", ProfileService.ShopTicketPrice,
            () => ProfileService.Data.currency!.recruitTickets, ProfileService.TryBuyRecruitTicket),
        Item(InventoryItemId.LuckCard, "开局更换整手手牌，每次消耗1张。"),
        Item(InventoryItemId.GeneralRerollCard, "每张更换一个候选武将，每个候选限换1次。"),
        Item(InventoryItemId.ExperiencePack, $"使用后获得{ProfileService.ExperiencePackGain}账号经验。"),
    ];

    /// <summary>
    /// Has to stand below Shelf: static fields are set in the order of the text, and above it the
    /// list would still be null.
    /// </summary>
    private static readonly Goods Tickets = Shelf[0];

    /// <summary>What the player comes for, and its tab. Only the next shop opens there.</summary>
    private static (int Tab, object? Goods) wanted;

    public Button backButton = null!;
    public Button recruitButton = null!;
    public Text coins = null!;
    public Text tickets = null!;
    public Text shards = null!;
    public Text status = null!;

    [Count(3)]
    public Button[] tabs = null!;
    [Count(3)]
    public Node[] sections = null!;

    /// <summary>
    /// The scene brings four cards, and Bind lengthens the array when the shelf holds more. With
    /// four cards items[^4] is the first; once there are five it is the second, so the copies
    /// repeat the four in turn.
    /// </summary>
    [Count(4)]
    public CatalogProductView[] items = null!;

    public CatalogProductView portraitTemplate = null!;
    public Node exchangeContent = null!;
    public Text exchangeCount = null!;
    public Node allOwned = null!;

    public CatalogProductView skinTemplate = null!;
    public Node skinContent = null!;

    public AuthoredActionDialog dialog = null!;
    public AuthoredActionDialog purchaseDialog = null!;
    public AuthoredRewardStrip purchaseRewards = null!;
    public Text Available = null!;
    public Image CostIcon = null!;
    public AuthoredRewardDialog purchaseResult = null!;

    /// <summary>The whole page, over which a skin is shown in full size.</summary>
    public Node SafeContent = null!;

    /// <summary>
    /// Both are null until Bind has run, and their rows exist only after their section has been
    /// shown.
    /// </summary>
    private CopiedRows<CatalogProductView>? generals;
    private CopiedRows<CatalogProductView>? skins;
    private string usualStatus = "";

    public static void OpenAt(GeneralId general) => OpenAt(Generals, general);

    /// <summary>Opens it for whoever wants more generals.</summary>
    public static void OpenForGenerals() => OpenAt(ProfileService.ExchangesNext ? Generals : Things, null);

    public static void OpenAt(GeneralSkinDefinition skin) => OpenAt(Skins, skin);

    /// <param name="thing">The name of something in the bag; shards lead to what they buy.</param>
    public static void OpenAt(string thing) => OpenAt(thing == Shards.Name ? Generals : Things, Shelf.Find(goods => goods.Name == thing));

    /// <summary>
    /// The order matters: cards and row copies must exist before Select fills them, and Select must
    /// run before a card can be looked up and pointed out.
    /// </summary>
    protected override void Bind()
    {
        backButton.OnClick(Open(GameSession.MainMenuScene));
        recruitButton.OnClick(Open(GameSession.RecruitmentScene));
        tabs.OnClick(Select);
        dialog.Close();
        // Further stalls have the same colours in turn.
        while (items.Length < Shelf.Count)
            items = [.. items, items[^4].Copy(items[0].Node.Parent)];
        generals = new(portraitTemplate, exchangeContent);
        skins = new(skinTemplate, skinContent);
        // Kept before Select, which writes this text back on every change of tab and so wipes the
        // message of the last purchase.
        usualStatus = status.Content;
        // Without a wish the tab is 0, the section of things.
        Select(wanted.Tab);
        // Looks for the wish among the generals, then the skins, then the shelf. If nothing was
        // wanted, FindIndex gives -1, ElementAtOrDefault turns that into null, and PointOut does
        // nothing.
        PointOut(generals.RowOf(wanted.Goods) ?? skins.RowOf(wanted.Goods)
            ?? items.ElementAtOrDefault(Shelf.FindIndex(goods => goods.Equals(wanted.Goods))));
        // The field is static and outlives the page; left as it is, the wish would steer the next
        // visit too.
        wanted = default;
    }

    /// <summary>
    /// Sections must be switched before RefreshProducts, which finds the category by looking for
    /// the active section.
    /// </summary>
    public void Select(int category)
    {
        for (var i = 0; i < tabs.Length; i++)
        {
            var (tab, selected) = (tabs[i].Node, i == category);
            sections[i].Active = selected;
            tab.Get<Image>()!.Color = selected ? Color.White : IdleTab;
            tab.Find<Text>()!.Color = selected ? GameUiTheme.SoftGold : GameUiTheme.SecondaryText;
            // The rule below a tab is optional, so a tab without that child is passed over.
            if (tab.At("SelectedRule") is { } rule)
                rule.Active = selected;
        }
        status.Content = usualStatus;
        RefreshProducts();
    }

    /// <summary>Only what is in sight: most of the time of the whole page would go into the generals.</summary>
    public void RefreshProducts()
    {
        coins.Content = $"{Coins.Balance()}";
        shards.Content = $"{Shards.Balance()}";
        tickets.Content = $"{ProfileService.Data.currency!.recruitTickets}";

        var category = Array.FindIndex(sections, section => section.Active);
        if (category == Things)
            ShowGoods();
        else if (category == Generals)
            ShowGenerals();
        else
            skins!.Show(GeneralSkinCatalog.All.Where(skin => skin.Coins > 0).ToList(), Show);
        // Comes last because showing the cards sets IsOpen on their step buttons, and the choice
        // of the orange one depends on it.
        sections[category].Get<AuthoredNextStep>()?.Refresh();
    }

    /// <summary>
    /// While a scene is busy the request is dropped and the earlier wish stays untouched. Otherwise
    /// the wish is stored before the load, so that it is there when the new page binds.
    /// </summary>
    private static void OpenAt(int tab, object? goods)
    {
        if (GameplayScenes.IsBusy)
            return;
        wanted = (tab, goods);
        GameSession.Load(GameSession.ShopScene);
    }

    /// <summary>Brings a card into sight, as if the pointer were on it.</summary>
    private static void PointOut(CatalogProductView? card)
    {
        if (!card.Exists())
            return;
        card.Node.Above<ScrollView>()?.Reveal(card.Node);
        card.Node.Above<AuthoredNextStep>()?.Point(card.actionButton.Node.Get<AuthoredStepButton>());
    }

    /// <summary>
    /// Runs over the cards and not the goods, so the shelf must never be shorter than the array of
    /// cards.
    /// </summary>
    private void ShowGoods()
    {
        for (var i = 0; i < items.Length; i++)
            Show(items[i], Shelf[i]);
    }

    /// <summary>
    /// Offers only generals that the player lacks; the count and the notice for a full collection
    /// come from the same list, so they agree with the cards.
    /// </summary>
    private void ShowGenerals()
    {
        var missing = GeneralCatalog.CreateSelectablePool().FindAll(general => !ProfileService.HasGeneral(general));
        exchangeCount.Content = $"可兑换 {missing.Count} 名";
        allOwned.Active = missing.Count == 0;
        generals!.Show(missing, Show);
    }

    /// <summary>
    /// The button stays available when coins are short: only the price changes colour, and the card
    /// is not open as a next step.
    /// </summary>
    private void Show(CatalogProductView card, Goods goods)
    {
        var art = Icon(goods.Art);
        var offer = new Offer(goods.Name, art, goods.Price, Coins, goods.Buy, "购买成功 · 已存入背包");
        // Tickets remain on sale when every general is owned, but the text then says that they
        // yield shards only, and the card is not suggested as the next step.
        var bringsNobody = goods == Tickets && ProfileService.HasAllGenerals;
        var detail = bringsNobody ? "已拥有全部武将，招募只得通用碎片。" : goods.Detail;
        card.Bind($"{goods.Name} ×1", detail, $"持有 × {goods.Held()}", art, portrait: false, "购买", () => Confirm(offer), null, available: true);
        card.Price!.Content = $"{goods.Price}";
        card.Price.Color = offer.IsPayable ? GameUiTheme.InkText : GameUiTheme.WarningOnPaper;
        MarkStep(card, offer.IsPayable && !bringsNobody);
    }

    /// <summary>
    /// Here, unlike with things and skins, the card is available only if the shards suffice.
    /// </summary>
    private void Show(CatalogProductView card, GeneralId id)
    {
        const int Price = ProfileService.GeneralShardPrice;
        var general = GeneralCatalog.Get(id);
        var portrait = BattlePortraits.GetForGeneral(id);
        var offer = new Offer(general.Name, portrait, Price, Shards, () => ProfileService.TryExchangeGeneral(id), "兑换成功 · 已加入武将名录");
        card.ShowFaction(id);
        card.Bind(general.Name, Describe(general), $"{Price} 通用碎片", portrait, portrait: true,
            GameUiTheme.Price($"{Price} 碎片兑换", offer.IsPayable), () => Confirm(offer), null, offer.IsPayable);
        MarkStep(card, offer.IsPayable);
    }

    /// <summary>
    /// An owned skin leads to the gallery and any other to the purchase dialog. A skin may be
    /// bought before its general is owned; only the texts and the suggestion as next step take
    /// account of that.
    /// </summary>
    private void Show(CatalogProductView card, GeneralSkinDefinition skin)
    {
        var portrait = GeneralSkinCatalog.Portrait(skin.General, skin.Id);
        var hasGeneral = ProfileService.HasGeneral(skin.General);
        var success = $"已解锁 {skin.Name} · {(hasGeneral ? "可在皮肤页面使用" : "拥有武将后可使用")}";
        var offer = new Offer(skin.Name, portrait, skin.Coins, Coins, () => ProfileService.TryBuySkin(skin.Id), success) { IsSkin = true };
        var isOwned = ProfileService.OwnsSkin(skin.Id);
        var isStep = !isOwned && hasGeneral && offer.IsPayable;
        card.Bind($"{GeneralCatalog.Get(skin.General).Name} · {skin.Name}", skin.Description,
            isOwned ? "已拥有 · 永久皮肤" : hasGeneral ? $"{skin.Coins} 铜钱 · 永久皮肤" : "尚未拥有武将", portrait, portrait: true,
            isOwned ? "查看 / 使用" : GameUiTheme.Price($"购买 · {skin.Coins} 铜钱", offer.IsPayable),
            () =>
            {
                // Ownership is asked again at the click, because the card may have been filled
                // before the skin was bought.
                if (ProfileService.OwnsSkin(skin.Id))
                    OpenSkinGallery(skin);
                else
                    Confirm(offer);
            },
            () => OpenSkin(skin, portrait), available: true);
        card.state.Color = isOwned || isStep ? GameUiTheme.SoftGold : GameUiTheme.Warning;
        MarkStep(card, isStep);
    }

    private static void MarkStep(CatalogProductView card, bool isOpen)
    {
        if (card.actionButton.Node.Get<AuthoredStepButton>() is { } step)
            step.IsOpen = isOpen;
    }

    /// <summary>
    /// The callback puts the success text of the offer or the refusal on the page. The hint in the
    /// dialog is written in both cases.
    /// </summary>
    private void Confirm(Offer offer)
    {
        var (currency, words) = (offer.Currency, WordsFor(offer));
        ShopPage.ShowPurchaseConfirmation(Node, words.Title, words.Caption, words.Result, offer.Gain, currency.Art, currency.Name, offer.Price, offer.Buy,
            isPaid =>
            {
                status.Content = isPaid ? offer.Success : words.Refusal;
                purchaseDialog.hint.Content = words.Hint;
            }, offer.IsSkin);
    }

    /// <summary>
    /// Subclasses can change the wording here. The refusal names the currency, as in 铜钱不足或已拥有该商品,
    /// and serves both the page and the dialog.
    /// </summary>
    protected virtual Words WordsFor(Offer offer)
    {
        var refusal = $"{offer.Currency.Name}不足或已拥有该商品";
        return offer.IsExchange ? new("确认兑换", "确认兑换", "兑换成功", refusal, refusal) : new("确认购买", "确认购买", "购买成功", refusal, refusal);
    }

    protected virtual string Describe(GeneralDefinition general) => $"{general.Faction} · {general.MaxHp} 体力";

    protected virtual void OpenSkin(GeneralSkinDefinition skin, Picture? sprite) => AuthoredSkinArtPreview.Open(SafeContent, skin.General, sprite);

    /// <summary>
    /// The gallery opens over the shop without a change of scene. Its way back is to destroy its
    /// own node, which uncovers the shop again.
    /// </summary>
    protected virtual void OpenSkinGallery(GeneralSkinDefinition skin)
    {
        var gallery = GameplayAssets.Create<AuthoredSkinGalleryPage>("UI/SkinGallery");
        gallery.ShowOverlay(skin.General, gallery.Node.Destroy, skin);
    }

    private static Picture? Icon(string art) => BattlePortraits.LoadSprite($"UI/Progression/{art}");

    /// <summary>
    /// The name of the enum value doubles as the name of the picture: LuckCard is loaded from
    /// UI/Progression/LuckCard. Renaming a value therefore means renaming its picture.
    /// </summary>
    private static Goods Item(InventoryItemId id, string detail)
        => new(ProfileService.ItemName(id), $"{id}", detail, ProfileService.ItemPrice(id), () => ProfileService.ItemCount(id), () => ProfileService.TryBuyItem(id));

    protected sealed record Currency(string Name, string Art, Func<int> Balance);

    internal sealed record Goods(string Name, string Art, string Detail, int Price, Func<int> Held, Func<bool> Buy);

    /// <summary>What the player is asked about before he pays.</summary>
    protected sealed record Offer(string Name, Picture? Art, int Price, Currency Currency, Func<bool> Buy, string Success)
    {
        public bool IsSkin { get; init; }

        /// <summary>
        /// Asks for the balance at each reading. The exact price is enough: 30 coins pay for
        /// something that costs 30.
        /// </summary>
        public bool IsPayable => Currency.Balance() >= Price;

        /// <summary>
        /// The currency alone decides whether the dialog speaks of an exchange or a purchase.
        /// </summary>
        public bool IsExchange => Currency == Shards;

        public RewardIconStrip.Item Gain => new(null, Name, 1, Art);
    }

    /// <summary>What is said when something is sold.</summary>
    /// <param name="Title">The question.</param>
    /// <param name="Caption">On the button that pays.</param>
    /// <param name="Refusal">On the page when nothing was bought.</param>
    /// <param name="Hint">The same within the dialog.</param>
    protected sealed record Words(string Title, string Caption, string Result, string Refusal, string Hint);
}
