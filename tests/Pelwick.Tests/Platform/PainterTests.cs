/*
 * Paints nodes into bitmaps and surfaces and reads the pixels back. A test builds its nodes, ticks
 * the loop where time or layout must move on, and then calls Painter.Paint for a full picture or
 * Painter.PaintChanges to update the one already there. Tests that need a Canvas hang their nodes
 * under the shared page. Small private graphics at the side provoke special cases, such as a shape
 * that moves with its colour or one that throws halfway. Dispose resets the loop before it frees
 * the bitmaps.
 */
using SkiaSharp;

namespace Pelwick.Tests;

public sealed class PainterTests : IDisposable
{
    private readonly Node page = new("Page");
    /// <summary>
    /// Carries its pixels from one PaintChanges to the next, while whole takes a full painting to
    /// compare it with.
    /// </summary>
    private readonly SKBitmap kept = new(640, 360);
    private readonly SKBitmap whole = new(640, 360);

    public PainterTests()
    {
        Screen.Resize(640, 360);
        page.Add<Canvas>();
    }

    public void Dispose()
    {
        Loop.Reset();
        kept.Dispose();
        whole.Dispose();
    }

    [Fact]
    public void DrawingOnlyTheChangesGivesTheWholePicture()
    {
        // The fixed seed makes a failure come back in the same frame with the same things.
        var random = new Random(7);
        float Any(float most) => random.NextSingle() * most;
        var things = Enumerable.Range(0, 40).Select(i =>
        {
            // The remainders of i mix the features: every fourth thing is a text, every third a
            // group drawn as one, every sixth has an inner image, every seventh an outline and
            // every twelfth a mask. So thing 0 has them all at once, and the others have various
            // combinations.
            var node = new Node($"Thing{i}", page) { Position = new(Any(1600) - 800, Any(900) - 450), SizeDelta = new(Any(300), Any(200)), Angle = i % 5 * 10 };
            Graphic graphic = (i % 4) switch { 0 => node.Add<Text>(), 1 => node.Add<Dots>(), _ => node.Add<Image>() };
            graphic.Color = new(Any(1), Any(1), Any(1), 0.5f + Any(0.5f));
            node.Add<CanvasGroup>().AsOne = i % 3 == 0;
            if (i % 6 == 0)
                new Node("Inner", node) { Position = new(40, 20), SizeDelta = new(Any(300), Any(200)) }.Add<Image>().Color = new(Any(1), Any(1), 0);
            if (i % 12 == 0)
                node.Add<Mask>().Fade = 50;
            if (i % 7 == 0)
                node.Add<Outline>().Distance = new(6, -6);
            return graphic;
        }).ToList();
        // PaintChanges only touches what has changed, so the bitmap needs one full painting to
        // start from.
        Paint(kept, Painter.Paint);

        for (var frame = 0; frame < 60; frame++)
        {
            var thing = things[random.Next(things.Count)];
            // Each kind of change comes ten times in the 60 frames. The last one ignores the
            // chosen thing and always writes into the first text in the list.
            switch (frame % 6)
            {
                case 0: thing.Node.Position += new Vector2(Any(200) - 100, Any(200) - 100); break;
                case 1: thing.Node.Active = !thing.Node.Active; break;
                case 2: thing.Node.Index = random.Next(40); break;
                case 3: thing.Node.Get<CanvasGroup>()!.Alpha = Any(1); break;
                case 4: thing.Color = new(Any(1), Any(1), Any(1)); break;
                case 5: things.OfType<Text>().First().Content = $"第{frame}帧"; break;
            }
            if (frame == 50)
            {
                // Frame 50 also moves this thing to another index, as 50 % 6 is 2, so one update
                // has to cover both a new order and a removal. It leaves the list as well, or a
                // later frame might change a destroyed node.
                thing.Node.Destroy();
                things.Remove(thing);
            }
            Loop.Tick(0.02);
            Paint(kept, Painter.PaintChanges);
        }
        Paint(whole, Painter.Paint);

        var one = kept.GetPixelSpan();
        var other = whole.GetPixelSpan();
        // A clip changes how the soft edges of turned things are rounded.
        const int Rounding = 32;
        // Counts bytes and not pixels, so a single channel that is off by more than the tolerance
        // fails the test.
        var different = 0;
        for (var i = 0; i < one.Length; i++)
            different += Math.Abs(one[i] - other[i]) > Rounding ? 1 : 0;
        Assert.Equal(0, different);
    }

