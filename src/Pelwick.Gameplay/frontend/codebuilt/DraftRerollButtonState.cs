/*
 * Rereads the reroll state each frame, so the button follows the card stock; Button, Label and
 * WasUsed must be set before the first Refresh.
 */
namespace Pelwick.Gameplay;

/// <summary>Shows whether a general on offer can still be changed for another.</summary>
public sealed class DraftRerollButtonState : Component
{
    public Button Button = null!;
    public Text Label = null!;
    public Func<bool> WasUsed = null!;
    public Func<bool>? CanReplace;

    public void Refresh()
    {
        Button.Node.Active = !WasUsed();
        // A missing CanReplace counts as permission, because null differs from false.
        Button.Interactable = ProfileService.ItemCount(InventoryItemId.GeneralRerollCard) > 0 && CanReplace?.Invoke() != false;
        Label.Color = Button.Interactable ? GameUiTheme.SoftGold : GameUiTheme.SecondaryText;
    }

    protected override void Frame() => Refresh();
}
