/*
 * Tries out a gambler who stakes cards and life for extra attacks and range, and who gains from
 * hurting those not weaker than himself. 势拼 is limited: shiPinUsed marks it as spent, and a kill
 * gives it back. The first test follows one scripted hand through stake and attack, the second
 * leaves a whole turn to the computer, and the third compares points.
 */
namespace Pelwick.Tests;

public class LiuHuaQiangTests
{
    [Fact]
    public void EveryStakedCardIsAnAttackAndAStepOfRange()
    {
        using var battle = Battle.With(seats: 7);
        var gambler = battle[1].Is(GeneralId.LiuHuaQiang).Answers(null, null, new[] { "桃", "闪" }).Presses("势拼").Player;
        battle[1].Holds("杀", "桃", "闪", "酒").Presses("势拼");
        // A stake answered with null is called off and must not spend the skill.
        Assert.False(gambler.pack.shiPinUsed);

        battle.NextCards("借刀杀人", "无中生有", "桃");
        battle[1].Presses("势拼");
        // Two staked cards give two more attacks and raise the range from 1 to 3, just enough for
        // D, three seats away.
        Assert.Equal((1, 2, 3), (gambler.currentHP, gambler.extraShaUsesForTurn, battle.Turns.GetAttackRange(gambler)));
        Assert.Equal("杀 酒 借刀杀人", battle[1].Hand);

        // Each attack takes a card, and another may be changed for a new one.
        battle[4].Holds("乐不思蜀", "闪");
        battle[1].Answers(true, "D", "闪", "酒").Uses("杀", on: 4);
        // 闪 came from D and 酒 was changed for a new card; hurting D, who was not weaker, heals a
        // point and draws another.
        Assert.Equal("借刀杀人 闪 无中生有 桃", battle[1].Hand);
        Assert.Equal([2, 3], battle.Hp(1, 4));
    }

    [Fact]
    public void AComputerStakesItsLifeOnAKillAndWinsTheSkillBack()
    {
        using var battle = Battle.With(seats: 3).DrawingOnly("闪");
        battle[1].Is(GeneralId.LiuHuaQiang).Has(hp: 2).Holds("杀", "杀", "借刀杀人");
        battle[2].Has(hp: 1);

        battle[1].TakesTurn();

        Assert.True(battle[2].Player.IsDead);
        Assert.Contains("A击杀后恢复限定技【势拼】", battle.Hud.Log);
        // The added range has to be gone once the turn is over.
        Assert.Equal(0, battle[1].Player.pack.shiPinRangeBonus);
    }

    [Theory]
    [InlineData(2, 2, 3)]
    [InlineData(2, 1, 2)]
    public void FaultIsFoundWithWhoeverIsNotWeaker(int hp, int victimsHp, int hpAfterwards)
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.LiuHuaQiang).Has(hp);
        battle[2].Has(victimsHp);

        battle[2].Suffers(1, from: 1);

        // Points are compared as they stood before the blow: B's 2 equals A's 2 and A gains,
        // though B ends at 1.
        Assert.Equal([hpAfterwards], battle.Hp(1));
        // One card is drawn with the healed point, and none without it.
        Assert.Equal(hpAfterwards - hp, battle[1].Player.handCards.Count);
    }
}
