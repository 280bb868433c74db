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

    /// <summary>Among all generals that the player owns, for his own seat.</summary>
    public static void OfferOwn(FreeGeneralPickerView picker)
    {
        var seat = GameSession.SelectedLocalSeat;
        var isIdentity = GameSession.SelectedMode == GameMode.FriendRoom && FriendRoomState.PlayMode == RoomPlayMode.Identity;
        var role = isIdentity ? GameSession.PreparedIdentityRoles.ElementAtOrDefault(seat - 1) : Role.None;
        var localLord = role == Role.Lord;
        GeneralId? lord = isIdentity && !localLord ? GameSession.GeneralForBattleSeat(1) : null;

        var pool = GeneralCatalog.CreateSelectablePool().FindAll(ProfileService.HasGeneral);
        // Two of the same general meet only where the player has asked for it.
        if (lord is { } drawn && GameSession.ExplicitFriendRoomGeneralForSeat(1) is null)
            pool.Remove(drawn);

        var part = isIdentity ? $"身份：<color={RoleRules.RoleColorHex(role)}>{RoleRules.RoleName(role)}</color>"
            : !LandlordRules.IsMode(GameSession.SelectedMode) ? "自由选将"
            : seat == 1 ? "身份：地主"
            : "身份：农民";
        picker.Show("好友房选将", $"{ModeName()} · {seat}号位 · {part}",
            localLord ? "你是主公 · 先选择出战武将，其他身份随后选将"
                : isIdentity ? "主公已选将  →  查看主公武将  →  选择你的武将"
                : "从已拥有的武将中自由选择一位，确认后开始对局",
            isIdentity ? "好友房 · 已拥有武将自由选将 · 主公先选 · 结算时揭晓全员身份" : "好友房 · 已拥有武将自由选将 · 确认武将后进入对局",
            pool, GameSession.SelectedGeneral, localLord ? "确认主公武将" : "确认出战",
            confirmed: Confirm, closed: AuthoredScenePage.Open(GameSession.FriendRoomScene), changed: general => GameSession.SelectedGeneral = general,
            lord: lord, localLord: localLord);
    }

    /// <summary>Among all generals, for the computer player on a seat.</summary>
    /// <param name="random">Leaves the choice to chance.</param>
    public static void OfferAll(FreeGeneralPickerView picker, FriendRoomState.Seat seat, Action<GeneralId> confirm, Action close, Action random)
        => picker.Show("人机选将", $"{seat.SeatIndex}号位 · {seat.Bot?.Nickname}", "为此座位指定武将 · 允许重将，也可恢复随机选择",
            "指定仅影响此座位的人机 · 其他座位保持原有选择", GeneralCatalog.CreateSelectablePool(), seat.SelectedGeneral, "确认人机武将",
            confirmed: confirm, closed: close, randomized: random);

    private static void Confirm(GeneralId general)
    {
        if (!ProfileService.HasGeneral(general))
            return;
        GameSession.SelectedGeneral = general;
        GameSession.StartBattle();
    }
}
