namespace Pelwick.Platform;

/// <summary>Where something stands in its rectangle; one word means the middle of that side.</summary>
public enum Align
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

/// <summary>What happens to text that is too long for its rectangle.</summary>
public enum Overflow
{
    Visible,
    Ellipsis,
    Hidden,
}

/// <summary>
/// A text. It may hold the tags b, i, u, size=30, color=#RRGGBB and link="id"; anything else in angle brackets is shown
/// as it stands.
/// </summary>
public sealed partial class Text : Graphic
{
    private static readonly Color OffColor = new(0.72f, 0.80f, 0.82f, 0.7f);

    private string content = "";
    private float size = 20;
    private float lineHeight;
    private float letterSpacing;
    private string? font;
    private bool bold;
    private bool italic;
    private bool rich = true;
    private bool keepsWords;
    private bool isOff;
    private bool wraps = true;
    private bool downwards;
    private bool upwards;
    private bool stacksDigits;
    private bool autoSize;
    private float minSize = 15;
    private Align align = Align.Left;
    private Overflow overflow;
    private int visibleCount = int.MaxValue;

    public Text() => CatchesPointer = false;

    public string Content
    {
        get => content;
        set
        {
            if (content == value)
                return;
            content = value ?? "";
            Written();
        }
    }

    public float Size
    {
        get => size;
        set => Change(ref size, value);
    }

    /// <summary>From one line to the next, in units; 0 takes what the size asks for.</summary>
    public float LineHeight
    {
        get => lineHeight;
        set => Change(ref lineHeight, value);
    }

    public float LetterSpacing
    {
        get => letterSpacing;
        set => Change(ref letterSpacing, value);
    }

    /// <summary>Families in the order in which they are tried, "Noto Serif CJK SC, SimSun"; each character is taken
    /// from the first that has it. Without a name the usual one.</summary>
    public string? Font
    {
        get => font;
        set => Change(ref font, value);
    }

    public bool Bold
    {
        get => bold;
        set => Change(ref bold, value);
    }

    public bool Italic
    {
        get => italic;
        set => Change(ref italic, value);
    }

    /// <summary>Whether tags are read; a name that a player typed is shown as it stands.</summary>
    public bool Rich
    {
        get => rich;
        set => Change(ref rich, value);
    }

    public bool Wraps
    {
        get => wraps;
        set => Change(ref wraps, value);
    }

    /// <summary>Breaks lines at blanks only, so that no name is torn.</summary>
    public bool KeepsWords
    {
        get => keepsWords;
        set => Change(ref keepsWords, value);
    }

    /// <summary>Written in one column from top to bottom; a number stays in one piece.</summary>
    public bool Downwards
    {
        get => downwards;
        set => Change(ref downwards, value);
    }

    /// <summary>Written in one column from bottom to top, as a card's rank stands over its suit.</summary>
    public bool Upwards
    {
        get => upwards;
        set => Change(ref upwards, value);
    }

    /// <summary>In a column each digit has a place of its own; otherwise a number stands there as a whole.</summary>
    public bool StacksDigits
    {
        get => stacksDigits;
        set => Change(ref stacksDigits, value);
    }

    /// <summary>Shrinks the text until it fits, from <see cref="Size"/> down to <see cref="MinSize"/>.</summary>
    public bool AutoSize
    {
        get => autoSize;
        set => Change(ref autoSize, value);
    }

    public float MinSize
    {
        get => minSize;
        set => Change(ref minSize, value);
    }

    public Align Align
    {
        get => align;
        set => Change(ref align, value);
    }

    public Overflow Overflow
    {
        get => overflow;
        set => Change(ref overflow, value);
    }

    /// <summary>How many characters are shown, for text that appears as it is spoken.</summary>
    public int VisibleCount
    {
        get => visibleCount;
        set
        {
            if (visibleCount == value)
                return;
            visibleCount = value;
            Recolor();
        }
    }

    /// <summary>Whether it is the label of something switched off. Ink could not be read on what that leaves.</summary>
    internal bool IsOff
    {
        set
        {
            if (isOff == value)
                return;
            isOff = value;
            Redraw();
        }
    }

    internal override Color ShownColor(float alpha) => isOff ? OffColor.Alpha(OffColor.A * Color.A * alpha) : base.ShownColor(alpha);

    /// <summary>Makes words that a player has typed stand as they are in a text with tags.</summary>
    public static string Escape(string words) => words.Replace("<", "<<b></b>");

    private void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Written();
    }

    private void Written()
    {
        isRead = false;
        Recolor();
        if (Node is not null)
            LayoutPass.Mark(Node);
    }
}
