/*
 * Plays the hand row of the main panel in an open table scene and checks that cards keep their
 * order, their places, their selection and their clicks. Hold deals a hand and lets the panel draw
 * it; a test then changes the card list, refreshes and steps the stage, because the row follows
 * the list only on a refresh. An item has a slot, its place, and a face that glides towards it,
 * and the helpers at the end tell the two apart. The stage, the turns and the cleanup of the table
 * come from AtTable.
 */
namespace Pelwick.Tests;

/// <summary>The player's hand under a mouse, while cards are picked, come and go.</summary>
public sealed class HandTests : AtTable
{
    private static UI_MainPanel Table => UI_MainPanel.Instance!;

    private static Player Me => Turns.LocalPlayer!;

    /// <summary>
    /// Text left over in a hidden note reads as empty.
    /// </summary>
    private static string Note => Table.cardDescriptionText!.Node.IsActiveInTree ? Table.cardDescriptionText.Content : "";

    /// <summary>Its face rises when it is picked, and leaves a pointer at its foot.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(16)]
    public void ASecondClickInTheSamePlaceTakesTheCardBack(int held)
    {
        // Ranks end at 13, so the last three of sixteen cards share it.
        Hold([.. Enumerable.Range(1, held).Select(rank => new ShanCard(CardSuit.Heart, Math.Min(rank, 13)))]);
        var card = Table.cardItems[2].Node.ScreenRect;
        // Three pixels above the foot. A picked face rises by 20, so its foot passes the pointer,
        // and the second click must still find the card.
        Pointer.Move(card.Left + 5, card.Bottom - 3);

        Click();
        Assert.Equal(2, Table.selectedCardIndex);
        Click();
        Assert.Equal(-1, Table.selectedCardIndex);
    }

    [Fact]
    public void BetweenTwoCardsThePointerStillMeetsTheFirst()
    {
        Hold(new ShaCard(CardSuit.Spade, 7), new ShanCard(CardSuit.Heart, 2));
        var card = Table.cardItems[0].Node.ScreenRect;
        // Four pixels to the right of the first card, outside its own rectangle.
        Pointer.Move(card.Right + 4, card.MidY);
        stage.Step(2);

        Assert.StartsWith("杀", Note);
        Click();
        Assert.Equal(0, Table.selectedCardIndex);
    }

    /// <summary>Another seat's skill may give or take one at any time.</summary>
    [Theory]
    [InlineData("comes")]
    [InlineData("goes")]
    public void AClickOutlastsACardThat(string change)
    {
        Hold(new ShaCard(CardSuit.Spade, 7), new TaoCard(CardSuit.Heart, 3), new ShanCard(CardSuit.Heart, 2));
        // The button goes down on the 桃 and comes up after the change. The card that comes is
        // added at the end and the one that goes is the last, so the 桃 keeps index 1 in both
        // cases.
        stage.Point(Table.cardItems[1].Node);
        Pointer.Down();
        stage.Step(2);

        if (change == "comes")
            Me.handCards.Add(new JiuCard(CardSuit.Spade, 3));
        else
            Me.handCards.RemoveAt(2);
        Me.RefreshUI();
        stage.Step(2);
        Assert.StartsWith("桃", Note);
        Pointer.Up();

        Assert.Equal(CardType.Tao, Table.GetSelectedCard()?.type);
    }

    [Fact]
    public void ACardThatCannotBeDrawnLeavesTheClicksToTheOthers()
    {
        // Errors are expected, since NamelessCard throws when its name is read.
        ErrorsAtTable.AreMeant = true;
        Hold(new NamelessCard(), new ShaCard(CardSuit.Spade, 7), new TaoCard(CardSuit.Heart, 3));

        // The item of the failing card still stands first in the row, so the 杀 is child 1.
        stage.Click(Table.CardItemParent.Children[1]);

        Assert.Equal(CardType.Sha, Table.GetSelectedCard()?.type);
    }

