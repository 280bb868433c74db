namespace Pelwick.Tests;

public sealed class LayoutTests : IDisposable
{
    private readonly Node page = new("Page");

    public LayoutTests() => page.Add<Canvas>();

    public void Dispose() => Loop.Reset();

    [Theory]
    // anchors, pivot, position, size delta -> the rectangle on a page of 1920 x 1080
    [InlineData(0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0.5f, 0, 0, 100, 60, 910, 510, 100, 60)]
    [InlineData(0, 1, 0, 1, 0, 1, 30, -20, 100, 60, 30, 1000, 100, 60)]
    [InlineData(0, 0, 1, 1, 0.5f, 0.5f, 0, 0, -40, -20, 20, 10, 1880, 1060)]
    [InlineData(0.25f, 0, 0.75f, 0, 1, 0, -10, 5, 0, 60, 470, 5, 960, 60)]
    public void ARectangleFollowsItsAnchors(float minX, float minY, float maxX, float maxY, float pivotX, float pivotY,
        float x, float y, float width, float height, float left, float bottom, float wide, float high)
    {
        var node = new Node("Box", page)
        {
            AnchorMin = new(minX, minY),
            AnchorMax = new(maxX, maxY),
            Pivot = new(pivotX, pivotY),
            Position = new(x, y),
            SizeDelta = new(width, height),
        };

        Assert.Equal(new Rect(left, bottom, wide, high), node.WorldRect);

        var other = new Node("Other", page) { AnchorMin = node.AnchorMin, AnchorMax = node.AnchorMax, Pivot = node.Pivot };
        (other.OffsetMin, other.OffsetMax) = (node.OffsetMin, node.OffsetMax);
        Assert.Equal(node.WorldRect, other.WorldRect);
    }

    [Fact]
    public void AnObjectStaysWhereItIsWhenItChangesItsParent()
    {
        var turned = new Node("Turned", page) { Position = new(300, 100), Scale = new(2), Angle = 30 };
        var card = new Node("Card", turned) { Position = new(40, 10), SizeDelta = new(150, 205) };
        var (place, corner) = (card.WorldPosition, card.ToWorld(new(75, 100)));

        card.SetParent(page, keepPlace: true);

        Assert.Equal(place, card.WorldPosition, Near);
        Assert.Equal(corner, card.ToWorld(new(75, 100)), Near);
    }

    [Fact]
    public void PagesFitIntoEveryWindow()
    {
        var plain = new Node("Plain") { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1), SizeDelta = new(192, 108) };
        var corner = new Node("Corner", page) { AnchorMin = new(1), AnchorMax = new(1), Pivot = new(1), SizeDelta = new(192, 108) };
        _ = corner.WorldRect;

        Screen.Resize(1280, 1080);

        Assert.Equal(new Rect(0, 540 + 360 - 72, 128, 72), plain.WorldRect);
        Assert.Equal(new Rect(1280 - 128, 1080 - 72, 128, 72), corner.WorldRect);
    }

    [Fact]
    public void AColumnGrowsWithTheTextInIt()
    {
        var list = new Node("List", page) { Pivot = new(0.5f, 1), SizeDelta = new(220, 0) };
        var column = list.Add<Column>();
        column.ControlsWidth = column.ControlsHeight = column.ExpandsWidth = true;
        column.Padding = new(10, 10, 10, 10);
        column.Spacing = 5;
        list.Add<SizeFitter>();
        var lines = new[] { "短", "这一行有二十个字所以要占用两行才能放得下", "末" }.Select(text => Write(list, text)).ToList();

        Loop.Tick(0.1);

        Assert.Equal([26, 52, 26], lines.Select(line => line.Node.Height));
        Assert.Equal(10 + 26 + 5 + 52 + 5 + 26 + 10, list.Height);
        Assert.Equal(list.WorldRect.Top - 10 - 26 - 5, lines[1].Node.WorldRect.Top);

        lines[0].Node.Active = false;
        Loop.Tick(0.1);

        Assert.Equal(10 + 52 + 5 + 26 + 10, list.Height);
    }

    [Fact]
    public void ARowSharesItsWidth()
    {
        var bar = new Node("Bar", page) { SizeDelta = new(500, 72) };
        var row = bar.Add<Row>();
        (row.Spacing, row.Align, row.ControlsWidth) = (20, Align.Center, true);
        var first = Element(bar, 100);
        var second = Element(bar, 200);

        Loop.Tick(0.1);
        Assert.Equal([(90, 100), (210, 200)], Places());

        second.FlexibleWidth = 1;
        Loop.Tick(0.1);
        Assert.Equal([(0, 100), (120, 380)], Places());

        first.PreferredWidth = 400;
        first.MinWidth = 100;
        Loop.Tick(0.1);
        Assert.Equal([(0, 280), (300, 200)], Places());

        IEnumerable<(float, float)> Places()
            => new[] { first, second }.Select(element => (MathF.Round(element.Node.WorldRect.X - bar.WorldRect.X), MathF.Round(element.Node.Width)));
    }

    [Fact]
    public void AGridFillsRowAfterRow()
    {
        var shelf = new Node("Shelf", page) { SizeDelta = new(330, 10) };
        var grid = shelf.Add<Grid>();
        (grid.CellSize, grid.Spacing) = (new(100, 50), new(10, 6));
        shelf.Add<SizeFitter>();
        var cells = Enumerable.Range(0, 7).Select(i => new Node($"Cell{i}", shelf)).ToList();

        Loop.Tick(0.1);

        Assert.Equal(3 * 50 + 2 * 6, shelf.Height);
        Assert.Equal(new Vector2(110, -56), cells[4].WorldRect.Min + new Vector2(0, 50) - new Vector2(shelf.WorldRect.X, shelf.WorldRect.Top));
    }

    [Theory]
    // children -> how much larger they are, and where the last one stands
    [InlineData(1, 3, 0, 0)]
    [InlineData(5, 1.5f, 180, 90)]
    [InlineData(12, 1, 360, 120)]
    [InlineData(17, 1, 0, 240)]
    public void FewStandAsLargeAsAListShowsWithoutScrolling(int count, float scale, float x, float y)
    {
        var list = new Node("List", page) { SizeDelta = new(510, 220) };
        var content = new Node("Content", list) { SizeDelta = new(510, 0) };
        content.Add(new Grid { CellSize = new(100, 50), Spacing = new(20, 10), Largest = 3 });
        content.Add<SizeFitter>();
        var last = Enumerable.Range(0, count).Select(i => new Node($"Cell{i}", content)).ToList()[^1];

        Loop.Tick(0.1);

        var (whole, place) = (content.WorldRect, last.WorldRect);
        Assert.Equal((100 * scale, x, y), (place.Width, place.X - whole.X, whole.Top - place.Top));
        Assert.Equal(y + 50 * scale, content.Height);
    }

    private static LayoutElement Element(Node parent, float width)
    {
        var element = new Node("Element", parent).Add<LayoutElement>();
        element.PreferredWidth = width;
        element.MinWidth = width;
        return element;
    }

    private static Text Write(Node parent, string content)
    {
        var text = new Node("Text", parent).Add<Text>();
        text.Content = content;
        return text;
    }

    private static bool Near(Vector2 one, Vector2 other) => Vector2.Distance(one, other) < 0.01f;
}
