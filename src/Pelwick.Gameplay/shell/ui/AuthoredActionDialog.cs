namespace Pelwick.Gameplay;

/// <summary>Asks the player to confirm something, or tells what has come of it.</summary>
public sealed class AuthoredActionDialog : Component
{
    public Text title = null!;
    public Text detail = null!;
    public Text hint = null!;
    public Image art = null!;
    public Button confirm = null!;
    public Text confirmCaption = null!;
    public Button cancel = null!;

    private Action? pending;

    /// <param name="action">Done once, however often the player clicks; it also closes the dialog. Without one a click
    /// only closes it.</param>
    public void Show(string heading, string body, Picture? sprite, string caption, Action? action, bool available = true, string note = "")
    {
        title.Content = heading;
        detail.Content = body;
        hint.Content = note;
        art.Picture = sprite;
        art.Color = sprite is null ? Color.Clear : Color.White;
        confirmCaption.Content = caption;
        confirm.Interactable = available;
        confirm.OnClick(Submit);
        cancel.OnClick(Close);
        pending = action;
        Node.Active = true;
        Node.Index = int.MaxValue;
        Pointer.Renew(Node);
    }

    public void Submit()
    {
        if (!confirm.Interactable)
            return;
        confirm.Interactable = false;
        if (pending is { } action)
            action();
        else
            Close();
    }

    public void Close()
    {
        pending = null;
        Node.Active = false;
    }

    // Nothing here calls what follows.
    /// <summary>Something has been done, and there is nothing left to decide.</summary>
    public void Result(string heading, string body, Picture? sprite) => Show(heading, body, sprite, "确定", null);
}
