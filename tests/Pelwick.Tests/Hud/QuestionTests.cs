/*
 * Drives the human player's prompts on a simulated three-seat table, with clicks, ticks of the
 * clock and cut-off coroutines standing in for a person. Many tests name a prompt in words:
 * `Question` turns the name into a coroutine whose callback writes its result as text into
 * `answer`, the hud or the battle runs it, and the test compares the text. The remaining tests
 * start skills, cards or phases and let the prompts arise from them. Running a coroutine carries
 * it to its first wait at once, so a prompt can be read straight away, while a click needs a
 * further tick before its result is there. The hand set up in the constructor gives card indices
 * their meaning: 0 is 杀, 1 is 桃, 2 is 闪, and a card added later is 3.
 */
namespace Pelwick.Tests;

/// <summary>What the battle asks the player: who is asked, how an answer is given, and that nothing stays behind.</summary>
public sealed class QuestionTests : IDisposable
{
    /// <summary>
    /// A result that came back without a pick. It has to be a constant because attribute arguments
    /// must be compile-time constants.
    /// </summary>
    private const string Nothing = "";

    /// <summary>
    /// xUnit builds a new instance for each test and each data row, so the table, the hand and
    /// `answer` start afresh and a test may kill seats or empty hands freely.
    /// </summary>
    private readonly Battle battle = Battle.With(seats: 3);
    private readonly Player me;
    private readonly Player other;
    private readonly AskingPanel hud;
    private readonly List<Card> pool;
    /// <summary>
    /// Null means that no callback has run yet. An answer without a pick is stored as `Nothing`, so
    /// waiting for `answer is not null` also ends when the player declined or let the time pass.
    /// </summary>
    private string? answer;

    public QuestionTests()
    {
        me = battle[1].Holds("杀♠7", "桃♥3", "闪♥2").Wears("青釭剑").Player;
        other = battle[2].Holds("酒♠3").Wears("赤兔").Player;
        me.isAI = false;
        // Take only reads the pile: the three cards of the pool remain in the draw pile as well.
        pool = [.. battle.NextCards("闪", "桃", "杀").Piles.drawPile.Take(3)];
        // Skipping three passes over the cards of the pool, so the pool and the melons have no
        // card in common.
        me.pack.melons.AddRange(battle.Piles.drawPile.Skip(3).Take(2));
        hud = new Node("Hud").Add<AskingPanel>();
        hud.SetCurrentPlayer(me);
    }

    public void Dispose() => battle.Dispose();

    [Fact]
    public void ManyLongAnswersStayOnTheirButtonsAndOffTheSeats()
    {
        var root = new Node("Table") { SizeDelta = new(1920, 1080) };
        root.Add<Canvas>();
        var view = GameplayAssets.Create<AuthoredSkillChoiceView>("UI/SkillChoice", root);
        var answers = Enumerable.Range(0, 7).Select(_ => view.Add("失去1个【橘】，令其他角色获得1个【橘】并回复1点体力")).ToList();
        view.RefreshWindowSize();
        Loop.Tick(0.02);

        // The allowed range shrinks as the window grows: top plus height may reach 830 at most.
        // With the top at 435 or more, a window higher than 395 fails wherever it stands.
        var window = view.Prompt.Node.Parent!.ScreenRect;
        // Above it stand the names of a friend room's guests.
        Assert.InRange(window.Top, 435, 830 - window.Height);
        Assert.All(answers, answer =>
        {
            var label = answer.Node.Find<Text>()!;
            // Measured with the label's own width as the limit for wrapping, so this fails if some
            // piece of the text cannot be broken to fit.
            Assert.True(label.PreferredSize(label.Node.Width).X <= label.Node.Width);
            Assert.InRange(label.Node.ScreenRect.Height, 30, answer.Node.ScreenRect.Height);
        });
    }

    /// <summary>
    /// The second value is what the prompt reports when its time runs out. Optional prompts mostly
    /// give `Nothing`, while one that has to be answered picks for the player, here 杀, the first
    /// card in the hand. 'option' reports -1, which is neither of its two choices.
    /// </summary>
    [Theory]
    [InlineData("hand card", Nothing)]
    [InlineData("hand card that must be", "杀")]
    [InlineData("card of a seat", "酒")]
    [InlineData("card of mine", "杀")]
    [InlineData("own equipment", Nothing)]
    [InlineData("gift", Nothing)]
    [InlineData("horse", Nothing)]
    [InlineData("own card", Nothing)]
    [InlineData("own cards", Nothing)]
    [InlineData("public card", "桃")]
    [InlineData("response", Nothing)]
    [InlineData("yes or no", "False")]
    [InlineData("play", Nothing)]
    [InlineData("option", "-1")]
    [InlineData("seat", Nothing)]
    [InlineData("seats", Nothing)]
    [InlineData("skill cards", Nothing)]
    [InlineData("skill seats", Nothing)]
    [InlineData("deck", "3 on top")]
    [InlineData("melons", Nothing)]
    public void AQuestionClosesAfterItsTimeOrWithWhoeverAsks(string question, string withoutAnswer)
    {
        // Set beforehand to prove that a prompt leaves the flag as it found it; the last assertion
        // reads it again after both runs.
        hud.isActing = true;
        var cutOff = hud.Run(Question(question));
        Loop.Tick(1);
        Assert.True(hud.IsLocalPlayerPrompted || hud.HasModalDecisionTimer);
        // Whoever asks may vanish in mid-question. The prompt must then clean up without calling
        // back, so `answer` is still null.
        cutOff.Stop();
        Assert.Null(answer);
        AssertNothingIsOpen();

        // The second run goes to its natural end. The lower bound shows that the player had his
        // full time, the upper one that the prompt closed within a tenth of a second after it.
        var began = Clock.Time;
        battle.Run(Question(question));
        Assert.Equal(withoutAnswer, answer);
        Assert.InRange(Clock.Time - began, UI_MainPanel.DecisionTimeLimit, UI_MainPanel.DecisionTimeLimit + 0.1f);
        AssertNothingIsOpen();
        Assert.True(hud.isActing);
    }

