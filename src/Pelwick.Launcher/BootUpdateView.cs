using Pelwick.Platform;

namespace Pelwick.Launcher;

/// <summary>What the player sees before the game itself can show anything.</summary>
public sealed class BootUpdateView : Component
{
    public Text status = null!;

    public void Present(bool visible, string message)
    {
        Node.Active = visible;
        status.Content = message;
    }
}