    [Theory]
    [InlineData("deck")]
    [InlineData("open cards")]
    [InlineData("options")]
    [InlineData("melons")]
    public void AWindowThatCannotBeFilledCloses(string window)
    {
        ErrorsAtTable.AreMeant = true;
        List<Card> cards = [new NamelessCard(), new TaoCard(CardSuit.Heart, 3)];
        // The list follows the scene, so the number of windows is noted before one is opened and
        // compared with the list's count afterwards.
        var windows = BattleVfxController.Instance!.Node.Parent!.Children;
        var before = windows.Count;
        // Needed by the "melons" case, which takes its cards from the player and not from an
        // argument.
        Me.pack.melons.AddRange(cards);

        Table.Run(window switch
        {
            "deck" => Expansion16UI.ArrangeDeck(Me, cards, 0, _ => { }),
            "melons" => Expansion16UI.AssignMelons(Me, Turns.players, _ => { }),
            "open cards" => Table.WaitForCardPoolSelection(cards, "", _ => { }),
            _ => Table.WaitForChoices("", null!, _ => { }),
        });
        // One second longer than a decision may last, so a window that closes by running out of
        // time passes as well.
        stage.Wait(UI_MainPanel.DecisionTimeLimit + 1);

        Assert.Equal(before, windows.Count);
    }

    /// <summary>Whatever has come, gone, come back, changed its place or its suit, with a card picked all the while.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheHandShowsEachCardOnceAndInItsPlace(bool sorted)
    {
        var picked = new TaoCard(CardSuit.Heart, 3);
        Hold(picked);
        Table.SelectCard(0);
        if (sorted)
            Table.SortHandDisplay();
        var elsewhere = CardCatalog.CreateStandardDuelDeck()[..20];
        for (var change = 0; change < 200; change++)
        {
            var hand = Me.handCards;
            // The upper end is exclusive, so one to three cards move in a round.
            for (var moves = Chance.Range(1, 4); moves > 0; moves--)
            {
                var (from, to) = Chance.Range(0, 2) == 0 ? (hand, elsewhere) : (elsewhere, hand);
                // The picked card stays in the hand throughout. A side with nothing else to give
                // is skipped, as the hand is at first, when it holds just that card.
                if (from.FindAll(card => card != picked) is not { Count: > 0 } movable)
                    continue;
                var card = Chance.Pick(movable);
                from.Remove(card);
                // A new suit on a known card shows whether its item is drawn anew when the card
                // returns.
                card.suit = (CardSuit)Chance.Range(0, 4);
                to.Insert(Chance.Range(0, to.Count + 1), card);
            }
            Me.RefreshUI();
            stage.Step();

            var shown = Table.CardItemParent.All<UI_CardItem>(includeInactive: false);
            // An item's cardID is the index of its card in the hand, whatever the order on the
            // screen, so ordering by it must give back the hand.
            Assert.Equal(hand, shown.OrderBy(item => item.cardID).Select(item => item.Card));
            Assert.All(shown, item =>
            {
                Assert.Equal((hand.IndexOf(item.Card!), item.Card == picked), (item.cardID, item.IsSelect));
                Assert.Equal((CardVisualResolver.GetCardSprite(item.Card), item.Card!.GetTopLeftText()), (item.CardImage.Picture, item.authoredSuit.Content));
                // The face of a picked card stands 20 above its slot, the others exactly on it.
                Assert.Equal(item.IsSelect ? 20 : 0, item.place.Node.ScreenRect.Top - item.CardImage.Node.ScreenRect.Top, 0.01f);
            });
            if (sorted)
                Assert.Equal(shown.OrderBy(item => item.Card!.category), shown);
            else
                Assert.Equal(hand, shown.Select(item => item.Card));
        }
    }

