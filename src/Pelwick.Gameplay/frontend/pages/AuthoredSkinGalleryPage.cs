/*
 * Lists the skins as cards beside the details of the selected one, and lets the player equip it,
 * preview it or go to the shop for it. Clicks on cards, filters and buttons change the selection,
 * the filter or the profile and then call Refresh, which redraws cards and details from that
 * state. As a page of its own it starts with the general selected in the session; ShowOverlay
 * binds it at once and starts with the skin or general given. Back follows the callback of the
 * overlay if there is one.
 */
namespace Pelwick.Gameplay;

/// <summary>Every skin that there is. It is a page, and opens over the shop for a skin that was bought there.</summary>
public sealed class AuthoredSkinGalleryPage() : AuthoredScenePage("Skin gallery")
{
    private const int All = 0;
    private const int Free = 1;

    public Button backButton = null!;
    public Button useButton = null!;
    public Button resetButton = null!;
    public Button previewButton = null!;
    public Button closePreviewButton = null!;

    [Count(3)]
    public Button[] filters = null!;
    public Picture filterOff = null!;
    public Picture filterOn = null!;
    public Text? summary;
    public CatalogProductView template = null!;
    public Node content = null!;

    public Image portrait = null!;
    public Text skinName = null!;
    public Text generalName = null!;
    public Text description = null!;
    public Text status = null!;
    public Text useCaption = null!;

    public Node preview = null!;
    public Image previewArt = null!;

    /// <summary>These two take the colour of the general's faction.</summary>
    public Image? factionGround;
    public Image? previewGround;

    private CopiedRows<CatalogProductView>? cards;
    /// <summary>
    /// May be null before the first choice, or when a filter matches nothing; the property below
    /// then falls back to the first skin of the catalog.
    /// </summary>
    private GeneralSkinDefinition? selected;
    private int filter;
    private Action? overlayClosed;

    private GeneralSkinDefinition Selected => selected ??= GeneralSkinCatalog.All[0];

    /// <summary>Opens the page over another one, on that skin or, without one, on the last of the general.</summary>
    public void ShowOverlay(GeneralId general, Action closed, GeneralSkinDefinition? skin = null)
    {
        overlayClosed = closed;
        // Binds now instead of waiting for Start. When Start comes to it later the page counts as
        // initialized, so the selection made here is not replaced.
        InitializeView();
        Begin(skin ?? LastSkinOf(general));
    }

    public void Select(GeneralSkinDefinition skin)
    {
        selected = skin;
        Refresh();
    }

    public void Refresh()
    {
        // Every skin gets a card, whatever the filter; Show hides those that do not match. That
        // keeps a row for the selected skin, on which Begin relies.
        cards!.Show(GeneralSkinCatalog.All, Show);
        for (var i = 0; i < filters.Length; i++)
        {
            filters[i].Interactable = i != filter;
            filters[i].Mark(i == filter, filterOn, filterOff, GameUiTheme.WarmWhite);
        }

        var (general, id) = (Selected.General, Selected.Id);
        skinName.Content = Selected.Name;
        generalName.Content = GeneralCatalog.Get(general).Name;
        description.Content = Selected.Description;
        BattlePortraits.FillFrame(portrait, GeneralSkinCatalog.Portrait(general, id), fitInside: true);
        FactionCatalog.Tint(factionGround, general);

        var isOwned = ProfileService.OwnsSkin(id);
        var hasGeneral = ProfileService.HasGeneral(general);
        var isInUse = ProfileService.SelectedSkin(general) == id;
        var hasArt = BattlePortraits.LoadSprite(Selected.ArtPath) is not null;
        status.Content = !isOwned ? $"{Selected.Coins} 铜钱 · 商店解锁"
            : isInUse ? "当前使用中"
            : Selected.Coins > 0 ? "已拥有"
            : "免费皮肤";
        // The first obstacle wins: missing art, then a missing skin, then a missing general. The
        // caption has to follow the same rules as the button below.
        useCaption.Content = !hasArt ? "资源未就绪"
            : !isOwned ? "前往商店"
            : !hasGeneral ? "请先拥有武将"
            : isInUse ? "使用中"
            : "使用皮肤";
        // For a skin not yet owned the button leads to the shop, so it works even without the
        // general. An owned one needs the general and must not be in use already.
        useButton.Interactable = hasArt && (!isOwned || (hasGeneral && !isInUse));
        resetButton.Interactable = hasGeneral && ProfileService.SelectedSkin(general) != GeneralSkinCatalog.DefaultId;
    }

