namespace Pelwick.Gameplay;

/// <summary>The kit's operations in one line each, for pages that are put together from hundreds of pieces.</summary>
internal static class PagePieces
{
    /// <summary>Lines and edges.</summary>
    public static readonly Color Bronze = new(0.78f, 0.57f, 0.3f, 0.78f);

    /// <summary>Without a colour it only holds other pieces.</summary>
    public static Node AddRect(this Node parent, string name, Place place = default, Color color = default)
        => GameUiTheme.Rect(parent, name, place.Min, place.Max, place.OffsetMin, place.OffsetMax, color);

    /// <summary>A ground in the game's shape, with a line along its edge.</summary>
    public static Node AddPanel(this Node parent, string name, Place place, Color ground, Color edge, float line = 2, float cut = 14)
    {
        var panel = RuntimeUiFactory.Stretched(parent, name, place.Min, place.Max, place.OffsetMin, place.OffsetMax);
        panel.Add(new Plate { Color = ground, LineColor = edge, Line = line, Cut = cut, Round = 5, CatchesPointer = false });
        return panel;
    }

    /// <summary>A panel whose pictures end at its edge.</summary>
    public static Node AddCard(this Node parent, string name, Place place, Color ground, Color edge, float line = 2, float cut = 14)
    {
        var card = parent.AddPanel(name, place, ground, edge, line, cut);
        card.Add(new Mask { Cut = cut, Round = 5 });
        return card;
    }

    /// <param name="stretched">The picture fills its place, whatever becomes of its proportions.</param>
    public static Image AddArt(this Node parent, string name, string address, Place place, Color? tint = null, bool stretched = false)
        => GameUiTheme.Art(parent, name, address, place.Min, place.Max, place.OffsetMin, place.OffsetMax, tint ?? Color.White, !stretched);

    /// <summary>A place for whichever picture is to be shown there.</summary>
    public static Image AddFrame(this Node parent, string name, Place place)
    {
        var image = parent.AddRect(name, place, Color.White).Get<Image>()!;
        image.PreserveAspect = true;
        return image;
    }

    public static Text AddText(this Node parent, string name, string text, float size, Place place,
        Color? color = null, Align align = Align.Left, bool bold = false)
        => GameUiTheme.Text(parent, name, text, size, color ?? GameUiTheme.WarmWhite, align, place.Min, place.Max, place.OffsetMin, place.OffsetMax, bold);

    /// <summary>Lets a text shrink down to this size until it fits on one line.</summary>
    public static Text OnOneLine(this Text text, float minSize)
    {
        (text.Wraps, text.AutoSize, text.MinSize) = (false, true, minSize);
        return text;
    }

    /// <summary>Pieces side by side, as wide as they want to be or, stretched, sharing the whole place.</summary>
    public static Node AddRow(this Node parent, string name, Place place, float spacing, bool stretched)
    {
        var row = parent.AddRect(name, place);
        row.Add(new Row
        {
            Spacing = spacing,
            Align = Align.Center,
            ControlsWidth = true,
            ControlsHeight = true,
            ExpandsWidth = stretched,
            ExpandsHeight = stretched,
        });
        return row;
    }

    /// <summary>What the rows of a list are copied from; not shown itself.</summary>
    public static T AddTemplate<T>(this Node parent, Func<Node, T> build) where T : Component
    {
        var template = build(parent);
        template.Node.MakeAnother = list => build(list!).Node;
        template.Node.Active = false;
        return template;
    }

    /// <summary>Lets the card show a thing or a general. What it has no place for is written all the same, but not shown.</summary>
    /// <param name="action">The button on the card, or the whole card.</param>
    public static CatalogProductView AddProduct(this Node card, Image art, Button action, Text title, Text? description = null, Text? status = null, Text? price = null)
    {
        var unseen = new Node("Unseen", card, active: false).Add<Text>();
        return card.Add(new CatalogProductView
        {
            art = art,
            title = title,
            description = description ?? unseen,
            state = status ?? unseen,
            Price = price,
            actionButton = action,
            actionCaption = action.Node == card ? unseen : action.Node.Find<Text>()!,
        });
    }

    /// <summary>A place in which the kit's button keeps its proportions.</summary>
    public static Button AddGoldButton(this Node parent, string name, Place place, string caption, float size, Place captionPlace, Action? action = null)
    {
        var look = parent.AddArt(name, "UI/ButtonGold", place);
        look.Type = ImageType.Simple;
        look.Node.AddText("Caption", caption, size, captionPlace, align: Align.Center, bold: true);
        return GameUiTheme.Clickable(look.Node, action);
    }

    /// <summary>One of several buttons whose pictures tell which is the chosen one.</summary>
    public static Button AddTab(this Node parent, string name, string caption, float size, Place place = default)
    {
        var tab = parent.AddRect(name, place, Color.White);
        tab.AddText("Caption", caption, size, Place.Whole, align: Align.Center, bold: true);
        return GameUiTheme.Clickable(tab, null).Bright();
    }

    /// <summary>Lets a button look as always when it is switched off.</summary>
    public static Button Bright(this Button button)
    {
        button.Colors = button.Colors with { Disabled = Color.White };
        return button;
    }

    /// <summary>A place for a general in front of his faction's colour.</summary>
    public static (Image Ground, Image Portrait) AddPortrait(this Node parent, string name, Place place)
    {
        var window = parent.AddRect($"{name}Clip", place, Color.White);
        return (window.Get<Image>()!, window.AddFrame(name, Place.Whole));
    }

    /// <summary>The way back, the page's name and a line beside it. Returns the button.</summary>
    public static Button AddHeader(this Node root, string title, float lineEnd, string back = "‹  返回", float backWidth = 158)
    {
        var left = 107 + backWidth;
        root.AddText("PageTitle", title, 52, new(0, 1, 0, 1, left, -110, left + 270, -30), bold: true);
        var lineStart = left + (title.Length > 4 ? 285 : 230);
        root.AddRect("TitleRule", new(0, 1, 0, 1, lineStart, -74, lineEnd, -72), Bronze);
        return root.AddGoldButton("BackToLobby", new(0, 1, 0, 1, 65, -103, 65 + backWidth, -41), back, 26, Place.Whole);
    }

    /// <summary>
    /// Lets the pieces do what they do on the page that is laid out in a file: its class fills in the texts and connects
    /// the buttons. It stands beside them, since buttons below such a page have another motion.
    /// </summary>
    public static void BindAs(this Node root, AuthoredScenePage page)
    {
        new Node("Binding", root).Add(page);
        page.InitializeView();
    }
}
