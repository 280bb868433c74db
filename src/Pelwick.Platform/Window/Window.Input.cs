using SDL;
using static SDL.SDL3;

namespace Pelwick.Platform;

public sealed unsafe partial class Window
{
    private const SDL_MouseButtonFlags MainButton = SDL_MouseButtonFlags.SDL_BUTTON_LMASK;
    private const string FullScreenKey = "FullScreen";

    /// <summary>The button was let go while the window was hidden, and SDL still takes it for pressed: of the next press it will
    /// tell only the end.</summary>
    private bool missedRelease;
    private bool typing;
    private bool fullScreen = Screen.FullScreen;

    /// <summary>The computer has slept, and nobody has moved the mouse or a key since: it may still be locked.</summary>
    private bool hasSlept;

    /// <summary>The player has last left the game in full screen.</summary>
    public static bool WasFullScreen => Preferences.GetInt(FullScreenKey) == 1;

    private void TakeInput()
    {
        SDL_Event what;
        while (SDL_PollEvent(&what))
        {
            try
            {
                Take(what);
            }
            catch (Exception error)
            {
                // A page may fail over a key without ending the game.
                Log.Exception(error);
            }
        }
    }

    private void Take(SDL_Event what)
    {
        if (what.Type is SDL_EventType.SDL_EVENT_MOUSE_MOTION or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_KEY_DOWN)
            hasSlept = false;
        switch (what.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                Loop.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED:
                exposed = true;
                break;
            // Of several changes at once the last one tells the size.
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED when !SDL_HasEvent(SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED):
                Measure();
                break;
            // The system has ways of its own to make the window fill the screen.
            case SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN or SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                Screen.FullScreen = what.Type == SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN;
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                // The event knows only the buttons of the mouse that has moved.
                if (((what.motion.state | SDL_GetMouseState(null, null)) & MainButton) == 0)
                    Pointer.Lose();
                Move(what.motion.x, what.motion.y);
                FindUntoldPress(what.motion.timestamp);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST or SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                Pointer.Lose();
                Keys.Lose();
                // Some input methods still take back the word that was just kept, or write it a second time.
                SDL_FlushEvents(SDL_EventType.SDL_EVENT_TEXT_EDITING, SDL_EventType.SDL_EVENT_TEXT_INPUT);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_ENTER:
                FindUntoldPress(what.window.timestamp);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE when !Pointer.IsDown:
                Pointer.Move(-1, -1);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when what.button.Button == SDLButton.SDL_BUTTON_LEFT:
                missedRelease = false;
                Move(what.button.x, what.button.y);
                Pointer.Down(Seconds(what.button.timestamp));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when what.button.Button == SDLButton.SDL_BUTTON_LEFT:
                Move(what.button.x, what.button.y);
                if (missedRelease)
                    Pointer.Down(Seconds(what.button.timestamp));
                missedRelease = false;
                Pointer.Up(Seconds(what.button.timestamp));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Pointer.Wheel(what.wheel.y, what.wheel.x);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Keys.Compose(what.edit.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Keys.Type(what.text.GetText() ?? "");
                break;
            // Held down, Escape would close one window after the other.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when !what.key.repeat || Named(what.key.key) != Key.Escape:
                Keys.Press(Named(what.key.key),
                    shift: (what.key.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0,
                    control: (what.key.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0);
                break;
        }
    }

    private static Key Named(SDL_Keycode key) => key switch
    {
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Key.Escape,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_A => Key.A,
        SDL_Keycode.SDLK_C => Key.C,
        SDL_Keycode.SDLK_V => Key.V,
        SDL_Keycode.SDLK_X => Key.X,
        _ => Key.None,
    };

    /// <summary>Mouse positions come in the window's own units, which are larger than pixels on a dense display.</summary>
    private void Move(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(window);
        Pointer.Move(x * density, y * density);
    }

    private void FindUntoldPress(ulong time)
    {
        if (Pointer.IsDown || (SDL_GetMouseState(null, null) & MainButton) == 0)
            return;
        // The system itself knows better.
        var isPressed = (SDL_GetGlobalMouseState(null, null) & MainButton) != 0;
        if (missedRelease && isPressed)
            Pointer.Down(Seconds(time));
        missedRelease = !isPressed;
    }

    private static double Seconds(ulong nanoseconds) => nanoseconds / 1e9;

    private void FollowTextInput()
    {
        if (TextInput.IsActive)
        {
            var density = SDL_GetWindowPixelDensity(window);
            var field = TextInput.Field;
            var area = new SDL_Rect
            {
                x = (int)(field.Left / density),
                y = (int)(field.Top / density),
                w = (int)(field.Width / density),
                h = (int)(field.Height / density),
            };
            SDL_SetTextInputArea(window, &area, (int)(TextInput.Caret / density));
        }
        if (typing == TextInput.IsActive)
            return;
        typing = TextInput.IsActive;
        if (typing)
            SDL_StartTextInput(window);
        else
            SDL_StopTextInput(window);
    }

    private void FollowFullScreen()
    {
        if (fullScreen == Screen.FullScreen)
            return;
        fullScreen = Screen.FullScreen;
        SDL_SetWindowFullscreen(window, fullScreen);
        Preferences.SetInt(FullScreenKey, fullScreen ? 1 : 0);
    }
}
