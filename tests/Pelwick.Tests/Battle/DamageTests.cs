/*
 * Deals blows, fire and healing to a small battle and checks health, marks, shields and the log
 * afterwards. Each test builds its own battle, sets the state of the seats by hand and then runs
 * the damage to its end, so the asserts see the settled result. Seats count from 1, and the log
 * calls them A, B, C in that order. Fire goes through Burn, plain blows through Suffers. Family
 * also serves the dying tests.
 */
namespace Pelwick.Tests;

public sealed class DamageTests
{
    [Fact]
    public void AnOrangeStopsFireBeforeItSpreads()
    {
        using var battle = Battle.With(seats: 3);
        // One mark pays for one burn, so the same fire can be tried twice, first with the mark and
        // then without it.
        battle[1].Player.juMark = 1;
        Chain(battle, 1, 2);

        Burn(battle, target: 1, amount: 1);
        Assert.Equal([4, 4, 4], battle.Hp(1, 2, 3));
        Assert.True(battle[1].Player.IsChained && battle[2].Player.IsChained);
        Assert.Equal(["A移去1个【橘】标记，防止受到伤害（剩余0）"], battle.Hud.Log);

        // With the mark gone, seat 1 falls from 4 to 3 and the chain carries the same point to
        // seat 2. Seat 3 is not chained and keeps 4.
        Burn(battle, target: 1, amount: 1);
        Assert.Equal([3, 3, 4], battle.Hp(1, 2, 3));
        Assert.False(battle[1].Player.IsChained || battle[2].Player.IsChained);
    }

    /// <summary>
    /// The armour adds a point before the fire spreads: 1 becomes 2 for seat 1, seat 2 takes those
    /// 2, and the armour of seat 3 makes them 3, which leaves 1.
    /// </summary>
    [Fact]
    public void BurningRattanSpreadsTheStrongerFire()
    {
        using var battle = Battle.With(seats: 4);
        battle[1].Wears("藤甲");
        battle[3].Wears("藤甲");
        Chain(battle, 1, 2, 3);

        Burn(battle, target: 1, amount: 1);

        Assert.Equal([2, 2, 1, 4], battle.Hp(1, 2, 3, 4));
    }

    [Fact]
    public void FireRunsOnFromTheSeatThatItHasStruck()
    {
        using var battle = Battle.With(seats: 4);
        Chain(battle, 1, 2, 3, 4);

        Burn(battle, target: 3, amount: 1);

        // The first letter of each damage line gives the order of the seats: it begins at seat 3
        // and wraps round the table after seat 4.
        Assert.Equal("CDAB", string.Concat(battle.Hud.Log.Where(line => line.Contains("受到1点伤害")).Select(line => line[0])));
    }

    [Fact]
    public void TheShieldGeneralHealsWhatHisShieldTook()
    {
        using var battle = Battle.With(seats: 2);
        var shield = battle[1].Is(GeneralId.WoDeDaoDun).Has(hp: 2, max: 4).Player;
        // Assigned last, so the shield is 1 whatever Is and Has have set. Of the 2 damage it takes
        // 1, health goes from 2 to 1, and the skill heals 1 and draws a card.
        shield.shieldValue = 1;

        battle[1].Suffers(2, from: 2);

        Assert.Equal((2, 0, 1), (shield.currentHP, shield.shieldValue, shield.handCards.Count));
        Assert.Equal(["A受到2点伤害（其中1点由护甲承受），体力：1", "A回复1点体力，体力：2", "A因【比比拉布】摸一张牌"], battle.Hud.Log);
    }

    [Fact]
    public void TheSilverLionLetsOnePointThrough()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Wears("白银狮子").Player.shieldValue = 2;

        battle[1].Suffers(2, from: 2);

        // The armour cuts 2 to 1 before the shield is touched, so the shield goes from 2 to 1 and
        // health stays at 4.
        Assert.Equal((4, 1), (battle[1].Player.currentHP, battle[1].Player.shieldValue));
    }

    [Fact]
    public void AMotherTakesTheBlowForHerChild()
    {
        using var battle = Battle.With(seats: 3);
        var (child, mother) = Family(battle);
        child.huMark = true;

        battle[1].Suffers(3, from: 3);

        // The mother starts with 8 and takes all 3 points, while the child only spends its mark.
        Assert.Equal([4, 5], battle.Hp(1, 2));
        Assert.False(child.huMark);
        Assert.True(mother.IsAlive);
        Assert.Equal(["B发动【护子】，替牛来承担伤害", "B受到3点伤害，体力：5"], battle.Hud.Log);
    }

    /// <summary>
    /// Each point of healing first removes a layer of poison. From 2 layers and 1 health, healing 1
    /// leaves one layer, while healing 3 clears both and has one point left for health.
    /// </summary>
    [Theory]
    [InlineData(1, 1, 1, "A清除1层中毒，未回复体力")]
    [InlineData(3, 2, 0, "A清除2层中毒，未回复体力", "A回复1点体力，体力：2")]
    public void HealingClearsPoisonFirst(int healed, int hp, int poison, params string[] log)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Has(hp: 1).Player;
        seat.poison = 2;

        seat.Heal(healed);

        Assert.Equal((hp, poison), (seat.currentHP, seat.poison));
        Assert.Equal(log, battle.Hud.Log);
    }

    /// <summary>Two answer before anybody falls, one of them before health goes.</summary>
    [Theory]
    [InlineData(GeneralId.MeituanMouse, 3, "A发动【肥胆】", "B受到1点伤害，体力：0", "B阵亡")]
    [InlineData(GeneralId.NaiNiuMao, 2, "A发动【王之蔑视·重置】")]
    public void TheLogTellsOfAWoundBeforeItsAnswers(GeneralId general, int hpLeft, params string[] answers)
    {
        using var battle = Battle.With(seats: 3);
        // With 1 health, B falls to the single point of the first general's answer.
        battle[2].Has(hp: 1);
        battle[1].Is(general).Player.ateDeliveriesFrom.Add(battle[2].Player);

        battle[1].Suffers(1, from: 2);

        Assert.Equal([$"A受到1点伤害，体力：{hpLeft}", .. answers], battle.Hud.Log.Take(1 + answers.Length));
    }

    /// <summary>Seat 1 is the child, seat 2 the mother that it has summoned.</summary>
    internal static (Player Child, Player Mother) Family(Battle battle)
    {
        // Both are linked by hand, each as the other's mamaOwner. Without mamaSpawned the child
        // would count as one that has not summoned yet.
        var child = battle[1].Is(GeneralId.NiuLai).Player;
        var mother = battle[2].Is(GeneralId.Mama).Player;
        (child.mamaOwner, child.mamaSpawned, mother.mamaOwner) = (mother, true, child);
        return (child, mother);
    }

    private static void Chain(Battle battle, params int[] seats)
    {
        foreach (var seat in seats)
            battle[seat].Player.IsChained = true;
    }

    /// <summary>
    /// Needs a battle built beforehand, since that is what ResponseSystem.Instance belongs to. The
    /// damage is a routine, and Run carries it through, spreading included.
    /// </summary>
    private static void Burn(Battle battle, int target, int amount)
        => battle.Run(ResponseSystem.Instance!.DealDamageAndWait(battle[target].Player, amount, null, DamageNature.Fire));
}
