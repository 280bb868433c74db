/*
 * Converts one word of a content file into a value of the type that a component's member has. Read
 * tries the types in a fixed order and calls itself for the elements of a list; a type it does not
 * know is looked up as an asset. A word that does not suit its type ends in a ContentException
 * that begins with the place given as where. List also serves the making of templates, where it
 * packs the objects found for a reference into the member's own kind of list.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Reads a word of a content file as the type that a component asks for.</summary>
internal static class Values
{
    public static object? Read(string word, Type type, string where)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        // Text comes before the test for "none", so a text member can hold that very word instead
        // of becoming null.
        if (type == typeof(string))
            return ContentLine.Unquote(word);
        if (word == "none")
            return null;
        if (type == typeof(Color))
            return ReadColor(word, where);
        if (type == typeof(bool))
            return word is "true" or "false" ? word == "true" : throw Wrong(word, "true or false", where);
        if (type.IsEnum)
            return Enum.TryParse(type, word, ignoreCase: true, out var member)
                ? member
                : throw Wrong(word, $"one of {string.Join(", ", Enum.GetNames(type))}", where);
        if (type == typeof(int))
            return int.TryParse(word, out var whole) ? whole : throw Wrong(word, "a whole number", where);
        if (type == typeof(float))
            return Numbers(word, where, 1)[0];
        // The pattern with var matches whatever Numbers returns and only gives the array a name. A
        // single number fills both parts: "5" gives (5, 5).
        if (type == typeof(Vector2))
            return Numbers(word, where, 2) is var pair ? new Vector2(pair[0], pair[1]) : default;
        if (type == typeof(Vector4))
            return Numbers(word, where, 4) is var four ? new Vector4(four[0], four[1], four[2], four[3]) : default;
        if (type == typeof(ColorBlock))
            return ReadColors(word, where);
        if (type == typeof(Insets))
            return Numbers(word, where, 4) is var sides ? new Insets(sides[0], sides[1], sides[2], sides[3]) : default;
        // Each part is read by the full rules of the element type, so "1;2;3" for an int array
        // gives three whole numbers, and one bad part fails the whole word.
        if (ElementOf(type) is { } element)
            return List(type, word.Split(';').Select(part => Read(part, element, where)));
        return ReadAsset(word, type, where);
    }

    /// <summary>What a list or array holds; none for any other type.</summary>
    public static Type? ElementOf(Type type)
        => type.IsArray ? type.GetElementType()
            : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0]
            : null;

    /// <summary>A list or array of that type.</summary>
    public static IList List(Type type, IEnumerable<object?> values)
    {
        // The type must be an array or a List, as ElementOf gives null for others. Values are
        // gathered in a List first because their count is not known, and an array needs its length
        // at the start.
        var list = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(ElementOf(type)!))!;
        // Adding through IList checks the type: a value that is not of the element type throws
        // here.
        foreach (var value in values)
            list.Add(value);
        if (!type.IsArray)
            return list;
        var array = Array.CreateInstance(ElementOf(type)!, list.Count);
        list.CopyTo(array, 0);
        return array;
    }

    /// <summary>A name without a folder means one of the pieces.</summary>
    private static object? ReadAsset(string word, Type type, string where)
    {
        var address = word.Contains('/') ? word : $"Pieces/{word}";
        if (Assets.Load(type, address) is { } asset)
            return asset;
        // Load gives null both for an asset that does not exist and for one that gave nothing when
        // loaded. Only the first, such as a misspelt name, is an error of the content file.
        if (!Assets.Has(type, address))
            throw new ContentException($"{where}: there is no {type.Name.ToLowerInvariant()} {word}");
        // A page with a gap is better than none. An image without a picture would be a plain area.
        return type == typeof(Picture) ? Picture.Nothing : null;
    }

    /// <summary>"#RRGGBB" or the name of a style that is one colour, with "/75" for 75 % of opacity; or components.</summary>
    private static Color ReadColor(string word, string where)
    {
        var slash = word.IndexOf('/');
        // "gold/75" reads "gold" by itself and then sets its opacity to 75 / 100 = 0.75.
        if (slash > 0)
            return ReadColor(word[..slash], where).Alpha(Numbers(word[(slash + 1)..], where, 1)[0] / 100);
        // The style's text is read as a colour word again, so it may name another style or carry
        // its own opacity.
        if (word[0] != '#' && ContentReader.Style(word) is { } style)
            return ReadColor(style, where);
        // "#FFEDCC" splits into the bytes 255, 237 and 204, which gives about 1, 0.93 and 0.8. The
        // shifts bind tighter than the &, so each byte is cut out after it has moved down.
        if (word[0] == '#')
            return word.Length == 7 && uint.TryParse(word.AsSpan(1), NumberStyles.HexNumber, null, out var digits)
                ? new((digits >> 16) / 255f, (digits >> 8 & 255) / 255f, (digits & 255) / 255f)
                : throw Wrong(word, "a colour like #FFEDCC", where);
        // An unknown style name ends up here too and is reported as not being a number.
        var parts = Numbers(word, where, 4);
        return new(parts[0], parts[1], parts[2], parts[3]);
    }

    /// <summary>"disabled=#00000000;pressed=gold"; the others stay as they are on every button.</summary>
    private static ColorBlock ReadColors(string word, string where)
    {
        var colors = ColorBlock.Default;
        foreach (var part in word.Split(';'))
        {
            // Without "=", IndexOf gives -1 and the whole part is read as a colour; the switch
            // then refuses it as a state. If a state comes twice, the later colour stays.
            var color = ReadColor(part[(part.IndexOf('=') + 1)..], where);
            colors = part.Split('=')[0] switch
            {
                "normal" => colors with { Normal = color },
                "highlighted" => colors with { Highlighted = color },
                "pressed" => colors with { Pressed = color },
                "disabled" => colors with { Disabled = color },
                var state => throw Wrong(state, "one of normal, highlighted, pressed, disabled", where),
            };
        }
        return colors;
    }

    /// <summary>
    /// One number stands for all: "8" with a count of 4 gives 8, 8, 8, 8, while "8,4" is refused.
    /// The invariant culture keeps the point as the decimal sign on every system, which leaves the
    /// comma free to separate.
    /// </summary>
    private static float[] Numbers(string word, string where, int count)
    {
        var parts = word.Split(',');
        var numbers = new float[count];
        if (parts.Length != count && parts.Length != 1)
            throw Wrong(word, $"{count} numbers", where);
        for (var i = 0; i < count; i++)
        {
            if (!float.TryParse(parts[parts.Length == 1 ? 0 : i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                throw Wrong(word, "a number", where);
        }
        return numbers;
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write throw inside a
    /// conditional expression.
    /// </summary>
    private static ContentException Wrong(string word, string wanted, string where) => new($"{where}: {word} is not {wanted}");
}
