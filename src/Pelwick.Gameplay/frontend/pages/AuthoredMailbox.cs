namespace Pelwick.Gameplay;

/// <summary>The player's letters, over the lobby.</summary>
public class AuthoredMailbox : Component
{
    public Button closeButton = null!;

    public void Show()
    {
        closeButton.OnClick(Close);
        Node.Active = true;
    }

    public void Close() => Node.Active = false;
}
