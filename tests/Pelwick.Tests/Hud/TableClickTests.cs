/*
 * Plays mouse and keyboard at a running table and checks what the game makes of them: double
 * clicks, picks, notes under the pointer, Escape, and windows that must give way. AtTable supplies
 * the stage, which clicks, points and steps frames, and Turns; Table is the main panel. A question
 * runs as a coroutine, the stage steps until it stands, and its callback notes the answer in
 * answers or drops it. BecomeTarnovel and WearSpearAs prepare the player's seat, Open lays a
 * window over the table, and PassTheTurn hands the turn on.
 */
namespace Pelwick.Tests;

/// <summary>What a hand at the mouse means, and what it does not.</summary>
public sealed class TableClickTests : AtTable
{
    /// <summary>
    /// Callbacks add what they are given as text, so an accepted question leaves "True", a first
    /// option "0" and a missing card an empty string.
    /// </summary>
    private readonly List<string> answers = [];

    private static UI_MainPanel Table => UI_MainPanel.Instance!;

    /// <summary>
    /// The opponent is whoever sits at index 1. The tests change this seat directly to give it
    /// marks, cards or another general.
    /// </summary>
    private static Player Other => Turns.players[1];

    [Fact]
    public void ADoubleClickAnswersOneQuestion()
    {
        Table.Run(AskTwice());
        stage.Step();

        // Both questions of AskTwice offer the same button, so the second click of the pair lands
        // where the next question puts its own. It must be dropped, and a click of its own then
        // answers the second question.
        stage.DoubleClick("确定");
        Assert.Equal(["True"], answers);
        stage.Click("确定");
        Assert.Equal(["True", "True"], answers);
    }

    /// <summary>The one that it has interrupted comes back with the same button.</summary>
    [Fact]
    public void ADoubleClickEndsOnePlayPhase()
    {
        // The extra phase interrupts the player's own one, and both end with the same button. If
        // the double click ended both, CanFinishPlayPhase would be false after it.
        Turns.Run(Turns.RunExtraPlayPhase(Turns.LocalPlayer, "自首", unrestricted: false));
        stage.Wait(0.5f).DoubleClick("回合结束");
        Assert.True(Table.CanFinishPlayPhase());
        stage.Wait(0.5f).Click("回合结束");
        Assert.False(Turns.IsPlayPhaseActive);
    }

    /// <summary>A third click in a row takes it back.</summary>
    [Theory]
    [InlineData("hand")]
    [InlineData("strip")]
    [InlineData("GeneralCard")]
    [InlineData("badge")]
    [InlineData("Mark_poison")]
    public void ADoubleClickPicksACardOrASeat(string what)
    {
        var me = Turns.LocalPlayer!;
        me.weapon = CardCatalog.CreateStandardDuelDeck().Find(card => card.DisplayName == "麒麟弓");
        Other.poison = 1;
        // One or two picks are allowed, so a second click that counted could take the card back,
        // and the count below would be 0 instead of 1.
        Table.Run(what is "hand" or "strip"
            ? Table.SelectSkillCards(me, me.GetDiscardableCards(), "", 1, 2, differentSuits: false, _ => { })
            : Table.SelectSkillTargets(me, Turns.players, "", 1, 2, _ => { }));
        stage.Step(2);
        // The strip holds what the player wears, here the bow. The other names are parts of the
        // opponent's panel, and a click on one of them has to pick the seat as a whole.
        var node = what switch
        {
            "hand" => Table.cardItems[0].Node,
            "strip" => Table.localAreaCards!.Find<AuthoredCardFaceView>(includeInactive: false)!.Node,
            _ => BattlePlayerPanel.Of(Other)!.Node.Named(what)!,
        };

        stage.DoubleClick(node);
        Assert.Equal(1, Table.NativeCount);
        // The count goes from 1 to 0 with the double click. Of the three clicks after it, the
        // first picks, the second is dropped and the third takes back, which leaves 0 again.
        stage.DoubleClick(node).DoubleClick(node, clicks: 3);
        Assert.Equal(0, Table.NativeCount);
    }

    [Theory]
    [InlineData("authoredNameplate")]
    [InlineData("badge")]
    public void ADoubleClickOnAnyPartOpensASeatsMenu(string part)
    {
        // A second click on a seat closes its menu when it comes by itself, so the menu would be
        // gone here if the pair counted as two.
        stage.DoubleClick(BattlePlayerPanel.Of(Other)!.Node.Named(part)!);
        Assert.True(BattleAppearanceMenu.Instance.Exists());
    }

    /// <summary>At the right the window would lie over the note.</summary>
    [Fact]
    public void TheCardsOfAnOpenHandAreExplained()
    {
        // The seat is moved to the right side of the table, where its open hand and the note would
        // compete for the same room.
        BattlePlayerPanel.Of(Other)!.Node.WorldPosition = new(1760, 510);
        Other.newFive.fuyanActive = true;
        // The panel of open cards is there while the hand is opened and is disposed before the
        // note is read, so the text can only come from the card in the window.
        using (new HarvestChoicePanel([Other.handCards[0]], ""))
        {
            Table.ShowCardNote();
            stage.Click(BattlePlayerPanel.Of(Other)!.Node.Named("badge")!);
        }
        var window = Scenes.Find<AuthoredHandPreviewView>()!;
        // The window's first child stands for the first card of the hand, whose name the note must
        // begin with.
        stage.Point(window.Content.Children[0]);

        Assert.StartsWith(Other.handCards[0].DisplayName, Table.CardNote);
        Assert.False(window.Node.ScreenRect.IntersectsWith(Table.cardDescriptionBubble!.Node.ScreenRect));
    }

