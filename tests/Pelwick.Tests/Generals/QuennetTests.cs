/*
 * Plays out what Quennet's dying does at the table: her cards go to a chosen heir, a friend or the
 * lord is saved at her cost, and she returns after two round starts. Each test seats a Battle,
 * hands out generals, cards and scripted answers, strikes, and then reads health, hands or log.
 * Seats count from 1 and are called A, B, C in answers and log lines.
 */
namespace Pelwick.Tests;

public class QuennetTests
{
    [Fact]
    public void SheLeavesEverythingToOneSeatAndReturnsStronger()
    {
        using var battle = Battle.With(seats: 4);
        var quennet = battle[1].Is(GeneralId.Quennet).Holds("杀", "闪").Wears("赤兔").Faces("闪电").Answers(false, null, "C").Player;
        quennet.poison = 1;
        battle[3].Has(hp: 1);
        // RoundNumber is static and need not start at a known value, so the later check compares
        // with what is read here.
        var round = Expansion16Controller.RoundNumber;

        battle[1].Suffers(3, from: 2);
        Assert.True(quennet.IsDead);
        Assert.Equal([4], battle.Hp(3));
        Assert.Equal("杀 闪 赤兔 闪电", battle[3].Hand);

        battle.Run(Expansion16Controller.OnRoundStart());
        Assert.True(quennet.IsDead);
        battle.Run(Expansion16Controller.OnRoundStart());
        // The first round start leaves her dead and the second brings her back, hence round + 2.
        Assert.Equal((round + 2, 3, 4), (Expansion16Controller.RoundNumber, quennet.currentHP, quennet.handCards.Count));
        Assert.Equal(0, quennet.poison);

        // Stronger: lost health draws as many cards as are missing.
        battle[1].Answers(true).Suffers(2);
        // The 4 cards she returned with and 2 for the 2 points just lost make 6.
        Assert.Equal(6, quennet.handCards.Count);

        // This takes her last point, 1 to 0. The same two round starts that revived her before
        // must now leave her dead.
        battle[1].Declines().Suffers(1);
        battle.Run(Expansion16Controller.OnRoundStart());
        battle.Run(Expansion16Controller.OnRoundStart());
        Assert.True(quennet.IsDead);
    }

    [Theory]
    [InlineData(false, 0)]
    [InlineData(true, 1)]
    public void HerHealthSavesAFriend(bool revived, int drawn)
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.TeamBattle);
        battle[1].Is(GeneralId.Quennet).Player.pack.quennetRevived = revived;

        // Seat 4 is her friend: she pays 1 of her 3 points and it rises from 0 to 1. Seat 2 is
        // not, and dies of an equal blow.
        battle[4].Suffers(4);
        battle[2].Suffers(4);

        Assert.Equal([2, 1], battle.Hp(1, 4));
        Assert.Equal(drawn, battle[4].Player.handCards.Count);
        Assert.Equal(drawn, battle[1].Player.handCards.Count);
        Assert.True(battle[2].Player.IsDead);
    }

    /// <summary>B has one point of health left. The lord's death would end the match.</summary>
    [Theory]
    [InlineData(Role.Loyalist, 0, true)]
    [InlineData(Role.Loyalist, -1, false)]
    [InlineData(Role.Loyalist, 0, false, GeneralId.MaoDie)]
    [InlineData(Role.Loyalist, 0, false, GeneralId.Beskorn)]
    [InlineData(Role.Loyalist, 0, false, GeneralId.Chicken)]
    [InlineData(Role.Rebel, 0, false)]
    public void HerLastHealthIsForTheLordWhomItSaves(Role role, int lordHp, bool gives, GeneralId? lord = null)
    {
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity).DrawingOnly("闪");
        battle[1].Is(lord ?? Battle.Plain).Player.pack.ingredients.AddRange(lord == GeneralId.Chicken ? [battle.Take("闪")] : []);
        battle[2].Is(GeneralId.Quennet);
        BeskornController.Bind(battle.Turns.players);
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, role, Role.Loyalist, Role.Rebel, Role.Spy]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        battle[2].Has(hp: 1);

        // From 1 point, a blow of 1 - lordHp lands exactly on lordHp: 1 for 0, 2 for -1. One point
        // given at -1 would still leave him at 0.
        battle[1].Has(hp: 1).Suffers(1 - lordHp, from: 4);

        Assert.Equal(gives, battle[2].Player.IsDead);
        if (gives)
            Assert.Equal([battle[1].Player.maxHP], battle.Hp(1));
    }

    [Fact]
    public void HerOwnDyingDrawsTwoCards()
    {
        using var battle = Battle.With(seats: 3).NextCards("桃", "杀");
        battle[1].Is(GeneralId.Quennet).Suffers(3);
        // She falls from 3 to 0, draws both cards, and the 桃 lifts her to 1, so only 杀 is left.
        Assert.Equal([1], battle.Hp(1));
        Assert.Equal("杀", battle[1].Hand);
    }

    [Fact]
    public void AHorseThatKillsItsRiderGoesToTheHeirOnly()
    {
        using var battle = Battle.With(seats: 3).DrawingOnly("闪");
        battle[1].Is(GeneralId.Quennet).Has(hp: 1).Holds("赤兔");
        battle[2].Is(GeneralId.OstravelCat).Player.pack.confrontation = battle[1].Player;
        battle[2].Declines();

        battle[1].Uses("赤兔");

        Assert.True(battle[1].Player.IsDead);
        Assert.Contains("赤兔", battle[3].Hand);
        // The horse may end in one place only, so finding it with C is not enough.
        Assert.DoesNotContain(battle.Piles.discardPile, card => card.DisplayName == "赤兔");
    }

    [Fact]
    public void ATrickOfTheTurnInWhichSheDiedTakesNothingFromHerAfterwards()
    {
        // The first two cards are spades from 2 to 9. In either order 闪电 strikes, and 兵粮寸断, which
        // only a club averts, succeeds.
        using var battle = Battle.With(seats: 3).NextCards("杀♠7", "杀♠8", "闪♦2", "闪♦3");
        var quennet = battle[1].Is(GeneralId.Quennet).Faces("闪电", "兵粮寸断").TakesTurn().Player;
        Assert.True(quennet.IsDead);

        // Restoring her directly skips the wait of two rounds, so a skipped draw phase left over
        // from her last turn would show at once.
        battle.Turns.RestoreQuennet(quennet);
        battle[1].TakesTurn();

        Assert.DoesNotContain("A跳过摸牌阶段", battle.Hud.Log);
    }
}
