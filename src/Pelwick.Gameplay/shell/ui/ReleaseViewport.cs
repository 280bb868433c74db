namespace Pelwick.Gameplay;

/// <summary>Fits a page, which is drawn for 1920 × 1080, to the window. It sits on the page's canvas.</summary>
public class ReleaseViewport : Component
{
    /// <summary>Set when the player wants the usual page on a phone too.</summary>
    public const string CompatibleLayoutKey = "MobileCompatibleLayout";

    /// <summary>A phone at least this wide for its height gets the wide layout.</summary>
    private const float WideScreen = 1.77f;

    public static readonly Vector2 DesignSize = Screen.DesignSize;

    /// <summary>The page itself; everything that it shows lies inside.</summary>
    public Node? authoredContent;

    private readonly MobileUiLayout mobileLayout = new();
    private (int, int, Rect, int) fitted;
    private int laidOutObjects;

    public static bool MobilePlatform { get; set; }

    [field: NonSerialized]
    public Node? Content { get; internal set; }

    /// <summary>The page fills the whole screen in the wide layout.</summary>
    public bool IsResponsive { get; private set; }

    /// <summary>How far the safe area keeps from the left, bottom, right and top edge, in units of the page.</summary>
    public Vector4 SafeInsets { get; private set; }

    public bool UsesAuthoredContent => authoredContent.Exists();

    private static int Preference => Preferences.GetInt(CompatibleLayoutKey);

    public void Initialize()
    {
        if (Content.Exists())
            return;
        Content = authoredContent.OrNone()
            ?? throw new InvalidOperationException($"ReleaseViewport requires its editor-authored content root: {Node.Name}");
        Content.AnchorMin = Content.AnchorMax = Content.Pivot = new(0.5f, 0.5f);
        Refresh();
    }

    public void Refresh()
    {
        var safe = Screen.SafeArea;
        fitted = (Screen.Width, Screen.Height, safe, Preference);
        var whole = new Rect(0, 0, Screen.Width, Screen.Height);
        ApplyLayout(safe.Width > 0 && safe.Height > 0 ? safe : whole, whole, MobilePlatform);
    }

    /// <summary>The largest rectangle of a page's shape in the middle of another.</summary>
    public static Rect FitToSafeArea(Rect safe)
    {
        var size = DesignSize * Math.Min(safe.Width / DesignSize.X, safe.Height / DesignSize.Y);
        var corner = safe.Center - size / 2;
        return new(corner.X, corner.Y, size.X, size.Y);
    }

    /// <summary>A layer of the page, but as wide as the window: the seats of a full table stand at its sides.</summary>
    public static Rect OutToTheSides(Node layer)
    {
        var (page, safe) = (layer.Rect, Screen.SafeArea);
        var (left, right) = (layer.ToLocal(safe.Min).X, layer.ToLocal(safe.Max).X);
        return page with { X = left, Width = right - left };
    }

    internal void LayoutMobileSkills(UI_MainPanel panel, List<Button> native, List<Button> extra) => mobileLayout.Skills(panel, native, extra);

    protected override void LateFrame()
    {
        if (!Content.Exists())
            Initialize();
        else if (fitted != (Screen.Width, Screen.Height, Screen.SafeArea, Preference))
            Refresh();
        else if (IsResponsive && Count(Node) != laidOutObjects)
            Arrange();
    }

    private void ApplyLayout(Rect safe, Rect screen, bool mobile)
    {
        IsResponsive = mobile && Preference == 0 && screen.Height > 0 && screen.Width / screen.Height >= WideScreen;
        var area = IsResponsive ? screen : safe;
        var scale = Math.Max(0.01f, FitToSafeArea(area).Width / DesignSize.X);

        Node.Get<Canvas>()!.ScaleFactor = scale;
        Content!.SizeDelta = IsResponsive ? screen.Size / scale : DesignSize;
        Content.Position = (area.Center - screen.Center) / scale;
        SafeInsets = new Vector4(safe.X, safe.Y, screen.Width - safe.Right, screen.Height - safe.Top) / scale;
        Arrange();
    }

    private void Arrange()
    {
        mobileLayout.ApplyAuthored(Content, IsResponsive);
        laidOutObjects = IsResponsive ? Count(Node) : 0;
    }

    private static int Count(Node node)
    {
        var count = 1;
        foreach (var child in node.Children)
            count += Count(child);
        return count;
    }
}
