using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pelwick.Platform;

/// <summary>Draws with the processor, straight into the window's own memory. A frame is written down first, so that all
/// cores can draw a large change together, each some stripes of it.</summary>
internal sealed unsafe class PlainDisplay(SDL_Window* window) : Display
{
    private const int StripeHeight = 72;

    /// <summary>Up to so many pixels one core is done before the others have woken up.</summary>
    private const int FewPixels = 100_000;

    private static readonly SKRect AnyWindow = new(0, 0, 16384, 16384);

    private readonly SKPictureRecorder recorder = new();
    private readonly List<SKSurface> stripes = [];
    private SKSurface? whole;

    public override SKCanvas Canvas => recorder.RecordingCanvas ?? recorder.BeginRecording(AnyWindow);

    public override bool WaitsForScreen => false;

    public override void Resize(int width, int height)
    {
        var memory = SDL_GetWindowSurface(window);
        if (memory is null)
            throw new InvalidOperationException($"Cannot draw into the window: {SDL_GetError()}");
        DropSurfaces();
        whole = Part(memory, 0, memory->h);
        for (var top = 0; top < memory->h; top += StripeHeight)
            stripes.Add(Part(memory, top, Math.Min(StripeHeight, memory->h - top)));
    }

    public override void Show(List<SKRectI>? changed)
    {
        using (var frame = recorder.EndRecording())
        {
            if (changed is null || changed.Sum(area => area.Width * area.Height) > FewPixels)
                DrawTogether(frame);
            else
                whole!.Canvas.DrawPicture(frame);
        }
        if (changed is null)
            SDL_UpdateWindowSurface(window);
        else
            Update(changed);
    }

    public override void Dispose()
    {
        DropSurfaces();
        recorder.Dispose();
    }

    private static SKSurface Part(SDL_Surface* memory, int top, int height)
    {
        var order = memory->format is SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888 or SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888
            ? SKColorType.Bgra8888
            : SKColorType.Rgba8888;
        var part = SKSurface.Create(new SKImageInfo(memory->w, height, order, SKAlphaType.Premul), memory->pixels + top * memory->pitch, memory->pitch);
        part.Canvas.Translate(0, -top);
        return part;
    }

    // On its own, since a method with a closure allocates on every call.
    private void DrawTogether(SKPicture frame) => Parallel.ForEach(stripes, stripe => stripe.Canvas.DrawPicture(frame));

    /// <summary>The way from the window's memory to the screen takes longer than most changes take to draw.</summary>
    private void Update(List<SKRectI> changed)
    {
        var areas = stackalloc SDL_Rect[changed.Count];
        for (var i = 0; i < changed.Count; i++)
            areas[i] = new() { x = changed[i].Left, y = changed[i].Top, w = changed[i].Width, h = changed[i].Height };
        SDL_UpdateWindowSurfaceRects(window, areas, changed.Count);
    }

    private void DropSurfaces()
    {
        whole?.Dispose();
        stripes.ForEach(stripe => stripe.Dispose());
        stripes.Clear();
    }
}
