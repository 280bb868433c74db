namespace Pelwick.Gameplay;

/// <summary>What the game has to know of every mode. A rule that only one of them has stands where it applies.</summary>
public sealed record ModeDefinition
{
    /// <summary>The cards with which a seat begins, unless its mode says otherwise.</summary>
    public const int UsualHand = 4;

    /// <summary>In the player's ranks and history.</summary>
    public required string Label { get; init; }

    /// <summary>Over the table, and beside it how to win.</summary>
    public required string Title { get; init; }
    public required string Rule { get; init; }

    public required int Seats { get; init; }

    /// <summary>Gives the seats their sides and roles; none where the cast is fixed.</summary>
    public required RoomPlayMode? Play { get; init; }

    /// <summary>Played for a score, by generals that have been offered.</summary>
    public bool IsRanked { get; init; }

    /// <summary>Where the table stands.</summary>
    public string Scene { get; init; } = GameSession.DuelScene;

    /// <summary>How many cards each seat begins with.</summary>
    public int[] OpeningHands { get; init; } = [.. Enumerable.Repeat(UsualHand, 8)];

    public static ModeDefinition Of(GameMode mode) => mode switch
    {
        GameMode.Duel => new()
        {
            Label = "1v1",
            Title = "1v1 对决",
            Rule = "击败对手获得胜利",
            Seats = 2,
            Play = RoomPlayMode.Solo,
            IsRanked = true,
        },
        GameMode.Team2v2 => new()
        {
            Label = "2v2",
            Title = "2v2 欢乐成双",
            Rule = $"座次顺序：1 → 2 → 3 → 4  ·  {TeamRules.Partners(4)}",
            Seats = 4,
            Play = RoomPlayMode.TeamBattle,
            IsRanked = true,
            Scene = GameSession.TeamScene,
            OpeningHands = [3, 4, 4, 5],
        },
        GameMode.FriendRoom => new()
        {
            Label = "好友房",
            Title = FriendRoomState.PlayMode == RoomPlayMode.Landlord ? "好友房 · 斗地主" : $"好友房 · {RoomSeats}人局",
            Rule = RoomRule,
            Seats = RoomSeats,
            Play = FriendRoomState.PlayMode,
        },
        GameMode.Landlord => new()
        {
            Label = "斗地主",
            Title = "斗地主",
            Rule = LandlordRules.Summary,
            Seats = 3,
            Play = RoomPlayMode.Landlord,
            IsRanked = true,
        },
        GameMode.JunZheng => new()
        {
            Label = "军争",
            Title = "军争 · 八人身份局",
            Rule = "八人身份局 · 主公先手 · 按身份目标获胜",
            Seats = 8,
            Play = RoomPlayMode.Identity,
        },
        GameMode.Prologue => new()
        {
            Label = "序章",
            Title = "序章 · 五虎破阵",
            Rule = ContentProfile.Scrub("Tarnovel、Brisdane、Drummet、Selkavin、Olvercast  对阵  岑铁肘、奶蛙 · 击败敌方两人"),
            Seats = 7,
            Play = null,
        },
    };

    /// <summary>The side on which a seat begins.</summary>
    public TeamId SideOf(int seat) => Play switch
    {
        RoomPlayMode.TeamBattle => TeamRules.TeamForSeat(seat, Seats),
        RoomPlayMode.Solo => (TeamId)seat,
        RoomPlayMode.Landlord => seat == 1 ? TeamId.ShuA : TeamId.ShuB,
        RoomPlayMode.Identity or null => TeamId.None,
    };

    /// <summary>The first other seat on the same side; 0 for none.</summary>
    public int AllyOf(int seat)
        => SideOf(seat) == TeamId.None ? 0 : Enumerable.Range(1, Seats).FirstOrDefault(other => other != seat && SideOf(other) == SideOf(seat));

    private static int RoomSeats => Math.Clamp(GameSession.SelectedPlayerCount, 2, 8);

    private static string RoomRule => FriendRoomState.PlayMode switch
    {
        RoomPlayMode.Landlord => LandlordRules.Summary,
        RoomPlayMode.Identity => "身份模式 · 主公先手 · 按身份条件获胜",
        RoomPlayMode.TeamBattle when RoomSeats == 2 => Of(GameMode.Duel).Rule,
        RoomPlayMode.TeamBattle when !TeamRules.IsSoloBattle(RoomSeats) => $"座次顺序 1 → {RoomSeats}  ·  {TeamRules.Partners(RoomSeats)}",
        RoomPlayMode.TeamBattle or RoomPlayMode.Solo => "个人混战 · 最后存活的玩家获胜",
    };
}