    [Fact]
    public void WritingWhatIsThereAlreadyCostsNothing()
    {
        // The anchors and offsets are fractions that a float cannot hold exactly, so a setter that
        // works out its old value from other numbers must still recognise the same one.
        var node = new Node("Panel", page) { AnchorMin = new(0.1f, 0.2f), AnchorMax = new(0.7f, 0.8f) };
        var (image, text) = (node.Add<Image>(), node.Add<Text>());
        text.Content = "体力";
        Write(0);
        Loop.Tick(0.1);
        Paint(kept, Painter.Paint);

        // The first Write made real changes and the painting answered them. This one takes the
        // path on which nothing changes, so that what happens only once on it is not counted in
        // the measured loop.
        Write(1);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 500; i++)
            Write(i);

        // The counter covers this thread alone. The literals in Write are made once by the
        // runtime, so the test adds no strings of its own.
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.False(Painter.NeedsPaint);

        void Write(int _)
        {
            page.Position = new(3, 4);
            node.OffsetMin = new(12.3f, 7.7f);
            node.OffsetMax = new(-3.1f, -9.9f);
            node.Active = true;
            image.Color = new(0.2f, 0.3f, 0.4f);
            image.FillAmount = 0.3f;
            text.Content = "体力";
            text.Align = Align.Center;
            text.Size = 21;
        }
    }

    [Fact]
    public void AGroupFadesAsOnePictureAndAMaskTowardsItsFoot()
    {
        // Anchors from zero to one with no extra size stretch the node over the whole of its
        // parent, so the covers lie exactly on top of each other.
        Node Cover(Node parent, Color color)
        {
            var node = new Node("Cover", parent) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = Vector2.Zero };
            node.Add<Image>().Color = color;
            return node;
        }
        Cover(page, Color.Black);
        var group = Cover(page, new(0, 0, 1));
        Cover(group, new(1, 0, 0));
        (group.Add<CanvasGroup>().AsOne, group.Get<CanvasGroup>()!.Alpha) = (true, 0.5f);
        // The mask lets its children through fully down to the middle of the screen and then less
        // and less, until nothing is left at the foot.
        group.Add<Mask>().Fade = Screen.DesignSize.Y / 2;

        Paint(whole, Painter.Paint);

        // Above the fade, red hides the blue completely before the group is halved, which gives
        // 255 / 2, about 128, and no blue. Were each image faded by itself, blue would shine
        // through with about 64.
        Assert.InRange(whole.GetPixel(320, 20).Red, 125, 130);
        Assert.Equal(0, whole.GetPixel(320, 20).Blue);
        // The mask cuts what lies in its object, not the object's own image.
        Assert.InRange(whole.GetPixel(320, 270).Red, 61, 67);
        // Row 270 is halfway through the fade, so the red child covers half of the blue image:
        // about 128 each. The group's Alpha of 0.5 halves both again to about 64.
        Assert.InRange(whole.GetPixel(320, 270).Blue, 61, 67);
    }

    /// <summary>What is dark lights up, and what is light does not turn white.</summary>
    [Theory]
    [InlineData("button-secondary", 12, 30)]
    [InlineData("option", 8, 20)]
    [InlineData("option-chosen", 1, 5)]
    public void AButtonShowsThatThePointerIsOverIt(string picture, int least, int most)
    {
        var button = new Node("Button", page) { SizeDelta = new(600, 300) };
        button.Add<Image>().Picture = Assets.Load<Picture>($"Pieces/{picture}");
        button.Add<Button>();
        // Taken before the pointer moves, because Light paints anew at each call and so shows the
        // button as it is at that moment.
        var before = Light();

        Pointer.Move(320, 180);
        // Thirty ticks of 0.02 give the button 0.6 seconds to reach its new look, so the test does
        // not measure a colour on the way there.
        for (var frame = 0; frame < 30; frame++)
            Loop.Tick(0.02);

        Assert.InRange(Light() - before, least, most);

        int Light()
        {
            Paint(whole, Painter.Paint);
            var middle = whole.GetPixel(320, 180);
            // The mean of the three channels, so the limits hold for a picture of whatever hue.
            return (middle.Red + middle.Green + middle.Blue) / 3;
        }
    }

    /// <summary>Such as the title of a skill, after a fallen general has been drawn.</summary>
    [Fact]
    public void ColoursThatAreKeptDoNotFollowWhatWasPaintedLast()
    {
        var red = new Color(1, 0, 0);
        using var white = SKSurface.Create(new SKImageInfo(8, 8));
        white.Canvas.Clear(SKColors.White);
        var image = new Node("Ground", page) { Position = new(-480, 0), SizeDelta = new(600, 600) }.Add<Image>();
        var title = new Node("Title", page) { Position = new(480, 0), SizeDelta = new(900, 900) }.Add<Text>();
        (title.Content, title.Size) = ("■", 600);
        // The last child is painted last, so any state that a grey image leaves behind is what the
        // colours made after this painting would meet.
        new Node("Fallen", page) { SizeDelta = new(100, 100) }.Add<Image>().Grey = true;
        Paint(kept, Painter.Paint);

        // Both colours are made only now, after the grey image. If either took over the state of
        // that last painting, the red would not come out pure.
        title.Shade([red], [red]);
        image.Picture = new Picture(white.Snapshot()).Times(red);
        Paint(whole, Painter.Paint);

        // The screen is a third of the design size, so 480 units to either side of the middle are
        // 160 pixels: 320 - 160 for the image and 320 + 160 for the title.
        Assert.Equal((SKColors.Red, SKColors.Red), (whole.GetPixel(160, 180), whole.GetPixel(480, 180)));
    }

    /// <summary>
    /// The canvas draws straight into the bitmap and clears nothing, so what was there stays
    /// wherever paint does not draw. PaintChanges depends on that.
    /// </summary>
    private static void Paint(SKBitmap picture, Action<SKCanvas> paint)
    {
        using var canvas = new SKCanvas(picture);
        paint(canvas);
    }

    /// <summary>Two separate dots, one of which moves when the colour changes.</summary>
    private sealed class Dots : Shape
    {
        /// <summary>
        /// The second dot lies at 20 to 80 percent of the width by red and at 50 to 100 percent of
        /// the height by green; with both at 0.5 that is 50 and 75 percent. A new colour therefore
        /// moves it, and the place it has left must be painted again too.
        /// </summary>
        protected override void Fill(Mesh mesh)
        {
            Dot(Rect.Min);
            Dot(Rect.Min + Rect.Size * new Vector2(0.2f + 0.6f * Color.R, 0.5f + 0.5f * Color.G));

            void Dot(Vector2 place) => mesh.Quad(place, place + new Vector2(20, 0), place + new Vector2(20, 20), place + new Vector2(0, 20), Color);
        }
    }

    [Fact]
    public void PicturesNoLongerSeenAreReadAgain()
    {
        const int Side = 1000;
        // On a small screen only the small images of a picture are kept, and these would all fit.
        Screen.Resize(1920, 1080);
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        var image = new Node("picture") { SizeDelta = new(Side, Side) }.Add<Image>();
        // At four bytes a pixel a picture takes 4,000,000 bytes and all 60 take 240,000,000, more
        // than twice the upper limit checked below. So the first must have been let go by the time
        // it is shown again.
        var reads = 0;
        var pictures = Enumerable.Range(0, 60).Select(_ => new Picture(Side, Side, _ =>
        {
            reads++;
            using var drawn = SKSurface.Create(new SKImageInfo(Side, Side));
            drawn.Canvas.Clear(SKColors.Red);
            return drawn.Snapshot();
        })).ToList();

        foreach (var picture in pictures.Append(pictures[0]))
        {
            image.Picture = picture;
            Loop.Tick(0.01);
            Painter.Paint(surface.Canvas);
        }

        // One read for each picture and one more for the first, which comes round again. More
        // would mean that a picture was read twice while it was on show.
        Assert.Equal(pictures.Count + 1, reads);
        Assert.InRange(PictureMemory.Held, 1, 110_000_000);
        using var seen = surface.Snapshot();
        Assert.Equal(SKColors.Red, seen.PeekPixels().GetPixelColor(Screen.Width / 2, Screen.Height / 2));
    }

    [Fact]
    public void BordersThatWouldMeetShrink()
    {
        Screen.Resize(1920, 1080);
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        using var drawn = SKSurface.Create(new SKImageInfo(100, 100));
        using var paint = new SKPaint { Shader = SKShader.CreateLinearGradient(new(0, 0), new(100, 0), [SKColors.Black, SKColors.White], SKShaderTileMode.Clamp) };
        drawn.Canvas.DrawPaint(paint);
        using var gradient = drawn.Snapshot();
        var image = new Node("picture").Add<Image>();
        image.Picture = new(gradient) { Parts = new(40, 40, 40, 40) };

        // The gradient rises by 255 over 100 pixels. Squeezed evenly into 60 that is about 4 a
        // pixel, but if the borders met, the 51 levels of the middle would come as one jump. At 84
        // the borders keep 40 each and leave 4 pixels for those 51 levels, about 13 a pixel.
        Assert.InRange(LargestStep(60), 1, 8);
        // Up to there they keep their size, and the middle has what is left.
        Assert.InRange(LargestStep(84), 9, 30);

        int LargestStep(int side)
        {
            image.Node.SizeDelta = new(side, side);
            Painter.Paint(surface.Canvas);
            using var seen = surface.Snapshot();
            using var pixels = seen.PeekPixels();
            // Leaves out the first and last column, where a soft edge would mix in the background.
            // What remains is one row through the middle of the image.
            var line = Enumerable.Range((Screen.Width - side) / 2 + 1, side - 2).Select(x => (int)pixels.GetPixelColor(x, Screen.Height / 2).Red).ToList();
            // Pairs each pixel with its right neighbour and takes the largest rise.
            return line.Zip(line.Skip(1), (one, next) => next - one).Max();
        }
    }

    [Fact]
    public void AFrameReadsItsNewPicturesTogetherAndEachFileOnce()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        // Each of the two pictures read by Meet waits here until the other is being read as well.
        // If they were read one after the other, the first would wait 20 seconds in vain and
        // throw.
        using var together = new Barrier(2);
        var reads = 0;
        SKImage Read(float density)
        {
            // The reads run on several threads at once, where a plain increment could lose one.
            Interlocked.Increment(ref reads);
            return SKImage.Create(new SKImageInfo(8, 8));
        }
        SKImage Meet(float density) => together.SignalAndWait(TimeSpan.FromSeconds(20)) ? Read(density) : throw new TimeoutException();
        void Show(Picture picture, Color color)
        {
            var image = new Node("picture") { SizeDelta = new(8, 8) }.Add<Image>();
            (image.Picture, image.Color) = (picture, color);
        }

        var tinted = new Picture(8, 8, Read) { Light = new(8, 8, Read) };
        Show(tinted, new(1, 0, 0));
        Show(tinted, new(0, 1, 0));
        Show(new(8, 8, Meet), Color.White);
        Show(new(8, 8, Meet), Color.White);
        Loop.Tick(0.01);
        Painter.Paint(surface.Canvas);

        // Two reads come from the pictures that meet. The other two are the tinted picture and its
        // Light, once each although two images show it in different colours.
        Assert.Equal(4, reads);
    }

    [Fact]
    public void APictureThatCannotBeReadLeavesAGapAndALineInTheLog()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        var lines = new List<string>();
        void Note(LogLevel level, string line) => lines.Add(line);
        Log.Written += Note;
        try
        {
            new Node("picture") { SizeDelta = new(8, 8) }.Add<Image>().Picture = new(8, 8, _ => throw new IOException("The disk is gone."));
            Loop.Tick(0.01);
            Painter.Paint(surface.Canvas);
            // The second painting meets the same failed picture and must not add another line to
            // the log.
            Painter.Paint(surface.Canvas);
        }
        finally
        {
            Log.Written -= Note;
        }

        Assert.Contains("The disk is gone.", Assert.Single(lines));
        using var seen = surface.Snapshot();
        // The gap shows the background. The tolerance of 1 is for rounding the colour to a whole
        // byte.
        Assert.Equal(Painter.Background.R * 255, seen.PeekPixels().GetPixelColor(Screen.Width / 2, Screen.Height / 2).Red, 1.0);
    }

    [Fact]
    public void WhatCannotBeDrawnIsLeftOutUntilItChanges()
    {
        var group = new Node("Group", page) { SizeDelta = new(1200, 800) };
        (group.Add<CanvasGroup>().AsOne, group.Get<CanvasGroup>()!.Alpha) = (true, 0.5f);
        group.Add<Mask>().Cut = 200;
        Add<Image>(Color.White);
        var ornament = Add<Brittle>(new(1, 0, 0));
        var frame = Add<BrittleFrame>(new(1, 0, 0));
        Add<Plate>(new(0, 0, 1)).Node.Position = new(500, 300);
        (ornament.Enabled, frame.Enabled) = (false, false);
        // The expected picture: the two that throw are switched off, and everything around them is
        // drawn as usual.
        Paint(whole, Painter.Paint);
        var errors = new List<string>();
        void Note(LogLevel level, string line) => errors.Add(line);
        Log.Written += Note;
        try
        {
            (ornament.Enabled, frame.Enabled) = (true, true);
            Paint(kept, Painter.Paint);
            // A painting in which something failed may ask for another one. The loop ends only
            // when the painter has settled, so a graphic that was tried again for ever would hang
            // here.
            while (Painter.NeedsPaint)
                Paint(kept, Painter.PaintChanges);
        }
        finally
        {
            Log.Written -= Note;
        }

        // Compared without tolerance, so a layer, clip or brush left over from the failed graphics
        // would show in the parts drawn after them. The two errors below are one for each graphic,
        // however many paintings it took.
        Assert.Equal(whole.Bytes, kept.Bytes);
        Assert.Equal(2, errors.Count);

        // A new colour counts as a change, so the ornament is tried again, and without red it does
        // not throw.
        ornament.Color = new(0, 1, 0);
        Paint(kept, Painter.PaintChanges);
        Assert.InRange(kept.GetPixel(320, 180).Green, 120, 140);

        T Add<T>(Color color) where T : Graphic, new()
        {
            var graphic = new Node("Part", group) { SizeDelta = new(800, 600) }.Add<T>();
            graphic.Color = color;
            return graphic;
        }
    }

    /// <summary>Cannot be drawn in red, and notices it too late.</summary>
    private sealed class Brittle : Graphic
    {
        private static readonly Picture Nothing = new(8, 8, _ => SKImage.Create(new SKImageInfo(8, 8)));

        /// <summary>So it is asked for its images first.</summary>
        internal override Picture? Shows => Nothing;

        /// <summary>
        /// In red it leaves with a layer open, the clip narrowed and the brush set to stroke,
        /// because the lines that put these back come after the throw. Whoever calls it has to undo
        /// all three before painting goes on.
        /// </summary>
        internal override void Paint(SKCanvas canvas, SKRect area, Color color)
        {
            var brush = Brush.Of(color);
            canvas.SaveLayer();
            canvas.ClipRect(new(0, 0, 90, 90));
            canvas.DrawRect(area, brush);
            brush.Style = SKPaintStyle.Stroke;
            if (color.R > 0)
                throw new InvalidOperationException("There is no red.");
            brush.Style = SKPaintStyle.Fill;
            canvas.Restore();
        }
    }

    /// <summary>
    /// Fails while its mesh is filled and not while it paints, and does so in any colour, so it
    /// covers the other way in which a graphic can break.
    /// </summary>
    private sealed class BrittleFrame : Shape
    {
        protected override void Fill(Mesh mesh) => throw new InvalidOperationException("There is no frame.");
    }

    [Fact]
    public void AColouredPictureIsMadeAgainAfterItWasLetGo()
    {
        using var white = SKImage.Create(new SKImageInfo(8, 8));
        var red = new Picture(white).Times(new(1, 0, 0));
        // Asks for several scales, so that an image held for any of them would have to be let go
        // by Drop.
        foreach (var scale in (float[])[2, 1, 0.4f])
            red.Image(scale);
        red.Drop();
        // The image must be made again from white, which is still alive here. Its width stays 8
        // even at scale 2.
        Assert.Equal(8, red.Image(2).Width);
    }
}