    protected override void Bind()
    {
        backButton.OnClick(Back);
        useButton.OnClick(Use);
        resetButton.OnClick(() => Equip(GeneralSkinCatalog.DefaultId));
        previewButton.OnClick(Preview);
        closePreviewButton.OnClick(ClosePreview);
        filters.OnClick(number =>
        {
            filter = number;
            // A selection that the new filter hides gives way to the first skin that it shows.
            if (!IsVisible(Selected))
                selected = GeneralSkinCatalog.All.Find(IsVisible);
            Refresh();
            content.Above<ScrollView>()?.NormalizedPosition = Vector2.One;
        });
        if (summary.Exists())
        {
            var free = GeneralSkinCatalog.All.Count(skin => skin.Coins == 0);
            summary.Content = $"现有 {GeneralSkinCatalog.All.Count} 款  ·  {free} 款免费  ·  {GeneralSkinCatalog.All.Count - free} 款铜钱解锁";
        }

        // Must exist before Begin, whose Refresh fills the cards.
        cards = new(template, content);
        ClosePreview();
        Begin(LastSkinOf(GameSession.SelectedGeneral));
    }

    private static GeneralSkinDefinition? LastSkinOf(GeneralId general) => GeneralSkinCatalog.All.LastOrDefault(skin => skin.General == general);

    /// <summary>
    /// Without a skin for the general the present selection stays. The card can be revealed only
    /// after Select, because Refresh makes the rows.
    /// </summary>
    private void Begin(GeneralSkinDefinition? skin)
    {
        Select(skin ?? Selected);
        content.Above<ScrollView>()?.Reveal(cards!.RowOf(Selected)!.Node);
    }

    private void Show(CatalogProductView card, GeneralSkinDefinition skin)
    {
        var isOwned = ProfileService.OwnsSkin(skin.Id);
        var state = ProfileService.SelectedSkin(skin.General) == skin.Id ? "使用中"
            : !isOwned ? $"{skin.Coins} 铜钱"
            : skin.Coins > 0 ? "已拥有"
            : "免费";
        card.ShowFaction(skin.General);
        card.Bind(skin.Name, GeneralCatalog.Get(skin.General).Name, state, GeneralSkinCatalog.Portrait(skin.General, skin.Id), portrait: true,
            "查看", () => Select(skin), () => Select(skin), available: true);
        // The warning colour marks a skin that is neither owned nor affordable at the moment.
        card.state.Color = isOwned || ProfileService.Data.currency!.coins >= skin.Coins ? GameUiTheme.WarmWhite : GameUiTheme.Warning;
        card.SetSelected(skin == Selected);
        card.Node.Active = IsVisible(skin);
    }

    /// <summary>
    /// Reads as (filter == Free) == (Coins == 0). With filter 1 that leaves the free skins. With
    /// filter 2 the left side is false, so a skin for 50 coins is shown and one for 0 is hidden.
    /// </summary>
    private bool IsVisible(GeneralSkinDefinition skin) => filter == All || filter == Free == (skin.Coins == 0);

    /// <summary>
    /// Going to the shop loads its scene and takes the selected skin along, so that the shop can
    /// point out its card.
    /// </summary>
    private void Use()
    {
        if (ProfileService.OwnsSkin(Selected.Id))
            Equip(Selected.Id);
        else
            AuthoredShopPage.OpenAt(Selected);
    }

    /// <summary>
    /// Refresh reads the equipped skin back from the profile, so the page shows what holds there
    /// whether or not the attempt succeeded.
    /// </summary>
    private void Equip(string id)
    {
        ProfileService.TryEquipSkin(Selected.General, id);
        Refresh();
    }

    private void Preview()
    {
        previewArt.Picture = GeneralSkinCatalog.Portrait(Selected.General, Selected.Id);
        FactionCatalog.Tint(previewGround, Selected.General);
        SkinPage.BringToFront(preview);
    }

    private void ClosePreview() => preview.Active = false;

    /// <summary>
    /// An overlay leaves the closing to whoever opened it; only the page on its own loads the main
    /// menu.
    /// </summary>
    private void Back()
    {
        if (overlayClosed is not null)
            overlayClosed();
        else
            GameSession.Load(GameSession.MainMenuScene);
    }
}
