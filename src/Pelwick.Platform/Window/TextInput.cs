using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>Where the player is typing. An input field says so; the window then turns the keyboard's input method on and
/// puts its list of candidates beside the caret.</summary>
public static class TextInput
{
    public static bool IsActive { get; private set; }

    /// <summary>The field in screen pixels from the top left.</summary>
    public static SKRect Field { get; private set; }

    /// <summary>The caret's distance from the field's left edge, in pixels.</summary>
    public static float Caret { get; private set; }

    /// <summary>Called when the field gets the focus, and again whenever the caret moves.</summary>
    public static void Begin(SKRect field, float caret) => (IsActive, Field, Caret) = (true, field, caret);

    public static void End() => IsActive = false;
}
