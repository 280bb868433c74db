/*
 * Checks line breaks, shrinking, scrolling, vertical text and the choice of fonts on one Text that
 * is aligned to the top left, so that places can be counted from that corner. Where a character
 * has gone is found by asking for the link at a point. Whether something was drawn is found by
 * painting into a bitmap and looking for opaque pixels.
 */
using SkiaSharp;

namespace Pelwick.Tests;

public sealed class TextTests : IDisposable
{
    private readonly Text text = new Node("Text") { SizeDelta = new(100, 100) }.Add<Text>();

    public TextTests() => text.Align = Align.TopLeft;

    public void Dispose() => Loop.Reset();

    [Theory]
    // A line holds five characters of size 20. The link tells where its character has gone: column, line.
    [InlineData("一二三四五<link=x>六</link>七", 0, 1)]
    [InlineData("一二三四五<link=x>六</link>。", 1, 1)]
    [InlineData("一二三四<link=x>五</link>，六", 0, 1)]
    [InlineData("一二三四（<link=x>五</link>", 1, 1)]
    [InlineData("一二三四<link=x>5</link>张牌", 0, 1)]
    [InlineData("一二三 <link=x>Wo</link>rd", 0, 1)]
    [InlineData("一\n<color=#FF0000>二<link=x>三</color></link>四", 1, 1)]
    [InlineData("一<二>三<link=x>四</link>", 1, 1)]
    public void LinesEndWhereChineseLinesMayEnd(string content, int column, int line)
    {
        text.Content = content;

        Assert.Equal("x", LinkAt(column * 20 + 8, line * 26 + 13));
        Assert.Null(LinkAt(column * 20 - 10, line * 26 + 13));
    }

    [Fact]
    public void TextThatIsTooLongShrinksAndThenEndsInDots()
    {
        text.Node.SizeDelta = new(100, 24);
        text.Wraps = false;
        text.AutoSize = true;
        text.Overflow = Overflow.Ellipsis;

        text.Content = "六个字的名字";
        // Six characters of 20 need 120, so they shrink to 100 / 6, about 16.7. PreferredSize
        // still answers for the full size.
        Assert.Equal(100 / 6f, text.ShownSize, 0.3f);
        Assert.Equal(120, text.PreferredSize().X, 0.1f);

        text.Content = "这个名字<link=x>有</link>九个字";
        // Eight characters would have to shrink to 12.5, but the size stops at 15 and dots take
        // the place of the rest. The link is the fifth character, from 60 to 75, so 70 hits it and
        // 80 does not.
        Assert.Equal(15, text.ShownSize, 0.3f);
        Assert.Equal("x", LinkAt(70, 12));
        Assert.Null(LinkAt(80, 12));
    }

    [Fact]
    public void EveryLineOfALongTextIsDrawnWhenItIsScrolledTo()
    {
        for (var i = 0; i < 200; i++)
            text.AddLine("<b>一二</b>三");
        text.Node.SizeDelta = text.PreferredSize(100);
        using var view = new SKBitmap(100, 60);
        using var canvas = new SKCanvas(view);
        for (var top = 0; top < text.Node.Height - 60; top += 170)
        {
            canvas.Clear();
            text.Paint(canvas, SKRect.Create(0, -top, 100, text.Node.Height), Color.White);
            // 2600 pixels are 26 rows of 100, the height of one line. So the top and the bottom of
            // the view must both show letters wherever the scrolling stops.
            Assert.Contains(view.Pixels[..2600], pixel => pixel.Alpha > 200);
            Assert.Contains(view.Pixels[^2600..], pixel => pixel.Alpha > 200);
        }
    }

    [Fact]
    public void NothingInAColumnTouchesTheLetterBelowIt()
    {
        text.Downwards = true;
        text.Size = 44;
        text.Font = "Noto Serif CJK SC";
        text.Bold = true;
        // A letter may consist of several pieces itself, as "i" does. So the column is compared
        // with the character alone: the "h" below must add exactly one, and a touch would merge
        // two into one.
        for (var character = '!'; character <= '~'; character++)
            Assert.True(Pieces($"{character}h") == Pieces($"{character}") + 1, $"{character} touches what stands below it");

        // One above the other, with nothing drawn between them.
        int Pieces(string column)
        {
            text.Content = column;
            using var view = new SKBitmap(100, 100);
            using var canvas = new SKCanvas(view);
            canvas.Clear();
            text.Paint(canvas, SKRect.Create(100, 100), Color.White);
            // Marks each row that has ink. The false at the end closes a piece that reaches the
            // last row, as pieces are counted where ink is followed by none.
            var rows = view.Pixels.Chunk(100).Select(row => row.Any(pixel => pixel.Alpha > 60)).Append(false).ToList();
            return rows.Zip(rows.Skip(1)).Count(pair => pair is (true, false));
        }
    }

    [Fact]
    public void EveryCharacterFindsAFont()
    {
        // The loop goes through the string by char, so a character beyond 16 bits comes as two
        // surrogates. Half a character has no glyph of its own, so both are passed over.
        foreach (var character in "汉𠮷♠♥♣♦▲▼†∞×·→−【】ABC123é")
            Assert.True(char.IsSurrogate(character) || FontSet.Of("No Such Font", false).Find(character).Glyph > 0, $"no font has {character}");
    }

    private string? LinkAt(float x, float y)
    {
        var place = text.Node.WorldRect;
        // World places grow upwards while y counts down from the top of the text, so it is
        // subtracted.
        return text.LinkAt(new(place.X + x, place.Top - y));
    }
}
