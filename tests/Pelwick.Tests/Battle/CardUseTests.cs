/*
 * Plays single cards on a small table and checks what they leave behind: hit points, hands, piles,
 * lines of the log, and questions put to a seat. A test builds its own Battle, deals out generals,
 * equipment and cards, then uses a card through a seat or runs a routine on the battle's clock
 * until it ends, and asserts last. Cards must be dealt before the use, since Battle resets the
 * static state of the game when it is built and again when it is disposed, which is why it stands
 * in a using declaration. Seat 1 is A, seat 2 is B and so on; the lists of players count from 0.
 */
namespace Pelwick.Tests;

/// <summary>What used cards do, and what the seats may answer.</summary>
public sealed class CardUseTests
{
    /// <summary>
    /// Sets 4 of 4 hit points whatever the general brings, so an expected number reads as a loss: 3
    /// means one point of damage, 2 means two.
    /// </summary>
    private static Battle Table(int seats, GameMode mode = GameMode.FriendRoom)
    {
        var battle = Battle.With(seats, mode);
        for (var seat = 1; seat <= seats; seat++)
            battle[seat].Has(hp: 4, max: 4);
        return battle;
    }

    [Fact]
    public void WineStrengthensOneUseForAllItsTargets()
    {
        using var battle = Table(seats: 4);
        battle[1].Wears("方天画戟").Holds("酒♠3", "杀♠7");
        // The assertion below reads the log from its first line, so whatever the preparations
        // wrote has to go.
        battle.Hud.Log.Clear();

        battle[1].Uses("酒").Uses("杀", on: [2, 3, 4]);

        // Two points are gone from each target, one for the attack and one for the wine. Wine that
        // was spent on the first target would give 2, 3, 3.
        Assert.Equal([2, 2, 2], battle.Hp(2, 3, 4));
        Assert.Equal(["A使用【酒】", "A使用【杀】，目标：B、C、D"], battle.Hud.Log.Take(2));
    }

    /// <summary>Or nobody could tell the second question from the first.</summary>
    [Theory]
    [InlineData(GeneralId.WoDeDaoDun)]
    [InlineData(GeneralId.Olvercast)]
    [InlineData(GeneralId.Selkavin)]
    public void ASkillAsksAboutEachTargetOfAnAttackByItsName(GeneralId attacker)
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(attacker).Wears("方天画戟").Holds("杀").Declines();

        battle[1].Uses("杀", on: [2, 3]);

