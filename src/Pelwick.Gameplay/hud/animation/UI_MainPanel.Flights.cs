namespace Pelwick.Gameplay;

// How cards fly: one or several side by side, face up or down. The battle waits for them, so their lengths set its pace.
// Places are counted in the units of the layer over which the cards fly.
public partial class UI_MainPanel
{
    // Cards that a seat gains.
    private const float GainSeconds = 0.48f;
    private const float GainArc = 55;
    private const float GainWidth = 110;

    // Cards that go from one place of the table to another.
    private const float MoveSeconds = 0.38f;
    private const float MoveArc = 36;
    private const float MoveWidth = 120;

    // Cards that are discarded together or shown to all.
    private const float DiscardSeconds = 0.44f;
    private const float DiscardHold = 0.16f;
    private const float RevealSeconds = 0.4f;
    private const float RevealArc = 42;
    private const float RevealWidth = 150;

    /// <summary>Discarded cards are on their way to the pile.</summary>
    public virtual bool IsDiscardAnimationActive => discardAnimations > 0;

    private Node FlightLayer => RuntimeBattleLayout.Active && BattleVfxController.Instance is { } effects ? effects.EffectLayer : Node;

    /// <summary>The middle of the table, where the card in use is shown.</summary>
    private Node PlayedCardPlace => UserCardEF_Image.Exists() ? UserCardEF_Image.Node : Node;

    /// <summary>In real time: a battle that has just ended stands still, and its result waits for the discarded cards.</summary>
    public virtual IEnumerator AnimateDiscardedCards(List<Card>? cards, Player? owner, List<int>? sourceIndices)
    {
        if (cards is not { Count: > 0 } || !owner.Exists() || CardPrefab is null)
            yield break;

        GameAudioManager.Instance?.PlayCardDiscard(owner);
        var seat = BattleVfxController.FindPanel(owner)?.Node ?? Node;
        var pictures = new List<Node>();
        discardAnimations++;
        try
        {
            var starts = new List<Vector2>();
            for (var i = 0; i < cards.Count; i++)
            {
                var item = FindHandItem(owner, cards[i], sourceIndices?.ElementAtOrDefault(i) ?? -1);
                starts.Add(OnFlightLayer(item?.Node ?? seat));
                Hide(item);
                pictures.Add(CreateFlyingCard(cards[i], true, "BatchDiscard_" + cards[i].InstanceId, MoveWidth));
            }
            var end = OnFlightLayer(PlayedCardPlace);
            var spacing = Math.Min(65, 680f / Math.Max(1, cards.Count - 1));
            yield return FlyTogether(pictures.Select((picture, i) =>
                Fly(picture, starts[i], end + Aside(i, cards.Count, spacing), DiscardSeconds, MoveArc, inRealTime: true)));
            yield return Wait.RealSeconds(DiscardHold);
        }
        finally
        {
            foreach (var picture in pictures)
                picture.Destroy();
            discardAnimations--;
        }
    }

    private IEnumerator AnimateGainedCardFrom(Card? card, Player? receiver, bool reveal, Node? source, Vector2 aside = default)
    {
        if (card is null || !receiver.Exists() || CardPrefab is null)
            yield break;
        var start = OnFlightLayer(source ?? PlayedCardPlace);
        var picture = CreateFlyingCard(card, reveal, reveal ? "Gained_" + card.DisplayName : "GainedCardBack", GainWidth);
        if (receiver == currentPlayer)
        {
            yield return FlyIntoHand(picture, start, card);
            yield break;
        }
        var end = BattleVfxController.FindPanel(receiver) is { } seat ? OnFlightLayer(seat.Node) : start;
        yield return FlyAndVanish(picture, start, end + aside, GainSeconds, GainArc);
    }

    /// <summary>The card grows to its size in the hand and lands in its own place there, which moves as the hand changes.</summary>
    private IEnumerator FlyIntoHand(Node picture, Vector2 start, Card card)
    {
        // Some cards are in the hand before they are seen to arrive.
        var place = FindHandItem(currentPlayer, card) ?? MakeRoom(card, picture);
        var (end, scale) = (start, picture.Scale);
        try
        {
            for (var elapsed = 0f; elapsed < GainSeconds;)
            {
                // The hand may have been redrawn since.
                place = FindHandItem(currentPlayer, card) ?? place;
                Reveal(place, false);
                elapsed += Clock.Delta;
                var share = Ease.Share(elapsed, 0, GainSeconds);
                if (place.Exists())
                    end = OnFlightLayer(place.Node);
                picture.LocalPosition = AlongArc(start, end, share, GainArc);
                picture.Scale = Vector2.Lerp(scale, new(CardWidth / picture.Width), share);
                yield return null;
            }
        }
        finally
        {
            picture.Destroy();
            Reveal(place, true);
        }
    }

    /// <summary>The card keeps its place while nobody sees it, but takes no clicks there.</summary>
    private static void Reveal(UI_CardItem? item, bool isSeen)
    {
        if (!item.Exists())
            return;
        var group = item.Node.GetOrAdd<CanvasGroup>();
        group.Alpha = isSeen ? 1 : 0;
        group.CatchesPointer = isSeen;
    }

    private IEnumerator AnimateGainedCardsFrom(Player? receiver, List<Card> cards, bool reveal, Node? source)
    {
        var spacing = Math.Min(42, 600f / Math.Max(1, cards.Count - 1));
        yield return FlyTogether(cards.Select((card, i) => AnimateGainedCardFrom(card, receiver, reveal, source, Aside(i, cards.Count, spacing))));
    }

