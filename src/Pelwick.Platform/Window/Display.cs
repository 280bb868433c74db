using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pelwick.Platform;

/// <summary>Where the picture is drawn and how it gets into the window.</summary>
internal abstract unsafe class Display : IDisposable
{
    private const uint RendererName = 0x1F01;

    /// <summary>Drivers that only imitate a graphics card. Drawing without them is several times as fast.</summary>
    private static readonly string[] Imitations = ["llvmpipe", "softpipe", "swiftshader", "software", "gdi generic"];

    /// <summary>Keeps what was drawn until the window has another size.</summary>
    public abstract SKCanvas Canvas { get; }

    /// <summary>Whether <see cref="Show"/> returns only when the screen takes the picture.</summary>
    public abstract bool WaitsForScreen { get; }

    public abstract void Resize(int width, int height);

    /// <summary>Brings the picture into the window: what has changed, or all of it.</summary>
    public abstract void Show(List<SKRectI>? changed);

    public abstract void Dispose();

    /// <summary>Draws with the graphics card where there is one.</summary>
    public static Display For(SDL_Window* window)
    {
        var context = SDL_GL_CreateContext(window);
        if (context is not null && HasGraphicsCard() && GraphicsCardDisplay.Connect() is { } graphics)
            return new GraphicsCardDisplay(window, context, graphics);
        if (context is not null)
            SDL_GL_DestroyContext(context);
        // Under Wayland the picture keeps to the size that the window has now, and the system may still change it.
        SDL_SyncWindow(window);
        Log.Info("The picture is drawn without a graphics card.");
        return new PlainDisplay(window);
    }

    private static bool HasGraphicsCard()
    {
        var getText = (delegate* unmanaged<uint, byte*>)SDL_GL_GetProcAddress("glGetString");
        var name = getText is null ? null : Marshal.PtrToStringUTF8((nint)getText(RendererName));
        Log.Info($"OpenGL: {name}");
        return name is not null && !Imitations.Any(imitation => name.Contains(imitation, StringComparison.OrdinalIgnoreCase));
    }
}
