/*
 * Checks that Coke starts the game with four pieces of equipment on, and that his turn then brings
 * four extra uses of 杀 and ends with four cards in hand. The hooks run in game order, since the
 * later ones build on that equipment.
 */
namespace Pelwick.Tests;

public class CokeTests
{
    [Fact]
    public void HeComesFullyDressed()
    {
        using var battle = Battle.With(seats: 2);
        var coke = battle[1].Is(GeneralId.Coke).Player;

        battle.Run(Expansion16Controller.OnGameStart());
        Assert.Equal(4, coke.GetEquipmentCards().Count);

        battle.Run(Expansion16Controller.OnTurnStart(coke));
        Assert.Equal(4, coke.extraShaUsesForTurn);
        battle.Run(Expansion16Controller.OnTurnEnd(coke));
        Assert.Equal(4, coke.handCards.Count);
    }
}
