namespace Pelwick.Gameplay;

// The discard phase of the local player, who may discard in several batches.
public partial class UI_MainPanel
{
    /// <summary>A batch is on its way, and skills may answer to it.</summary>
    private bool isDiscarding;

    /// <summary>What is left to discard when the time is up goes by itself.</summary>
    public virtual IEnumerator WaitForDiscardSelection(Player? player, int count, float duration)
    {
        count = IsHudSeat(player) ? Math.Min(count, player.handCards.Count) : 0;
        if (count <= 0)
            yield break;

        discardRemaining = count;
        discardPhaseActive = true;
        discardPhaseResolved = false;
        yield return Ask(new()
        {
            Waits = () => !discardPhaseResolved && IsThere(player),
            IsHeld = () => isDiscarding,
            Shown = UpdateDiscardSelectionStatus,
            Close = () => discardPhaseActive = setAside.Discard = false,
        });
        if (discardRemaining > 0 && IsThere(player))
            yield return player.DiscardOverflowCardsAndWait();
        discardRemaining = 0;
    }

    /// <summary>Marks a hand card or takes the mark back.</summary>
    public void ToggleDiscardCard(int index)
    {
        if (!discardPhaseActive || !cardItems.ContainsKey(index))
            return;
        if (!discardCardIndices.Remove(index) && discardCardIndices.Count < discardRemaining)
            discardCardIndices.Add(index);
        selectedCardIndex = -1;
        UpdateDiscardSelectionStatus();
        UpdateConfirmState();
    }

    public List<Card> GetSelectedDiscardCards()
        => currentPlayer.Exists()
            ? [.. discardCardIndices.Order().Where(index => index < currentPlayer.handCards.Count).Select(index => currentPlayer.handCards[index])]
            : [];

    public IEnumerator DiscardSelectedCards(List<Card> cards)
    {
        isDiscarding = true;
        ResetSelection(false);
        try
        {
            yield return currentPlayer!.DiscardCardsAndWait(cards);
        }
        finally
        {
            isDiscarding = false;
            discardRemaining = Math.Max(0, discardRemaining - cards.Count);
            discardPhaseResolved = discardRemaining == 0;
            UpdateDiscardSelectionStatus();
            UpdateConfirmState();
        }
    }

    public void UpdateDiscardSelectionStatus()
    {
        if (discardPhaseActive)
            SetResponsePrompt($"弃牌：还需{discardRemaining}张；确定弃置，取消清选择；超时自动弃牌");
        SetCardDescription(discardPhaseActive ? "可连续选择多张手牌，再点击确定一次弃置；点击已选牌可取消选择" : "");
    }
}
