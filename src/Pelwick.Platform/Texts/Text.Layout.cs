using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Pelwick.Platform;

// Two steps, each kept until something it rests on changes: reading the characters, and breaking them into lines for a
// rectangle. Both work on numbers only; fonts are asked once for each character that the game uses.
public sealed partial class Text : ILayoutSize
{
    /// <summary>From line to line, as a share of the size.</summary>
    private const float UsualLine = 1.3f;

    /// <summary>From character to character in a column; Latin letters and digits stand closer to each other.</summary>
    private const float UsualColumn = 1.1f;
    private const float LatinColumn = 0.92f;
    private const float BlankColumn = 0.45f;
    private const float DotColumn = 0.55f;

    /// <summary>Their feet would touch a tall letter below them.</summary>
    private const string ReachingDown = "gjpqyJQ_$(),/;@[\\]{|}";
    private const float ReachingColumn = 1.18f;

    /// <summary>From the baseline up to the middle of a Chinese character, as a share of the size.</summary>
    private const float Middle = 0.38f;

    private const int Ellipsis = '…';

    private static readonly SKSize NoRoom = new(-1, -1);

    private readonly List<Character> characters = [];
    private readonly List<Line> lines = [];
    private bool isRead;
    private SKSize arrangedFor = NoRoom;
    private float factor = 1;

    /// <summary>For what width and scale the lines were broken, and the size they take.</summary>
    private (float Width, float Scale, Vector2 Taken)? broken;

    /// <summary>Characters without tags, line breaks included.</summary>
    public int CharacterCount
    {
        get
        {
            Read();
            return characters.Count;
        }
    }

    /// <summary>The size that was taken to make the text fit.</summary>
    public float ShownSize
    {
        get
        {
            Arrange(Node.Rect.Size);
            return size * factor;
        }
    }

    /// <summary>The width and height that the text takes when it wraps at the given width.</summary>
    public Vector2 PreferredSize(float width = float.PositiveInfinity)
    {
        Read();
        arrangedFor = NoRoom;
        return Break(width, 1);
    }

    Vector2 ILayoutSize.Preferred(float width) => PreferredSize(width);

    /// <summary>The name of the link at a place of the screen, or none.</summary>
    public string? LinkAt(Vector2 screenPoint)
    {
        var rect = Node.Rect;
        Arrange(rect.Size);
        var place = Node.ToLocal(screenPoint);
        var (x, y) = (place.X - rect.X, rect.Top - place.Y);
        foreach (var line in lines)
        {
            if (y < line.Top || y >= line.Top + line.Height)
                continue;
            for (var i = line.Start; i < line.End; i++)
            {
                var from = line.Left + characters[i].X;
                if (x >= from && x < from + AdvanceOf(characters[i]))
                    return characters[i].Style.Link;
            }
        }
        return null;
    }

    /// <summary>How far the left edge of a character lies from the rectangle's.</summary>
    internal float PlaceOf(int index)
    {
        Arrange(Node.Rect.Size);
        if (lines.Count == 0 || characters.Count == 0)
            return 0;
        return index < characters.Count
            ? lines[0].Left + characters[index].X
            : lines[0].Left + characters[^1].X + AdvanceOf(characters[^1]);
    }

    private static (float X, float Y) Shares(Align align) => ((int)align % 3 / 2f, (int)align / 3 / 2f);

    /// <summary>Adds a line, without reading the others again. Their tags end where they end.</summary>
    public void AddLine(string line)
    {
        Read();
        line = content.Length == 0 ? line : '\n' + line;
        content += line;
        Written();
        ReadMore(line);
        isRead = true;
    }

    private void Read()
    {
        if (isRead)
            return;
        isRead = true;
        characters.Clear();
        ReadMore(content);
    }

