namespace Pelwick.Tests;

public sealed class HandPreviewTests
{
    /// <summary>The badge of a hand that may be looked at is blue.</summary>
    [Theory]
    [InlineData(GameMode.Team2v2, RoomPlayMode.Solo, 4, "D")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.TeamBattle, 4, "D")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.TeamBattle, 6, "")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.Solo, 4, "")]
    [InlineData(GameMode.JunZheng, RoomPlayMode.Solo, 8, "")]
    public void OnlyPartnersShowEachOtherTheirHands(GameMode mode, RoomPlayMode play, int seats, string seen)
    {
        FriendRoomState.SetCount(seats);
        using var battle = Battle.With(seats, mode, play);

        Assert.Equal(seen, string.Concat(battle.Turns.players.Where(IsBlue).Select(seat => seat.playerName)));
    }

    private static bool IsBlue(Player seat)
    {
        var badge = new Node("badge").Add<Image>();
        badge.Node.Add<PlayerHandPreview>().Configure(seat);
        return badge.Color.B > badge.Color.R;
    }
}
