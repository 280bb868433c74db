/*
 * Covers Trevallic's rain, which rewards the cards he plays, and his lion form, in which he leaves
 * the table instead of dying in another's turn. SendAway produces the lion in B's turn; the tests
 * then end turns by hand and stack the card that judges his return. The turn order matters
 * throughout, because he comes back with the end of the turn in which he left.
 */
namespace Pelwick.Tests;

public class TrevallicTests
{
    [Fact]
    public void InTheRainEveryCardPaysAndAClubStrikes()
    {
        using var battle = Battle.With(seats: 2).DrawingOnly("闪");
        battle[1].Is(GeneralId.Trevallic).Holds("无中生有", "过河拆桥♣3", "闪").Answers("闪");
        battle.Run(TrevallicController.OnPlayPhaseStart(battle[1].Player));

        battle[1].Uses("无中生有");
        // 3 cards less the one played, plus the 2 it draws, would be 4; the fifth is the rain's.
        Assert.Equal(5, battle[1].Player.handCards.Count);

        battle[2].Holds("闪");
        battle[1].Uses("过河拆桥", on: 2);
        // The club costs one of the 8 points at the table. The sum leaves open whose it was.
        Assert.Equal(7, battle.Hp(1, 2).Sum());
    }

    [Fact]
    public void TheRainWaitsForTheAnswersOfOthers()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Trevallic);
        battle.StartHumanPlayPhase();
        battle.RunUntil(() => TrevallicController.IsRaining);

        battle.Run(NewGeneralsController.WaitForAiDecision(battle[2].Player));
        var answered = Clock.Time;
        battle.RunUntil(() => !TrevallicController.IsRaining);

        // The rain still lasts its full duration after B's answer, so the time spent waiting is
        // not taken from him.
        Assert.Equal(answered + TrevallicController.RainDuration, Clock.Time, tolerance: 0.1);
    }

    [Theory]
    [InlineData("桃♥3", 1, false)]
    [InlineData("杀♠7", 0, true)]
    public void TheLionReturnsWithTheEndOfTheTurnInWhichItLeft(string judgment, int hp, bool dead)
    {
        using var battle = Battle.With(seats: 3);
        var lion = SendAway(battle);
        Assert.Equal((true, false), (lion.IsLionForm, lion.IsDead));

        battle.NextCards(judgment);
        // The end of C's turn must not bring him back, as he left in B's.
        battle.Run(battle.Turns.EndTurnSlot(battle[3].Player, hadTurn: true));
        Assert.True(lion.IsLionForm);
        battle.Run(battle.Turns.EndTurnSlot(battle[2].Player, hadTurn: true));
        Assert.Equal((hp, dead, false), (lion.currentHP, lion.IsDead, lion.IsLionForm));
    }

    [Fact]
    public void WhoeverIsSavedStaysAtTheTable()
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.TeamBattle);
        battle[1].Is(GeneralId.Quennet);
        battle[4].Is(GeneralId.Trevallic);
        // In B's turn he would leave as a lion, so this shows that her rescue comes first.
        battle.Turns.SetCurrentPlayerAfterSummon(battle[2].Player);

        battle[4].Suffers(4, from: 2);

        Assert.Equal((1, false), (battle[4].Player.currentHP, battle[4].Player.IsLionForm));
    }

    [Fact]
    public void ALionSentAwayByTheLastBlowOfATurnStillReturnsWithIt()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Trevallic).Has(hp: 1);
        battle[2].Is(GeneralId.Emperor);
        battle.Turns.SetCurrentPlayerAfterSummon(battle[2].Player);
        // The 闪 is used up before the judgment, which then meets the 桃♥3. The same call both sends
        // the lion away and brings him back.
        battle.NextCards("闪", "桃♥3");

        battle.Run(battle.Turns.EndTurnSlot(battle[2].Player, hadTurn: true));

        Assert.Contains("A【狮身人】判定红桃，体力回复至1", battle.Hud.Log);
        Assert.True(battle[1].Player.IsAlive);
    }

    [Fact]
    public void InHisOwnTurnHeOnlyDies()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Trevallic).Suffers(4, from: 2);

        Assert.True(battle[1].Player.IsDead);
    }

    [Fact]
    public void ALionWhoseTurnIsGoneReturnsWithTheNext()
    {
        using var battle = Battle.With(seats: 3);
        var lion = SendAway(battle);
        // The lion waits for the end of B's turn, which cannot come once B has left the list of
        // players, so the next end of a turn has to do.
        var awaited = battle[2].Player;
        battle.Turns.SetCurrentPlayerAfterSummon(battle[3].Player);
        battle.Turns.players.Remove(awaited);

        battle.Run(TrevallicController.OnTurnEnd(battle[2].Player));

        Assert.False(lion.IsLionForm);
    }

    [Fact]
    public void ALionWhomAnErrorKeepsAwayReturnsTheNextTime()
    {
        using var battle = Battle.With(seats: 3);
        var lion = SendAway(battle);
        // Inserted after NextCards, the faulty card lies on top and spoils the first judgment. The
        // red card beneath it serves the next attempt.
        battle.NextCards("桃♥3").Piles.drawPile.Insert(0, new FaultyCard());
        ErrorsAtTable.AreMeant = true;

        battle.Run(battle.Turns.EndTurnSlot(battle[2].Player, hadTurn: true));

        Assert.True(lion.IsAlive);
    }

    /// <summary>A leaves as a lion in the turn of B.</summary>
    private static Player SendAway(Battle battle)
    {
        battle.Turns.SetCurrentPlayerAfterSummon(battle[2].Player);
        return battle[1].Is(GeneralId.Trevallic).Suffers(4, from: 2).Player;
    }

    /// <summary>
    /// Throws as soon as a judgment asks whether the card has a color.
    /// </summary>
    private sealed class FaultyCard() : ShaCard(CardSuit.Heart, 1)
    {
        public override bool IsColorless => throw new InvalidOperationException();
    }
}
