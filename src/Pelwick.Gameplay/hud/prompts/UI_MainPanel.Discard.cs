namespace Pelwick.Gameplay;

// The discard phase of the local player, who may discard in several batches.
public partial class UI_MainPanel
{
    private List<Card> confirmedDiscards = [];

    /// <summary>When the time is up, the marked cards go and then the newest.</summary>
    public virtual IEnumerator WaitForDiscardSelection(Player? player, int count, float duration)
    {
        if (!IsHudSeat(player))
            yield break;

        discardRemaining = Math.Min(count, player.handCards.Count);
        var deadline = DecisionDeadline(DecisionTimeLimit);
        while (discardRemaining > 0 && IsThere(player))
        {
            discardPhaseActive = true;
            discardPhaseResolved = false;
            confirmedDiscards = [];
            yield return Ask(new()
            {
                Waits = () => !discardPhaseResolved && IsThere(player),
                Deadline = deadline,
                Shown = UpdateDiscardSelectionStatus,
                Close = () =>
                {
                    if (!discardPhaseResolved)
                        confirmedDiscards = GetSelectedDiscardCards();
                    discardPhaseActive = setAside.Discard = false;
                },
            });
            if (confirmedDiscards.Count == 0)
                break;
            // Skills may answer, ask something else or even let the player play on: no question is open meanwhile.
            yield return DiscardSelectedCards(confirmedDiscards);
        }
        if (discardRemaining > 0 && IsThere(player))
            yield return TurnManager.Instance!.DiscardToLimit(player);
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
        var player = currentPlayer!;
        yield return player.DiscardCardsAndWait(cards);
        discardRemaining = Math.Min(discardRemaining - cards.Count, player.handCards.Count);
    }

    public void UpdateDiscardSelectionStatus()
    {
        if (discardPhaseActive)
            SetResponsePrompt($"弃牌：还需{discardRemaining}张；确定弃置，取消清选择；超时自动弃牌");
        SetCardDescription(discardPhaseActive ? "可连续选择多张手牌，再点击确定一次弃置；点击已选牌可取消选择" : "");
    }
}
