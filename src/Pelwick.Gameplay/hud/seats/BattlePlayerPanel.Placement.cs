namespace Pelwick.Gameplay;

// Where the panel stands. A match that fits its scene keeps the scene's places; every other table has places of its own,
// counted from the local seat.
public sealed partial class BattlePlayerPanel
{
    /// <summary>Summoned seats can make a table larger than any that is laid out.</summary>
    private const int LargestTable = 8;

    /// <summary>The opponent's place in a duel.</summary>
    internal static readonly Vector2 DuelPosition = new(955, 819);

    private bool authoredSeatContainer;
    private bool useSeatLayout;
    private Seating placedFor;

    /// <summary>Seats that joined during the battle have moved the others.</summary>
    public bool UsesSummonedSeatLayout { get; private set; }

    private bool IsWide => Node.Above<ReleaseViewport>() is { IsResponsive: true };

    public void ApplySummonedSeatLayout()
    {
        if (!player.Exists())
            return;
        UsesSummonedSeatLayout = useSeatLayout = true;
        ApplySeatLayout(TurnManager.Instance);
    }

    /// <summary>Places the panel anew after the screen or the match has changed.</summary>
    public void RefreshSeatLayout() => ApplySeatLayout(TurnManager.Instance);

    /// <param name="relativeIndex">Counted from the local seat, which is 0.</param>
    /// <param name="summoned">Others have joined the match since it began.</param>
    public static bool TryGetBattleSlot(TurnManager? turns, int localSeat, int relativeIndex, bool summoned, out SeatLayoutCatalog.Slot? slot)
    {
        slot = null;
        var size = SeatCount(turns);
        if (!turns.Exists() || size > LargestTable)
            return false;
        var mode = turns.gameMode;
        if (summoned)
            return SeatLayoutCatalog.TryGetFriendRoomSlot(size, localSeat, relativeIndex, out slot);
        if (mode == GameMode.Duel)
            return false;
        return (size, ModeDefinition.Of(mode).Play) switch
        {
            (4, RoomPlayMode.Identity) => SeatLayoutCatalog.TryGetFourIdentitySlot(relativeIndex, out slot),
            (3, RoomPlayMode.Landlord) => SeatLayoutCatalog.TryGetLandlordSlot(localSeat, relativeIndex, out slot),
            _ => SeatLayoutCatalog.TryGetFriendRoomSlot(size, localSeat, relativeIndex, out slot),
        };
    }

    private static int SeatCount(TurnManager? turns) => Math.Max(2, turns.Exists() ? turns.players.Count : 0);

    /// <summary>Runs in every frame, and places the panel only when seats have changed.</summary>
    private void FollowSeating(TurnManager? turns)
    {
        if (Seen(turns) != placedFor)
            ApplySeatLayout(turns);
    }

    private Seating Seen(TurnManager? turns)
    {
        var local = turns?.LocalPlayer.OrNone();
        return new(player!.seatIndex, local, local?.seatIndex ?? -1, SeatCount(turns));
    }

    private void ApplySeatLayout(TurnManager? turns)
    {
        if (!player.Exists() || player.seatIndex < 1)
            return;
        placedFor = Seen(turns);
        if ((authoredSeatContainer || !useSeatLayout) && !IsWide)
            return;
        var localSeat = Math.Max(1, placedFor.LocalSeat);
        var relativeIndex = ((player.seatIndex - localSeat) % placedFor.Seats + placedFor.Seats) % placedFor.Seats;
        if (!TryGetBattleSlot(turns, localSeat, relativeIndex, UsesSummonedSeatLayout, out var slot))
            slot = RowSlot(relativeIndex, placedFor.Seats);

        Node.Scale = Vector2.One;
        Node.AnchorMin = Node.AnchorMax = slot!.Anchor;
        Node.Position = slot.Position;
        Node.SizeDelta = slot.Size;
        SeatLayoutCatalog.ApplyMobileSlot(Node, slot);
        if (placedFor.Seats == LargestTable)
            SeatLayoutCatalog.ApplyEightPlayerDesktopSlot(Node, slot);
    }

    /// <summary>The opponent of a duel, or a row in which any number of others finds room.</summary>
    private static SeatLayoutCatalog.Slot RowSlot(int relativeIndex, int seats)
    {
        if (relativeIndex == 0)
            return new() { Position = SeatLayoutCatalog.SelfPosition, Edge = SeatLayoutCatalog.LocalEdge };
        if (seats <= 2)
            return new() { Position = DuelPosition };
        return new() { Position = new(float.Lerp(1800, 120, (relativeIndex - 1f) / (seats - 2)), DuelPosition.Y) };
    }

    /// <summary>What the place depends on.</summary>
    private readonly record struct Seating(int Seat, Player? Local, int LocalSeat, int Seats);
}
