/*
 * Answers the open question for the panel's own seat once isAI is set on it. ResolveAutoplayPrompt
 * takes the first branch whose question is active, and its helpers write a result and a finished
 * flag into the fields of that question. Nothing is closed here: the coroutine that asked sees the
 * flag on its next check, closes the question and uses the result.
 */
namespace Pelwick.Gameplay;

// Answers for a player who lets the computer play. Skills ask the computer themselves; this is for questions that were
// open already.
public partial class UI_MainPanel
{
    /// <summary>Answers the question that is open with whatever is simplest.</summary>
    public virtual void ResolveAutoplayPrompt()
    {
        // The answer fields belong to currentPlayer, so the local player must be that very seat,
        // alive and with isAI set.
        if (TurnManager.Instance is not { } turns || !IsHudSeat(turns.LocalPlayer) || turns.LocalPlayer is not { isAI: true, IsAlive: true } local)
            return;

        ZodazevAssignmentUI.LeaveToComputer();
        // A question with its own window gets no answer here: the flag ends the loop in Ask, and
        // the asker applies its default, as WaitForCardPoolSelection does.
        if (openQuestions is [.., { ShowTime: not null } window])
            window.IsLeftToComputer = true;
        else if (singleCardPlayActive)
            CompleteSingleCardPlay(null);
        else if (nativeCards && !nativeFinished)
            PickSkillCards();
        else if (nativeTargets && !nativeFinished)
            PickSkillTargets();
        else if (responseActive && !responseResolved)
            AnswerWithType(local.handCards.Find(card => allowedResponseTypes.Contains(card.type)));
        else if (handCardSelectionActive && !handCardSelectionResolved)
            AnswerWithHandCard(FindHandCardAnswer(local));
        else if (areaSelectionActive && !areaSelectionResolved)
            PickAreaCard();
        else if (cardPoolSelectionActive)
            TakePublicCard(local);
        else if (playerSelectionActive)
            PickSeats(turns, local);
        else if (optionalActionActive && !optionalActionResolved)
            AnswerYesNo(false);
        else if (discardPhaseActive && !discardPhaseResolved && !interactionBusy)
            discardPhaseResolved = true;
        else if ((!IsPlayInteractionInProgress && (selectedCardIndex >= 0 || selectedPlayTargets.Count > 0))
            || (feedingFishSelection && !interactionBusy && !cardResolutionActive))
            ResetSelection(false);
    }

    private void PickSkillCards()
    {
        nativeChosenCards.Clear();
        foreach (var card in nativePool)
        {
            // Goes in pool order and, where suits must differ, passes over one already taken: with
            // a minimum of 2, heart, heart, spade gives the first heart and the spade.
            if (nativeChosenCards.Count < nativeMin && !(nativeDifferentSuits && nativeChosenCards.Exists(picked => picked.suit == card.suit)))
                nativeChosenCards.Add(card);
        }
        nativeFinished = true;
    }

    private void PickSkillTargets()
    {
        nativeChosenPlayers.Clear();
        nativeChosenPlayers.AddRange(nativePlayerPool.Where(seat => seat.Exists() && seat.IsAlive).Take(nativeMin));
        nativeFinished = true;
    }

    /// <summary>
    /// Null gives the question up: it is resolved, but responseSucceeded is false.
    /// </summary>
    private void AnswerWithType(Card? card)
    {
        selectedResponseType = card?.type;
        responseSucceeded = card is not null;
        responseResolved = true;
    }

    private Card? FindHandCardAnswer(Player local)
    {
        if (handCardSelectionResponseAs is not { } type)
            return local.handCards.Find(card => Fits(handCardSelectionFilter, card));
        return local.handCards.Find(card => IsNaturalResponseCard(card, type) || CanConvertForResponse(local, card, type))
            ?? local.GetEquipmentCards().Find(card => CanConvertForResponse(local, card, type));
    }

    private void PickAreaCard()
    {
        // ResolveAreaSelection also takes the card out of its area where that is wanted; with no
        // fitting card the question ends with a null result.
        if (areaSelectionTarget.OrNone()?.GetAllCardsInAllAreas().Find(card => Fits(areaSelectionFilter, card)) is { } card)
            ResolveAreaSelection(card);
        else
            areaSelectionResolved = true;
    }

    private void TakePublicCard(Player local)
    {
        cardPoolSelectionResult = autoplayCardPool is { Count: > 0 } pool ? AiStrategy.ChooseHarvestCard(local, pool) : null;
        cardPoolSelectionActive = false;
    }

    private void PickSeats(TurnManager turns, Player local)
    {
        var candidates = SeatsToPick(playerSelectionFilter);
        if (frogTargetSelection)
        {
            frogTargets.Clear();
            frogTargets.AddRange(candidates.Take(frogTargetMax));
            frogTargetsConfirmed = true;
        }
        else
        {
            // Prefers an enemy, then a seat not known as a friend, then the first candidate; null
            // if there is none.
            playerSelectionResult = candidates.Find(turns.GetEnemies(local).Contains)
                ?? candidates.Find(seat => !turns.IsKnownFriend(local, seat)) ?? candidates.FirstOrDefault();
        }
        playerSelectionActive = false;
    }
}
