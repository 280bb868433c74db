using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pelwick.Platform;

/// <summary>Draws with the processor, straight into the window's own memory.</summary>
internal sealed unsafe class PlainDisplay(SDL_Window* window) : Display
{
    private SKSurface? surface;

    public override SKCanvas Canvas => surface!.Canvas;

    public override void Resize(int width, int height)
    {
        surface?.Dispose();
        var memory = SDL_GetWindowSurface(window);
        if (memory is null)
            throw new InvalidOperationException($"Cannot draw into the window: {SDL_GetError()}");
        var order = memory->format is SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888
            ? SKColorType.Bgra8888
            : SKColorType.Rgba8888;
        surface = SKSurface.Create(new SKImageInfo(memory->w, memory->h, order, SKAlphaType.Premul), memory->pixels, memory->pitch);
    }

    public override void Show() => SDL_UpdateWindowSurface(window);

    public override void Dispose() => surface?.Dispose();
}
