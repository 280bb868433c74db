namespace Pelwick.Gameplay;

/// <summary>The watch over every hand, whoever sits at the table, and the skills of Pardoven that live on it.</summary>
public static partial class PardovenController
{
    /// <summary>After every change of a hand; many cards at once count as one change.</summary>
    public static void ObserveHand(Player p)
    {
        if (p.IsChangingCardBatch)
            return;
        try
        {
            NewFiveController.Observe(p);
            NewGeneralsController.OnHandChanged(p, p.observedHandCount);
            NoteEmptyHand(p);
        }
        catch (Exception error)
        {
            // The same change seen again would bring the same error, at every look.
            Platform.Log.Exception(error);
        }
        p.observedHandCount = p.handCards.Count;
    }

    /// <summary>Gives the skills that wait for a hand their turn. Nested calls leave it to the one that runs.</summary>
    public static IEnumerator ResolvePending()
    {
        if (TurnManager.Instance is not { resolvingEmptyHandRequests: false } turns)
            return Routine.Guarded(null);
        return NextReceiver(turns) is null ? Routine.Guarded(NewFiveController.ResolvePending()) : FillEmptyHands(turns);
    }

    private static Player? NextReceiver(TurnManager turns) => turns.players.Find(seat => !seat.IsDead && seat.pendingEmptyHandRequests > 0);

    private static IEnumerator FillEmptyHands(TurnManager turns)
    {
        turns.resolvingEmptyHandRequests = true;
        try
        {
            while (NextReceiver(turns) is { } receiver)
            {
                receiver.pendingEmptyHandRequests--;
                yield return Routine.Guarded(AskForGifts(turns, receiver));
            }
        }
        finally
        {
            turns.resolvingEmptyHandRequests = false;
        }
        yield return Routine.Guarded(NewFiveController.ResolvePending());
    }
}