    [Fact]
    public void TheNoteFollowsWhatLiesBeforeASeat()
    {
        var deck = CardCatalog.CreateStandardDuelDeck();
        Other.armor = deck.Find(card => card.DisplayName == "仁王盾");
        Other.judgeCards.AddRange([new LeBuCard(CardSuit.Spade, 6), new ShanDianCard(CardSuit.Spade, 1)]);
        Other.poison = 2;
        var seat = BattlePlayerPanel.Of(Other)!;

        // The armor has index 1 among the equipment. The pointer stays put from here on while the
        // armor is changed and then removed, so the note has to follow the seat and not the
        // movement of the mouse.
        stage.Step().Point(seat.authoredEquipment[1].Node);
        Assert.StartsWith("仁王盾  ", Table.CardNote);
        Other.armor = deck.Find(card => card.DisplayName == "藤甲");
        stage.Step();
        Assert.StartsWith("藤甲  ", Table.CardNote);
        Other.armor = null;
        stage.Step();
        Assert.Equal("", Table.CardNote);

        // The next one moves up.
        stage.Point(seat.authoredJudgments[0].Node);
        Assert.StartsWith("乐不思蜀  ", Table.CardNote);
        // The second judgment card moves into the first place under a resting pointer, and the
        // note changes to it within one step.
        Other.judgeCards.RemoveAt(0);
        stage.Step();
        Assert.StartsWith("闪电  ", Table.CardNote);

        stage.Point(seat.Node.Named("Mark_poison")!);
        Assert.StartsWith("【中毒】\n", Table.CardNote);
        // Pointing gives a short note, while a click on the same mark opens the window with the
        // details.
        stage.Click(seat.Node.Named("Mark_poison")!);
        Assert.True(PlayerInfoPanel.Instance!.overlay.Active);
    }

    /// <summary>They bear no word at all.</summary>
    [Fact]
    public void AMaskTellsWhatItDoes()
    {
        Battle.Become(Turns.LocalPlayer!, GeneralId.ToyokawaSakiko);
        // The start of the game hands out the masks. LeaveToComputer settles the choice that would
        // otherwise wait for the player.
        Turns.Run(ZodazevController.OnGameStart());
        ZodazevAssignmentUI.LeaveToComputer();
        stage.Wait(0.5f);

        stage.Point(BattlePlayerPanel.Of(Other)!.Node.Named("Title_Doloris")!);
        Assert.StartsWith("【Doloris】\n锁定技，", Table.CardNote);
    }

    /// <summary>The skill asks only after the hand was opened.</summary>
    [Fact]
    public void EscapeClosesAnOpenHandBeforeItGivesUpASkill()
    {
        Other.newFive.fuyanActive = true;
        stage.Click(BattlePlayerPanel.Of(Other)!.Node.Named("badge")!);
        Table.Run(Table.RunActivePlaySkill(Table.SelectSkillTargets(Turns.LocalPlayer!, Turns.players, "", 1, 2, _ => { })));
        stage.Step(2).Press(Key.Escape).Step();
        // One press closes the hand, whose hint is gone, and leaves the choice of seats running. A
        // second press would be needed to reach the skill.
        Assert.Equal((false, true), (stage.Shows("轻点屏幕收起"), Table.NativeSelecting));
    }

    [Fact]
    public void EscapeFoldsOpenCards()
    {
        using var panel = new HarvestChoicePanel([Other.handCards[0]], "");
        stage.Step().Press(Key.Escape);
        // IsSpread is static, so it is read from the class while the panel is still in use.
        Assert.False(HarvestChoicePanel.IsSpread);
    }

    /// <summary>The last card is still on its way when the first half comes.</summary>
    [Fact]
    public void TheSecondHalfOfADoubleClickPicksWhatTheFirstCouldNot()
    {
        Turns.Run(PlayACard());
        // The first click comes while isActing is set and does nothing. The second must then count
        // as a first one, although it would be dropped after a click that had worked.
        stage.DoubleClick(Table.cardItems[0].Node);
        Assert.Equal(0, Table.selectedCardIndex);

        static IEnumerator PlayACard()
        {
            Table.isActing = true;
            yield return Wait.Seconds(0.2f);
            Table.isActing = false;
        }
    }

    [Theory]
    [InlineData("badge")]
    [InlineData("Mark_poison")]
    [InlineData("Title_Veviravuzu")]
    public void AllOfASeatIsTheTargetOfACard(string part)
    {
        Battle.Become(Other, GeneralId.ToyokawaSakiko);
        Turns.Run(ZodazevController.OnGameStart());
        Turns.LocalPlayer!.handCards.Clear();
        // Two cards for the two halves of the test: index 0 needs a target, index 1 does not.
        Turns.LocalPlayer.handCards.AddRange([new ShaCard(CardSuit.Spade, 7), new TaoCard(CardSuit.Heart, 3)]);
        Turns.LocalPlayer.RefreshUI();
        Other.poison = 1;
        var seat = BattlePlayerPanel.Of(Other)!.Node.Named(part)!;
        stage.Step(2);

        Table.SelectCard(0);
        // Picking the card may already have chosen a target. Emptying the list makes sure that the
        // seat found below comes from the click.
        Table.selectedPlayTargets.Clear();
        stage.Click(seat);
        // While a card looks for a target, a click on a mark chooses the seat, and the window that
        // explains marks stays shut.
        Assert.Equal([Other], Table.selectedPlayTargets);
        Assert.False(PlayerInfoPanel.Instance!.overlay.Active);

        // Nobody is looked for.
        Table.SelectCard(1);
        stage.Click(seat);
        // With a card that needs no target, a mark or a mask explains itself again. The badge is
        // the count of the hand and opens no such window.
        Assert.Equal(part != "badge", PlayerInfoPanel.Instance.overlay.Active);
    }

    /// <summary>Once where it does something.</summary>
    [Theory]
    [InlineData("GeneralCard", "", 1)]
    [InlineData("Mark_poison", "", 1)]
    [InlineData("Mark_swallowed", "", 1)]
    [InlineData("badge", "", 1)]
    [InlineData("GeneralCard", "seat", 1)]
    [InlineData("Mark_poison", "seat", 1)]
    [InlineData("GeneralCard", "own seat", 0)]
    [InlineData("GeneralCard", "yes-no", 0)]
    [InlineData("Mark_poison", "yes-no", 0)]
    [InlineData("Mark_swallowed", "yes-no", 0)]
    [InlineData("worn card", "card", 1)]
    [InlineData("skill", "", 1)]
    [InlineData("skill", "yes-no", 0)]
    public void AClickIsHeard(string what, string asked, int times)
    {
        var me = BecomeTarnovel();
        me.weapon = CardCatalog.CreateStandardDuelDeck().Find(card => card.DisplayName == "麒麟弓");
        Other.poison = 1;
        Other.swallowedCards.Add(new ShanCard(CardSuit.Heart, 2));
        Other.newFive.fuyanActive = true;
        if (asked != "")
        {
            // The last arm serves two cases: "seat" accepts everybody, while "own seat" accepts
            // the player alone, so that a click on the opponent does nothing and must stay silent.
            Table.Run(asked switch
            {
                "card" => Table.SelectSkillCards(me, [me.weapon!], "", 1, 1, differentSuits: false, _ => { }),
                "yes-no" => Table.WaitForOptionalAction("发动？", _ => { }),
                _ => Table.WaitForPlayerSelection(seat => asked == "seat" || seat == me, "", _ => { }),
            });
        }
        Table.RefreshAll();
        stage.Step(2);
        // The sound manager gives way to a counter once the table has settled, so sounds from the
        // setup are not counted.
        GameAudioManager.Instance!.Node.Destroy();
        var audio = new Node("Sound").Add<ClickCounter>();

        stage.Click(what switch
        {
            "worn card" => Table.localAreaCards!.Find<AuthoredCardFaceView>(includeInactive: false)!.Node,
            "skill" => Table.generalSkillButtons[0].Node,
            _ => BattlePlayerPanel.Of(Other)!.Node.Named(what)!,
        });

        Assert.Equal(times, audio.Clicks);
    }

