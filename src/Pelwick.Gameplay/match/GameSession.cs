namespace Pelwick.Gameplay;

/// <summary>What is chosen before a battle: mode, seats and generals; and the way to another scene.</summary>
public static partial class GameSession
{
    private static readonly Dictionary<int, GeneralId> preparedGenerals = [];

    public static GameMode SelectedMode { get; set; } = GameMode.Duel;

    public static GeneralId SelectedGeneral { get; set; } = GeneralId.Tarnovel;

    public static bool HasGeneralSelection { get; set; }

    public static bool IsStoryBattle { get; set; }

    public static int SelectedLocalSeat { get; internal set; } = 1;

    public static int SelectedPlayerCount { get; internal set; } = 4;

    /// <summary>The seat on the local player's side in a ranked draft; 0 for none.</summary>
    public static int RankedAllySeat { get; internal set; }

    /// <summary>Roles prepared for an identity match, in seat order.</summary>
    public static List<Role> PreparedIdentityRoles { get; } = [];

    public static GeneralId? RankedAllyGeneral
        => RankedAllySeat > 0 && preparedGenerals.TryGetValue(RankedAllySeat, out var general) ? general : null;

    public static GeneralId? ExplicitFriendRoomGeneralForSeat(int seat) => null;

    public static GeneralId? GeneralForBattleSeat(int seat)
        => preparedGenerals.TryGetValue(seat, out var general) ? general : null;
}
