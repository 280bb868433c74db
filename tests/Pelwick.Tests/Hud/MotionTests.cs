/*
 * Runs single effects in an opened battle scene: arrows, arrivals, chains, numbers, flying cards,
 * judgments and the log. The constructor stops the scene's own routines and empties the overlay,
 * so that what appears afterwards comes from the test. A test then starts a routine with turns.Run
 * or calls an effect, advances time through the stage, and looks at the children of
 * effects.overlay, which an effect leaves when it ends. Seat finds players by number, and Middle
 * makes places in different parts of the tree comparable.
 */
namespace Pelwick.Tests;

/// <summary>What moves over the table of an eight-seat battle in which nobody is on turn.</summary>
public sealed class MotionTests : IDisposable
{
    /// <summary>
    /// Field initializers run in this order and before the constructor's body, so the folder exists
    /// when the profile slot is created.
    /// </summary>
    private readonly ProfileFolder disk = new();
    private readonly Stage stage = new();
    private readonly TurnManager turns;
    private readonly UI_MainPanel hud;
    private readonly BattleVfxController effects;

    public MotionTests()
    {
        ProfileService.CreateSlot(0, null);
        // The choices for the battle are static and have to be made before the scene is opened,
        // which builds its table from them.
        GameSession.SelectedMode = GameMode.FriendRoom;
        GameSession.SelectedPlayerCount = 8;
        GameSession.SelectedLocalSeat = 5;
        FriendRoomState.PlayMode = RoomPlayMode.Solo;
        stage.Open("Battle1v1");
        turns = TurnManager.Instance!;
        hud = UI_MainPanel.Instance!;
        effects = BattleVfxController.Instance!;
        // The routines end before the overlay is cleared, or they could fill it again.
        turns.StopAll();
        GameManager.Instance!.StopAll();
        hud.StopAll();
        effects.StopAll();
        // None of the skills of the generals that were drawn shows itself here.
        foreach (var effect in effects.overlay.Children.ToArray())
            effect.Destroy();
        // Lets the destroyed effects go, so that tests can count the overlay's children from zero.
        stage.Step();
        // All seats get the same general, and a test gives another one just where it needs the
        // skill.
        turns.players.ForEach(seat => seat.generalId = Battle.Plain);
    }

    public void Dispose()
    {
        // The loop is reset first, so that nothing still runs when the profile folder is removed.
        Loop.Reset();
        Preferences.Delete("BattleAnimation");
        disk.Dispose();
    }

    [Fact]
    public void ArrowsOfSeveralSeatsFollowOneAnother()
    {
        // The three waits start together; ToList runs the query at once, so the requests are
        // queued in the order 1, 2, 3.
        var waits = new[] { 1, 2, 3 }.Select(seat => turns.Run(effects.PlayTargetArrowsUntilVisible(Seat(seat), [Seat(4)]))).ToList();
        // Whoever begins to wait later asks for his arrows later.
        _ = effects.PlayTargetArrowsAndWait(Seat(6), [Seat(4)]);

        var stood = new List<float>();
        for (var from = Clock.RealTime; stood.Count < 3;)
        {
            stage.Step();
            // Looks at the next wait in the row, so a time is noted in the order of the requests.
            if (waits[stood.Count].IsDone)
                stood.Add(Clock.RealTime - from);
        }

        // The arrows of one seat hold the next back for 1.85 seconds: 0.28, then 2.13, then 3.98.
        Assert.All(stood.Zip([0.28f, 2.13f, 3.98f]), pair => Assert.InRange(pair.First, pair.Second, pair.Second + 0.1f));
        stage.Wait(1.9f);
        Assert.Empty(effects.overlay.Children);
    }