    [Theory]
    [InlineData("details")]
    [InlineData("record")]
    [InlineData("skins")]
    [InlineData("hand")]
    public void AQuestionWithOptionsClosesWhatLiesOverIt(string window)
    {
        // The window is there before the question. The click on the first option gets through,
        // with index 0 as its answer, if the window has gone.
        Open(window);
        Table.Run(Table.WaitForChoice("选择？", "甲", "乙", chosen => answers.Add($"{chosen}")));
        stage.Step(2).Click("甲");
        Assert.Equal(["0"], answers);
    }

    [Theory]
    [InlineData("details", "武将详情")]
    [InlineData("record", "人机档案")]
    [InlineData("skins", "默认原画")]
    public void NoWindowHidesTheResultOfAContest(string window, string text)
    {
        Open(window);
        // The text must be seen first, or its absence after the contest would say nothing about
        // the window.
        Assert.True(stage.Shows(text));
        Table.Run(BattleVfxController.Instance!.ShowPindianResult(Turns.LocalPlayer, Other, 9, 7));
        stage.Step(2);
        Assert.False(stage.Shows(text));
    }

    [Fact]
    public void AMarkIsExplainedInPlaceOfTheSeatsMenu()
    {
        Other.poison = 1;
        var seat = BattlePlayerPanel.Of(Other)!.Node;
        // The first click opens the seat's menu and the second lands on a mark of the same seat.
        // The explanation replaces the menu instead of lying beside it.
        stage.Step().Click(seat).Click(seat.Named("Mark_poison")!);
        Assert.True(PlayerInfoPanel.Instance!.overlay.Active);
        Assert.False(BattleAppearanceMenu.Instance.Exists());
    }

    /// <summary>By a mouse that rests on its button, and by a long press, whose text stays to be read.</summary>
    [Theory]
    [InlineData("武圣", "非锁定主动技：点击发动")]
    [InlineData("丈八蛇矛", "可将两张手牌当杀使用")]
    public void ASkillIsExplainedUntilTheNextClickOrTurn(string name, string text)
    {
        WearSpearAs(GeneralId.Tarnovel);
        Table.RefreshAll();
        var skill = stage.Step().Find(name);
        stage.Point(skill);
        Assert.True(stage.Shows(text));
        // After mere pointing, the text goes as soon as the pointer leaves the button.
        stage.Point("drawPile");
        Assert.False(stage.Shows(text));

        // The two ways to end a long press's text. Passing the turn comes last, since the player's
        // play phase can be given away once.
        foreach (var ending in new Action[] { () => stage.Click("drawPile"), PassTheTurn })
        {
            stage.Point(skill);
            Pointer.Down();
            // Holding for 0.6 seconds makes it a long press. The text then outlasts both the
            // release and a whole second with the pointer elsewhere.
            stage.Wait(0.6f);
            Pointer.Up();
            stage.Point("drawPile").Wait(1);
            Assert.True(stage.Shows(text));
            ending();
            stage.Step();
            Assert.False(stage.Shows(text));
        }
    }

    [Theory]
    [InlineData("skill")]
    [InlineData("card")]
    public void WhatThePointerRestsOnIsExplainedWhileOthersPlay(string what)
    {
        var me = BecomeTarnovel();
        me.handCards.Add(new ShanCard(CardSuit.Heart, 2));
        Table.RefreshAll();
        stage.Step(2).Point(what == "skill" ? Table.generalSkillButtons[0].Node : Table.cardItems[0].Node);
        var text = Table.CardNote;
        Assert.NotEqual("", text);

        // The text is compared before and after the turn goes to the opponent, with the pointer
        // resting on the same spot.
        PassTheTurn();
        stage.Step();
        Assert.Equal(text, Table.cardDescriptionText!.Content);

        // The button comes to stand for another skill, and the one below it goes.
        me.generalId = GeneralId.Drummet;
        Table.RefreshAll();
        Assert.StartsWith(what == "card" ? text : "【龙胆】", Table.cardDescriptionText.Content);
        // Leaving the button or card empties the note, so nothing of it was pinned by the changes
        // before.
        stage.Point("drawPile");
        Assert.Equal("", Table.CardNote);
    }

    [Fact]
    public void TheCountOfPicksStaysBesideTheTextOfASkill()
    {
        BecomeTarnovel();
        Table.Run(Table.WaitForMultiPlayerSelection(null, "", 2, _ => { }));
        stage.Step(2).Point(Table.generalSkillButtons[0].Node);
        // The note holds two things at once, the skill's text and the progress of the choice.
        // EndsWith pins the count to its last line.
        Assert.EndsWith("\n已选 0 / 2", Table.CardNote);
    }

    [Fact]
    public void ATrickThatAsksIsExplainedEvenWhileThePointerRestsOnACard()
    {
        var me = BecomeTarnovel();
        // The second card can negate a trick, which gives the game a reason to ask the player at
        // all. The first is what the pointer rests on.
        me.handCards.AddRange([new ShanCard(CardSuit.Heart, 2), CardFactory.Create(CardType.WuXieKeJi, CardSuit.Spade, 11)]);
        Table.RefreshAll();
        stage.Step(2).Point(Table.cardItems[0].Node);

        Table.Run(ResponseSystem.Instance!.TryNegateTrick(CardFactory.Create(CardType.GuoHeChaiQiao, CardSuit.Spade, 3), Other, me, _ => { }));
        stage.Step(3);

        // The trick in question wins over the card under the pointer, because the answer depends
        // on it.
        Assert.StartsWith("过河拆桥", Table.CardNote);
    }

