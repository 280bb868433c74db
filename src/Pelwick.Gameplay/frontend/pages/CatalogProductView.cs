namespace Pelwick.Gameplay;

/// <summary>One thing in a list that the player can take a closer look at, choose or buy.</summary>
public partial class CatalogProductView : Component
{
    public Image art = null!;
    public Text title = null!;
    public Text description = null!;
    public Text state = null!;
    public Text actionCaption = null!;
    public Button actionButton = null!;
    public Button? previewButton;

    /// <summary>A tag with the price alone.</summary>
    public Text? Price;

    /// <summary>Takes the colour of the general's faction.</summary>
    public Image? factionGround;

    /// <summary>The same on cards that also tell whether the general is owned.</summary>
    public Image[] factionFrame = [];
    public bool tintFactionDescription;
    public Node? unownedShade;

    /// <summary>Shown around the chosen one.</summary>
    public Node? SelectedFrame;

    /// <summary>For a picture on the card itself.</summary>
    public Color normalColor = new(0.065f, 0.078f, 0.071f, 0.97f);
    public Color selectedColor = new(0.16f, 0.23f, 0.21f);

    /// <param name="portrait">The picture covers its frame.</param>
    /// <param name="available">Whether the action can be taken.</param>
    public void Bind(string name, string detail, string status, Picture? sprite, bool portrait, string caption, Action? action, Action? preview, bool available)
    {
        (title.Content, description.Content, state.Content, actionCaption.Content) = (name, detail, status, caption);
        art.Picture = sprite;
        art.Color = sprite is null ? Color.Clear : Color.White;
        if (portrait && sprite is not null)
        {
            BattlePortraits.FillFrame(art, sprite, fitInside: false);
            // Read one after the other, the portraits of a long list would keep the player waiting.
            art.Prepare();
        }
        actionButton.OnClick(() => action?.Invoke());
        actionButton.Interactable = available;
        if (!previewButton.Exists())
            return;
        previewButton.OnClick(() => preview?.Invoke());
        previewButton.Interactable = preview is not null;
    }

    /// <summary>From now on the card shows the general in whichever skin is chosen for it, and whether it is owned.</summary>
    public void BindGeneral(GeneralId general, bool isOthers = false)
    {
        BattlePortraits.BindGeneral(art, general, isOthers);
        var faction = ShowFaction(general);
        if (tintFactionDescription || factionFrame.Length > 0)
            description.Color = faction;
        if (factionFrame.Length == 0)
            return;
        foreach (var frame in factionFrame)
            frame.Color = faction;
        var isOwned = ProfileService.HasGeneral(general);
        state.Color = isOwned ? GameUiTheme.SoftGold : GameUiTheme.SecondaryText;
        if (unownedShade.Exists())
            unownedShade.Active = !isOwned;
    }

    public Color ShowFaction(GeneralId general)
    {
        var faction = FactionCatalog.ColorOf(FactionCatalog.For(general));
        if (factionGround.Exists())
            factionGround.Color = faction;
        return faction;
    }

    public void SetSelected(bool selected)
    {
        if (SelectedFrame.Exists())
            SelectedFrame.Active = selected;
        Node.Get<UiSelectionMotion>()?.SetSelected(selected);
        if (Node.Get<Image>() is { } ground)
            ground.Color = selected ? selectedColor : normalColor;
    }
}
