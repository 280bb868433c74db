/*
 * Builds interface parts in code as nodes under a parent the caller gives: panels, labels,
 * buttons, scrolling lists, page headers and backgrounds. Stretched places a bare node by anchors
 * and offsets, PanelRect adds an Image to it, FixedPanel turns that into a box of fixed size, and
 * the larger parts are put together from these. CreateCanvas should come first for a page built in
 * code, since it sets the shared Font that Label reads. A button without its picture falls back to
 * plain colour, and a background without its medallion leaves it out.
 */
namespace Pelwick.Gameplay;

/// <summary>The pieces from which panels and pages are put together that no file lays out.</summary>
public static class RuntimeUiFactory
{
    public static readonly Color Ink = new(0.018f, 0.035f, 0.065f);
    public static readonly Color Panel = new(0.035f, 0.065f, 0.10f, 0.98f);
    public static readonly Color Paper = new(0.95f, 0.91f, 0.82f);
    public static readonly Color MutedPaper = new(0.72f, 0.80f, 0.82f);
    public static readonly Color Cinnabar = new(0.65f, 0.13f, 0.09f);
    public static readonly Color Ally = new(0.20f, 0.48f, 0.30f);
    public static readonly Color Enemy = new(0.61f, 0.20f, 0.16f);

    private static readonly ColorBlock ButtonColors = new(
        Color.White, new(1, 0.92f, 0.78f), new(0.82f, 0.82f, 0.82f), new(0.45f, 0.45f, 0.45f, 0.65f));

    /// <summary>The families that every label of the kit names; without any, texts take the usual font.</summary>
    public static string? Font { get; private set; }

    /// <summary>
    /// Asked of the asset loader at each read and not kept here; the result may be null, so callers
    /// need a look without the picture.
    /// </summary>
    public static Picture? PanelTitle => GameplayAssets.Load<Picture>("UI/PanelTitle");

    public static Picture? PanelBar => GameplayAssets.Load<Picture>("UI/PanelBar");

    public static Picture? BronzeMedallion => GameplayAssets.Load<Picture>("UI/BronzeMedallion");

    /// <summary>The page on a canvas, into which dialogs and dragged things go.</summary>
    public static Node? ContentRoot(Canvas? canvas)
    {
        if (!canvas.Exists())
            return null;
        // A missing canvas quietly gives null above, but a canvas without a viewport is a mistake
        // in the layout and throws.
        var viewport = canvas.Node.Above<ReleaseViewport>()
            ?? throw new InvalidOperationException($"Canvas requires an editor-authored viewport: {canvas.Node.Name}");
        viewport.Initialize();
        return viewport.Content;
    }

    public static Node PanelRect(Node parent, string name, Vector2 anchorMin, Vector2 anchorMax, Vector2 offsetMin, Vector2 offsetMax, Color color)
    {
        var panel = Stretched(parent, name, anchorMin, anchorMax, offsetMin, offsetMax);
        panel.Add<Image>().Color = color;
        return panel;
    }

    public static Node FixedPanel(Node parent, string name, Vector2 anchor, Vector2 position, Vector2 size, Color color)
    {
        // Both anchors are the same point, so the parent's size adds nothing and SizeDelta alone
        // decides the size. Position and size come after PanelRect, whose zero offsets would
        // otherwise overwrite them.
        var panel = PanelRect(parent, name, anchor, anchor, Vector2.Zero, Vector2.Zero, color);
        panel.Position = position;
        panel.SizeDelta = size;
        return panel;
    }

    public static Text Label(Node parent, string name, string value, float fontSize, Color color, Align alignment,
        Vector2 anchorMin, Vector2 anchorMax, Vector2 offsetMin, Vector2 offsetMax, bool bold = false)
    {
        var label = Stretched(parent, name, anchorMin, anchorMax, offsetMin, offsetMax).Add<Text>();
        // Read once, when the label is made: a label made before CreateCanvas has set Font does
        // not pick it up later.
        label.Font = Font;
        label.Content = value;
        label.Size = fontSize;
        label.Color = color;
        label.Align = alignment;
        label.Bold = bold;
        label.Overflow = Overflow.Ellipsis;
        return label;
    }

