/*
 * Checks the menu of the battle and what it governs: stopped time, the order of windows, the
 * background, autoplay and escape. The tests click and press through the stage as a player would,
 * then read the table, the clock or the preferences. Many start a question as a routine on the
 * table first and switch autoplay on while it is open. Waiting is simulated time, so the seconds
 * given are the very thing tested where autoplay has to hold back before it acts.
 */
namespace Pelwick.Tests;

public sealed class BattleMenuTests : AtTable
{
    private static UI_MainPanel Table => UI_MainPanel.Instance!;

    public override void Dispose()
    {
        // Preferences are not part of the table, so what a test has set must go before the next
        // one starts.
        Preferences.Delete("MusicVolume");
        Preferences.Delete(BattleBackgroundController.PreferenceKey);
        base.Dispose();
    }

    [Fact]
    public void TheBattleStandsStillBehindAWindow()
    {
        // A scale other than 1 shows that closing the window restores the former speed and does
        // not merely set the normal one.
        Clock.Scale = 0.5f;
        var deadline = SpecialSkillCinematicController.DecisionTime;
        stage.Click("more").Click("设置").Wait(5);
        Assert.Equal(0, Clock.Scale);
        // Five seconds behind the window may cost hardly any of the time for decisions.
        Assert.InRange(SpecialSkillCinematicController.DecisionTime - deadline, 0, 0.2f);

        stage.Click(stage.Find("music/slider"), across: 0.25f);
        Assert.True(stage.Shows("25%"));
        Assert.Equal(0.25f, GameAudioManager.Instance!.MusicVolume, 0.01f);

        stage.Press(Key.Escape);
        Assert.Equal(0.5f, Clock.Scale);
        Assert.False(stage.Shows("音乐音量"));
    }

    [Fact]
    public void EscapeClosesTheMenuBeforeItTakesAPickBack()
    {
        // The picked card has index 0 and must survive the first escape; the second one sets the
        // index to -1.
        stage.Click(Table.CardItemParent.Find<UI_CardItem>()!.Node).Click("more").Press(Key.Escape);
        Assert.False(stage.Shows("托管"));
        Assert.Equal(0, Table.selectedCardIndex);

        stage.Press(Key.Escape);
        Assert.Equal(-1, Table.selectedCardIndex);
    }

    [Fact]
    public void ADoubleClickOpensTheMenu()
    {
        // The second click of the pair must not close what the first has opened.
        stage.DoubleClick("more");
        Assert.True(stage.Shows("托管"));
        stage.Press(Key.Escape);
        Assert.False(stage.Shows("托管"));
    }

    [Theory]
    [InlineData("档案", "Top[0]")]
    [InlineData("轻点屏幕收起", "2号·4张")]
    [InlineData("托管中", "more", "托管")]
    public void EscapeClosesWhatHasNoButtonForThatBeforeTheChat(string shown, params string[] clicks)
    {
        Turns.players[1].newFive.fuyanActive = true;
        // The chat opens first, so the later window lies over it and has to go first. The last row
        // needs two clicks to get there.
        stage.Click("Toolbar/Chat");
        Array.ForEach(clicks, what => stage.Click(what));
        Assert.True(stage.Shows(shown));

        stage.Press(Key.Escape).Step();
        Assert.Equal((false, true), (stage.Shows(shown), stage.Shows("发送")));
        stage.Press(Key.Escape);
        Assert.False(stage.Shows("发送"));
    }

    [Fact]
    public void NothingThatStandsStillLiesOverAWindow()
    {
        // The judgment is showing before the menu stops the time, and has to vanish although the
        // clock stands still.
        Table.Run(Table.ShowJudgment(null, "闪电", "黑桃2～9", null, ""));
        stage.Wait(0.3f).Click("more").Click("背景").Wait(5).Click("backgroundsClose").Wait(5);
        Assert.False(Table.IsJudgmentVisible);
    }