    [Fact]
    public void NobodyWaitsForArrowsThatCannotBeShown()
    {
        // A target named twice and the seat itself as a target must not keep a wait from ending.
        var waits = new[] { 1, 2, 3 }.Select(seat => turns.Run(effects.PlayTargetArrowsAndWait(Seat(seat), [Seat(4), Seat(4), Seat(seat)]))).ToList();
        stage.Wait(1);
        // After one second the first arrows still fly and the others are queued; switching the
        // effects off must release them all.
        effects.Enabled = false;
        stage.Step();

        Assert.All(waits, wait => Assert.True(wait.IsDone));
        Assert.Empty(effects.overlay.Children);
        // With the effects off the routine is over within the call to Run, before a frame has
        // passed.
        Assert.True(turns.Run(effects.PlayTargetArrowsUntilVisible(Seat(1), [Seat(2)])).IsDone);

        effects.Enabled = true;
        // The released queue must not block later arrows, nor let them pass without being shown.
        var again = turns.Run(effects.PlayTargetArrowsUntilVisible(Seat(1), [Seat(2)]));
        stage.Step(3);
        Assert.False(again.IsDone);
        Assert.Single(effects.overlay.Children);
    }

    [Fact]
    public void ASeatThatReturnsTwiceShowsOnlyTheLaterArrival()
    {
        var cat = Seat(2);
        cat.generalId = GeneralId.MaoDie;
        cat.maoLives = 3;
        effects.PlayRevive(cat, "九命·复活");
        stage.Wait(0.5f);
        effects.PlayRevive(cat, "九命·复活");
        // The second arrival is now 1.5 seconds old and still to be seen; the first would be 2
        // seconds old and must have made room for it.
        stage.Wait(1.5f);

        var arrival = Assert.Single(OnPortrait(cat));
        Assert.Equal("余命 · 3", arrival.Subtitle!.Content);
        // Nine sparks, of which as many as there are lives left, here three, have their full size
        // and the other six are small.
        Assert.Equal([1, 1, 1, 0.4f, 0.4f, 0.4f, 0.4f, 0.4f, 0.4f], arrival.Sparks.Where(spark => spark.Active).Select(spark => spark.Scale.X));
        stage.Wait(0.3f);
        Assert.Empty(OnPortrait(cat));
    }

    [Fact]
    public void AChangedFormIsSeenAtTheSeatOnce()
    {
        var king = Seat(3);
        king.generalId = GeneralId.King;
        // Gives the effects time to see the new general, which by itself must not count as a
        // changed form.
        stage.Step(2);
        Assert.Empty(OnPortrait(king));

        king.pack.frozen = true;
        stage.Step(2);
        Assert.Equal("冷藏", Assert.Single(OnPortrait(king)).Title!.Content);
        stage.Wait(1.4f);
        Assert.Empty(OnPortrait(king));
    }

    [Fact]
    public void AnAwakeningIsSeenWhenItsSceneIsOver()
    {
        var awakened = Seat(3);
        awakened.generalId = GeneralId.Plossen;
        stage.Step(2);
        awakened.pack.plossenAwakened = true;
        SkillPresentation.BeginSpecial(awakened, "绳法", Color.White);

        // The assertion at the start of the loop makes sure that a scene is running; otherwise the
        // loop would be skipped and prove nothing.
        for (Assert.True(SpecialSkillCinematicController.IsBusy); SpecialSkillCinematicController.IsBusy; stage.Step())
            Assert.Empty(OnPortrait(awakened));
        stage.Step(2);
        Assert.Single(OnPortrait(awakened));
    }

    [Theory]
    [InlineData("3 1 5", "1-3 3-5")]
    [InlineData("1 2 3 4 5 6 7 8", "1-2 2-3 3-4 4-5 5-6 6-7 7-8 8-1")]
    public void ChainsLeadFromSeatToSeat(string chained, string expected)
    {
        // The seats are chained in the order given, but the lines must follow the seat numbers: "3
        // 1 5" leads from 1 to 3 and on to 5. With three the row stays open, with all eight it
        // closes from 8 to 1.
        foreach (var number in chained.Split(' '))
            Seat(int.Parse(number)).IsChained = true;
        var lines = new Node("Chains", effects.overlay).Add<ChainLineOverlay>();
        stage.Step();

        var chains = ChainLineOverlay.FindChains().Select(chain => $"{chain.From.player!.seatIndex}-{chain.To.player!.seatIndex}").ToList();
        Assert.Equal(expected, string.Join(' ', chains));
        // One node is drawn for each chain found.
        Assert.Equal(chains.Count, lines.Node.Children.Count);
    }

