namespace Pelwick.Tests;

public sealed class TableTests
{
    [Fact]
    public void TwoAgainstTwoSeatsThePartnersAcross()
    {
        using var battle = Started(4, GameMode.Team2v2, RoomPlayMode.TeamBattle, localSeat: 3);

        var seats = battle.Turns.players;
        Assert.Equal(["敌方1号", "我方队友", "本地玩家", "敌方4号"], seats.ConvertAll(seat => seat.playerName));
        Assert.Equal([1, 2, 2, 1], seats.ConvertAll(seat => (int)seat.teamId));
        Assert.Equal([3, 4, 4, 5], seats.ConvertAll(seat => seat.handCards.Count));
        Assert.Equal(CardCatalog.CreateStandardDuelDeck().Count - 16, battle.Piles.DrawPileCount);
        Assert.Equal(4, seats.Select(seat => seat.generalId).Distinct().Count());
        Assert.Same(seats[2], battle.Turns.LocalPlayer);
    }

    [Fact]
    public void NamesFollowTheNumbersOfTheSeats()
    {
        using var battle = Started(8, GameMode.JunZheng, RoomPlayMode.Identity, localSeat: 5);
        var seats = battle.Turns.players;
        Assert.Equal(("玩家7号", "玩家8号"), (seats[6].playerName, seats[7].playerName));

        // A summoned seat takes the seventh place.
        seats[6].seatIndex++;
        seats[7].seatIndex++;
        var rider = new Node("Rider").Add<Player>();
        (rider.seatIndex, rider.playerName) = (7, "骑手");
        battle.Turns.InsertSummonedPlayerAfter(seats[5], rider, null);

        Assert.Equal(["玩家6号", "骑手", "玩家8号", "玩家9号"], battle.Turns.players.Skip(5).Select(seat => seat.playerName));
    }

    [Theory]
    [InlineData(2, 1, 2, "", "", 1)]
    [InlineData(2, 1, 2, "", "的卢", 2)]
    [InlineData(2, 1, 2, "赤兔", "的卢", 1)]
    [InlineData(5, 1, 4, "", "", 2)]
    [InlineData(5, 1, 3, "赤兔", "的卢", 2)]
    [InlineData(8, 1, 5, "赤兔", "", 3)]
    public void DistanceIsTheShorterWayAndHorses(int table, int from, int to, string ownHorse, string otherHorse, int distance)
    {
        using var battle = Battle.With(table);
        if (ownHorse != "")
            battle[from].Wears(ownHorse);
        if (otherHorse != "")
            battle[to].Wears(otherHorse);

        Assert.Equal(distance, battle.Turns.GetDistance(battle[from].Player, battle[to].Player));
    }

    [Fact]
    public void TheDeadLeaveNoGap()
    {
        using var battle = Battle.With(seats: 5);
        battle[3].Has(hp: 1).Suffers(1);

        Assert.Equal(1, battle.Turns.GetDistance(battle[2].Player, battle[4].Player));
        Assert.Same(battle[4].Player, battle.Turns.GetNextAlivePlayer(battle[2].Player));
    }

    private static Battle Started(int seats, GameMode mode, RoomPlayMode play, int localSeat)
    {
        var battle = Battle.Match(seats, mode, play, seed: 1);
        GameSession.SelectedLocalSeat = localSeat;
        battle.Turns.players[0].isAI = false;
        battle.Turns.StartGame();
        return battle;
    }
}