    [Fact]
    public void NoWindowOfTheTableLiesOverOneOfTheMenu()
    {
        // The clicks on the menu must get through while the record is open, and the record must
        // outlast them.
        stage.Click(BattlePlayerPanel.Of(Turns.players[1])!.Node).Click("档案").Click("more").Click("逃跑").Click("取消");
        Assert.True(stage.Shows("人机档案 · 模拟战绩"));
    }

    /// <summary>Those that a seat opens lie below every great scene, and those that stop time above it.</summary>
    [Fact]
    public void OnlyAWindowOfTheMenuLiesOverAGreatScene()
    {
        var (me, other) = (Turns.LocalPlayer!, Turns.players[1]);
        Battle.Become(me, GeneralId.VerEz);
        Play();
        stage.Click(BattlePlayerPanel.Of(other)!.Node).Click("档案");
        var record = Scenes.Find<AuthoredBattleProfileView>()!.Node;
        Play(seconds: 1);
        // Pushing the record to the very front shows that the scene regains its place within a
        // step, not just when it starts.
        record.Index = int.MaxValue;
        stage.Step();
        Assert.True(Scene().Index > record.Index);
        stage.Wait(1);

        stage.Click("more").Click("设置");
        var menu = Scenes.Find<BattleMenuController>()!.Node;
        Play();
        Assert.True(Scene().Index < menu.Index);
        // A newly made scene must also find its place below a menu that is already open.
        Scene().Destroy();
        Play();
        Assert.True(Scene().Index < menu.Index);

        static Node Scene() => SpecialSkillCinematicController.Instance!.Node;

        void Play(float seconds = 1.5f)
        {
            // A refused scene would leave the comparisons of order without meaning, so the start
            // is checked here.
            Assert.NotNull(SpecialSkillCinematicController.Enqueue(me, "众宾欢也", Color.White));
            stage.Wait(seconds);
        }
    }

    [Fact]
    public void ThePlayerChoosesTheGround()
    {
        var board = Scenes.Active.Named("Board")!.Get<Image>()!;
        var before = board.Picture;

        stage.Click("more").Click("背景").Click("月下宫阙");
        Assert.NotSame(before, board.Picture);
        Assert.Equal(3, Preferences.GetInt(BattleBackgroundController.PreferenceKey));

        stage.Click("恢复默认");
        Assert.Same(before, board.Picture);
        // Going back to the default removes the entry instead of storing a choice.
        Assert.False(Preferences.Has(BattleBackgroundController.PreferenceKey));
    }

    [Fact]
    public void AutoplayAnswersUntilThePlayerTouchesTheTable()
    {
        // Null means not answered yet, which has to be told apart from a refusal.
        bool? answer = null;
        Table.Run(Table.WaitForOptionalAction("是否？", accepted => answer = accepted));
        stage.Step();
        Assert.Null(answer);

        stage.Click("more").Click("托管");
        Assert.Contains("已开启托管，人机接管本地玩家", Table.combatLogHistory);

        var card = Table.CardItemParent.Find<UI_CardItem>()!;
        stage.Reach(card.Node);
        Pointer.Down();
        // The steps between down and up let the table see the press. That press only ends
        // autoplay: it neither picks the card nor answers.
        stage.Step(2);
        Pointer.Up();
        stage.Wait(2);
        Assert.Equal("已取消托管，恢复手动操作", Table.combatLogHistory[^1]);
        Assert.False(card.IsSelect);
        Assert.Null(answer);

        stage.Click("more").Click("托管").Wait(2);
        // A null would fail here too, so autoplay must really have refused.
        Assert.False(answer);
    }

    [Fact]
    public void AutoplayAlsoEndsWhileACardIsJudged()
    {
        stage.Click("more").Click("托管");
        Table.Run(Table.ShowJudgment(null, "闪电", "黑桃2～9", null, ""));
        stage.Wait(0.3f).Press(Key.Escape);
        // Escape ends the autoplay and leaves the judgment to run its course.
        Assert.Equal((false, true), (stage.Shows("托管中"), Table.IsJudgmentVisible));
    }

