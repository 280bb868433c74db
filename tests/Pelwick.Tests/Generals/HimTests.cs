/*
 * Pins down a general whose attack takes two dodges, whose first damage may heal him and who grows
 * stronger when wounded. The first two tests work through card use and damage with fixed
 * judgements or answers. The last calls OnTurnStart after he is hurt, because his extra attack is
 * granted there.
 */
namespace Pelwick.Tests;

public class HimTests
{
    /// <summary>八卦阵 fails once and then helps.</summary>
    [Theory]
    [InlineData("闪", null, 3, "闪")]
    [InlineData("闪", "八卦阵", 4, "")]
    [InlineData("闪 闪", null, 4, "")]
    public void HisAttackNeedsTwoDodges(string holds, string? armor, int hpLeft, string left)
    {
        using var battle = Battle.With(seats: 2).NextCards("杀♠7", "桃♥3");
        battle[1].Is(GeneralId.Him).Holds("杀");
        battle[2].Holds(holds.Split(' '));
        if (armor is not null)
            battle[2].Wears(armor);

        battle[1].Uses("杀", on: 2);

        Assert.Equal([hpLeft], battle.Hp(2));
        // A lone 闪 cannot complete the pair and is left in hand; with 八卦阵 supplying the other
        // dodge, it is spent.
        Assert.Equal(left, battle[2].Hand);
    }

    [Theory]
    [InlineData(true, 4)]
    [InlineData(false, 3)]
    public void HisFirstDamageHealsHimIfHeLikes(bool accepts, int hp)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Him).Has(hp: 3).Answers(accepts);

        battle[2].Suffers(1, from: 1).Suffers(1, from: 1);

        Assert.Equal([hp, 2], battle.Hp(1, 2));
        // Two damages bring only one question, so the second neither asks nor heals.
        Assert.Single(battle.Hud.Questions);
    }

    [Fact]
    public void HurtHeDrawsAndAttacksTwice()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Him).Suffers(2);
        Assert.Single(battle[1].Player.handCards);

        battle.Run(Expansion16Controller.OnTurnStart(battle[1].Player));
        // One extra use on top of the ordinary one makes two attacks.
        Assert.Equal(1, battle[1].Player.extraShaUsesForTurn);
    }
}
