/*
 * Tests a store of orange marks, juMark, that raises the hand limit, shields its holder from
 * damage and can be shared out through 送橘. The skill is paid for in one of two ways, and the
 * computer's choice between them is checked by playing a whole turn.
 */
namespace Pelwick.Tests;

public class DovuTests
{
    [Fact]
    public void OrangesFeedAndProtectWhoeverHoldsThem()
    {
        using var battle = Battle.With(seats: 2);
        var dovu = battle[1].Is(GeneralId.Dovu).Player;
        Assert.Equal((3, 6), (dovu.juMark, dovu.HandLimit));
        dovu.juMark = 1;

        battle[1].Suffers(3, from: 2);
        // One orange swallows the whole blow of 3, not just one point of it.
        Assert.Equal((3, 0), (dovu.currentHP, dovu.juMark));
    }

    /// <summary>Oranges of A, B and C, and what the first has left after giving some away.</summary>
    [Theory]
    [InlineData("1", new[] { "B", "C" }, 1, 2, new[] { 1, 3, 1 })]
    [InlineData("1", null, 2, 2, new[] { 1, 2, 0 })]
    [InlineData("2", "C", 3, 2, new[] { 0, 2, 1 })]
    [InlineData("2", null, 2, 2, new[] { 1, 2, 0 })]
    public void APersonPaysWithHealthOrWithAnOrange(string option, object? receivers, int hpLeft, int hp, int[] oranges)
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Dovu).Has(hp).Player.juMark = 1;
        battle[2].Player.juMark = 2;

        // Option 1 costs a health, 2 to 1, and leaves A's own orange alone while B and C gain one
        // each. Option 2 hands A's orange to C and heals A from 2 to 3. With no receiver neither
        // price is paid.
        battle[1].Answers(option, receivers).Presses("送橘");

        Assert.Equal(oranges, battle.Turns.players.Select(seat => seat.juMark));
        Assert.Equal(hpLeft, battle[1].Player.currentHP);
        // A gift that nobody gets may be tried again.
        Assert.Equal(receivers is null, Expansion16Controller.CanActivate(battle[1].Player, "送橘"));
    }

    [Fact]
    public void NoLossIsToldThatNeverWas()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Ilvarsk).Player.pack.copiedSkill = "送橘";

        battle[1].Answers("1", "B").Presses("送橘");

        Assert.Equal("【送橘】A分发1个【橘】", battle.Hud.Log[^1]);
    }

    [Theory]
    [InlineData(3, 0, new[] { 1, 1, 0 }, 2)]
    [InlineData(2, 2, new[] { 1, 1, 0 }, 3)]
    public void AComputerSeatCaresForItsSide(int hp, int own, int[] oranges, int hpLeft)
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Dovu).Player.juMark = own;
        battle[1].Has(hp);
        battle[2].Player.teamId = battle[1].Player.teamId;
        // Without a draw there are no hand cards, so the changes come from the skill alone.
        battle[1].Player.SkipDrawPhase = true;

        battle[1].TakesTurn();

        // With no orange the computer pays a health to supply itself and its friend; with two it
        // gives one away and heals. C, who is no friend, gets none.
        Assert.Equal(oranges, battle.Turns.players.Select(seat => seat.juMark));
        Assert.Equal(hpLeft, battle[1].Player.currentHP);
    }
}
