namespace Pelwick.Tests;

public class BearPairTests
{
    /// <summary>A computer seat does not make an enemy healthier.</summary>
    [Theory]
    [InlineData(4, 2, false)]
    [InlineData(1, 1, true)]
    public void TheBearsBringTheirAttackerDownToTheirHealth(int attacker, int attackerAfterwards, bool staysYang)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Has(hp: attacker).Holds("杀");
        battle[2].Is(GeneralId.BearPair).Has(hp: 2);

        battle[1].Uses("杀", on: 2);

        Assert.Equal([attackerAfterwards, 1], battle.Hp(1, 2));
        Assert.Equal(staysYang, battle[2].Player.pack.bearYang);
    }

    /// <summary>A person at either seat; the attacker does not get out of it by letting the question pass.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void TurnedRoundTheyEvenOutHands(int person)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Holds("闪", "酒", "桃");
        battle[2].Is(GeneralId.BearPair).Holds("杀").Player.pack.bearYang = false;
        battle[person].Answers(person == 2 ? [true] : []);

        battle[2].Suffers(1, from: 1);

        Assert.Single(battle[1].Player.handCards);
        Assert.True(battle[2].Player.pack.bearYang);
    }
}
