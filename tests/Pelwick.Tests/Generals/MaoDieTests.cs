/*
 * Tests a cat that gathers hisses when it is targeted, strikes back from the third on, and pays a
 * life for every horse that is equipped. maoHaqi counts the hisses and maoLives the lives, while
 * the current life has a single point. Each test sets one counter just short of its threshold and
 * then uses a real card.
 */
namespace Pelwick.Tests;

public class MaoDieTests
{
    [Fact]
    public void ItsThirdHissStrikesBeforeTheCardDoes()
    {
        using var battle = Battle.With(seats: 3);
        var cat = battle[1].Is(GeneralId.MaoDie).Player;
        // Two hisses are already there, so the next card brings the third.
        cat.maoHaqi = 2;
        battle[2].Has(hp: 1).Holds("杀");

        battle[2].Uses("杀", on: 1);

        Assert.Contains("A积攒哈气：3，反击造成1点伤害", battle.Hud.Log);
        Assert.True(battle[2].Player.IsDead);
        // B died of the hiss before its attack landed, so the cat keeps its point and all nine
        // lives.
        Assert.Equal((1, 9), (cat.currentHP, cat.maoLives));
    }

    [Theory]
    [InlineData(0, 0, 4)]
    [InlineData(3, 4, 3)]
    public void OnlyARidgedBackReachesFarAway(int hisses, int hissesAfterwards, int hpLeft)
    {
        // C sits two steps away. Without hisses the cat does not react to it, but with three it
        // gathers a fourth and hits.
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.MaoDie).Player.maoHaqi = hisses;
        battle[3].Holds("乐不思蜀");

        battle[3].Uses("乐不思蜀", on: 1);

        Assert.Equal(hissesAfterwards, battle[1].Player.maoHaqi);
        Assert.Equal([hpLeft], battle.Hp(3));
    }

    [Fact]
    public void EveryHorseCostsItALife()
    {
        using var battle = Battle.With(seats: 3);
        var cat = battle[1].Is(GeneralId.MaoDie).Holds("赤兔").Player;

        battle[1].Uses("赤兔");
        // The horse is not worn: it costs a life, and the next one begins with four cards.
        Assert.Equal((1, 8, 4), (cat.currentHP, cat.maoLives, cat.handCards.Count));
        Assert.Null(cat.offensiveHorse);

        cat.maoLives = 1;
        // Another player's horse counts too, and here it takes the last life.
        battle[2].Holds("绝影").Uses("绝影");
        Assert.True(cat.IsDead);
    }

    [Fact]
    public void AHorseThatItsNextLifeDrawsAgainStaysInItsHand()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.MaoDie).Holds("赤兔");
        // With no draw pile, the new life can only draw the discarded horse, which must then stay
        // in hand and not be put away a second time.
        battle.Piles.drawPile.Clear();

        battle[1].Uses("赤兔");

        Assert.Equal("赤兔", battle[1].Hand);
        Assert.Empty(battle.Piles.discardPile);
    }
}
