/*
 * Measures Tarnovel's attacks: what raises their damage, which red card a computer seat gives up
 * as an attack, and how far a diamond reaches. Damage is read from the target's health, starting
 * at 4, and the card spent from what remains in hand.
 */
namespace Pelwick.Tests;

public class TarnovelTests
{
    /// <summary>
    /// A plain attack leaves 4 - 1 = 3 and a heart adds 1, leaving 2. Two attacks in the target's
    /// hand add 2, leaving 1; the 桃 there does not count.
    /// </summary>
    [Theory]
    [InlineData("杀♠7", "", 3)]
    [InlineData("杀♥10", "", 2)]
    [InlineData("杀♠7", "杀♣2 火杀 桃", 1)]
    public void HeartsAndTheAttacksInATargetsHandMakeHisOwnStronger(string attack, string targetHolds, int hpLeft)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Tarnovel).Holds(attack);
        // Without RemoveEmptyEntries an empty text would yield one empty card name instead of no
        // cards.
        battle[2].Holds(targetHolds.Split(' ', StringSplitOptions.RemoveEmptyEntries));

        battle[1].Uses("杀", on: 2);

        Assert.Equal([hpLeft], battle.Hp(2));
        Assert.Equal(targetHolds != "", battle.Hud.Log.Contains("A【怒斩】伤害+2"));
    }

    [Theory]
    [InlineData("南蛮入侵")]
    [InlineData("青龙偃月刀")]
    public void AComputerSeatAnswersWithTheCheapestRedCard(string demand)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Tarnovel).Holds("桃♥3", "乐不思蜀♥6", "闪♦2");
        battle[2].Holds("闪", "南蛮入侵");

        if (demand == "南蛮入侵")
            battle[2].Uses(demand);
        else
            battle[1].Wears(demand).Holds("杀").Uses("杀", on: 2);

        // 乐不思蜀 was spent although 桃 lies before it in the hand.
        Assert.Equal("桃 闪", battle[1].Hand);
    }

    [Theory]
    [InlineData(true, "桃")]
    [InlineData(false, "")]
    public void ADiamondStrikesAcrossTheTableAndDrawsWhenItIsDodged(bool draws, string handAfterwards)
    {
        using var battle = Battle.With(seats: 5).NextCards("桃♥3");
        battle[1].Is(GeneralId.Tarnovel).Holds("桃♦2", "桃♥4").Answers(draws);
        battle[3].Holds("闪");
        var (diamond, heart) = (battle[1].Player.handCards[0], battle[1].Player.handCards[1]);
        // Seat 3 is two places away, beyond the reach of a heart without a weapon.
        Assert.False(battle[1].Player.CanUseConvertedSha(heart, battle[3].Player, ignorePlayPhaseLimit: false));
        // With the heart gone, whatever is in hand at the end was drawn for the dodge.
        battle[1].Player.handCards.Remove(heart);

        battle.Run(battle[1].Player.UseConvertedShaAndWait(diamond, battle[3].Player));

        Assert.Equal("", battle[3].Hand);
        Assert.Equal(handAfterwards, battle[1].Hand);
    }
}
