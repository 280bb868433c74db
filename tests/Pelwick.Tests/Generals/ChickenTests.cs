/*
 * Checks Chicken, a cook who lays cards of different suits aside as ingredients, turns four suits
 * and a 火攻 into the dish 成吉思鸡, and can spend an ingredient to save a dying seat. The state lies in
 * pack.ingredients, which one skill fills and the other skill or a rescue empties. The later tests
 * are about computer cooks, who must stop at some point, since dishes and rescues would otherwise
 * go on without end.
 */
namespace Pelwick.Tests;

public class ChickenTests
{
    [Fact]
    public void FourSuitsAndAFireMakeAChicken()
    {
        using var battle = Battle.With(seats: 2);
        battle.Piles.discardPile.Add(battle.Take("火攻"));
        var cook = battle[1].Is(GeneralId.Chicken).Holds("杀♠7", "闪♦2", "闪♥2", "杀♣2", "杀♣3").Player;

        // The nested array is one answer of four cards, one for each suit. They leave the hand,
        // and 火攻 comes back from the discard pile, which leaves 杀♣3 and 火攻.
        battle[1].Answers([new[] { "杀♠7", "闪♦2", "闪♥2", "杀♣2" }]).Presses("做鸡");
        Assert.Equal("杀 火攻", battle[1].Hand);
        Assert.False(Expansion16Controller.CanActivate(cook, "做鸡"));

        battle[1].Answers("火攻").Presses("制作成吉思鸡");
        Assert.Equal("杀 成吉思鸡", battle[1].Hand);
        Assert.Empty(cook.pack.ingredients);
        // The four ingredients and the 火攻 make five.
        Assert.Equal(5, battle.Piles.discardPile.Count);

        battle[1].Uses("成吉思鸡", on: 1);
        Assert.Equal((6, 6, 1), (cook.maxHP, cook.currentHP, cook.pack.permanentSha));
    }

    [Fact]
    public void AComputerCookDoesNotCookItsDishAgain()
    {
        using var battle = Battle.With(seats: 2);
        // The dish is a spade and would fit as an ingredient, yet only 闪♦2 is laid aside.
        battle[1].Is(GeneralId.Chicken).Player.handCards.Add(new Expansion16Card(CardType.ChengJiSiJi, CardSuit.Spade, 2));

        battle[1].Holds("闪♦2").Chooses("做鸡");

        Assert.Equal("成吉思鸡", battle[1].Hand);
    }

    [Fact]
    public void AComputerCookSavesItsFriendsWithAnIngredient()
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.TeamBattle);
        // Both cards are diamonds and a suit is taken once, so one 闪 stays in hand. The rescue of
        // D then gives both seats a card: A has 2, D has 1.
        battle[1].Is(GeneralId.Chicken).Holds("闪♦2", "闪♦3").Chooses("做鸡");
        Assert.Equal("闪", battle[1].Hand);

        battle[4].Suffers(4);

        Assert.Equal([1], battle.Hp(4));
        Assert.Equal((2, 1), (battle[1].Player.handCards.Count, battle[4].Player.handCards.Count));
        Assert.Empty(battle[1].Player.pack.ingredients);
    }

    /// <summary>Each rescue draws the cards for the next one.</summary>
    [Theory]
    [InlineData(4, GeneralId.Chicken, 9, false, 1)]
    [InlineData(4, GeneralId.Chicken, 10, false, 0)]
    [InlineData(4, GeneralId.Chicken, 10, true, 1)]
    [InlineData(4, GeneralId.Sorrendt, 10, false, 1)]
    [InlineData(1, GeneralId.Chicken, 10, false, 1)]
    public void ComputerCooksDoNotSaveEachOtherForEver(int dying, GeneralId general, int max, bool isPlayer, int hp)
    {
        // A computer cook D is saved at a maximum of 9 and left to die at 10. At 10 the limit does
        // not hold for D at the local player's seat, for another general, or for A saving himself.
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.TeamBattle);
        battle[1].Is(GeneralId.Chicken);
        battle[dying].Is(general).Has(hp: 1, max);
        battle[1].Player.pack.ingredients.Add(battle.Take("闪♦2"));
        battle.Turns.LocalPlayer = battle[isPlayer ? dying : 2].Player;

        battle[dying].Suffers(1);

        Assert.Equal([hp], battle.Hp(dying));
    }

    /// <summary>Two cooks who always did would never fall.</summary>
    [Theory]
    [InlineData(9, 11)]
    [InlineData(10, 10)]
    public void AWellFedComputerCookMakesNoMoreChicken(int max, int maxAfterwards)
    {
        // All suits are laid aside and 火攻 is in hand, so the dish is ready, and drawing only 闪
        // brings nothing else into play. Eating it raises 9 to 11; at 10 he leaves it.
        using var battle = Battle.With(seats: 2).DrawingOnly("闪");
        var cook = battle[1].Is(GeneralId.Chicken).Has(hp: 4, max).Holds("火攻").Player;
        cook.pack.ingredients.AddRange(new[] { "杀♠7", "闪♥2", "杀♣2", "闪♦2" }.Select(battle.Take));

        battle[1].TakesTurn();

        Assert.Equal(maxAfterwards, cook.maxHP);
    }
}
