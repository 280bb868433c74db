/*
 * Drives the pile windows of Expansion16UI through the scene tree, using a simulated pointer or
 * button clicks, and checks what is shown and what the callbacks receive. The test class builds a
 * battle of four seats and a panel for seat 1, whose player is set to be human. A window is opened
 * by a coroutine run on the panel or by a direct Inspect call, and Loop.Tick advances the frames
 * between input and assertion. Two helpers turn a short text into a place on the board and a pair
 * of places into a drag.
 */
namespace Pelwick.Tests;

/// <summary>The windows for the cards of the draw pile and for those that lie on a general, by mouse.</summary>
public sealed class PileTests : IDisposable
{
    private readonly Battle battle = Battle.With(seats: 4);
    private readonly Player me;
    private readonly List<Card> cards;
    private readonly UI_MainPanel hud;

    public PileTests()
    {
        me = battle[1].Player;
        me.isAI = false;
        // The digits in the test data are positions in this list, so "0" means the first card that
        // the draw pile yields.
        cards = [.. battle.Piles.drawPile.Take(5)];
        hud = new Node("Hud").Add<TablePanel>();
        hud.SetCurrentPlayer(me);
    }

    public void Dispose() => battle.Dispose();

    /// <summary>Each drag is: which card, into which zone, at which place of it.</summary>
    [Theory]
    [InlineData(2, "", "01234|||", "")]
    [InlineData(2, "0→1.0 3→1.0 4→2.4 1→3.0", "2|30|4|1", "")]
    [InlineData(2, "0→1.0 1→1.1 2→1.0", "234|01||", "获得区最多放 2 张牌")]
    [InlineData(2, "0→1.0 1→1.1 0→1.4", "234|10||", "")]
    [InlineData(0, "0→1.0", "01234|||", "此次观星不能获得牌")]
    [InlineData(0, "0→0.4 3→0.0", "31240|||", "")]
    [InlineData(0, "0→away", "01234|||", "")]
    public void CardsGoWhereTheyAreDropped(int gainLimit, string drags, string expected, string refusal)
    {
        // Stays null until the arranging coroutine reports back, so the result! below also fails
        // the test when Confirm brings no answer.
        Expansion16UI.DeckResult? result = null;
        hud.Run(Expansion16UI.ArrangeDeck(me, cards, gainLimit, arranged => result = arranged));
        Loop.Tick(0.02);
        var board = Scenes.All<ExpansionDeckBoard>().Single();
        foreach (var drag in drags.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // A drag such as "3→1.0" is read by position: character 0 is the card, character 1 the
            // arrow, and the rest names zone 1, place 0. "away" drops the card near a corner of
            // the screen instead.
            var face = Scenes.All<ExpansionDeckDragCard>().Single(face => face.Card == cards[drag[0] - '0']).Node;
            Drag(face.WorldRect.Center, drag.EndsWith("away") ? new(5, 5) : PlaceOf(board, drag[2..]));
            // Wherever the card was let go, even outside the board, it has to end up in one of the
            // zones.
            Assert.Contains(face.Parent, board.authoredZones);
        }

        Assert.Equal(refusal, board.authoredStatus.Content);
        Scenes.All<AuthoredDeckArrangeView>().Single().Confirm.Click();
        Loop.Tick(0.02);

        // Empty zones at the end are trimmed on both sides, so the rows need not match the number
        // of zones. In "2|30|4|1" card 3 stands before card 0 because it was dropped later at
        // place 0 of the same zone.
        Assert.Equal(expected.TrimEnd('|'), string.Join('|', result!.Zones.Select(zone => string.Concat(zone.Select(card => cards.IndexOf(card))))).TrimEnd('|'));
        Assert.False(Expansion16UI.IsOpen);
    }

    [Theory]
    [InlineData("0 0 0 2", "2:0 3:2")]
    [InlineData("1 0 1 2", "2:2 3:0")]
    [InlineData("0", null)]
    [InlineData("0 1 gone", null)]
    [InlineData("0 1 cancel", null)]
    public void EveryBuyerGetsAMelonOfItsOwn(string clicks, string? expected)
    {
        // Seat 2 is listed twice and the owner once, yet the prompt below counts to two: B and C
        // are the buyers, and A gives nothing to himself.
        me.pack.melons.AddRange(cards.Take(3));
        Dictionary<Player, Card>? given = null;
        hud.Run(Expansion16UI.AssignMelons(me, [battle[2].Player, me, battle[3].Player, battle[2].Player], result => given = result));
        var view = Scenes.All<AuthoredPileInspectorView>().Single();
        Loop.Tick(0.02);
        Point(view.Cards.Children[0].WorldRect.Center);
        Assert.Contains(cards[0].Explanation, view.Help.Content);
        Point(default);
        Assert.Equal("给B选择一张瓜 · 1/2", view.Help.Content);
        var first = view.Cards.Children[0].Get<Button>()!;
        first.Click();
        Point(first.Node.WorldRect.Center);
        Assert.StartsWith("给B：", view.Help.Content);
        // The second click takes the melon back, so the clicks of each row start with nothing
        // assigned. In "1 0 1 2" B gives melon 1 back while C keeps 0, and the 2 then goes to B:
        // "2:2 3:0".
        first.Click();

        foreach (var click in clicks.Split(' '))
        {
            if (click == "gone")
                me.pack.melons.RemoveAt(1);
            else if (click == "cancel")
                view.Close.Click();
            else
                view.Cards.Children[click[0] - '0'].Get<Button>()!.Click();
        }
        view.Confirm.Click();
        battle.RunUntil(() => !Expansion16UI.IsOpen);

        // Sorted, because a dictionary promises no order. It stays null when a buyer is left
        // without a melon, when a melon vanishes from the pile, or on cancel.
        Assert.Equal(expected, given is null ? null : string.Join(' ', given.Select(pair => $"{pair.Key.seatIndex}:{cards.IndexOf(pair.Value)}").Order()));
    }

