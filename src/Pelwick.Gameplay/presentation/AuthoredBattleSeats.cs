/*
 * Records on waking where the scene's panels stand and which of them are active, before a binding
 * changes either. BindPlayers then orders the seats from the local one, chooses a panel for each
 * and decides whether the recorded places hold for the whole table or every panel is placed by
 * rule. RefreshLayout repeats only the placing, by the decision of the last binding. Panels that a
 * binding leaves over are emptied and hidden, not destroyed, so a later one can use them again.
 */
namespace Pelwick.Gameplay;

/// <summary>
/// Decides which seat panel of a battle scene shows which seat. A match that fits the scene keeps the places that are
/// laid out there; any other is placed by rule.
/// </summary>
public sealed class AuthoredBattleSeats : Component
{
    public BattlePlayerPanel Local = null!;
    public BattlePlayerPanel Left = null!;
    public BattlePlayerPanel Right = null!;
    public Node TopRow = null!;
    public BattlePlayerPanel[] Top = null!;
    public BattlePlayerPanel AdditionalPlayerTemplate = null!;

    /// <summary>Panels for seats that find no other; kept for later bindings.</summary>
    private readonly List<BattlePlayerPanel> additional = [];

    /// <summary>The panels that the scene shows, and the places of all.</summary>
    private readonly HashSet<BattlePlayerPanel> authoredSlots = [];
    /// <summary>
    /// Holds only the panels of the scene, not the additional ones, which are copied later. Look up
    /// an additional panel with TryGetValue.
    /// </summary>
    private readonly Dictionary<BattlePlayerPanel, MobileUiLayout.Original> authoredRoots = [];

    private GameMode authoredMode;
    private bool layoutCaptured;
    private bool preservePreviewLayout;

    private IEnumerable<BattlePlayerPanel> Panels => [Local, Left, Right, .. Top, .. additional];

    protected override void Wake() => CaptureAuthoredLayout();

    public void BindPlayers(TurnManager? turns, bool useSummonedLayout)
    {
        if (!turns.Exists())
            return;
        CaptureAuthoredLayout();
        var seats = SeatsFromLocal(turns);
        // One panel that already has the summoned layout keeps the whole table in it, even if the
        // caller passes false.
        var summoned = useSummonedLayout || Panels.Any(panel => panel.UsesSummonedSeatLayout);
        var fits = !summoned && turns.gameMode == authoredMode && seats.Count == authoredSlots.Count;
        var chosen = ChoosePanels(turns, seats, summoned, fits);
        // An equal number of seats is not enough: a seat at the side may get a panel that the
        // scene hides, and then all are placed by rule. This also keeps additional panels out of
        // the lookup below.
        preservePreviewLayout = fits && chosen.TrueForAll(authoredSlots.Contains);

        for (var i = 0; i < chosen.Count; i++)
        {
            var panel = chosen[i];
            panel.Node.Active = true;
            if (preservePreviewLayout)
                authoredRoots[panel].Restore(panel.Node);
            panel.Initialize(seats[i], ally: i == 0, seatLayout: !preservePreviewLayout, preserveAuthoredLayout: preservePreviewLayout);
            if (summoned)
                panel.ApplySummonedSeatLayout();
            else
                panel.RefreshSeatLayout();
        }
        foreach (var panel in Panels.Except(chosen))
        {
            panel.BindPlayer(null);
            panel.Node.Active = false;
        }
    }

    /// <summary>Places the seats anew after the screen has changed.</summary>
    public void RefreshLayout()
    {
        foreach (var panel in Panels)
        {
            if (!panel.player.Exists() || !panel.Node.Active)
                continue;
            // The recorded place comes back first, so that the refresh starts from it and not from
            // where the panel was moved.
            if (preservePreviewLayout && !panel.UsesSummonedSeatLayout && authoredRoots.TryGetValue(panel, out var root))
                root.Restore(panel.Node);
            panel.RefreshSeatLayout();
        }
    }

    private void CaptureAuthoredLayout()
    {
        if (layoutCaptured)
            return;
        // Read once, with the capture; a later binding is compared with this mode.
        authoredMode = Node.Above<AuthoredBattleView>()?.Layout is { } layout ? layout.mode : GameSession.SelectedMode;
        foreach (var panel in Panels)
        {
            authoredRoots[panel] = new(panel.Node);
            if (panel.Node.Active)
                authoredSlots.Add(panel);
        }
        layoutCaptured = true;
    }

    /// <summary>The local seat first, then the others in the order in which they play.</summary>
    private static List<Player> SeatsFromLocal(TurnManager turns)
    {
        var seats = turns.players.Where(seat => seat.Exists()).OrderBy(seat => seat.seatIndex).ToList();
        var local = turns.LocalPlayer.OrNone();
        var first = seats.FindIndex(seat => seat == local);
        // Falls back from the same player to the same seat number, then to the first seat that is
        // not AI, then to the first of all.
        if (first < 0)
            first = seats.FindIndex(seat => seat.seatIndex == local?.seatIndex);
        if (first < 0)
            first = Math.Max(0, seats.FindIndex(seat => !seat.isAI));
        // Turns the list without changing its order: with seats 1 to 4 and the local one at 3,
        // first is 2 and the result is 3, 4, 1, 2.
        return [.. seats[first..], .. seats[..first]];
    }

    private List<BattlePlayerPanel> ChoosePanels(TurnManager turns, List<Player> seats, bool summoned, bool fits)
    {
        List<BattlePlayerPanel> chosen = [];
        var extra = 0;
        for (var i = 0; i < seats.Count; i++)
            chosen.Add(i == 0 ? Local : ChooseFor(i));
        return chosen;

        BattlePlayerPanel ChooseFor(int relativeIndex)
        {
            BattlePlayerPanel.TryGetBattleSlot(turns, seats[0].seatIndex, relativeIndex, summoned, out var slot);
            if (slot?.Edge == SeatLayoutCatalog.RightEdge)
                return Right;
            if (slot?.Edge == SeatLayoutCatalog.LeftEdge)
                return Left;
            // Without a slot the seat goes to the top row, near the duel position or the middle.
            var target = slot?.Position ?? (turns.gameMode == GameMode.Duel ? BattlePlayerPanel.DuelPosition : new(960, SeatLayoutCatalog.TopRowY));
            // Panels that the scene shows come first, then any free one of the top row, then an
            // additional one.
            return (fits ? PickTopNearest(target, chosen, previewOnly: true) : null)
                ?? PickTopNearest(target, chosen, previewOnly: false)
                ?? Additional(extra++);
        }
    }

    /// <summary>
    /// Measures from the recorded places, since an earlier binding may have moved the panels. Gives
    /// null when none is free, which sends the caller on to its next choice.
    /// </summary>
    private BattlePlayerPanel? PickTopNearest(Vector2 target, List<BattlePlayerPanel> used, bool previewOnly)
        => Top.Where(panel => !used.Contains(panel) && (!previewOnly || authoredSlots.Contains(panel)))
            .MinBy(panel => Vector2.DistanceSquared(authoredRoots[panel].Position, target));

    private BattlePlayerPanel Additional(int index)
    {
        // The index counts up from 0 in each binding, so it is never beyond the count, and a copy
        // is made only when the earlier ones are used up.
        if (index == additional.Count)
            additional.Add(AdditionalPlayerTemplate.Copy(TopRow));
        return additional[index];
    }
}
