/*
 * Pins down a general who is hurt when its hand count equals its health, and who may slip cards in
 * during another seat's turn. A battle is staged by hand, then driven either through a controller
 * coroutine or through a card use that sets off the skill by itself. Seats with scripted answers
 * act as persons and the others as computers, which is why some cases differ only in that.
 */
namespace Pelwick.Tests;

public class CumbreltTests
{
    [Theory]
    [InlineData(3, 2, 1, 0)]
    [InlineData(4, 2, 0, 1)]
    [InlineData(4, 2, 1, 0)]
    public void AHandAsLargeAsItsHealthStrikesItAndTakesItsSkillsForTheTurn(int hp, int held, int drawn, int lost)
    {
        // Only the first row strikes: 2 held + 1 drawn = 3 health, which leaves 1. In the second,
        // losing a health brings 4 down to 3 against 2 cards, so nothing happens.
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Cumbrelt).Has(hp).Holds([.. Enumerable.Repeat("桃", held)]);
        battle.NextCards("闪");

        battle.Run(battle[1].Player.DrawCardsAndWait(drawn));
        if (lost > 0)
            battle.Run(battle[1].Player.LoseHpAndWait(lost));
        battle.Run(NewFiveController.ResolvePending());

        var strikes = held + drawn == hp - lost;
        Assert.Equal(hp - lost - (strikes ? 2 : 0), battle[1].Player.currentHP);
        Assert.Equal(!strikes, Expansion16Controller.Has(battle[1].Player, "追瓶"));
    }

    [Theory]
    [InlineData(GameMode.FriendRoom, 2)]
    [InlineData(GameMode.Landlord, 5)]
    public void TheOpeningHandMeetsTheHealthThatItsRoleGives(GameMode mode, int hp)
    {
        using var battle = Battle.With(seats: 3, mode);
        battle[1].Is(GeneralId.Cumbrelt);
        battle.Turns.StopGame();
        battle.Turns.StartGame();

        battle.Run(NewFiveController.GameStart());

        Assert.Equal([hp], battle.Hp(1));
    }

    [Theory]
    [InlineData(2, 1, "闪 闪 闪", "闪 闪 闪")]
    [InlineData(3, 3, "闪 闪 闪 闪", "闪 闪 闪")]
    public void AComputerSeatRatherTakesALightBlowThanStiffens(int hp, int damage, string held, string left)
    {
        // Dodging at 2 health would leave two cards and cost 2 more, so the first row takes the
        // blow of 1. Against 3 damage at 3 health the dodge is worth it: three cards are left, and
        // the strike of 2 still leaves 1.
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Cumbrelt).Has(hp).Holds(held.Split(' '));
        battle[2].Holds("杀").Player.AddShaDamageBonus(damage - 1, countAsWineUse: false);
        battle[2].Uses("杀", on: 1);

        Assert.Equal([1], battle.Hp(1));
        Assert.Equal(left, battle[1].Hand);
    }

    /// <summary>The skill strikes when the hand of the dead is gone, and its own death must not wait for that.</summary>
    [Fact]
    public void OneDeathCanBringItsOwn()
    {
        using var battle = Battle.With(seats: 4);
        battle[1].Is(GeneralId.Cumbrelt).Has(hp: 1).Holds("桃");

        battle[2].Holds("闪").Suffers(4, from: 3);

        Assert.Equal((true, true), (battle[1].Player.IsDead, battle[2].Player.IsDead));
    }

    [Fact]
    public void ACardThatAPersonSlipsInKnowsNeitherDistanceNorLimitAndIsRewarded()
    {
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.Cumbrelt).Holds("杀", "过河拆桥").Answers([new[] { "杀", "C" }]);
        // Uses up the turn's 杀 in advance; with C also two seats away, an ordinary use would be
        // refused on both counts.
        battle[1].Player.MarkShaUsed(battle[1].Player.handCards[0]);
        battle[2].Holds("桃").Has(2);
        battle.NextCards("闪", "闪");

        battle[2].Uses("桃");

        Assert.Equal([4, 3], battle.Hp(1, 3));
        Assert.Equal("过河拆桥 闪 闪", battle[1].Hand);
        Assert.Equal(1, battle[1].Player.newFive.bottleUses);
        Assert.Null(battle[1].Player.newFive.distanceCard);
    }

    [Fact]
    public void AComputerSeatSlipsInNoMoreThanThreeCardsATurn()
    {
        using var battle = Battle.With(seats: 4).DrawingOnly("闪");
        battle[1].Is(GeneralId.Cumbrelt).Holds("杀", "杀", "杀", "杀", "杀", "杀");
        battle[2].Holds("桃").Has(2);

        battle[2].Uses("桃");

        Assert.Equal(3, battle[1].Player.newFive.bottleUses);
        // The peach lifts B from 2 to 3, so 3 + 4 + 4 = 11, less three hits of 1.
        Assert.Equal(8, battle.Hp(2, 3, 4).Sum());
        Assert.Equal(6, battle[1].Player.handCards.Count);
    }
}
