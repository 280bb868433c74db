namespace Pelwick.Gameplay;

/// <summary>Which side a seat of a team battle plays on, and who is an ally of whom.</summary>
public static class TeamRules
{
    /// <summary>The split of a two-against-two match.</summary>
    public static TeamId TeamForSeat(int seatIndex) => seatIndex is 1 or 4 ? TeamId.ShuA : TeamId.ShuB;

    public static TeamId TeamForSeat(int seatIndex, int playerCount) => playerCount switch
    {
        <= 2 => seatIndex == 1 ? TeamId.ShuA : TeamId.ShuB,
        4 => TeamForSeat(seatIndex),
        6 or 8 => seatIndex % 2 == 1 ? TeamId.ShuA : TeamId.ShuB,
        _ => seatIndex is >= 1 and <= 8 ? (TeamId)seatIndex : TeamId.None,
    };

    /// <summary>The same in words, at a table of four and more.</summary>
    public static string Partners(int playerCount) => playerCount == 4 ? "1/4同队，2/3同队" : "隔位同队";

    public static bool IsSoloBattle(int playerCount) => playerCount is 3 or 5 or 7;

    /// <summary>Summoned seats and their owner are allies even where nobody has a side, as in a duel.</summary>
    public static bool AreAllies(Player? left, Player? right)
    {
        if (!left.Exists() || !right.Exists())
            return false;
        if (RoleRules.IdentityOwner(left) == RoleRules.IdentityOwner(right))
            return true;
        return left.teamId != TeamId.None && left.teamId == right.teamId;
    }

    // Nothing here calls what follows.
    /// <summary>The partner's seat in a two-against-two match; 0 for none.</summary>
    public static int TeammateSeat(int seatIndex) => seatIndex is >= 1 and <= 4 ? 5 - seatIndex : 0;

    public static bool ArePairedSeats(int leftSeat, int rightSeat) => rightSeat == TeammateSeat(leftSeat);

    public static List<Player> AliveMembers(List<Player> players, TeamId team)
        => players.FindAll(seat => seat.Exists() && seat.IsAlive && seat.teamId == team);
}