    /// <summary>
    /// Needs the player's own play phase to be running. It steps until the opponent is on turn, so
    /// it returns when that turn has begun and not merely when the player's has ended.
    /// </summary>
    private void PassTheTurn()
    {
        Turns.FinishHumanPlayPhase();
        while (Turns.CurrentPlayer != Other)
            stage.Step();
    }

    /// <summary>A finger stays where it was, as far as anybody knows.</summary>
    [Fact]
    public void TheTextOfALongPressGoesWithTheTurn()
    {
        BecomeTarnovel();
        stage.Point(Table.generalSkillButtons[0].Node);
        Pointer.Down();
        stage.Wait(0.6f);
        Pointer.Up();
        Assert.NotEqual("", Table.CardNote);
        // The pointer is not moved away after the release, unlike in
        // ASkillIsExplainedUntilTheNextClickOrTurn, so the turn alone has to clear the text.
        PassTheTurn();
        stage.Step();
        Assert.Equal("", Table.CardNote);
    }

    [Fact]
    public void WhatASkillCouldTakeLiesNoLongerThereWhenTheComputerTakesOver()
    {
        BecomeTarnovel().weapon = CardCatalog.CreateStandardDuelDeck().Find(card => card.DisplayName == "麒麟弓");
        Table.RefreshAll();
        stage.Step(2).Click("武圣");
        // The skill can convert the bow as well, so the strip with worn cards is open. It must
        // close when the computer takes over, since nobody picks from it any more.
        Assert.True(Table.localAreaCards!.Active);

        stage.Click("more").Click("托管").Step(2);
        Assert.False(Table.localAreaCards.Active);
    }

    /// <param name="bright">Cards that a click still picks or takes back; the last one is worn.</param>
    [Theory]
    [InlineData("pick 1", "0", "0 1 2 3 -1")]
    [InlineData("pick 2", "0", "0 1 2 3 -1")]
    [InlineData("pick 2", "0 3", "0 3")]
    [InlineData("pick 2", "0 3 0", "0 1 2 3 -1")]
    [InlineData("suits 2", "0 2", "0 1 2")]
    [InlineData("discard 1", "1", "1")]
    [InlineData("discard 2", "1", "0 1 2 3")]
    [InlineData("discard 2", "1 2 0 2", "0 1 2 3")]
    [InlineData("spear", "1 2", "1 2")]
    public void CardsGoDarkWhenEnoughArePicked(string question, string clicks, string bright)
    {
        var me = WearSpearAs(GeneralId.Tarnovel);
        me.handCards.Clear();
        me.handCards.AddRange(new[] { CardSuit.Heart, CardSuit.Heart, CardSuit.Club, CardSuit.Diamond }.Select(suit => new ShanCard(suit, 2)));
        Table.RefreshAll();
        // The last character is the limit, so "pick 2" gives 2. The spear row has no digit, and
        // its value is not used.
        var most = question[^1] - '0';
        if (question == "spear")
            Table.EnterZhangBaSkillMode();
        else
            Table.Run(question.StartsWith("discard")
                ? Table.WaitForDiscardSelection(me, most, 15)
                : Table.SelectSkillCards(me, me.GetDiscardableCards(), "", 1, most, differentSuits: question.StartsWith("suits"), _ => { }));
        stage.Step();

        // For "discard 2" the clicks 1 2 0 2 pick 1 and 2, find 0 dark because two are chosen, and
        // take 2 back. One pick is left and the hand is bright again.
        foreach (var index in clicks.Split(' '))
            Table.SelectCard(int.Parse(index));

        // Hand cards come sorted by cardID and the worn card is appended, which is why -1 stands
        // last in the rows. For "suits 2", heart 1 stays bright beside 0 and 2, since it can still
        // stand in for the other heart.
        var cards = Table.cardItems.Values.OrderBy(item => item.cardID).Concat(Table.localAreaCards!.All<UI_CardItem>(includeInactive: false));
        Assert.Equal(bright, string.Join(' ', cards.Where(item => !item.shade.Active).Select(item => item.cardID)));
    }

    [Theory]
    [InlineData("喂食", "1", "0 2")]
    [InlineData("丈八蛇矛", "1", "0 2")]
    [InlineData("丈八蛇矛", "1 2", "")]
    public void TheCardsThatASkillStillTakesAreLit(string skill, string clicks, string lit)
    {
        // Emptied before WearSpearAs adds its three cards, so their indexes are 0, 1 and 2.
        Turns.LocalPlayer!.handCards.Clear();
        WearSpearAs(GeneralId.Tarnovel);
        Table.RefreshAll();
        stage.Step(2).Click(skill);

        foreach (var index in clicks.Split(' '))
            Table.SelectCard(int.Parse(index));

        // A lit edge marks a card that may still be picked, so card 1 itself is missing after its
        // click. Feeding takes one card but lets it be swapped, while the spear is full with two.
        Assert.Equal(lit, string.Join(' ', Table.cardItems.Values.Where(item => item.answerEdge.Active).Select(item => item.cardID).Order()));
    }

    [Fact]
    public void ADoubleClickPaysForOneOpeningHand()
    {
        // AtTable has already set up a table. It is cleared to begin again in a scene that opens
        // with the exchange of hands.
        Loop.Reset();
        stage.Open("Battle1v1").Wait(1).DoubleClick("换牌");
        // The pair of clicks costs one of the three exchanges, and a separate click afterwards
        // still pays for the next.
        Assert.True(stage.Shows("已换 1/3 次"));
        stage.Click("换牌");
        Assert.True(stage.Shows("已换 2/3 次"));
    }

    /// <summary>They can be opened beside the player's role, which comes before it.</summary>
    [Theory]
    [InlineData("详情")]
    [InlineData("皮肤")]
    [InlineData("礼物")]
    public void NoWindowCoversTheOpeningHand(string window)
    {
        // Details and skins are entries in the menu of the player's own seat, so that has to be
        // opened first. Gifts have a button of their own on the table.
        if (window != "礼物")
            stage.Click(BattlePlayerPanel.Of(Turns.LocalPlayer!)!.Node).Step();
        stage.Click(window).Step();
        Turns.Run(new OpeningHandPhase(Turns.players, Turns.LocalPlayer).Run());
        // There is no assertion, so the test rests on the stage finding the finish button with the
        // window opened before.
        stage.Step(2).Point("完成");
    }

