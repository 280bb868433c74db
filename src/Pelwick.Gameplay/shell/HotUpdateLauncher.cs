namespace Pelwick.Gameplay;

/// <summary>Starts the program on the content that last ran well.</summary>
public static class HotUpdateLauncher
{
    public static void MarkHealthy()
    {
    }
}
