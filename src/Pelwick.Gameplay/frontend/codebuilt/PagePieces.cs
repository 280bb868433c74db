namespace Pelwick.Gameplay;

/// <summary>The kit's operations in one line each, for pages that are put together from hundreds of pieces.</summary>
internal static class PagePieces
{
    /// <summary>Without a colour it only holds other pieces.</summary>
    public static Node AddRect(this Node parent, string name, Place place, Color color = default)
        => GameUiTheme.Rect(parent, name, place.Min, place.Max, place.OffsetMin, place.OffsetMax, color);

    /// <param name="stretched">The picture fills its place, whatever becomes of its proportions.</param>
    public static Image AddArt(this Node parent, string name, string address, Place place, Color? tint = null, bool stretched = false)
        => GameUiTheme.Art(parent, name, address, place.Min, place.Max, place.OffsetMin, place.OffsetMax, tint ?? Color.White, !stretched);

    public static Text AddText(this Node parent, string name, string text, float size, Place place,
        Color? color = null, Align align = Align.Left, bool bold = false)
        => GameUiTheme.Text(parent, name, text, size, color ?? GameUiTheme.WarmWhite, align, place.Min, place.Max, place.OffsetMin, place.OffsetMax, bold);

    /// <summary>Lets a text shrink down to this size until it fits on one line.</summary>
    public static Text OnOneLine(this Text text, float minSize)
    {
        (text.Wraps, text.AutoSize, text.MinSize) = (false, true, minSize);
        return text;
    }

    public static Node Framed(this Node host, Color color, float thickness)
    {
        GameUiTheme.Border(host, color, thickness);
        return host;
    }

    /// <summary>A place that the kit's gold button covers, without stretching it.</summary>
    public static Button AddGoldButton(this Node parent, string name, Place place, Action action)
    {
        var look = parent.AddArt(name, "UI/ButtonGold", place);
        look.Type = ImageType.Simple;
        return GameUiTheme.Clickable(look.Node, action);
    }
}
