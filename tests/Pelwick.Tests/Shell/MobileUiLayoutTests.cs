/*
 * Checks how ReleaseViewport lays pages out on a phone's screen of 2400 × 1080 whose safe area
 * begins 100 pixels from the left. Some tests open real scenes through the Stage and compare the
 * rectangles of nodes on the screen; another builds a small page by hand. The platform flag, the
 * safe area and the layout preference are static, so the constructor sets the first two and
 * Dispose clears the flag and the preference.
 */
using SkiaSharp;

namespace Pelwick.Tests;

/// <summary>A window that claims to be a phone's, with a camera in its left edge.</summary>
public sealed class MobileUiLayoutTests : IDisposable
{
    private readonly ProfileFolder folder = new();
    private readonly Stage stage = new(2400, 1080);

    public MobileUiLayoutTests()
    {
        ReleaseViewport.MobilePlatform = true;
        // The values are left, top, width and height: the area runs from 100 to 2400.
        Screen.SafeArea = new(100, 0, 2300, 1080);
        stage.PlayAWhile();
    }

    public void Dispose()
    {
        ReleaseViewport.MobilePlatform = false;
        Loop.Reset();
        Preferences.Delete(ReleaseViewport.CompatibleLayoutKey);
        folder.Dispose();
    }

    /// <summary>
    /// Takes the places of all visible parts in the compatible layout, switches to the wide one and
    /// back, and compares the first with the last.
    /// </summary>
    [Theory]
    [InlineData("SaveSlots")]
    [InlineData("Prologue")]
    [InlineData("Inventory")]
    [InlineData("FriendRoom")]
    [InlineData("GeneralSelect")]
    [InlineData("Battle1v1")]
    public void TheUsualPageComesBackAsItWas(string scene)
    {
        // The story's generals never stand quite still.
        const float Sway = 12;
        if (scene == "GeneralSelect")
            GameSession.SelectJunZheng();
        if (scene == "Prologue")
            ProfileService.CreateSlot(1, null);
        Preferences.SetInt(ReleaseViewport.CompatibleLayoutKey, 1);
        stage.Open(scene).Wait(4);
        var usual = Places();

        Preferences.SetInt(ReleaseViewport.CompatibleLayoutKey, 0);
        stage.Step(2);
        var wide = Places();
        Preferences.SetInt(ReleaseViewport.CompatibleLayoutKey, 1);
        stage.Step(2);
        var again = Places();

        // Something must move by more than 100, or the comparison below would pass without any
        // change of layout. Nodes missing from the later picture are passed over in both checks.
        Assert.Contains(usual, node => wide.TryGetValue(node.Key, out var place) && Distance(node.Value, place) > 100);
        Assert.Empty(usual.Where(node => again.TryGetValue(node.Key, out var place) && Distance(node.Value, place) > Sway)
            .Select(node => $"{Stage.PathOf(node.Key)}: {node.Value} became {again[node.Key]}"));
    }

    /// <summary>
    /// The seat counts from 1. The expected numbers are the centre and the size on the screen.
    /// </summary>
    [Theory]
    [InlineData(6, 5, 342, 680, 544, 282)]
    [InlineData(2, 1, 886, 510, 600, 320)]
    public void SeatsOfARoomShareTheWidth(int players, int seat, float x, float y, float width, float height)
    {
        stage.Open("FriendRoom").Click($"{players}人").Step(2);

        var place = Scenes.All<RoomSeatView>(includeInactive: false).ElementAt(seat - 1).Node.ScreenRect;

        Assert.Equal((x, y, width, height), (place.MidX, place.MidY, place.Width, place.Height));
    }

    /// <summary>
    /// At 950, four cells of 200 with three gaps of 20 need 860 and a fifth would need 1080, so
    /// four share the rest: (950 - 60) / 4 = 222.5. At 150 not even one cell fits, so a single
    /// column shrinks to the width. The height stays 300.
    /// </summary>
    [Theory]
    [InlineData(950, 4, 222.5)]
    [InlineData(150, 1, 150)]
    public void AListGetsTheColumnsThatFit(float width, int columns, float cell)
    {
        var page = new Node("Page");
        page.Add<Canvas>();
        var viewport = page.Add<ReleaseViewport>();
        viewport.authoredContent = new("Content", page);
        var list = new Node("List", new Node("Scroll", viewport.authoredContent)) { SizeDelta = new(width, 400) };
        list.Parent!.Add<ScrollView>().Content = list;
        var grid = list.Add<Grid>();
        (grid.CellSize, grid.Spacing) = (new(200, 300), new(20, 20));

        viewport.Initialize();

        Assert.Equal((columns, new Vector2(cell, 300)), (grid.Columns, grid.CellSize));
    }

    /// <summary>
    /// With five native skills the rows above the first position are 2, 1, 0, -1 and -2. With two
    /// they are 0 and -1, and the extra one takes row 1, just over them.
    /// </summary>
    [Theory]
    [InlineData(2, 1, 0)]
    [InlineData(5, 0, 2)]
    public void TheLastSkillsHaveFixedPlaces(int native, int extra, int first)
    {
        stage.Open("Battle1v1").Wait(1);
        var table = UI_MainPanel.Instance!;
        var buttons = table.authoredSkills;
        for (var i = 0; i < buttons.Length; i++)
            buttons[i].Node.Active = i < native + extra;

        table.Node.Above<ReleaseViewport>()!.LayoutMobileSkills(table, [.. buttons[..native]], [.. buttons[native..(native + extra)]]);

        var step = table.MobileSkillSize.Y + table.MobileSkillSpacing;
        for (var i = 0; i < native + extra; i++)
        {
            var above = i < native ? first - i : first + 1;
            // The first position is measured from the bottom, MidY from the top.
            Assert.Equal(1080 - table.MobileSkillFirstPosition.Y - step * above, buttons[i].Node.ScreenRect.MidY, 0.1f);
        }
    }

    /// <summary>
    /// A node with several components turns up once for each, and ToDictionary throws on a repeated
    /// key, hence Distinct.
    /// </summary>
    private static Dictionary<Node, SKRect> Places()
        => Scenes.Active.Roots.SelectMany(root => root.All<Component>(includeInactive: false)).Select(part => part.Node).Distinct()
            .ToDictionary(node => node, node => node.ScreenRect);

    /// <summary>
    /// Measures both corners and takes the larger shift, so a part that only grows counts as moved
    /// too.
    /// </summary>
    private static float Distance(SKRect one, SKRect other)
        => Math.Max(Math.Abs(one.Left - other.Left) + Math.Abs(one.Top - other.Top), Math.Abs(one.Right - other.Right) + Math.Abs(one.Bottom - other.Bottom));
}
