/*
 * Shows the selectable generals as cards and one of them in detail. Bind fills pool and builds a
 * card for each entry in the same order, so an index means the same general in both; Select and
 * ApplyFilter depend on that. Select stores the general in selected and redraws the detail area,
 * and the tabs, voices, skins and shop button read that field. Filtering only hides cards and may
 * move the selection, while pool stays whole.
 */
namespace Pelwick.Gameplay;

/// <summary>All generals of the game, owned or not, and one of them at large.</summary>
public sealed class AuthoredGeneralCollectionPage() : AuthoredScenePage("General collection")
{
    private static readonly Color TabSelected = new(1, 0.93f, 0.8f);
    private static readonly Color TabIdle = new(0.72f, 0.67f, 0.56f);
    private static readonly Color NotOwned = new(0.79f, 0.79f, 0.79f);

    public Button backButton = null!;
    public Button recruitButton = null!;
    public Button shopButton = null!;
    public Button skinsButton = null!;
    public Button voiceButton = null!;
    public Button skillTabButton = null!;
    public Button introTabButton = null!;

    public Text count = null!;
    public CatalogProductView template = null!;
    public Node content = null!;
    public ScrollView? generalScroll;
    public AuthoredGeneralFilterView? filters;
    public Node? filterEmptyState;

    public Node? detailPanel;
    public Image portrait = null!;
    public Text faction = null!;
    public Text generalName = null!;
    public Text skillNames = null!;
    public Text level = null!;
    public Text hp = null!;
    public Image experienceFill = null!;
    public Text skillTab = null!;
    public Text introTab = null!;
    public Text skillBody = null!;
    public ScrollView skillScroll = null!;
    public Text ownership = null!;
    public Node ownedHint = null!;

    /// <summary>Takes the colour of the general's faction.</summary>
    public Image? factionGround;

    public AuthoredVoiceGallery voices = null!;
    public AuthoredSkinPicker skins = null!;

    private List<GeneralId> pool = [];
    private CopiedRows<CatalogProductView>? cards;
    /// <summary>
    /// The button lambdas read this when clicked, not when wired, so they can be set up before the
    /// first Select.
    /// </summary>
    private GeneralId selected;

    protected override void Bind()
    {
        backButton.OnClick(Open(GameSession.MainMenuScene));
        recruitButton.OnClick(Open(GameSession.RecruitmentScene));
        shopButton.OnClick(() => AuthoredShopPage.OpenAt(selected));
        skinsButton.OnClick(() => skins.Show(selected, null, inBattle: false, null));
        voiceButton.OnClick(() => voices.Show(selected));
        skillTabButton.OnClick(ShowSkills);
        introTabButton.OnClick(ShowIntro);
        // A general that can be had by exchange next makes the shop the button to mark, otherwise
        // recruitment.
        AuthoredStepButton.Mark(ProfileService.ExchangesNext ? shopButton : recruitButton, shopButton, recruitButton);

        pool = GeneralCatalog.CreateSelectablePool();
        count.Content = $"已拥有 {pool.Count(ProfileService.HasGeneral)} / {pool.Count}";
        cards = new(template, content);
        // The cards must exist before Select runs, since it marks one of cards.Rows.
        cards.Show(pool, Show);
        CloseOverlays();
        // Falls back to the first general if the remembered one is not in the pool, which
        // therefore must not be empty.
        Select(pool.Contains(GameSession.SelectedGeneral) ? GameSession.SelectedGeneral : pool[0], rememberChoice: true);
        // Comes after Select, which sets the general whose card is to be scrolled to.
        generalScroll.OrNone()?.Reveal(cards.Rows[pool.IndexOf(selected)].Node);
        if (filters.Exists())
            filters.Bind(ApplyFilter, CountMatches);
    }

    /// <param name="rememberChoice">Drafts and the next visit begin with the general, if the player owns it.</param>
    public void Select(GeneralId general, bool rememberChoice)
    {
        // Set before the rest, because ShowPortrait and ShowSkills take the general from this
        // field.
        selected = general;
        var isOwned = ProfileService.HasGeneral(general);
        // A general that is not owned can be looked at, but does not become the one that drafts
        // begin with.
        if (isOwned && rememberChoice)
            GameSession.SelectedGeneral = general;
        for (var i = 0; i < pool.Count; i++)
            cards!.Rows[i].SetSelected(pool[i] == general);

        ShowPortrait();
        var definition = GeneralCatalog.Get(general);
        faction.Content = definition.Faction;
        faction.Color = FactionCatalog.ColorOf(definition.Faction);
        if (factionGround.Exists())
        {
            factionGround.Color = faction.Color;
            factionGround.Prepare();
        }
        generalName.Content = definition.Name;
        skillNames.Content = definition.SkillName;
        level.Content = $"等级 Lv.{ProfileService.GetGeneralLevel($"{general}")}";
        hp.Content = $"体力 {definition.MaxHp} / {definition.MaxHp}";
        GameUiTheme.SetBarProgress(experienceFill, Progress(general));

        ownership.Content = isOwned ? "已拥有 · 对局选将时可用" : $"尚未拥有 · 招募获得，或使用 {ProfileService.GeneralShardPrice} 枚通用碎片兑换";
        recruitButton.Node.Active = shopButton.Node.Active = !isOwned;
        ownedHint.Active = isOwned;
        skinsButton.Node.Active = SkinPage.HasSkins(general);
        // A new general opens on its skills, even if the introduction was showing before.
        ShowSkills();
    }

