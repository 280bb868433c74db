namespace Pelwick.Gameplay;

/// <summary>Turns a loaded battle scene into a running battle: the managers, the seats, the panels that show them.</summary>
public static partial class RuntimeBattleBuilder
{
    private const string ManagersName = "BattleManagers";
    private const string TeamRule = "击败敌方全队获得胜利";

    public static void BindSavedScene(BattleSceneLayout? layout)
    {
        if (!layout.Exists() || !layout.authoredView.Exists())
            throw new InvalidOperationException("A saved battle requires its editor-authored BattleCanvas.");
        layout.authoredView.BindRuntime(EnsureSavedBattleRuntime(layout.mode, layout.Scene));
    }

    /// <summary>Binds the battle scene that is active, for another mode than its own.</summary>
    public static void Build(GameMode mode)
    {
        if (Scenes.Active.Find<BattleSceneLayout>() is not { } layout || !layout.authoredView.Exists())
            throw new InvalidOperationException("Load an editor-authored battle scene before binding battle UI.");
        layout.mode = mode;
        RuntimeBattleLayout.SavedScene = RuntimeBattleLayout.Active = true;
        BindSavedScene(layout);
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
        while (turns.players.Count < Math.Max(2, turns.SeatsForMode()))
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
        var seats = Math.Clamp(GameSession.SelectedPlayerCount, 2, 8);
        var inRoom = mode == GameMode.FriendRoom;
        (modeText, ruleText) = mode switch
        {
            GameMode.Prologue => ("序章 · 五虎破阵",
                ContentProfile.Scrub("Tarnovel、Brisdane、Drummet、Selkavin、Olvercast  对阵  岑铁肘、奶蛙 · 击败敌方两人")),
            GameMode.JunZheng => ("军争 · 八人身份局", "八人身份局 · 主公先手 · 按身份目标获胜"),
            _ when LandlordRules.IsMode(mode) => (inRoom ? "好友房 · 斗地主" : "斗地主", LandlordRules.Summary),
            GameMode.Team2v2 => ("2v2 欢乐成双", seatsMoved ? TeamRule : "座次顺序：1 → 2 → 3 → 4  ·  1/4同队，2/3同队"),
            GameMode.FriendRoom => ($"好友房 · {seats}人局", RoomRule(seats, seatsMoved)),
            _ => ("1v1 对决", "击败对手获得胜利"),
        };
    }

    private static string RoomRule(int seats, bool seatsMoved) => FriendRoomState.PlayMode switch
    {
        RoomPlayMode.Identity => "身份模式 · 主公先手 · 按身份条件获胜",
        RoomPlayMode.Solo => "个人混战 · 最后存活的玩家获胜",
        _ when TeamRules.IsSoloBattle(seats) => "个人混战 · 最后存活的玩家获胜",
        _ when seatsMoved => TeamRule,
        _ => $"座次顺序 1 → {seats}  ·  {(seats == 4 ? "1/4同队，2/3同队" : "隔位同队")}",
    };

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
}
