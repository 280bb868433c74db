/*
 * Fills one card of a draft, which may also stand empty. Bind keeps the general, sets texts, nodes
 * and buttons from it and ends by clearing the selection, so a page has to call SetSelected after
 * Bind, not before. ShowGeneral adds portrait and faction colours when there is a general. The
 * kept general is also what Pointed reports and what stops an empty card from being selected.
 */
namespace Pelwick.Gameplay;

/// <summary>One general on offer: a card to choose, or only to look at when a computer player has the choice.</summary>
public sealed class DraftCandidateView : Component, IPointerEnter, IPointerExit
{
    public Image portrait = null!;
    public Text generalName = null!;
    public Text skillName = null!;
    public Text faction = null!;
    public Image factionBackground = null!;
    public Color factionTint = Color.White;
    public Color factionLightText = new(0.92f, 0.91f, 0.85f);
    public Color factionDarkText = new(0.09f, 0.105f, 0.105f);

    public Node unowned = null!;
    public Node empty = null!;
    public Node locked = null!;
    public Button selectButton = null!;
    public Button rerollButton = null!;
    public GeneralSelectionHighlight highlight = null!;

    /// <summary>Darkens the cards that a computer player has passed over.</summary>
    public Node? passedOver;

    /// <summary>Told which general the pointer is over, and none when it leaves.</summary>
    public Action<GeneralId?>? Pointed;

    private GeneralId? general;

    public void OnPointerEnter(PointerEvent data) => Pointed?.Invoke(general);

    public void OnPointerExit(PointerEvent data) => Pointed?.Invoke(null);

    public void Bind(GeneralId? general, bool available, Action? selected, Action? reroll, bool showReroll, bool canReroll, bool ai)
    {
        this.general = general;
        var isEmpty = general is null;
        empty.Active = isEmpty;
        // Ownership plays no part on a computer player's card, so the mark stays off there even if
        // available is false.
        unowned.Active = !isEmpty && !available && !ai;
        portrait.Node.Active = factionBackground.Node.Active = !isEmpty;
        var definition = general is { } id ? GeneralCatalog.Get(id) : null;
        generalName.Content = definition?.Name ?? "";
        skillName.Content = definition?.SkillName ?? "";
        // Emptied first because ShowGeneral runs only with a general; a card bound anew to none
        // would otherwise keep the old faction.
        faction.Content = "";
        if (general is { } shown)
            ShowGeneral(shown, ai);

        selectButton.Interactable = !isEmpty && available && !ai;
        selectButton.OnClick(selected);

        rerollButton.Node.Active = !isEmpty && showReroll && !ai;
        rerollButton.Interactable = canReroll;
        rerollButton.OnClick(reroll);
        if (rerollButton.Node.Find<Text>(includeInactive: true) is { } caption)
            caption.Color = canReroll ? GameUiTheme.SoftGold : GameUiTheme.SecondaryText;
        // Takes back the marks of an earlier binding. With ai set, a card that has a general
        // starts out under passedOver until SetSelected selects it.
        SetSelected(false, ai);
    }

    public void SetSelected(bool selected, bool ai)
    {
        selected &= general is not null;
        highlight.SetSelected(selected);
        locked.Active = selected && ai;
        if (passedOver.Exists())
            passedOver.Active = ai && !selected && general is not null;
    }

    private void ShowGeneral(GeneralId shown, bool ai)
    {
        BattlePortraits.BindGeneral(portrait, shown, isOthers: ai);
        faction.Content = FactionCatalog.For(shown);
        var color = FactionCatalog.ColorOf(faction.Content);
        // Multiplied channel by channel, so a white tint leaves the faction's colour as it is.
        var ground = new Color(color.R * factionTint.R, color.G * factionTint.G, color.B * factionTint.B, color.A * factionTint.A);
        factionBackground.Color = ground;
        // Measured after the tint, on the ground that is really shown. Green weighs most: (0.2,
        // 0.6, 0.3) gives about 0.45 and light text, (0.8, 0.7, 0.3) about 0.68 and dark text.
        var luminance = 0.299f * ground.R + 0.587f * ground.G + 0.114f * ground.B;
        faction.Color = luminance > 0.5f ? factionDarkText : factionLightText;
    }
}
