/*
 * Bind sets the starting state and hooks the toggle to ValueChanged, which switches the two
 * pictures and then tells the callback.
 */
namespace Pelwick.Gameplay;

/// <summary>A setting that is on or off, with a picture for each.</summary>
public sealed class AuthoredToggleView : Component
{
    public Toggle toggle = null!;
    public Node onState = null!;
    public Node offState = null!;

    private Action<bool>? changed;

    public void Bind(bool initial, Action<bool> onChanged)
    {
        RequireReferences($"Toggle view references are incomplete: {Node.Name}");
        changed = onChanged;
        toggle.SetSilently(initial);
        toggle.Changed = ValueChanged;
        // Sets the pictures directly, so that binding plays no click and does not call onChanged.
        RefreshState(initial);
    }

    private void ValueChanged(bool on)
    {
        RefreshState(on);
        GameAudioManager.Instance?.PlayUiClick();
        changed?.Invoke(on);
        Pointer.Renew(toggle.Node);
    }

    private void RefreshState(bool on)
    {
        onState.Active = on;
        offState.Active = !on;
    }
}
