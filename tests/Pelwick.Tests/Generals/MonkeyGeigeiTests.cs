/*
 * Checks a general who strikes back with a palm at a neighbour that aims at it, strikes its
 * neighbours when its own turn begins, and is near to whoever hurt it until the turn changes. Each
 * test builds its own battle and either uses cards through a seat or runs the turn-start hook
 * directly, then reads health, hands and log. Where a person and a computer seat both have to
 * decide, the theory runs each of them.
 */
namespace Pelwick.Tests;

public class MonkeyGeigeiTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ANeighbourWhoAimsAtItIsStruckWithAnother(bool isPerson)
    {
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.MonkeyGeigei).Holds("闪", "过河拆桥");
        // The answers follow the order of the questions: strike at all, which card to spend, and
        // which second seat to hit.
        if (isPerson)
            battle[1].Answers(true, "过河拆桥", "C");
        battle[2].Holds("乐不思蜀", "兵粮寸断").Wears("仁王盾");

        battle[2].Uses("乐不思蜀", on: 1).Uses("兵粮寸断", on: 1);

        // Only the first card of a turn is answered.
        Assert.Equal([3, 3, 4, 4], battle.Hp(2, 3, 4, 5));
        Assert.Equal("闪", battle[1].Hand);
        // B is the one who wears armour, so a single line is expected although C is struck as
        // well.
        Assert.Equal("【Ostravel憾地掌】无视B的防具", Assert.Single(battle.Hud.Log, line => line.Contains("无视")));
    }

    [Fact]
    public void WhoeverHurtItIsNearForTheRestOfTheTurn()
    {
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.MonkeyGeigei).Suffers(1, from: 3);
        // Seats 1 and 3 of five are two steps apart. The wound brings that down to 1, and the
        // start of B's turn restores 2.
        Assert.Equal(1, battle.Turns.GetDistance(battle[1].Player, battle[3].Player));

        battle.Run(NewGeneralsController.OnTurnStart(battle[2].Player));
        Assert.Equal(2, battle.Turns.GetDistance(battle[1].Player, battle[3].Player));
    }

    [Theory]
    [InlineData("桃", 3)]
    [InlineData("", 4)]
    public void ItsTurnBeginsWithThePalm(string holds, int hpLeft)
    {
        using var battle = Battle.With(seats: 3);
        // An empty string stands for no cards at all. Without a card to spend the palm does not
        // happen and both neighbours keep 4 health.
        battle[1].Is(GeneralId.MonkeyGeigei).Holds(holds == "" ? [] : [holds]);

        battle.Run(NewGeneralsController.OnTurnStart(battle[1].Player));

        Assert.Equal([hpLeft, hpLeft], battle.Hp(2, 3));
        Assert.Equal("", battle[1].Hand);
    }

    /// <summary>A computer seat spares the cat, whose answer would kill it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void KilledByItsFirstTargetItStrikesNoSecond(bool isPerson)
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.MonkeyGeigei).Has(hp: 1).Holds("过河拆桥");
        if (isPerson)
            battle[1].Answers(true, "过河拆桥", "B", "C");
        battle[2].Is(GeneralId.MaoDie).Player.maoHaqi = 2;

        battle.Run(NewGeneralsController.OnTurnStart(battle[1].Player));

        Assert.Equal(isPerson, battle[1].Player.IsDead);
        // The count is the same in both cases: a person dies on B before reaching C, while a
        // computer seat leaves B out.
        Assert.Single(battle.Hud.Log, line => line.Contains("继续使用"));
    }
}
