using SkiaSharp;

namespace Pelwick.Tests;

public class ShelfPage : Component
{
    public Text title = null!;
    public List<ShelfRow> rows = null!;
    public Button close = null!;
    public Node note = null!;
    public Picture ground = null!;
    public Color tint = Color.White;
    public string? titleWhenWoken;

    protected override void Wake() => titleWhenWoken = title.Content;
}

public class ShelfRow : Component
{
    public Text title = null!;
    public Node shelf = null!;
}

public static class Forgetful
{
    public static void Plain() => Wait();

    public static IEnumerator Nested()
    {
        Routine.Guarded(Wait());
        yield return Wait();
    }

    private static IEnumerator Wait()
    {
        yield return null;
    }
}

public sealed class ContentTests : IDisposable
{
    private const string Shelf = """
        # Three rows below a title.
        Shelf  0 0 1000 800  ShelfPage
          + tint:gold ground:panel
          + note:rows/rows[1]/title
          title  100 50 300 40  "Books # one"
          rows  100 100 600 600
            rows[0..2]  100 100 600 50  step:0,60  ShelfRow shelf:rows
              title  110 105 200 40  "one|two|three"
          Exit=close  900 20 80 60  anchor:top-right
          +           Button
        """;

    public void Dispose() => Loop.Reset();

    [Fact]
    public void ComponentsFindTheNodesOfTheirFieldsNamesBeforeTheyWake()
    {
        var page = Make(Shelf).Get<ShelfPage>()!;

        Assert.Equal("Books # one", page.titleWhenWoken);
        Assert.Equal(["one", "two", "three"], page.rows.Select(row => row.title.Content));
        Assert.Equal("Exit", page.close.Node.Name);
        Assert.Same(page.rows[1].title.Node, page.note);
        Assert.Equal(new Color(1, 237 / 255f, 204 / 255f), page.tint);
        Assert.Equal(new Insets(30, 30, 30, 30), page.ground.Parts);
    }

    [Fact]
    public void PlacesCountFromThePagesCornerAndFollowTheSideThatHoldsThem()
    {
        var shelf = Make(Shelf);

        var title = shelf.At("rows/rows[2]/title")!;
        Assert.Equal(new Vector2(10, -5), title.Position);
        Assert.Equal(new Vector2(0, -120), title.Parent!.Position);
        Assert.Equal((new Vector2(1, 1), new Vector2(-20, -20)), (shelf.At("Exit")!.AnchorMin, shelf.At("Exit")!.Position));
    }

    [Fact]
    public void ANodeWithOnlyASizeStandsWhereItIsHeld()
    {
        var box = Make("Box  100 100 400 300\n  badge[0..1]  40 20  step:50 anchor:bottom-right");

        Assert.Equal([Vector2.Zero, new(50, 0)], box.Children.Select(badge => badge.Position));
        Assert.Equal(new Vector2(40, 20), box.Children[0].SizeDelta);
    }

    [Fact]
    public void ACopyIsMadeFromTheFileAndKeepsWhatItNamesOutside()
    {
        var page = Make(Shelf).Get<ShelfPage>()!;
        page.rows[0].title.Content = "changed";

        var copy = page.rows[0].Copy(page.note);

        Assert.Equal("one", copy.title.Content);
        Assert.Same(copy.Node, copy.title.Node.Parent);
        Assert.Same(page.rows[0].shelf, copy.shelf);
    }

    [Theory]
    [InlineData("Page\n  title \"open", "x:2: a text has no end")]
    [InlineData("Page\n  + ShelfPag", "x:2: there is no component ShelfPag")]
    [InlineData("Page ShelfPage tint:blue", "x:1: blue is not a number")]
    [InlineData("Page ShelfPage\n  title 1 2 3 4 step:wide", "x:2: wide is not a number")]
    [InlineData("Page no-such-picture", "x:1: there is no picture no-such-picture")]
    [InlineData("Page ShelfPage note:nowhere", "x:1: there is no node nowhere")]
    [InlineData("Page ShelfPage\n  title 1 2 3", "x:2: a place has four numbers (x, y, width, height) or two (width, height)")]
    [InlineData("Page ShelfPage\n  a/title \"A\"\n  b/title \"B\"", "x:3: title of ShelfPage could also be the node at x:2; say which with title:PATH")]
    public void AMistakeIsToldWithItsLine(string text, string problem)
        => Assert.Equal([problem], Template.Read(text, "x").Problems);

