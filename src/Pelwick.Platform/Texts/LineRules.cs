namespace Pelwick.Platform;

/// <summary>Where a line of Chinese text may end, and how its signs stand in a column.</summary>
internal static class LineRules
{
    private const string NeverFirst = "，。、；：？！）】》」』〉〕］｝”’…—·～%％℃,.;:?!)]}";
    private const string NeverLast = "（【《「『〈〔［｛“‘([{";
    private const string Upright = "（）【】《》「」『』〈〉—…：“”";
    private const string InColumn = "︵︶︻︼︽︾﹁﹂﹃﹄︿﹀︱︙︰﹃﹄";

    public static bool MayBreak(int before, int after)
    {
        if (after == ' ')
            return false;
        if (before == ' ')
            return true;
        // A number stays with what it counts.
        if (before is >= '0' and <= '9' && IsWide(after))
            return false;
        return (IsWide(before) || IsWide(after)) && !IsNeverFirst(after) && !Has(NeverLast, before);
    }

    public static bool IsNeverFirst(int character) => Has(NeverFirst, character);

    /// <summary>The form that a sign takes in writing from top to bottom.</summary>
    public static int Downwards(int character)
        => character < char.MaxValue && Upright.IndexOf((char)character) is >= 0 and var index ? InColumn[index] : character;

    /// <summary>Chinese characters and signs; words and numbers in other letters stay whole.</summary>
    private static bool IsWide(int character) => character >= 0x2E80;

    private static bool Has(string signs, int character) => character < char.MaxValue && signs.Contains((char)character);
}