    private IEnumerator AnimateVisibleCardBetween(Card card, Node? source, Node? destination, string name, bool reveal, Vector2 aside = default)
    {
        if (CardPrefab is null || source is null || destination is null)
            yield break;
        var start = OnFlightLayer(source);
        var end = OnFlightLayer(destination) + aside;
        yield return FlyAndVanish(CreateFlyingCard(card, reveal, name, MoveWidth), start, end, MoveSeconds, MoveArc);
    }

    /// <param name="from">Whose hand the cards leave, if they do.</param>
    /// <param name="source">Where cards come from that are not seen in the hand.</param>
    private IEnumerator AnimateCardsIntoPile(List<Card>? cards, Player? from, Node? source, Node? destination, string prefix, bool reveal)
    {
        if (cards is null || CardPrefab is null)
            yield break;
        var items = cards.ConvertAll(card => FindHandItem(from, card));
        var spacing = Math.Min(38, 240f / Math.Max(1, cards.Count - 1));
        items.ForEach(Hide);
        try
        {
            yield return FlyTogether(cards.Select((card, i) => AnimateVisibleCardBetween(
                card, items[i]?.Node ?? source, destination, prefix + card.InstanceId, reveal, Aside(i, cards.Count, spacing))));
        }
        finally
        {
            items.ForEach(Show);
        }
    }

    /// <summary>Shows cards in the middle of the table for a while.</summary>
    private IEnumerator AnimateMultipleCards(List<Card>? cards, Player? owner, Player? ownerOfSecond, string prefix, float hold)
    {
        if (cards is not { Count: > 0 } || CardPrefab is null)
            yield break;
        var end = OnFlightLayer(PlayedCardPlace);
        var pictures = cards.ConvertAll(card => CreateFlyingCard(card, true, prefix + card.DisplayName, RevealWidth));
        try
        {
            yield return FlyTogether(pictures.Select((picture, i) =>
            {
                var start = OnFlightLayer(SeatOf(i == 1 ? ownerOfSecond : owner));
                var aside = Aside(i, pictures.Count, 65);
                return Fly(picture, start + aside, end + aside, RevealSeconds, RevealArc);
            }));
            yield return Wait.Seconds(hold);
        }
        finally
        {
            foreach (var picture in pictures)
                picture.Destroy();
        }
    }

    /// <summary>Starts all of them in this frame and ends with the last; one that fails holds up nobody.</summary>
    private IEnumerator FlyTogether(IEnumerable<IEnumerator> flights)
    {
        foreach (var flight in flights.Select(Run).ToList())
            yield return flight;
    }

    private static IEnumerator FlyAndVanish(Node picture, Vector2 start, Vector2 end, float seconds, float arc)
    {
        try
        {
            yield return Fly(picture, start, end, seconds, arc);
        }
        finally
        {
            picture.Destroy();
        }
    }

    private static IEnumerator Fly(Node picture, Vector2 start, Vector2 end, float seconds, float arc, bool inRealTime = false)
    {
        for (var elapsed = 0f; elapsed < seconds;)
        {
            elapsed += inRealTime ? Clock.RealDelta : Clock.Delta;
            var share = Ease.Share(elapsed, 0, seconds);
            picture.LocalPosition = AlongArc(start, end, share, arc);
            yield return null;
        }
    }

    private static Vector2 AlongArc(Vector2 start, Vector2 end, float share, float arc)
        => Vector2.Lerp(start, end, Ease.Smooth(share)) + new Vector2(0, MathF.Sin(MathF.PI * share) * arc);

    /// <summary>Cards that arrive together lie side by side.</summary>
    private static Vector2 Aside(int i, int count, float spacing) => new((i - (count - 1) / 2f) * spacing, 0);

    private Vector2 OnFlightLayer(Node place)
    {
        var middle = place.ToWorld(place.Rect.Center);
        // A long hand scrolls: what lies beyond its ends sets out and arrives there.
        if (place.IsBelow(CardItemParent) && CardItemParent.Parent is { } view)
            middle.X = Math.Clamp(middle.X, view.WorldRect.X, view.WorldRect.Right);
        return FlightLayer.ToLocal(middle);
    }

    /// <summary>A card in front of everything else; clicks pass through it.</summary>
    private Node CreateFlyingCard(Card card, bool faceUp, string name, float width)
    {
        var picture = faceUp ? CardPrefab.Create(FlightLayer) : authoredCardBack.Copy(FlightLayer);
        picture.Name = name;
        picture.Get<UI_CardItem>()?.Init(-1, card);
        picture.GetOrAdd<CanvasGroup>().CatchesPointer = false;
        picture.Scale = new(width / picture.Width);
        return picture;
    }

    private Node SeatOf(Player? owner) => BattleVfxController.FindPanel(owner)?.Node ?? enemyCardSource ?? Node;

    /// <summary>The card as it lies in the hand on the screen, or none. A card that others were turned into sets out from
    /// the place of the first of them.</summary>
    private UI_CardItem? FindHandItem(Player? owner, Card card, int place = -1)
    {
        if (!owner.Exists() || owner != currentPlayer)
            return null;
        foreach (var item in cardItems.Values)
        {
            if (item.Card == card)
                return item;
        }
        // The hand may have been redrawn since: then another card lies there, which is still held.
        return cardItems.TryGetValue(place, out var left) && !owner.handCards.Contains(left.Card!) ? left : null;
    }

    private static void Hide(UI_CardItem? item)
    {
        if (item.Exists())
            item.Node.Active = false;
    }

    private static void Show(UI_CardItem? item)
    {
        if (item.Exists())
            item.Node.Active = true;
    }
}
