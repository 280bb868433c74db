namespace Pelwick.Tests;

public sealed class SoakTests
{
    public static TheoryData<int, GameMode, RoomPlayMode> Tables => new()
    {
        { 2, GameMode.Duel, RoomPlayMode.Solo },
        { 4, GameMode.Team2v2, RoomPlayMode.TeamBattle },
        { 3, GameMode.Landlord, RoomPlayMode.Landlord },
        { 8, GameMode.JunZheng, RoomPlayMode.Identity },
        { 7, GameMode.Prologue, RoomPlayMode.TeamBattle },
        { 5, GameMode.FriendRoom, RoomPlayMode.Solo },
        { 6, GameMode.FriendRoom, RoomPlayMode.TeamBattle },
        { 4, GameMode.FriendRoom, RoomPlayMode.Identity },
        { 3, GameMode.FriendRoom, RoomPlayMode.Landlord },
    };

    [Theory]
    [MemberData(nameof(Tables))]
    public void EveryMatchEndsWithEveryCardInItsPlace(int seats, GameMode mode, RoomPlayMode play)
    {
        for (var seed = 0; seed < 30; seed++)
        {
            using var battle = Battle.Match(seats, mode, play, seed);

            battle.PlayToTheEnd();

            Assert.True(battle.Errors.Count == 0, $"{mode} {play} with {seats} seats, seed {seed}: {battle.Errors.FirstOrDefault()}");
        }
    }
}
