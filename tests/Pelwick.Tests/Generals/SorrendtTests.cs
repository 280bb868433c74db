/*
 * Drives Sorrendt through his phases by calling the controller's phase routines by hand, so their
 * order in the test is the order of the game. It follows his health and maximum up to the
 * awakening and down again, and checks the card he eats.
 */
namespace Pelwick.Tests;

public class SorrendtTests
{
    [Fact]
    public void TwoFeastsAwakenHim()
    {
        using var battle = Battle.With(seats: 3);
        var eater = battle[1].Is(GeneralId.Sorrendt).Has(hp: 3).Player;
        battle.Run(Expansion16Controller.OnEndPhase(eater));
        battle.Run(Expansion16Controller.OnPrepare(eater));
        battle.Run(Expansion16Controller.OnEndPhase(eater));
        Assert.Equal((12, 16), (eater.currentHP, eater.maxHP));

        battle.Run(Expansion16Controller.OnPrepare(eater));
        Assert.Equal(12, eater.maxHP);
        Assert.False(Expansion16Controller.Has(eater, "味真足"));

        battle[1].Holds("杀").Uses("杀", on: 2);
        // He loses 1 of his 12 points for the attack, while the target loses 2, from 4 to 2.
        Assert.Equal([11, 2], battle.Hp(1, 2));
        battle.Run(Expansion16Controller.OnTurnEnd(eater));
        Assert.Equal((10, 2), (eater.maxHP, eater.handCards.Count));
        // The last two characters of each such line are read as a number: 11, then 10, where maxHP
        // ends.
        Assert.Equal([11, 10], battle.Hud.Log.Where(line => line.Contains("因【泰山压顶】")).Select(line => int.Parse(line[^2..])));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AHeartTastesBest(bool person)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Sorrendt).Has(hp: 2).Holds("杀♠7", "桃♥3");
        _ = person ? battle[1].Answers("桃♥3").Presses("味真足") : battle[1].Chooses("味真足");
        Assert.Equal((3, 5), (battle[1].Player.currentHP, battle[1].Player.maxHP));
    }
}
