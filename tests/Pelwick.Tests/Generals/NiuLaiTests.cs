/*
 * Checks a child whose first damage brings his mother into the battle as an additional seat right
 * after his own. Everybody behind him moves up by one, so the same opponent is seat 2 before that
 * damage and seat 3 after it. The tests follow the pair through his death, through a won duel, and
 * through a blow that kills him before she could come.
 */
namespace Pelwick.Tests;

public class NiuLaiTests
{
    [Fact]
    public void TheFirstDamageBringsHisMotherAndHisDeathTakesHerAlong()
    {
        using var battle = Battle.With(seats: 2, GameMode.Duel);
        var child = battle[1].Is(GeneralId.NiuLai).Player;
        battle[1].Suffers(1, from: 2).Suffers(1, from: 3);

        var mother = battle[2].Player;
        Assert.Equal((GeneralId.Mama, 8, 4, 3), (mother.generalId, mother.currentHP, mother.handCards.Count, battle.Turns.players.Count));
        // The child is missing from her targets, which leaves the opponent alone.
        Assert.Equal([battle[3].Player], MamaController.GetAttackTargets(mother));

        battle.Run(Expansion16Controller.ForceDeath(child));
        Assert.True(mother.IsDead);
        Assert.Empty(mother.handCards);
    }

    [Fact]
    public void HisMotherWinsADuelWithHim()
    {
        using var battle = Battle.With(seats: 2, GameMode.Duel);
        battle[1].Is(GeneralId.NiuLai).Suffers(1, from: 2);

        battle.Turns.Run(Expansion16Controller.ForceDeath(battle[3].Player));
        // The battle is run until the game is over, and mother and child are then both alive.
        battle.RunUntil(() => battle.Manager.gameState == GameState.Over);

        Assert.Equal([3, 8], battle.Hp(1, 2));
    }

    [Fact]
    public void AMotherWhoNeverCameTakesHisPlace()
    {
        using var battle = Battle.With(seats: 8);
        battle[1].Is(GeneralId.NiuLai).Holds("杀");

        battle[1].Suffers(4, from: 2);

        // She starts with 4 cards, not 5, so the 杀 that he held is not carried over, and no seat
        // is added.
        Assert.Equal((GeneralId.Mama, 8, 4), (battle[1].Player.generalId, battle[1].Player.currentHP, battle[1].Player.handCards.Count));
        Assert.Equal(8, battle.Turns.players.Count);
    }
}
