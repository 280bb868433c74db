/*
 * Plays a player's hand and keyboard against the interface widgets and checks how they answer. A
 * test builds its widgets with Box, by default under the page to which the constructor gives a
 * canvas, then drives the static Pointer and Keys and steps Loop where something has to be laid
 * out or to glide. Most callbacks write into told, so one comparison covers both what happened and
 * in which order. Pointer and Loop outlive a test, so Dispose puts them back.
 */
namespace Pelwick.Tests;

public sealed class WidgetTests : IDisposable
{
    /// <summary>
    /// Static because xUnit builds a new instance for each test case: the first gets now = 10, the
    /// second 20. The largest offset added to now is 1.35 s, so the stretches never touch.
    /// </summary>
    private static int started;

    private readonly Node page = new("Page");
    private readonly List<string> told = [];

    /// <summary>No test begins with the second half of another's double click.</summary>
    private readonly double now = ++started * 10;

    public WidgetTests() => page.Add<Canvas>();

    public void Dispose()
    {
        // A test can end with the button still down, as the one that drags the bar does, so it is
        // let go before the reset.
        Pointer.Up();
        Pointer.SeeFrame(now);
        // A pointer that does not move meets nothing new.
        Pointer.Move(0, 0);
        Loop.Reset();
    }

    [Fact]
    public void AClickReachesOnlyWhatItMeets()
    {
        var button = Box<Button>("Button", 100, 100, 200, 60);
        button.Clicked = () => told.Add("first");
        button.Clicked += () => told.Add("second");
        Click(150, 130);
        Assert.Equal(["first", "second"], told);

        told.Clear();
        // Added after the button, so it lies above it and takes the click at (150, 130), which the
        // button's rectangle also holds.
        var veil = Box<CanvasGroup>("Veil", 0, 0, 1920, 1080);
        Click(150, 130);
        veil.CatchesPointer = false;
        // The veil now lets the pointer through, so this time it is the button itself that
        // refuses. One empty list proves both clicks.
        button.Interactable = false;
        Click(150, 130);
        Assert.Empty(told);

        button.Interactable = true;
        Click(150, 130);
        Press(150, 130);
        // Pressed on the button but released outside it: no click, so told keeps the single pair
        // of the click before.
        Pointer.Move(900, 900);
        Pointer.Up();
        Assert.Equal(["first", "second"], told);
    }

    /// <param name="after">What the first click makes of the thing under the pointer.</param>
    /// <param name="frame">When the player sees that, in seconds after the click.</param>
    /// <param name="late">How long the last frame before the second click took.</param>
    [Theory]
    [InlineData("another thing", 0.02, 0.5, 150, "first")]
    [InlineData("another thing", 0.02, 0.55, 150, "first, below")]
    [InlineData("another thing", 0.02, 0.3, 165, "first")]
    [InlineData("another thing", 0.02, 0.3, 166, "first, below")]
    [InlineData("another thing", 0.8, 0.7, 150, "first")]
    [InlineData("another thing", 0.8, 0.81, 150, "first")]
    [InlineData("another thing", 0.8, 1.35, 150, "first, below")]
    [InlineData("another thing", 0.02, 0.6, 150, "first", 0.4)]
    [InlineData("another thing", 0.02, 0.6, 150, "first, below", 0.1)]
    [InlineData("another thing", 0.02, 0.95, 150, "first, below", 0.4)]
    [InlineData("another meaning", 0.02, 0.3, 150, "first")]
    [InlineData("the same", 0.02, 0.1, 150, "first, first")]
    [InlineData("the same", 0.8, 0.81, 150, "first, first")]
    [InlineData("the same", 0.02, 0.005, 150, "first")]
    public void ADoubleClickPressesOnlyWhatStaysWhatItIs(string after, double frame, double pause, float x, string clicked, double late = 0)
    {
        // Fills the same rectangle underneath, so a second click falls through to it once the
        // button is destroyed. With a frame seen at 0.02 s, that click is ignored after 0.5 s and
        // counts after 0.55 s.
        Box<Button>("Below", 100, 100, 200, 60).Clicked = () => told.Add("below");
        var button = Box<Button>("Button", 100, 100, 200, 60);
        button.Clicked = () =>
        {
            told.Add("first");
            if (after == "another thing")
                button.Node.Destroy();
            // The button stays, yet a second click after 0.3 s is ignored as if it were new.
            // Without this call two clicks 0.1 s apart both count, though 0.005 s apart they make
            // one.
            if (after == "another meaning")
                Pointer.Renew(page);
        };

        Click(150, 130, at: now);
        // A frame due after the second click is left out: with 0.8 and 0.7 nothing new has been
        // seen yet. With 0.8 and 0.81 it has been seen for 0.01 s and the click is ignored; with
        // 1.35 it counts.
        if (frame < pause)
            Pointer.SeeFrame(now + frame);
        // A slow last frame prolongs the protection: at 0.6 s the click is ignored after a frame
        // of 0.4 s but counts after one of 0.1 s. At 0.95 s it counts even after 0.4 s.
        if (late > 0)
            Pointer.SeeFrame(now + pause, late);
        // Distance matters too: after 0.3 s, x = 165 is 15 away from the first click and ignored,
        // while 166 is 16 away and counts.
        Click(x, 130, at: now + pause);

        Assert.Equal(clicked, string.Join(", ", told));
    }

