/*
 * Splits a text into characters and hands each to the caller with the style in force there. Read
 * offers what stands between angle brackets to Apply, which sets one property of the style and
 * puts the style before it on a stack; Close searches that stack for what to restore. The stack
 * lasts for one call of Read.
 */
using System.Globalization;
using System.Text;

namespace Pelwick.Platform;

/// <summary>How a piece of a text differs from the rest of it.</summary>
internal sealed record TextStyle
{
    public static readonly TextStyle Plain = new();

    public Color? Color { get; init; }

    /// <summary>
    /// Stays 0 while no size tag is in force, since Apply accepts only sizes above 0.
    /// </summary>
    public float Size { get; init; }

    public bool Bold { get; init; }

    public bool Italic { get; init; }

    public bool Underlined { get; init; }

    public string? Link { get; init; }
}

/// <summary>Reads the tags of a text. What is no tag that it knows stays text: players write angle brackets too.</summary>
internal static class RichText
{
    public static void Read(string text, bool withTags, Action<Rune, TextStyle> add)
    {
        var style = TextStyle.Plain;
        Stack<(string Tag, TextStyle Before)>? open = null;
        for (var i = 0; i < text.Length;)
        {
            // Where Apply refuses, only the '<' becomes text and reading goes on right behind it.
            // In "a < b <b>c" the first try is " b <b", which is no tag, and the real one is still
            // found.
            if (withTags && text[i] == '<' && text.IndexOf('>', i) is > 0 and var end
                && Apply(text[(i + 1)..end], ref style, open ??= new()))
            {
                i = end + 1;
                continue;
            }
            // Half of a surrogate pair gives the replacement character and length 1, so the loop
            // still moves on.
            Rune.DecodeFromUtf16(text.AsSpan(i), out var character, out var length);
            add(character, style);
            i += length;
        }
    }

    private static bool Apply(string tag, ref TextStyle style, Stack<(string Tag, TextStyle Before)> open)
    {
        if (tag.StartsWith('/'))
            return Close(tag[1..].ToLowerInvariant(), ref style, open);
        var equals = tag.IndexOf('=');
        var name = (equals < 0 ? tag : tag[..equals]).ToLowerInvariant();
        var value = equals < 0 ? "" : tag[(equals + 1)..].Trim('"');
        var changed = name switch
        {
            "b" => style with { Bold = true },
            "i" => style with { Italic = true },
            "u" => style with { Underlined = true },
            "size" when float.TryParse(value, CultureInfo.InvariantCulture, out var size) && size > 0 => style with { Size = size },
            "color" when ReadColor(value) is { } color => style with { Color = color },
            "link" => style with { Link = value },
            _ => null,
        };
        if (changed is null)
            return false;
        open.Push((name, style));
        style = changed;
        return true;
    }

    /// <summary>Takes back what the tag changed, also where tags cross.</summary>
    private static bool Close(string name, ref TextStyle style, Stack<(string Tag, TextStyle Before)> open)
    {
        // Runs from the newest tag to the oldest and restores one property only. In <b><i></b> the
        // text stays italic; after <size=20><size=30></size> the size is 20 again.
        foreach (var (tag, before) in open)
        {
            if (tag != name)
                continue;
            style = name switch
            {
                "b" => style with { Bold = before.Bold },
                "i" => style with { Italic = before.Italic },
                "u" => style with { Underlined = before.Underlined },
                "size" => style with { Size = before.Size },
                "color" => style with { Color = before.Color },
                _ => style with { Link = before.Link },
            };
            // Only the top can be taken off. The method must return right after, since a changed
            // stack cannot be enumerated further.
            if (open.Peek().Tag == name)
                open.Pop();
            return true;
        }
        return false;
    }

    private static Color? ReadColor(string value)
    {
        if (value.Length is not (7 or 9) || value[0] != '#' || !uint.TryParse(value.AsSpan(1), NumberStyles.HexNumber, null, out var digits))
            return null;
        // Six digits get a fourth byte of 255: #FF8000 becomes FF8000FF, which gives 1, 0.502, 0
        // and 1 below.
        if (value.Length == 7)
            digits = digits << 8 | 255;
        return new((digits >> 24) / 255f, (digits >> 16 & 255) / 255f, (digits >> 8 & 255) / 255f, (digits & 255) / 255f);
    }
}
