/*
 * Covers the seating: names, teams, summoned seats and distances. Started begins a real match with
 * a chosen local seat, while the other tests place seats by hand on a ready table. Seat numbers in
 * battle[n] start at 1, whereas Turns.players starts at 0, and both shift when somebody is
 * summoned.
 */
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
        // The hands of 3, 4, 4 and 5 make up the 16 cards missing from the draw pile below.
        Assert.Equal([3, 4, 4, 5], seats.ConvertAll(seat => seat.handCards.Count));
        Assert.Equal(CardCatalog.CreateStandardDuelDeck().Count - 16, battle.Piles.DrawPileCount);
        Assert.Equal(4, seats.Select(seat => seat.generalId).Distinct().Count());
        Assert.Same(seats[2], battle.Turns.LocalPlayer);
    }

    [Fact]
    public void NamesFollowTheNumbersOfTheSeats()
    {
        using var battle = Started(5, GameMode.FriendRoom, RoomPlayMode.Identity, localSeat: 1);
        var (seats, last) = (battle.Turns.players, battle.Turns.players[4]);
        Assert.Equal(("玩家5号", "玩家5号"), (last.playerName, PlayerAppearance.Of(last)!.Nickname));

        // Each newcomer sits directly after the summoner, so the mother, called last, comes before
        // both riders. The former fifth seat ends up eighth, and its name and nickname must
        // follow.
        battle.Turns.Summon(seats[2], GeneralId.Rider, hand: 3);
        battle.Turns.Summon(seats[2], GeneralId.Rider, hand: 3);
        battle.Turns.Summon(seats[2], GeneralId.Mama, hand: 4);

        Assert.Equal(["玩家3号", "妈妈", "骑手5号", "骑手6号", "玩家7号", "玩家8号"], seats.Skip(2).Select(seat => seat.playerName));
        Assert.Equal("玩家8号", PlayerAppearance.Of(last)!.Nickname);
    }

    /// <summary>Called, or in the place of her child.</summary>
    [Fact]
    public void SeveralMothersAreToldApartByTheirSeats()
    {
        using var battle = Battle.With(seats: 6);
        string Mothers() => string.Join(' ', battle.Turns.players.Where(seat => seat.generalId == GeneralId.Mama).Select(seat => seat.playerName));

        battle[1].Is(GeneralId.NiuLai).Suffers(1, from: 6);
        Assert.Equal("妈妈", Mothers());
        // The first mother took seat 2 and moved the rest up by one, hence the last seat, the
        // source of the damage, is now 7 and then 8. The third child dies of 4 damage, so its
        // mother takes seat 5 itself.
        battle[3].Is(GeneralId.NiuLai).Suffers(1, from: 7);
        Assert.Equal("妈妈2号 妈妈4号", Mothers());
        battle[5].Is(GeneralId.NiuLai).Suffers(4, from: 8);
        Assert.Equal("妈妈2号 妈妈4号 妈妈5号", Mothers());
        Assert.Same(battle[1].Player, battle.Turns.CurrentPlayer);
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
        // The shorter way round counts, one less for the own 赤兔 and one more for the other's 的卢:
        // from 1 to 5 at a table of 8 it is 4 - 1 = 3. The target holds a 杀 so that 顺手牵羊 has
        // something to take and distance alone decides.
        using var battle = Battle.With(table);
        if (ownHorse != "")
            battle[from].Wears(ownHorse);
        if (otherHorse != "")
            battle[to].Wears(otherHorse);

        var (own, other) = (battle[from].Player, battle[to].Holds("杀").Player);
        Assert.Equal(distance, battle.Turns.GetDistance(own, other));
        Assert.All(["顺手牵羊", "兵粮寸断"], card => Assert.Equal(distance == 1, own.CanPlayCard(battle.Take(card), other)));
    }

    [Fact]
    public void TheDeadLeaveNoGap()
    {
        using var battle = Battle.With(seats: 5);
        // Seat 3 dies, so 2 and 4 become neighbours at distance 1.
        battle[3].Has(hp: 1).Suffers(1);

        Assert.Equal(1, battle.Turns.GetDistance(battle[2].Player, battle[4].Player));
        Assert.Same(battle[4].Player, battle.Turns.GetNextAlivePlayer(battle[2].Player));
    }

    /// <summary>
    /// Sets the local seat before StartGame, which arranges the players: the person is players[0]
    /// until then, and sits at the chosen seat afterwards. The caller disposes of the battle.
    /// </summary>
    private static Battle Started(int seats, GameMode mode, RoomPlayMode play, int localSeat)
    {
        var battle = Battle.Match(seats, mode, play, seed: 1);
        GameSession.SelectedLocalSeat = localSeat;
        battle.Turns.players[0].isAI = false;
        battle.Turns.StartGame();
        return battle;
    }
}