    [Theory]
    [InlineData("hand card", "dodge away")]
    [InlineData("response", "attack away")]
    [InlineData("response", "sealed")]
    [InlineData("horse", "no horse")]
    [InlineData("card of a seat", "nothing")]
    [InlineData("own equipment", "nothing")]
    [InlineData("own cards", "nothing")]
    [InlineData("seat", "nobody")]
    [InlineData("seats", "nobody")]
    public void NobodyIsAskedForWhatIsNotThere(string question, string lack)
    {
        // Leaves 闪 as the only card. The filter of 'hand card' accepts 闪 only while the hand has
        // more than one card, so with a count of 1 nothing fits, although the hand is not empty.
        if (lack == "dodge away")
            me.handCards.RemoveAll(card => card.type != CardType.Shan);
        if (lack is "attack away" or "nothing")
            me.handCards.Clear();
        // The chained assignment clears both the horse of seat 2 and the player's weapon. The
        // horse question depends on the first, the questions about own equipment and own cards on
        // the second.
        if (lack is "no horse" or "nothing")
            other.offensiveHorse = me.weapon = null;
        if (lack == "nothing")
            other.handCards.Clear();
        // The hand still has its 杀 here; the seal alone must be enough to skip the question.
        if (lack == "sealed")
            me.pack.sealedBy = other;
        if (lack == "nobody")
        {
            // With seats 2 and 3 dead only the player is left, and the filter in `Question`
            // excludes him.
            other.MarkDead();
            battle[3].Player.MarkDead();
        }
        var frame = Clock.FrameCount;

        battle.Run(Question(question));

        Assert.Equal(Nothing, answer);
        // At most one frame may pass. A prompt that opened and ran out would give the same answer,
        // so the frame count is what tells the two apart.
        Assert.InRange(Clock.FrameCount - frame, 0, 1);
        Assert.Equal("", hud.localResponsePrompt);
    }

    /// <summary>
    /// Waiting after a pick separates the two kinds of prompt: an optional one drops the pick
    /// ('hand card' gives `Nothing`), one that must be answered keeps it (桃). For 'seats', seat 1
    /// is the player and is refused, and the second click on seat 2 takes it back, which leaves C.
    /// For 'skill cards', 桃♥3 and 闪♥2 share a suit and cannot both stay, so the result is 闪 杀.
    /// </summary>
    [Theory]
    [InlineData("hand card", "card 1, confirm", "桃")]
    [InlineData("hand card", "card 2, cancel", Nothing)]
    [InlineData("hand card", "card 2, wait", Nothing)]
    [InlineData("hand card that must be", "card 1, cancel, confirm, cancel, card 2, confirm", "闪")]
    [InlineData("hand card that must be", "card 1, wait", "桃")]
    [InlineData("card of a seat", "hidden", "酒")]
    [InlineData("card of mine", "card 0, card 0, card 2, cancel, confirm, worn, confirm", "青釭剑")]
    [InlineData("card of mine", "card 1, wait", "桃")]
    [InlineData("own equipment", "worn, confirm", "青釭剑")]
    [InlineData("gift", "card 1, card 2, confirm", "闪")]
    [InlineData("gift", "card 1, wait", Nothing)]
    [InlineData("horse", "cancel", Nothing)]
    [InlineData("own card", "worn, cancel, confirm, card 2, confirm", "闪")]
    [InlineData("own card", "card 1, wait", "桃")]
    [InlineData("own cards", "card 0, worn, confirm", "杀 青釭剑")]
    [InlineData("response", "card 1, confirm, card 0, confirm", "Sha")]
    [InlineData("yes or no", "confirm, cancel", "True")]
    [InlineData("play", "card 0, confirm", "杀")]
    [InlineData("play", "card 0, cancel, cancel", Nothing)]
    [InlineData("seat", "seat 1, seat 3", "C")]
    [InlineData("seats", "seat 2, seat 3, seat 1, seat 2, confirm", "C")]
    [InlineData("seats", "seat 2, cancel", Nothing)]
    [InlineData("skill cards", "card 1, card 2, card 0, confirm", "闪 杀")]
    [InlineData("skill seats", "seat 2, seat 3, confirm", "C")]
    [InlineData("skill seats", "seat 3, wait", Nothing)]
    [InlineData("skill seats that must be", "seat 3, wait", "C")]
    public void ClicksAnswer(string question, string clicks, string expected)
    {
        hud.Run(Question(question));
        foreach (var click in clicks.Split(", "))
        {
            // Takes the last character as a digit, so 'card 2' gives 2. This limits indices and
            // seats to one digit; for words such as 'confirm' the number is meaningless and goes
            // unused.
            var number = click[^1] - '0';
            if (click.StartsWith("card"))
                hud.SelectCard(number);
            else if (click.StartsWith("seat"))
                ClickSeat(number);
            else if (click == "confirm")
                hud.OnConfirmClick();
            else if (click == "cancel")
                hud.OnCancelClick();
            else if (click == "wait")
                battle.RunUntil(() => answer is not null);
            else if (hud.nativeCards)
                hud.ToggleNativeCard(me.weapon!);
            else
                hud.ResolveAreaSelection(click == "worn" ? me.weapon : null);
        }
        // Gives the running prompt a moment to take up the last click and call back before the
        // result is read.
        Loop.Tick(0.02f);

        Assert.Equal(expected, answer);
        AssertNothingIsOpen();
    }

