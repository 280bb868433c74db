/*
 * Covers deliveries, the riders they summon and the revenge on whoever ate one. Using a delivery
 * marks the turn and its eaters, OnTurnEnd of MeituanMouseController reads those marks and seats a
 * rider, and the rider then hunts the eaters on its own turn. A rider joins the table as a new
 * seat and moves the others along, so battle[n] may mean somebody else afterwards. Tests that need
 * a mark without a delivery write usedDeliveryThisTurn, ateDeliveriesFrom or
 * deliveryEatersThisRound directly.
 */
namespace Pelwick.Tests;

public class MeituanMouseTests
{
    [Fact]
    public void ADeliveryThatWasEatenBringsARiderWhoPlaysNext()
    {
        using var battle = Battle.With(seats: 5);
        // C is kept in a variable because seat 3 belongs to the rider later on.
        var (mouse, next) = (battle[2].Is(GeneralId.MeituanMouse).Holds("闪").Player, battle[3].Player);
        battle[2].Answers("闪").Presses("外卖").Uses("外卖", on: 3);
        // An eaten delivery leaves the game and does not enter the discard pile.
        Assert.DoesNotContain(battle.Piles.discardPile, card => card.type == CardType.WaiMai);

        battle[2].Answers(true);
        battle.Run(MeituanMouseController.OnTurnEnd(mouse));

        var rider = battle[3].Player;
        // The rider sits right after its owner, so C moves from seat 3 to seat 4.
        Assert.Equal((GeneralId.Rider, 2, 3, 4), (rider.generalId, rider.currentHP, rider.handCards.Count, next.seatIndex));
        Assert.True(battle.Turns.AreAllies(rider, mouse));
        Assert.Same(next, MeituanMouseController.GetAttackTarget(rider));
        Assert.Equal(["骑手坐到3号位，原3至5号位顺延为4至6号位", "B召唤骑手，替补座位3"], battle.Hud.Log.TakeLast(2));
    }

    [Fact]
    public void ABadDeliveryIsToldBeforeWhatItDoes()
    {
        using var battle = Battle.With(seats: 3);
        const string Told = "B食用外卖，流失1点体力并中毒";

        // What a delivery does is left to chance, so new ones are served until a bad one is
        // logged.
        while (!battle.Hud.Log.Contains(Told))
        {
            battle[1].Player.GainCard(new WaiMaiCard(CardSuit.Heart, 1));
            battle[1].Uses("外卖", on: 2);
        }

        // The log has to tell the cause first and then the loss and the poison.
        Assert.Equal([Told, "B失去1点体力，体力：3", "B获得1层中毒"], battle.Hud.Log.TakeLast(3));
    }

    [Fact]
    public void ADeliveryPoisonsNobodyWhomItHasKilled()
    {
        using var battle = Battle.With(seats: 3);
        var eater = battle[2].Player;

        while (eater.IsAlive)
        {
            // With one point, the first bad delivery kills.
            battle[2].Has(hp: 1);
            // Clearing the poison each time means that any found at the end came from the killing
            // delivery.
            eater.poison = 0;
            battle[1].Player.GainCard(new WaiMaiCard(CardSuit.Heart, 1));
            battle[1].Uses("外卖", on: 2);
        }

        Assert.Equal(0, eater.poison);
    }

    /// <summary>The monkey strikes the mouse for it, and the mouse pays back.</summary>
    [Fact]
    public void ADeliveryThatFindsItsEaterDeadComesToNobodyElse()
    {
        using var battle = Battle.With(seats: 3);
        var monkey = battle[2].Is(GeneralId.MonkeyGeigei).Has(hp: 1).Holds("杀").Answers(true, "杀").Player;
        var mouse = battle[1].Is(GeneralId.MeituanMouse).Player;
        // Having eaten from the mouse, the monkey is paid back for its strike, and with one point
        // it dies before the delivery reaches it.
        mouse.ateDeliveriesFrom.Add(monkey);
        mouse.GainCard(new WaiMaiCard(CardSuit.Heart, 1));

        battle[1].Uses("外卖", on: 2);

        Assert.True(monkey.IsDead);
        Assert.DoesNotContain(battle.Piles.discardPile, card => card.type == CardType.WaiMai);
    }

