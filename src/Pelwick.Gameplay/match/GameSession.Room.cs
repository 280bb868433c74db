namespace Pelwick.Gameplay;

// The friend room. Its first computer guest plays the first battle seat that is not the local one, and so on.
public static partial class GameSession
{
    public static void ConfigureFriendRoom(int playerCount)
    {
        if (GameplayScenes.IsBusy)
            return;
        IsStoryBattle = false;
        SelectedMode = GameMode.FriendRoom;
        HasGeneralSelection = false;
        var isLandlordRoom = FriendRoomState.PlayMode == RoomPlayMode.Landlord;
        SelectedPlayerCount = isLandlordRoom ? 3 : Math.Clamp(playerCount, 2, 8);
        // The room shows its host on the first seat, which makes him the landlord or decides who his partners are.
        var keepsSeat = isLandlordRoom || (FriendRoomState.PlayMode == RoomPlayMode.TeamBattle && SelectedPlayerCount > 2);
        SelectedLocalSeat = keepsSeat ? 1 : DrawSeat(SelectedPlayerCount);
        PrepareRoomSelection();
        Load(GeneralSelectScene);
    }

    /// <summary>Fixes the roles of an identity room and a general for every computer seat.</summary>
    public static void PrepareRoomSelection()
    {
        ForgetPreparations();
        FriendRoomState.EnsureRoom();
        if (FriendRoomState.PlayMode == RoomPlayMode.Identity)
            PreparedIdentityRoles.AddRange(RoleRules.CreateRoleAssignment(SelectedPlayerCount));

        var pool = GeneralCatalog.CreateSelectablePool();
        pool.RemoveAll(general => FriendRoomState.Seats.Exists(seat => seat.Bot is not null && seat.SelectedGeneral == general));
        for (var seat = 1; seat <= SelectedPlayerCount; seat++)
        {
            if (seat == SelectedLocalSeat)
                continue;
            preparedGenerals[seat] = ExplicitFriendRoomGeneralForSeat(seat) ?? Chance.Take(pool);
        }
    }

    /// <summary>The general that the player has chosen by name for the computer guest on this battle seat.</summary>
    public static GeneralId? ExplicitFriendRoomGeneralForSeat(int seat)
    {
        if (seat == SelectedLocalSeat || seat < 1)
            return null;
        var guest = seat < SelectedLocalSeat ? seat - 1 : seat - 2;
        foreach (var place in FriendRoomState.Seats)
        {
            if (place.Bot is not null && guest-- == 0)
                return place.SelectedGeneral;
        }
        return null;
    }

    public static GeneralId? GeneralForBattleSeat(int seat)
        => PreparedGeneral(seat) ?? (SelectedMode == GameMode.JunZheng ? null : ExplicitFriendRoomGeneralForSeat(seat));

    private static GeneralId? PreparedGeneral(int seat) => preparedGenerals.TryGetValue(seat, out var general) ? general : null;
}
