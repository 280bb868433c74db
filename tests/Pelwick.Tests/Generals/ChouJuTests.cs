/*
 * Checks the two skills of ChouJu, A in each test. 烂姜 makes the other seats discard. Once the four
 * suits have been discarded in his turn he may drive round the table: B is asked for 1 card, C for
 * 2, D for 3 and A himself for 4, and whoever does not pay takes 2 damage and ends the round.
 * CollectAllSuits sets that drive off, and the tests compare hands and health afterwards, mostly
 * to see when a computer seat keeps out of it.
 */
namespace Pelwick.Tests;

public class ChouJuTests
{
    [Fact]
    public void GingerCostsWhoeverSitsFurtherAwayASecondCard()
    {
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.ChouJu).Holds("杀").Wears("赤兔", "绝影").IsPlaying();
        // With nobody else holding a card there is nothing to take, so the skill is shut until the
        // hands are filled.
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "烂姜"));
        foreach (var seat in new[] { 2, 3, 4, 5 })
            battle[seat].Holds("闪", "闪", "闪");
        battle[5].Wears("大宛");

        battle[1].Presses("烂姜");

        // The distance counts from the payer to A, whose 绝影 adds 1. B stands at 2, C and D at 3,
        // and each pays two of three cards. E's 大宛 brings him back to 1, so he pays one of his
        // four.
        Assert.Equal([1, 1, 1, 3], Enumerable.Range(2, 4).Select(seat => battle[seat].Player.GetDiscardableCards().Count));
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "烂姜"));
    }

    /// <summary>The horse at the end costs the driver health, and nobody drives to his death.</summary>
    [Theory]
    [InlineData(4, false, new[] { 6, 2, 1, 2 }, new[] { 3, 4, 4, 2 })]
    [InlineData(4, true, new[] { 5, 2, 3, 2 }, new[] { 4, 4, 2, 4 })]
    [InlineData(1, false, new[] { 5, 3, 3, 2 }, new[] { 1, 4, 4, 4 })]
    public void FourSuitsDriveRoundTheTableUntilSomebodyDoesNotPay(int driverHp, bool thirdRefuses, int[] hands, int[] hp)
    {
        using var battle = Battle.With(seats: 4);
        var driver = battle[1].Is(GeneralId.ChouJu).Has(driverHp).Holds("闪♦2", "闪♦2", "闪♦2", "闪♦2", "闪♦2").Player;
        battle[2].Holds("闪", "闪", "闪");
        battle[3].Holds("闪", "闪", "闪");
        battle[4].Holds("闪", "闪");
        if (thirdRefuses)
            battle[3].Declines();

        CollectAllSuits(battle);

        // With 4 health, B pays 1, C pays 2, and D with 2 cards cannot pay 3 and drops to 2; A
        // gets a horse and a card for 1 health. If C refuses, he is hit after a single payment and
        // A gains nothing. At 1 health the horse would kill A, so no one is asked and all hands
        // stay.
        Assert.Equal(hp, battle.Hp(1, 2, 3, 4));
        Assert.Equal(hands, battle.Turns.players.Select(seat => seat.handCards.Count));
        Assert.Equal(hp[0] < driverHp, driver.GetHorseCards().Count == 1);
    }

    /// <summary>No computer seat drives then.</summary>
    [Theory]
    [InlineData(true, new[] { 1, 3, 2, 1 })]
    [InlineData(false, new[] { 4, 4, 4, 4 })]
    public void WhereEverybodyPaysTheDriverPaysMost(bool isPerson, int[] hands)
    {
        using var battle = Battle.With(seats: 4);
        battle[1].Is(GeneralId.ChouJu);
        // The first yes starts the drive, the second pays A's own price. From 4 cards each, B
        // keeps 3, C 2, D 1 and A none, and the card that comes with the horse makes his hand 1.
        if (isPerson)
            battle[1].Answers(true, true);
        foreach (var seat in new[] { 1, 2, 3, 4 })
            battle[seat].Holds("闪", "闪", "闪", "闪");

        CollectAllSuits(battle);

        Assert.Equal(hands, battle.Turns.players.Select(seat => seat.handCards.Count));
        Assert.Equal(isPerson, battle[1].Player.GetHorseCards().Count == 1);
    }

    /// <summary>D is the driver's partner; or A is a spy, who would lose with the lord C, or one of the rebels. Whoever has too few
    /// cards for his price is hit, and only two payments bring a horse.</summary>
    [Theory]
    [InlineData(Role.None, "4 0 3 3", 4, new[] { 4, 2, 4, 4 })]
    [InlineData(Role.None, "4 1 1 3", 1, new[] { 1, 4, 2, 4 })]
    [InlineData(Role.None, "4 1 2 2", 4, new[] { 4, 4, 4, 4 })]
    [InlineData(Role.None, "3 1 2 3", 4, new[] { 4, 4, 4, 4 })]
    [InlineData(Role.Spy, "4 1 1 3", 4, new[] { 4, 4, 4, 4 })]
    [InlineData(Role.Rebel, "4 1 1 3", 4, new[] { 4, 4, 2, 4 })]
    public void AComputerDrivesOnlyIntoEnemies(Role role, string hands, int driverHp, int[] hp)
    {
        // With "4 1 1 3" B pays and C is hit: fine if C is an enemy, even at 1 health, as one
        // payment brings no horse, but not for a spy whose lord is C. "4 1 2 2" would hit the
        // partner D, and "3 1 2 3" would come round to A, who is one card short of 4.
        using var battle = Battle.With(seats: 4, play: role == Role.None ? RoomPlayMode.TeamBattle : RoomPlayMode.Identity);
        battle[1].Is(GeneralId.ChouJu).Has(driverHp);
        if (role != Role.None)
        {
            (battle[1].Player.role, battle[3].Player.role) = (role, Role.Lord);
            RoleRules.BeginIdentityMatch(battle.Turns.players);
        }
        // Index counts from 0 and seats from 1.
        foreach (var (seat, cards) in hands.Split(' ').Index())
            battle[seat + 1].Holds([.. Enumerable.Repeat("闪♦2", int.Parse(cards))]);

        CollectAllSuits(battle);

        Assert.Equal(hp, battle.Hp(1, 2, 3, 4));
    }

    /// <summary>D could not pay, but the friend B dies of every horse.</summary>
    [Theory]
    [InlineData(GeneralId.Selkavin, 2)]
    [InlineData(GeneralId.MaoDie, 4)]
    public void AComputerWinsNoHorseThatKillsAFriend(GeneralId friend, int hpOfD)
    {
        using var battle = Battle.With(seats: 4);
        battle[1].Is(GeneralId.ChouJu);
        battle[2].Is(friend).Holds("闪").Player.teamId = battle[1].Player.teamId;
        battle[3].Holds("闪", "闪");

        // B pays 1, C pays 2 and D has nothing, which is two payments and so a horse. With
        // Selkavin as the friend A drives and D drops to 2; with MaoDie he lets it be.
        CollectAllSuits(battle);

        Assert.Equal([hpOfD], battle.Hp(4));
    }

    /// <summary>The enemy B and the partner D sit beside A, and from a +1 horse he takes two cards of each.</summary>
    [Theory]
    [InlineData(1, 2, false, true)]
    [InlineData(1, 2, true, false)]
    [InlineData(0, 1, false, false)]
    public void AComputerThrowsNoGingerThatCostsFriendsMore(int cardsOfB, int cardsOfD, bool rides, bool throws)
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.TeamBattle);
        battle[1].Is(GeneralId.ChouJu).Wears(rides ? ["绝影"] : []);
        battle[2].Holds([.. Enumerable.Repeat("闪", cardsOfB)]);
        battle[4].Holds([.. Enumerable.Repeat("闪", cardsOfD)]);

        // On foot he takes one card each from B and D, an even trade that he accepts. With 绝影 B
        // can lose only his one card but D loses two, and in the last row D alone would pay. C
        // holds nothing in any row.
        Assert.Equal(throws, Expansion16Controller.AiWants(battle[1].Player, "烂姜"));
    }

    /// <summary>In the first seat's turn.</summary>
    private static void CollectAllSuits(Battle battle)
    {
        // The turn is set before the cards fall, since they have to count as discarded in A's
        // turn; ResolvePending then plays out what they set off.
        battle.Turns.ResolvingTurnPlayer = battle[1].Player;
        foreach (var card in new[] { "杀♠7", "桃♥3", "杀♣2", "闪♦2" })
            battle.Piles.Discard(battle.Take(card));
        battle.Run(NewFiveController.ResolvePending());
    }
}
