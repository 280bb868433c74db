namespace Pelwick.Gameplay;

/// <summary>What kind of match is set up or played.</summary>
public enum GameMode
{
    Duel,
    Team2v2,
    FriendRoom,
    Landlord,
    JunZheng,
    Prologue,
}

/// <summary>The game that the seats of an offline friend room play.</summary>
public enum RoomPlayMode
{
    TeamBattle,
    Solo,
    Identity,
    Landlord,
}

/// <summary>A seat's part in an identity or landlord match.</summary>
public enum Role
{
    None,
    Lord,
    Loyalist,
    Rebel,
    Spy,
    Landlord,
    Farmer,
}

/// <summary>The camp that has won an identity match.</summary>
public enum RoleWinCamp
{
    None,
    LordCamp,
    RebelCamp,
    Spy,
}

/// <summary>A seat's side in a team battle; the number counts, the name does not.</summary>
public enum TeamId
{
    None,
    ShuA,
    ShuB,
    WeiC,
    WuD,
    QunE,
    QunF,
    QunG,
    QunH,
}

/// <summary>The goods that a profile keeps in its bag.</summary>
public enum InventoryItemId
{
    LuckCard,
    GeneralRerollCard,
    ExperiencePack,
}
