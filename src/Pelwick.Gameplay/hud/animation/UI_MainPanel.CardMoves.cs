namespace Pelwick.Gameplay;

// From where to where a card flies when it changes hands. The battle has moved the card already, or does so afterwards.
public partial class UI_MainPanel
{
    private const float RevealHold = 1.05f;

    /// <summary>Shows a draw beside whatever happens next.</summary>
    public virtual void PlayDrawAnimation(Player? receiver, List<Card>? cards)
    {
        // The list is copied because the flight reads it only once it runs, while the caller goes
        // on at once and may change its own.
        if (IsRunning && receiver.Exists() && cards is { Count: > 0 })
            Run(AnimateDrawCardsRoutine(receiver, [.. cards]));
    }

    /// <param name="revealOverride">Without it only the local seat sees what it draws.</param>
    public virtual IEnumerator AnimateDrawCardsRoutine(Player? receiver, List<Card> cards, bool? revealOverride = null)
        => AnimateGainedCardsFrom(receiver, cards, revealOverride ?? IsLocal(receiver), drawPileSource);

    public virtual IEnumerator AnimateGainedCard(Card? card, Player? receiver, bool reveal)
        => AnimateGainedCardFrom(card, receiver, reveal, PlayedCardPlace);

    public virtual IEnumerator AnimateTransferredCard(Card? card, Player? sourceOwner, Player? receiver, bool reveal)
        => AnimateGainedCardFrom(card, receiver, reveal, BattleVfxController.FindPanel(sourceOwner)?.Node ?? PlayedCardPlace);

    /// <summary>
    /// A giver without a panel is placed by SeatOf, at the enemy card source if there is one; the
    /// single-card form above falls back to the middle of the table instead.
    /// </summary>
    public virtual IEnumerator AnimateTransferredCards(List<Card> cards, Player? sourceOwner, Player? receiver, bool reveal)
        => AnimateGainedCardsFrom(receiver, cards, reveal, SeatOf(sourceOwner));

    /// <param name="sourceIndex">Where the card lay in the hand, which it has left.</param>
    public virtual IEnumerator AnimateDiscardedCard(Card? card, Player? owner, int sourceIndex)
    {
        if (card is null || !owner.Exists())
            yield break;
        GameAudioManager.Instance?.PlayCardDiscard(owner);
        // The picture showing this very card comes first. Failing that, sourceIndex counts only if
        // the card now shown there is no longer held: with 2, a picture whose card is still in the
        // hand is refused, and the flight starts at the seat.
        var item = FindHandItem(owner, card, sourceIndex);
        // Hidden so that the card is not seen twice. It is not shown again here, unlike after a
        // reveal, because the card has left the hand.
        Hide(item);
        yield return AnimateVisibleCardBetween(card, item?.Node ?? SeatOf(owner), PlayedCardPlace, "Discarded_" + card.DisplayName, true);
    }

    public virtual IEnumerator AnimateEquippedCard(Card? card, Player? owner)
    {
        // For an owner without a panel both ends are the middle: the card only rises and sinks
        // there, and the caller still waits the full flight.
        if (card is not null && owner.Exists())
            yield return AnimateVisibleCardBetween(card, PlayedCardPlace, BattleVfxController.FindPanel(owner)?.Node ?? PlayedCardPlace, "Equipped_" + card.DisplayName, true);
    }

    /// <param name="from">Before whom the trick has lain; one that has just been used comes from the middle of the table.</param>
    public virtual IEnumerator AnimateDelayedTrick(Card card, Player? from, Player target)
        => AnimateVisibleCardBetween(card, from is null ? PlayedCardPlace : SeatOf(from), SeatOf(target), "Delayed_" + card.DisplayName, true);

    public virtual IEnumerator AnimateCardToDeck(Card? card, Player? owner, bool bottom)
    {
        // Only the local seat sees the face of its own card; for others a card back flies.
        if (card is not null && owner.Exists())
            yield return AnimateVisibleCardBetween(
                card, FindHandItem(owner, card)?.Node ?? SeatOf(owner), drawPileSource ?? Node, bottom ? "ToDeckBottom" : "ToDeckTop", IsLocal(owner));
    }