    /// <summary>A button in the kit's look; only without its picture does it show the colour.</summary>
    public static Button Button(Node parent, string name, string label, Vector2 anchor, Vector2 position, Vector2 size,
        Action? action, Color? color = null, float fontSize = 26)
    {
        var panel = FixedPanel(parent, name, anchor, position, size, color ?? Cinnabar);
        if (GameplayAssets.Load<Picture>("UI/ButtonGold") is { } look)
        {
            var image = panel.Get<Image>()!;
            image.Picture = look;
            // White leaves the picture its own colours; the panel's colour would tint it.
            image.Color = Color.White;
        }
        // The caption keeps 12 units free at the sides and 5 above and below, so a button of 112
        // by 54 leaves it 88 by 44.
        Label(panel, "Label", label, fontSize, Color.White, Align.Center, Vector2.Zero, Vector2.One, new(12, 5), new(-12, -5), bold: true);
        return MakeClickable(panel, action, ButtonColors);
    }

    /// <summary>A list that scrolls up and down; its content begins empty at the top and is sized by the caller.</summary>
    public static ScrollView VerticalScrollArea(Node parent, string name, Vector2 min, Vector2 max, out Node content)
    {
        const float BarWidth = 26;
        var area = PanelRect(parent, name, min, max, Vector2.Zero, Vector2.Zero, Color.Clear);
        // The viewport ends 26 units before the right edge. The scrollbar lies from 20 to 4 units
        // before that edge, which leaves a gap of 6 beside the content; change BarWidth together
        // with the track's offsets.
        var viewport = PanelRect(area, "Viewport", Vector2.Zero, Vector2.One, Vector2.Zero, new(-BarWidth, 0), Color.Clear);
        viewport.Add<Mask>();
        // Anchored along the top edge only: as wide as the viewport, but with no height until the
        // caller sets one. The pivot at the top then lets it grow downwards, so the first row
        // stays in place.
        content = PanelRect(viewport, "Content", new(0, 1), Vector2.One, Vector2.Zero, Vector2.Zero, Color.Clear);
        content.Pivot = new(0.5f, 1);

        var scroll = area.Add<ScrollView>();
        scroll.Sensitivity = 36;
        scroll.Viewport = viewport;
        scroll.Content = content;
        AddVerticalScrollbar(scroll);
        return scroll;
    }

    /// <summary>
    /// Does nothing without a list or when the list already has a bar, so it may be called again,
    /// also on what VerticalScrollArea returns.
    /// </summary>
    public static void AddVerticalScrollbar(ScrollView? scroll)
    {
        if (!scroll.Exists() || scroll.VerticalScrollbar.Exists())
            return;
        var track = PanelRect(scroll.Node, "VerticalScrollbar", new(1, 0), Vector2.One, new(-20, 6), new(-4, -6), new(0.06f, 0.08f, 0.075f, 0.9f));
        var handle = PanelRect(track, "Handle", Vector2.Zero, Vector2.One, new(2, 2), new(-2, -2), new(0.72f, 0.58f, 0.34f));
        var bar = track.Add<Scrollbar>();
        bar.Handle = handle;
        bar.Target = handle.Get<Image>();
        scroll.VerticalScrollbar = bar;
    }

    public static void AddPageHeader(Node root, string title, string subtitle, bool showBack)
    {
        var header = PanelRect(root, "Header", new(0, 1), Vector2.One, new(0, -118), Vector2.Zero, new(0.06f, 0.07f, 0.07f, 0.96f));
        // The left margin of 160 leaves room for the Back button and stays the same without it, so
        // titles do not jump between pages. The boxes of title and subtitle overlap on a wide
        // header (at 1920 from 760 to 1500); their opposite alignment keeps short texts apart.
        Label(header, "Title", title, 42, Paper, Align.Left, Vector2.Zero, Vector2.One, new(160, 34), new(-420, -18), bold: true);
        Label(header, "Subtitle", subtitle, 20, MutedPaper, Align.Right, Vector2.Zero, Vector2.One, new(760, 24), new(-90, -24));
        if (showBack)
            Button(header, "Back", "返回", new(0, 0.5f), new(74, 0), new(112, 54), () => GameSession.Load("MainMenu"), new(0.26f, 0.28f, 0.27f), 23);
    }

