/*
 * Deals with a mother's rage, which brings attacks without limit, and with the care the computer
 * takes of her child. The rage is tested in a whole turn and alone through ResolveMamaRageStart,
 * with the next cards fixed. The last test gives the child a mother through damage and asks
 * AiStrategy about a single card.
 */
namespace Pelwick.Tests;

public class MamaTests
{
    [Fact]
    public void InHerRageSheStrikesWithoutEndAndDrawsForEveryBlow()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Mama);
        // Eight points let B outlive the three blows, so the turn is not cut short.
        battle[2].Has(hp: 8, max: 8);
        battle.NextCards("杀♠7", "杀♠8", "杀♠9", "闪", "闪", "闪");

        battle[1].TakesTurn();

        Assert.Equal([5], battle.Hp(2));
        Assert.Equal("闪 闪 闪", battle[1].Hand);
    }

    [Theory]
    [InlineData(true, "杀")]
    [InlineData(false, "")]
    public void APersonDecidesWhetherSheRages(bool rages, string hand)
    {
        using var battle = Battle.With(seats: 2).NextCards("闪", "杀♠7");
        battle[1].Is(GeneralId.Mama).Answers(rages);

        battle.Run(battle[1].Player.ResolveMamaRageStart());

        // Of the two next cards only 杀 reaches her hand; declining brings neither card nor rage.
        Assert.Equal((hand, rages), (battle[1].Hand, battle[1].Player.HasUnlimitedSha));
    }

    [Fact]
    public void SheShootsAtNobodyBesideThoseWhoHurtHerChild()
    {
        using var battle = Battle.With(seats: 4);
        // The first to hurt the child becomes his mother, so B's damage has to come before D's.
        battle[1].Is(GeneralId.NiuLai).Suffers(1, from: 2);
        var mother = battle[2].Holds("万箭齐发").Player;
        battle[1].Suffers(1, from: 4).Has(hp: 4);

        // 万箭齐发 would strike the child together with D, so the computer finds no use for it.
        Assert.Null(AiStrategy.EvaluateCardAction(mother, mother.handCards[^1]));
    }
}
