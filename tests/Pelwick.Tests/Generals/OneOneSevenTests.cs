/*
 * Checks a beggar whose skill 求玩 makes another seat either attack him or hand over a card, and who
 * can ward off damage by paying a card of the suit that is shown. Chooses and Presses start the
 * begging, while TakesTurn leaves the decision to the computer. What matters in each test is which
 * cards the others hold and whose side they are on, since that decides between a blow and a gift.
 */
namespace Pelwick.Tests;

public class OneOneSevenTests
{
    [Theory]
    [InlineData("杀 桃", 2, "")]
    [InlineData("闪 桃", 3, "闪")]
    public void AnEnemyAttacksTheBeggarOrGivesACard(string held, int hp, string given)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.OneOneSeven);
        battle[2].Holds(held.Split(' '));

        // B has to strike if it can: the 杀 takes A from 3 to 2 and no card changes hands. Without
        // one, its first card, 闪, is given.
        battle[1].Chooses("求玩");

        Assert.Equal([hp], battle.Hp(1));
        Assert.Equal(given, battle[1].Hand);
    }

    [Fact]
    public void TheSpearReachesTheBeggarFromAnyDistance()
    {
        using var battle = Battle.With(seats: 8);
        battle[1].Is(GeneralId.OneOneSeven);
        battle[5].Wears("丈八蛇矛").Holds("桃", "闪");

        // Seat 5 is four steps away, the farthest at a table of eight. The spear turns its two
        // cards into the 杀, so its hand ends empty.
        battle[1].Chooses("求玩");

        Assert.Equal([2], battle.Hp(1));
        Assert.Equal("", battle[5].Hand);
    }

    [Fact]
    public void WhoeverLetsTheQuestionPassGivesTheFirstCard()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.OneOneSeven).Has(hp: 1);
        // Being of A's team matters here, since B does hold a 杀 but gives 桃, the first card, when
        // it lets the question pass.
        battle[2].Holds("桃", "杀").Declines().Player.teamId = battle[1].Player.teamId;

        battle[1].Chooses("求玩");

        Assert.Equal("桃", battle[1].Hand);
        // Once for each point of health.
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "求玩"));
    }

    /// <summary>B is his friend, unless he has none, C his enemy, and each gives what he is begged for.</summary>
    [Theory]
    [InlineData(2, "闪", "闪", "C")]
    [InlineData(3, "闪", "", "")]
    [InlineData(1, "闪", "闪", "B")]
    [InlineData(1, "", "闪", "")]
    [InlineData(2, "", "闪", "C", false)]
    [InlineData(1, "", "闪", "", false)]
    public void AComputerSeatBegsItsFriendsOnlyAtItsLastHealth(int hp, string friend, string enemy, string giver, bool hasFriend = true)
    {
        using var battle = Battle.With(seats: 3).DrawingOnly("闪");
        battle[1].Is(GeneralId.OneOneSeven).Has(hp);
        battle[2].Holds(friend.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        if (hasFriend)
            battle[2].Player.teamId = battle[1].Player.teamId;
        battle[3].Holds(enemy.Split(' ', StringSplitOptions.RemoveEmptyEntries));

        // At 2 health A begs the enemy C; at 3 it leaves its friend alone although he has a card.
        // At 1 it turns to the friend, and with none who can give it does not beg, even if the
        // enemy holds a 闪.
        battle[1].TakesTurn();

        // The first character of each matching line is the giver's letter, so joining them also
        // exposes a second gift.
        Assert.Equal(giver, string.Concat(battle.Hud.Log.Where(line => line.EndsWith("交给A一张牌")).Select(line => line[0])));
        Assert.Equal(giver != "", battle.Hud.Log.Contains("A发动【求玩】"));
    }

    /// <summary>He needs the lord alive until the others are beaten.</summary>
    [Fact]
    public void ASpyGivesTheLordACardInPlaceOfABlow()
    {
        using var battle = Battle.With(seats: 3, play: RoomPlayMode.Identity);
        battle[1].Is(GeneralId.OneOneSeven);
        // The one card C holds is a 杀, so it could strike. The rebel B has nothing to give.
        battle[3].Holds("杀");
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Rebel, Role.Spy]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);

        battle[1].Chooses("求玩");

        Assert.Equal("杀", battle[1].Hand);
    }

    [Fact]
    public void EverySuitIsPaidOnceATurn()
    {
        using var battle = Battle.With(seats: 2).NextCards("桃♥3", "闪♥2");
        battle[1].Is(GeneralId.OneOneSeven).Holds("杀♥10", "杀♥J");

        // The first point shows ♥3, which a heart pays for: the damage is averted and 桃 gained.
        // The second shows ♥2, but hearts are spent for this turn, so 闪 is discarded and health
        // falls from 3 to 2.
        battle[1].Suffers(2);

        Assert.Equal([2], battle.Hp(1));
        Assert.Equal("杀 桃", battle[1].Hand);
        Assert.Equal(["杀", "闪"], battle.Piles.discardPile.Select(card => card.DisplayName));
    }

    [Fact]
    public void APersonBegsAndPrays()
    {
        using var battle = Battle.With(seats: 3).NextCards("桃♥3");
        battle[3].Holds("闪♥2");
        battle[1].Is(GeneralId.OneOneSeven).Answers("C").Presses("求玩");
        Assert.Equal("闪", battle[1].Hand);

        // The card begged from C is the heart that pays for the shown ♥3, so the two halves of the
        // test depend on this order.
        battle[1].Answers(true, true, "闪♥2").Suffers(1);

        Assert.All(["C交给A一张牌", "A展示♥3【桃】", "A获得【桃】"], line => Assert.Contains(line, battle.Hud.Log));
        Assert.Equal([3], battle.Hp(1));
        Assert.Equal("桃", battle[1].Hand);
    }
}
