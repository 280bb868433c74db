namespace Pelwick.Tests;

public class BearPairTests
{
    /// <summary>With 2 health and 2 cards they lower an enemy and raise a partner, never the other way round.</summary>
    [Theory]
    [InlineData(false, 4, 2)]
    [InlineData(false, 1, 1)]
    [InlineData(true, 4, 4)]
    [InlineData(true, 1, 2)]
    public void ComputerBearsBringTheOtherSeatToTheirMeasure(bool isPartner, int before, int afterwards)
    {
        using var battle = Battle.With(seats: 3);
        var (other, bears) = (battle[1].Has(hp: before).Player, battle[2].Is(GeneralId.BearPair).Has(hp: 2).Holds("酒", "酒").Player);
        if (isPartner)
            other.teamId = bears.teamId;

        battle[1].Holds("铁索连环").Uses("铁索连环", on: 2);
        Assert.Equal([afterwards, 2], battle.Hp(1, 2));
        Assert.Equal(before == afterwards, bears.pack.bearYang);

        bears.pack.bearYang = false;
        battle[1].Holds([.. Enumerable.Repeat("闪", before)]);
        battle[2].Suffers(1, from: 1);
        Assert.Equal(afterwards, other.handCards.Count);
        Assert.Equal(before != afterwards, bears.pack.bearYang);
    }

    /// <summary>A person at either seat; the attacker who lets the question pass gives the cheapest cards.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void TurnedRoundTheyEvenOutHands(int person)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Holds("桃", "闪", "酒");
        battle[2].Is(GeneralId.BearPair).Holds("杀").Player.pack.bearYang = false;
        battle[person].Answers(person == 2 ? [true] : []);

        battle[2].Suffers(1, from: 1);

        Assert.Equal("桃", battle[1].Hand);
        Assert.True(battle[2].Player.pack.bearYang);
    }
}
