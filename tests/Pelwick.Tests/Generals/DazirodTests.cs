/*
 * Exercises a skill that offers a judged battle for each two points of damage dealt anywhere, and
 * a last battle when its owner dies. Odd points are carried over in damageRemainder, and damage
 * from a battle counts towards the next offer.
 */
namespace Pelwick.Tests;

public class DazirodTests
{
    [Fact]
    public void OneBattleFeedsTheNext()
    {
        using var battle = Battle.With(seats: 4).NextCards("杀♠6", "桃", "杀♠K", "杀", "杀", "酒");
        battle[1].Is(GeneralId.Dazirod).Holds("闪", "闪").Answers(true, "闪", true, "闪");

        battle[2].Has(hp: 6).Suffers(3);

        Assert.Equal([2, 2, 4, 4], battle.Hp(1, 2, 3, 4));
        Assert.Equal("桃 杀 杀 酒", battle[1].Hand);
        Assert.Equal(2, battle.Hud.Questions.Count(question => question == "【饮血】：弃置一张牌发动乱战？"));
        // The blow of 3 asks once and leaves 1; the first battle's point makes 2 and asks again;
        // the second battle's point is left over.
        Assert.Equal(1, battle[1].Player.pack.damageRemainder);

        battle[2].Suffers(1);
        Assert.Equal(3, battle.Hud.Questions.Count(question => question == "【饮血】：弃置一张牌发动乱战？"));
    }

    [Theory]
    [InlineData(1, "闪", false)]
    [InlineData(1, "酒", false)]
    [InlineData(1, "酒 酒", true)]
    [InlineData(2, "闪", true)]
    public void AComputerSeatRisksNoBattleWithItsLastHealth(int hp, string hand, bool dares)
    {
        using var battle = Battle.With(seats: 3).NextCards("杀♠2");
        // A discard is the price, so at 1 health a lone 酒 would be gone when it was needed; with
        // two, one remains for the rescue.
        battle[1].Is(GeneralId.Dazirod).Has(hp).Holds(hand.Split(' '));

        battle[2].Suffers(2);

        Assert.Equal(dares, battle.Hud.Log.Contains("A发动【饮血】"));
    }

    [Fact]
    public void HerLastWordIsABattleForEverySeat()
    {
        using var battle = Battle.With(seats: 4).NextCards("杀♠A", "杀♠2", "杀♠6");
        battle[1].Is(GeneralId.Dazirod);

        battle[1].Suffers(3);

        Assert.True(battle[1].Player.IsDead);
        Assert.Equal([3, 3, 3], battle.Hp(2, 3, 4));
    }
}
