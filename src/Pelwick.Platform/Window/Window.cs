using System.Diagnostics;
using System.Runtime.InteropServices;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pelwick.Platform;

/// <summary>The game's window. It runs the frames, hands over what the player does, and draws only when something on the
/// screen has changed.</summary>
public sealed unsafe partial class Window : IDisposable
{
    /// <summary>After a longer pause, a closed laptop for example, the game goes on where it was. In seconds.</summary>
    private const double LongestFrame = 0.3;

    /// <summary>When the clock has gone on for longer between two frames, the computer has slept. In seconds.</summary>
    private const double Nap = 30;

    /// <summary>How long a page on which nothing moves may sleep unless the player does something, in seconds.</summary>
    private const double LongestRest = 0.25;

    /// <summary>How much too late a frame may begin for the next ones to make up for it, in seconds.</summary>
    private const double Slack = 0.002;

    /// <summary>Room for the title bar of Windows above what the window shows, and since that opens in the middle of the screen,
    /// as much below it. Both together, where the system enlarges nothing.</summary>
    private const int TitleBars = 64;

    private readonly SDL_Window* window;
    private Display display;
    private readonly PosixSignalRegistration[] signals;
    private bool exposed = true;

    /// <summary>There is no place to draw into. Each frame tries to get one.</summary>
    private bool isLost;