    /// <summary>Within a tenth of a second, also where a row that was scrolled to its end becomes shorter.</summary>
    [Theory]
    [InlineData(true, 6)]
    [InlineData(true, 20)]
    [InlineData(false, 14)]
    public void TheHandGlidesTogetherAndTakesClicksInItsNewPlacesAtOnce(bool stacked, int held)
    {
        // The farthest a face may move within a frame, in pixels; a card that jumps to its new
        // place would exceed it.
        const float LongestStep = 50;
        UI_MainPanel.StacksHand = stacked;
        Hold([.. Enumerable.Range(0, held).Select(rank => new ShanCard(CardSuit.Heart, 1 + rank % 13))]);
        Table.CardItemParent.Above<ScrollView>()!.NormalizedPosition = Vector2.One;
        stage.Step(2);
        // The fourth card from the end goes: index 2 of 6, 16 of 20 or 10 of 14. Cards thus remain
        // on both sides of the gap.
        var gone = held - 4;
        // The items are kept as objects in a list of their own, since their indices change once
        // the card is gone.
        var items = Table.cardItems.Values.Where(item => item.cardID != gone).ToList();
        var before = items.ConvertAll(Seen);

        Me.handCards.RemoveAt(gone);
        Me.RefreshUI();
        for (var frame = 0; frame < 7; frame++)
        {
            stage.Step();
            Assert.All(items.Select(Seen).Zip(before), pair => Assert.InRange(pair.First - pair.Second, -LongestStep, LongestStep));
            before = items.ConvertAll(Seen);
            // Clicks are tried at the slots, which have moved already, while the faces are still
            // on their way.
            Assert.All([items[gone - 2], items[^1]], MeetsClicks);
        }
        Assert.All(items, IsInPlace);
    }

    [Fact]
    public void CardsThatHaveJustComeOrComeBackGlideFromNowhere()
    {
        Hold(new ShaCard(CardSuit.Spade, 7), new TaoCard(CardSuit.Heart, 3), new ShanCard(CardSuit.Heart, 2));
        // The 闪 is hidden and has to come back, while the 酒 is new. The 桃 was in sight before and
        // may still glide, so the check below skips it.
        Table.cardItems[2].Node.Active = false;
        Me.handCards.RemoveAt(0);
        Me.handCards.Add(new JiuCard(CardSuit.Spade, 3));
        Table.RefreshAll();
        stage.Step();
        Assert.All(Table.cardItems.Values.Skip(1), IsInPlace);
    }

    /// <summary>The card that would save the player may lie beyond the end of a hand that is spread out.</summary>
    [Theory]
    [InlineData("response", "闪")]
    [InlineData("playing on", "酒")]
    [InlineData("play phase", "酒")]
    [InlineData("武圣", "桃")]
    [InlineData("back from 武圣", "杀")]
    [InlineData("discard", "")]
    public void ASpreadHandScrollsToTheFirstCardThatAnswers(string moment, string expected)
    {
        UI_MainPanel.StacksHand = false;
        Battle.Become(Me, GeneralId.Tarnovel);
        Me.isAI = false;
        Turns.players[1].pack.frozen = true;
        // The 酒 is at index 8, the 桃 at 9, the 闪 at 18 and the 杀 at 19, with useless cards before
        // and between them.
        Hold([.. Useless(8), new JiuCard(CardSuit.Spade, 3), new TaoCard(CardSuit.Heart, 3), .. Useless(8), new ShanCard(CardSuit.Spade, 2), new ShaCard(CardSuit.Spade, 7)]);
        var scroll = Table.CardItemParent.Above<ScrollView>()!;
        // Both moments with 武圣 in their name fall to the last arm and ask for a 杀. "play phase"
        // has no coroutine and is begun by a call below.
        IEnumerator? question = moment switch
        {
            "response" => Table.WaitForCardResponse(Me, [CardType.Shan], _ => { }),
            "discard" => Table.WaitForDiscardSelection(Me, 2, 15),
            "playing on" => Table.WaitForSingleCardPlay(Me, "", _ => { }),
            "play phase" => null,
            _ => Table.WaitForHandCardSelection(Me, null, "", true, _ => { }, CardType.Sha),
        };
        // Without this, a 酒 that was in sight from the start would pass for one that was scrolled
        // to.
        Assert.False(Shows("酒"));

        if (question is null)
            Table.BeginPlayPhase();
        else
            Table.Run(question);
        stage.Step(3);
        if (moment.EndsWith("武圣"))
        {
            // Back to the start, so that what is in sight afterwards is owed to the click on the
            // skill.
            scroll.NormalizedPosition = default;
            stage.Click("武圣").Step();
        }
        if (moment.StartsWith("back"))
        {
            scroll.NormalizedPosition = default;
            stage.Click("取消").Step();
        }

        // A discard has no card that answers, so the row must not have moved.
        Assert.True(expected == "" ? scroll.NormalizedPosition.X == 0 : Shows(expected));

        // Whoever looks elsewhere is let.
        scroll.NormalizedPosition = default;
        // The question is still open, but a refresh must not pull the row back to the answer.
        Me.RefreshUI();
        stage.Step(3);
        Assert.Equal(0, scroll.NormalizedPosition.X);

        static IEnumerable<Card> Useless(int count) => Enumerable.Repeat(0, count).Select(_ => new WuXieCard(CardSuit.Spade, 11));

        // The card must lie in the view with its whole width. Of several cards with the same name,
        // the first item found is taken.
        static bool Shows(string card)
        {
            var place = Table.cardItems.Values.First(item => item.Card!.DisplayName == card).Node.ScreenRect;
            var view = Table.CardItemParent.Parent!.ScreenRect;
            return view.Left <= place.Left && place.Right <= view.Right;
        }
    }