        // Collection wants exactly two questions in the order of the targets, so a missing or a
        // third question fails as well.
        Assert.Collection(battle.Hud.Questions, first => Assert.Contains("B", first), second => Assert.Contains("C", second));
    }

    /// <summary>
    /// Some rows traced from 4 hit points: 仁王盾 stops the black attack, but not one made with 青釭剑.
    /// 朱雀羽扇 turns the attack to fire, which 藤甲 does not stop but makes worse by one, leaving 2. 古锭刀
    /// adds a point against an empty hand, hence 2 without and 3 with a 桃.
    /// </summary>
    [Theory]
    [InlineData("", "", "", 3)]
    [InlineData("", "", "闪", 4)]
    [InlineData("", "仁王盾", "", 4)]
    [InlineData("青釭剑", "仁王盾", "", 3)]
    [InlineData("", "藤甲", "", 4)]
    [InlineData("朱雀羽扇", "藤甲", "", 2)]
    [InlineData("古锭刀", "", "", 2)]
    [InlineData("古锭刀", "", "桃", 3)]
    [InlineData("贯石斧", "", "闪", 3)]
    [InlineData("青龙偃月刀", "", "闪", 3)]
    public void WeaponsAndArmourDecideAnAttack(string weapon, string armour, string targetHolds, int hpLeft)
    {
        using var battle = Table(seats: 2, GameMode.Duel);
        // The two spare cards matter after a dodge: 贯石斧 discards both to force the hit, and 青龙偃月刀
        // strikes again with the 火杀. The name 杀 alone does not match 火杀, so the black ♠7 is used
        // first.
        battle[1].Holds("杀♠7", "火杀", "桃");
        battle[2].Holds(targetHolds == "" ? [] : [targetHolds]);
        if (weapon != "")
            battle[1].Wears(weapon);
        if (armour != "")
            battle[2].Wears(armour);

        battle[1].Uses("杀", on: 2);

        Assert.Equal([hpLeft], battle.Hp(2));
        // One that the weapon has granted counts again when it is next drawn.
        Assert.DoesNotContain(battle.Piles.discardPile, card => card is ShaCard { IgnoreUsageLimit: true });
    }

    /// <summary>
    /// 寒冰剑 takes two of the three cards in place of the damage, 雌雄双股剑 takes one and the damage
    /// still falls. In the 2v2 mode seats 1 and 4 stand against 2 and 3, so the last row strikes a
    /// partner, who loses the hit point but no card.
    /// </summary>
    [Theory]
    [InlineData("寒冰剑", 4, "桃")]
    [InlineData("雌雄双股剑", 3, "桃 桃")]
    [InlineData("雌雄双股剑", 3, "桃 桃 桃", 4)]
    public void SomeSwordsCostAnEnemyCards(string sword, int hpLeft, string handLeft, int target = 2)
    {
        using var battle = Table(seats: 4, GameMode.Team2v2);
        // The genders have to differ, or 雌雄双股剑 would have no effect to show.
        battle[1].Wears(sword).Holds("杀").Player.gender = CharacterGender.Male;
        battle[target].Holds("桃", "桃", "桃").Player.gender = CharacterGender.Female;

        battle[1].Uses("杀", on: target);

        Assert.Equal((hpLeft, handLeft), (battle[target].Player.currentHP, battle[target].Hand));
    }

    [Theory]
    [InlineData(1, "桃")]
    [InlineData(2, "桃", "酒", "决斗")]
    public void TheIceSwordAsksForNoMoreCardsThanThereAre(int asked, params string[] held)
    {
        using var battle = Table(seats: 2, GameMode.Duel);
        // With a single card held, both answers name that card and one question is enough. With
        // three held, the sword still stops at two.
        battle[1].Wears("寒冰剑").Holds("杀").Answers(true, held[0], held[^1]);
        battle[2].Holds(held);

        battle[1].Uses("杀", on: 2);

        Assert.Equal($"【寒冰剑】：选择第{asked}/{asked}张牌，选齐后一起弃置", battle.Hud.Questions[^1]);
    }

    [Fact]
    public void TheBowShootsTheDefensiveHorseFirst()
    {
        using var battle = Table(seats: 2, GameMode.Duel);
        battle[1].Wears("麒麟弓").Holds("杀");
        // The defensive horse is put on second, so a bow that shot whichever was worn first would
        // leave the wrong one.
        battle[2].Wears("赤兔", "绝影");

        battle[1].Uses("杀", on: 2);

        Assert.Equal(["赤兔"], battle[2].Player.GetHorseCards().Select(horse => horse.DisplayName));
        Assert.Contains(battle.Piles.discardPile, card => card.DisplayName == "绝影");
    }

    /// <summary>A throws diamonds over any distance. B and E have nothing.</summary>
    [Theory]
    [InlineData("杀♠7", "BCEF")]
    [InlineData("杀♦10", "BCDEF")]
    [InlineData("闪", "")]
    [InlineData("桃", "")]
    [InlineData("酒", "A")]
    [InlineData("乐不思蜀", "BCDE")]
    [InlineData("闪电", "")]
    [InlineData("兵粮寸断", "B")]
    [InlineData("过河拆桥", "CDF")]
    [InlineData("顺手牵羊", "F")]
    [InlineData("决斗", "BCDEF")]
    [InlineData("借刀杀人", "CF")]
    [InlineData("火攻", "CD")]
    public void EveryCardHasItsTargets(string card, string targets)
    {
        // In a ring of six, B and F sit at distance 1, C and E at 2, D at 3. 青釭剑 reaches 2, so the
        // spade cannot get to D. 顺手牵羊 and 兵粮寸断 reach 1: the first drops B, who has nothing to
        // take, the second drops F, who faces one already.
        using var battle = Table(seats: 6);
        // A faces 闪电 already, so a second one finds no place. A is also unhurt, so 桃 has no use.
        var user = battle[1].Is(GeneralId.Tarnovel).Wears("青釭剑").Faces("闪电").Holds(card).Player;
        // C is hurt, yet 桃 may not be played on somebody else here. The weapons of C and F make
        // them the two targets of 借刀杀人.
        battle[3].Has(hp: 2).Wears("古锭刀").Holds("闪");
        battle[4].Holds("闪");
        // F has no hand, which keeps him out of 火攻, but his weapon and the tricks before him are
        // enough for 过河拆桥.
        battle[6].Wears("寒冰剑").Faces("乐不思蜀", "兵粮寸断");

        // The user is tested along with the others, which is how 酒 yields A. The letters come out
        // in seating order, so the expected text must be sorted.
        var legal = battle.Turns.players.FindAll(seat => user.CanPlayCard(user.handCards[0], seat));
        Assert.Equal(targets, string.Concat(legal.Select(seat => seat.playerName)));
    }

    [Fact]
    public void ASecondAttackNeedsLeave()
    {
        using var battle = Table(seats: 2, GameMode.Duel);
        battle[1].Holds("杀♠7", "杀♠8", "杀♠9").Uses("杀", on: 2).Uses("杀", on: 2);
        // Two uses cost one point: the second attack was over the limit. The crossbow below lifts
        // that limit for the next one, which brings B to 2.
        Assert.Equal([3], battle.Hp(2));

        battle[1].Wears("诸葛连弩").Uses("杀", on: 2);
        Assert.Equal([2], battle.Hp(2));
    }

    [Fact]
    public void ACrossbowDoesNotLiftTheLimitForTheAttackItBecomes()
    {
        using var battle = Table(seats: 2, GameMode.Duel);
        var seat = battle[1].Is(GeneralId.Tarnovel).Holds("杀♠7", "桃♦2").Wears("诸葛连弩♦A").Player;
        var target = battle[2].Player;
        // Before any attack the crossbow itself, a diamond, may be turned into one. This shows
        // that the refusal further down comes from the limit and not from the card.
        Assert.True(seat.CanUseConvertedSha(seat.weapon, target, ignorePlayPhaseLimit: false));

        battle[1].Uses("杀", on: 2);

        // Turning the crossbow into the attack takes away the very weapon that would allow a
        // second one. The ♦2 from the hand leaves it in place, so that attack goes through.
        Assert.False(seat.CanUseConvertedSha(seat.weapon, target, ignorePlayPhaseLimit: false));
        battle.Run(seat.UseConvertedShaAndWait(seat.handCards[0], target));

        Assert.Equal([2], battle.Hp(2));
        // The crossbow is missing from the pile, so the hand card was spent, and it lies there as
        // the 桃 it was.
        Assert.Equal(["杀", "桃"], battle.Piles.discardPile.Select(card => card.DisplayName));
    }

    [Fact]
    public void TwoCardsOnTheLongSpearAnswerADuel()
    {
        using var battle = Table(seats: 2, GameMode.Duel);
        battle[1].Holds("决斗");
        battle[2].Wears("丈八蛇矛").Holds("桃", "闪");

        battle[1].Uses("决斗", on: 2);

        // B's two cards count as one 杀. A has none to answer with and loses the point.
        Assert.Equal([3, 4], battle.Hp(1, 2));
        Assert.Equal("", battle[2].Hand);
    }

    [Fact]
    public void DivineStrengthWantsTwoAttacksInADuel()
    {
        using var battle = Table(seats: 2, GameMode.Duel);
        // The hit points are set after the general, because the expected 3 counts from 4.
        battle[1].Is(GeneralId.Him).Has(hp: 4).Holds("决斗");
        battle[2].Holds("杀", "杀", "杀");

        battle[1].Uses("决斗", on: 2);

        Assert.Equal([3, 4], battle.Hp(1, 2));
        // Two of the three were spent on one answer. If one 杀 were enough, two would be left here.
        Assert.Equal("杀", battle[2].Hand);
    }

    [Fact]
    public void TheAxeDoesNotPayForItself()
    {
        using var battle = Table(seats: 2, GameMode.Duel);
        battle[1].Wears("贯石斧").Holds("杀", "桃");
        battle[2].Holds("闪");

        battle[1].Uses("杀", on: 2);

        // Once the 杀 is used, A has the 桃 and the axe itself. The cost is two cards besides the
        // axe, so the dodge stands and the 桃 is kept.
        Assert.Equal([4], battle.Hp(2));
        Assert.Equal("桃", battle[1].Hand);
    }

    [Theory]
    [InlineData("贯石斧")]
    [InlineData("青龙偃月刀")]
    public void NoComputerSeatFollowsUpAnAttackThatWentAstray(string weapon)
    {
        using var battle = Table(seats: 4, GameMode.Team2v2);
        // The spare cards would pay for the axe or give the blade its second strike. They stay in
        // hand because seat 4 is A's partner.
        battle[1].Wears(weapon).Holds("杀", "杀", "桃");
        battle[4].Holds("闪");

        battle[1].Uses("杀", on: 4);

        Assert.Equal([4], battle.Hp(4));
        Assert.Equal("杀 桃", battle[1].Hand);
    }

    /// <summary>B, the only one left, is protected by 空城计 or frozen.</summary>
    [Theory]
    [InlineData("哈气", GeneralId.MonkeyGeigei, false)]
    [InlineData("火车头", GeneralId.Korrimund, false)]
    [InlineData("篮球", GeneralId.Beskorn, true)]
    public void NobodyIsAskedForAnAttackThatTheRulesForbid(string skill, GeneralId general, bool isFrozen)
    {
        using var battle = Table(seats: 2);
        var seat = battle[1].Is(general).Holds("桃").Declines().Player;
        seat.korrimFormsMask = 0b0110;
        BeskornController.Bind(battle.Turns.players);
        // The next line sets one of the two protections and clears the other: a row with isFrozen
        // false tests emptyCityActive alone, a row with true tests frozen alone.
        var target = battle[2].Is(GeneralId.Pardoven).Player;
        (target.emptyCityActive, target.pack.frozen) = (!isFrozen, isFrozen);

        // Both occasions are tried, a turn of the seat and its being targeted by a card; the
        // questions from both end up in the same list.
        battle[1].TakesTurn();
        battle.Run(NewGeneralsController.OnCardTargeted(target, seat));

        Assert.DoesNotContain(battle.Hud.Questions, question => question.Contains(skill));
    }

    /// <summary>A skill has struck D, who sits out of reach. A rider knows no distance.</summary>
    [Theory]
    [InlineData(GeneralId.Chicken, 4, 0)]
    [InlineData(GeneralId.Rider, 3, 1)]
    public void TheBladeStrikesAgainAsFarAsAnyAttack(GeneralId general, int hpLeft, int questions)
    {
        using var battle = Table(seats: 6);
        // D sits three seats away and the horse adds one, which makes 4, beyond the blade's reach
        // of 3. His one 闪 is spent on the first strike, so a second would hit.
        battle[4].Wears("绝影").Holds("闪");
        battle[1].Is(general).Wears("青龙偃月刀").Holds("杀").Answers("杀");

        battle.Run(Expansion16Controller.Strike(battle[1].Player, battle[4].Player, new(CardSuit.Spade, 1)));

        Assert.Equal((hpLeft, questions), (battle[4].Player.currentHP, battle.Hud.Questions.Count));
    }

    /// <summary>B, a rebel, robs the lord A. What he finds in the hand says nothing about him, either.</summary>
    [Theory]
    [InlineData("C", "乐不思蜀", null, "一张手牌")]
    [InlineData("A", "乐不思蜀", null, "【乐不思蜀】")]
    [InlineData("B", "乐不思蜀", null, "【乐不思蜀】")]
    [InlineData("C", null, "赤兔", "【赤兔】")]
    public void OnlyTheTwoSeatsKnowACardThatIsTakenFromAHand(string player, string? held, string? worn, string named)
    {
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity);
        var seats = battle.Turns.players;
        RoleRules.AssignRoles(seats, [Role.Lord, Role.Rebel, Role.Loyalist, Role.Rebel, Role.Spy]);
        RoleRules.BeginIdentityMatch(seats);
        // The log names the card as this seat may see it. C looks on and reads of a hand card,
        // while the horse in the last row lay open to everybody.
        battle.Turns.LocalPlayer = seats.Find(seat => seat.playerName == player)!;
        if (held is not null)
            battle[1].Holds(held);
        if (worn is not null)
            battle[1].Wears(worn);

        battle[2].Holds("顺手牵羊").Uses("顺手牵羊", on: 1);

        Assert.Contains($"B获得A的{named}", battle.Hud.Log);
        Assert.Equal(named == "一张手牌" ? 0 : 1, battle.Hud.OpenTransfers.Count);
        // Counted from 0, these are D and B, the two rebels: D still takes B for a friend after
        // the theft.
        Assert.True(RoleRules.IsFriendly(seats[3], seats[1]));
    }

    /// <summary>The computer plays for A, the player.</summary>
    [Theory]
    [InlineData(2, 3, "桃", false)]
    [InlineData(2, 3, "赤兔", true)]
    [InlineData(1, 3, "桃", true)]
    [InlineData(2, 1, "桃", true)]
    public void AGiftFliesFaceUpToWhoeverKnowsIt(int from, int to, string gift, bool isOpen)
    {
        using var battle = Table(seats: 3);
        battle[from].Holds("桃").Wears("赤兔");
        // Searches the equipment along with the hand, since the horse is worn and the 桃 is held.
        var card = battle[from].Player.GetAllCardsInAllAreas().Find(card => card.DisplayName == gift);

        battle.Run(Expansion16Controller.Give(battle[from].Player, battle[to].Player, card));

        Assert.Equal(isOpen, battle.Hud.OpenTransfers.Count == 1);
    }

    [Fact]
    public void ADodgeLostWhileThinkingDoesNotSave()
    {
        using var battle = Table(seats: 2, GameMode.Duel);
        battle[1].Holds("杀♠7");
        var target = battle[2].Holds("闪").Player;
        IEnumerator LoseHand()
        {
            yield return Wait.Seconds(1);
            target.DiscardAllHandAndEquipment();
        }

        // This only starts the routine; the clock that the use runs moves it on. After one second
        // the hand is gone while B is still deciding, so the dodge must be looked for again after
        // the wait.
        battle.Turns.Run(LoseHand());
        battle[1].Uses("杀", on: 2);

        Assert.Equal([3], battle.Hp(2));
    }

    [Fact]
    public void NullificationsCancelEachOther()
    {
        using var battle = Table(seats: 4, GameMode.Team2v2);
        battle[1].Holds("过河拆桥");
        // The 杀 is there to be discarded: once the 无懈可击 is played, B would otherwise have nothing
        // left for the restored trick to take.
        battle[2].Holds("无懈可击", "杀");
        battle[4].Holds("无懈可击");

        battle[1].Uses("过河拆桥", on: 2);

        Assert.Equal(
            [
                "A使用【过河拆桥】，目标：B",
                "B响应【无懈可击】",
                "B使用【无懈可击】，抵消【过河拆桥】对B的效果",
                "D响应【无懈可击】",
                "D使用【无懈可击】，恢复【过河拆桥】对B的效果",
                "A弃置B的【杀】",
            ],
            battle.Hud.Log);
    }

    /// <summary>C saves its friend B, who is asked at first. A duel may be won.</summary>
    [Theory]
    [InlineData("乐不思蜀", 2, 1)]
    [InlineData("南蛮入侵", 1, 1)]
    [InlineData("火攻", 1, 1)]
    [InlineData("决斗", 1, 2)]
    public void WhoeverIsSavedIsNotAskedToUndoIt(string trick, int user, int questions)
    {
        using var battle = Table(seats: 4, GameMode.Team2v2);
        var saved = battle[2].Holds("无懈可击").Declines().Player;
        battle[3].Holds("无懈可击");

        // Assert.True receives the outcome, so a row fails if the trick is not nullified. In the
        // first row, user and target are the same seat.
        battle.Run(ResponseSystem.Instance!.TryNegateTrick(battle.Take(trick), battle[user].Player, saved, Assert.True));

        Assert.Equal(questions, battle.Hud.Questions.Count);
    }

    /// <summary>A line names who is waited for. Who holds the card and keeps it must not stand there.</summary>
    [Fact]
    public void OfTwoThatWouldNullifyOneIsWaitedFor()
    {
        using var battle = Table(seats: 4, GameMode.Team2v2);
        battle[2].Holds("无懈可击");
        battle[3].Holds("无懈可击");

        // Started without waiting for its end, because the prompt would be gone once the use is
        // over.
        battle.Turns.Run(battle[1].Holds("过河拆桥").Player.UseCardAndWait(battle[1].Player.handCards[0], [battle[2].Player]));
        battle.RunUntil(() => ResponsePauseTracker.WaitingPrompt(null).Length > 0);

        // The seat that is waited for is the one for which no other is waited for. With two waited
        // for at once, no seat would pass, and Single would fail.
        Assert.Single(battle.Turns.players, seat => !ResponsePauseTracker.IsWaitingForOtherThan(seat));
    }

    [Fact]
    public void ThePersonAtTheScreenHasTheUsualTimeToNullify()
    {
        using var battle = Table(seats: 3);
        battle[1].Holds("过河拆桥", "无中生有");
        var human = battle[2].Holds("无懈可击", "无懈可击", "桃").Player;
        human.isAI = false;
        battle.Turns.LocalPlayer = human;

        // One answer is queued for the first trick. The second finds none, so its question runs
        // into the time limit.
        battle.Hud.Answers.Enqueue(CardType.WuXieKeJi);
        battle[1].Uses("过河拆桥", on: 2);
        Assert.Equal("无懈可击 桃", battle[2].Hand);
        // Nobody is asked about its own.
        Assert.Single(battle.Hud.Questions);

        var start = Clock.Time;
        battle[1].Uses("无中生有");
        Assert.Equal(UI_MainPanel.DecisionTimeLimit, Clock.Time - start, 0.2f);
        // Both tricks have left A's hand, so these two are the cards drawn by 无中生有, which took
        // effect when the time ran out.
        Assert.Equal(2, battle[1].Player.handCards.Count);
        Assert.False(ResponsePauseTracker.IsWaitingForOtherThan(null));
    }

    [Fact]
    public void ArrowsFlyPastRattanAndEightTrigrams()
    {
        using var battle = Table(seats: 5);
        battle[2].Holds("万箭齐发");
        battle[3].Wears("八卦阵");
        battle[4].Wears("藤甲");
        battle[5].Holds("闪");
        // C's 八卦阵 turns up this red card and counts as a dodge. A has no defence at all and is the
        // one hurt.
        battle.NextCards("桃♥3");

        battle[2].Uses("万箭齐发");

        Assert.Equal([3, 4, 4, 4, 4], battle.Hp(1, 2, 3, 4, 5));
    }

    /// <summary>
    /// B strikes D, an enemy, and keeps the sword. Told to strike his partner C, he gives the sword
    /// up to A. Mind the order: the rows name seat 4 before seat 3, the assertion the reverse.
    /// </summary>
    [Theory]
    [InlineData(4, 3, 4)]
    [InlineData(3, 4, 4)]
    public void ABorrowedSwordStrikesEnemiesOnly(int victim, int hpOfSeat4, int hpOfSeat3)
    {
        using var battle = Table(seats: 4, GameMode.Team2v2);
        battle[1].Holds("借刀杀人");
        battle[2].Wears("青釭剑").Holds("杀");
        battle.Turns.LocalPlayer = battle[4].Player;

        battle[1].Uses("借刀杀人", on: [2, victim]);

        Assert.Equal([hpOfSeat3, hpOfSeat4], battle.Hp(3, 4));
        Assert.Equal(victim == 4 ? "" : "青釭剑", battle[1].Hand);
        // D looks on, and still sees the sword pass openly. When it stays with B, both lists are
        // empty.
        Assert.Equal(battle[1].Player.handCards, battle.Hud.OpenTransfers);
    }

    [Fact]
    public void NoSwordIsBorrowedForWhomNobodyCanAimAt()
    {
        using var battle = Table(seats: 3);
        var (user, holder, king) = (battle[1].Player, battle[2].Wears("青釭剑").Player, battle[3].Is(GeneralId.King).Player);

        Assert.False(user.CanUseBorrowedSword(holder, king));
        // Goes past the check above straight to the effect, which must not cost the holder his
        // weapon either.
        battle.Run(Expansion16Controller.ResolveUse(user, battle.Take("借刀杀人"), [holder, king]));
        Assert.NotNull(holder.weapon);
    }

    /// <summary>A lets his friend C strike B. D is a friend of B and E one of C, and neither sees C's hand.</summary>
    [Theory]
    [InlineData("杀", "CE", "")]
    [InlineData("闪", "E", "")]
    [InlineData("闪", "C", "C")]
    [InlineData("", "E", "E")]
    [InlineData("闪", "CD", "C")]
    public void ABorrowedSwordIsNullifiedByWhomItHarms(string hand, string holders, string nullifiers)
    {
        using var battle = Battle.With(seats: 6, play: RoomPlayMode.TeamBattle);
        // An empty text must give no card at all, not one without a name. The empty hand counts: E
        // can see that C has no 杀 and saves the sword, whereas with a 闪 in it E cannot tell and
        // stays out.
        battle[3].Wears("青釭剑").Holds(hand.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        foreach (var holder in holders)
            battle[holder - 'A' + 1].Holds("无懈可击");

        battle[1].Holds("借刀杀人").Uses("借刀杀人", on: [3, 2]);

        // The first letter of such a line is the seat that used the card, so the result lists the
        // nullifiers in order.
        Assert.Equal(nullifiers, string.Concat(battle.Hud.Log.Where(line => line.Contains("使用【无懈可击】")).Select(line => line[0])));
    }

    [Fact]
    public void EverybodyTakesACardFromTheHarvest()
    {
        using var battle = Table(seats: 3);
        battle[2].Holds("五谷丰登");
        battle[3].Player.pack.frozen = true;
        battle.NextCards("桃", "酒");

        battle[2].Uses("五谷丰登");

        Assert.Equal((1, 1, 0), (battle[1].Player.handCards.Count, battle[2].Player.handCards.Count, battle[3].Player.handCards.Count));
        // Two cards were laid out for the two seats that can take one. A card laid out for the
        // frozen C would be left over and turn up here.
        Assert.Equal(["五谷丰登"], battle.Piles.discardPile.Select(card => card.DisplayName));
    }

    [Fact]
    public void ADelayedTrickThatFoundNoPlaceIsDiscarded()
    {
        using var battle = Table(seats: 2);
        var (placed, lost) = (battle.Take("乐不思蜀"), battle.Take("兵粮寸断"));
        battle.Piles.MoveToProcessing(placed);
        battle.Piles.MoveToProcessing(lost);
        battle[2].Player.SetJudgmentCard(placed);

        battle[1].Player.PutAway(placed, placed.ClaimVersion);
        battle[1].Player.PutAway(lost, lost.ClaimVersion);

        // The placed card has left the processing area too, but for the judgment area of B, so
        // putting it away must not discard it.
        Assert.Equal([lost], battle.Piles.discardPile);
        Assert.Empty(battle.Piles.processingArea);
    }

    /// <summary>The cat's hiss hurts the user's partner, who takes the card that he is hurt by.</summary>
    [Fact]
    public void ADelayedTrickTakenOnTheWayArrivesNowhere()
    {
        using var battle = Battle.With(seats: 3).NextCards("桃♥3");
        battle[2].Is(GeneralId.MaoDie).Player.maoHaqi = 3;
        battle[3].Is(GeneralId.Plossen);
        battle[1].Is(GeneralId.OstravelCat).Holds("乐不思蜀").Player.pack.confrontation = battle[3].Player;

        battle[1].Uses("乐不思蜀", on: 2);

        Assert.Equal("乐不思蜀", battle[3].Hand);
        // The trick is in C's hand by now. Had the use gone on to place it, the same card would
        // lie in two places.
        Assert.Empty(battle[2].Player.judgeCards);
    }

    [Fact]
    public void AUseThatIsBrokenOffLeavesNoCardOnTheTable()
    {
        using var battle = Table(seats: 3);
        battle[1].Holds("五谷丰登");
        var seat = battle[1].Player;

        var use = battle.Turns.Run(seat.UseCardAndWait(seat.handCards[0], seat));
        Loop.Tick(0.1);
        // Three cards laid out for three seats and the trick itself. The short tick stops the use
        // before anybody has taken one.
        Assert.Equal(4, battle.Piles.ProcessingCount);
        use.Stop();

        // No tick lies between the stop and this check, so stopping the routine must itself clear
        // the table.
        Assert.Equal((0, 4), (battle.Piles.ProcessingCount, battle.Piles.DiscardPileCount));
    }
}
