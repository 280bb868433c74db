namespace Pelwick.Gameplay;

/// <summary>The choice of a general in a friend room.</summary>
public static partial class FriendRoomDraftPage
{
    /// <summary>What is played in the room, and by how many.</summary>
    public static string ModeName()
    {
        var seats = GameSession.SelectedPlayerCount;
        return FriendRoomState.PlayMode switch
        {
            RoomPlayMode.Solo => $"个人混战 · {seats}人",
            RoomPlayMode.Landlord => "斗地主 · 3人",
            RoomPlayMode.Identity when seats == 8 => "军争 · 八人身份局",
            RoomPlayMode.Identity => $"身份模式 · {seats}人",
            _ when seats == 2 => "1v1 对决",
            _ => $"{seats / 2}v{seats / 2} 成双",
        };
    }
}