    [Fact]
    public void QuickClicksOnNeighboursBothCount()
    {
        // The cards meet at x = 200, so the clicks at 197 and 203 are only 6 apart but hit
        // different buttons. Both stood there before the first click, so neither click is dropped.
        Box<Button>("Card", 100, 100, 100, 60).Clicked = () => told.Add("left");
        Box<Button>("Card", 200, 100, 100, 60).Clicked = () => told.Add("right");

        Click(197, 130, at: now);
        Pointer.SeeFrame(now + 0.02);
        Click(203, 130, at: now + 0.2);

        Assert.Equal(["left", "right"], told);
    }

    [Fact]
    public void ADoubleClickThatWandersPressesNothingThatHasJustCome()
    {
        Box<Button>("Seat", 100, 100, 100, 60).Clicked = () =>
        {
            told.Add("seat");
            // Built by the first click itself, so 0.2 s later the second one meets something new
            // and is ignored, unlike the neighbour that was there all along.
            Box<Button>("Menu", 200, 100, 100, 60).Clicked = () => told.Add("menu");
        };

        Click(197, 130, at: now);
        Pointer.SeeFrame(now + 0.02);
        Click(203, 130, at: now + 0.2);

        Assert.Equal(["seat"], told);
    }

    [Fact]
    public void APressThatTheWindowLosesClicksNothingAndHoldsNothing()
    {
        var button = Box<Button>("Button", 100, 100, 200, 60);
        button.Clicked = () => told.Add("clicked");
        var slider = Box<Slider>("Slider", 100, 200, 200, 20);

        Press(150, 210);
        Pointer.Lose();
        // The slider spans x 100 to 300, so the press at 150 set it to 50 / 200 = 0.25. If it were
        // still held, this move would make it 0.75.
        Pointer.Move(250, 210);
        Press(150, 130);
        Pointer.Lose();
        Pointer.Up();
        Assert.Equal((0.25f, 0), (slider.Value, told.Count));

        Click(150, 130);
        Assert.Equal(["clicked"], told);
    }

    [Fact]
    public void ThingsAlsoMoveUnderAPointerThatRests()
    {
        var button = Box<Button>("Button", 100, 100, 200, 60);
        Pointer.Move(150, 130);
        Assert.Equal(button.Node, Pointer.Over);

        var veil = Box<CanvasGroup>("Veil", 0, 0, 1920, 1080);
        // The pointer is not moved after the veil appears, so Over has to change through painting
        // and ticking alone.
        Painter.Still().Dispose();
        Loop.Tick(0.02);
        Assert.Equal(veil.Node, Pointer.Over);
    }

    [Fact]
    public void ADropIsToldBeforeTheDragEnds()
    {
        Box<Carried>("Card", 0, 0, 100, 100).Told = told;
        Box<Carried>("Zone", 500, 500, 100, 100).Told = told;

        Press(50, 50);
        Pointer.Move(52, 50);
        Pointer.Move(550, 550);
        Pointer.Up();

        Assert.Equal(["Card begins", "Card moves", "Zone takes Card", "Card ends"], told);
    }

