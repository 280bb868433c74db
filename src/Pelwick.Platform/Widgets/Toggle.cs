namespace Pelwick.Platform;

/// <summary>Something that a click switches on and off.</summary>
public sealed class Toggle : Selectable, IPointerClick
{
    private bool isOn;
    private Node? mark;

    /// <summary>Shown while it is on.</summary>
    public Node? Mark
    {
        get => mark;
        set
        {
            mark = value;
            SetSilently(isOn);
        }
    }

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            SetSilently(value);
            Changed?.Invoke(value);
        }
    }

    public Action<bool>? Changed { get; set; }

    /// <summary>Switches it without telling anybody.</summary>
    public void SetSilently(bool value)
    {
        isOn = value;
        if (mark.Exists())
            mark.Active = value;
    }

    public void OnPointerClick(PointerEvent data)
    {
        if (IsInteractable)
            IsOn = !IsOn;
    }
}
