namespace Pelwick.Gameplay;

/// <summary>The colours of the pages, and the small pieces that pages add in code.</summary>
public static class GameUiTheme
{
    public static readonly Color Orange = new(1, 0.43f, 0.04f);
    public static readonly Color Cyan = new(0.035f, 0.77f, 0.88f);
    public static readonly Color InkText = new(0.018f, 0.035f, 0.065f);
    public static readonly Color SelectedSurface = new(0.075f, 0.20f, 0.26f, 0.98f);

    /// <summary>What stood out in gold once is cyan now; the name has stayed.</summary>
    public static readonly Color Gold = Cyan;
    public static readonly Color SoftGold = new(1, 0.93f, 0.80f);
    public static readonly Color WarmWhite = new(0.97f, 0.94f, 0.85f);
    public static readonly Color SecondaryText = new(0.72f, 0.80f, 0.82f);

    /// <summary>A price that is too high, or something that throws things away.</summary>
    public static readonly Color Warning = new(1, 0.604f, 0.494f);
    public static readonly Color WarningOnPaper = new(0.70f, 0.149f, 0.118f);
    public static readonly Color Glass = new(0.018f, 0.035f, 0.065f, 0.96f);

    private static readonly ColorBlock ClickableColors = new(
        Color.White, new(1, 0.94f, 0.78f), new(0.80f, 0.77f, 0.68f), new(0.45f, 0.45f, 0.45f, 0.65f));

    /// <summary>Red when the player has too little, also on a button that is off.</summary>
    public static string Price(string words, bool isPayable) => isPayable ? words : $"<color={Hex(Warning)}>{words}</color>";

    /// <summary>The colour as a tag in a text names it.</summary>
    public static string Hex(Color color)
    {
        return $"#{Channel(color.R):X2}{Channel(color.G):X2}{Channel(color.B):X2}";

        static int Channel(float share) => (int)MathF.Round(share * 255);
    }

    public static Node Rect(Node parent, string name, Vector2 min, Vector2 max, Vector2 offsetMin, Vector2 offsetMax, Color color)
    {
        var panel = RuntimeUiFactory.PanelRect(parent, name, min, max, offsetMin, offsetMax, color);
        panel.Get<Image>()!.CatchesPointer = false;
        return panel;
    }

    public static Image Art(Node parent, string name, string resourcePath, Vector2 min, Vector2 max, Vector2 offsetMin, Vector2 offsetMax,
        Color color, bool preserveAspect)
    {
        var image = Rect(parent, name, min, max, offsetMin, offsetMax, color).Get<Image>()!;
        image.Picture = GameplayAssets.Load<Picture>(resourcePath);
        image.PreserveAspect = preserveAspect;
        if (image.Picture is null)
        {
            image.Color = Color.Clear;
            Log.Warning($"[UI] Missing art: {resourcePath}");
        }
        return image;
    }

    /// <param name="crop">The part that is shown, from 0 to 1 and from the lower left.</param>
    public static RawImage CroppedArt(Node parent, string name, Picture? sprite, Rect crop, Vector2 min, Vector2 max, Vector2 offsetMin, Vector2 offsetMax)
    {
        var image = RuntimeUiFactory.Stretched(parent, name, min, max, offsetMin, offsetMax).Add<RawImage>();
        image.CatchesPointer = false;
        image.Picture = sprite;
        image.Cutout = crop;
        image.Color = sprite is null ? Color.Clear : Color.White;
        return image;
    }

    public static Text Text(Node parent, string name, string value, float size, Color color, Align align,
        Vector2 min, Vector2 max, Vector2 offsetMin, Vector2 offsetMax, bool bold = false)
        => RuntimeUiFactory.Label(parent, name, value, size, color, align, min, max, offsetMin, offsetMax, bold);

    /// <summary>A line round the inside of a panel.</summary>
    public static void Border(Node host, Color color, float thickness)
    {
        Rect(host, "BorderTop", new(0, 1), new(1, 1), new(0, -thickness), Vector2.Zero, color);
        Rect(host, "BorderBottom", new(0, 0), new(1, 0), Vector2.Zero, new(0, thickness), color);
        Rect(host, "BorderLeft", new(0, 0), new(0, 1), Vector2.Zero, new(thickness, 0), color);
        Rect(host, "BorderRight", new(1, 0), new(1, 1), new(-thickness, 0), Vector2.Zero, color);
    }

    /// <summary>Makes a piece that can be seen answer clicks.</summary>
    public static Button Clickable(Node host, Action? action)
    {
        host.Get<Graphic>()!.CatchesPointer = true;
        return RuntimeUiFactory.MakeClickable(host, action, ClickableColors);
    }

    /// <summary>Lets a bar cover that share of its parent, from 0 to 1.</summary>
    public static void SetBarProgress(Image? fill, float value)
    {
        if (fill.Exists())
            fill.Node.AnchorMax = fill.Node.AnchorMax with { X = Math.Clamp(value, 0, 1) };
    }
}