    [Fact]
    public void AListMovesWithinItsEndsAndHidesWhatItCutsOff()
    {
        var list = Box<ScrollView>("List", 100, 100, 300, 200);
        list.Node.Add<Mask>();
        // Hangs from the top edge of the list and takes its width. Of its 1000 units 200 are
        // shown, which leaves 800 to scroll.
        list.Content = new Node("Content", list.Node) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1), SizeDelta = new(0, 1000) };
        var button = Box<Button>("Last", 0, 900, 300, 100, list.Content);
        button.Clicked = () => told.Add("last");
        Loop.Tick(0.1);

        // The last button lies at y 1000 to 1100 on the page, so this point is on it but below the
        // list, which ends at 300; the mask must keep the click away.
        Click(150, 1050);
        Assert.Empty(told);

        Pointer.Move(150, 200);
        // Far more than the 800 units there are, so the list must stop at its end. The last button
        // then lies at y 200 to 300.
        Pointer.Wheel(-100);
        Settle();
        Assert.Equal(0, list.NormalizedPosition.Y);
        Click(150, 250);
        Assert.Equal(["last"], told);

        Press(150, 250);
        Pointer.Move(150, 290);
        Loop.Tick(1);
        Pointer.Up();
        // Dragging 40 units down from the end gives 40 of 800. The pointer is still on the button
        // when released, but a drag is no click.
        Assert.Equal(40 / 800f, list.NormalizedPosition.Y, 0.001f);
        Assert.Equal(["last"], told);

        list.Content.SizeDelta = new(0, 500);
        list.NormalizedPosition = new(0, 0.5f);
        Loop.Tick(0.1);
        // Now 500 - 200 = 300 units can be scrolled, and half of them is 150.
        Assert.Equal(150, list.Content.Position.Y, 0.01f);
    }

    /// <summary>The list shows 200 units and stands at its top.</summary>
    [Theory]
    [InlineData(200, 0, 39, true)]
    [InlineData(200, 0, 40, false)]
    [InlineData(1000, 39, 0, true)]
    [InlineData(1000, 0, 39, true)]
    [InlineData(1000, 0, -15, true)]
    [InlineData(1000, 0, -16, false)]
    [InlineData(1000, 0, -15, true, 960)]
    [InlineData(1000, 0, -16, false, 960)]
    [InlineData(1000, 0, -31, true, 3840)]
    public void AClickSurvivesASlip(float length, float right, float down, bool clicks, int screen = 1920)
    {
        Screen.Resize(screen, screen * 9 / 16);
        var list = Box<ScrollView>("List", 100, 100, 300, 200);
        // A length of 200 just fills the list and leaves nothing to scroll; 1000 leaves 800.
        list.Content = new Node("Content", list.Node) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1), SizeDelta = new(0, length) };
        Box<Button>("Button", 0, 0, 300, 200, list.Content).Clicked = () => told.Add("clicked");
        Loop.Tick(0.1);

        var (x, y) = (200 * Screen.Scale, 200 * Screen.Scale);
        Press(x, y);
        // The slip is not scaled. Upwards, the one way a list at its top can go, 16 turns the
        // click into a scroll at widths 1920 and 960, while 31 is still forgiven at 3840. Where
        // the list cannot follow, 39 is forgiven; 40 is too far even without anything to scroll.
        Pointer.Move(x + right, y + down);
        Pointer.Up();

        Assert.Equal(clicks, told.Count > 0);
    }

    /// <param name="reports">How often the mouse tells in each frame where it is.</param>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(2, 16)]
    [InlineData(9, 16)]
    public void AThrownListGoesOnAtTheSpeedOfTheHand(int frames, int reports)
    {
        // The hand covers 100 units in each frame of 1/60 s, which is 6000 a second.
        const float Start = 1500, Way = 100, Frame = 1 / 60f;
        var list = Box<ScrollView>("Row", 1400, 100, 300, 200);
        (list.Horizontal, list.Vertical) = (true, false);
        list.Content = new Node("Content", list.Node) { SizeDelta = new(3000, 200) };
        list.NormalizedPosition = default;
        Loop.Tick(Frame);

        Press(Start, 200);
        for (var i = 1; i <= frames * reports; i++)
        {
            Pointer.Move(Start - Way * i / reports, 200);
            // No tick follows the last report, so the release falls into the same frame as the
            // final moves.
            if (i % reports == 0 && i < frames * reports)
                Loop.Tick(Frame);
        }
        // The glide is measured from here. It should come to 6000 * 0.12 = 720 of the 2700 units
        // to scroll; with at most 900 dragged before, the end of the row cannot cut it short.
        var dropped = list.NormalizedPosition.X;
        Pointer.Up();
        Settle();

        // How far its drag had come within the first frame, nobody knows.
        Assert.InRange((list.NormalizedPosition.X - dropped) * 2700 / (Way / Frame * 0.12f), 0.85f, 1.01f);
    }

    [Fact]
    public void AListThatGetsShorterWhileItGlidesComesToRest()
    {
        var list = Box<ScrollView>("List", 100, 100, 300, 200);
        list.Content = new Node("Content", list.Node) { AnchorMin = new(0, 1), AnchorMax = new(1, 1), Pivot = new(0.5f, 1), SizeDelta = new(0, 1000) };
        Loop.Tick(0.1);
        Pointer.Move(150, 200);
        Pointer.Wheel(-10);

        // Shortened in mid-glide: only 300 - 200 = 100 units are left to scroll.
        list.Content.SizeDelta = new(0, 300);
        Settle();
        Assert.Equal(double.PositiveInfinity, Loop.SecondsUntilNextWork);
        list.Content.SizeDelta = new(0, 1000);
        Settle();
        // The list stays at the 100 where it was stopped; the rest of the glide must not go on
        // when there is room again.
        Assert.Equal(100, list.Content.Position.Y, 0.01f);
    }

    [Fact]
    public void ARowFollowsBothWaysOfTheWheel()
    {
        var row = Box<ScrollView>("Row", 100, 100, 300, 200);
        (row.Horizontal, row.Vertical) = (true, false);
        row.Content = new Node("Content", row.Node) { SizeDelta = new(1000, 200) };
        row.NormalizedPosition = default;
        Loop.Tick(0.1);
        Pointer.Move(150, 200);

        Pointer.Wheel(0, sideways: 2);
        Settle();
        // One step of the wheel is 60 units, and 1000 - 300 = 700 can be scrolled: two steps
        // sideways give 120, and one step of the ordinary wheel then takes 60 back.
        Assert.Equal(120 / 700f, row.NormalizedPosition.X, 0.001f);
        Pointer.Wheel(1);
        Settle();
        Assert.Equal(60 / 700f, row.NormalizedPosition.X, 0.001f);
    }

    [Fact]
    public void ABarIsSeenOnlyWhileItsListScrolls()
    {
        var (list, bar) = LongListWithBar();
        Assert.True(bar.Handle!.Active);

        list.Enabled = false;
        Loop.Tick(0.1);
        Assert.False(bar.Handle.Active);
    }

    [Fact]
    public void ABarFollowsTheHandThatMovesIt()
    {
        var (_, bar) = LongListWithBar();

        Press(405, 110);
        Settle();
        // The bar ends at y = 300, so the hand goes 100 past it and the handle has to stop at the
        // bottom, where its lower anchor is 0.
        Pointer.Move(405, 400);
        Loop.Tick(0.1);

        Assert.Equal(0, bar.Handle!.AnchorMin.Y, 0.001f);
    }

    [Fact]
    public void ASliderTellsOnlyWhatThePlayerOrTheGameSets()
    {
        var slider = Box<Slider>("Slider", 100, 100, 200, 20);
        slider.Changed = value => told.Add($"{value:0.00}");

        slider.SetSilently(0.8f);
        slider.Value = 0.8f;
        // Of the three settings this one alone is told: the first is silent, the second changes
        // nothing, and 3 is cut to 1.
        slider.Value = 3;
        Press(150, 110);
        // Far below the slider, but a held slider follows x alone: (250 - 100) / 200 = 0.75.
        Pointer.Move(250, 400);
        Pointer.Up();

        Assert.Equal(["1.00", "0.25", "0.75"], told);
    }

    [Fact]
    public void AFieldTakesWhatIsTyped()
    {
        var field = Box<InputField>("Field", 100, 100, 300, 50);
        field.Text = new Node("Text", field.Node) { SizeDelta = new(280, 50) }.Add<Text>();
        field.Limit = 6;
        field.Submitted = told.Add;
        Click(110, 120);

        Keys.Compose("ni");
        Assert.Equal(("", "ni"), (field.Content, field.Text.Content));
        Keys.Type("你们好");
        Keys.Press(Key.Left);
        Keys.Press(Key.Backspace);
        Keys.Type("<b>\n在这里");
        // Left and Backspace removed 们 from the middle. The line break is dropped, and with 你 and
        // 好 already there the limit of 6 leaves room for four characters, so 这里 is lost.
        Assert.Equal("你<b>在好", field.Content);

        Keys.Press(Key.A, control: true);
        Keys.Press(Key.X, control: true);
        Keys.Type("去");
        // Pasting the five or six characters behind 去 would make seven, so the limit drops 好.
        Keys.Press(Key.V, control: true);

        // A picture on the clipboard, and an input method that only wakes up.
        Clipboard.Text = "";
        Keys.Press(Key.A, control: true);
        Keys.Press(Key.V, control: true);
        Keys.Compose("");
        Keys.Press(Key.Enter);
        Assert.Equal(["去你<b>在"], told);
        Assert.Null(InputField.Focused);
    }

    [Fact]
    public void TypingGoesOnUntilSomethingElseIsPressedOrItsWindowCloses()
    {
        var window = Box<CanvasGroup>("Window", 100, 100, 600, 400).Node;
        // Positions count from the window's corner at (100, 100), so the field starts at (200,
        // 200) and the close button at (600, 400) on the page.
        var field = Box<InputField>("Field", 100, 100, 300, 50, window);
        field.Text = new Node("Text", field.Node) { SizeDelta = new(280, 50) }.Add<Text>();
        var close = Box<Button>("Close", 500, 300, 80, 50, window);
        Click(250, 220);

        // On the window, beside it, and a key that has nothing to close.
        Click(250, 350);
        Click(900, 900);
        Keys.Press(Key.Escape);
        Keys.Type("阿明");
        Assert.Equal("阿明", field.Content);

        Click(620, 420);
        Keys.Type("？");
        Assert.Equal(("阿明", false), (field.Content, TextInput.IsActive));

        close.Clicked = () => window.Active = false;
        // From now on Escape has something to press, even while the field takes the typing.
        close.Node.Add<EscapeButton>();
        Click(250, 220);
        Assert.True(TextInput.IsActive);
        Keys.Press(Key.Escape);
        Assert.Equal((false, null, false), (window.Active, InputField.Focused, TextInput.IsActive));
    }

    /// <summary>The order of tests is not always the same.</summary>
    [Fact]
    public void AResetPutsThePointerBack()
    {
        Box<Button>("Before", 100, 100, 200, 60);
        Click(150, 130, now);
        Pointer.Down(now + 1);
        Loop.Reset();

        var fresh = new Node("Fresh");
        fresh.Add<Canvas>();
        var button = Box<Button>("After", 100, 100, 200, 60, fresh);
        Loop.Tick(0.01);
        Assert.Equal((null, false), (Pointer.Over, Pointer.IsDown));
        button.Clicked = () => told.Add("clicked");
        // Soon after the first click, at the same place and on another thing, this would be
        // ignored as half of a double click if the reset had not forgotten the first.
        Click(150, 130, now + 0.2);
        Assert.Equal(["clicked"], told);
    }

    private static void Press(float x, float y)
    {
        Pointer.Move(x, y);
        Pointer.Down();
    }

    private static void Click(float x, float y, double at)
    {
        Pointer.Move(x, y);
        Pointer.Down(at);
        Pointer.Up(at);
    }

    private static void Click(float x, float y)
    {
        Press(x, y);
        Pointer.Up();
    }

    private static void Settle()
    {
        // Two seconds in steps of 1/60 s, since a glide needs many frames to run out.
        for (var i = 0; i < 120; i++)
            Loop.Tick(1 / 60.0);
    }

    private (ScrollView List, Scrollbar Bar) LongListWithBar()
    {
        var bar = Box<Scrollbar>("Bar", 400, 100, 10, 200);
        bar.Handle = new Node("Handle", bar.Node);
        var list = Box<ScrollView>("List", 100, 100, 300, 200);
        list.Content = new Node("Content", list.Node) { SizeDelta = new(0, 1000) };
        list.VerticalScrollbar = bar;
        Loop.Tick(0.1);
        return (list, bar);
    }

    /// <summary>A plain rectangle with the component, placed from the top left.</summary>
    private T Box<T>(string name, float x, float y, float width, float height, Node? parent = null) where T : Component, new()
    {
        // Anchored to the top left, where positions grow upwards, so y is negated to let callers
        // count downwards as the pointer does.
        var node = new Node(name, parent ?? page) { AnchorMin = new(0, 1), AnchorMax = new(0, 1), Pivot = new(0, 1), Position = new(x, -y), SizeDelta = new(width, height) };
        node.Add<Image>();
        return node.Add<T>();
    }

    private sealed class Carried : Component, IBeginDrag, IDrag, IEndDrag, IDrop
    {
        public List<string> Told = [];

        public void OnBeginDrag(PointerEvent data)
        {
            // The drag goes on although the image no longer catches the pointer: the card still
            // hears of its moves and its end.
            Node.Get<Image>()!.CatchesPointer = false;
            Told.Add($"{Node} begins");
        }

        public void OnDrag(PointerEvent data) => Told.Add($"{Node} moves");

        /// <summary>
        /// Called on the receiver, so Node is the zone and Dragged the card.
        /// </summary>
        public void OnDrop(PointerEvent data) => Told.Add($"{Node} takes {data.Dragged}");

        public void OnEndDrag(PointerEvent data) => Told.Add($"{Node} ends");
    }
}
