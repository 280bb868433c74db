/*
 * Checks the scale, the page size and the place that ReleaseViewport gives its content for various
 * screens. Each test changes the static Screen, then runs one frame of the Loop, in which the
 * viewport has to follow. Dispose puts the static platform flag and preference back for later
 * tests.
 */
namespace Pelwick.Tests;

public class ReleaseViewportTests : IDisposable
{
    private readonly Canvas canvas;
    private readonly ReleaseViewport viewport;

    public ReleaseViewportTests()
    {
        Loop.Reset();
        var page = new Node("Page");
        canvas = page.Add<Canvas>();
        viewport = page.Add<ReleaseViewport>();
        viewport.authoredContent = new("Content", page);
        viewport.Initialize();
    }

    public void Dispose()
    {
        ReleaseViewport.MobilePlatform = false;
        Preferences.Delete(ReleaseViewport.CompatibleLayoutKey);
        Loop.Reset();
    }

    /// <summary>
    /// The scale is the smaller of width / 1920 and height / 1080: 1024 × 768 gives 0.5333, not
    /// 0.7111. Only a phone with preference 0 on a wider screen gets a wider page, here 2400.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, false, 0, 1, 1920, 1080)]
    [InlineData(1280, 720, false, 0, 0.6667, 1920, 1080)]
    [InlineData(1024, 768, false, 0, 0.5333, 1920, 1080)]
    [InlineData(2560, 1080, false, 0, 1, 1920, 1080)]
    [InlineData(2400, 1080, true, 0, 1, 2400, 1080)]
    [InlineData(2400, 1080, true, 1, 1, 1920, 1080)]
    [InlineData(1024, 768, true, 0, 0.5333, 1920, 1080)]
    public void FollowsTheScreen(int width, int height, bool isPhone, int preference, double scale, int pageWidth, int pageHeight)
    {
        ReleaseViewport.MobilePlatform = isPhone;
        Preferences.SetInt(ReleaseViewport.CompatibleLayoutKey, preference);

        Screen.Resize(width, height);
        Loop.Tick(0.02);

        Assert.Equal(scale, canvas.ScaleFactor, 0.0001);
        Assert.Equal(new Vector2(pageWidth, pageHeight), viewport.Content!.Rect.Size);
        var shown = viewport.Content.ScreenRect;
        Assert.Equal((width / 2f, height / 2f), (shown.MidX, shown.MidY));
    }

    [Fact]
    public void KeepsToTheSafeArea()
    {
        Screen.Resize(2400, 1080);
        // Left 400 and width 2000 reach the right edge at 2400, so the centre is 1400 and only the
        // left inset is not zero.
        Screen.SafeArea = new(400, 0, 2000, 1080);
        Loop.Tick(0.02);

        Assert.Equal(1400, viewport.Content!.ScreenRect.MidX);
        Assert.Equal(new Vector4(400, 0, 0, 0), viewport.SafeInsets);
    }
}
