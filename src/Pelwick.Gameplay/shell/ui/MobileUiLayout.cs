namespace Pelwick.Gameplay;

/// <summary>
/// Lays pages out anew where a phone's screen is wider than they are drawn for. It moves the things that it knows by
/// name, and puts everything back when the usual page returns.
/// </summary>
internal sealed partial class MobileUiLayout
{
    private const float WidestCell = 1.22f;
    private const float SmallestText = 0.8f;

    private static readonly Vector2 TopLeft = new(0, 1);
    private static readonly Vector2 TopRight = new(1, 1);
    private static readonly Vector2 BottomLeft = new(0, 0);
    private static readonly Vector2 BottomRight = new(1, 0);
    private static readonly Vector2 Left = new(0, 0.5f);
    private static readonly Vector2 Right = new(1, 0.5f);
    private static readonly Vector2 Middle = new(0.5f, 0.5f);

    /// <summary>What things were like before they were first changed.</summary>
    private readonly Dictionary<(SceneObject Owner, string What), (object Value, Action Restore)> originals = [];

    /// <param name="root">All that the page shows.</param>
    /// <param name="responsive">The page is as wide as the screen; otherwise it is the usual one again.</param>
    public void ApplyAuthored(Node? root, bool responsive)
    {
        if (!root.Exists() || root.Above<ReleaseViewport>() is not { } viewport)
            return;
        var page = viewport.Node;
        if (responsive)
        {
            CoverWithGround(root);
            FitGrids(root, viewport);
            Arrange(page, root, root.Width);
        }
        else
        {
            Restore();
            RefreshStoryMotion(root);
            if (originals.Count > 0)
                page.Get<AuthoredFriendRoomPage>()?.RefreshLayoutData();
        }

        foreach (var seats in root.All<AuthoredBattleSeats>())
        {
            if (seats.Node.Above<ReleaseViewport>() == viewport)
                seats.RefreshLayout();
        }
        if (page.Get<AuthoredBattleView>() is not { IsReady: true } battle)
            return;
        if (responsive)
            BattleHeader(root);
        Battle(battle.Main, responsive);
    }

    private void Arrange(Node page, Node root, float width)
    {
        if (page.Get<AuthoredFriendRoomPage>() is { } room)
        {
            Free(room.CountLayoutRoot!);
            Free(room.SeatLayoutRoot!);
            room.ShowRows();
            Room(room.room!, width);
        }
        if (page.Get<AuthoredSaveSlotsPage>() is { } saves)
        {
            Free(saves.SlotLayoutRoot);
            SaveSlots(saves.SlotLayoutRoot, width);
        }
        if (page.Get<AuthoredGeneralSelectPage>()?.MilitaryLayoutRoot is { } draft)
            Draft(draft, width);
        if (page.Get<AuthoredProloguePage>() is not null)
            Story(root, width);
        if (page.Get<AuthoredInventoryPage>() is not null || page.Get<AuthoredRecruitmentPage>() is not null)
            ProgressionBack(Find(root, "BackToLobby"));
    }

    private void Restore()
    {
        foreach (var ((owner, _), original) in originals)
        {
            if (owner.Exists())
                original.Restore();
        }
        RestoreSkillOrder();
    }

    /// <summary>A picture that is drawn for the whole page covers a wider one without being stretched.</summary>
    private void CoverWithGround(Node root)
    {
        foreach (var image in root.All<Image>())
        {
            if (image.Picture is not { } picture || new Vector2(picture.Width, picture.Height) != ReleaseViewport.DesignSize)
                continue;
            Remember(image, nameof(image.Covers), image.Covers, old => image.Covers = old);
            image.Covers = true;
        }
    }

    /// <summary>Lists that scroll get as many columns as there is room for.</summary>
    private void FitGrids(Node root, ReleaseViewport viewport)
    {
        Canvas.ForceUpdate();
        foreach (var grid in root.All<Grid>())
        {
            var list = grid.Node;
            if (list.Above<ReleaseViewport>() == viewport && list.Parent?.Above<ScrollView>()?.Content == list)
                FitGrid(grid);
        }
    }

    private void FitGrid(Grid grid)
    {
        var (authored, _) = Remember(grid, nameof(grid.CellSize), (grid.CellSize, grid.Columns), old => (grid.CellSize, grid.Columns) = old);
        var (room, gap) = (grid.Node.Width - grid.Padding.Left - grid.Padding.Right, grid.Spacing.X);
        if (room <= 0 || authored.X + gap <= 0)
            return;
        grid.Columns = Math.Max(1, (int)((room + gap) / (authored.X + gap)));
        grid.CellSize = authored with { X = Math.Min(authored.X * WidestCell, (room - gap * (grid.Columns - 1)) / grid.Columns) };
    }

    /// <summary>By path, also within the two groups of a battle's buttons; otherwise the page itself knows the name.</summary>
    private static Node? Find(Node? parent, string name)
    {
        if (!parent.Exists())
            return null;
        return parent.At(name) ?? parent.At("ActionBar/" + name) ?? parent.At("SkillButtonStack/Content/" + name) ?? Ask(parent, name);
    }

