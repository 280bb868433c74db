/*
 * Checks a guard general in seat 1 of a four-seat battle: whom she guards, who sees the mark, what
 * the wound or death of the guarded seat sets off, and how she draws for a card that resembles the
 * one before. xUnit builds a new instance for each test, so the battle field is fresh every time
 * and Dispose ends it. Most scenarios start with Guard, which needs special health set beforehand
 * if the choice of seat is to depend on it. Seats 1 to 4 appear as A to D in answers and logs.
 */
namespace Pelwick.Tests;

public sealed class MisumiUikaTests : IDisposable
{
    private readonly Battle battle = Battle.With(seats: 4);

    public void Dispose() => battle.Dispose();

    /// <summary>
    /// The general and the scripted answer have to be in place before OnGameStart runs, because
    /// that is when the guarded seat is chosen. With no target the choice is left to the computer.
    /// </summary>
    private Player Guard(string? target = null)
    {
        battle[1].Is(GeneralId.MisumiUika);
        if (target is not null)
            battle[1].Answers(target);
        battle.Run(ZodazevController.OnGameStart());
        return battle[1].Player;
    }

    [Fact]
    public void TheFirstWoundOfTheGuardedSeatIsAvengedAndShowsTheGuard()
    {
        // Set before Guard(), so that the unscripted choice falls on C, the seat with the least
        // health.
        battle[3].Has(hp: 2);
        var guard = Guard();
        var guarded = battle[3].Player;
        Assert.True(ZodazevController.ShowGuardMark(guarded, guard));
        Assert.False(ZodazevController.ShowGuardMark(guarded, battle[2].Player));

        // C is the weakest at the table, so a second seat is bitten too.
        battle.DrawingOnly("闪").NextCards("杀♣7", "杀♦6");
        battle[3].Suffers(1, from: 2);
        // B falls from 4 to 3. C goes from 2 to 1 by the wound and to 0 by the bite.
        Assert.Equal([3, 3, 0, 4], battle.Hp(1, 2, 3, 4));
        Assert.True(ZodazevController.ShowGuardMark(guarded, battle[2].Player));
    }

    /// <summary>A mother's mark, too.</summary>
    [Fact]
    public void AGuardedSeatIsMarkedAsLongAsItsGuardLives()
    {
        // Before the first wound the mark is shown to the guard but not to B, so the panel has to
        // be seen through her eyes.
        battle.Turns.LocalPlayer = Guard("C");
        var child = battle[3].Is(GeneralId.NiuLai).Player;
        (child.huMark, child.mamaOwner) = (true, battle[2].Player);
        var marks = GameplayAssets.Create<BattlePlayerPanel>("UI/BattlePlayerPanel").authoredMarks;
        marks.Initialize();
        marks.Refresh(child);
        Assert.Equal("护子 · 护祥", marks.StatusSummary);

        // Each mark hangs on another seat, the guard's on A and the mother's on B, so both have to
        // fall before the summary is empty.
        battle[1].Suffers(9);
        battle[2].Suffers(4);
        marks.Refresh(child);
        Assert.Equal(("", false), (marks.StatusSummary, marks.authoredGuard.Active));
    }

    [Fact]
    public void TheGuardLivesAsLongAsTheGuardedSeatAndPlaysOnWhenItDies()
    {
        var guard = Guard("D");
        battle[1].Suffers(3);
        // Unhurt she has 3 health, so 3 damage would leave 0. She is held at 1 while D lives.
        Assert.Equal([1], battle.Hp(1));

        battle.Hud.IsBusy = true;
        // The damage is started without being run to its end, and RunUntil stops once the extra
        // phase is open, so the hand is counted inside that phase.
        battle.Turns.Run(battle[4].Player.TakeDamageAndWait(4));
        battle.RunUntil(() => battle.Turns.IsUnrestrictedExtraPlay(guard));

        Assert.Equal(3, guard.handCards.Count);
    }

    /// <summary>He has died in place of another, who is still being hurt.</summary>
    [Fact]
    public void HerPhaseInterruptsWhateverHasBroughtIt()
    {
        // Made a computer seat after the choice of C was answered, so that she plays her extra
        // phase unscripted.
        Guard("C").isAI = true;
        battle[3].Is(GeneralId.CokeSamurai).Answers(true);

        battle[4].Suffers(4, from: 2);

        Assert.True(battle[3].Player.IsDead);
        Assert.Equal("A的额外出牌阶段结束，继续原结算", battle.Hud.Log.Last(line => line.Contains("阶段")));
    }

    /// <summary>The trick waits for her phase, and her next card for the death.</summary>
    [Fact]
    public void ADeathInHerPhaseIsSettledWithinIt()
    {
        Guard("C").isAI = true;
        battle[1].Holds("赤兔", "无中生有");
        battle[3].Has(hp: 1);
        battle[4].Is(GeneralId.MaoDie).Player.maoLives = 1;

        battle[2].Holds("南蛮入侵").Uses("南蛮入侵");

        Assert.True(battle[4].Player.IsDead);
        // The log shows that she went on to this card, so D's death did not cut her phase short.
        Assert.Contains("A使用【无中生有】", battle.Hud.Log);
    }

    [Theory]
    [InlineData("杀♠7", "闪♠2", true)]
    [InlineData("杀♠7", "闪♥7", true)]
    [InlineData("杀♠7", "闪♥2", false)]
    public void ACardLikeTheOneBeforeDrawsOne(string first, string second, bool draws)
    {
        var singer = Guard();
        ZodazevController.OnPlayed(singer, battle.Take(first), used: true);
        Assert.True(ZodazevController.TryGetUikaPreviousCard(singer, out var text, out var red));
        // Cutting off the first character leaves suit and rank, "♠7" from "杀♠7", and a spade is
        // not red.
        Assert.Equal((first[1..], false), (text, red));

        // A judgment is compared like a played card: ♠2 shares the suit of ♠7, ♥7 its rank, ♥2
        // neither.
        ZodazevController.OnJudgment(singer, battle.Take(second));

        Assert.Equal((draws ? 1 : 0, draws), (singer.handCards.Count, battle.Hud.Log.Contains("A因【主唱】摸一张牌")));
    }

    /// <summary>The dodge that it stands for has neither suit nor rank.</summary>
    [Fact]
    public void AJudgmentThatDodgesIsHerLastCard()
    {
        var singer = Guard();
        battle[1].Wears("八卦阵");
        battle.NextCards("桃♥3");

        battle[2].Holds("杀♠7").Uses("杀", on: 1);

        Assert.Equal([3], battle.Hp(1));
        // ♥2 matches the judgment ♥3 by suit. Had the dodge itself been remembered, there would be
        // no suit to match.
        Assert.True(ZodazevController.MatchesUikaPreviousCard(singer, battle.Take("闪♥2")));
    }
}