    public void ShowSkills() => ShowTab(intro: false);

    public void ShowIntro() => ShowTab(intro: true);

    /// <summary>
    /// Called by the filter view when a choice is applied.
    /// </summary>
    public void ApplyFilter(string faction, int ownership)
    {
        var visible = pool.FindAll(general => Matches(general, faction, ownership));
        for (var i = 0; i < pool.Count; i++)
            cards!.Rows[i].Node.Active = visible.Contains(pool[i]);
        if (filterEmptyState.Exists())
            filterEmptyState.Active = visible.Count == 0;
        if (detailPanel.Exists())
            detailPanel.Active = visible.Count > 0;
        // An open voice or skin view could belong to a general that the filter is about to
        // replace.
        CloseOverlays();

        // Moves to the first visible general if the selected one is filtered out, without
        // remembering it, so that narrowing the list does not change the player's choice for
        // drafts. With nothing visible the old selection stays, behind a hidden detail area.
        if (visible.Count > 0 && !visible.Contains(selected))
            Select(visible[0], rememberChoice: false);
        else
            ShowPortrait();
        if (generalScroll.Exists())
            generalScroll.NormalizedPosition = Vector2.One;
    }

    /// <summary>
    /// Uses the same test as ApplyFilter, so the number promised in the filter view equals the
    /// cards left after applying.
    /// </summary>
    public int CountMatches(string faction, int ownership) => pool.Count(general => Matches(general, faction, ownership));

    private static bool Matches(GeneralId general, string faction, int ownership)
        => GeneralCollectionFilter.Matches(faction, ownership, FactionCatalog.For(general), ProfileService.HasGeneral(general));

    /// <summary>
    /// The level's length is what has been earned plus what is left: 30 earned and 70 left fill 0.3
    /// of the bar. No record gives an empty bar, nothing left a full one.
    /// </summary>
    private static float Progress(GeneralId general)
    {
        if (ProfileService.GetGeneral($"{general}") is not { } record)
            return 0;
        var left = ProfileService.GeneralExpToNext($"{general}");
        return left > 0 ? (float)record.exp / (record.exp + left) : 1;
    }

    /// <summary>
    /// Fills one card when Bind builds the list. Level and ownership are read at that moment;
    /// selecting or filtering does not write them again.
    /// </summary>
    private void Show(CatalogProductView card, GeneralId general)
    {
        void Choose() => Select(general, rememberChoice: true);
        var definition = GeneralCatalog.Get(general);
        var state = ProfileService.HasGeneral(general) ? $"Lv.{ProfileService.GetGeneralLevel($"{general}")} · 已拥有" : "尚未拥有 · 可解锁";
        card.Bind(definition.Name, definition.Faction, state, BattlePortraits.GetForGeneral(general), portrait: true, "查看", Choose, Choose, available: true);
        card.BindGeneral(general);
    }

    /// <summary>Also to be called when the detail area comes back: the portrait then shows itself anew, in full light.</summary>
    private void ShowPortrait()
    {
        BattlePortraits.BindGeneral(portrait, selected);
        // The grey goes on after the general is bound and before Prepare, and only over an actual
        // picture.
        if (portrait.Picture is not null && !ProfileService.HasGeneral(selected))
            portrait.Color = NotOwned;
        portrait.Prepare();
    }

    private void ShowTab(bool intro)
    {
        if (intro)
        {
            // Binds an empty set of links, so that those of the skill text do not linger on the
            // biography.
            DerivedSkillLinks.Bind(skillBody, []);
            skillBody.Content = $"<color=#D8CDB8>{GeneralBios.For(selected) ?? "暂无武将介绍"}</color>";
        }
        else
        {
            DerivedSkillLinks.ShowSkills(skillBody, selected, gap: "  ");
        }
        // Both tabs write into the same scrolled text, so a switch starts again from the top.
        skillScroll.NormalizedPosition = Vector2.One;
        ApplyTab(skillTab, !intro);
        ApplyTab(introTab, intro);
    }

    private static void ApplyTab(Text label, bool on)
    {
        label.Color = on ? TabSelected : TabIdle;
        // The rule is found by its node name. A label without such a child just changes colour.
        if (label.Node.At("SelectedRule") is { } rule)
            rule.Active = on;
    }

    private void CloseOverlays()
    {
        voices.Close();
        skins.Close();
    }
}