    /// <summary>Opens a window of that size, in pixels; on a denser screen it has more of them and looks as large.</summary>
    public Window(string title, int width, int height)
    {
        XErrors.Survive();
        // The input field shows unfinished words itself; the system shows only its list of candidates.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8);
        // Without a graphics card the window's memory reaches the screen by the shortest way.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        // Through Wayland a minimised game plays on, and a window may come back larger than the screen.
        if (OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11,wayland"u8);
        // Otherwise a game left open keeps the computer from sleeping, even while it is minimised.
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        // Otherwise the first click after another program only brings the window to the front.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        SDL_SetAppMetadata(title, null, title);
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "start the video system");

        var screens = WhereItOpens();
        // Where the system enlarges windows itself, this is 1; where nobody can tell, 0.
        var scale = Math.Max(1, SDL_GetDisplayContentScale(screens[0]));
        (width, height) = ((int)(width * scale), (int)(height * scale));
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (Screen.FullScreen)
            flags |= SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        var titleBars = OperatingSystem.IsWindows() ? TitleBars * scale : 0;
        var (freeWidth, freeHeight) = (screens.Min(screen => FreeArea(screen).w), screens.Min(screen => FreeArea(screen).h));
        if (freeWidth < width || freeHeight < height + titleBars)
        {
            flags |= SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
            // What it returns to.
            (width, height) = (freeWidth * 4 / 5, freeHeight * 4 / 5);
        }
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        window = SDL_CreateWindow(title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        // Where the system has no OpenGL, the game draws without it.
        if (window is null)
            window = SDL_CreateWindow(title, width, height, flags);
        Check(window is not null, "open a window");
        display = Display.For(window);

        Clipboard.Read = () => SDL_GetClipboardText() ?? "";
        Clipboard.Write = text => SDL_SetClipboardText(text);
        Browser.Show = address => SDL_OpenURL(address);
        signals = [.. new[] { PosixSignal.SIGTERM, PosixSignal.SIGINT, PosixSignal.SIGHUP }.Select(signal => PosixSignalRegistration.Create(signal, Close))];
        Speakers.Open();
        Measure();
    }

    /// <summary>Nobody sees the game or could answer it: its time stands still.</summary>
    private bool IsAlone => hasSlept || (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0;

    /// <summary>What task bars show for the window.</summary>
    public void SetIcon(Picture picture)
    {
        // Others make any size well from a large one; Windows does not, so it gets the size that it asks for.
        var size = OperatingSystem.IsWindows() ? (int)(32 * SDL_GetWindowDisplayScale(window)) : 128;
        var icon = SDL_CreateSurface(size, size, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888);
        using var pixels = new SKPixmap(new(size, size, SKColorType.Bgra8888, SKAlphaType.Unpremul), icon->pixels, icon->pitch);
        picture.Image(size / picture.Width).ScalePixels(pixels, new SKSamplingOptions(SKFilterMode.Linear));
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    /// <summary>Runs frames until <see cref="Loop.Quit"/>.</summary>
    public void Run()
    {
        var last = Stopwatch.GetTimestamp();
        var due = last;
        // Unlike the timestamps, this one counts the computer's sleep on every system.
        var seen = DateTime.UtcNow;
        while (!Loop.QuitRequested)
        {
            var began = SDL_GetTicksNS();
            TakeInput();
            var now = DateTime.UtcNow;
            if ((now - seen).TotalSeconds > Nap)
                WakeUp();
            seen = now;
            var start = Stopwatch.GetTimestamp();
            Loop.Tick(IsAlone ? 0 : Math.Min(Stopwatch.GetElapsedTime(last, start).TotalSeconds, LongestFrame));
            last = start;
            FollowTextInput();
            FollowFullScreen();
            if (isLost)
                TryMeasure();
            if (!isLost && (exposed || Painter.NeedsPaint))
                Paint();
            // Nothing to paint means that the window shows it already.
            var shown = SDL_GetTicksNS();
            Pointer.SeeFrame(Seconds(shown), Seconds(shown - began));
            due = Rest(due);
        }
        Preferences.Save();
    }

    public void Dispose()
    {
        Array.ForEach(signals, signal => signal.Dispose());
        Speakers.Close();
        display.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }

    /// <summary>Whoever ends the program from outside closes the window, so that everything is saved. Runs on a thread of its
    /// own.</summary>
    private static void Close(PosixSignalContext signal)
    {
        signal.Cancel = true;
        SDL_Event quit;
        quit.type = (uint)SDL_EventType.SDL_EVENT_QUIT;
        SDL_PushEvent(&quit);
        // Nobody may be there to answer a question, which only the first request can raise.
        SDL_PushEvent(&quit);
    }

    /// <summary>Windows opens the window on the main screen, others where the mouse is. Only a Wayland desktop tells nobody
    /// where that is, so there the window has to fit every screen.</summary>
    private static SDL_DisplayID[] WhereItOpens()
    {
        if (OperatingSystem.IsWindows())
            return [SDL_GetPrimaryDisplay()];
        if (Environment.GetEnvironmentVariable("WAYLAND_DISPLAY") is not null)
        {
            using var screens = SDL_GetDisplays()!;
            return [.. Enumerable.Range(0, screens.Count).Select(i => screens[i])];
        }
        float x, y;
        SDL_GetGlobalMouseState(&x, &y);
        var mouse = new SDL_Point { x = (int)x, y = (int)y };
        return [SDL_GetDisplayForPoint(&mouse)];
    }

    private static SDL_Rect FreeArea(SDL_DisplayID screen)
    {
        SDL_Rect area;
        // Where a Wayland desktop enlarges one screen, it may leave nothing free on the others.
        if (!SDL_GetDisplayUsableBounds(screen, &area) || area.w == 0)
            SDL_GetDisplayBounds(screen, &area);
        return area;
    }

    private static void Check(bool done, string what)
    {
        if (!done)
            throw new InvalidOperationException($"Cannot {what}: {SDL_GetError()}");
    }

    /// <summary>Follows the window's size, also while the player drags its edge. Even when it comes back to the same size, the
    /// window shows no more of what is drawn into its old memory.</summary>
    private void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        isLost = true;
        try
        {
            display.Resize(width, height);
        }
        catch (InvalidOperationException error) when (display is GraphicsCardDisplay)
        {
            Log.Warning($"{error.Message} From now on the game draws without it.");
            display.Dispose();
            display = new PlainDisplay(window);
            display.Resize(width, height);
        }
        isLost = false;
        Screen.Resize(width, height);
        Painter.Paint(display.Canvas);
        exposed = true;
    }

    private void TryMeasure()
    {
        try
        {
            Measure();
        }
        catch (InvalidOperationException error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>Some graphics cards have lost what lay in their own memory, so that all of it is made anew.</summary>
    private void WakeUp()
    {
        hasSlept = exposed = true;
        if (display is not GraphicsCardDisplay)
            return;
        display.Dispose();
        display = Display.For(window);
        isLost = true;
    }

    internal void Paint()
    {
        Painter.PaintChanges(display.Canvas);
        display.Show(exposed ? null : Painter.Drawn);
        exposed = false;
    }

    /// <summary>Lets others draw into the window, in place of the game's objects.</summary>
    internal void Show(Action<SKCanvas> draw)
    {
        draw(display.Canvas);
        display.Show(null);
    }

    /// <summary>Waits for the next frame, and for long when nothing will happen until the player does something.</summary>
    /// <param name="due">When the last frame should have begun.</param>
    /// <returns>When the next one should.</returns>
    private long Rest(long due)
    {
        var frame = 1 / RefreshRate();
        due += Ticks(frame);
        // A display that waits for the screen sets the pace itself. Resting until the last moment would soon miss it.
        var early = display.WaitsForScreen ? Math.Min(Slack, frame / 2) : 0;
        var left = Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), due).TotalSeconds - early;
        if (left > 0)
            SDL_DelayNS((ulong)(left * 1e9));
        var idle = Math.Min(Loop.SecondsUntilNextWork, LongestRest) - frame;
        if (idle > 0 && !Painter.NeedsPaint)
            SDL_WaitEventTimeout(null, (int)(idle * 1000));
        var now = Stopwatch.GetTimestamp();
        return Math.Clamp(due, now - Ticks(Slack), now);
    }

    private static long Ticks(double seconds) => (long)(seconds * Stopwatch.Frequency);

    private double RefreshRate()
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        return mode is not null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
    }
}
