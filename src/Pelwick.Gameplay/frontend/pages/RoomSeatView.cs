/*
 * Fills a seat card from a FriendRoomState.Seat and turns its buttons into changes of the room.
 * Seat 1 is the host's and shows the profile; the others show their computer guest or offer to add
 * one. Adding and removing go to FriendRoomState by seat number and are followed by refresh, so
 * the card does not redraw itself and relies on the caller to bind it again.
 */
namespace Pelwick.Gameplay;

/// <summary>One seat of the friend room: the player himself, a computer player, or nobody yet.</summary>
public sealed class RoomSeatView : Component
{
    public Text number = null!;
    public Node occupied = null!;
    public Image portrait = null!;
    public Text nickname = null!;
    public Text level = null!;
    public Text status = null!;
    public Text general = null!;
    public Button addButton = null!;
    public Button chooseButton = null!;
    public Button removeButton = null!;

    /// <param name="refresh">To be called when the card has changed the room.</param>
    /// <param name="choose">Asks for the general of the computer player on that seat.</param>
    public void Bind(FriendRoomState.Seat seat, Action refresh, Action<int> choose)
    {
        var index = seat.SeatIndex;
        var isHost = index == 1;
        number.Content = $"{index}号位";
        occupied.Active = seat.Filled;
        addButton.Node.Active = !seat.Filled;
        // Both buttons act on a computer guest, so they need a filled seat that is not the host's.
        chooseButton.Node.Active = removeButton.Node.Active = !isHost && seat.Filled;
        general.Node.Active = !isHost;
        addButton.OnClick(() =>
        {
            // The result is not looked at: refresh runs even if no guest was free.
            FriendRoomState.AddBot(index);
            refresh();
        });
        chooseButton.OnClick(() => choose(index));
        removeButton.OnClick(() =>
        {
            FriendRoomState.RemoveBot(index);
            refresh();
        });

        // An empty seat takes neither branch; its occupied node has been switched off above.
        if (isHost)
        {
            var profile = ProfileService.Data;
            BattlePortraits.BindGeneral(portrait, ProfileService.AvatarOf(profile.avatarId));
            nickname.Content = profile.nickname ?? "";
            level.Content = $"Lv{profile.accountLevel}";
            status.Content = "房 主";
        }
        else if (seat.Bot is { } bot)
        {
            BattlePortraits.FillFrame(portrait, FriendRoomState.AvatarSprite(bot), fitInside: false);
            nickname.Content = bot.Nickname;
            level.Content = $"Lv{bot.Level}";
            status.Content = "已准备";
            // The label reads as random for as long as SelectedGeneral is null, which is also the
            // state of a guest who has just been added.
            general.Content = $"武将：{(seat.SelectedGeneral is { } chosen ? GeneralCatalog.Get(chosen).Name : "随机")}";
        }
    }

    /// <summary>What the wide layout of phones moves.</summary>
    public Node? LayoutControl(string key) => key switch
    {
        "SeatNumber" => number.Node,
        "Nickname" => nickname.Node,
        "Level" => level.Node,
        "Status" => status.Node,
        "SelectedGeneral" => general.Node,
        "Avatar" => portrait.Node.Parent,
        "AddHint" => addButton.Node.Find<Text>(includeInactive: true)?.Node,
        "TestGeneral" => chooseButton.Node,
        "Remove" => removeButton.Node,
        _ => null,
    };
}
