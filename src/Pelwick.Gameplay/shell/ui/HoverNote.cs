namespace Pelwick.Gameplay;

/// <summary>On something that a note elsewhere explains as long as the pointer rests on it.</summary>
public sealed class HoverNote : Component, IPointerEnter, IPointerExit
{
    private Action<bool>? write;
    private bool isPointed;

    /// <param name="note">Writes the note, or takes it away. From now on this one counts, also for a pointer that is there already.</param>
    public void Follow(Action<bool> note)
    {
        write = note;
        if (isPointed)
            note(true);
    }

    public void OnPointerEnter(PointerEvent data) => Point(true);

    public void OnPointerExit(PointerEvent data) => Point(false);

    protected override void OnDisable() => Point(false);

    private void Point(bool value)
    {
        if (isPointed == value)
            return;
        isPointed = value;
        write?.Invoke(value);
    }
}