    /// <summary>But nobody reads past the exchange.</summary>
    [Theory]
    [InlineData("装备区", "Top[0]", "详情")]
    [InlineData("人机档案 · 模拟战绩", "Top[0]", "档案")]
    [InlineData("装备区", "Mark_duzu")]
    public void SeatsCanBeReadBesideTheOpeningHand(string text, params string[] clicks)
    {
        const float EndOfReading = OpeningHandPhase.Duration - 5;
        Loop.Reset();
        stage.Open("Battle1v1").Wait(1);
        Battle.Become(Other, GeneralId.Duzu);
        stage.Step(2);
        Array.ForEach(clicks, what => stage.Click(what));
        // One second has passed since the scene opened, so this wait ends about a second before
        // EndOfReading. The 1.2 seconds further down carry on to just past it.
        stage.Wait(EndOfReading - 2);
        Assert.True(stage.Shows(text));

        stage.Wait(1.2f);
        Assert.False(stage.Shows(text));
        // After that moment a click on the seat no longer brings up its menu, but the finish
        // button must still work.
        stage.Click("Top[0]");
        Assert.False(stage.Shows("详情"));
        stage.Click("完成").Wait(0.1f);
        Assert.False(Turns.IsOpeningHandPhase);
    }

    /// <summary>The pointer still lies where the last page had its button, beside the opening hand and when that has gone.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData((int)OpeningHandPhase.Duration + 5)]
    public void ASkillIsExplainedOnceThePointerMoves(int seconds)
    {
        // Puts the pointer on the place of a skill button, where it stays while StartBattle brings
        // up the new page.
        stage.Reach(Table.authoredSkills[0].Node);
        GameSession.StartBattle();
        stage.Wait(seconds);
        Assert.DoesNotContain(stage.Texts, IsOnSkill);

        // Position counts Y from the opposite edge to Move, so it is turned round: at a height of
        // 1080, a Position.Y of 145 goes in as 935. The real change is 5 to the right.
        Pointer.Move(Pointer.Position.X + 5, Screen.Height - Pointer.Position.Y);
        stage.Step(2);
        Assert.Single(stage.Texts, IsOnSkill);

        // Who clicks a dark button wants to know why it is dark.
        Pointer.Down();
        Pointer.Up();
        stage.Step(2);
        // The click must neither remove the text nor add a second one beside it.
        Assert.Single(stage.Texts, IsOnSkill);

        static bool IsOnSkill(string text) => text.StartsWith('【');
    }

    [Fact]
    public void ALongSkillTextCoversNeitherTheSeatsNorThePromptLine()
    {
        const float FootOfTheSeats = 436;
        Battle.Become(Turns.LocalPlayer!, GeneralId.Vellicor);
        Table.RefreshAll();
        stage.Reach(Table.generalSkillButtons[0].Node);
        var note = Table.authoredDescriptionBackground.Node.ScreenRect;
        // Screen rectangles count Y downwards here. The note has to begin below the seats, at 436
        // or more, and end above the top of the prompt.
        Assert.InRange(note.Top, FootOfTheSeats, 1080);
        Assert.InRange(note.Bottom, 0, Table.authoredPromptBackground.Node.ScreenRect.Top);
    }

    [Fact]
    public void TheNoteSpeaksOfTheCardUnderThePointer()
    {
        var me = BecomeTarnovel();
        me.weapon = CardCatalog.CreateStandardDuelDeck().Find(card => card.DisplayName == "麒麟弓");
        me.handCards.Add(new ShanCard(CardSuit.Heart, 2));
        Table.RefreshAll();

        // It cannot be played now.
        stage.Point(Table.cardItems[0].Node);
        // Even a card that cannot be used at the moment is named with its suit and rank.
        Assert.True(stage.Shows("闪  ♥2\n"));

        // Picked for 武圣, the weapon is an attack.
        stage.Click("武圣").Click(Table.localAreaCards!.Find<AuthoredCardFaceView>(includeInactive: false)!.Node).Step();
        // The same strip card now reads as what the skill turns it into, and not as a weapon.
        Assert.True(stage.Shows("【麒麟弓】当【杀】使用或打出"));
    }

    /// <summary>The card stays under the pointer, whichever goes.</summary>
    [Theory]
    [InlineData(false, 0)]
    [InlineData(false, 4)]
    [InlineData(true, 0)]
    [InlineData(true, 4)]
    public void TheNoteOnAnOpenCardStaysWhenSomebodyTakesAnother(bool folded, int taken)
    {
        // Five cards of ranks 1 to 5, with the pointer on rank 3. Taking index 0 removes one
        // before it and index 4 one after it, so the rest may shift either way.
        List<Card> open = [.. Enumerable.Range(1, 5).Select(rank => new ShanCard(CardSuit.Heart, rank))];
        using var panel = new HarvestChoicePanel(open, "五谷丰登");
        panel.SetCollapsed(folded);
        stage.Step().Point(Scenes.All<AuthoredCardFaceView>(includeInactive: false).Single(face => face.Card == open[2]).Node).Step();

        open.RemoveAt(taken);
        panel.RefreshCards(open);
        // Checked over three frames, because a layout that settles late could drop the note for a
        // moment or give it to a neighbour.
        for (var frame = 0; frame < 3; frame++)
        {
            Assert.StartsWith("闪  ♥3\n", Table.CardNote);
            stage.Step();
        }
    }

    [Fact]
    public void SeatsStayLitFromOneQuestionToTheNext()
    {
        Table.Run(AskForTwoSeats());
        stage.Step();

        Table.SelectPlayerBySeat(Other.seatIndex);
        // Steps until the first answer has arrived and checks the light after each step, including
        // the one in which the answer comes. A gap of one frame between the questions would fail.
        while (answers.Count == 0)
        {
            stage.Step();
            Assert.True(BattlePlayerPanel.Of(Other)!.authoredFocus.Available);
        }

        IEnumerator AskForTwoSeats()
        {
            yield return Table.WaitForPlayerSelection(null, "", seat => answers.Add($"{seat}"));
            yield return Table.WaitForPlayerSelection(null, "", seat => answers.Add($"{seat}"));
        }
    }