    /// <summary>Its suit and rank matter to many skills.</summary>
    [Theory]
    [InlineData("闪♦9", "type")]
    [InlineData("闪♦9", "card")]
    [InlineData("杀♥9", "武圣")]
    public void OfSeveralAnswersThePickedOneIsPlayed(string picked, string by)
    {
        // Joins the hand as the fourth card, index 3, beside another card of the same type. Rank 9
        // tells it apart from the ranks 7, 3 and 2 already held.
        battle[1].Holds(picked);
        me.pack.copiedSkill = "武圣";
        var type = me.handCards[3].type;
        IEnumerator Answer()
        {
            // Hides the field of the same name: here the card itself is needed, not its text.
            Card? answer = null;
            // The 'type' way is the delicate one. Its callback learns only a card type and ignores
            // it, then asks `GetCard` for a card of that type, which must be the clicked one and
            // not the first match in the hand.
            yield return by == "type"
                ? hud.WaitForCardResponse(me, [type], _ => answer = me.GetCard(type))
                : hud.WaitForHandCardSelection(me, card => card.type == type, "", true, card => answer = card, type);
            yield return type == CardType.Shan ? me.UseShanResponseAndWait(answer) : me.UseShaResponseAndWait(answer);
        }
        var answering = hud.Run(Answer());
        // The skill is activated by its position in the displayed list, so the index is looked up
        // by name. This has to happen while the prompt is open and before the card is picked.
        if (by == "武圣")
            hud.ActivateGeneralSkill(Expansion16Controller.DisplaySkills(me).FindIndex(skill => skill.Name == by));
        hud.SelectCard(3);
        hud.OnConfirmClick();
        battle.RunUntil(() => answering.IsDone);

        Assert.Equal(9, battle.Piles.discardPile[^1].rank);
        Assert.Equal([7, 3, 2], me.handCards.Select(card => (int)card.rank));
    }

    /// <summary>An answer comes to the front of its kind, and may stay in the hand after all.</summary>
    [Fact]
    public void AClickPicksTheCardThatIsLit()
    {
        // The hand is now 杀, 桃, 闪, 杀. The first prompt asks with 杀 as the wanted type and its
        // callback discards the result, so the picked 杀 stays in the hand while the second prompt
        // lays the cards out for 闪.
        battle[1].Holds("杀♦9");
        hud.Run(hud.WaitForHandCardSelection(me, null, "", true, _ => { }, CardType.Sha));
        Loop.Tick(0.02f);
        hud.SelectCard(3);
        hud.OnConfirmClick();
        Loop.Tick(0.02f);

        hud.Run(hud.WaitForHandCardSelection(me, null, "", true, card => answer = card?.DisplayName, CardType.Shan));
        // Goes by the highlight instead of a fixed index, since the order shown may differ from
        // the hand. `Single` throws unless exactly one card is lit.
        hud.SelectCard(hud.cardItems.Values.Single(item => item.answerEdge.Active).cardID);
        hud.OnConfirmClick();
        Loop.Tick(0.02f);

        Assert.Equal("闪", answer);
    }

    /// <summary>A wrong pick can be taken back, and nothing goes that was not chosen.</summary>
    [Theory]
    [InlineData("烂姜")]
    [InlineData("卖瓜")]
    [InlineData("理塘")]
    [InlineData("瓜棚")]
    public void CancelDoesNotPayWhatASkillDemands(string skill)
    {
        // One setup serves all four skills: seat 2 is in turn and has melons and an abolished
        // armour slot, and the player is the one who must choose cards.
        battle[2].Is(GeneralId.Gavrolt).IsPlaying();
        battle[1].Answers();
        other.pack.melons.AddRange([battle.Take("桃"), battle.Take("酒")]);
        other.pack.abolished.Add(EquipmentSlot.Armor);
        battle.NextCards("酒");
        hud.Run(skill switch
        {
            "烂姜" => NewFiveController.ThrowGinger(other),
            "卖瓜" => Expansion16Controller.ResolveSellMelonBatch(other, [me], 1, draw: false),
            "理塘" => Expansion16Controller.UseLitang(me),
            _ => Expansion16Controller.MelonAfterDamage(other, 1, me),
        });
        battle.RunUntil(() => hud.nativeCards);
        var held = battle[1].Hand;

        hud.ToggleNativeCard(hud.nativePool[1]);
        // The first cancel takes back the pick, the second tries to refuse the demand. As payment
        // is compulsory, the selection must still be open afterwards, with a count of 0 and the
        // hand unchanged.
        hud.OnCancelClick();
        hud.OnCancelClick();
        Loop.Tick(1);

        Assert.Equal((true, 0, held), (hud.nativeCards, hud.NativeCount, battle[1].Hand));
    }

