/*
 * Lets the player pick one general from a pool, with the cards on one side and the chosen general
 * at large in a DetailView. Show sets up everything for one occasion and must come first, since it
 * picks the detail view and builds the cards that Filter and Select use. A click on a card leads
 * to Select, which keeps the general, reports it and fills the detail view. Confirming, skins and
 * voices all act on the general kept at the time of the click. Confirming does not close the
 * picker; that is left to the callbacks.
 */
namespace Pelwick.Gameplay;

/// <summary>The free choice of one general from a list, over the page that asks for it. What the choice is for, only that
/// page knows.</summary>
public sealed class FreeGeneralPickerView : Component
{
    public Text title = null!;
    public Text metadata = null!;
    public Text stage = null!;
    public Text? stageBadge;
    public Text count = null!;
    public Text footer = null!;
    public Text? browserTitle;

    public Graphic? stageBackground;
    public Color normalStageColor = new(0.025f, 0.039f, 0.04f, 0.94f);
    public Color lordStageColor = new(0.29f, 0.065f, 0.055f, 0.94f);

    public Node empty = null!;
    public Button backButton = null!;
    public Button randomButton = null!;
    public CatalogProductView template = null!;
    public Node content = null!;
    public ScrollView scroll = null!;
    public AuthoredChoiceButton filterTemplate = null!;
    public Node filterContent = null!;

    public AuthoredSkinPicker? skins;
    public AuthoredVoiceGallery voices = null!;
    public DetailView withLordView = null!;
    public DetailView withoutLordView = null!;

    private CopiedRows<CatalogProductView>? cards;
    private CopiedRows<AuthoredChoiceButton>? filters;
    /// <summary>
    /// Row i of cards belongs to pool[i]. Filter and Select count on this, so filtering hides rows
    /// and leaves both lists whole.
    /// </summary>
    private IReadOnlyList<GeneralId> pool = [];
    /// <summary>
    /// Entry 0 stands for all; the others are the factions found in the pool.
    /// </summary>
    private List<string> factions = [];
    private DetailView detail = null!;
    private GeneralId? selected;

    /// <summary>The choice is for a computer seat, which wears none of the player's skins.</summary>
    private bool isForOther;
    private Action<GeneralId>? selectionChanged;

    /// <param name="initial">Is chosen first, if the pool has it.</param>
    /// <param name="randomized">Leaves the choice to chance; without it there is no button for that.</param>
    /// <param name="changed">Told of every general that the player looks at.</param>
    /// <param name="lord">Has chosen before the player.</param>
    /// <param name="localLord">The player is the lord, and chooses before everybody else.</param>
    public void Show(string heading, string meta, string instruction, string note, IReadOnlyList<GeneralId> pool, GeneralId? initial,
        string confirmText, Action<GeneralId>? confirmed, Action? closed, Action? randomized = null, Action<GeneralId>? changed = null,
        GeneralId? lord = null, bool localLord = false)
    {
        this.pool = pool;
        selectionChanged = changed;
        // Set before the cards are bound, because they read it to choose their portraits.
        isForOther = randomized is not null;
        Node.Active = true;
        // Has to come before anything is written to detail, which is null before the first call
        // and may still be the other view later.
        SelectDetailView(lord);
        (title.Content, metadata.Content, stage.Content, footer.Content) = (heading, meta, instruction, note);
        Write(browserTitle, randomized is null ? "我的武将" : "可选武将");
        Write(detail.SelectedTitle, randomized is null ? "你的出战武将" : "此座位出战武将");
        Write(stageBadge, localLord ? "主公先选" : lord is null ? "自由选将" : "主公已锁定");
        if (stageBackground.Exists())
            stageBackground.Color = localLord ? lordStageColor : normalStageColor;

        cards ??= new(template, content);
        cards.Show(pool, Show);
        // In the order in which the pool first names them: generals of factions A, B, A give all,
        // A, B.
        factions = [.. pool.Select(FactionCatalog.For).Distinct().Prepend("全部")];
        // A wanted general that the pool lacks gives way to the first one; an empty pool leaves
        // none, and then the confirm button is disabled below.
        selected = initial is { } wanted && pool.Contains(wanted) ? wanted : pool.Count > 0 ? pool[0] : null;

        empty.Active = pool.Count == 0;
        randomButton.Node.Active = randomized is not null;
        randomButton.OnClick(randomized);
        backButton.OnClick(closed);
        detail.ConfirmCaption.Content = confirmText;
        detail.Confirm.Interactable = selected is not null;
        detail.Confirm.OnClick(WithSelected(confirmed));
        if (detail.Skins.Exists())
        {
            // A computer seat dresses itself; here the player would change his own general.
            detail.Skins.Node.Active = randomized is null;
            detail.Skins.OnClick(WithSelected(general => skins?.Show(general, null, inBattle: false, null)));
        }
        detail.Voices.OnClick(WithSelected(voices.Show));
        skins?.Close();
        voices.Close();

        // Shows all rows again, as kept rows may still be hidden by the filter of an earlier
        // visit. It needs the new factions and cards, so it follows them.
        Filter(0);
        if (selected is { } first)
        {
            // Also tells selectionChanged, so the caller hears of the first general without any
            // click.
            Select(first);
            // Only after Filter, which scrolls back to the top and would undo this.
            scroll.Reveal(cards.RowOf(first)!.Node);
        }
        // Replaces the count that Filter(0) has just written.
        count.Content = $"{pool.Count} 名 · 点击选择出战武将";
    }