    [Fact]
    public void EverySceneAndTemplateIsComplete()
    {
        _ = new Stage();
        var problems = Template.CheckAll();
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Fact]
    public void EveryGeneralAndCardIsComplete()
    {
        var missing = Unfinished.List();
        Assert.True(missing.Count == 0, string.Join('\n', missing));
    }

    [Fact]
    public void ARoutineThatNobodyWaitsForIsNamed()
        => Assert.Equal(
            [
                "Pelwick.Tests.Forgetful.Plain: calls Wait and throws its routine away; yield return is missing",
                "Pelwick.Tests.Forgetful+<Nested>d__1.MoveNext: calls Guarded and throws its routine away; yield return is missing",
            ],
            Unfinished.ThrownAway(typeof(Forgetful).Assembly).Where(call => call.Contains(nameof(Forgetful))));

    [Fact]
    public void AnUnknownSceneIsALoadThatFailed()
    {
        var load = Scenes.Load("Scenes/Nowhere");
        Loop.Tick(0.1);
        Loop.Tick(0.1);

        Assert.True(load.IsDone);
        Assert.Null(load.Scene);
    }

    [Theory]
    [InlineData("Pieces/goods-Coin", "Pieces/goods-Coin")]
    [InlineData("UI/Progression/Coin", "Pieces/goods-Coin")]
    [InlineData("Generals/岑铁肘", "Generals/Clean/Beskorn")]
    [InlineData("UI/Progression/Nothing", null)]
    [InlineData("", null)]
    public void AnAddressLeadsToItsReleasedFile(string address, string? file)
        => Assert.Equal(Assets.Load<Picture>(file), GameplayAssets.Load<Picture>(address));

    [Fact]
    public void AnEarlierPlaceBringsItsOwnFilesAndWordsAndLeavesTheRest()
        => InPlace(place =>
        {
            void Write(string name, string text) => File.WriteAllText(Path.Combine(place.FullName, name), text);
            place.CreateSubdirectory("Pieces");
            Write("Pieces/panel.svg", """<svg xmlns="http://www.w3.org/2000/svg" width="70" height="30"><path d="M0 0H70V30H0Z" fill="#FF0000"/></svg>""");
            Write("Pieces/Slip.template", "Slip  Text loud \"新\"");
            Write("aliases.txt", "UI/Progression/Coin Pieces/panel");
            Write("nine-parts.txt", "Pieces/panel 7");
            Write("styles.txt", "loud #FF0000");
            var coin = Assets.Load<Picture>("UI/Progression/Coin");
            ContentFolder.Places = [place.FullName, ContentFolder.Root];

            var panel = Assets.Load<Picture>("Pieces/panel")!;
            Assert.Equal((70, 30, new Insets(7, 7, 7, 7)), (panel.Width, panel.Height, panel.Parts));
            Assert.Same(panel, Assets.Load<Picture>("UI/Progression/Coin"));
            Assert.Equal(new Color(1, 0, 0), Assets.Load<Template>("Pieces/Slip")!.Create().Get<Text>()!.Color);
            Assert.Equal(coin!.Width, Assets.Load<Picture>("Pieces/goods-Coin")!.Width);

            // What was painted lies beside it and heals.
            var painted = Path.Combine(place.FullName, ".painted/Pieces/panel.png");
            File.WriteAllBytes(painted, File.ReadAllBytes(painted)[..60]);
            Assert.Equal(70, panel.Image(1).Width);
        });

    [Fact]
    public void ABrokenFileIsToldByItsNameAndSpoilsNothingElse()
        => InPlace(place =>
        {
            File.WriteAllText(Path.Combine(place.FullName, "styles.txt"), "lonely\nloud #FF0000");
            File.WriteAllText(Path.Combine(place.FullName, "broken.svg"), "<svg");
            ContentFolder.Places = [place.FullName, ContentFolder.Root];

            Assert.Equal(["styles.txt:1: lonely has no meaning"], Template.CheckAll());
            Assert.Equal(new Color(1, 0, 0), Make("Slip  Text loud \"新\"").Get<Text>()!.Color);
            var problems = Assert.Throws<AggregateException>(() => VectorArt.PaintAll(place.FullName));
            Assert.StartsWith("broken.svg: not a picture", problems.InnerException!.Message);
        });

