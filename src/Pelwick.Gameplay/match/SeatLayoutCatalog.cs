namespace Pelwick.Gameplay;

/// <summary>
/// Where the seats of a battle stand on the design canvas. Seats are counted from the local one, which is 0, in the
/// order in which they play.
/// </summary>
public static class SeatLayoutCatalog
{
    public const int TopEdge = 0;
    public const int LocalEdge = 1;
    public const int RightEdge = 2;
    public const int LeftEdge = 3;

    public const float TopRowY = 820;

    /// <summary>From the safe area's side to the middle of a panel.</summary>
    private const float PhoneEdge = 132;

    public static readonly Vector2 SelfPosition = new(1759, 145);
    public static readonly Vector2 PanelSize = new(240, 350);
    public static readonly Vector2 RightMidPosition = new(1759, 571);
    public static readonly Vector2 LeftMidPosition = new(187, 571);

    /// <summary>By the number of seats, from two up. At a table of four the partner of an even seat plays next to it,
    /// so there is a second layout.</summary>
    private static readonly Slot[][][] FriendRoomLayouts =
    [
        [BuildLayout([960], right: false, left: false)],
        [BuildLayout([1160, 760], right: false, left: false)],
        [BuildLayout([1355, 955], right: false, left: true), BuildLayout([965, 565], right: true, left: false)],
        [BuildLayout([1160, 760], right: true, left: true)],
        [BuildLayout([1310, 960, 610], right: true, left: true)],
        [BuildLayout([1410, 1110, 810, 510], right: true, left: true)],
        [BuildEightSeats()],
    ];

    private static readonly Slot[] FourIdentityLayout = BuildLayout([960], right: true, left: true);

    public static bool TryGetFourIdentitySlot(int relativeIndex, out Slot? slot) => TryGet(FourIdentityLayout, relativeIndex, out slot);

    /// <summary>The farmers see each other beside them, and the landlord across the table.</summary>
    public static bool TryGetLandlordSlot(int localSeat, int relativeIndex, out Slot? slot)
    {
        var seven = FriendRoomLayouts[7 - 2][0];
        Slot[] layout = localSeat switch
        {
            1 => FriendRoomLayouts[3 - 2][0],
            2 => [seven[0], seven[1], seven[4]],
            3 => [seven[0], seven[3], seven[6]],
            _ => [],
        };
        return TryGet(layout, relativeIndex, out slot);
    }

    public static int FriendRoomVariantFor(int playerCount, int localSeat) => playerCount == 4 && localSeat % 2 == 0 ? 1 : 0;

    public static bool TryGetFriendRoomSlot(int playerCount, int localSeat, int relativeIndex, out Slot? slot)
        => TryGet(FriendRoomLayouts[Math.Clamp(playerCount, 2, 8) - 2][FriendRoomVariantFor(playerCount, localSeat)], relativeIndex, out slot);

    /// <summary>On a phone each panel keeps to its edge of the screen, clear of the camera.</summary>
    public static void ApplyMobileSlot(Node panel, Slot slot)
    {
        if (panel.Above<ReleaseViewport>() is not { IsResponsive: true } viewport)
            return;
        var left = Math.Max(viewport.SafeInsets.X + PhoneEdge, 187);
        var right = -Math.Max(viewport.SafeInsets.Z + PhoneEdge, 161);
        var (anchor, position) = slot.Edge switch
        {
            LeftEdge => (new Vector2(0, 0.53f), new Vector2(left, 0)),
            RightEdge => (new(1, 0.53f), new(right, 0)),
            LocalEdge => (new(1, 0), new(right, 157)),
            _ => (new((slot.MobileX ?? slot.Position.X) / ReleaseViewport.DesignSize.X, 1), new(0, -262)),
        };
        panel.Scale = Vector2.One;
        panel.AnchorMin = panel.AnchorMax = anchor;
        panel.Position = position;
        panel.SizeDelta = slot.Size;
    }

    /// <summary>In a window wider than the page the sides of a full table move out to its edges.</summary>
    public static void ApplyEightPlayerDesktopSlot(Node panel, Slot slot)
    {
        if (ReleaseViewport.MobilePlatform || panel.Above<ReleaseViewport>() is not { IsResponsive: false }
            || panel.Above<Canvas>() is not { } canvas)
            return;
        var width = Screen.SafeArea.Width > 0 ? Screen.SafeArea.Width : Screen.Width;
        var spare = Math.Max(0, (width / Math.Max(canvas.ScaleFactor, 0.01f) - ReleaseViewport.DesignSize.X) / 2);
        panel.Position += slot.Edge switch
        {
            LocalEdge or RightEdge => new Vector2(spare, 0),
            LeftEdge => new(-spare, 0),
            _ => Vector2.Zero,
        };
    }

    private static bool TryGet(Slot[] layout, int relativeIndex, out Slot? slot)
    {
        slot = relativeIndex >= 0 && relativeIndex < layout.Length ? layout[relativeIndex] : null;
        return slot is not null;
    }

    /// <summary>Round the table from the local seat: the right side, the top row, the left side.</summary>
    private static Slot[] BuildLayout(float[] top, bool right, bool left)
    {
        List<Slot> slots = [new() { Position = SelfPosition, Edge = LocalEdge }];
        if (right)
            slots.Add(new() { Position = RightMidPosition, Edge = RightEdge });
        slots.AddRange(top.Select(x => new Slot { Position = new(x, TopRowY) }));
        if (left)
            slots.Add(new() { Position = LeftMidPosition, Edge = LeftEdge });
        return [.. slots];
    }

    /// <summary>A full table moves apart, and its top row closes up on a phone.</summary>
    private static Slot[] BuildEightSeats() =>
    [
        new() { Position = SelfPosition + new Vector2(25, 0), Edge = LocalEdge },
        new() { Position = new(1784, 520), Edge = RightEdge },
        new() { Position = new(1540, 845), MobileX = 1460 },
        new() { Position = new(1250, 845), MobileX = 1210 },
        new() { Position = new(960, 845), MobileX = 960 },
        new() { Position = new(670, 845), MobileX = 710 },
        new() { Position = new(380, 845), MobileX = 460 },
        new() { Position = new(162, 520), Edge = LeftEdge },
    ];

    /// <summary>One seat's place: the middle of its panel, from the lower left of the canvas.</summary>
    public sealed record Slot
    {
        public Vector2 Anchor { get; init; }

        public Vector2 Position { get; init; }

        public Vector2 Size { get; init; } = PanelSize;

        public int Edge { get; init; } = TopEdge;

        /// <summary>Takes the place of the position's x on a phone.</summary>
        public float? MobileX { get; init; }
    }

    // Nothing here calls what follows.
    public static IReadOnlyList<Slot> GetPreviewLayout(int playerCount) => FriendRoomLayouts[Math.Clamp(playerCount, 2, 8) - 2][0];
}