    [Fact]
    public void AutoplayPressedByMistakeChoosesNothingYet()
    {
        int? chosen = null;
        Table.Run(Table.WaitForChoices("选择", ["甲", "乙"], index => chosen = index));

        // The second already spent on the question does not count: half a second after the click
        // nothing is chosen, and by two seconds the first option is.
        stage.Wait(1).Click("more").Click("托管").Wait(0.5f);
        Assert.Null(chosen);

        stage.Wait(1.5f);
        Assert.Equal(0, chosen);
    }

    [Fact]
    public void AutoplayPressedByMistakeGivesNoTitleAwayYet()
    {
        Dictionary<ZodazevTitle, Player>? given = null;
        Table.Run(ZodazevAssignmentUI.Choose(Turns.LocalPlayer!, Turns.players.FindAll(seat => seat != Turns.LocalPlayer), chosen => given = chosen));

        stage.Wait(1).Click("more").Click("托管").Wait(0.5f);
        Assert.Null(given);

        stage.Wait(1.5f);
        // A duel has one other seat, so a single title is given.
        Assert.Single(given!);
    }

    [Fact]
    public void AutoplayKeepsThePeachInADiscardThatThePlayerHasBegun()
    {
        var me = Turns.LocalPlayer!;
        me.handCards.Clear();
        // The hand is filled to its limit and the peach makes it one too many, so there is a
        // worthless card to throw instead.
        me.handCards.AddRange(Enumerable.Range(1, me.HandLimit).Select(rank => CardFactory.Create(CardType.TieSuoLianHuan, CardSuit.Club, rank)));
        me.handCards.Add(CardFactory.Create(CardType.Tao, CardSuit.Heart, 3));
        Table.Run(Table.WaitForDiscardSelection(me, 1, 15));

        stage.Wait(1).Click("more").Click("托管").Wait(3);

        Assert.True(me.HasCard(CardType.Tao));
    }

    [Fact]
    public void AutoplayWinsNoDuelWithItself()
    {
        var me = Turns.LocalPlayer!;
        me.handCards.Clear();
        me.handCards.AddRange([new ShaCard(CardSuit.Spade, 8), new ShaCard(CardSuit.Spade, 9)]);
        // The player is both sides of the duel, so a second 杀 would only be spent against himself;
        // one of the two must remain.
        Table.Run(ResponseSystem.Instance!.ResolveCard(CardFactory.Create(CardType.JueDou, CardSuit.Spade, 1), me, me));

        stage.Wait(1).Click("more").Click("托管").Wait(5);

        Assert.Single(me.handCards);
    }

    [Theory]
    [InlineData(3)]
    [InlineData(UI_MainPanel.DecisionTimeLimit - 1.4f)]
    public void AutoplayPressedByMistakeNullifiesNothingYet(float after)
    {
        var me = Turns.LocalPlayer!;
        me.handCards.Add(CardFactory.Create(CardType.WuXieKeJi, CardSuit.Spade, 11));
        var trick = CardFactory.Create(CardType.GuoHeChaiQiao, CardSuit.Spade, 3);
        Table.Run(ResponseSystem.Instance!.TryNegateTrick(trick, Turns.players.Find(seat => seat != me)!, me, _ => { }));
        stage.Wait(after);

        stage.Click("more").Click("托管").Wait(0.5f);
        Assert.True(me.HasCard(CardType.WuXieKeJi));

        stage.Wait(2);
        Assert.False(me.HasCard(CardType.WuXieKeJi));
    }

    /// <summary>The board of the autoplay lies over the log, so nobody could scroll back to what happens.</summary>
    [Fact]
    public void TheLogFollowsTheBattleWhileTheComputerPlays()
    {
        for (var i = 0; i < 20; i++)
            Table.AddLog($"第{i}行");
        // The log is scrolled halfway up; position 0 is the end where new lines appear.
        Table.combatLogScroll!.NormalizedPosition = new(0, 0.5f);

        stage.Click("more").Click("托管");

        Assert.Equal(0, Table.combatLogScroll.NormalizedPosition.Y, 3);
    }