    /// <summary>Who only lets the time run out has used the skill.</summary>
    [Theory]
    [InlineData("真刚", true)]
    [InlineData("真刚", false)]
    [InlineData("伪怒", true)]
    [InlineData("伪怒", false)]
    [InlineData("理塘", true)]
    [InlineData("理塘", false)]
    public void CancelGivesBackWhatHasHadNoEffect(string skill, bool cancels)
    {
        battle[1].Is(GeneralId.Duzu).Has(hp: 2).Holds("杀").Answers();
        me.pack.duzuPile.Add(battle.Take("桃"));
        hud.Run(skill == "理塘" ? Expansion16Controller.UseLitang(me) : Expansion16Controller.ResolveTruthChoice(me, other, skill, cryAllowed: false));
        battle.RunUntil(() => hud.nativeCards);

        if (cancels)
            hud.OnCancelClick();
        // The selection closes either through the cancel above or, in the other rows, when its
        // time is up.
        battle.RunUntil(() => !hud.nativeCards);

        // 理塘 is recorded in `litangUsed`, the other two skills in `truthChoices`. With 真刚 and a
        // cancel neither is set; when the time runs out, the skill counts as used.
        Assert.Equal(!cancels, me.pack.litangUsed || me.pack.truthChoices.Contains(skill));
        // Cancelling 真刚 or 伪怒 leads back to a timed choice, so a modal timer runs again. 理塘 has no
        // such choice before it and simply ends.
        Assert.Equal(cancels && skill != "理塘", hud.HasModalDecisionTimer);
    }

    /// <summary>烂姜 takes two cards here, and fills up what is missing.</summary>
    [Theory]
    [InlineData("烂姜", "桃 杀")]
    [InlineData("理塘", "桃")]
    public void WhatIsPickedIsPaidWhenTheTimeIsUp(string skill, string paid)
    {
        battle[1].IsPlaying().Answers();
        battle[2].Wears("绝影");
        hud.Run(skill == "烂姜" ? NewFiveController.ThrowGinger(other) : Expansion16Controller.UseLitang(me));
        battle.RunUntil(() => hud.nativeCards);

        // Picks 桃 and never confirms. 理塘 is paid with it alone; for 烂姜 a 杀 from the hand is added
        // after it.
        hud.SelectCard(1);
        // Stops as soon as the discard pile has a card, so both cards of 烂姜 must arrive together
        // for the comparison to hold.
        battle.RunUntil(() => battle.Piles.DiscardPileCount > 0);

        Assert.Equal(paid, string.Join(' ', battle.Piles.discardPile.Select(card => card.DisplayName)));
    }

    /// <summary>
    /// Autoplay decides for itself and does not merely copy the timeout: 'option' gives 0 instead
    /// of -1, and 'own cards' gives 杀 桃 instead of `Nothing`. 'skill cards' has a minimum of 0, and
    /// there it takes no card.
    /// </summary>
    [Theory]
    [InlineData("hand card", "杀")]
    [InlineData("card of a seat", "酒")]
    [InlineData("gift", "杀")]
    [InlineData("own cards", "杀 桃")]
    [InlineData("public card", "桃")]
    [InlineData("response", "Sha")]
    [InlineData("yes or no", "False")]
    [InlineData("play", Nothing)]
    [InlineData("option", "0")]
    [InlineData("seat", "B")]
    [InlineData("seats", "B C")]
    [InlineData("skill cards", Nothing)]
    [InlineData("deck", "3 on top")]
    public void AutoplayAnswersWhatIsOpen(string question, string expected)
    {
        hud.Run(Question(question));
        // Switched only after the prompt has opened for a human, because the case under test is
        // autoplay taking over a question that is already on the table.
        me.isAI = true;

        hud.ResolveAutoplayPrompt();
        Loop.Tick(0.02f);

        Assert.Equal(expected, answer);
    }

    [Theory]
    [InlineData("做鸡")]
    [InlineData("啤酒洗礼")]
    public void AutoplayPaysForNoSkillThatThePlayerHasOnlyOpened(string skill)
    {
        var held = battle[1].Hand;
        // The coroutine is kept so that the test can wait for the skill to end; only then does an
        // unchanged hand prove that nothing was paid.
        var opened = hud.Run(skill == "做鸡" ? Expansion16Controller.Cook(me) : Expansion16Controller.Beer(me));
        me.isAI = true;

        hud.ResolveAutoplayPrompt();
        battle.RunUntil(() => opened.IsDone);

        Assert.Equal(held, battle[1].Hand);
    }