    private void ReadMore(string more)
    {
        arrangedFor = NoRoom;
        broken = null;
        var plain = FontSet.Of(font, bold);
        RichText.Read(more, rich, (rune, style) =>
        {
            var character = IsColumn ? LineRules.Downwards(rune.Value) : rune.Value;
            if (character == '\r')
                return;
            var letter = character == '\n' ? default : (style.Bold && !bold ? FontSet.Of(font, true) : plain).Find(character);
            characters.Add(new() { Code = character, Letter = letter, Style = style });
        });
    }

    private void Arrange(Vector2 room)
    {
        Read();
        if (arrangedFor.Width == room.X && arrangedFor.Height == room.Y)
            return;
        arrangedFor = new(room.X, room.Y);
        DropRuns();
        factor = 1;
        var taken = Break(room.X, 1);
        if (autoSize && !Fits(taken, room))
            taken = Shrink(room);
        if (overflow == Overflow.Ellipsis && !Fits(taken, room))
            Shorten(room);
        Place(room);
    }

    // The space below the last line and above the first may lie outside.
    private bool Fits(Vector2 taken, Vector2 room)
        => taken.X <= room.X + 0.5f && taken.Y - (LineOf(size * factor) - size * factor) <= room.Y + 0.5f;

    private Vector2 Shrink(Vector2 room)
    {
        var (low, high) = (Math.Min(minSize, size) / size, 1f);
        while ((high - low) * size > 0.25f)
        {
            var middle = (low + high) / 2;
            if (Fits(Break(room.X, middle), room))
                low = middle;
            else
                high = middle;
        }
        return Break(room.X, low);
    }

    /// <summary>Breaks the characters into lines and gives the size of them all.</summary>
    private Vector2 Break(float width, float scale)
    {
        factor = scale;
        if (broken is { } last && last.Width == width && last.Scale == scale)
            return last.Taken;
        lines.Clear();
        var all = CollectionsMarshal.AsSpan(characters);
        var (start, mayEnd, x) = (0, 0, 0f);
        for (var i = 0; i < all.Length; i++)
        {
            ref var character = ref all[i];
            character.X = x;
            if (character.Code == '\n')
            {
                End(all, start, i);
                (start, mayEnd, x) = (i + 1, i + 1, 0);
                continue;
            }
            if (IsColumn)
            {
                x += AdvanceOf(character);
                if (!stacksDigits && i + 1 < all.Length && IsOfNumber(character.Code) && all[i + 1].Code is >= '0' and <= '9')
                    continue;
                End(all, start, i + 1);
                (start, x) = (i + 1, 0);
                continue;
            }
            if (i > start && MayBreak(all, i))
                mayEnd = i;
            var advance = AdvanceOf(character);
            if (wraps && i > start && x + advance > width + 0.5f && character.Code != ' ')
            {
                var end = mayEnd > start ? mayEnd : i;
                if (IsLone(all, end))
                    end = BreakBefore(all, start, end);
                End(all, start, end);
                (start, mayEnd, x) = (end, end, 0);
                i = end - 1;
                continue;
            }
            x += advance;
        }
        if (start < all.Length || lines.Count == 0 || all[^1].Code == '\n')
            End(all, start, all.Length);

        var taken = Vector2.Zero;
        foreach (var line in lines)
            taken = new(Math.Max(taken.X, line.Width), taken.Y + line.Height);
        broken = (width, scale, taken);
        return taken;
    }

    private bool MayBreak(ReadOnlySpan<Character> all, int at)
        => keepsWords ? all[at - 1].Code == ' ' : LineRules.MayBreak(all[at - 1].Code, all[at].Code);

    /// <summary>Only this character would stand on the last line, at most with the signs that belong to it.</summary>
    private static bool IsLone(ReadOnlySpan<Character> all, int at)
    {
        var next = at + 1;
        while (next < all.Length && LineRules.IsNeverFirst(all[next].Code))
            next++;
        return next >= all.Length || all[next].Code == '\n';
    }

