namespace Pelwick.Platform;

/// <summary>The text that other programs share with this one; without a window it is kept here.</summary>
public static class Clipboard
{
    private static string text = "";

    internal static Func<string>? Read { get; set; }

    internal static Action<string>? Write { get; set; }

    public static string Text
    {
        get => Read?.Invoke() ?? text;
        set
        {
            text = value;
            Write?.Invoke(value);
        }
    }
}
