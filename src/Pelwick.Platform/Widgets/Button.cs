namespace Pelwick.Platform;

/// <summary>Something to click.</summary>
public sealed class Button : Selectable, IPointerClick
{
    /// <summary>Everything that a click does, in order. Assigning replaces it, += adds to it.</summary>
    public Action? Clicked { get; set; }

    /// <summary>Does what a click does, whether the button is interactable or not.</summary>
    public void Click() => Clicked?.Invoke();

    public void OnPointerClick(PointerEvent data)
    {
        if (IsInteractable)
            Click();
    }
}