    private int BreakBefore(ReadOnlySpan<Character> all, int start, int end)
    {
        for (var at = end - 1; at > start; at--)
        {
            if (MayBreak(all, at))
                return at;
        }
        return end;
    }

    private void End(ReadOnlySpan<Character> all, int start, int end)
    {
        var highest = start == end ? size * factor : 0;
        for (var i = start; i < end; i++)
            highest = Math.Max(highest, SizeOf(all[i]));
        var last = end;
        while (last > start && all[last - 1].Code == ' ')
            last--;
        var width = last > start ? all[last - 1].X + AdvanceOf(all[last - 1]) - letterSpacing : 0;
        var height = LineOf(highest) * (IsColumn && lineHeight <= 0 && end < all.Length ? Pitch(all[start].Code, all[end].Code) : 1);
        lines.Add(new() { Start = start, End = end, Width = width, Size = highest, Height = height });
    }

    private static float Pitch(int code, int next)
        => code switch
        {
            ' ' => BlankColumn,
            '·' => DotColumn,
            < 128 when next < 128 => ReachingDown.Contains((char)code) ? ReachingColumn : LatinColumn,
            _ => UsualColumn,
        } / UsualColumn;

    private bool IsDot(in Line line) => line.Start < line.End && characters[line.Start].Code == '·';

    private bool IsColumn => downwards || upwards;

    private static bool IsOfNumber(int code) => code is >= '0' and <= '9' or '-' or '+';

    private float SizeOf(in Character character) => (character.Style.Size > 0 ? character.Style.Size : size) * factor;

    private float AdvanceOf(in Character character) => character.Letter.Advance * SizeOf(character) + letterSpacing;

    private float LineOf(float size) => lineHeight > 0 ? lineHeight * factor : size * (IsColumn ? UsualColumn : UsualLine);

    /// <summary>Leaves out what has no room and ends the rest with three dots.</summary>
    private void Shorten(Vector2 room)
    {
        broken = null;
        var height = -(LineOf(size * factor) - size * factor);
        var kept = 0;
        while (kept < lines.Count && (kept == 0 || height + lines[kept].Height <= room.Y + 0.5f))
            height += lines[kept++].Height;
        lines.RemoveRange(kept, lines.Count - kept);

        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
        {
            var isLast = line.Start == lines[^1].Start;
            if (line.Width <= room.X + 0.5f && (!isLast || line.End >= characters.Count))
                continue;
            var dots = FontSet.Of(font, bold).Find(Ellipsis);
            var width = dots.Advance * size * factor;
            while (line.End > line.Start && characters[line.End - 1].X + AdvanceOf(characters[line.End - 1]) + width > room.X)
                line.End--;
            line.Dots = dots;
            line.DotsX = line.End > line.Start ? characters[line.End - 1].X + AdvanceOf(characters[line.End - 1]) : 0;
            line.Width = line.DotsX + width;
        }
    }

    private void Place(Vector2 room)
    {
        var (right, down) = Shares(align);
        var height = 0f;
        foreach (var line in lines)
            height += line.Height;
        var top = (room.Y - height) * down;
        if (upwards)
        {
            lines.Reverse();
            broken = null;
        }
        foreach (ref var line in CollectionsMarshal.AsSpan(lines))
        {
            line.Left = (room.X - line.Width) * (IsColumn ? 0.5f : right);
            line.Top = top;
            line.Baseline = top + (IsColumn && lineHeight <= 0 && !IsDot(line) ? line.Size * UsualColumn : line.Height) / 2 + line.Size * Middle;
            top += line.Height;
        }
    }

    private struct Character
    {
        public int Code;
        public Letter Letter;
        public TextStyle Style;

        /// <summary>From the start of its line.</summary>
        public float X;
    }

    private struct Line
    {
        public int Start;
        public int End;
        public float Width;
        public float Height;

        /// <summary>The largest size in it.</summary>
        public float Size;
        public float Left;
        public float Top;
        public float Baseline;
        public Letter Dots;
        public float DotsX;
    }
}
