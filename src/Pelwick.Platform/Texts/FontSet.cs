using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>A character in the font that has it; the advance is for size 1.</summary>
internal readonly record struct Letter(SKTypeface? Face, ushort Glyph, float Advance, bool Thickened);

/// <summary>Families in the order in which they are tried. What it has looked up it knows, so that laying out text asks
/// no font.</summary>
internal sealed class FontSet
{
    /// <summary>Also the last resort of every other list, so that Chinese appears whatever a label names.</summary>
    private const string Usual = "Noto Sans CJK SC, Source Han Sans SC, PingFang SC, Microsoft YaHei";

    /// <summary>Skia keeps letters for so many sizes that were drawn last. A Chinese font takes 80 KB for each, of which Skia's own
    /// limit counts a twentieth. A page shows about thirty; text that grows adds one in every frame.</summary>
    private const int MostSizes = 128;

    private static readonly Dictionary<(string?, bool), FontSet> Known = [];
    private static readonly SKFont Measure = Plain();

    private readonly List<SKTypeface> faces = [];
    private readonly Queue<string> untried;
    private readonly Dictionary<int, Letter> letters = [];
    private readonly bool bold;

    static FontSet() => SKGraphics.SetFontCacheCountLimit(MostSizes);

    private FontSet(string? families, bool bold)
    {
        this.bold = bold;
        untried = new($"{families},{Usual}".Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries).Distinct());
    }

    private SKFontStyle Style => bold ? SKFontStyle.Bold : SKFontStyle.Normal;

    public static FontSet Of(string? families, bool bold)
    {
        if (!Known.TryGetValue((families, bold), out var set))
            Known[(families, bold)] = set = new(families, bold);
        return set;
    }

    /// <summary>A font that gives the same widths at every size, and puts level strokes on whole pixels.</summary>
    public static SKFont Plain() => new()
    {
        Edging = SKFontEdging.Antialias,
        Hinting = SKFontHinting.Slight,
        Subpixel = true,
        LinearMetrics = true,
        Size = 1000,
    };

    public Letter Find(int character)
    {
        if (letters.TryGetValue(character, out var letter))
            return letter;
        return letters[character] = Look(character);
    }

    private Letter Look(int character)
    {
        foreach (var face in faces)
        {
            if (GlyphOf(face, character) is > 0 and var glyph)
                return Measured(face, glyph);
        }
        while (untried.TryDequeue(out var family))
        {
            if ((ShippedFonts.Find(family, bold) ?? SKFontManager.Default.MatchFamily(family, Style)) is not { } face)
                continue;
            faces.Add(face);
            if (GlyphOf(face, character) is > 0 and var glyph)
                return Measured(face, glyph);
        }
        if (SKFontManager.Default.MatchCharacter(null, Style, ["zh-Hans"], character) is { } other)
            return Measured(other, GlyphOf(other, character));
        return faces.Count > 0 ? Measured(faces[0], 0) : default;
    }

    private static ushort GlyphOf(SKTypeface face, int character)
    {
        Measure.Typeface = face;
        return Measure.GetGlyph(character);
    }

    private Letter Measured(SKTypeface face, ushort glyph)
    {
        Span<float> width = stackalloc float[1];
        Measure.Typeface = face;
        Measure.GetGlyphWidths([glyph], width, []);
        return new(face, glyph, width[0] / Measure.Size, bold && face.FontWeight < (int)SKFontStyleWeight.SemiBold);
    }
}
