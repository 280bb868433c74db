/*
 * Covers Vellicor's two sides: the debate, in which two players draw three cards each, pay for
 * every card they use and settle at the end of the round, and the roaming that turns him into a
 * butterfly with a draw pile of his own. Table puts him in seat 1 and returns the controller,
 * whose OnTurnStarted opens a debate and whose OnRoundEnd settles it. Two Vellicors share that
 * controller, so several tests check that it keeps their debates, turns and cards apart.
 */
namespace Pelwick.Tests;

public class VellicorTests
{
    [Fact]
    public void DebatersPayForEveryCardUntilTheRoundSettlesIt()
    {
        using var battle = Table(out var debate);
        battle[1].Answers(true, "B");
        // Six cards, three for each debater, so none is left to chance.
        battle.NextCards("桃♥3", "闪♥2", "闪♦2", "桃♥4", "闪♦3", "闪♦4");
        battle.Run(debate.OnTurnStarted(battle[1].Player));
        battle[2].Has(hp: 2).Holds("无中生有");

        battle[2].Uses("桃");
        // Three drawn and one held make 4; the 桃 and the card paid for it leave 2.
        Assert.Equal(2, battle[2].Player.handCards.Count);

        battle[1].Answers("桃", "你与其");
        // Reversing puts 桃♥6 before the 桃♥3 drawn for the debate.
        battle[1].Has(hp: 3).Holds("桃♥6").Player.handCards.Reverse();
        battle[1].Uses("桃");
        Assert.Equal("闪 闪", battle[1].Hand);

        battle.Run(debate.OnRoundEnd());
        // The drawn cards are destroyed, while 无中生有, which B held on his own account, stays.
        Assert.Equal(("", "无中生有"), (battle[1].Hand, battle[2].Hand));
        // Both had gained a point from their 桃 and lose it again in the settlement.
        Assert.Equal([3, 2], battle.Hp(1, 2));

        battle[2].Uses("无中生有");
        // The debate is over, so nothing is paid: 1 - 1 + 2 = 2.
        Assert.Equal(2, battle[2].Player.handCards.Count);
    }