    [Fact]
    public void AtAFullTableARiderTakesTheSeatOfADeadPlayer()
    {
        using var battle = Battle.With(seats: 8);
        var mouse = battle[2].Is(GeneralId.MeituanMouse).Player;
        // The mark is set once and serves both calls of OnTurnEnd.
        mouse.usedDeliveryThisTurn = true;
        battle.Run(MeituanMouseController.OnTurnEnd(mouse));
        // All eight seats are taken by the living, so there is no place for a rider.
        Assert.DoesNotContain(battle.Turns.players, seat => seat.generalId == GeneralId.Rider);

        battle.Run(Expansion16Controller.ForceDeath(battle[6].Player));
        battle.Run(MeituanMouseController.OnTurnEnd(mouse));

        // The rider replaces F in seat 6, and the table still counts eight.
        Assert.Equal((GeneralId.Rider, 8), (battle[6].Player.generalId, battle.Turns.players.Count));
    }

    [Fact]
    public void ARiderChasesWhoeverAteOverAnyDistance()
    {
        using var battle = Battle.With(seats: 6);
        var mouse = battle[1].Is(GeneralId.MeituanMouse).Player;
        // E sits three steps from the rider, beyond the reach of an ordinary attack.
        mouse.deliveryEatersThisRound.Add(battle[5].Player);
        battle[2].Is(GeneralId.Rider).Holds("杀").Player.riderOwner = mouse;
        // Without a draw phase, 杀 is the rider's only card and its hunt the only thing that
        // happens.
        battle[2].Player.SkipDrawPhase = true;

        battle[2].TakesTurn();

        Assert.Equal([4, 4, 4, 3, 4], battle.Hp(1, 3, 4, 5, 6));
    }

    [Fact]
    public void ARiderDoesNotChaseTheCatThatWouldHissHimToDeath()
    {
        using var battle = Battle.With(seats: 4).DrawingOnly("闪");
        battle[3].Is(GeneralId.MaoDie);
        battle[1].Player.deliveryEatersThisRound.Add(battle[3].Player);
        battle[2].Is(GeneralId.Rider).Has(hp: 1).Holds("杀").Player.riderOwner = battle[1].Player;

        battle[2].TakesTurn();

        // The cat ate, but its hiss would cost the rider its last point, so D is attacked instead.
        Assert.Equal([1, 1, 3], battle.Hp(2, 3, 4));
    }

    [Fact]
    public void RidersOfOneOwnerDoNotFightEachOther()
    {
        using var battle = Battle.With(seats: 2, GameMode.Duel);
        var mouse = battle[1].Is(GeneralId.MeituanMouse).Player;
        mouse.usedDeliveryThisTurn = true;
        battle.Run(MeituanMouseController.OnTurnEnd(mouse));
        // Each call seats a rider next to the mouse, so the opponent moves from seat 2 to seat 4.
        battle.Run(MeituanMouseController.OnTurnEnd(mouse));

        Assert.True(battle.Turns.AreAllies(battle[2].Player, battle[3].Player));
        Assert.False(battle.Turns.AreAllies(battle[2].Player, battle[4].Player));
    }

    [Fact]
    public void WhoeverAteADeliveryAndBitesIsPaidBack()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.MeituanMouse).Player.ateDeliveriesFrom.Add(battle[2].Player);

        battle[1].Suffers(1, from: 2).Suffers(1, from: 3);

        // Both blows cost the mouse a point, but only B, who ate, loses one in return.
        Assert.Equal([2, 3, 4], battle.Hp(1, 2, 3));
    }
}
