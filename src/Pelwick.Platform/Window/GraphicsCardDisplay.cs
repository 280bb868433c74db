using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pelwick.Platform;

/// <summary>Draws with the graphics card.</summary>
internal sealed unsafe class GraphicsCardDisplay : Display
{
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;
    private readonly GRContext graphics;
    private readonly SKPaint copying = new() { BlendMode = SKBlendMode.Src };
    private SKSurface? surface;

    // A window forgets what it has shown, so the picture has a place of its own.
    private SKSurface? picture;

    public GraphicsCardDisplay(SDL_Window* window, SDL_GLContextState* context, GRContext graphics)
    {
        this.window = window;
        this.context = context;
        this.graphics = graphics;
        SDL_GL_SetSwapInterval(1);
    }

    /// <summary>The way to the OpenGL of the current context; none where that is too old to draw with.</summary>
    public static GRContext? Connect()
    {
        // Skia takes any answer to a name that begins with "egl" for a sign that EGL is in use, and crashes under GLX.
        using var functions = GRGlInterface.Create(name => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name));
        return functions is null ? null : GRContext.CreateGl(functions);
    }

    public override SKCanvas Canvas => picture!.Canvas;

    public override bool WaitsForScreen => true;

    public override void Resize(int width, int height)
    {
        const uint Rgba8 = 0x8058;
        surface?.Dispose();
        using var target = new GRBackendRenderTarget(width, height, 0, 8, new GRGlFramebufferInfo(0, Rgba8));
        surface = SKSurface.Create(graphics, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
        picture?.Dispose();
        picture = SKSurface.Create(graphics, false, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        if (surface is null || picture is null)
            throw new InvalidOperationException("The graphics card has no place for the picture.");
    }

    public override void Show(List<SKRectI>? changed)
    {
        picture!.Draw(surface!.Canvas, 0, 0, SKSamplingOptions.Default, copying);
        graphics.Flush();
        SDL_GL_SwapWindow(window);
    }

    public override void Dispose()
    {
        picture?.Dispose();
        surface?.Dispose();
        graphics.Dispose();
        copying.Dispose();
        SDL_GL_DestroyContext(context);
    }
}
