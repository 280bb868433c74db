/*
 * Turns the lines that Arrange has placed into glyph runs and underline bars, and draws them.
 * Paint arranges first, because a new size drops the kept runs and moves the lines; LinesIn then
 * picks the lines that the clip touches, and Write builds runs only if the kept ones don't cover
 * them. Runs and bars are measured from the rectangle's corner and take the passed colour only
 * when drawn, so moving or fading a text rebuilds nothing.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Pelwick.Platform;

// What is drawn is kept as runs of glyphs, one for each colour. Of a long text only the lines are written that can be
// seen, and some around them.
public sealed partial class Text
{
    private const int LinesAround = 20;

    /// <summary>
    /// The pen, the builder and both arrays serve all texts, so only one text can be written at a
    /// time.
    /// </summary>
    private static readonly SKFont Pen = FontSet.Plain();
    private static readonly SKTextBlobBuilder Builder = new();
    private static ushort[] glyphs = new ushort[64];
    private static SKPoint[] places = new SKPoint[64];

    private readonly List<(Color? Color, SKTextBlob Glyphs)> runs = [];
    private readonly List<(Color? Color, SKRect Area)> underlines = [];
    private (int Start, int End) written;

    internal override SKRect Extent(SKRect area)
    {
        if (content.Length == 0)
            return default;
        Arrange(new(area.Width, area.Height));
        var extent = SKRect.Empty;
        foreach (var line in lines)
        {
            // Some strokes reach out of their lines.
            var spare = line.Size * 0.3f;
            var drawn = new SKRect(area.Left + line.Left - spare, area.Top + line.Top - spare,
                area.Left + line.Left + line.Width + spare, area.Top + line.Top + line.Height + spare);
            // The empty rectangle lies at the origin, and a union with it would stretch the extent
            // to there.
            extent = extent.IsEmpty ? drawn : SKRect.Union(extent, drawn);
        }
        return extent;
    }

    internal override void Paint(SKCanvas canvas, SKRect area, Color color)
    {
        if (content.Length == 0)
            return;
        Arrange(new(area.Width, area.Height));
        Write(LinesIn(canvas.LocalClipBounds, area.Top));
        if (overflow == Overflow.Hidden)
        {
            canvas.Save();
            canvas.ClipRect(area);
        }
        // Shades are placed by the line's own units.
        canvas.Translate(area.Left, area.Top);
        foreach (var (own, run) in runs)
            canvas.DrawText(run, 0, 0, BrushOver(own is { } set ? set.Alpha(set.A * color.A) : color));
        // Without Hidden nothing was saved, so the shift is undone by hand; the bars below add the
        // corner themselves.
        canvas.Translate(-area.Left, -area.Top);
        foreach (var (own, line) in underlines)
        {
            var place = line;
            place.Offset(area.Left, area.Top);
            canvas.DrawRect(place, Brush.Of(own is { } set ? set.Alpha(set.A * color.A) : color));
        }
        if (overflow == Overflow.Hidden)
            canvas.Restore();
    }

    /// <summary>
    /// The line breaks stay, so a new VisibleCount costs new runs but no new layout.
    /// </summary>
    private void Recolor()
    {
        DropRuns();
        Redraw();
    }

    private void DropRuns()
    {
        foreach (var (_, run) in runs)
            run.Dispose();
        runs.Clear();
        underlines.Clear();
        // The shader was stretched over the first line, which may since have moved or changed its
        // width.
        DropShader();
        written = default;
    }

    private (int Start, int End) LinesIn(SKRect clip, float top)
    {
        // Some strokes reach out of their lines.
        clip.Inflate(0, size);
        var start = 0;
        while (start < lines.Count && top + lines[start].Top + lines[start].Height < clip.Top)
            start++;
        var end = start;
        while (end < lines.Count && top + lines[end].Top < clip.Bottom)
            end++;
        return (start, end);
    }

    private void Write((int Start, int End) seen)
    {
        if (seen.Start >= written.Start && seen.End <= written.End)
            return;
        DropRuns();
        // Scrolling within this margin reuses the runs: 9 to 21 of 100 lines is written as 0 to
        // 41.
        written = (Math.Max(0, seen.Start - LinesAround), Math.Min(lines.Count, seen.End + LinesAround));
        var shown = CollectionsMarshal.AsSpan(lines)[written.Start..written.End];
        var colors = new List<Color?>();
        foreach (ref readonly var line in shown)
        {
            // Characters past VisibleCount keep their room in the layout, so the shown ones don't
            // shift as more appear.
            for (var i = line.Start; i < line.End && i < visibleCount; i++)
            {
                if (!colors.Contains(ColorOf(i)))
                    colors.Add(ColorOf(i));
                if (characters[i].Style.Underlined)
                    Underline(line, i);
            }
        }
        foreach (var color in colors)
        {
            var count = 0;
            foreach (ref readonly var line in shown)
            {
                for (var i = line.Start; i < line.End && i < visibleCount; i++)
                {
                    if (ColorOf(i) == color)
                        Write(characters[i].Letter, SizeOf(characters[i]), characters[i].Style.Italic, line.Left + characters[i].X, line.Baseline, ref count);
                }
                // The dots take the colour of the last character kept before them, and wait until
                // VisibleCount has passed it.
                if (line.Dots.Face is not null && line.End < visibleCount && ColorOf(Math.Max(line.End - 1, line.Start)) == color)
                    Write(line.Dots, size * factor, false, line.Left + line.DotsX, line.Baseline, ref count);
            }
            Flush(ref count);
            // The builder gives null when no glyph was added, as for a colour that only line
            // breaks carry.
            if (Builder.Build() is { } run)
                runs.Add((color, run));
        }
    }

    private Color? ColorOf(int index) => characters[index].Style.Color;

    /// <summary>Adds a glyph to those of the same font.</summary>
    private void Write(Letter letter, float size, bool slanted, float x, float y, ref int count)
    {
        if (letter.Face is null)
            return;
        var slant = slanted || italic ? -0.2f : 0;
        // A run has a single font, so the gathered glyphs must go out before the pen changes.
        if (count > 0 && (Pen.Typeface != letter.Face || Pen.Size != size || Pen.SkewX != slant || Pen.Embolden != letter.Thickened))
            Flush(ref count);
        if (count == 0)
        {
            Pen.Typeface = letter.Face;
            Pen.Size = size;
            Pen.SkewX = slant;
            Pen.Embolden = letter.Thickened;
        }
        if (count == glyphs.Length)
        {
            Array.Resize(ref glyphs, count * 2);
            Array.Resize(ref places, count * 2);
        }
        glyphs[count] = letter.Glyph;
        places[count++] = new(x, y);
    }

    private static void Flush(ref int count)
    {
        if (count > 0)
            Builder.AddPositionedRun(glyphs.AsSpan(0, count), Pen, places.AsSpan(0, count));
        count = 0;
    }

    private void Underline(in Line line, int index)
    {
        var thick = Math.Max(1, line.Size * 0.05f);
        var left = line.Left + characters[index].X;
        var top = line.Baseline + line.Size * 0.16f;
        var right = left + AdvanceOf(characters[index]);
        // Joins the bar to the one before if colour and height agree and their ends meet, so an
        // underlined word becomes one rectangle.
        if (underlines.Count > 0 && underlines[^1] is var (color, before) && color == ColorOf(index)
            && before.Top == top && MathF.Abs(before.Right - left) < 0.1f)
            underlines[^1] = (color, before with { Right = right });
        else
            underlines.Add((ColorOf(index), new(left, top, right, top + thick)));
    }
}