    /// <summary>A window that is taller than the table shows more of the ground above and below.</summary>
    [Fact]
    public void APressBesideTheTableEndsAutoplay()
    {
        Screen.Resize(1024, 768);
        stage.Step(2).Click("more").Click("托管");
        // This point lies in the strip outside the table, where no part of the table itself could
        // notice the press.
        Pointer.Move(512, 20);
        Pointer.Down();
        Pointer.Up();
        stage.Step();
        Assert.False(stage.Shows("托管中"));
    }

    [Fact]
    public void AFallenPlayerHasNothingToTakeOverButMayStillBeAsked()
    {
        var me = Turns.LocalPlayer!;
        stage.Click("more").Click("托管");
        me.MarkDead();
        stage.Step();
        Assert.False(stage.Shows("托管中"));

        // The seat is made a person's again, so the question goes to him, and his clock must start
        // nearly full although he is dead.
        me.isAI = false;
        Table.Run(Table.WaitForPlayerSelection(null, "选择", _ => { }, allowDeadController: true));
        stage.Step(2);
        Assert.InRange(BattlePlayerPanel.Of(me)!.TimeLeft, 0.9f, 1);
    }

    /// <summary>The player holds the card too: he would let the other one play it.</summary>
    [Fact]
    public void NothingTellsWhoIsAboutToNullify()
    {
        var (me, other) = (Turns.LocalPlayer!, Turns.players[1]);
        foreach (var seat in new[] { me, other })
            seat.handCards.Add(CardFactory.Create(CardType.WuXieKeJi, CardSuit.Spade, 11));

        Turns.Run(ResponseSystem.Instance!.TryNegateTrick(CardFactory.Create(CardType.GuoHeChaiQiao, CardSuit.Spade, 3), me, other, _ => { }));
        stage.Wait(0.5f);

        Assert.True(ResponsePauseTracker.IsWaitingForOtherThan(me));
        // The player's own clock runs while the other seat is the one being waited for, so the
        // display gives no hint of its card.
        Assert.InRange(BattlePlayerPanel.Of(me)!.TimeLeft, 0.9f, 1);
        Assert.Equal(0, BattlePlayerPanel.Of(other)!.TimeLeft);
        Assert.False(stage.Shows("等待"));
    }

    [Fact]
    public void WhatTheFallenCannotUseIsDarkUntilTheyLiveAgain()
    {
        var me = Turns.LocalPlayer!;
        // Or the duel would be over.
        Turns.StopAll();
        stage.Click("more");
        Assert.Equal([true, true, true, true], Lit());
        me.MarkDead();
        Assert.Equal([false, false, false, false], Lit());
        me.ReviveForNewLife(1);
        Assert.Equal([true, true, true, true], Lit());

        bool[] Lit()
        {
            // The buttons follow the state of the player on a later step, so they are read only
            // after two.
            stage.Step(2);
            return [.. new[] { "Toolbar/Sort", "Toolbar/Chat", "Toolbar/Gift", "moreMenu/panel/autoplay" }.Select(button => stage.Find(button).Get<Button>()!.IsInteractable)];
        }
    }

    [Fact]
    public void WhoeverEscapesHasLost()
    {
        // The first round is cancelled and must leave the battle going, or the menu could not be
        // opened again. Only the confirmed escape is recorded, as one lost match.
        stage.Click("more").Click("逃跑").Click("取消").Click("more").Click("逃跑").Click("escapeConfirm").Wait(1);

        Assert.Equal(GameSession.MainMenuScene, Scenes.Active.Name);
        Assert.Single(ProfileService.Data.matchHistory!, match => match is { won: false, escaped: true });
    }
}