    /// <summary>Only a seat that the player has summoned is on his side here.</summary>
    [Theory]
    [InlineData(false, "杀 闪")]
    [InlineData(true, "杀 桃 闪")]
    public void AutoplaySavesNoEnemy(bool isEnemy, string left)
    {
        // `riderOwner` is what makes seat 2 a friend in this test. With it set, the player's 桃 is
        // spent and the seat lives; with null the seat dies and 桃 stays in the hand.
        other.riderOwner = isEnemy ? null : me;
        // Leaves seat 2 without a card of its own for the rescue, so its life depends on the
        // player's answer.
        other.handCards.Clear();
        var dying = hud.Run(other.TakeDamageAndWait(4));
        battle.RunUntil(() => hud.responseActive);
        me.isAI = true;

        hud.ResolveAutoplayPrompt();
        battle.RunUntil(() => dying.IsDone);

        Assert.Equal((isEnemy, left), (other.IsDead, battle[1].Hand));
    }

    [Fact]
    public void AutoplayStrikesNoFriendWithABorrowedSword()
    {
        // Seat 3 borrows the player's sword against seat 2, who is made a friend here. The player
        // does hold a 杀, so the full hand at the end shows that autoplay declined to use it.
        other.riderOwner = me;
        var user = battle[3].Holds("借刀杀人").Player;
        var use = hud.Run(user.UseCardAndWait(user.handCards[^1], [me, other]));
        battle.RunUntil(() => hud.handCardSelectionActive);
        me.isAI = true;

        hud.ResolveAutoplayPrompt();
        battle.RunUntil(() => use.IsDone);

        Assert.Equal("杀 桃 闪", battle[1].Hand);
    }

    [Fact]
    public void ADeadSeatIsNoAnswer()
    {
        other.MarkDead();
        hud.Run(Question("seat"));

        ClickSeat(2);
        Loop.Tick(0.02f);
        // Null, not `Nothing`: the click on the dead seat must leave the question open, as the
        // next click on seat 3 still answers it.
        Assert.Null(answer);

        ClickSeat(3);
        Loop.Tick(0.02f);
        Assert.Equal("C", answer);
    }

    /// <summary>A skill may strike down who discards. The rescue is asked for, however long it takes, before the rest goes.</summary>
    [Fact]
    public void ADiscardOutlastsItsTimeWhileASkillAnswersToIt()
    {
        CardType? rescue = null;
        // Opens the rescue from inside the discard, through the overridden animation step of
        // `AskingPanel`.
        hud.AnswerToDiscard = () => hud.WaitForCardResponse(me, [CardType.Tao], card => rescue = card, "是否救援A？");
        var phase = hud.Run(hud.WaitForDiscardSelection(me, 1, 15));
        Assert.Equal("弃牌：还需1张；确定弃置，取消清选择；超时自动弃牌", hud.localResponsePrompt);
        // Two waits of 0.6 come to 1.2 times the decision limit, more than the time of one prompt.
        // The rescue itself has then been open for only 0.6, so it can still be answered.
        Loop.Tick(0.6f * UI_MainPanel.DecisionTimeLimit);
        hud.SelectCard(0);
        // One card is due and 杀 is already picked, so this second pick must not count: 闪 is still
        // in the hand at the end.
        hud.SelectCard(2);
        hud.OnConfirmClick();
        Loop.Tick(0.6f * UI_MainPanel.DecisionTimeLimit);
        Assert.False(phase.IsDone);

        // With 杀 gone, index 0 now means 桃. The callback only notes its type, so 桃 stays in the
        // hand as well.
        hud.SelectCard(0);
        hud.OnConfirmClick();
        battle.RunUntil(() => phase.IsDone);

        Assert.Equal(CardType.Tao, rescue);
        Assert.Equal("桃 闪", battle[1].Hand);
    }

    /// <summary>自首 lets a seat play at once, whatever it was doing.</summary>
    [Fact]
    public void APlayPhaseMayInterruptADiscard()
    {
        hud.AnswerToDiscard = () => battle.Turns.RunExtraPlayPhase(me, "自首", unrestricted: false);
        var phase = hud.Run(hud.WaitForDiscardSelection(me, 2, 15));
        // Confirms one card of the two that are due. The skill interrupts at that point, before
        // the second has been chosen.
        hud.SelectCard(2);
        hud.OnConfirmClick();
        battle.RunUntil(() => battle.Turns.IsPlayPhaseActive);

        // Index 0 is 杀 and belongs to the extra play phase, where it costs seat 2 a point of
        // health.
        hud.SelectCard(0);
        hud.OnConfirmClick();
        battle.RunUntil(() => !hud.interactionBusy);
        Assert.Equal(3, other.currentHP);

        Loop.Tick(1);
        hud.OnCancelClick();
        battle.RunUntil(() => !battle.Turns.IsPlayPhaseActive);
        // The discard comes back with its own progress: two were due and 闪 has gone, so one is
        // left. Index 0 is 桃 by now, the last of the three cards.
        Assert.Equal("弃牌：还需1张；确定弃置，取消清选择；超时自动弃牌", hud.localResponsePrompt);
        hud.SelectCard(0);
        hud.OnConfirmClick();
        battle.RunUntil(() => phase.IsDone);
        Assert.Equal("", battle[1].Hand);
    }