    [Theory]
    [InlineData(false, false, "【武圣】：选择可转化的手牌或装备，再选择攻击目标")]
    [InlineData(true, false, "【武圣】：选择可转化的手牌或装备，再选择攻击目标")]
    [InlineData(false, true, "已发动【武圣】，请选择转化牌")]
    [InlineData(true, true, "已发动【武圣】，请选择转化牌")]
    public void ASecondClickTakesBackWhatASkillConverts(bool isWorn, bool answers, string prompt)
    {
        var me = BecomeTarnovel();
        me.weapon = CardCatalog.CreateStandardDuelDeck().Find(card => card.DisplayName == "麒麟弓");
        // A red card at index 0, which the skill can turn into an attack, so that cardItems[0] is
        // a fitting pick.
        me.handCards.Insert(0, new ShanCard(CardSuit.Heart, 2));
        Table.RefreshAll();
        // The skill works both in the player's own phase and as an answer to a demand. The prompts
        // differ, and each has to return once the pick is taken back.
        if (answers)
            Table.Run(Table.WaitForHandCardSelection(me, null, "打出一张杀", canCancel: true, _ => { }, responseAs: CardType.Sha));
        stage.Step(2).Click("武圣");

        ClickCard();
        Assert.Equal(isWorn ? me.weapon : me.handCards[0], Table.GetSelectedCard());
        ClickCard();
        Assert.Null(Table.GetSelectedCard());
        Assert.True(stage.Shows(prompt));

        void ClickCard()
            => stage.Click(isWorn ? Table.localAreaCards!.Find<AuthoredCardFaceView>(includeInactive: false)!.Node : Table.cardItems[0].Node).Step();
    }

    [Fact]
    public void ACardThatCannotBePickedIsExplainedOnceBesideTheCount()
    {
        var (attack, dodge) = (new ShaCard(CardSuit.Spade, 7), new ShanCard(CardSuit.Heart, 2));
        Table.Run(Table.SelectSkillCards(
            Turns.LocalPlayer!, [attack, dodge], "选择一张立即使用", 1, 1, differentSuits: false, _ => { }, card => card == attack));
        // The filter accepts the attack alone. The last face in the strip is the dodge, so this
        // click explains a card without picking it.
        stage.Step(2).Click(Table.localAreaCards!.All<AuthoredCardFaceView>().Last().Node);

        var note = Table.cardDescriptionText!.Content;
        // Splitting at a text that occurs once yields two pieces, so Length - 1 is the number of
        // times the card is named. The count of picks closes the note.
        Assert.Equal((1, true), (note.Split("闪  ♥2").Length - 1, note.EndsWith("\n已选 0 / 1 · 至少 1 张")));
    }

    [Fact]
    public void AnOptionThatNamesASkillExplainsIt()
    {
        const string Text = "视为使用一张【酒】";
        Table.Run(Table.WaitForChoice("选择？", "伪怒", "不发动", chosen => answers.Add($"{chosen}")));
        // The option bears the name of a skill, and that is enough for its text to appear. The
        // other option names none.
        stage.Step(2).Point("伪怒");
        Assert.True(stage.Shows(Text));
        stage.Point("不发动");
        Assert.False(stage.Shows(Text));
        stage.Click("伪怒");
        Assert.Equal(["0"], answers);
    }

    /// <summary>A skill may ask whoever has struck while the one who was struck is still not done.</summary>
    [Fact]
    public void NobodyElseIsWaitedForWhileAWindowAsksThePlayer()
    {
        Table.SetResponsePrompt("");
        // Marks the opponent as still settling something until the test ends, which the table
        // reports while nobody is asked.
        using var resolution = ResponsePauseTracker.TrackResolution(Other, "受伤后技能结算");
        stage.Step();
        Assert.True(stage.Shows("受伤后技能结算"));

        Table.Run(Table.WaitForChoice("选择？", "甲", "乙", chosen => answers.Add($"{chosen}")));
        stage.Step(2);
        Assert.False(stage.Shows("受伤后技能结算"));
    }

    [Fact]
    public void AShownCardStaysInSightWhileThePlayerDecidesAboutIt()
    {
        var me = Turns.LocalPlayer!;
        Battle.Become(me, GeneralId.OneOneSeven);
        me.isAI = false;
        // One card of each suit, so that whichever suit is shown, the player holds a match and is
        // really asked.
        me.handCards.AddRange(Enum.GetValues<CardSuit>().Select(suit => new ShanCard(suit, 2)));
        Table.RefreshAll();

        Table.Run(Expansion16Controller.Prayer(me));
        stage.Step().Click("确定").Wait(2);
        Assert.True(stage.Shows("【神权】：弃置同花色牌，回复1体力并获得展示牌？"));
        Assert.True(Table.UserCardEF_Image!.Color.A > 0);

        // Declining ends the decision, and with it the card fades out completely.
        stage.Click("取消").Step(2);
        Assert.Equal(0, Table.UserCardEF_Image.Color.A);
    }

    [Fact]
    public void ASkillThatCostsSomethingCanBeTakenBack()
    {
        var me = Turns.LocalPlayer!;
        Battle.Become(me, GeneralId.Dovu);
        me.isAI = false;
        Table.RefreshAll();

        // Four ways out: by button and by key from the choice of options, then by key from each of
        // the two options. None may cost health or an orange or use up the skill.
        stage.Click("送橘").Click("取消").Step(2);
        stage.Click("送橘").Press(Key.Escape).Step(2);
        stage.Click("送橘").Click("1 失去1点体力，至多两名角色各获得1个【橘】").Press(Key.Escape).Step(2);
        stage.Click("送橘").Click("2 将1个【橘】交给其他角色，你回复1点体力").Press(Key.Escape).Step(2);

        Assert.Equal((3, 3, false), (me.currentHP, me.juMark, me.dovuSendUsedThisTurn));
        Assert.True(Table.CanFinishPlayPhase());
        // It does not end the turn, which the same button would.
        stage.Press(Key.Escape).Wait(0.6f).Press(Key.Escape).Step(2);
        Assert.True(Table.CanFinishPlayPhase());
    }

    /// <summary>
    /// The second option needs an orange of one's own and a seat with room. The first row lacks the
    /// orange, and in the last the others hold 3 and can take no more.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false)]
    [InlineData(1, 0, true)]
    [InlineData(1, 3, false)]
    public void AnOrangeCanOnlyBeGivenAwayFromOneWhoHasItToOneWhoHasRoom(int oranges, int others, bool isOffered)
    {
        var me = Turns.LocalPlayer!;
        Battle.Become(me, GeneralId.Dovu);
        (me.isAI, me.juMark) = (false, oranges);
        // Sets the oranges of the whole table, because one seat with room would be enough to offer
        // the option.
        Turns.players.ForEach(seat => seat.juMark = seat == me ? oranges : others);
        Table.RefreshAll();

        stage.Click("送橘").Step();

        Assert.True(stage.Shows("1 失去1点体力，至多两名角色各获得1个【橘】"));
        Assert.Equal(isOffered, stage.Shows("2 将1个【橘】交给其他角色，你回复1点体力"));
    }

