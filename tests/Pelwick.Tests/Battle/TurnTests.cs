/*
 * Follows the turn from its order and judgments through the play phase to discarding, including
 * extra phases, autoplay and time limits. battle.Run carries a routine to its end, whereas
 * Turns.Run only starts one, so that RunUntil and Loop.Tick can stop at a chosen moment and the
 * test can step in. The log serves as the record of what happened and in which order. Tests that
 * need a general in place from the beginning assign it first and then stop and restart the game.
 */
namespace Pelwick.Tests;

public sealed class TurnTests
{
    /// <summary>B lies face down at first.</summary>
    [Fact]
    public void AGeneralOfTwoMindsPlaysTwiceInEveryRound()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.FembrillTollaver);
        battle.Turns.StopGame();
        battle.Turns.StartGame();
        // With 100 health nobody dies before the seventh turn, which would change the order.
        foreach (var seat in battle.Turns.players)
            seat.maxHP = seat.currentHP = 100;
        battle[2].Player.IsFlipped = true;

        battle.RunUntil(() => Turns().Count == 7);

        // In the first round B only turns face up again, so the turns are A, A, C; in the second B
        // plays as well. A has two turns in both.
        Assert.Equal(["A", "A", "C", "A", "A", "B", "C"], Turns());
        Assert.Equal(2, Expansion16Controller.RoundNumber);

        // Reads the log afresh on each call, as RunUntil asks again and again. A turn line starts
        // with two dashes, and its fourth character is the one-letter name.
        List<string> Turns() => battle.Hud.Log.FindAll(line => line.StartsWith("——")).ConvertAll(line => line[3..4]);
    }

    [Fact]
    public void WhoeverDiesInItsFirstTurnGetsNoSecond()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.FembrillTollaver);
        battle.Turns.StopGame();
        battle.Turns.StartGame();
        battle.RunUntil(() => battle.Turns.IsPlayPhaseActive);

        // Started without waiting, since the death falls into A's running play phase and the turn
        // has to wind up around it. Once B's turn is being resolved, an extra turn of A would
        // already be in the log.
        battle.Turns.Run(Expansion16Controller.ForceDeath(battle[1].Player));
        battle.RunUntil(() => battle.Turns.ResolvingTurnPlayer == battle[2].Player);

        Assert.DoesNotContain("A发动【双神】，进行额外回合", battle.Hud.Log);
    }

    /// <summary>Neither wine nor the freedom of an extra play phase lasts.</summary>
    [Theory]
    [InlineData(Role.Farmer, 1)]
    [InlineData(Role.Landlord, 2)]
    public void EveryTurnHasItsOwnAttacks(Role role, int attacks)
    {
        using var battle = Battle.With(seats: 2).DrawingOnly("闪");
        battle[2].Has(hp: 9, max: 9);
        // The wine is drunk before a turn without any 杀, and an unrestricted phase follows it,
        // also without one. If either effect lasted, the later turns would deal more than they
        // may.
        var seat = battle[1].Has(hp: 9, max: 9).Holds("酒").Uses("酒").TakesTurn();
        seat.Player.role = role;
        battle.Run(battle.Turns.RunExtraPlayPhase(seat.Player, "", unrestricted: true));

        // Five 杀 are more than two turns can use: 9 health falls to 7 for the farmer and to 5 for
        // the landlord. The deck gives only 闪, so no attacks are added, and 9 health keeps the
        // hand limit high enough for the rest.
        seat.Holds("杀", "杀", "杀", "杀", "杀").TakesTurn().TakesTurn();

        Assert.Equal([9 - 2 * attacks], battle.Hp(2));
    }

    [Fact]
    public void TheNewestDelayedTrickIsJudgedFirst()
    {
        // The first judgment card meets 兵粮寸断, placed last: a spade is no club, so the draw phase
        // is lost. The heart then clears 乐不思蜀. The discards show each trick followed by its
        // judgment card.
        using var battle = Battle.With(seats: 2).NextCards("杀♠K", "桃♥2");
        battle[1].Faces("乐不思蜀", "兵粮寸断");

        battle.Run(battle.Turns.RunTurn(battle[1].Player));

        Assert.Equal(["兵粮寸断", "杀", "乐不思蜀", "桃"], battle.Piles.discardPile.ConvertAll(card => card.DisplayName));
        Assert.Contains("A跳过摸牌阶段", battle.Hud.Log);
        Assert.DoesNotContain("A跳过出牌阶段", battle.Hud.Log);
    }

    [Fact]
    public void APhaseIsLostOnce()
    {
        using var battle = Battle.With(seats: 2).NextCards("杀♠K", "杀♠Q");

        // Both tricks take effect in the first turn, and the second must be a normal one. The same
        // is then tried with SkipAllPhases, so over four turns each line may appear just once.
        battle[1].Faces("乐不思蜀", "兵粮寸断").TakesTurn().TakesTurn();
        battle[1].Player.SkipAllPhases = true;
        battle[1].TakesTurn().TakesTurn();

        Assert.Single(battle.Hud.Log, "A跳过摸牌阶段");
        Assert.Single(battle.Hud.Log, "A跳过出牌阶段");
        Assert.Single(battle.Hud.Log, "A跳过本回合所有阶段");
    }

    /// <summary>
    /// ♠2 and ♠9 are the two ends of the range in which lightning strikes.
    /// </summary>
    [Theory]
    [InlineData("杀♠2")]
    [InlineData("杀♠9")]
    public void WhoeverDiesByLightningIsJudgedNoFurther(string judgment)
    {
        using var battle = Battle.With(seats: 3).NextCards(judgment);
        battle[1].Has(hp: 3).Faces("乐不思蜀", "闪电");
        var deck = battle.Piles.DrawPileCount;

        battle.Run(battle.Turns.RunTurn(battle[1].Player));

        Assert.True(battle[1].Player.IsDead);
        // Exactly one card has left the draw pile. 闪电, placed last, was judged first and killed
        // the seat, so 乐不思蜀 is discarded without a judgment and leaves no mark.
        Assert.Equal(deck - 1, battle.Piles.DrawPileCount);
        Assert.Single(battle.Piles.discardPile, card => card.type == CardType.LeBuSiShu);
        Assert.False(battle[1].Player.SkipPlayPhase);
    }

    /// <summary>
    /// One red card, and the spades just below and just above the range from 2 to 9.
    /// </summary>
    [Theory]
    [InlineData("杀♥5")]
    [InlineData("杀♠A")]
    [InlineData("杀♠10")]
    public void AMissedLightningMovesOnToTheNextSeatWithoutOne(string judgment)
    {
        using var battle = Battle.With(seats: 3).NextCards(judgment);
        battle[1].Faces("闪电");
        battle[2].Faces("闪电");

        battle.Run(battle.Turns.ResolveJudgmentArea(battle[1].Player));

        // Seat 2 already has a 闪电 and is passed over, so the missed one goes to seat 3.
        Assert.Equal([0, 1, 1], battle.Turns.players.ConvertAll(seat => seat.judgeCards.Count));
    }

    [Fact]
    public void ATrickNullifiedBeforeItsJudgmentIsDiscarded()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Faces("乐不思蜀").Holds("无懈可击");

        battle.Run(battle.Turns.ResolveJudgmentArea(battle[1].Player));

        // Just these two cards are in the discard pile: no judgment card was turned over for the
        // nullified trick.
        Assert.Equal(["无懈可击", "乐不思蜀"], battle.Piles.discardPile.ConvertAll(card => card.DisplayName));
    }

    [Fact]
    public void ADelayedTrickThatNobodyKnowsIsNamedAndNoCardIsLost()
    {
        using var battle = Battle.With(seats: 2);
        // A duel marked as delayed is a trick for which the judgment has no rule. It fails only
        // after the judgment card is drawn, so both cards must still find their way to the discard
        // pile, and the error must name the type.
        var trick = new ClassicTrickCard(CardType.JueDou, CardSuit.Spade, 1, "", requiresTarget: true, delayed: true);
        battle[1].Player.judgeCards.Add(trick);
        var judgment = battle.Piles.drawPile[0];
        ErrorsAtTable.AreMeant = true;

        battle.Run(battle.Turns.ResolveJudgmentArea(battle[1].Player));

        Assert.Contains("JueDou", Assert.Single(battle.Errors));
        Assert.Equal([trick, judgment], battle.Piles.discardPile);
    }

    [Fact]
    public void WhatHoldsUpTheHumanGivesTheWholeTimeBack()
    {
        using var battle = Battle.With(seats: 2);
        var start = battle.StartHumanPlayPhase();

        while (battle.Turns.IsPlayPhaseActive)
        {
            // The hold-up begins with 5 seconds left and ends 1 second after the phase would have
            // run out. From there the full time counts again, which makes twice the limit plus 1;
            // with only the rest given back it would be the limit plus 6.
            battle.Hud.IsBusy = Clock.Time - start is > TurnManager.PlayPhaseSeconds - 5 and < TurnManager.PlayPhaseSeconds + 1;
            Loop.Tick(0.1);
        }

        Assert.Equal(2 * TurnManager.PlayPhaseSeconds + 1, Clock.Time - start, tolerance: 0.5);
        Assert.Contains("A出牌超时，自动结束出牌阶段", battle.Hud.Log);
    }

    [Fact]
    public void AnExtraPlayPhaseInterruptsTheRunningOne()
    {
        using var battle = Battle.With(seats: 3);
        battle.StartHumanPlayPhase();
        battle.Hud.Log.Clear();

        var extra = battle.Turns.Run(battle.Turns.RunExtraPlayPhase(battle[2].Player, "护祥", unrestricted: true));
        Assert.True(battle.Turns.IsUnrestrictedExtraPlay(battle[2].Player));
        // A's phase is interrupted, not ended: A still has it while B plays, and gets it back when
        // the extra phase is done.
        Assert.True(battle.Turns.HasPlayPhase(battle[1].Player));
        battle.RunUntil(() => extra.IsDone);
        Assert.Same(battle[1].Player, battle.Turns.PlayPhasePlayer);
        Assert.Equal(["B因【护祥】立即进入额外出牌阶段", "B的额外出牌阶段结束，继续原结算"], battle.Hud.Log);

        var last = battle.Turns.Run(battle.Turns.RunExtraPlayPhase(battle[2].Player, "自首", unrestricted: false));
        // This time A's phase is ended while B is playing. Nothing may be resumed afterwards; the
        // short tick lets the interrupted phase notice that.
        battle.Turns.EndPlayPhaseOf(battle[1].Player);
        battle.RunUntil(() => last.IsDone);
        Loop.Tick(0.1);
        Assert.False(battle.Turns.IsPlayPhaseActive);
    }

    /// <summary>Play waits until nobody is dying any more, and the rescue would wait for the end of the play.</summary>
    [Fact]
    public void AnExtraPlayPhaseWaitsForWhoeverIsAboutToDie()
    {
        using var battle = Battle.With(seats: 3);
        battle[3].Has(hp: 0);

        battle.Run(battle.Turns.RunExtraPlayPhase(battle[2].Player, "自首", unrestricted: false));
        // The call has returned without playing anything: the phase is put off, not blocked. Once
        // C's dying is settled, it runs before the next battle.Run is over.
        Assert.Empty(battle.Hud.Log);
        battle.Run(battle.Turns.ResolveDying(battle[3].Player, allowTrevallicLion: false));

        Assert.Equal(["C阵亡", "B因【自首】立即进入额外出牌阶段", "B的额外出牌阶段结束，继续原结算"], battle.Hud.Log);
    }

    [Fact]
    public void PlayPhasesThatWaitFollowOneAnother()
    {
        using var battle = Battle.With(seats: 4);
        battle[1].Holds("无中生有");
        // Both phases are queued before anybody dies; the death of C then sets them off. Each
        // phase logs a beginning and an end, so four lines in strict pairs show that they did not
        // overlap.
        battle.Turns.QueueGuardPlayPhase(battle[1].Player);
        battle.Turns.QueueGuardPlayPhase(battle[2].Player);

        battle[3].Has(hp: 1).Suffers(1);
        battle.RunUntil(() => Phases().Count == 4);

        Assert.Equal(["A因【护祥】立即进入额外出牌阶段", "A的额外出牌阶段结束，继续原结算", "B因【护祥】立即进入额外出牌阶段", "B的额外出牌阶段结束，继续原结算"], Phases());

        List<string> Phases() => battle.Hud.Log.FindAll(line => line.Contains("额外出牌阶段"));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void NobodyElsePlaysInThePlayPhaseThatADeathBrings(int rider)
    {
        using var battle = Battle.With(seats: 3, GameMode.Landlord, RoomPlayMode.Landlord);
        battle[2].Is(GeneralId.MaoDie);
        battle[3].Is(GeneralId.MisumiUika);
        battle.Turns.StopGame();
        battle.Turns.StartGame();
        foreach (var seat in battle.Turns.players)
        {
            // The dealt hands go back to the draw pile, so that the rider below is the only one
            // with cards and the next draws are known.
            battle.Piles.drawPile.AddRange(seat.handCards);
            seat.handCards.Clear();
        }
        battle.NextCards("闪", "闪", "闪", "闪", "闪");
        battle[2].Player.maoLives = 1;
        battle[rider].Holds("大宛", "爪黄飞电");
        // The computer would not do that to itself.
        AiStrategy.PlaysFor = _ => (seat, _) => seat.handCards.Find(card => card.IsHorse) is { } horse ? new() { Card = horse, Targets = [seat] } : null;

        battle.RunUntil(() => battle.Hud.Log.Contains("C的额外出牌阶段结束，继续原结算"));

        // Looks only at what follows the start of C's phase: no new turn may begin, and A may not
        // use a card until it is over.
        var phase = battle.Hud.Log.SkipWhile(line => line != "C因【护祥】立即进入额外出牌阶段");
        Assert.DoesNotContain(phase, line => line.StartsWith("——") || line.StartsWith("A使用"));
    }

    [Fact]
    public void AutoplayGoesOnInTheSamePhase()
    {
        using var battle = Battle.With(seats: 2);
        battle.StartHumanPlayPhase();
        battle[1].Holds("无中生有");

        battle.Turns.SetLocalAutoplay(true);
        battle.RunUntil(() => !battle.Turns.IsPlayPhaseActive);

        Assert.Contains("A使用【无中生有】", string.Join("\n", battle.Hud.Log));
        // The one draw of two comes from 无中生有. If autoplay began the turn anew, its draw phase
        // would add another such line.
        Assert.Single(battle.Hud.Log, line => line.EndsWith("摸 2 张牌"));
    }

    /// <summary>Nothing is announced or paid yet: the phase is the player's again, with all that he had.</summary>
    [Theory]
    [InlineData("card")]
    [InlineData("喂食")]
    [InlineData("八嘎呀楼")]
    [InlineData("武士斩", 1.75)]
    [InlineData("众宾欢也")]
    [InlineData("赴阉")]
    [InlineData("重组Zodazev")]
    [InlineData("理塘")]
    [InlineData("凶悍")]
    [InlineData("烂姜")]
    [InlineData("卖瓜")]
    [InlineData("end")]
    public void WhoeverEndsAutoplayWhileTheComputerThinksGetsHisPhaseBack(string plan, double untilSecondThought = 0)
    {
        using var battle = Battle.With(seats: 2);
        battle.StartHumanPlayPhase();
        var me = battle[1].Player;
        me.handCards.Clear();
        // Each plan needs a general that can start it. "card" and "end" use the plain one: the
        // first has a card worth playing, the second only 闪, so the computer is about to end the
        // phase.
        battle[1].Is(plan switch
        {
            "八嘎呀楼" => GeneralId.WoDeDaoDun,
            "武士斩" => GeneralId.CokeSamurai,
            "众宾欢也" => GeneralId.VerEz,
            "喂食" => GeneralId.BlueBigFatFish,
            "赴阉" => GeneralId.NaiNiuMao,
            "重组Zodazev" => GeneralId.ToyokawaSakiko,
            "理塘" => GeneralId.Haskerel,
            "凶悍" => GeneralId.TaiDi,
            "烂姜" => GeneralId.ChouJu,
            "卖瓜" => GeneralId.Gavrolt,
            _ => Battle.Plain,
        });
        // What the various plans need is set up for all of them alike: marks, a melon, and an
        // opponent with 1 health and no weapon slot. The log is cleared last, so that none of this
        // shows in the check.
        me.frogWill = 4;
        me.pack.melons.Add(battle.Take("桃"));
        battle[2].Has(hp: 1, max: 1).Holds("闪").Player.pack.abolished.Add(EquipmentSlot.Weapon);
        battle.Run(ZodazevController.OnGameStart());
        ZodazevController.StateOf(me)?.TakeGivenTitlesForAwakening();
        battle[1].Has(hp: 4, max: 4).Holds(plan == "card" ? "无中生有" : "闪", "闪", "闪", "闪", "闪");
        battle.Hud.Log.Clear();

        battle.Turns.SetLocalAutoplay(true);
        // The computer is now in its pause for thought and has paid nothing. 武士斩 runs 1.75 seconds
        // further, to reach its second pause.
        battle.RunUntil(() => ResponsePauseTracker.IsWaitingForOtherThan(null));
        for (var time = 0.0; time < untilSecondThought; time += 0.1)
            Loop.Tick(0.1);
        battle.Turns.SetLocalAutoplay(false);
        Loop.Tick(0.02);

        Assert.True(battle.Turns.IsWaitingForHumanPlay);
        // Five more seconds would bring out a plan that was merely delayed. Cards, health and log
        // must be untouched, and no question may have been asked.
        for (var second = 0; second < 5; second++)
            Loop.Tick(1);
        Assert.True(battle.Turns.IsWaitingForHumanPlay);
        Assert.False(me.pack.busy);
        Assert.Equal((5, 4), (me.handCards.Count, me.currentHP));
        Assert.Equal(["已开启托管，人机接管本地玩家", "已取消托管，恢复手动操作"], battle.Hud.Log);
        Assert.Empty(battle.Hud.Questions);
    }

    [Fact]
    public void WhoeverEndsAutoplayAfterASkippedPlayPhaseChoosesWhatHeDiscards()
    {
        // ♠7 makes 乐不思蜀 take effect, so the computer never gets to play. Four cards and two drawn
        // ones exceed the limit, which leads to the discard; by then autoplay is off, and the
        // question must go to the person.
        using var battle = Battle.With(seats: 2).NextCards("杀♠7");
        battle[1].Faces("乐不思蜀").Holds("闪", "闪", "闪", "闪");
        var turn = battle.Turns.Run(battle.Turns.RunTurn(battle[1].Player));
        battle.RunUntil(() => battle.Hud.Log.Contains("A跳过出牌阶段"));
        Loop.Tick(1);

        battle.Turns.SetLocalAutoplay(false);
        battle.RunUntil(() => turn.IsDone);

        Assert.Equal(["弃牌"], battle.Hud.Questions);
    }

    /// <summary>What has begun goes on, but the computer decides nothing more for him.</summary>
    [Theory]
    [InlineData("凶悍", "【凶悍】：选择一张牌当决斗，取消则不使用")]
    [InlineData("顺手牵羊", "顺手牵羊：选择获得的牌")]
    [InlineData("朱雀羽扇", "【朱雀羽扇】：是否将这张普通杀改为火杀")]
    [InlineData("闪", "打出第 1/1 张闪（可转化），取消则受到伤害")]
    [InlineData("桃", "是否救援A？体力值为0，需要回复至1点体力：请使用【桃】或【酒】")]
    public void WhoeverEndsAutoplayAnswersTheNextQuestionHimself(string moment, string question)
    {
        using var battle = Battle.With(seats: 2);
        var (me, other) = (battle[1].Has(hp: 2), battle[2].Holds("杀", "铁索连环"));
        // Starts a different action for each moment, always one whose next decision is A's. In the
        // last case 2 damage meets 2 health, so A is dying and is asked about his own rescue.
        battle.Turns.Run(moment switch
        {
            "凶悍" => battle.Turns.RunExtraPlayPhase(me.Is(GeneralId.TaiDi).Player, "", unrestricted: false),
            "顺手牵羊" => me.Holds(moment).Player.UseCardAndWait(me.Player.handCards[0], other.Player),
            "朱雀羽扇" => me.Wears(moment).Holds("杀").Player.UseCardAndWait(me.Player.handCards[0], other.Player),
            "闪" => other.Player.UseCardAndWait(other.Player.handCards[0], me.Holds(moment).Player),
            _ => me.Holds(moment).Player.TakeDamageAndWait(2, other.Player),
        });
        // Pauses of B do not count, since it is A's decision that has to be caught. 凶悍 waits until
        // teddyYang is false as well, so that the pause is one after the skill has begun.
        battle.RunUntil(() => ResponsePauseTracker.IsWaitingForOtherThan(other.Player) && (moment != "凶悍" || !me.Player.newFive.teddyYang));
        var cards = me.Hand;

        battle.Turns.SetLocalAutoplay(false);
        battle.RunUntil(() => battle.Hud.Questions.Count > 0);

        Assert.Equal(question, battle.Hud.Questions[0]);
        // The hand is the same as before autoplay ended, so the computer did not spend a card in
        // the meantime.
        Assert.Equal(cards, me.Hand);
    }

    [Fact]
    public void AComputerThatThinksTooLongLosesItsPhaseButNoCard()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Holds("无中生有");
        var turn = battle.Turns.Run(battle.Turns.RunTurn(battle[1].Player));
        battle.RunUntil(() => battle.Turns.IsPlayPhaseActive && ResponsePauseTracker.IsWaitingForOtherThan(null));

        // Uses up the whole time in one step while the computer is thinking about 无中生有. The phase
        // must end, the pause must be closed with it, and the card must stay in hand.
        battle.Turns.AdvanceAiPlayTimer(TurnManager.PlayPhaseSeconds);
        battle.RunUntil(() => !battle.Turns.IsPlayPhaseActive);

        Assert.Contains("A出牌超时，自动结束出牌阶段", battle.Hud.Log);
        Assert.Contains("无中生有", battle[1].Hand);
        Assert.False(ResponsePauseTracker.IsWaitingForOtherThan(null));
        battle.RunUntil(() => turn.IsDone);
    }

    [Fact]
    public void UpToThreeOrangesRaiseTheDrawAndTheHandLimit()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Has(hp: 2).Holds("闪", "闪", "闪").Player.juMark = 4;
        battle.NextCards("闪", "闪", "闪", "闪", "闪");

        battle.Run(battle.Turns.RunTurn(battle[1].Player));

        // Four marks count as three: 2 + 3 cards are drawn, which makes 8 in hand. The limit is 2
        // health + 3 = 5, so 3 are discarded.
        Assert.Contains("A摸 5 张牌", battle.Hud.Log);
        Assert.Equal(5, battle[1].Player.handCards.Count);
        Assert.Equal(3, battle.Piles.DiscardPileCount);
    }

    [Fact]
    public void AForfeitLeavesNothingOpenAndTheNextMatchRuns()
    {
        using var battle = Battle.Match(4, GameMode.Team2v2, RoomPlayMode.TeamBattle, seed: 3);
        battle.Manager.gameState = GameState.Playing;
        battle.Turns.StartGame();
        // Waits until somebody other than the player of the phase is thinking, so the match is
        // stopped in the middle of an answer.
        battle.RunUntil(() => ResponsePauseTracker.IsWaitingForOtherThan(battle.Turns.PlayPhasePlayer));

        battle.Turns.StopGame();
        Loop.Tick(0.02);
        Assert.False(ResponsePauseTracker.IsWaitingForOtherThan(null));
        Assert.False(battle.Turns.IsPlayPhaseActive);

        // The same table is started again; a pause or phase left over from the stopped match would
        // hold this one up or show as an error.
        battle.Turns.StartGame();
        battle.PlayToTheEnd();
        Assert.Empty(battle.Errors);
    }

    [Fact]
    public void AnIdentityMatchBeginsWhenThePlayerHasSeenTheRole()
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.Identity);
        battle.Turns.StopGame();
        battle.Turns.StartGame();
        AuthoredIdentityRevealView? reveal = null;
        // The view exists only once the match has reached the reveal, so it is looked for at each
        // step and kept for the click.
        battle.RunUntil(() => (reveal = Scenes.All<AuthoredIdentityRevealView>().FirstOrDefault()) is not null);
        Assert.Equal(RoleRules.RoleName(battle.Turns.LocalPlayer!.role), reveal!.Role.Content);
        // A window of the menu would let the time pass unseen.
        Assert.True(BattleMenuController.OpeningChoiceActive);

        reveal.Continue.Click();
        var clicked = Clock.RealTime;
        battle.RunUntil(() => !reveal.Exists());

        // Measured in real time: the window stays for about half a second after the click, and the
        // first turn, the lord's, comes after that.
        Assert.InRange(Clock.RealTime - clicked, 0.49f, 0.6f);
        battle.RunUntil(() => battle.Turns.ResolvingTurnPlayer is not null);
        Assert.Equal(Role.Lord, battle.Turns.ResolvingTurnPlayer!.role);
        Assert.Contains($"主公是 {battle.Turns.ResolvingTurnPlayer.playerName}（体力上限 +1）", battle.Hud.Log);
    }
}
