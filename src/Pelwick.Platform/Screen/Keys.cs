namespace Pelwick.Platform;

/// <summary>The keys that mean something besides their letter.</summary>
public enum Key
{
    None,
    Escape,
    Enter,
    Backspace,
    Delete,
    Left,
    Right,
    Home,
    End,
    A,
    C,
    V,
    X,
}

/// <summary>The keyboard. The window feeds it, or a test; the input field in focus takes what is typed.</summary>
public static class Keys
{
    public static void Press(Key key, bool shift = false, bool control = false)
    {
        if (key == Key.None)
            return;
        if (InputField.Focused is { } field && field.Take(key, shift, control))
            return;
        if (key == Key.Escape)
            EscapeButton.PressAny();
    }

    /// <summary>Finished text from the keyboard or its input method.</summary>
    public static void Type(string text) => InputField.Focused?.Type(text);

    /// <summary>The unfinished word of an input method; empty when it was given up.</summary>
    public static void Compose(string text) => InputField.Focused?.Compose(text);

    /// <summary>What is typed now goes elsewhere, and the input method has given up its word.</summary>
    public static void Lose() => InputField.Focused?.Keep();
}