    /// <summary>The raised ones first.</summary>
    [Theory]
    [InlineData(-1, "杀")]
    [InlineData(0, "桃")]
    public void CardsBeyondTheLimitGoWhenTheTimeIsUp(int raised, string left)
    {
        battle[1].Has(hp: 1, max: 4);
        // A pick made before the phase must not carry over into it. In the row with 0, 桃 is kept
        // although it was picked here.
        hud.SelectCard(1);

        var phase = hud.Run(hud.WaitForDiscardSelection(me, 2, 15));
        // Index -1 matches no card, so nothing is raised and 桃 and 闪 go. With 0, 杀 is raised and
        // goes first, 闪 makes up the second, and 桃 is left.
        hud.SelectCard(raised);
        battle.RunUntil(() => phase.IsDone);

        Assert.Equal(left, battle[1].Hand);
    }

    /// <summary>Otherwise nobody would wait for its answer, and the play phase would stand still for ever.</summary>
    [Fact]
    public void AQuestionThatEndsWhileItIsSetAsideDoesNotComeBack()
    {
        // Three prompts are stacked, each setting the one before it aside. The middle one is
        // stopped while it is hidden, so closing the top one must bring back the first.
        var lasting = hud.Run(hud.WaitForHandCardSelection(me, null, "手牌？", true, card => answer = card?.DisplayName ?? Nothing));
        var ending = hud.Run(hud.WaitForCardResponse(me, [CardType.Sha], _ => { }));
        var play = hud.Run(hud.WaitForSingleCardPlay(me, "出一张牌", _ => { }));
        ending.Stop();

        // Nothing has been picked for the play, so a single cancel closes it.
        hud.OnCancelClick();
        battle.RunUntil(() => play.IsDone);

        Assert.False(hud.responseActive);
        Assert.Equal("手牌？", hud.localResponsePrompt);
        hud.SelectCard(1);
        hud.OnConfirmClick();
        battle.RunUntil(() => lasting.IsDone);
        Assert.Equal("桃", answer);
    }

    /// <summary>Otherwise the table would take clicks while a card takes effect, or none while the player is asked.</summary>
    [Fact]
    public void QuestionsThatCloseOutOfTurnNeitherLockNorFreeTheTable()
    {
        // Stands for a table that was busy before the first question, the state that must return
        // after the last one.
        hud.isActing = true;
        var first = hud.Run(hud.WaitForChoice("", "甲", "乙", _ => { }));
        var second = hud.Run(Question("yes or no"));

        // Closes the older question while the newer one is still open. The player is still being
        // asked, so the table must take clicks; it becomes busy again only when the second
        // question has ended.
        first.Stop();
        Assert.False(hud.interactionBusy);
        hud.OnConfirmClick();
        battle.RunUntil(() => second.IsDone);

        Assert.Equal("True", answer);
        Assert.True(hud.interactionBusy);
    }

    [Fact]
    public void ThePlayerReadsWhatTheSkillAsks()
    {
        hud.Run(hud.WaitForOwnDiscardableCardSelection(me, "【蛙志】：弃置一张牌，然后获得1个标记", _ => { }));
        Assert.Equal("【蛙志】：弃置一张牌，然后获得1个标记", hud.localResponsePrompt);
    }

    [Fact]
    public void WithoutAPickTheQuestionStandsThereAgain()
    {
        hud.Run(hud.WaitForMultiPlayerSelection(seat => seat != me, "选择角色", int.MaxValue, _ => { }));
        ClickSeat(2);
        // The limit passed in is `int.MaxValue`, yet the note counts up to 2, the number of seats
        // that pass the filter.
        Assert.Equal(("已选 B；确定发动，取消返回", "已选 1 / 2"), (hud.localResponsePrompt, hud.CardNote));
        // The second click takes the pick back, and the prompt returns to its first wording.
        // Pointing at a card then puts that card's text into the note, with the tally kept as its
        // last line.
        ClickSeat(2);
        hud.PointAtCard(new ShaCard(CardSuit.Spade, 7));
        Assert.Equal(("选择角色", true), (hud.localResponsePrompt, hud.CardNote.EndsWith("\n已选 0 / 2")));
    }

