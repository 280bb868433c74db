/*
 * Shows the skins of one general as cards with the details of the selected one, both outside and
 * during a battle. Show takes in the general, the seat and the mode, and Refresh redraws
 * everything from these fields after each selection or change of skin. Closing only hides the
 * node, so the same picker can be shown again with its cards kept. CanEdit and Equipped hold the
 * difference between the player's own seat and others, and Refresh and Use both depend on them.
 */
namespace Pelwick.Gameplay;

/// <summary>The looks of one general. In battle the player may also see those of other seats, but not change them.</summary>
public class AuthoredSkinPicker : Component
{
    public Text title = null!;
    public Text status = null!;
    public Text useCaption = null!;
    public Text? battleSkinName;
    public Text? battleEquippedName;
    public Image portrait = null!;
    public Button closeButton = null!;
    public Button useButton = null!;
    public Button previewButton = null!;
    public Button closePreviewButton = null!;
    public Node preview = null!;
    public Image previewArt = null!;
    public CatalogProductView template = null!;
    public Node content = null!;

    /// <summary>These two take the colour of the general's faction.</summary>
    public Image? factionGround;
    public Image? previewGround;

    private CopiedRows<CatalogProductView>? cards;
    private List<GeneralSkinDefinition> skins = [];
    /// <summary>
    /// Null until Show has run; Refresh and the buttons need it.
    /// </summary>
    private GeneralSkinDefinition selected = null!;
    private GeneralId general;
    private Player? battlePlayer;
    private bool battleMode;
    private Action? closed;

    /// <summary>
    /// Only a battle with an existing player who is not the local one forbids changes.
    /// </summary>
    protected bool CanEdit => !battleMode || !battlePlayer.Exists() || PlayerAppearance.IsLocal(battlePlayer);

    /// <summary>
    /// With a player it is the skin worn at that seat, otherwise the one saved in the profile for
    /// this general.
    /// </summary>
    protected string Equipped => battlePlayer.Exists() ? PlayerAppearance.SelectedSkin(battlePlayer) : ProfileService.SelectedSkin(general);

    public void Show(GeneralId general, Player? player, bool inBattle, Action? onClosed)
    {
        (this.general, battlePlayer, battleMode, closed) = (general, player, inBattle, onClosed);
        skins = GeneralSkinCatalog.ForGeneral(general);
        // Equipped depends on the general and the player, so they are stored first. If the worn
        // skin is not in the list the first one is taken, which means that the list must not be
        // empty.
        selected = skins.Find(skin => skin.Id == Equipped) ?? skins[0];

        DerivedSkillLinks.ClosePopup();
        FactionCatalog.Tint(factionGround, general);
        FactionCatalog.Tint(previewGround, general);

        closeButton.OnClick(Close);
        useButton.OnClick(Use);
        previewButton.OnClick(Preview);
        closePreviewButton.OnClick(ClosePreview);
        ClosePreview();
        Refresh();
        SkinPage.BringToFront(Node);
        // Has to follow Refresh, which makes the row that is looked up here.
        content.Above<ScrollView>()?.Reveal(cards!.RowOf(selected)!.Node);
    }

    /// <summary>
    /// The callback comes last, when the picker is already hidden, so it may show the picker again
    /// without that being undone.
    /// </summary>
    public void Close()
    {
        ClosePreview();
        Node.Active = false;
        closed?.Invoke();
    }

    /// <summary>
    /// Asked in every frame, so that a battle which needs the player's answer is not left covered.
    /// </summary>
    protected override void Frame()
    {
        if (battleMode && AppearanceOverlayGuard.RequiredInteraction)
            Close();
    }

    private void Refresh()
    {
        var equipped = Equipped;
        title.Content = $"{GeneralCatalog.Get(general).Name} · 皮肤";
        // Made on the first showing and kept for later ones, which may bring another general.
        cards ??= new(template, content);
        cards.Show(skins, (card, skin) =>
        {
            void Select()
            {
                selected = skin;
                Refresh();
            }
            card.ShowFaction(general);
            // Price colouring matters only for skins still to be bought; worn or owned ones count
            // as payable whatever the balance.
            var isPayable = skin.Id == equipped || ProfileService.OwnsSkin(skin.Id) || ProfileService.Data.currency!.coins >= skin.Coins;
            card.Bind(skin.Name, skin.Description, GameUiTheme.Price(StateOf(skin), isPayable), GeneralSkinCatalog.Portrait(general, skin.Id), portrait: true, "选择", Select, Select, available: true);
            card.SetSelected(skin == selected);
        });
        BattlePortraits.FillFrame(portrait, GeneralSkinCatalog.Portrait(general, selected.Id), fitInside: true);

        var isOwned = ProfileService.OwnsSkin(selected.Id);
        var isInUse = selected.Id == equipped;
        // The default look passes without a search for its picture.
        var hasArt = selected.IsDefault || BattlePortraits.LoadSprite(selected.ArtPath) is not null;
        var hasGeneral = ProfileService.HasGeneral(general);
        // Outside battle CanEdit is true, so the last case covers all of that mode.
        status.Content = (battleMode, CanEdit) switch
        {
            (true, true) => "更换后即时生效，自动保存",
            (true, false) => "其他玩家的皮肤仅可查看",
            _ => $"{selected.Name} · {(isInUse ? "当前使用中" : isOwned ? "更换后即时生效，自动保存" : "商店解锁")}",
        };
        if (battleSkinName.Exists())
            battleSkinName.Content = selected.Name;
        if (battleEquippedName.Exists())
            battleEquippedName.Content = $"当前：{GeneralSkinCatalog.Find(equipped)?.Name ?? "默认原画"}";
        useCaption.Content = !CanEdit ? "仅可查看"
            : !hasArt ? "资源未就绪"
            : !isOwned ? "商店解锁"
            : !hasGeneral ? "请先拥有武将"
            : isInUse ? "使用中"
            : "使用皮肤";
        // An owned skin needs the general and must not be in use. One not owned keeps the button
        // alive outside battle only, where it leads to the shop.
        useButton.Interactable = hasArt && CanEdit && (isOwned ? hasGeneral && !isInUse : !battleMode);
    }

    private void Use()
    {
        var isOwned = ProfileService.OwnsSkin(selected.Id);
        // Stops before the shop in battle, because opening it would load another scene.
        if (!CanEdit || (battleMode && !isOwned))
            return;
        if (!isOwned)
        {
            AuthoredShopPage.OpenAt(selected);
            return;
        }
        // The battle panel is redrawn only after a successful change, and only if there is one.
        if (Equip() && battleMode)
            UI_MainPanel.Instance?.RefreshAll();
    }

    /// <summary>What stands on a skin's card.</summary>
    protected virtual string StateOf(GeneralSkinDefinition skin)
        => skin.Id == Equipped ? "使用中" : ProfileService.OwnsSkin(skin.Id) ? "已拥有" : $"{skin.Coins} 铜钱";

    /// <summary>Whether the general wears the skin now.</summary>
    protected virtual bool Equip()
    {
        // The result is kept over Refresh, which redraws the picker after a failure as well.
        var isEquipped = ProfileService.TryEquipSkin(general, selected.Id);
        Refresh();
        return isEquipped;
    }

    private void Preview()
    {
        previewArt.Picture = GeneralSkinCatalog.Portrait(general, selected.Id);
        SkinPage.BringToFront(preview);
    }

    private void ClosePreview() => preview.Active = false;
}