    [Fact]
    public void NumbersOfOneSeatComeOneByOneBesideEachOtherAndOnTheScreen()
    {
        BattleVfxController.HasMotion = false;
        // Four wounds at one moment: the first number appears at once and the others wait their
        // turn.
        for (var i = 0; i < 4; i++)
            effects.PlayDamage(Seat(2), 1, DamageNature.Fire);
        effects.PlayHeal(Seat(5), 2);
        // Damage of zero must show no number, so seat 3 is missing from the list below.
        effects.PlayDamage(Seat(3), 0, DamageNature.Normal);

        var numbers = Numbers();
        Assert.Equal(["-1", "+2"], numbers.Select(number => number.Find<Text>()!.Content));
        // The numbers stand last among the children, after the other effects of the same blows.
        Assert.Equal(numbers, effects.overlay.Children.TakeLast(2));
        // The number stays at least 105 inside either side of the overlay, even for a seat close
        // to the edge.
        Assert.InRange(numbers[1].LocalPosition.X, effects.overlay.Rect.X + 105, effects.overlay.Rect.Right - 105);

        stage.Wait(0.7f);
        numbers = Numbers();
        // Takes out the healing of seat 5, which still stands second, and leaves the four wounds
        // of seat 2.
        numbers.RemoveAt(1);
        // Places are relative to the first number. The second goes to the left, the third above
        // and between them, and the fourth takes the first place again.
        Assert.Equal([new(0, 0), new(-104, 12), new(-52, 72), new(0, 0)], numbers.Select(number => Round(number.LocalPosition - numbers[0].LocalPosition)));
        stage.Wait(1.2f);
        Assert.Empty(effects.overlay.Children);

        List<Node> Numbers() => effects.overlay.Children.Where(effect => effect.Name == "DamagePopup").ToList();
    }

    /// <summary>The sides of a full table stand beside the page there.</summary>
    [Fact]
    public void WhatBelongsToASeatStandsOverItOnAWideScreen()
    {
        // At a height of 1080 this is wider than 16:9. Two steps let the layout follow before a
        // place is read.
        Screen.Resize(2560, 1080);
        stage.Step(2);
        var left = BattlePlayerPanel.Of(Seat(4))!;
        // Taken before the effects start, so that they are measured against the seat and not
        // against each other.
        var head = Middle(left.PortraitEffectAnchor).X;

        effects.PlayDamage(Seat(4), 1, DamageNature.Fire);
        hud.Node.Get<BattleSocialController>()!.SendChat("你好");
        BattleAppearanceMenu.Toggle(left);
        stage.Step();

        Assert.Equal(head, Middle(stage.Find("DamagePopup")).X, 1f);
        Assert.Equal(head, Middle(BattleAppearanceMenu.Instance!.authoredPopup).X, 1f);
        // The player's own seat is too near to the side for all of it.
        Assert.Equal(Screen.Width - 20, stage.Find("Bubble").ScreenRect.Right, 1f);
    }

    /// <summary>The blow may call somebody to the table, for whom the others make room.</summary>
    [Fact]
    public void AWoundsNumberGoesWithItsSeat()
    {
        BattleVfxController.HasMotion = false;
        var (before, after) = (BattlePlayerPanel.Of(Seat(2))!, BattlePlayerPanel.Of(Seat(1))!);
        effects.PlayDamage(Seat(2), 1, DamageNature.Normal);
        // The effects begin at the old panel, so that the swap below finds them under way.
        stage.Step();
        // The two panels trade their players, and the number has to follow seat 2 to the panel
        // that shows it now.
        before.BindPlayer(Seat(1));
        after.BindPlayer(Seat(2));
        stage.Step(2);

        Assert.All(["DamagePopup", "Burst"], effect => Assert.Equal(Middle(after.PortraitEffectAnchor).X, Middle(stage.Find(effect)).X, 30f));
    }