    [Theory]
    [InlineData("png", SKEncodedImageFormat.Png)]
    [InlineData("jpg", SKEncodedImageFormat.Jpeg)]
    [InlineData("jpeg", SKEncodedImageFormat.Jpeg)]
    [InlineData("webp", SKEncodedImageFormat.Webp)]
    public void APaintingTakesThePlaceOfTheDrawingBesideItAndIsReadWhenItIsDrawn(string ending, SKEncodedImageFormat format)
        => InPlace(place =>
        {
            File.Copy(Path.Combine(ContentFolder.Root, "Pieces/panel.svg"), Path.Combine(place.FullName, "ground.svg"));
            File.WriteAllBytes(Path.Combine(place.FullName, $"ground.{ending}"), Painting(format));
            ContentFolder.Places = [place.FullName, ContentFolder.Root];

            var painting = Assets.Load<Picture>("ground")!;

            Assert.Equal((300, 200), (painting.Width, painting.Height));
            Assert.False(painting.Has(1));
            Assert.Equal(300, painting.Image(2).Width);
            Assert.InRange(painting.Image(0.2f).PeekPixels().GetPixelColor(9, 9).Red, 250, 255);
        });

    /// <summary>The corner at the top left of what is stored comes to that place.</summary>
    [Theory]
    [InlineData(SKEncodedOrigin.TopLeft, 300, 9, 9)]
    [InlineData(SKEncodedOrigin.TopRight, 300, 290, 9)]
    [InlineData(SKEncodedOrigin.BottomRight, 300, 290, 190)]
    [InlineData(SKEncodedOrigin.BottomLeft, 300, 9, 190)]
    [InlineData(SKEncodedOrigin.LeftTop, 200, 9, 9)]
    [InlineData(SKEncodedOrigin.RightTop, 200, 190, 9)]
    [InlineData(SKEncodedOrigin.RightBottom, 200, 190, 290)]
    [InlineData(SKEncodedOrigin.LeftBottom, 200, 9, 290)]
    public void APhotographIsTurnedAsItsNoteSays(SKEncodedOrigin origin, int width, int x, int y)
        => InPlace(place =>
        {
            var jpg = Painting(SKEncodedImageFormat.Jpeg);
            byte[] note = [.. "Exif\0\0MM\0*\0\0\0\b\0\u0001\u0001\u0012\0\u0003\0\0\0\u0001\0"u8, (byte)origin, 0, 0, 0, 0, 0, 0];
            File.WriteAllBytes(Path.Combine(place.FullName, "phone.jpg"), [.. jpg[..2], 0xFF, 0xE1, 0, (byte)(note.Length + 2), .. note, .. jpg[2..]]);
            ContentFolder.Places = [place.FullName, ContentFolder.Root];

            var picture = Assets.Load<Picture>("phone")!;
            var image = picture.Image(1);
            Assert.Equal((width, 500 - width, width, 500 - width), (picture.Width, picture.Height, image.Width, image.Height));
            var pixels = image.PeekPixels();
            Assert.InRange(pixels.GetPixelColor(x, y).Blue, 250, 255);
            Assert.InRange(pixels.GetPixelColor(width - x, 500 - width - y).Red, 250, 255);
        });

    [Fact]
    public void APictureTooLargeForTheMemoryLeavesAGap()
    {
        var picture = new Picture(100_000, 100_000, _ => throw new ContentException("too large"));
        Assert.All([1, 0.4f], scale => Assert.Equal(0, picture.Image(scale).PeekPixels().GetPixelColor(0, 0).Alpha));
    }