    [Fact]
    public void OnlyTheirOwnerSeesConcealedCards()
    {
        battle.Turns.LocalPlayer = me;
        foreach (var owner in new[] { me, battle[2].Player })
        {
            owner.pack.concealed.Add(cards[0]);
            Expansion16UI.InspectPile(owner, concealed: true);
            // The second request comes while the first window is open and does not replace it: the
            // single view found below still shows the concealed pile.
            Expansion16UI.InspectMelons(owner);

            var view = Scenes.All<AuthoredPileInspectorView>().Single();
            var isMine = owner == me;
            Assert.Equal(isMine ? "武将牌上的牌，共 1 张" : "暗置牌仅持有者可见，共 1 张", view.Help.Content);
            Assert.Equal(isMine, view.Row.Children[0].Get<AuthoredCardFaceView>()!.Caption!.Content.Contains(cards[0].DisplayName));
            Loop.Tick(0.02);
            Point(view.Row.Children[0].WorldRect.Center);
            Assert.Equal(isMine, view.Help.Content.Contains(cards[0].Explanation));
            view.Close.Click();
        }
        Assert.False(Expansion16UI.IsOpen);
    }

    [Fact]
    public void AnOpenPileFollowsItsCardsAndStaysWhereItWasScrolledTo()
    {
        var melons = battle[2].Player.pack.melons;
        melons.AddRange(battle.Piles.drawPile.Take(40));
        Expansion16UI.InspectMelons(battle[2].Player);
        var view = Scenes.All<AuthoredPileInspectorView>().Single();
        Loop.Tick(0.02);
        var scroll = view.Node.Find<ScrollView>()!;
        scroll.NormalizedPosition = new(0, 0.5f);
        var (place, faces) = (view.Cards.Position, view.Cards.Children.ToArray());
        Loop.Tick(0.02);
        // With the pile unchanged, another frame leaves the same faces in place and does not
        // rebuild them.
        Assert.Equal(faces, view.Cards.Children);

        melons.RemoveAt(0);
        Loop.Tick(0.02);
        // The place was noted before the removal, so the list has to keep its scroll position when
        // it shrinks from 40 cards to 39.
        Assert.Equal(("武将牌上的瓜 · 39", place), (view.Help.Content, view.Cards.Position));
        Assert.Equal(melons, view.Cards.All<AuthoredCardFaceView>().Select(face => face.Card));

        battle[2].Suffers(9);
        Loop.Tick(0.02);
        Assert.Equal(("武将牌上的瓜 · 0", 0, true), (view.Help.Content, view.Cards.Children.Count, view.Empty.Active));
    }

    [Fact]
    public void AnOpenPileGivesWayToAQuestion()
    {
        Expansion16UI.InspectDuzuPile(me);
        Assert.True(Expansion16UI.IsOpen);
        hud.Run(hud.WaitForOptionalAction("", _ => { }));
        Assert.False(Expansion16UI.IsOpen);
        // The question is still waiting, so a pile cannot be opened over it either.
        Expansion16UI.InspectDuzuPile(me);
        Assert.False(Expansion16UI.IsOpen);
    }

    /// <summary>A question that has opened meanwhile keeps its line.</summary>
    [Theory]
    [InlineData(false, "")]
    [InlineData(true, "发动？")]
    public void ANoticeEndsInTimeWhateverThePlayerLooksAt(bool isAsked, string expected)
    {
        hud.Run(hud.ShowEffectPrompt("【白银狮子】发动：此次伤害最多为1点", 0.7f));
        if (isAsked)
            hud.Run(hud.WaitForOptionalAction("发动？", _ => { }));
        else
            Expansion16UI.InspectDuzuPile(me);
        Loop.Tick(0.02);
        // Together with the frame before, 0.72 seconds have passed, just over the 0.7 that the
        // notice lasts.
        Loop.Tick(0.7);
        Assert.Equal(expected, hud.localResponsePrompt);
    }

    /// <summary>
    /// Turns "zone.place" into world coordinates. Places lie 132 apart, the first one 76 from the
    /// left edge, so "1.2" is 76 + 264 = 340 into zone 1, at half its height.
    /// </summary>
    private static Vector2 PlaceOf(ExpansionDeckBoard board, string place)
    {
        var zone = board.authoredZones[place[0] - '0'];
        return zone.ToWorld(new(zone.Rect.X + 76 + 132 * (place[2] - '0'), zone.Rect.Center.Y));
    }

    private static void Drag(Vector2 from, Vector2 to)
    {
        Point(from);
        Pointer.Down();
        // Passing through the midpoint gives the drag a move with the button held before it
        // reaches its goal.
        Point((from + to) / 2);
        Point(to);
        Pointer.Up();
        Loop.Tick(0.02);
    }

    private static void Point(Vector2 place)
    {
        // World places and the pointer count height from opposite edges, so y is flipped here;
        // callers pass world coordinates. The frame afterwards lets the hover or drag take effect
        // before anything is checked.
        Pointer.Move(place.X, Screen.Height - place.Y);
        Loop.Tick(0.02);
    }
}
