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

    /// <summary>Has the colour of the general's faction.</summary>
    public Image? factionGround;

    /// <summary>Shown around the chosen one.</summary>
    public Node? SelectedFrame;

    /// <param name="portrait">The picture covers its frame.</param>
    /// <param name="available">Whether the action can be taken.</param>
    public void Bind(string name, string detail, string status, Picture? sprite, bool portrait, string caption, Action? action, Action? preview, bool available)
    {
        (title.Content, description.Content, state.Content, actionCaption.Content) = (name, detail, status, caption);
        art.Picture = sprite;
        art.Color = sprite is null ? Color.Clear : Color.White;
        if (portrait && sprite is not null)
            BattlePortraits.FillFrame(art, sprite, fitInside: false);
        Connect(actionButton, action);
        actionButton.Interactable = available;
        if (!previewButton.Exists())
            return;
        Connect(previewButton, preview);
        previewButton.Interactable = preview is not null;
    }

    public void SetSelected(bool selected)
    {
        if (SelectedFrame.Exists())
            SelectedFrame.Active = selected;
        Node.Get<UiSelectionMotion>()?.SetSelected(selected);
    }

    private static void Connect(Button button, Action? action)
        => button.Clicked = (Action)(() => GameAudioManager.Instance?.PlayUiClick()) + action;
}