    [Fact]
    public void ADamagedFileCountsAsNoneAndIsToldOnce()
        => InPlace(place =>
        {
            var (sound, painting) = (Effect(), Painting(SKEncodedImageFormat.Png));
            (string Name, byte[] Bytes)[] files =
            [
                ("empty.ogg", []), ("cut.ogg", sound[..(sound.Length / 2)]), ("other.ogg", painting),
                ("empty.png", []), ("cut.svg", "<svg"u8.ToArray()), ("other.jpg", sound), ("half.png", painting[..(painting.Length / 2)]),
            ];
            foreach (var (name, bytes) in files)
                File.WriteAllBytes(Path.Combine(place.CreateSubdirectory("Pieces").FullName, name), bytes);
            ContentFolder.Places = [place.FullName, ContentFolder.Root];
            var told = new List<string>();
            void Hear(LogLevel level, string line) => told.Add(line);
            Log.Written += Hear;

            for (var round = 0; round < 2; round++)
            {
                Assert.All(["empty", "cut", "other"], name => Assert.Null(Assets.Load<Sound>($"Pieces/{name}")));
                Assert.All(["empty", "cut", "other"], name => Assert.Null(Assets.Load<Picture>($"Pieces/{name}")));
                // What is missing is only seen when it is drawn.
                Assert.Equal(0, Assets.Load<Picture>("Pieces/half")!.Image(1 - round * 0.5f).PeekPixels().GetPixelColor(9, 9).Alpha);
                Assert.NotNull(Make("Page other").Get<Image>()!.Picture);
            }
            Log.Written -= Hear;

            Assert.Equal(files.Length, told.Count);
            Assert.All(files, file => Assert.Single(told, line => line.Contains(file.Name)));
        });

    [Fact]
    public void FilesThatAreNeverSeenOrHeardAreNamed()
        => InPlace(place =>
        {
            var (sound, painting) = (Effect(), Painting(SKEncodedImageFormat.Png));
            var hurt = sound.ToArray();
            Array.Clear(hurt, hurt.Length / 2, 9);
            (string Name, byte[] Bytes)[] files =
            [
                ("new.ogg", sound), ("new.wav", sound), ("hurt.ogg", hurt), ("new.png", painting), ("new.webp", painting),
                ("New.PNG", painting), ("half.jpg", painting[..(painting.Length / 2)]), ("README.md", []),
            ];
            foreach (var (name, bytes) in files)
                File.WriteAllBytes(Path.Combine(place.FullName, name), bytes);
            ContentFolder.Places = [place.FullName, ContentFolder.Root];

            Assert.Equal(["New.PNG", "half.jpg", "hurt.ogg", "new.wav", "new.webp"], Assets.CheckAll().Select(line => line.Split(": ")[0]).Order(StringComparer.Ordinal));
        });

    [Fact]
    public void ATintedPictureLooksAsIfItHadBeenDrawnInThatColour()
    {
        var file = Path.Combine(ContentFolder.Root, "Pieces/general-card.svg");
        using var drawn = new Svg.Skia.SKSvg();
        drawn.FromSvg(File.ReadAllText(file).Replace("#62BC7D", "#D0463A", StringComparison.OrdinalIgnoreCase));
        using var expected = new SKBitmap(254, 332);
        using (var canvas = new SKCanvas(expected))
            canvas.DrawPicture(drawn.Picture);

        var tinted = Assets.Load<Picture>("Pieces/general-card")!.In(new(0xD0 / 255f, 0x46 / 255f, 0x3A / 255f)).Image(1);

        using var actual = SKBitmap.FromImage(tinted);
        for (var y = 0; y < 332; y += 9)
        {
            for (var x = 0; x < 254; x += 7)
            {
                var (wanted, got) = (expected.GetPixel(x, y), actual.GetPixel(x, y));
                var furthest = new[] { wanted.Red - got.Red, wanted.Green - got.Green, wanted.Blue - got.Blue }.Max(Math.Abs);
                Assert.True(wanted.Alpha < 32 || furthest <= 3, $"{wanted} became {got} at {x}, {y}");
            }
        }
    }

    /// <summary>Lends the test a folder of content, to be looked up before the game's own.</summary>
    private static void InPlace(Action<DirectoryInfo> test)
    {
        var place = Directory.CreateTempSubdirectory("pelwick-place-");
        try
        {
            test(place);
        }
        finally
        {
            ContentFolder.Places = [ContentFolder.Root];
            place.Delete(recursive: true);
        }
    }

    private static byte[] Effect() => File.ReadAllBytes(Path.Combine(ContentFolder.Root, "Audio/Effects/horse.ogg"));

    private static byte[] Painting(SKEncodedImageFormat format)
    {
        using var drawn = SKSurface.Create(new SKImageInfo(300, 200));
        drawn.Canvas.Clear(SKColors.Red);
        using var corner = new SKPaint { Color = SKColors.Blue };
        drawn.Canvas.DrawRect(0, 0, 32, 32, corner);
        using var image = drawn.Snapshot();
        return image.Encode(format, 90).ToArray();
    }

    private static Node Make(string text) => Template.Read(text, "x").Create();
}
