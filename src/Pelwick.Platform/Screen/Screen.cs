using System.Numerics;

namespace Pelwick.Platform;

/// <summary>What the game is shown on: the window's inside, in pixels.</summary>
public static class Screen
{
    /// <summary>The size for which all pages are drawn.</summary>
    public static readonly Vector2 DesignSize = new(1920, 1080);

    public static int Width { get; private set; } = 1920;

    public static int Height { get; private set; } = 1080;

    /// <summary>The part that no camera or round corner covers, from the lower left.</summary>
    public static Rect SafeArea { get; set; } = new(0, 0, 1920, 1080);

    /// <summary>Pixels for each unit of a page that fits into the screen.</summary>
    public static float Scale => MathF.Min(Width / DesignSize.X, Height / DesignSize.Y);

    /// <summary>The window follows this at the end of the frame, and this the window when the system changes it.</summary>
    public static bool FullScreen { get; set; }

    public static event Action? Resized;

    static Screen() => Loop.Emptied += Reset;

    /// <summary>The window has another size now.</summary>
    public static void Resize(int width, int height)
    {
        if (Width == width && Height == height)
            return;
        (Width, Height) = (width, height);
        SafeArea = new(0, 0, width, height);
        foreach (var scene in Scenes.Loaded.Append(Scenes.Kept))
        {
            foreach (var root in scene.Roots)
                root.Resized();
        }
        Painter.Touch();
        Resized?.Invoke();
    }

    private static void Reset()
    {
        Resize((int)DesignSize.X, (int)DesignSize.Y);
        SafeArea = new(0, 0, Width, Height);
        FullScreen = false;
    }
}