    public void Close() => Node.Active = false;

    /// <summary>
    /// Takes an index into factions. The chosen general stays chosen even when its card is hidden,
    /// so it can still be confirmed.
    /// </summary>
    public void Filter(int index)
    {
        var shown = 0;
        for (var i = 0; i < pool.Count; i++)
        {
            // Index 0 lets all through before any faction is compared.
            var isShown = index == 0 || FactionCatalog.For(pool[i]) == factions[index];
            cards!.Rows[i].Node.Active = isShown;
            shown += isShown ? 1 : 0;
        }

        filters ??= new(filterTemplate, filterContent);
        var number = 0;
        // Bound again on each call, which moves the selected mark to the button of the current
        // index.
        filters.Show(factions, (button, faction) =>
        {
            // Each button needs a copy of its own. Had the clicks captured number, then with three
            // entries all would call Filter(3), which is past the end of factions.
            var own = number++;
            button.Bind(faction, () => Filter(own), selected: own == index);
            FactionMark.Show(button.Node, own == 0 ? null : faction);
        });
        count.Content = $"显示 {shown} / {pool.Count} 名 · 自由选将";
        ResetScrollToTop(scroll);
    }

    public void Select(GeneralId general)
    {
        selected = general;
        selectionChanged?.Invoke(general);
        // Goes through all rows, hidden ones too, so that the former choice loses its mark.
        for (var i = 0; i < pool.Count; i++)
            cards!.Rows[i].SetSelected(pool[i] == general);

        var definition = GeneralCatalog.Get(general);
        ShowPortrait(detail.Portrait, detail.PortraitGround, general, isForOther);
        detail.Name.Content = definition.Name;
        detail.Meta.Content = $"{definition.Faction}势力 · {definition.MaxHp}体力";
        detail.SkillNames.Content = definition.SkillName;
        DerivedSkillLinks.ShowSkills(detail.SkillBody, general, gap: " ");
        ResetScrollToTop(detail.SkillScroll);
        if (detail.Skins.Exists())
            detail.Skins.Interactable = SkinPage.HasSkins(general);
    }

    /// <summary>The two may also share one root; then only the lord comes and goes.</summary>
    private void SelectDetailView(GeneralId? lord)
    {
        detail = lord is null ? withoutLordView : withLordView;
        // Both go off before the right one comes on; with a shared root the reverse order would
        // hide it again.
        withLordView.Root.Active = withoutLordView.Root.Active = false;
        detail.Root.Active = true;
        // Asked of withLordView even when the other view is in use, since with a shared root its
        // lord part would otherwise stay visible.
        if (withLordView.Lord.Exists())
            withLordView.Lord.Active = lord is not null;
        if (lord is not { } general)
            return;
        var definition = GeneralCatalog.Get(general);
        ShowPortrait(detail.LordPortrait, detail.LordGround, general, isOthers: true);
        Write(detail.LordName, definition.Name);
        Write(detail.LordSkills, $"{definition.Faction} · {definition.MaxHp}体力\n{definition.SkillName}");
        // One that was drawn is not among the offers.
        detail.LordInfo?.OnClick(() => detail.SkillBody.Node.GetOrAdd<DerivedSkillLinks>().Open(general));
    }

    private void Show(CatalogProductView card, GeneralId general)
    {
        // Serves as both action and preview, so either button of the card selects the general.
        void Choose() => Select(general);
        var definition = GeneralCatalog.Get(general);
        card.Bind(definition.Name, definition.Faction, definition.SkillName, BattlePortraits.GetForGeneral(general, isForOther), portrait: true,
            "选择", Choose, Choose, available: true);
        card.BindGeneral(general, isForOther);
    }

    /// <summary>
    /// Reads selected when the button is clicked, not when it is bound, so one binding in Show
    /// stays right through later choices. With nothing selected, or no action, the click does
    /// nothing.
    /// </summary>
    private Action WithSelected(Action<GeneralId>? action) => () =>
    {
        if (selected is { } general)
            action?.Invoke(general);
    };

    private static void ResetScrollToTop(ScrollView scrollView) => scrollView.NormalizedPosition = Vector2.One;

    private static void ShowPortrait(Image? portrait, Graphic? ground, GeneralId general, bool isOthers)
    {
        BattlePortraits.BindGeneral(portrait, general, isOthers);
        FactionCatalog.Tint(ground, general);
    }

    /// <summary>
    /// For labels that a layout may leave out.
    /// </summary>
    private static void Write(Text? label, string text)
    {
        if (label.Exists())
            label.Content = text;
    }

    /// <summary>The chosen general at large, with or without the lord above it.</summary>
    public sealed class DetailView : Component
    {
        public Node Root = null!;
        public Node? Lord;
        public Image Portrait = null!;
        public Image? LordPortrait;
        public Text Name = null!;
        public Text Meta = null!;
        public Text SkillNames = null!;
        public Text SkillBody = null!;
        public Text ConfirmCaption = null!;
        public Text? LordName;
        public Text? LordSkills;

        /// <summary>Explains him.</summary>
        public Button? LordInfo;
        public Text? SelectedTitle;
        public ScrollView SkillScroll = null!;
        public Button Confirm = null!;
        public Button Voices = null!;
        public Button? Skins;

        /// <summary>Each takes the colour of its general's faction.</summary>
        public Graphic? PortraitGround;
        public Graphic? LordGround;
    }
}
