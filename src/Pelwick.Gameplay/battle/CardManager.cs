namespace Pelwick.Gameplay;

/// <summary>
/// The cards that belong to no seat: the draw pile, the discard pile, those in resolution or on show, and those out of
/// the game. A card lies in at most one of the four.
/// </summary>
public sealed class CardManager : Singleton<CardManager>
{
    /// <summary>The first card is the top.</summary>
    public readonly List<Card> drawPile = [];

    public readonly List<Card> discardPile = [];

    public readonly List<Card> processingArea = [];

    /// <summary>Nothing comes back from here.</summary>
    public readonly List<Card> exiledPile = [];

    public int DrawPileCount => drawPile.Count;

    public void InitializeDeck()
    {
        discardPile.Clear();
        processingArea.Clear();
        exiledPile.Clear();
        drawPile.Clear();
        drawPile.AddRange(CardCatalog.CreateStandardDuelDeck());
        Chance.Shuffle(drawPile);
        RefreshHud();
    }

    public Card? DrawCard()
    {
        var card = TakeEnd(bottom: false);
        RefreshHud();
        return card;
    }

    public List<Card> TakeTopCards(int count)
    {
        var taken = new List<Card>();
        while (taken.Count < count && DrawCard() is { } card)
            taken.Add(card);
        return taken;
    }

    public List<Card> RevealCards(int count)
    {
        var revealed = TakeTopCards(count);
        processingArea.AddRange(revealed);
        RefreshHud();
        return revealed;
    }

    public Card? DrawJudgeCard(Player actor)
    {
        if (DrawCard() is not { } card)
            return null;
        processingArea.Add(card);
        ZodazevController.OnJudgment(actor, card);
        RefreshHud();
        return card;
    }

    public Card? DrawCardOfSuit(CardSuit suit) => DrawFirstMatching(card => card.suit == suit);

    public Card? DrawShaCard() => DrawFirstMatching(card => Card.IsSha(card.type));

    /// <summary>The topmost match. The discard pile is shuffled in only when it can help.</summary>
    private Card? DrawFirstMatching(Predicate<Card> match)
    {
        var index = drawPile.FindIndex(match);
        if (index < 0 && discardPile.Exists(match))
        {
            RebuildDrawPileFromDiscard();
            index = drawPile.FindIndex(match);
        }
        return index < 0 ? null : TakeAt(drawPile, index);
    }

    public Card? DrawRandomMatching(Func<Card, bool> match)
    {
        RebuildWhenEmpty();
        return TakeRandom(drawPile, match);
    }

    public Card? TakeRandomDiscardMatching(Func<Card, bool> match) => TakeRandom(discardPile, match);

    public Card? TakeRandomFromDeckOrDiscard(Func<Card, bool> match)
    {
        var matching = drawPile.Concat(discardPile).Where(match).ToList();
        if (matching.Count == 0)
            return null;
        var card = Chance.Pick(matching);
        if (!drawPile.Remove(card))
            discardPile.Remove(card);
        return card;
    }

    /// <summary>Takes the top card, or the bottom one, and may put it on show at once.</summary>
    public Card? TakeEndCard(bool bottom, bool processing)
    {
        var card = TakeEnd(bottom);
        if (processing)
            MoveToProcessing(card);
        return card;
    }

    /// <summary>Lays a card on the draw pile, or under it.</summary>
    public void PutAtEnd(Card? card, bool bottom)
    {
        if (card is null || exiledPile.Contains(card))
            return;
        RemoveFromPiles(card);
        drawPile.Insert(bottom ? drawPile.Count : 0, card);
        RefreshHud();
    }

    public void MoveToProcessing(Card? card)
    {
        if (card is null || processingArea.Contains(card))
            return;
        processingArea.Add(card);
        RefreshHud();
    }

    public void RemoveFromProcessing(Card? card)
    {
        if (card is null)
            return;
        processingArea.Remove(card);
        RefreshHud();
    }