    private static Node? Ask(Node parent, string name)
    {
        if (parent.Get<RoomSeatView>() is { } seat)
            return seat.LayoutControl(name);
        if (parent.Above<AuthoredFriendRoomPage>() is { } room)
            return room.LayoutControl(name);
        if (parent.Above<AuthoredGeneralSelectPage>() is { } select)
            return select.LayoutControl(name);
        if (parent.Above<AuthoredSaveSlotsPage>() is { } saves)
            return name.StartsWith("SaveSlot") && int.TryParse(name["SaveSlot".Length..], out var slot) ? saves.LayoutSlot(slot) : null;
        if (parent.Above<AuthoredProloguePage>() is { } story)
            return story.LayoutControl(name);
        if (parent.Above<BattleMenuController>() is { } menu)
            return menu.LayoutControl(name);
        return parent.Above<AuthoredBattleView>()?.LayoutControl(name);
    }

    /// <param name="anchor">The point of the parent from which the middle is counted.</param>
    /// <param name="text">The size of the text there, if that changes too.</param>
    private void Fixed(Node? node, Vector2 anchor, float x, float y, float width, float height, float text = 0)
    {
        if (!node.Exists())
            return;
        Remember(node);
        node.AnchorMin = node.AnchorMax = anchor;
        node.Pivot = Middle;
        node.SizeDelta = new(width, height);
        node.Position = new(x, y);
        node.Scale = Vector2.One;
        Label(node, text);
    }

    private void Stretch(Node? node, Vector2 min, Vector2 max, Vector2 insetMin = default, Vector2 insetMax = default, float text = 0)
    {
        if (!node.Exists())
            return;
        Remember(node);
        (node.AnchorMin, node.AnchorMax, node.Pivot) = (min, max, Middle);
        node.OffsetMin = insetMin;
        node.OffsetMax = insetMax;
        node.Scale = Vector2.One;
        Label(node, text);
    }

    /// <summary>Counted from the parent's upper left corner, as pages are drawn.</summary>
    private void Top(Node? node, float x, float y, float width, float height, float text = 0)
    {
        if (!node.Exists())
            return;
        Remember(node);
        node.AnchorMin = node.AnchorMax = node.Pivot = TopLeft;
        node.SizeDelta = new(width, height);
        node.Position = new(x, -y);
        Label(node, text);
    }

    private void Label(Node? node, float size, Color? color = null)
    {
        if (size <= 0 || !node.Exists() || node.Find<Text>() is not { } text)
            return;
        Remember(text, nameof(text.Size), (text.Size, text.MinSize), old => (text.Size, text.MinSize) = old);
        (text.Size, text.MinSize) = (size, SmallestText * size);
        if (color is { } tint)
            Tint(text, tint);
    }

    private void Tint(Graphic? graphic, Color color)
    {
        if (!graphic.Exists())
            return;
        Remember(graphic, nameof(graphic.Color), graphic.Color, old => graphic.Color = old);
        graphic.Color = color;
    }

    /// <summary>Switches the group off that arranges a page's things, and lets these have the whole page.</summary>
    private void Free(Node node)
    {
        if (node.Get<LayoutGroup>() is { } group)
            Switch(group, false);
        Stretch(node, BottomLeft, TopRight);
    }

    private void Switch(Component component, bool on)
    {
        Remember(component, nameof(component.Enabled), component.Enabled, old => component.Enabled = old);
        component.Enabled = on;
    }

    private void Remember(Node node) => Remember(node, nameof(node.Position), new Original(node), old => old.Restore(node));

    /// <returns>What was there before the first change.</returns>
    private T Remember<T>(SceneObject owner, string what, T value, Action<T> restore) where T : notnull
    {
        if (!originals.TryGetValue((owner, what), out var original))
            originals[(owner, what)] = original = (value, () => restore(value));
        return (T)original.Value;
    }

    /// <summary>Where something stood before it was moved.</summary>
    internal readonly record struct Original(Vector2 Min, Vector2 Max, Vector2 Pivot, Vector2 Position, Vector2 Size, Vector2 Scale, Node? Parent)
    {
        public Original(Node node)
            : this(node.AnchorMin, node.AnchorMax, node.Pivot, node.Position, node.SizeDelta, node.Scale, node.Parent)
        {
        }

        public void Restore(Node node)
        {
            if (node.Parent != Parent)
                node.SetParent(Parent);
            (node.AnchorMin, node.AnchorMax, node.Pivot) = (Min, Max, Pivot);
            (node.Position, node.SizeDelta, node.Scale) = (Position, Size, Scale);
        }
    }

    // Nothing here calls what follows: it knows the pages of a whole tree by the names of their things alone.
    public void Apply(Node root, bool responsive)
    {
        if (responsive)
        {
            Canvas.ForceUpdate();
            root.All<Grid>().ForEach(FitGrid);
            SaveSlots(root, root.Width);
            if (root.Named("JunZhengDraftRoot") is { } draft)
                Draft(draft, root.Width);
            if (root.Named("RoomUI") is { } room)
                Room(room, root.Width);
            Story(root, root.Width);
            if ((root.Named("InventoryBackdrop") ?? root.Named("RecruitBackdrop")) is not null)
                ProgressionBack(Find(root, "BackToLobby"));
            BattleHeader(root);
            root.All<BattlePlayerPanel>().ForEach(seat => seat.RefreshSeatLayout());
        }
        else
        {
            Restore();
            RefreshStoryMotion(root);
        }
        root.All<UI_MainPanel>().ForEach(main => Battle(main, responsive));
    }
}