    [Fact]
    public void InADuelOfPointsEachCardComesFromItsOwnSeat()
    {
        var (attacker, target) = (Seat(2), Seat(7));
        attacker.generalId = GeneralId.Belial;
        turns.Run(Expansion16Controller.Pindian(attacker, target, new ShaCard(CardSuit.Spade, 7), _ => { }));
        List<Node> shown = [];
        // Steps until a revealed card appears. The list is made within one frame, so both cards
        // must come together.
        for (; shown.Count == 0; stage.Step())
            shown = [.. effects.overlay.Children.Where(effect => effect.Name.StartsWith("Revealed_"))];

        Assert.Equal(2, shown.Count);
        // The attacker's card comes first among the children, then the target's.
        Assert.All(shown.Zip([attacker, target]), card => Assert.Equal(Middle(BattlePlayerPanel.Of(card.Second)!.Node).X, Middle(card.First).X, 40f));
    }

    [Theory]
    [InlineData("used")]
    [InlineData("judged")]
    [InlineData("nullified")]
    public void LightningFliesToWhomItThreatens(string how)
    {
        var isUsed = how == "used";
        // A used lightning stays with its user, seat 2; one that is judged or nullified goes on
        // from seat 2 to seat 3.
        var (from, to) = (Seat(2), Seat(isUsed ? 2 : 3));
        // With empty hands nobody can answer the card, except for the 无懈可击 given below in one
        // case.
        turns.players.ForEach(seat => seat.handCards.Clear());
        if (how == "nullified")
            from.handCards.Add(new WuXieCard(CardSuit.Spade, 11));
        var lightning = new ShanDianCard(CardSuit.Spade, 1);
        from.SetJudgmentCard(isUsed ? null : lightning);
        // The judgment draws this card. Lightning strikes on a spade from 2 to 9, so a heart lets
        // it pass on.
        CardManager.Instance!.drawPile.Insert(0, new ShaCard(CardSuit.Heart, 3));
        var run = turns.Run(isUsed ? ResponseSystem.Instance!.ResolveCard(lightning, from, to) : turns.ResolveJudgmentArea(from));

        List<Vector2> way = [];
        for (; !run.IsDone; stage.Step())
        {
            if (effects.overlay.Children.FirstOrDefault(effect => effect.Name == "Delayed_闪电") is not { } flying)
                continue;
            // While the card flies it must not lie before its new owner yet, or it would be seen
            // twice.
            Assert.DoesNotContain(lightning, to.judgeCards);
            way.Add(Middle(flying));
        }

        Assert.Contains(lightning, to.judgeCards);
        // A used card sets out from the image of the card in play, one that passes on from the
        // panel of its last owner.
        var start = isUsed ? hud.UserCardEF_Image.Node : BattlePlayerPanel.Of(from)!.Node;
        Assert.InRange(Vector2.Distance(Middle(start), way[0]), 0, 30);
        Assert.InRange(Vector2.Distance(Middle(BattlePlayerPanel.Of(to)!.Node), way[^1]), 0, 30);
    }

    /// <summary>The result of a battle waits for them while game time stands.</summary>
    [Fact]
    public void DiscardedCardsArriveWhileTheGameStands()
    {
        var me = turns.LocalPlayer!;
        // Game time stands still, so the flight has to run on real time to end at all.
        Clock.Scale = 0;
        var flight = turns.Run(hud.AnimateDiscardedCards(me.handCards, me, null));

        stage.Wait(0.5f);
        Assert.True(hud.IsDiscardAnimationActive);
        // One flying node for each card of the hand.
        Assert.Equal(me.handCards.Count, effects.overlay.Children.Count);
        stage.Wait(0.2f);
        Assert.True(flight.IsDone);
        Assert.False(hud.IsDiscardAnimationActive);
        Assert.Empty(effects.overlay.Children);
    }