    public void GiveProcessingCard(Player? player, Card? card)
    {
        if (card is null || !player.Exists() || !processingArea.Remove(card))
            return;
        player.GainCard(card);
        RefreshHud();
    }

    public void Discard(Card? card)
    {
        if (card is null)
            return;
        if (card.DestroyOnDiscard)
        {
            Destroy(card);
            return;
        }
        if (exiledPile.Contains(card) || discardPile.Contains(card))
            return;
        processingArea.Remove(card);
        discardPile.Add(card);
        NewFiveController.NoteDiscard(card);
        RefreshHud();
    }

    /// <summary>Takes a card out of the game.</summary>
    public bool Destroy(Card? card)
    {
        if (card is null || exiledPile.Contains(card))
            return false;
        RemoveFromPiles(card);
        exiledPile.Add(card);
        RefreshHud();
        return true;
    }

    /// <summary>Lets a skill take a card away from its own resolution, even after that has discarded it.</summary>
    public bool TryClaimResolutionCard(Card? card)
    {
        if (card is null || exiledPile.Contains(card))
            return false;
        if (!(processingArea.Remove(card) | discardPile.Remove(card)))
            return false;
        card.ClaimVersion++;
        // What freed the attack from the limit was the use that it is taken from.
        if (card is ShaCard attack)
            attack.IgnoreUsageLimit = false;
        return true;
    }

    /// <summary>Changes a whole opening hand; the old cards are shuffled into the deck.</summary>
    public bool ReplaceOpeningHand(Player? player)
    {
        if (!player.Exists() || player.handCards.Count == 0 || drawPile.Count < player.handCards.Count)
            return false;

        var old = player.handCards.ToList();
        var fresh = TakeTopCards(old.Count);
        player.handCards.Clear();
        player.handCards.AddRange(fresh);
        drawPile.AddRange(old);
        Chance.Shuffle(drawPile);
        player.RefreshUI();
        RefreshHud();
        return true;
    }

    /// <summary>Shuffles all discarded cards into any pile.</summary>
    public void RefillPile(List<Card>? targetPile)
    {
        if (targetPile is null || discardPile.Count == 0)
            return;
        targetPile.AddRange(discardPile);
        discardPile.Clear();
        Chance.Shuffle(targetPile);
        RefreshHud();
    }

    private void RebuildWhenEmpty()
    {
        if (drawPile.Count == 0)
            RebuildDrawPileFromDiscard();
    }

    private void RebuildDrawPileFromDiscard() => RefillPile(drawPile);

    private Card? TakeEnd(bool bottom)
    {
        RebuildWhenEmpty();
        if (drawPile.Count == 0)
            return null;
        var index = bottom ? drawPile.Count - 1 : 0;
        var card = drawPile[index];
        drawPile.RemoveAt(index);
        return card;
    }

    private Card? TakeRandom(List<Card> pile, Func<Card, bool> match)
    {
        var matching = pile.Where(match).ToList();
        return matching.Count == 0 ? null : TakeAt(pile, pile.IndexOf(Chance.Pick(matching)));
    }

    private Card TakeAt(List<Card> pile, int index)
    {
        var card = pile[index];
        pile.RemoveAt(index);
        RefreshHud();
        return card;
    }

    private void RemoveFromPiles(Card card)
    {
        processingArea.Remove(card);
        discardPile.Remove(card);
        drawPile.Remove(card);
    }

    private static void RefreshHud() => UI_MainPanel.Instance?.RefreshAll();

    // Nothing here calls what follows.
    public int DiscardPileCount => discardPile.Count;

    public int ProcessingCount => processingArea.Count;

    public int ExiledPileCount => exiledPile.Count;

    public Card? PeekTopCard()
    {
        RebuildWhenEmpty();
        return drawPile.Count > 0 ? drawPile[0] : null;
    }
}
