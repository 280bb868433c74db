namespace Pelwick.Gameplay;

/// <summary>The page of a battle scene: it has the battle built and connects table, seats and windows to it.</summary>
public sealed class AuthoredBattleView : AuthoredScenePage
{
    public BattleSceneLayout Layout = null!;
    public Canvas Canvas = null!;
    public UI_MainPanel Main = null!;
    public AuthoredBattleSeats Seats = null!;
    public Text ModeText = null!;
    public Text RuleText = null!;
    public PlayerInfoPanel Information = null!;
    public UI_GameOverPanel Result = null!;
    public AuthoredBattleSocialView Social = null!;

    private static AuthoredBattleView? current;
    private bool overlaysBound;

    /// <summary>The view that was bound last.</summary>
    public static AuthoredBattleView? Current => current.OrNone();

    public TurnManager? ConnectedTurns { get; private set; }

    /// <summary>Set once the view has bound the battle, which waits for it.</summary>
    public bool IsReady { get; private set; }

    protected override void Bind()
    {
        current = this;
        IsReady = false;
        // A scene that opens without a choice shows the mode that it is laid out for.
        if (ModeDefinition.Of(GameSession.SelectedMode).Scene == Scene.Name)
            Layout.mode = GameSession.SelectedMode;
        RuntimeBattleLayout.SavedScene = RuntimeBattleLayout.Active = true;
        RuntimeBattleBuilder.BindSavedScene(Layout);
    }

    public void BindRuntime(TurnManager turns)
    {
        ConnectedTurns = turns;
        Main.InitializeRuntime();
        Seats.BindPlayers(turns, useSummonedLayout: false);
        Main.SetCurrentPlayer(turns.LocalPlayer);
        ShowHeader(seatsMoved: false);
        if (!overlaysBound)
            RuntimeBattleBuilder.BindAuthoredOverlays(Canvas, Main);
        overlaysBound = true;
        IsReady = true;
        Node.Get<ReleaseViewport>()?.Refresh();
    }

    public void ShowHeader(bool seatsMoved)
    {
        RuntimeBattleBuilder.GetBattleHeaderText(Layout.mode, out var mode, out var rule, seatsMoved);
        ModeText.Content = mode;
        RuleText.Content = rule;
    }

    protected override void OnDestroy()
    {
        // It would keep the whole battle in memory.
        if (ReferenceEquals(current, this))
            current = null;
    }

    /// <summary>The parts that the wide layout of phones moves.</summary>
    public Node? LayoutControl(string key)
        => key is "CombatLogToggle" or "CombatLogBackground" ? Main.Node.At("Records/" + key) : null;
}
