namespace Pelwick.Gameplay;

// Which panel shows which seat. A battle view decides that for its scene; panels without one follow the seat order.
public static partial class RuntimeBattleBuilder
{
    /// <summary>The places of a scene without a view.</summary>
    private const int MostPlaces = 4;

    /// <summary>Shows the seats anew after they have changed places.</summary>
    public static void RebindSavedPlayerPanels(TurnManager? turns)
    {
        if (!turns.Exists())
            return;
        if (ViewOf(turns) is { } view)
            view.Seats.BindPlayers(turns, useSummonedLayout: false);
        else
            BindSavedPlayerPanels([.. turns.Scene.All<BattlePlayerPanel>()], turns.players);
    }

    public static void BindSavedPlayerPanels(List<BattlePlayerPanel> panels, List<Player> players)
    {
        var local = Math.Clamp(players.Find(seat => !seat.isAI)?.seatIndex ?? 1, 1, MostPlaces);
        foreach (var panel in panels)
        {
            panel.BindSavedReferences();
            if (panel.UsesSummonedSeatLayout)
                continue;
            var place = Math.Clamp(panel.sceneLayoutSlot, 1, MostPlaces);
            var number = RuntimeBattleLayout.SeatForVisualSlot(local, place, Math.Max(2, players.Count));
            if (players.Find(seat => seat.seatIndex == number) is { } shown)
                panel.BindPlayer(shown);
        }
    }

    /// <summary>Shows a seat that has joined the table during the battle, or has taken another one's place.</summary>
    public static void AddOrReplacePlayerPanel(Player? oldPlayer, Player? newPlayer)
    {
        if (!newPlayer.Exists())
            return;
        // What is open over a seat would stay where it was, over somebody else.
        BattleAppearanceMenu.Instance?.Close();
        foreach (var seat in BattlePlayerPanel.Shown)
            seat.CloseHand();
        if (UI_MainPanel.Instance?.Node.Get<BattleSocialController>() is { IsAiming: true } gift)
            gift.CloseModal();

        if (ViewOf(TurnManager.Instance) is { } view)
        {
            view.Seats.BindPlayers(view.ConnectedTurns!, useSummonedLayout: true);
            view.ShowHeader(seatsMoved: true);
            return;
        }

        var panels = newPlayer.Scene.All<BattlePlayerPanel>().ToList();
        if (panels.Find(panel => panel.player == newPlayer || (oldPlayer.Exists() && panel.player == oldPlayer)) is { } own)
        {
            own.BindPlayer(newPlayer);
        }
        else if (newPlayer.Scene.Find<Canvas>() is { } canvas)
        {
            var neighbour = panels.Find(panel => panel.player is { isAI: true })?.Node;
            var added = CreatePlayerPanel(neighbour?.Parent ?? RuntimeUiFactory.ContentRoot(canvas)!, newPlayer, ally: false, seatLayout: true);
            if (neighbour is not null)
                added.Index = neighbour.Index;
            panels.Add(added.Get<BattlePlayerPanel>()!);
        }
        foreach (var panel in panels)
            panel.ApplySummonedSeatLayout();
    }

    public static Node CreatePlayerPanel(Node root, Player player, bool ally, bool seatLayout)
    {
        var panel = GameplayAssets.Create<BattlePlayerPanel>("UI/BattlePlayerPanel", root);
        panel.Node.Name = $"PlayerPanel_{player.seatIndex}";
        panel.Initialize(player, ally, seatLayout, preserveAuthoredLayout: false);
        return panel.Node;
    }

    private static AuthoredBattleView? ViewOf(TurnManager? turns)
        => turns.Exists() ? turns.Scene.All<AuthoredBattleView>().FirstOrDefault(view => view.ConnectedTurns == turns) : null;
}