    [Fact]
    public void TheKeyThatLeavesASkillTakesNoHitFromIt()
    {
        var me = Turns.LocalPlayer!;
        me.isAI = false;
        me.handCards.Add(new ShanCard(CardSuit.Diamond, 2));
        Table.RefreshAll();
        // Puts the table in the state of a running skill, in which Escape normally leaves that
        // skill. The demand for a card must not take the key as a refusal.
        Table.activePlaySkill = true;

        Table.Run(Table.WaitForHandCardSelection(
            me, card => card.type == CardType.Shan, "打出一张闪", canCancel: true, card => answers.Add($"{card}"), responseAs: CardType.Shan));
        stage.Step(2).Press(Key.Escape).Step(2);
        Assert.Empty(answers);
        stage.Click("取消").Step(2);
        // The cancel button does refuse: the callback gets no card, which is written as an empty
        // string.
        Assert.Equal([""], answers);
    }

    [Fact]
    public void TheKeyLeavesAWayOfAnsweringButNotTheQuestion()
    {
        var me = BecomeTarnovel();
        me.handCards.Add(new ShanCard(CardSuit.Heart, 2));
        Table.RefreshAll();
        Table.Run(Table.WaitForHandCardSelection(me, null, "打出一张杀", canCancel: true, card => answers.Add($"{card}"), responseAs: CardType.Sha));
        stage.Step(2).Click("武圣");
        Assert.True(Table.generalSkillActive);

        // The first press leaves the skill and the second finds nothing more to leave. The demand
        // stays open, as the empty answers show.
        stage.Press(Key.Escape).Step(2).Press(Key.Escape).Step(2);

        Assert.False(Table.generalSkillActive);
        Assert.Empty(answers);
    }

    [Fact]
    public void TheGlowLeavesTheSeatOnTurnForWhoeverPlaysMeanwhile()
    {
        Turns.Run(Turns.RunExtraPlayPhase(Other, "护祥", unrestricted: true));
        stage.Step(2);
        // Comparing with a list of one checks both that the opponent's panel glows and that the
        // player's own has stopped.
        Assert.Equal([Other], BattlePlayerPanel.Shown.Where(seat => seat.turnGlow.Active).Select(seat => seat.player));
    }

    /// <summary>The key that closes the menu would leave the skill.</summary>
    [Theory]
    [InlineData("武圣")]
    [InlineData("喂食")]
    [InlineData("丈八蛇矛")]
    public void NoMenuOpensWhileThePlayerPicksCardsForASkill(string skill)
    {
        WearSpearAs(GeneralId.Tarnovel);
        Table.RefreshAll();

        stage.Step(2).Click(skill).Click(BattlePlayerPanel.Of(Other)!.Node).Step();

        Assert.False(BattleAppearanceMenu.Instance.Exists());
    }

    [Fact]
    public void ASkillBegunByMistakeCanBeLeft()
    {
        var me = Turns.LocalPlayer!;
        Battle.Become(me, GeneralId.CouPenguin);
        me.isAI = false;
        me.handCards.Add(new ShanCard(CardSuit.Diamond, 2));
        Table.RefreshAll();
        // The count is taken before the skill begins, so that a card spent on it by mistake would
        // show.
        var held = me.handCards.Count;

        stage.Click("蛊惑").Click("取消").Step(2);

        Assert.Equal(held, me.handCards.Count);
        Assert.True(Table.CanFinishPlayPhase());
    }

    [Theory]
    [InlineData("record")]
    [InlineData("skins")]
    [InlineData("pile")]
    public void ThePlayersTurnClosesWhatHidesItsTime(string window)
    {
        Open(window);
        Table.BeginPlayPhase();
        // The end button must be within reach of a click, which it would not be with the window
        // still over it.
        stage.Step().Click("回合结束");
    }

    [Theory]
    [InlineData("details")]
    [InlineData("skins")]
    [InlineData("pile")]
    public void WhatIsOpenedOverThePlayersTimeShowsIt(string window)
    {
        Open(window);
        // The window brings a time bar of its own, and Single demands that exactly one is on show.
        var bar = Scenes.All<OwnTimeBar>(includeInactive: false).Single().left;

        stage.Wait(3);
        Assert.True(bar.Node.IsActiveInTree);
        // The bar must agree with the time on the player's panel, with 0.01 allowed for the two
        // being updated at different moments.
        Assert.Equal(BattlePlayerPanel.Of(Turns.LocalPlayer)!.TimeLeft, bar.Node.AnchorMax.X, 0.01f);

        Turns.StopGame();
        stage.Step(2);
        Assert.False(bar.Node.IsActiveInTree);
    }

    /// <summary>
    /// Opens one of the windows by its name and steps once so that it stands. Other names open
    /// nothing.
    /// </summary>
    private void Open(string window)
    {
        var seat = BattlePlayerPanel.Of(Other)!.Node;
        var page = Table.Node.Parent!;
        switch (window)
        {
            case "details":
                PlayerInfoPanel.Instance!.Show(Other);
                break;
            case "record":
                BattleProfileOverlay.Show(page, Other);
                break;
            case "skins":
                SkinPage.Show(page, GeneralId.Drummet, Other);
                break;
            case "pile":
                Expansion16UI.InspectSwallowed(Other);
                break;
            // This window needs the opponent's hand to be open and is reached through the badge.
            // It is then moved to the middle of the table, where options would appear.
            case "hand":
                Other.newFive.fuyanActive = true;
                stage.Click(seat.Named("badge")!);
                // Beside a seat at the side of the table.
                Scenes.Find<AuthoredHandPreviewView>()!.Node.WorldPosition = new(960, 540);
                break;
        }
        stage.Step();
    }

    /// <summary>
    /// The second question starts as soon as the first is answered, and it offers the same button.
    /// </summary>
    private IEnumerator AskTwice()
    {
        yield return Table.WaitForOptionalAction("发动？", accepted => answers.Add($"{accepted}"));
        yield return Table.WaitForOptionalAction("再发动？", accepted => answers.Add($"{accepted}"));
    }

