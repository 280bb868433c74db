/*
 * Runs one scene in a window of its own, chosen by the name on the command line. What a scene
 * finds goes to standard output, where the parent process waits for a line or reads the figures.
 * The text scene stays open until its process is killed; the others return when they are done, and
 * that closes the window. The table scene times two ways of drawing the same cards, which share
 * the cards and one frame counter.
 */
using System.Diagnostics;
using SkiaSharp;

namespace Pelwick.Bench;

/// <summary>What needs a real window, and so a process of its own on a virtual screen.</summary>
internal static class InWindow
{
    private const int Objects = 500;
    private const int Moving = 30;
    private const int Frames = 300;

    public static void Run(string scene)
    {
        using var window = new Window("Pelwick.Bench", 1920, 1080);
        switch (scene)
        {
            case "text":
                DrawText(window);
                break;
            case "pages":
                new PageWalk(window).Run();
                break;
            case "hud":
                new HudPlay(window).Run();
                break;
            // Any other name ends up here, among them the "moving" that PlatformGroup passes.
            default:
                MoveObjects(window);
                break;
        }
    }

    private static void DrawText(Window window)
    {
        using var font = new SKFont(SKTypeface.FromFamilyName("Noto Serif CJK SC"), 40);
        using var paint = new SKPaint { Color = SKColors.White, IsAntialias = true };
        window.Show(canvas => canvas.DrawText("正在启动游戏…", 800, 540, SKTextAlign.Left, font, paint));
        // Comes after Show has returned, because the parent stops its clock at this line.
        Console.WriteLine("ready");
        Thread.Sleep(Timeout.Infinite);
    }

    /// <summary>A table full of cards: the platform's objects, and the same images drawn by a bare loop.</summary>
    private static void MoveObjects(Window window)
    {
        var ground = new Picture(Draw(1920, 1080, 0));
        var faces = Enumerable.Range(1, 20).Select(i => new Picture(Draw(100, 140, i))).ToList();
        Node Place(string name, Picture picture, float x, float y)
        {
            var node = new Node(name) { SizeDelta = new(picture.Width, picture.Height), Position = new(x, y) };
            node.Add<Image>().Picture = picture;
            return node;
        }

        Place("Ground", ground, 0, 0);
        // Makes 25 columns and 20 rows, with x from -864 to 864 and y from -430 to 425. Card 26
        // gets face 6, column 1 and row 1, and so stands at (-792, -385).
        var cards = Enumerable.Range(0, Objects)
            .Select(i => Place("Card", faces[i % faces.Count], i % 25 * 72 - 864, i / 25 * 45 - 430))
            .ToList();

        var frame = 0;
        void Move()
        {
            frame++;
            // 500 / 30 gives a stride of 16, so cards 0, 16 and so on up to 464 move. A step is 4
            // units long and turns by 1/9 radian a frame, which leads a card round a circle
            // instead of off the table.
            for (var i = 0; i < Moving; i++)
                cards[i * (Objects / Moving)].Position += new Vector2(MathF.Cos(frame / 9f + i), MathF.Sin(frame / 9f + i)) * 4;
        }

        var platform = SecondsPerFrame(() =>
        {
            Move();
            Loop.Tick(1 / 60.0);
            window.Paint();
        });
        // Move runs here as well, so that setting the positions weighs on both sides of the ratio.
        var bare = SecondsPerFrame(() =>
        {
            Move();
            window.Show(canvas =>
            {
                canvas.DrawImage(ground.Image(1), 0, 0, SKSamplingOptions.Default);
                // Positions count from the middle with y upwards, the canvas from the top left
                // with y downwards. Less half a card, that gives 960 - 50 = 910 and 540 - 70 =
                // 470.
                for (var i = 0; i < cards.Count; i++)
                    canvas.DrawImage(faces[i % faces.Count].Image(1), cards[i].Position.X + 910, 470 - cards[i].Position.Y, SKSamplingOptions.Default);
            });
        });

        Console.WriteLine(FormattableString.Invariant($"{Objects} objects of which {Moving} move, ms a frame: {platform * 1000:0.0}"));
        Console.WriteLine(FormattableString.Invariant($"the same images drawn by a bare loop, ms a frame: {bare * 1000:0.0}"));
        Console.WriteLine(FormattableString.Invariant($"ratio to the bare loop: {platform / bare:0.00}"));
    }

    private static double SecondsPerFrame(Action draw)
    {
        // These 30 calls are left out of the average, since the first ones also pay for compiling
        // and filling caches.
        for (var i = 0; i < 30; i++)
            draw();
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < Frames; i++)
            draw();
        return Stopwatch.GetElapsedTime(start).TotalSeconds / Frames;
    }

    private static SKImage Draw(int width, int height, int hue)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        // Faces 1 to 20 get hues 17 to 340, all below 360 and so all different.
        using var paint = new SKPaint { Color = SKColor.FromHsl(hue * 17, 60, 40), IsAntialias = true };
        surface.Canvas.DrawRoundRect(0, 0, width, height, 9, 9, paint);
        return surface.Snapshot();
    }
}