    public virtual IEnumerator AnimateCardIntoSwallowedArea(Card? card, Player? sourceOwner, Player? fish)
    {
        if (card is not null && fish.Exists())
            yield return AnimateCardsIntoPile([card], sourceOwner, SeatOf(sourceOwner), BattleVfxController.FindPanel(fish)?.SwallowedAreaAnchor ?? Node, "Swallowed_", true);
    }

    /// <summary>
    /// Without an anchor for the new owner there is no flight at all, since
    /// AnimateVisibleCardBetween ends at once when either place is null.
    /// </summary>
    public virtual IEnumerator AnimateMelonIntoPile(Card card, Player? from, Player? owner)
        => AnimateVisibleCardBetween(
            card,
            BattleVfxController.FindPanel(from)?.authoredMarks.MelonAnchor ?? drawPileSource,
            BattleVfxController.FindPanel(owner)?.authoredMarks.MelonAnchor,
            "MelonTransfer",
            true);

    /// <summary>
    /// No giver is passed, so no hand is searched and the cards set out from the draw pile.
    /// </summary>
    public virtual IEnumerator AnimateCardsIntoPersonalPile(List<Card>? cards, Player? owner)
        => AnimateCardsIntoPile(cards, null, drawPileSource, BattleVfxController.FindPanel(owner)?.PersonalPileAnchor, "XiaoYao_", true);

    public virtual IEnumerator AnimateCardsIntoGeneralPile(List<Card>? cards, Player? owner, bool concealed)
    {
        // A concealed card flies face up only for its local owner; other seats' concealed cards
        // show their backs.
        if (BattleVfxController.FindPanel(owner) is { } seat)
            yield return AnimateCardsIntoPile(
                cards, owner, seat.Node, seat.GeneralPileAnchor(concealed), concealed ? "ConcealedCard_" : "Ingredient_", !concealed || IsLocal(owner));
    }

    public virtual IEnumerator AnimateCardIntoGeneralPile(Card card, Player? owner, bool concealed)
        => AnimateCardsIntoGeneralPile([card], owner, concealed);

    public virtual IEnumerator AnimateCardsIntoDuzuPile(List<Card>? cards, Player? from, Player? owner)
        => AnimateCardsIntoPile(
            cards, from, BattleVfxController.FindPanel(from)?.Node, BattleVfxController.FindPanel(owner)?.authoredMarks.DuzuAnchor, "DuzuPile_", true);

    public virtual IEnumerator AnimateCardIntoDuzuPile(Card card, Player? from, Player? owner)
        => AnimateCardsIntoDuzuPile([card], from, owner);

    /// <summary>The owner shows the card to the table and takes it back.</summary>
    public virtual IEnumerator AnimateRevealedHandCard(Card? card, Player? owner)
    {
        if (card is null || !owner.Exists() || CardPrefab is null)
            yield break;
        var item = FindHandItem(owner, card);
        // Measured once, before the picture is hidden: the card returns to this spot even if the
        // hand shifts during the 0.36 + 1.05 + 0.3 = 1.71 seconds.
        var hand = OnFlightLayer(item?.Node ?? SeatOf(owner));
        var middle = OnFlightLayer(PlayedCardPlace);
        var picture = CreateFlyingCard(card, true, "Revealed_" + card.DisplayName, RevealWidth);
        Hide(item);
        try
        {
            yield return Fly(picture, hand, middle, 0.36f, 42);
            yield return Wait.Seconds(RevealHold);
            yield return Fly(picture, middle, hand, 0.3f, 30);
        }
        finally
        {
            picture.Destroy();
            Show(item);
        }
    }

    /// <param name="opponent">Shows the second card, where two seats compare theirs.</param>
    public virtual IEnumerator AnimateRevealedHandCards(List<Card>? cards, Player? owner, Player? opponent = null)
        => AnimateMultipleCards(cards, owner, opponent ?? owner, "Revealed_", RevealHold);

    /// <summary>
    /// The Exists check keeps a missing seat from counting as local while currentPlayer is null
    /// too.
    /// </summary>
    private bool IsLocal(Player? seat) => seat.Exists() && seat == currentPlayer;

    // Nothing here calls what follows.
    public IEnumerator AnimateCardIntoPersonalPile(Card card, Player? owner) => AnimateCardsIntoPersonalPile([card], owner);
}
