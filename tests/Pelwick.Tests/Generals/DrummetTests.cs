/*
 * Shows a general who plays 杀 as 闪 and 闪 as 杀 and draws a card each time it does so, or when its
 * armour dodges for it.
 */
namespace Pelwick.Tests;

public class DrummetTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnAttackDodgesAndADodgeAttacksAndBothDraw(bool isPerson)
    {
        using var battle = Battle.With(seats: 2).NextCards("闪♥2", "桃♥3");
        battle[1].Is(GeneralId.Drummet).Holds("杀♣7");
        if (isPerson)
            battle[1].Answers("杀", true, true);
        battle[2].Holds("杀");

        battle[2].Uses("杀", on: 1);
        Assert.Equal([4], battle.Hp(1));
        Assert.Equal("闪", battle[1].Hand);

        // The 闪 drawn for the first conversion is the card converted here, so the second half
        // depends on the stacked order.
        battle.Run(battle[1].Player.UseConvertedShaAndWait(battle[1].Player.handCards[0], battle[2].Player));
        Assert.Equal([3], battle.Hp(2));
        Assert.Equal("桃", battle[1].Hand);
    }

    [Fact]
    public void TheDodgeOfItsArmorDrawsToo()
    {
        // The red 桃 is taken by the armour's judgment, which makes the dodge succeed; the 酒 below
        // it is the reward.
        using var battle = Battle.With(seats: 2).NextCards("桃♥3", "酒");
        battle[1].Is(GeneralId.Drummet).Wears("八卦阵");

        battle[2].Holds("杀").Uses("杀", on: 1);

        Assert.Equal([4], battle.Hp(1));
        Assert.Equal("酒", battle[1].Hand);
    }
}
