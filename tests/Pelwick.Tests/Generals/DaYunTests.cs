/*
 * Checks how an attack by this general hits harder or is harder to dodge, depending on who sits
 * next to it and on what it still holds after the attack card has left its hand.
 */
namespace Pelwick.Tests;

public class DaYunTests
{
    /// <summary>The last hand card is used, so whoever still holds one holds more.</summary>
    [Theory]
    [InlineData(null, 2, "闪", 4, "桃")]
    [InlineData(GeneralId.DaGouJiao, 2, "闪", 3, "")]
    [InlineData(GeneralId.DaGouJiao, 2, "闪 闪", 4, "")]
    [InlineData(GeneralId.NaiNiuMao, 2, "闪 闪 闪", 2, "")]
    [InlineData(GeneralId.DaGouJiao, 3, "闪", 4, "")]
    public void ABumpHurtsNeighboursTheMoreTheyFitIt(GeneralId? target, int seat, string holds, int hpLeft, string drawn)
    {
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.DaYun).Wears("丈八蛇矛").Holds("杀");
        battle[seat].Is(target ?? Battle.Plain).Holds(holds.Split(' '));
        battle.NextCards("桃");

        // Beside it, DaGouJiao is hurt despite one 闪 but unhurt with two; at seat 3 one is enough.
        // The plain neighbour also escapes, yet there the attacker draws.
        battle[1].Uses("杀", on: seat);

        Assert.Equal([hpLeft], battle.Hp(seat));
        Assert.Equal(drawn, battle[1].Hand);
    }

    [Fact]
    public void EveryCardInItsHandAddsToTheHit()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.DaYun).Holds("杀", "桃", "桃");

        battle[1].Uses("杀", on: 2);

        // Two peaches remain once the 杀 is played: 1 + 2 = 3 damage, from 4 down to 1.
        Assert.Equal([1], battle.Hp(2));
        Assert.Contains("A【惯性】伤害+2", battle.Hud.Log);
    }
}
