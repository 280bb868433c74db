namespace Pelwick.Gameplay;

/// <summary>Turns a loaded battle scene into a running battle: the managers, the seats, the panels that show them.</summary>
public static partial class RuntimeBattleBuilder
{
    private const string ManagersName = "BattleManagers";

    public static void BindSavedScene(BattleSceneLayout? layout)
    {
        if (!layout.Exists() || !layout.authoredView.Exists())
            throw new InvalidOperationException("A saved battle requires its editor-authored BattleCanvas.");
        layout.authoredView.BindRuntime(EnsureSavedBattleRuntime(layout.mode, layout.Scene));
    }

    /// <summary>Gives the scene everything that a battle of this mode needs and that it does not hold yet.</summary>
    public static TurnManager EnsureSavedBattleRuntime(GameMode mode, Scene scene)
    {
        var managers = scene.Roots.FirstOrDefault(root => root.Exists() && root.Name == ManagersName) ?? scene.Add(ManagersName);
        Ensure<CardManager>();
        Ensure<ResponseSystem>();
        var turns = Ensure<TurnManager>();
        Ensure<VellicorController>();

        turns.gameMode = mode;
        turns.players.RemoveAll(seat => !seat.Exists());
        while (turns.players.Count < ModeDefinition.Of(mode).Seats)
            turns.players.Add(CreateSeat(turns.players.Count, managers));

        Ensure<GameManager>();
        return turns;

        T Ensure<T>() where T : Component, new() => FindInBattleScene<T>(scene) ?? managers.Add<T>();
    }

    public static T? FindInBattleScene<T>(Scene scene) where T : Component => scene.Find<T>();

    /// <summary>The match gives the computer seats their real generals when it starts.</summary>
    private static Player CreateSeat(int index, Node managers)
    {
        var seat = new Node(index == 0 ? "LocalPlayer" : $"AIPlayer{index}", managers).Add<Player>();
        seat.isAI = index > 0;
        seat.seatIndex = index + 1;
        seat.generalId = index == 0 ? GameSession.SelectedGeneral : (GeneralId)((index + 1) % 5);
        return seat;
    }

    /// <param name="seatsMoved">Somebody has been called to the table: seats have other numbers, and neighbours other sides.</param>
    public static void GetBattleHeaderText(GameMode mode, out string modeText, out string ruleText, bool seatsMoved = false)
    {
        var definition = ModeDefinition.Of(mode);
        modeText = definition.Title;
        ruleText = seatsMoved && definition.Play == RoomPlayMode.TeamBattle ? "击败敌方全队获得胜利" : definition.Rule;
    }

    public static void BindAuthoredOverlays(Canvas canvas, UI_MainPanel main)
    {
        if (canvas.Node.Get<AuthoredBattleView>() is not { } view || !view.Information.Exists() || !view.Result.Exists())
            throw new InvalidOperationException("BattleCanvas is missing authored information/result references.");
        view.Information.BindSavedReferences();
        view.Information.Hide();
        UI_GameOverPanel.Instance = view.Result;
        PrepareBattleNavigation(canvas);
    }

    public static void PrepareBattleNavigation(Canvas? canvas)
    {
        if (canvas?.Node.Get<AuthoredBattleView>() is null || canvas.Node.Find<BattleMenuController>() is null)
            throw new InvalidOperationException("BattleCanvas is missing its editor-authored controls.");
        BattleMenuController.Create();
    }

    // Nothing here calls what follows.
    /// <summary>Binds the battle scene that is active, for another mode than its own.</summary>
    public static void Build(GameMode mode)
    {
        if (Scenes.Active.Find<BattleSceneLayout>() is not { } layout || !layout.authoredView.Exists())
            throw new InvalidOperationException("Load an editor-authored battle scene before binding battle UI.");
        layout.mode = mode;
        RuntimeBattleLayout.SavedScene = RuntimeBattleLayout.Active = true;
        BindSavedScene(layout);
    }
}