    /// <summary>Its card has left the table by then. An attack may do more than its text says, and at a rescue or beside open
    /// cards the note would be in the way.</summary>
    [Theory]
    [InlineData("火攻", 2, 1, Nothing, "火攻")]
    [InlineData("南蛮入侵", 3, 1, Nothing, "南蛮入侵")]
    [InlineData("决斗", 2, 3, "无懈可击", "决斗")]
    [InlineData("决斗", 1, 3, "无懈可击", "决斗")]
    [InlineData("乐不思蜀", 3, 3, "无懈可击", "乐不思蜀")]
    [InlineData("火攻", 1, 2, Nothing, Nothing)]
    [InlineData("杀", 2, 1, Nothing, Nothing)]
    [InlineData("决斗", 2, 3, Nothing, Nothing)]
    [InlineData("五谷丰登", 2, 2, "无懈可击", Nothing)]
    public void TheNoteExplainsTheTrickForWhichACardIsWanted(string card, int user, int target, string held, string explained)
    {
        // With one point left, seat 3 falls to 决斗. Without 无懈可击 the player's first question is
        // then the rescue, which has no note; holding it, he is asked earlier, about the trick
        // itself.
        battle[3].Has(hp: 1);
        if (held != Nothing)
            battle[1].Holds(held);
        // 乐不思蜀 is not played at a target here but takes effect from the judgment area, so it is
        // laid before its user and resolved there.
        if (card == "乐不思蜀")
            hud.Run(battle.Turns.ResolveJudgmentArea(battle[user].Faces(card).Player));
        else
            hud.Run(battle[user].Player.UseCardAndWait(battle[user].Holds(card).Player.handCards[^1], [battle[target].Player]));
        battle.RunUntil(() => hud.IsAsked);

        // The note begins with the card's name followed by a space, so the first word is enough to
        // tell whose explanation is shown.
        Assert.Equal(explained, hud.CardNote.Split(' ')[0]);
        hud.SelectCard(hud.cardItems.Values.First(item => item.answerEdge.Active).cardID);
        Assert.StartsWith(hud.GetSelectedCard()!.DisplayName, hud.CardNote);
        // Selecting the same card again lowers it, and the trick's explanation must return in
        // place of the card's.
        hud.SelectCard(hud.selectedCardIndex);
        Assert.Equal(explained, hud.CardNote.Split(' ')[0]);
    }

    [Fact]
    public void ANullificationConfirmedInTheLastFrameCounts()
    {
        battle[1].Holds("无懈可击");
        var isNegated = false;
        var asking = hud.Run(ResponseSystem.Instance!.TryNegateTrick(battle.Take("过河拆桥"), other, me, negated => isNegated = negated));
        // Leaves a hundredth of a second. The tick of 0.02 after the confirm passes the limit, so
        // click and timeout meet in the same step and the click must win.
        Loop.Tick(UI_MainPanel.DecisionTimeLimit - 0.01f);

        hud.SelectCard(3);
        hud.OnConfirmClick();
        Loop.Tick(0.02f);
        battle.RunUntil(() => asking.IsDone);

        Assert.True(isNegated);
    }

    [Fact]
    public void AnUnfiredSkillAsksNoLongerThanThePhaseLasts()
    {
        var began = battle.StartHumanPlayPhase();
        // Five seconds of the phase remain. The question has to end with them, without an answer,
        // and not run for a decision time of its own.
        battle.RunUntil(() => Clock.Time >= began + TurnManager.PlayPhaseSeconds - 5);

        hud.Run(hud.RunActivePlaySkill(Question("seat")));
        battle.RunUntil(() => answer is not null);

        Assert.InRange(Clock.Time - began, TurnManager.PlayPhaseSeconds, TurnManager.PlayPhaseSeconds + 0.1f);
    }

    [Fact]
    public void OnlyThePersonInTurnTakesAPublicCard()
    {
        using var panel = new HarvestChoicePanel(pool, "");
        var view = Scenes.All<AuthoredHarvestView>().Single();
        var row = view.Cards;
        // The faces lie 160 apart and are 148 wide, which leaves a gap of 12. They keep the order
        // of the pool, so child 1 is `pool[1]`.
        Assert.Equal([-160, 0, 160], row.Children.Select(face => face.Position.X));
        Assert.Equal((148, 216.1f), (row.Children[0].Width, MathF.Round(row.Children[0].Height, 1)));
        HarvestChoicePanel.GiveWay();
        // Naming a chooser while a card is still taking effect must not spread the row again after
        // it gave way.
        panel.SetChooser(me, resolving: true);
        Assert.False(row.IsActiveInTree);
        Card? taken = null;

        panel.BeginChoice(other, card => taken = card);
        // Seat 2 is choosing, so the player's click on the open row must do nothing.
        row.Children[1].Get<Button>()!.Click();
        Assert.Null(taken);

        panel.BeginChoice(me, card => taken = card);
        Assert.True(row.IsActiveInTree);
        row.Children[1].Get<Button>()!.Click();
        Assert.Same(pool[1], taken);

        panel.BeginChoice(me, card => taken = card);
        // While folded, the small cards take over: they have the same order and light up for the
        // chooser, and taking one puts its light out.
        panel.SetCollapsed(true);
        Assert.True(view.FoldedTimer.Node.IsActiveInTree);
        var small = view.smallCards.Node.Children[2].Get<AuthoredCardFaceView>()!;
        Assert.True(small.answerEdge!.IsActiveInTree);
        small.Button.Click();
        Assert.Same(pool[2], taken);
        Assert.False(small.answerEdge.Active);
    }

