/*
 * Draws the offline room from FriendRoomState, which holds the player count, the mode and the
 * seats; the page keeps no copy of them. Bind wires the fixed buttons and calls Refresh, which
 * reads the state again and binds the count, mode and seat controls to it. Count, mode and fill
 * clicks go through Then, so the state changes first and the page is redrawn after. PickBot hides
 * the room behind the picker of generals, and the picker's callbacks bring it back. StartDraft
 * hands the filled room to GameSession.
 */
namespace Pelwick.Gameplay;

/// <summary>The offline room: how many play, what they play, and which computer players sit at the table.</summary>
public sealed partial class AuthoredFriendRoomPage() : AuthoredScenePage("Friend room")
{
    /// <summary>
    /// Added to a button's position to get its player count: the seven count buttons stand for 2 to
    /// 8 players.
    /// </summary>
    private const int FewestSeats = 2;

    /// <summary>
    /// ModeIds, ModeNames, ModeNeeds and the modes buttons are matched by position, so a change of
    /// order or length has to be made in all four.
    /// </summary>
    private static readonly RoomPlayMode[] ModeIds = [RoomPlayMode.Identity, RoomPlayMode.TeamBattle, RoomPlayMode.Solo, RoomPlayMode.Landlord];
    private static readonly string[] ModeNames = ["身份模式", "欢乐成双", "个人混战", "斗地主"];

    /// <summary>What stands on the button of a mode that this number of players cannot play.</summary>
    private static readonly string[] ModeNeeds = ["身份模式 · 3人起", "欢乐成双 · 双数", "个人混战", "斗地主 · 3人"];

    public Button backButton = null!;
    public Button fillButton = null!;
    public Button startButton = null!;
    public Text startCaption = null!;
    public Text description = null!;

    [Count(7)]
    public AuthoredChoiceButton[] counts = null!;
    [Count(4)]
    public AuthoredChoiceButton[] modes = null!;
    [Count(8)]
    public RoomSeatView[] seats = null!;
    public Grid seatGrid = null!;

    /// <summary>The same seats, for a room with one row.</summary>
    [Count(4)]
    public RoomSeatView[] tallSeats = null!;
    public Node tallRow = null!;
    public FreeGeneralPickerView botPicker = null!;

    /// <summary>All but the picker, which covers it. Drawn below a list that scrolls, it would slow that down.</summary>
    public Node? room;

    /// <summary>
    /// EnsureRoom comes first, because everything below reads the room. Seat views also receive
    /// this method as their callback, so it must be fit to run again at any time.
    /// </summary>
    public void Refresh()
    {
        FriendRoomState.EnsureRoom();
        var (players, mode) = (FriendRoomState.PlayerCount, FriendRoomState.PlayMode);
        for (var i = 0; i < counts.Length; i++)
        {
            // A local of the loop body, so that each button's lambda keeps its own number.
            // Capturing i would give every button the value after the loop.
            var count = i + FewestSeats;
            counts[i].Bind($"{count}人", Then(() => FriendRoomState.SetCount(count)), selected: count == players);
        }
        for (var i = 0; i < modes.Length; i++)
        {
            var id = ModeIds[i];
            var canPlay = FriendRoomState.IsModeSupported(id, players);
            modes[i].Bind((canPlay ? ModeNames : ModeNeeds)[i], Then(() => FriendRoomState.PlayMode = id), selected: id == mode, canPlay);
        }
        BindSeats(seats);
        BindSeats(tallSeats);
        // Keeps the grid to two rows: 5 or 6 players fit in three columns, 7 or 8 need four.
        seatGrid.Columns = players > 6 ? 4 : 3;
        ShowRows();

        var (name, rule) = Describe(mode, players);
        description.Content = $"玩法：{name} · {players} 人\n{rule}\n已入席 {FriendRoomState.Seats.Count(seat => seat.Filled)} / {players}";
        // Full seats are not enough: the mode must also suit the present number of players.
        var canStart = FriendRoomState.AllFilled && FriendRoomState.IsModeSupported(mode, players);
        startButton.Interactable = canStart;
        fillButton.Interactable = !FriendRoomState.AllFilled;
        startCaption.Content = canStart ? "开 始 选 将" : "人机未满";
        AuthoredStepButton.Mark(canStart ? startButton : fillButton, fillButton, startButton);

        if (Node.Get<ReleaseViewport>() is { IsResponsive: true } viewport)
            viewport.Refresh();
    }

    /// <summary>
    /// Looks the seat up by its SeatIndex, not by its place in the list. An unknown seat, or one
    /// without a Bot, leaves the page as it is.
    /// </summary>
    public void PickBot(int seatIndex)
    {
        if (FriendRoomState.Seats.Find(seat => seat.SeatIndex == seatIndex) is not { Bot: not null } seat)
            return;
        // A null general clears the seat's choice; the picker's last callback uses it that way.
        void Assign(GeneralId? general)
        {
            seat.SelectedGeneral = general;
            Close();
        }
        void Close()
        {
            botPicker.Close();
            ShowRoom(true);
            Refresh();
        }
        ShowRoom(false);
        FriendRoomDraftPage.OfferAll(botPicker, seat, general => Assign(general), Close, () => Assign(null));
    }

    protected override void Bind()
    {
        backButton.OnClick(Open(GameSession.MainMenuScene));
        fillButton.OnClick(Then(FriendRoomState.FillWithBots));
        startButton.OnClick(StartDraft);
        botPicker.Close();
        Refresh();
    }

    /// <summary>
    /// The arms are tried in order. Identity matches only if role counts exist for this number of
    /// players, and the two-player team case must stand before the general one: 2 players read as
    /// 单挑, 6 as 3v3.
    /// </summary>
    private static (string Name, string Rule) Describe(RoomPlayMode mode, int players) => mode switch
    {
        RoomPlayMode.Identity when RoleRules.TryGetRoleCounts(players, out var lord, out var loyalist, out var rebel, out var spy)
            => ("身份模式", $"身份构成：主公×{lord} 忠臣×{loyalist} 反贼×{rebel} 内奸×{spy} · 主公体力上限 +1 · 主公先手"),
        RoomPlayMode.Landlord => ("斗地主", "房主为地主（主），AI为农民（农） · 飞扬 / 跋扈 · 地主先手"),
        RoomPlayMode.TeamBattle when players == 2 => ("单挑", "消灭对方阵营获胜"),
        RoomPlayMode.TeamBattle => ($"欢乐成双 · {players / 2}v{players / 2}", $"{TeamRules.Partners(players)} · 消灭对方阵营获胜"),
        _ => ("个人混战", "最后存活的玩家获胜"),
    };

    private static void StartDraft()
    {
        if (FriendRoomState.AllFilled)
            GameSession.ConfigureFriendRoom(FriendRoomState.PlayerCount);
    }

    /// <summary>
    /// Serves both seat layouts. Views past the player count are hidden and left unbound, so Seats
    /// is read only below PlayerCount; with 3 players, the fourth tall view is switched off.
    /// </summary>
    private void BindSeats(RoomSeatView[] views)
    {
        for (var i = 0; i < views.Length; i++)
        {
            views[i].Node.Active = i < FriendRoomState.PlayerCount;
            if (views[i].Node.Active)
                views[i].Bind(FriendRoomState.Seats[i], Refresh, PickBot);
        }
    }

    private void ShowRoom(bool shown)
    {
        if (room.Exists())
            room.Active = shown;
    }

    /// <summary>Changes the room, and shows what has become of it.</summary>
    private Action Then(Action change) => () =>
    {
        change();
        Refresh();
    };
}
