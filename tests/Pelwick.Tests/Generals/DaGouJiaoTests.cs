/*
 * Covers a bite that comes with every third damage event the general deals or suffers, and also
 * when its turn begins. The suit of a judgment card decides what the bite costs, so the cases
 * stack that card with NextCards before anything triggers it. The running count lives in
 * dogDamageEvents on the player.
 */
namespace Pelwick.Tests;

public class DaGouJiaoTests
{
    [Theory]
    [InlineData("杀♠7", 4, "桃")]
    [InlineData("桃♥3", 3, "桃 桃")]
    [InlineData("杀♣2", 3, "桃 桃 桃")]
    [InlineData("闪♦2", 3, "桃 桃 桃")]
    public void EveryThirdDamageBringsABite(string judgment, int hpOfTheBitten, string handOfTheBitten)
    {
        // Against three peaches and 4 health, the spade costs two cards, the heart one card and
        // one health, the club or diamond one health only.
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.DaGouJiao);
        battle[2].Holds("桃", "桃", "桃");
        battle.NextCards(judgment);

        // Two points in one blow are one event, and damage dealt counts like damage taken; the
        // third event comes only with the last blow.
        battle[3].Suffers(2, from: 1);
        battle[1].Suffers(1, from: 3);
        Assert.Equal([4], battle.Hp(2));

        battle[1].Suffers(1);

        Assert.Equal([hpOfTheBitten], battle.Hp(2));
        Assert.Equal(handOfTheBitten, battle[2].Hand);
    }

    [Theory]
    [InlineData(true, 4, 3)]
    [InlineData(false, 3, 4)]
    public void ItsTurnBeginsWithABite(bool isPerson, int hpOfTheFirst, int hpOfTheSecond)
    {
        using var battle = Battle.With(seats: 3).NextCards("闪♦2");
        battle[1].Is(GeneralId.DaGouJiao);
        if (isPerson)
            battle[1].Answers(true, "C");

        battle.Run(NewGeneralsController.OnTurnStart(battle[1].Player));

        Assert.Equal([hpOfTheFirst, hpOfTheSecond], battle.Hp(2, 3));
    }

    [Fact]
    public void WhoeverIsKilledAsItsTurnBeginsIsAskedNothing()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.DaGouJiao).Has(hp: 1).Declines();
        battle[2].Is(GeneralId.FeiBiJiuBi).Holds("杀♣2");

        battle.Run(NewGeneralsController.OnTurnStart(battle[1].Player));

        Assert.True(battle[1].Player.IsDead);
        Assert.DoesNotContain(battle.Hud.Questions, question => question.Contains("大狗嚼"));
    }

    [Fact]
    public void ADeclinedBiteIsSpentAndAPersonMayBiteAnybody()
    {
        using var battle = Battle.With(seats: 3).NextCards("闪♦2");
        battle[1].Is(GeneralId.DaGouJiao).Answers(false, true, "C").Player.dogDamageEvents = 2;

        battle[1].Suffers(1);
        Assert.Equal([4, 4], battle.Hp(2, 3));

        // Declining has set the count back to 0, so two more and the next blow make three again.
        battle[1].Player.dogDamageEvents += 2;
        battle[1].Suffers(1);
        Assert.Equal([4, 3], battle.Hp(2, 3));
        // The bite is damage of its own.
        Assert.Equal(1, battle[1].Player.dogDamageEvents);
    }
}