    /// <summary>Nobody else has seen what is thrown away in the window of 观星.</summary>
    [Theory]
    [InlineData("神权", false)]
    [InlineData("观星·顶三张", false)]
    [InlineData("观星", true)]
    public void WhatAllHaveSeenInTheMiddleDoesNotFlyThereAgain(string skill, bool flies)
    {
        var me = turns.LocalPlayer!;
        me.generalId = skill == "神权" ? GeneralId.OneOneSeven : GeneralId.BorderCollie;
        // A human player gets the window of 观星 and chooses for himself; an AI decides without it.
        me.isAI = !flies;
        me.handCards.Clear();
        var piles = CardManager.Instance!;
        // The first of the two lies on top of the pile, and it is the one to be thrown away.
        piles.drawPile.InsertRange(0, [new ShaCard(CardSuit.Spade, 3), new ShaCard(CardSuit.Heart, 3)]);
        var thrown = piles.drawPile[0];

        var run = turns.Run(skill == "神权" ? Expansion16Controller.Prayer(me) : Expansion16Controller.ObserveStars(me, flies ? 0 : 1));
        if (flies)
        {
            stage.Step(2);
            // Move must report success, or the card would stay where it was and the test would
            // wait for a flight that has no cause.
            Assert.True(Scenes.All<ExpansionDeckBoard>().Single().Move(thrown, 3, 0));
            Scenes.All<AuthoredDeckArrangeView>().Single().Confirm.Click();
        }

        HashSet<string> flights = [];
        // Collects the names over all frames, since a flight may begin and end between two looks.
        // The set counts a name once however long it is seen.
        for (; !run.IsDone; stage.Step())
            flights.UnionWith(effects.overlay.Children.Select(effect => effect.Name).Where(name => name.Contains("Discard")));
        Assert.Equal(flies ? 1 : 0, flights.Count);
        // Holds in the cases without a flight as well, so these prove that the card was thrown and
        // not merely kept.
        Assert.Contains(thrown, piles.discardPile);
    }

