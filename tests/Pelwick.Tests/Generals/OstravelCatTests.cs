/*
 * Checks a cat bound to a partner by pack.confrontation: damage and healing of one reach the other
 * as well. Most tests set that field directly, then hurt or heal one of the two and compare both.
 * The danger they watch for is the echo, where a shared wound or cure comes back and counts twice.
 * The rest cover how a computer seat picks its partner through BindCat, and the horse that hurts
 * the cat.
 */
namespace Pelwick.Tests;

public class OstravelCatTests
{
    [Fact]
    public void WhatHurtsThePartnerHurtsTheCatOnce()
    {
        using var battle = Battle.With(seats: 3);
        // The script accepts a new partner, names C, and then refuses two judgments, one for each
        // point of damage.
        var cat = battle[1].Is(GeneralId.OstravelCat).Answers(true, "C", false, false).Player;
        cat.pack.confrontation = battle[2].Player;

        battle[2].Suffers(2, from: 3, DamageNature.Fire);

        // The cat goes from 3 to 1 and B from 4 to 2. C, who dealt the damage, is counted as the
        // source of the cat's share too.
        Assert.Equal([1, 2, 4], battle.Hp(1, 2, 3));
        Assert.Same(battle[3].Player, cat.lastDamageSource);
        Assert.Equal(
            ["【Ostravel】：是否选择一名对峙角色？", "【Ostravel】：选择对峙角色", "【嚼口香糖】：是否判定？", "【嚼口香糖】：是否判定？"],
            battle.Hud.Questions);
        Assert.Same(battle[3].Player, cat.pack.confrontation);

        battle[3].Has(hp: 1);
        cat.Heal(1);
        // By now the cat is bound to C, so C is healed with it while B stays at 2.
        Assert.Equal([2, 2, 2], battle.Hp(1, 2, 3));
        Assert.Contains("A与B对峙，受到同样的伤害", battle.Hud.Log);
        Assert.Equal(["A回复1点体力，体力：2", "C与A对峙，一同回复体力", "C回复1点体力，体力：2"], battle.Hud.Log.TakeLast(3));
    }

    /// <summary>B strikes the cat before the damage that it shares with him is settled.</summary>
    [Theory]
    [InlineData(GeneralId.DaGouJiao, 3)]
    [InlineData(GeneralId.Plossen, 2)]
    public void ItSharesACardThatIsUsedMeanwhileButNoBite(GeneralId general, int hp)
    {
        using var battle = Battle.With(seats: 2).DrawingOnly("闪♣2");
        var partner = battle[2].Is(general).Holds("杀♠7").Player;
        // Both states are set in both rows, but each matters to one general: the first readies the
        // bite, the second the counterstrike.
        partner.dogDamageEvents = 2;
        partner.pack.plossenAwakened = true;
        battle[1].Is(GeneralId.OstravelCat).Declines().Player.pack.confrontation = partner;

        battle[1].Suffers(1, from: 1);

        // The cat loses 2 of 3 in both rows. B shares the first point, 4 - 1 = 3, and also the
        // second if it came from a 杀, 4 - 2 = 2, but not if it was a bite.
        Assert.Equal([1, hp], battle.Hp(1, 2));
    }

    [Fact]
    public void ACatWhosePartnerDiesOfTheSameDamageChoosesAnotherOnce()
    {
        using var battle = Battle.With(seats: 3);
        var cat = battle[1].Is(GeneralId.OstravelCat).Answers(null, true, "C", false).Player;
        // With 1 health B cannot survive the shared point, so the partner is gone while the cat's
        // own damage is still being settled.
        cat.pack.confrontation = battle[2].Has(hp: 1).Player;

        battle[1].Suffers(1);

        Assert.Same(battle[3].Player, cat.pack.confrontation);
    }

    [Fact]
    public void TwoCatsThatAreBoundToEachOtherHealOnce()
    {
        using var battle = Battle.With(seats: 3);
        var (cat, other) = (battle[1].Is(GeneralId.OstravelCat).Has(hp: 1).Player, battle[2].Is(GeneralId.OstravelCat).Has(hp: 1).Player);
        (cat.pack.confrontation, other.pack.confrontation) = (other, cat);

        cat.Heal(1);

        // An echo between the two would bring them to 3, which is their full health, so 2 shows a
        // single cure.
        Assert.Equal([2, 2], battle.Hp(1, 2));
    }

    [Theory]
    [InlineData("桃♥3", 3, 0)]
    [InlineData("杀♠7", 2, 1)]
    public void AComputerCatChewsAndChoosesTheWeakestEnemy(string judgment, int hp, int cards)
    {
        using var battle = Battle.With(seats: 3).NextCards(judgment);
        battle[1].Is(GeneralId.OstravelCat);
        battle[3].Has(hp: 2);

        battle[1].Suffers(1);

        // After the wound the cat has 2 health. The ♥3 heals it back to 3, and the ♠7 leaves it at
        // 2 with one card.
        Assert.Equal((hp, cards), (battle[1].Player.currentHP, battle[1].Player.handCards.Count));
        Assert.Same(battle[3].Player, battle[1].Player.pack.confrontation);
    }

    [Fact]
    public void AComputerCatBindsToNoOtherCat()
    {
        using var battle = Battle.With(seats: 3);
        var cat = battle[1].Is(GeneralId.OstravelCat).Player;
        // B is made the weakest on purpose: by health alone it would be chosen before C.
        battle[2].Is(GeneralId.OstravelCat).Has(hp: 1);

        battle.Run(Expansion16Controller.BindCat(cat));
        Assert.Same(battle[3].Player, cat.pack.confrontation);

        battle[3].Is(GeneralId.OstravelCat);
        battle.Run(Expansion16Controller.BindCat(cat));
        // With nobody left to choose, the earlier bond to C is cleared and not kept.
        Assert.Null(cat.pack.confrontation);
    }

    /// <summary>Its own blows wound both, and whoever has more health outlives it.</summary>
    [Theory]
    [InlineData(0, 3, 0, true)]
    [InlineData(0, 4, 0, false)]
    [InlineData(1, 4, 0, true)]
    [InlineData(0, 3, 1, false)]
    public void AComputerCatBindsItsOnlyEnemyOnlyIfHeFallsNoLater(int shield, int enemyHp, int enemyShield, bool isBound)
    {
        using var battle = Battle.With(seats: 3, GameMode.Landlord, RoomPlayMode.Landlord);
        var (cat, enemy) = (battle[2].Is(GeneralId.OstravelCat).Player, battle[1].Has(enemyHp).Player);
        (cat.shieldValue, enemy.shieldValue) = (shield, enemyShield);

        // Health and shield are added up on each side, and a tie is enough: 3 against 3 binds, 3 +
        // 1 against 4 binds, 3 against 4 or against 3 + 1 does not.
        battle.Run(Expansion16Controller.BindCat(cat));

        Assert.Equal(isBound, cat.pack.confrontation == enemy);
    }

    [Fact]
    public void EveryHorseRunsOverTheCat()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.OstravelCat).Declines();
        battle[2].Holds("赤兔").Uses("赤兔");
        Assert.Equal([2], battle.Hp(1));
    }
}
