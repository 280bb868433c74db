namespace Pelwick.Gameplay;

/// <summary>The free choice among the player's generals, for the friend room. So far it has only the way back.</summary>
public partial class FreeGeneralPickerView : Component
{
    public Button backButton = null!;

    public void Show(Action closed) => backButton.Clicked = closed;
}
