namespace Pelwick.Gameplay;

// What must hold between two turns. A fault shows here long before it shows on the screen.
public partial class TurnManager
{
    private Card[] deck = [];

    private void NoteDeck(CardManager piles) => deck = [.. piles.drawPile];

    /// <summary>Nothing is left open, and every card of the deck lies in exactly one place.</summary>
    private void CheckTable()
    {
        if (!isGameRunning)
            return;
        Expect(CardManager.Instance is not { ProcessingCount: > 0 }, "cards are left in the processing area");
        Expect(aiPlayDecisionDepth == 0 && aiPlayResolutionDepth == 0 && extraPlayDepth == 0, "a play phase is left open");
        Expect(deathPipelineDepth == 0, "the settlement of a death is left open");
        Expect(!ResponsePauseTracker.IsWaitingForOtherThan(null), "a question is left open");

        var seen = new HashSet<Card>(deck.Length);
        foreach (var card in CardsOnTheTable())
            Expect(seen.Add(card), $"{card.DisplayName} ({card.InstanceId}) lies in two places");
        foreach (var card in deck)
            Expect(seen.Contains(card), $"{card.DisplayName} ({card.InstanceId}) is lost");
    }

    private void Expect(bool holds, string complaint)
    {
        if (!holds)
            Log.Error($"After the turn of {CurrentPlayer?.playerName}: {complaint}.");
    }

    /// <summary>Every card in a pile, in a hand or in front of a seat, once for each place.</summary>
    internal IEnumerable<Card> CardsOnTheTable()
    {
        var places = new List<IEnumerable<Card>>();
        if (CardManager.Instance is { } piles)
            places.AddRange([piles.drawPile, piles.discardPile, piles.processingArea, piles.exiledPile]);
        foreach (var seat in players)
        {
            places.AddRange(
            [
                seat.handCards, seat.GetEquipmentCards(), seat.judgeCards, seat.swallowedCards, seat.personalDrawPile,
                seat.personalDiscardPile, .. seat.PilesOnGeneral,
            ]);
        }
        return places.SelectMany(place => place);
    }
}
