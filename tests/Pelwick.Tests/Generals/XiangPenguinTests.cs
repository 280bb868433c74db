/*
 * Checks a general who hands damage on to another seat by means of a heart card, after which cards
 * may be drawn. Scripted answers drive the persons, and the tests compare health, hands, log lines
 * and the questions that were put. The general has 3 health here and a plain seat 4, which the
 * expected sums rest on.
 */
namespace Pelwick.Tests;

public class XiangPenguinTests
{
    [Fact]
    public void APersonHandsTheDamageOnWithAHeart()
    {
        using var battle = Battle.With(seats: 3);
        // The answers stand in the order of the questions, so a question added or dropped shifts
        // the ones behind it.
        battle[1].Is(GeneralId.XiangPenguin).Holds("闪♦2", "桃♥3").Answers(true, "C", "桃", false, "闪", true);
        battle.NextCards("杀♠7");

        battle[1].Suffers(2, from: 2);

        Assert.Equal([3, 4, 2], battle.Hp(1, 2, 3));
        Assert.Equal("桃", battle[3].Hand);
        Assert.Equal("闪♥2 杀♠7", string.Join(" ", battle[1].Player.handCards.Select(card => card.DisplayName + card.GetTopLeftText())));

        // This wound stays with him, 3 - 1 = 2, although 闪 has become a heart by now.
        battle[1].Suffers(1, from: 2);
        Assert.Equal([2], battle.Hp(1));
    }

    [Fact]
    public void WhoeverTurnsTheDamageBackMayDraw()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.CokeSamurai).Player.pack.concealed.Add(battle.Take("闪♠2"));
        battle[3].Is(GeneralId.XiangPenguin).Answers(true);

        battle[2].Holds("杀♠7").Uses("杀", on: 1);

        // Seat 3 takes no part in the strike, yet he is the one asked, and about A.
        Assert.Equal(["【咕嘎】：是否令A摸一张牌？"], battle.Hud.Questions);
        Assert.Single(battle[1].Player.handCards);
    }

    /// <summary>Whoever has taken the damage draws, unless he is dead or has lost nothing.</summary>
    [Theory]
    [InlineData(4, 0, "A令B摸2张牌")]
    [InlineData(2, 0, null)]
    [InlineData(4, 2, null)]
    public void NoDrawIsToldThatNeverWas(int hp, int shield, string? told)
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.XiangPenguin).Holds("闪♥2");
        battle[2].Has(hp).Player.shieldValue = shield;
        // The King cannot be given the damage, which leaves B as the only choice.
        battle[3].Is(GeneralId.King);

        battle[1].Suffers(2);

        Assert.Equal(told, battle.Hud.Log.Find(line => line.StartsWith("A令B摸")));
    }

    [Fact]
    public void TwoComputersPenguinsPassOneDamageOnOnlyOnceEach()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.XiangPenguin).Holds("桃♥3");
        battle[2].Is(GeneralId.XiangPenguin).Holds("桃♥4");

        battle[1].Suffers(1);

        // The damage goes to B and back to A, where it stays: 3 + 3 - 1 = 5.
        Assert.Equal(5, battle.Hp(1, 2).Sum());
        Assert.Equal(2, battle.Hud.Log.Count(line => line.Contains("将伤害转移给")));
    }

    [Fact]
    public void WithNobodyToTakeTheDamageAPersonIsNotAskedWhoShould()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.XiangPenguin).Holds("桃♥3").Answers(true);
        battle[2].Is(GeneralId.King);

        battle[1].Suffers(1);

        Assert.Equal([2], battle.Hp(1));
        // Only whether to use the skill is asked; the question of a target would have no possible
        // answer.
        Assert.Single(battle.Hud.Questions);
    }
}
