namespace Pelwick.Gameplay;

// What must hold between two phases and two turns. A fault shows here long before it shows on the screen.
public partial class TurnManager
{
    private static int checks;

    private Card[] deck = [];

    private void NoteDeck(CardManager piles) => deck = [.. piles.drawPile];

    /// <summary>Nothing is left open, and every card of the deck lies in exactly one place. What an error has left on its way is
    /// discarded.</summary>
    private void CheckTable()
    {
        if (!isGameRunning || CardManager.Instance is not { } piles)
            return;
        List<Card> astray = [.. piles.processingArea];
        if (astray.Count > 0)
            Complain("cards are left in the processing area");
        if (aiPlayDecisionDepth > 0 || aiPlayResolutionDepth > 0 || extraPlayDepth > 0)
            Complain("a play phase is left open");
        if (deathPipelineDepth > 0)
            Complain("the settlement of a death is left open");
        if (ResponsePauseTracker.IsWaitingForOtherThan(null))
            Complain("a question is left open");

        checks++;
        foreach (var place in PlacesOnTheTable())
        {
            foreach (var card in place)
            {
                if (card.LastCheck == checks)
                    Complain($"{card.DisplayName} ({card.InstanceId}) lies in two places");
                card.LastCheck = checks;
            }
        }
        foreach (var card in deck)
        {
            if (card.LastCheck == checks)
                continue;
            Complain($"{card.DisplayName} ({card.InstanceId}) is lost");
            astray.Add(card);
        }
        // What the player has begun runs beside the turns, and its cards may still be in flight.
        if (ActionsUnderWay > 0)
            return;
        foreach (var card in astray)
        {
            piles.RemoveFromProcessing(card);
            if (!Player.HasMovedOn(card))
                piles.Discard(card);
        }
    }

    /// <summary>While a seat draws or discards, no other has a play phase.</summary>
    private void CheckNobodyPlays()
    {
        if (IsPlayPhaseActive || extraPlayDepth > 0)
            Complain($"{PlayPhasePlayer?.playerName} plays outside the play phase");
    }

    private void Complain(string what) => Log.Error($"In the turn of {CurrentPlayer?.playerName}: {what}.");

    /// <summary>Every pile, every hand and whatever else lies in front of a seat.</summary>
    internal List<List<Card>> PlacesOnTheTable()
    {
        var places = new List<List<Card>>();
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
        return places;
    }
}
