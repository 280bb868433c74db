using System.Collections;
using System.Numerics;

namespace Pelwick.Platform;

/// <summary>One line of text that the player writes. Unfinished words of an input method stand in it underlined.</summary>
public sealed class InputField : Selectable, IDrag
{
    private const float Blink = 0.53f;

    /// <summary>Between the caret and the ends of the field.</summary>
    private const float Spare = 4;

    private string content = "";
    private string composing = "";

    // Places in the content; what lies between them is selected.
    private int caret;
    private int anchor;

    private Vector2? home;
    private Image? caretImage;
    private Image? selectionImage;
    private Image? composingImage;
    private Routine? blinking;

    /// <summary>The field that takes what is typed.</summary>
    public static InputField? Focused { get; private set; }

    /// <summary>What the player has written.</summary>
    public string Content
    {
        get => content;
        set
        {
            if (content == value)
                return;
            content = value;
            caret = anchor = content.Length;
            Show();
            Changed?.Invoke(content);
        }
    }

    /// <summary>The most characters that it takes; 0 for any number.</summary>
    public int Limit { get; set; }

    /// <summary>Shows the content; it is moved within its parent when the text is too long.</summary>
    public Text? Text { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    public Text? Placeholder { get; set; }

    /// <summary>Without one the caret has the text's colour.</summary>
    public Color? CaretColor { get; set; }

    public Action<string>? Changed { get; set; }

    /// <summary>Enter was pressed.</summary>
    public Action<string>? Submitted { get; set; }

    /// <summary>The field was left, with or without enter.</summary>
    public Action<string>? Ended { get; set; }

    private (int From, int To) Selection => (Math.Min(caret, anchor), Math.Max(caret, anchor));

    public void Focus()
    {
        if (ReferenceEquals(Focused, this) || !IsRunning || !IsInteractable)
            return;
        Focused?.Leave();
        Focused = this;
        caret = anchor = content.Length;
        Show();
    }

    public void Leave()
    {
        if (!ReferenceEquals(Focused, this))
            return;
        Keep();
        Focused = null;
        anchor = caret;
        TextInput.End();
        Show();
        Ended?.Invoke(content);
    }

    public override void OnPointerDown(PointerEvent data)
    {
        base.OnPointerDown(data);
        Focus();
        // An unfinished word stays where it is being written.
        if (composing.Length > 0)
            return;
        caret = anchor = IndexAt(data.Position);
        Show();
    }

    public void OnDrag(PointerEvent data)
    {
        if (!ReferenceEquals(Focused, this) || composing.Length > 0)
            return;
        caret = IndexAt(data.Position);
        Show();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (Text.Exists())
        {
            Text.Rich = false;
            Text.Wraps = false;
        }
        Show();
    }

    protected override void OnDisable()
    {
        Leave();
        base.OnDisable();
    }

    /// <summary>A press on anything else ends the typing, unless nothing answers it.</summary>
    internal void LeaveFor(Node? pressed)
    {
        if (pressed?.IsBelow(Node) == false)
            Leave();
    }

    /// <summary>The unfinished word stays as the player sees it, be it in raw letters.</summary>
    internal void Keep()
    {
        if (composing.Length > 0)
            Type(composing);
    }

    internal void Type(string text)
    {
        composing = "";
        Insert(text);
    }

    internal void Compose(string text)
    {
        // The word takes the place of what is selected, as a typed one would. An input method that only wakes up has none.
        if (caret != anchor && text.Length > 0)
            Insert("");
        composing = text;
        Show();
    }

    /// <summary>Does what the key does in a text; false when it means nothing here.</summary>
    internal bool Take(Key key, bool shift, bool control)
    {
        // While a word is unfinished the keys belong to the input method.
        if (composing.Length > 0)
            return true;
        switch (key)
        {
            case Key.Left:
                MoveTo(shift || caret == anchor ? Step(caret, -1) : Selection.From, shift);
                return true;
            case Key.Right:
                MoveTo(shift || caret == anchor ? Step(caret, 1) : Selection.To, shift);
                return true;
            case Key.Home:
                MoveTo(0, shift);
                return true;
            case Key.End:
                MoveTo(content.Length, shift);
                return true;
            case Key.Backspace:
                Erase(-1);
                return true;
            case Key.Delete:
                Erase(1);
                return true;
            case Key.Enter:
                Leave();
                Submitted?.Invoke(content);
                return true;
            case Key.A when control:
                anchor = 0;
                MoveTo(content.Length, true);
                return true;
            case Key.C or Key.X when control && caret != anchor:
                Clipboard.Text = content[Selection.From..Selection.To];
                if (key == Key.X)
                    Insert("");
                return true;
            case Key.V when control:
                // What was copied last may be a picture.
                if (Clipboard.Text is { Length: > 0 } copied)
                    Insert(copied);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Puts text in place of the selection, as much of it as the limit leaves room for.</summary>
    private void Insert(string text)
    {
        var (from, to) = Selection;
        text = string.Concat(text.Where(character => !char.IsControl(character)));
        if (Limit > 0)
        {
            var room = Math.Max(0, Limit - (content.Length - (to - from)));
            if (text.Length > room)
                text = text[..(room > 0 && char.IsHighSurrogate(text[room - 1]) ? room - 1 : room)];
        }
        var before = content;
        content = content[..from] + text + content[to..];
        caret = anchor = from + text.Length;
        Show();
        if (content != before)
            Changed?.Invoke(content);
    }

    private void Erase(int direction)
    {
        if (caret == anchor)
            anchor = Step(caret, direction);
        Insert("");
    }

    private void MoveTo(int place, bool selecting)
    {
        caret = place;
        if (!selecting)
            anchor = place;
        Show();
    }

    /// <summary>The next place between two characters; some take two units of the string.</summary>
    private int Step(int from, int direction)
    {
        var to = Math.Clamp(from + direction, 0, content.Length);
        return to > 0 && to < content.Length && char.IsLowSurrogate(content[to]) ? to + direction : to;
    }

    private int IndexAt(Vector2 place)
    {
        if (!Text.Exists())
            return content.Length;
        var x = Text.Node.ToLocal(place).X - Text.Node.Rect.X;
        var best = 0;
        for (var i = 0; i <= content.Length; i = i < content.Length ? Step(i, 1) : i + 1)
        {
            if (MathF.Abs(PlaceOf(i) - x) < MathF.Abs(PlaceOf(best) - x))
                best = i;
        }
        return best;
    }

    /// <summary>Where a place between two characters of the shown text lies from its left edge.</summary>
    private float PlaceOf(int index)
    {
        var characters = 0;
        foreach (var _ in Text!.Content.AsSpan(0, index).EnumerateRunes())
            characters++;
        return Text.PlaceOf(characters);
    }

    private void Show()
    {
        if (!Text.Exists() || !IsRunning)
            return;
        var isFocused = ReferenceEquals(Focused, this);
        Text.Content = composing.Length > 0 ? content.Insert(caret, composing) : content;
        if (Placeholder.Exists())
            Placeholder.Node.Active = Text.Content.Length == 0;

        var end = PlaceOf(caret + composing.Length);
        Scroll(isFocused ? end : 0);
        Mark(ref selectionImage, "Selection", new(0.18f, 0.91f, 1, 0.35f), isFocused ? PlaceOf(Selection.From) : 0, isFocused ? PlaceOf(Selection.To) : 0, false);
        Mark(ref composingImage, "Composing", Text.Color, PlaceOf(caret), end, true);
        var width = Math.Max(2, Text.Size / 13);
        Mark(ref caretImage, "Caret", CaretColor ?? Text.Color, end - width / 2, isFocused ? end + width / 2 : end - width, false);
        blinking?.Stop();
        blinking = null;
        if (!isFocused)
            return;
        blinking = Run(BlinkCaret());
        var field = Node.ScreenRect;
        TextInput.Begin(field, Text.Node.ToWorld(new(Text.Node.Rect.X + end, 0)).X - field.Left);
    }

    /// <summary>Moves a text that is too long so that the caret is seen.</summary>
    private void Scroll(float place)
    {
        var node = Text!.Node;
        home ??= node.Position;
        var moved = Math.Min(node.Position.X - home.Value.X, node.Width - Spare - place);
        moved = Math.Min(Math.Max(moved, Spare - place), 0);
        node.Position = home.Value + new Vector2(moved, 0);
    }

    /// <summary>Draws a bar from one place of the text to another, as high as the text or below it.</summary>
    private void Mark(ref Image? image, string name, Color color, float from, float to, bool below)
    {
        if (to <= from)
        {
            if (image.Exists())
                image.Node.Active = false;
            return;
        }
        var host = Text!.Node;
        if (!image.Exists())
        {
            image = new Node(name, host).Add<Image>();
            image.CatchesPointer = false;
            (image.Node.AnchorMin, image.Node.AnchorMax, image.Node.Pivot) = (new(0, 0.5f), new(0, 0.5f), new(0, 0.5f));
        }
        image.Color = color;
        image.Node.Position = new(from, below ? -Text.Size * 0.62f : 0);
        image.Node.SizeDelta = new(to - from, below ? 2 : Text.Size * 1.16f);
        image.Node.Active = image.Enabled = true;
    }

    private IEnumerator BlinkCaret()
    {
        while (true)
        {
            yield return Wait.RealSeconds(Blink);
            if (caretImage.Exists())
                caretImage.Enabled = !caretImage.Enabled;
        }
    }
}