    [Fact]
    public void AComputerSeatTakesACardForTheSkill()
    {
        using var battle = Table(out var debate);
        battle[2].Wears("八卦阵");
        battle.Run(debate.OnTurnStarted(battle[1].Player));
        Assert.Equal([3, 3], new[] { 1, 2 }.Select(seat => battle[seat].Player.handCards.Count));

        // Placed before the settlement so that it hears of every card destroyed there.
        var effects = new Node("Effects").Add<Fire>();
        battle.Run(debate.OnRoundEnd());
        Assert.Equal("八卦阵", battle[1].Hand);
        Assert.Equal("AAABBB", effects.Burnt);

        battle.Run(debate.OnTurnStarted(battle[1].Player));
        // No new cards arrive, so the computer seat opens no second debate after winning a card.
        Assert.Equal("八卦阵", battle[1].Hand);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void ADeathEndsTheDebate(int seat)
    {
        using var battle = Table(out var debate);
        battle.Run(debate.OnTurnStarted(battle[1].Player));
        battle.Run(Expansion16Controller.ForceDeath(battle[seat].Player));
        // 3 - seat is the other debater, 2 for 1 and 1 for 2.
        var other = battle[3 - seat].Has(hp: 1).Holds("桃");
        var held = other.Player.handCards.Count;

        other.Uses("桃");

        // Only the 桃 itself leaves the hand, with no payment on top.
        Assert.Equal(held - 1, other.Player.handCards.Count);
        Assert.False(debate.IsDebating(other.Player));
    }

    /// <summary>B leaves his debate open at the end of the round, and A settles his.</summary>
    [Fact]
    public void WhoeverDebatesWithTwoPaysForEachUntilItEnds()
    {
        using var battle = Table(out var debate).DrawingOnly("闪");
        battle[2].Is(GeneralId.Vellicor);
        foreach (var speaker in (int[])[2, 1])
        {
            battle[speaker].Answers(true, "C");
            battle.Run(debate.OnTurnStarted(battle[speaker].Player));
        }
        var both = battle[3].Has(hp: 1).Wears("赤兔").Holds("桃", "桃", "桃", "桃");

        both.Uses("桃");
        // 3 + 3 drawn and 4 held make 10. The 桃 and one payment for each of the two debates leave
        // 7.
        Assert.Equal(7, both.Player.handCards.Count);

        battle[1].Player.isAI = true;
        battle[2].Declines();
        battle.Run(debate.OnRoundEnd());
        Assert.Equal(("桃", "桃 桃"), (battle[1].Hand, both.Hand));

        both.Uses("桃");
        // Two 桃 and the horse are left. One 桃 is used and one card paid for B's open debate, which
        // leaves one; A's debate charges nothing more.
        Assert.Single(both.Player.GetDiscardableCards());
        Assert.False(debate.IsDebating(battle[1].Player));
    }

    [Fact]
    public void WhatHeWinsIsNotDestroyedWithTheCardsOfAnotherDebate()
    {
        using var battle = Table(out var debate).DrawingOnly("赤兔");
        battle[2].Is(GeneralId.Vellicor);
        battle[1].Answers(true, "B");
        battle.Run(debate.OnTurnStarted(battle[1].Player));
        battle[2].Answers(true, "A");
        battle.Run(debate.OnTurnStarted(battle[2].Player));
        var drawnForTheSecond = battle[2].Player.handCards[^1];
        // Taken from the hand before it is equipped, or the same card would lie in two places. On
        // the table it is within A's reach as his prize.
        battle[2].Player.handCards.Remove(drawnForTheSecond);
        battle[2].Player.Equip(drawnForTheSecond);

        battle[1].Player.isAI = true;
        battle[2].Declines();
        battle.Run(debate.OnRoundEnd());

        Assert.Equal(("赤兔", ""), (battle[1].Hand, battle[2].Hand));
    }

    /// <summary>B has no card left before the debate is settled, and loses the first gift to it.</summary>
    [Fact]
    public void AnEmptyHandAsksBeforeAndAfterTheDebateIsSettled()
    {
        using var battle = Table(out var debate);
        battle[2].Is(GeneralId.Pardoven).Wears("八卦阵");
        battle.Run(debate.OnTurnStarted(battle[1].Player));
        battle[3].Holds("闪", "桃♥3", "杀").Answers("闪", "杀").Player.teamId = battle[2].Player.teamId;

        battle.Run(debate.OnRoundEnd());

        // C's first gift, 闪, ends with A. B is without cards again, so C gives a second time, and
        // this 杀 stays.
        Assert.Equal(("闪", "杀", "桃"), (battle[1].Hand, battle[2].Hand, battle[3].Hand));
    }

    [Fact]
    public void NobodyAttacksAnEmptyHandInTheEnd()
    {
        using var battle = Table(out var debate);
        battle[2].Is(GeneralId.Pardoven);
        battle.Run(debate.OnTurnStarted(battle[1].Player));

        battle.Run(debate.OnRoundEnd());

        // B's drawn cards are destroyed before the attacks, and Pardoven cannot be attacked with
        // an empty hand. B himself may still strike.
        Assert.DoesNotContain("A视为对B打出一张【杀】", battle.Hud.Log);
        Assert.Contains("B视为对A打出一张【杀】", battle.Hud.Log);
    }

    [Fact]
    public void WhomADebateSilencesSpeaksAgainInTheNextTurn()
    {
        using var battle = Table(out var debate).DrawingOnly("闪");
        battle[2].Is(GeneralId.Selkavin);
        battle.Run(debate.OnTurnStarted(battle[1].Player));
        battle.Run(debate.OnRoundEnd());
        Assert.False(battle[1].Player.NonLockedSkillsEnabled);

        // The turn of a third player is enough; it need not be A's own.
        battle.Run(Expansion16Controller.OnTurnStart(battle[3].Player));

        Assert.True(battle[1].Player.NonLockedSkillsEnabled);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    public void AComputerSeatFightsOnlyWhileItCanBearABlow(int hp, bool fights)
    {
        using var battle = Table(out var debate).DrawingOnly("闪");
        battle.Run(debate.OnTurnStarted(battle[1].Player));
        battle[1].Has(hp);

        battle.Run(debate.OnRoundEnd());

        Assert.Equal(fights, battle.Hud.Log.Contains("A视为对B打出一张【杀】"));
        // With 1 point the computer seat concedes, which is recorded as a lost debate, instead of
        // risking the blow in return.
        Assert.Equal(!fights, battle[1].Player.pack.debateLost);
    }

    [Fact]
    public void EachOfTwoRoamsAndDreamsForHimself()
    {
        using var battle = Table(out _).DrawingOnly("闪");
        battle[2].Is(GeneralId.Vellicor);
        foreach (var seat in (int[])[1, 2])
        {
            // The answers refuse the debate and accept the roaming. The seat is turned face up
            // again, or its next turn would be skipped.
            battle[seat].Has(hp: 2).Answers(false, true).TakesTurn().Player.IsFlipped = false;
            battle[seat].Player.GainCard(battle.Take("桃"));
            battle[1].TakesTurn();
        }
        // Each change into a butterfly costs C one point, 4 to 2. A, already a butterfly, loses
        // nothing through B's.
        Assert.Equal([8, 8, 2], battle.Hp(1, 2, 3));

        battle[1].TakesTurn();

        // This is A's third turn since he changed, while B has not had one, so only A's time is
        // up.
        Assert.Equal((true, false), (battle[1].Player.IsDead, battle[2].Player.IsDead));
    }

    [Fact]
    public void AComputerSeatDoesNotRoamBesideAnother()
    {
        using var battle = Table(out _).DrawingOnly("闪");
        battle[2].Is(GeneralId.Vellicor);
        foreach (var seat in (int[])[1, 2])
            battle[seat].Has(hp: 2).TakesTurn();
        // A has roamed and stands at 8, and B, seeing the same chance, keeps his 2 points.
        Assert.Equal([8, 2], battle.Hp(1, 2));
    }

    [Fact]
    public void HeRoamsThenDreamsAndDiesAsAButterfly()
    {
        using var battle = Table(out _).DrawingOnly("闪");
        var him = battle[1].Has(hp: 2).Player;
        battle[1].Answers(false, true).TakesTurn();
        him.isAI = true;
        Assert.Equal((8, 8, 8, true), (him.currentHP, him.maxHP, him.personalDrawPile.Count, him.IsFlipped));

        him.IsFlipped = false;
        // Index 0 is the top of the pile, so this is among the next cards he draws from his own
        // pile.
        him.personalDrawPile.Insert(0, battle.Take("顺手牵羊"));
        battle[2].Holds("闪");
        battle[1].TakesTurn();
        Assert.Equal(GeneralId.Butterfly, him.generalId);
        Assert.Equal([8, 3, 3], battle.Hp(1, 2, 3));

        battle[1].Suffers(3, from: 2);
        // A butterfly's health does not move, so a blow of 3 leaves 8.
        Assert.Equal([8], battle.Hp(1));

        // With the turn in which he changed these make three, after which he dies.
        battle[1].TakesTurn().TakesTurn();
        Assert.True(him.IsDead);
        Assert.Contains("A的蝴蝶已度过3个回合", battle.Hud.Log);
        Assert.Equal([1, 1], battle.Hp(2, 3));
    }

    [Fact]
    public void AButterflyEndsThePlayThatAnotherHasInterrupted()
    {
        using var battle = Table(out _);
        var him = battle[1].IsPlaying().Player;
        him.UsesPersonalDrawPile = true;
        battle[2].IsPlaying();
        // B's play only interrupts A's phase, which is still open until the change ends it.
        Assert.True(battle.Turns.HasPlayPhase(him));

        him.GainCard(battle.Take("桃"));

        Assert.False(battle.Turns.HasPlayPhase(him));
    }

    [Fact]
    public void WhoeverTakesACardFromTheButterflyWakesHim()
    {
        using var battle = Table(out _);
        var him = battle[1].Has(hp: 3).Holds("闪").Player;
        him.GainCard(battle.Take("闪"));
        Assert.Equal(GeneralId.Vellicor, him.generalId);
        // The 闪 gained before did not change him; a card gained while he uses his own pile does.
        him.UsesPersonalDrawPile = true;
        him.GainCard(battle.Take("桃"));
        Assert.Equal((GeneralId.Butterfly, true), (him.generalId, him.IsPermanentHp));

        battle[2].Holds("顺手牵羊").Uses("顺手牵羊", on: 1);

        // He wakes with the 3 points he had before the change.
        Assert.Equal((GeneralId.Vellicor, false, 3, ""), (him.generalId, him.IsPermanentHp, him.currentHP, battle[1].Hand));
        // Of his three cards B takes one, and the other two go to his own discard pile.
        Assert.Equal(2, him.personalDiscardPile.Count);
    }

    [Fact]
    public void AComputerSeatDoesNotPlayTheCardsOfASmallPileForEver()
    {
        using var battle = Table(out _);
        battle[1].Player.UsesPersonalDrawPile = true;
        battle[1].Holds("无中生有", "无中生有", "铁索连环");

        battle[1].TakesTurn();

        // Each 无中生有 is used once. Cards that came back through his own small pile would otherwise
        // raise the count.
        Assert.Equal(2, battle.Hud.Log.Count(line => line == "A使用【无中生有】"));
        Assert.DoesNotContain(battle.Hud.Log, line => line.StartsWith("A摸"));
    }

    /// <summary>Tells whose cards were destroyed.</summary>
    private sealed class Fire : BattleVfxController
    {
        public string Burnt { get; private set; } = "";

        /// <summary>
        /// Adds the owner's one-letter name for each card, so AAABBB means three of A's and then
        /// three of B's. The owner must not be null here.
        /// </summary>
        public override void PlayCardDestroyed(Player? owner) => Burnt += owner!.playerName;
    }

    private static Battle Table(out VellicorController debate)
    {
        var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Vellicor);
        // Read only after seat 1 has become Vellicor, as the tests rely on there being an
        // instance. The caller disposes the battle.
        debate = VellicorController.Instance!;
        return battle;
    }
}