    [Fact]
    public void ACardThatCannotFlyHoldsUpNobody()
    {
        var cards = turns.LocalPlayer!.handCards;
        // The broken card stands between two whole ones. The routine must still run after 0.3
        // seconds, so the error does not cut it short, and be over after 0.6, so it does not hang.
        var draw = turns.Run(hud.AnimateDrawCardsRoutine(Seat(1), [cards[0], new TornCard(), cards[1]], revealOverride: true));

        stage.Wait(0.3f);
        Assert.False(draw.IsDone);
        stage.Wait(0.3f);
        Assert.True(draw.IsDone);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADrawnCardLandsInItsOwnPlaceAndStaysThere(bool sorted)
    {
        var me = turns.LocalPlayer!;
        if (sorted)
            hud.SortHandDisplay();
        var landed = Vector2.Zero;
        turns.Run(InTheMiddleOfATurn(me.DrawCardsAndWait(1)));
        // The two steps at the start let the flight begin. Each further round overwrites the
        // place, so the last one seen remains.
        for (stage.Step(2); effects.overlay.Children.Count > 0; stage.Step())
            landed = Middle(effects.overlay.Children[0]);

        var shown = ShownHand();
        stage.Step(3);
        // The cards must not shift once the flight is over, so the order and the left edges are
        // compared with those from three frames earlier.
        Assert.Equal(ShownHand(), shown);
        // The drawn card is last in the hand, and its index finds its item even where a sorted row
        // shows it elsewhere.
        Assert.InRange(Vector2.Distance(landed, Middle(hud.cardItems[me.handCards.Count - 1].Node)), 0, 5);
        // No item that stood in for the card during the flight may be left in the row.
        Assert.Equal(me.handCards.Count, hud.CardItemParent.Children.Count);

        // Lets a frame pass before the draw, which then runs nested in a routine that is already
        // under way.
        static IEnumerator InTheMiddleOfATurn(IEnumerator draw)
        {
            yield return null;
            yield return draw;
        }
    }

    [Fact]
    public void ACardOfTheHandThatStillFliesIsNeitherSeenNorClickedThere()
    {
        var me = turns.LocalPlayer!;
        me.DrawCards(1, animate: true);
        Assert.False(IsMet());
        // Another card leaves during the flight. The refresh this causes must not bring the flying
        // card into sight early.
        me.handCards.RemoveAt(0);
        hud.RefreshHand();
        stage.Step();
        Assert.False(IsMet());
        // The whole hand without the card that is still in the air.
        Assert.Equal(me.handCards.Count - 1, ShownHand().Count);

        stage.Wait(0.5f);
        Assert.True(IsMet());
        Assert.Equal(me.handCards.Count, ShownHand().Count);

        bool IsMet()
        {
            // The index is worked out anew at each call, because the hand becomes one card shorter
            // in between.
            var drawn = hud.cardItems[me.handCards.Count - 1].Node;
            return stage.Reach(drawn)!.IsBelow(drawn);
        }
    }

    [Fact]
    public void CardsThatTheFishSpitsOutHaveOnePlaceEach()
    {
        var fish = turns.LocalPlayer!;
        fish.generalId = GeneralId.BlueBigFatFish;
        // The card is swallowed and spat out without a frame between, so the row has to cope with
        // both changes in one refresh.
        fish.SwallowCard(fish.handCards[0], fish);
        fish.SpitSwallowedCards(null);
        stage.Step();

        Assert.Equal(fish.handCards.Count, hud.CardItemParent.Children.Count);
    }

    [Fact]
    public void JudgmentsAreShownOneAfterAnother()
    {
        var card = CardManager.Instance!.drawPile[0];
        // Both judgments start together and the second has to wait. It has neither a player nor a
        // card, which tests the shorter line in the log.
        var first = turns.Run(hud.ShowJudgment(Seat(1), "乐不思蜀", "红桃：正常出牌", card, "跳过出牌阶段"));
        var second = turns.Run(hud.ShowJudgment(null, "闪电", "黑桃2至9", null, ""));

        stage.Wait(0.8f);
        // The result is not told before it is seen: nothing after 0.8 seconds, the line after 1.0.
        Assert.DoesNotContain(hud.combatLogHistory, line => line.Contains("判定"));
        stage.Wait(0.2f);
        Assert.Equal($"{Seat(1).playerName} · 乐不思蜀判定：{card.GetTopLeftText()} {card.DisplayName}；跳过出牌阶段", hud.combatLogHistory[^1]);
        Assert.False(stage.Shows("【闪电】判定"));
        stage.Wait(1.7f);
        Assert.True(first.IsDone);
        // At 2.7 seconds the first is over and the second has taken its place; 2.6 seconds later
        // that one is over too.
        Assert.True(stage.Shows("【闪电】判定"));
        stage.Wait(2.6f);
        Assert.True(second.IsDone);
        Assert.Equal("闪电判定：无判定牌；牌堆中没有可用的判定牌", hud.combatLogHistory[^1]);
        Assert.False(hud.IsJudgmentVisible);
    }

    /// <param name="lines">From the end.</param>
    [Theory]
    [InlineData(0.9f, true)]
    [InlineData(1.1f, false)]
    [InlineData(90, false)]
    public void TheLogFollowsTheBattleUnlessItIsReadFurtherUp(float lines, bool follows)
    {
        // Enough lines to make the log much taller than its window, so that there is something to
        // scroll.
        for (var i = 0; i < 200; i++)
            hud.AddLog($"第{i}行");
        // A blank line is not logged, so the last entry stays the one before it.
        hud.AddLog("  ");
        Assert.Equal("第199行", hud.combatLogHistory[^1]);
        var scroll = hud.combatLogScroll!;
        Assert.Equal(0, scroll.NormalizedPosition.Y, 3);

        var log = hud.combatLogText!;
        // Turns a number of lines into a share of the hidden height, counted from the bottom. The
        // cases 0.9 and 1.1 put the limit for following at about one line.
        scroll.NormalizedPosition = new(0, lines * log.LineHeight / (log.Node.Height - scroll.Node.Height));
        var read = log.Node.Position;
        hud.AddLog("新的一行");
        stage.Step();
        // One of the two must hold and not the other: the view is at the bottom again, or the text
        // has not moved under the reader.
        Assert.Equal((follows, !follows), (scroll.NormalizedPosition.Y < 0.001f, log.Node.Position == read));
    }

    /// <summary>
    /// Seat 1 plays the card. A target named twice gets one arrow, 借刀杀人 points at the first target
    /// alone, and 桃园结义 points at all three although none is named.
    /// </summary>
    [Theory]
    [InlineData("杀", "2 3 2", "2 3")]
    [InlineData("借刀杀人", "3 2", "3")]
    [InlineData("桃园结义", "", "1 2 3")]
    [InlineData("万箭齐发", "2 3", "")]
    [InlineData("铁索连环", "2 3", "")]
    [InlineData("桃", "1", "")]
    public void ArrowsPointAtThoseWhoAreAimedAt(string card, string targets, string shown)
    {
        using var battle = Battle.With(seats: 3);
        // Empty entries are removed, so that "" gives no target instead of a number that cannot be
        // parsed.
        var aimedAt = targets.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(seat => battle[int.Parse(seat)].Player).ToList();

        var arrows = UI_MainPanel.GetAnimationTargets(battle.Take(card), battle[1].Player, aimedAt);

        Assert.Equal(shown, string.Join(' ', arrows.Select(seat => seat.seatIndex)));
    }

    /// <summary>
    /// Leaves out items whose canvas group is fully transparent, as that of a card still in flight
    /// is; an item without a group counts as seen. Card and left edge together show both order and
    /// place.
    /// </summary>
    private List<(Card?, float)> ShownHand()
        => [.. hud.CardItemParent.All<UI_CardItem>().Where(item => item.Node.Get<CanvasGroup>() is not { Alpha: 0 }).Select(item => (item.Card, item.Node.ScreenRect.Left))];

    /// <summary>
    /// Goes through world space, so that nodes under different parents can be compared.
    /// </summary>
    private static Vector2 Middle(Node node) => node.ToWorld(node.Rect.Center);

    /// <summary>
    /// Rounds to whole pixels, so that the offsets can be compared exactly.
    /// </summary>
    private static Vector2 Round(Vector2 place) => new(MathF.Round(place.X), MathF.Round(place.Y));

    private static List<AuthoredBattleEffectView> OnPortrait(Player player)
        => BattleVfxController.FindPanel(player)!.PortraitEffectAnchor.All<AuthoredBattleEffectView>();

    /// <summary>
    /// Searches by seat number, which starts at 1, and not by position in the list. A number that
    /// is not at the table gives null despite the declared type.
    /// </summary>
    private Player Seat(int number) => turns.players.Find(seat => seat.seatIndex == number)!;

    /// <summary>
    /// Fails as soon as its name is read for drawing. It is shown and not played, so Use just
    /// throws.
    /// </summary>
    private sealed class TornCard() : Card(CardType.Sha, CardSuit.Spade, 7, CardCategory.Basic)
    {
        public override string DisplayName => throw new InvalidOperationException("torn");

        public override IEnumerator Use(Player user, Player target) => throw new NotSupportedException();
    }
}