    [Theory]
    [InlineData("sorted")]
    [InlineData("spread")]
    public void TheCardThatAnswersStaysInSightWhenTheHandIs(string change)
    {
        // Begins stacked for "spread", so that spreading is a real change, and spread out for
        // "sorted".
        UI_MainPanel.StacksHand = change == "spread";
        Hold([.. Enumerable.Range(1, 13).Select(rank => new ShanCard(CardSuit.Heart, rank)), new WuXieCard(CardSuit.Spade, 11)]);
        Table.Run(Table.WaitForCardResponse(Me, [CardType.WuXieKeJi], _ => { }));
        stage.Step(3);
        if (change == "sorted")
            stage.Click("整理");
        else
            UI_MainPanel.StacksHand = false;
        stage.Step(3);
        // Looks for what a pointer would meet at the card, which fails if it lies outside the view
        // or under something else. Index 13 is its place in the hand and outlasts the sorting.
        Assert.True(stage.Reach(Table.cardItems[13].Node)?.IsBelow(Table.cardItems[13].Node));
    }

    [Fact]
    public void ACardBeyondTheEndOfTheHandSetsOutAtItsEdge()
    {
        UI_MainPanel.StacksHand = false;
        Hold([.. Enumerable.Range(1, 13).Select(rank => new ShanCard(CardSuit.Heart, rank))]);
        // The last of thirteen cards, which in a hand spread out lies beyond the right end of the
        // view.
        Table.Run(Table.AnimateDiscardedCard(Me.handCards[12], Me, 12));
        var flying = stage.Step().Find("Discarded_闪").ScreenRect;
        Assert.InRange(flying.MidX, 0, Table.CardItemParent.Parent!.ScreenRect.Right);
    }

    public override void Dispose()
    {
        // Takes back the stored choice of stacking, so that it does not reach the next test.
        Preferences.Delete("HandCardsStacked");
        base.Dispose();
    }

    /// <summary>
    /// Where the face is drawn, which differs from the slot while the card glides.
    /// </summary>
    private static float Seen(UI_CardItem item) => item.CardImage.Node.ScreenRect.Left;

    private static void IsInPlace(UI_CardItem item) => Assert.Equal(item.place.Node.ScreenRect.Left, Seen(item), 0.01f);

    /// <summary>
    /// Aims five pixels inside the left edge of the slot, as a neighbour on the right may cover the
    /// rest of a stacked card.
    /// </summary>
    private static void MeetsClicks(UI_CardItem item)
    {
        var place = item.place.Node.ScreenRect;
        Pointer.Move(place.Left + 5, place.MidY);
        Assert.True(Pointer.Over!.IsBelow(item.Node));
    }

    /// <summary>
    /// Holds the button for four frames, so the card has time to react under the pointer before the
    /// release.
    /// </summary>
    private void Click()
    {
        Pointer.Down();
        stage.Step(4);
        Pointer.Up();
        stage.Step(2);
    }

    /// <summary>
    /// Replaces the hand instead of adding to it, then waits until the items exist and stand in
    /// their places.
    /// </summary>
    private void Hold(params Card[] cards)
    {
        Me.handCards.Clear();
        Me.handCards.AddRange(cards);
        Me.RefreshUI();
        stage.Step(2);
    }

    /// <summary>
    /// Has a valid type, suit and rank, so it can be dealt like others and fails when something
    /// draws its name.
    /// </summary>
    private sealed class NamelessCard() : Card(CardType.Shan, CardSuit.Heart, 2, CardCategory.Basic)
    {
        public override string DisplayName => throw new InvalidOperationException("This card has no name.");
    }
}