    /// <summary>The cards to pick from lie below it, and a window with options would lie across it.</summary>
    [Theory]
    [InlineData("card of a seat")]
    [InlineData("yes or no")]
    [InlineData("option")]
    public void TheHarvestGivesWayToEveryQuestionButItsOwn(string question)
    {
        using var panel = new HarvestChoicePanel(pool, "");
        // The panel is handed over with the question, which marks it as the harvest's own and
        // keeps the row spread. It is stopped before the other question opens, so only that one
        // can fold the row.
        var own = hud.Run(hud.WaitForCardPoolSelection(pool, "", _ => { }, panel));
        Assert.True(HarvestChoicePanel.IsSpread);
        own.Stop();

        hud.Run(Question(question));
        Assert.False(HarvestChoicePanel.IsSpread);
    }

    /// <summary>
    /// Builds the prompt for a name used in the data rows; an unknown name throws. It is no
    /// iterator itself, so its body runs at the call, while the prompt it returns starts only when
    /// it is run.
    /// </summary>
    private IEnumerator Question(string name)
    {
        // Turns null into `Nothing`, so that a callback without a card still counts as an answer.
        void Card(Card? card) => answer = card?.DisplayName ?? Nothing;
        void Cards(List<Card> cards) => answer = string.Join(' ', cards.Select(card => card.DisplayName));
        void Seats(List<Player> seats) => answer = string.Join(' ', seats.Select(seat => seat.playerName));
        bool IsOther(Player seat) => seat != me;

        // Clears the result of an earlier question at once, before the new prompt has taken its
        // first step.
        answer = null;
        return name switch
        {
            "hand card" => hud.WaitForHandCardSelection(me, card => card.type != CardType.Shan || me.handCards.Count > 1, "", true, Card),
            "hand card that must be" => hud.WaitForHandCardSelection(me, null, "", false, Card),
            "card of a seat" => hud.WaitForAreaCardSelection(other, "", Card, removeSelected: false),
            "card of mine" => hud.WaitForAreaCardSelection(me, "", Card, removeSelected: true),
            "own equipment" => hud.WaitForOwnEquipmentSelection(me, Card),
            "gift" => hud.WaitForOwnGiftSelection(me, "", Card),
            "horse" => hud.WaitForHorseSelection(other, Card),
            "own card" => hud.WaitForOwnDiscardableCardSelection(me, "", Card),
            "own cards" => hud.WaitForOwnDiscardableCardsSelection(me, 2, "", Cards),
            "public card" => hud.WaitForCardPoolSelection(pool, "", Card),
            "response" => hud.WaitForCardResponse(me, [CardType.Sha], type => answer = type?.ToString() ?? Nothing),
            "yes or no" => hud.WaitForOptionalAction("", accepted => answer = accepted.ToString()),
            "play" => hud.WaitForSingleCardPlay(me, "", play => Card(play?.Card)),
            "option" => hud.WaitForChoice("", "甲", "乙", chosen => answer = chosen.ToString()),
            "seat" => hud.WaitForPlayerSelection(IsOther, "", seat => answer = seat?.playerName ?? Nothing),
            "seats" => hud.WaitForMultiPlayerSelection(IsOther, "", 2, Seats),
            "skill cards" => hud.SelectSkillCards(me, me.handCards, "", 0, 2, differentSuits: true, Cards),
            "skill seats" => hud.SelectSkillTargets(me, [other, battle[3].Player], "", 1, 1, Seats),
            "skill seats that must be" => hud.SelectSkillTargets(me, [other, battle[3].Player], "", 1, 2, Seats, mandatory: true),
            "deck" => Expansion16UI.ArrangeDeck(me, pool, 1, result => answer = $"{result.top.Count} on top"),
            "melons" => Expansion16UI.AssignMelons(me, [other], given => answer = given is null ? Nothing : "given"),
            _ => throw new ArgumentException(name),
        };
    }

    private void ClickSeat(int seat)
    {
        // Seats are chosen through two separate paths of the hud, and which one is open is looked
        // up anew at each click. This lets the same clicks serve both the plain seat questions and
        // those of skills.
        if (hud.HasActivePlayerSelection)
            hud.SelectPlayerBySeat(seat);
        else
            hud.SelectTargetBySeat(seat);
    }

    /// <summary>
    /// Looks at the hud and also at static state of the harvest panel and the pause tracker, which
    /// outlives a single hud. The battle's error list is checked too, so a failure reported only
    /// there does not pass unnoticed.
    /// </summary>
    private void AssertNothingIsOpen()
    {
        Assert.False(hud.IsLocalPlayerPrompted);
        Assert.False(hud.HasModalDecisionTimer);
        Assert.False(hud.ShouldPauseHumanPlayTimer);
        Assert.False(HarvestChoicePanel.IsOpen);
        Assert.False(ResponsePauseTracker.IsWaitingForOtherThan(null));
        Assert.Equal("", hud.localResponsePrompt);
        Assert.Empty(battle.Errors);
    }

    private sealed class AskingPanel : TablePanel
    {
        public Func<IEnumerator>? AnswerToDiscard { get; set; }

        /// <summary>
        /// Runs in place of the base animation at the moment cards are discarded. Yielding the
        /// supplied coroutine makes the discard wait until it has ended; without one it yields null
        /// and the discard goes on.
        /// </summary>
        public override IEnumerator AnimateDiscardedCards(List<Card>? cards, Player? owner, List<int>? sourceIndices)
        {
            yield return AnswerToDiscard?.Invoke();
        }
    }
}