    [Fact]
    public void TheButtonsOfSkillsAreLitWheneverTheyWork()
    {
        var me = WearSpearAs(GeneralId.Dovu);
        Table.RefreshAll();
        Assert.Equal("送橘 喂食 丈八蛇矛", Lit());

        // WearSpearAs puts the card that needs no target last, so the highest index can be played
        // at once.
        Table.SelectCard(me.handCards.Count - 1);
        stage.Step().Click("确定");
        Assert.Equal("", Lit());

        Expansion16UI.InspectSwallowed(Other);
        // Five seconds let the card finish, but the window is still open and keeps the buttons
        // dark. They light up when it closes.
        stage.Wait(5);
        Assert.Equal("", Lit());
        stage.Click("关闭").Step();
        Assert.Equal("送橘 喂食 丈八蛇矛", Lit());

        // With feeding under way, one button stays lit. The window darkens that one too, and
        // closing it must restore this state and not the full set.
        stage.Click("喂食").Step();
        Assert.Equal("送橘", Lit());
        Expansion16UI.InspectSwallowed(Other);
        stage.Step();
        Assert.Equal("", Lit());
        stage.Click("关闭").Step();
        Assert.Equal("送橘", Lit());

        // Without cards there is nothing to feed or to use with the spear, so leaving the skill
        // does not light those two again.
        me.handCards.Clear();
        stage.Click("取消").Step();
        Assert.Equal("送橘", Lit());

        static string Lit()
            => string.Join(' ', Table.generalSkillButtons.Append(Table.authoredZhangBa).Where(button => button.Interactable).Select(button => button.Node.Find<Text>()!.Content));
    }

    [Fact]
    public void TheButtonsOfFourSkillsLeaveRoomForTheFish()
    {
        var me = WearSpearAs(GeneralId.MaoDie);
        // Removes the spear, so its button does not compete for room with the general's skills and
        // the feeding.
        me.weapon = null;
        Table.RefreshAll();

        stage.Step(2).Click("喂食");
        Assert.True(stage.Shows("【喂食】：选择一张手牌"));
    }

    /// <summary>With three skills, the fish to feed and a spear there is no room for it below them.</summary>
    [Fact]
    public void TheButtonThatRecastsComesIntoView()
    {
        var me = WearSpearAs(GeneralId.CokeSamurai);
        me.handCards.Clear();
        // The chain is the one card in hand, so index 0 is certain to be the card that can be
        // recast.
        me.handCards.Add(CardCatalog.CreateStandardDuelDeck().Find(card => card.type == CardType.TieSuoLianHuan)!);
        Table.RefreshAll();
        stage.Step(2);

        Table.SelectCard(0);
        stage.Step(2).Click("重铸").Wait(2);
        Assert.DoesNotContain(me.handCards, card => card.type == CardType.TieSuoLianHuan);

        // The column must come back after the recast, so that the skill's own button can be
        // clicked again.
        stage.Click("武士斩").Step(2);
        Assert.True(stage.Shows("【武士斩】：选择永久废除的装备栏"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheButtonOfTheSpearComesIntoViewWhenItWorks(bool answers)
    {
        var me = WearSpearAs(GeneralId.MaoDie);
        // Answering happens outside the play phase, so that is ended first and a demand for an
        // attack is put after the refresh.
        if (answers)
            Table.EndPlayPhase();
        Table.RefreshAll();
        if (answers)
            Table.Run(Table.WaitForHandCardSelection(me, null, "", true, _ => { }, CardType.Sha));

        stage.Step(2).Click("丈八蛇矛");
        Assert.True(stage.Shows("丈八蛇矛：选择两张手牌"));
    }

    [Fact]
    public void TheButtonsStayWhereThePlayerHasScrolledThemWhenHePlaysACard()
    {
        var me = WearSpearAs(GeneralId.MaoDie);
        Table.RefreshAll();
        var column = Table.authoredZhangBa.Node.Above<ScrollView>()!;
        // UnitY is (0, 1), one end of the column, as if the player had scrolled there.
        column.NormalizedPosition = Vector2.UnitY;

        Table.SelectCard(me.handCards.Count - 1);
        stage.Step().Click("确定").Wait(5);

        // The spear works again after the card, which could be a reason to scroll to its button.
        // The column must stay where the player left it all the same.
        Assert.True(Table.authoredZhangBa.Interactable);
        Assert.Equal(Vector2.UnitY, column.NormalizedPosition);
    }

    [Fact]
    public void ASeventhSkillHasItsButton()
    {
        var skills = GeneralCatalog.GetSkills(GeneralId.Tarnovel);
        var count = skills.Count;
        try
        {
            // The name takes the next number, so whatever the count was before, the seventh skill
            // is called 技能7.
            while (skills.Count < 7)
                skills.Add(Expansion16Catalog.S($"技能{skills.Count + 1}", "锁定技，无。"));
            BecomeTarnovel();
            stage.Step(2).Point(Table.generalSkillButtons[0].Node);
            // The wheel acts where the pointer is, so the pointer first goes to a button inside
            // the column.
            Pointer.Wheel(-100);
            stage.Wait(1).Point("技能7");
        }
        finally
        {
            // The list belongs to the catalogue and is shared, so the added skills are cut off
            // again even when the test fails.
            skills.RemoveRange(count, skills.Count - count);
        }
    }

    /// <summary>There is a fish to feed as well, and the last card of the hand is 无中生有.</summary>
    private static Player WearSpearAs(GeneralId general)
    {
        // Callers refresh the table themselves, because several of them change the hand or the
        // weapon first.
        var me = Turns.LocalPlayer!;
        Battle.Become(me, general);
        Battle.Become(Other, GeneralId.BlueBigFatFish);
        me.isAI = false;
        me.weapon = CardCatalog.CreateStandardDuelDeck().Find(card => card.DisplayName == "丈八蛇矛");
        me.handCards.AddRange([new ShanCard(CardSuit.Heart, 2), new ShanCard(CardSuit.Heart, 2), new WuZhongShengYouCard(CardSuit.Heart, 7)]);
        return me;
    }

    private static Player BecomeTarnovel()
    {
        var me = Turns.LocalPlayer!;
        Battle.Become(me, GeneralId.Tarnovel);
        // Set after Battle.Become, so that the seat is left to the player whatever the change of
        // general did.
        me.isAI = false;
        Table.RefreshAll();
        return me;
    }
}