    public static void AddPageBackground(Node root)
    {
        PanelRect(root, "Background", Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero, Ink);
        var field = PanelRect(root, "PlayField", new(0.018f, 0.035f), new(0.982f, 0.94f), Vector2.Zero, Vector2.Zero, new(0.115f, 0.127f, 0.124f));
        var band = PanelRect(field, "LeftAccentBand", Vector2.Zero, new(0, 1), new(18, 24), new(30, -24), new(0.068f, 0.082f, 0.082f, 0.76f));
        // Decoration must not take the pointer from what lies on the page; the medallion below
        // gets the same setting.
        field.Get<Image>()!.CatchesPointer = band.Get<Image>()!.CatchesPointer = false;
        var edge = band.Add<Outline>();
        edge.Color = new(0.78f, 0.60f, 0.28f, 0.10f);
        edge.Distance = new(3, -3);
        // The medallion is the last piece, so the method can end here without its picture. Pieces
        // that do not depend on it belong above this line.
        if (BronzeMedallion is null)
            return;
        var medallion = PanelRect(field, "BackgroundMedallion", new(0.31f, 0.02f), new(0.69f, 0.96f), Vector2.Zero, Vector2.Zero, Color.White.Alpha(0.035f)).Get<Image>()!;
        medallion.Picture = BronzeMedallion;
        // The anchors make a box whose shape follows the page; this keeps the medallion from being
        // stretched with it.
        medallion.PreserveAspect = true;
        medallion.CatchesPointer = false;
    }

    /// <summary>A canvas with an empty page, for pages that are built in code.</summary>
    public static Canvas CreateCanvas(string name)
    {
        // The only place that sets Font; a later canvas leaves it as it is.
        Font ??= "SimHei";
        var canvas = new Node(name).Add<Canvas>();
        var viewport = canvas.Node.Add<ReleaseViewport>();
        viewport.Content = new Node("Content", canvas.Node);
        viewport.Refresh();
        return canvas;
    }

    /// <summary>Makes a panel answer clicks: first with the sound of a click, then with the action.</summary>
    internal static Button MakeClickable(Node panel, Action? action, ColorBlock colors)
    {
        var button = panel.Add<Button>();
        button.Colors = colors;
        // Assigned with = and only then extended with +=, since the other order would throw the
        // action away. A null action adds nothing, and the button still sounds. The audio manager
        // is looked up at the click, so it may appear after the button.
        button.Clicked = () => GameAudioManager.Instance?.PlayUiClick();
        button.Clicked += action;
        // Comes after the Button has been added, because the motion looks for it on the node when
        // it wakes.
        UiButtonMotion.Attach(button);
        return button;
    }

    /// <summary>
    /// Offsets count from the anchors, so an inset is positive in offsetMin and negative in
    /// offsetMax: (10, 6) and (-10, -6) on full anchors leave a margin of 10 at the sides and 6
    /// above and below.
    /// </summary>
    internal static Node Stretched(Node parent, string name, Vector2 anchorMin, Vector2 anchorMax, Vector2 offsetMin, Vector2 offsetMax)
        => new(name, parent) { AnchorMin = anchorMin, AnchorMax = anchorMax, OffsetMin = offsetMin, OffsetMax = offsetMax };

    // Nothing here calls what follows.
    public static InputField CreateInputField(Node parent, string name, Vector2 anchor, Vector2 position, Vector2 size, string placeholder)
    {
        var field = FixedPanel(parent, name, anchor, position, size, new(0.07f, 0.085f, 0.08f)).Add<InputField>();
        var area = Stretched(field.Node, "TextArea", Vector2.Zero, Vector2.One, new(10, 6), new(-10, -6));
        area.Add<Mask>();
        // Text and placeholder fill the same masked area at the same size, so typing begins where
        // the hint stood.
        field.Text = Label(area, "Text", "", 26, Color.White, Align.Left, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        field.Placeholder = Label(area, "Placeholder", placeholder, 26, Color.White.Alpha(0.4f), Align.Left, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        field.Placeholder.Italic = true;
        return field;
    }
}
