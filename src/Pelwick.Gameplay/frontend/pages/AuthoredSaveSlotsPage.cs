/*
 * RefreshSlots binds each card to the summary of its slot and marks the one to go on with. A click
 * on a card enters its slot, or asks for its deletion, which waits in pendingDelete until it is
 * confirmed or cancelled. After a deletion the cards are bound again from fresh summaries.
 */
namespace Pelwick.Gameplay;

/// <summary>The six save slots: go on with one, begin in an empty one, or delete one after a question.</summary>
public class AuthoredSaveSlotsPage() : AuthoredScenePage("Save page")
{
    [Count(ProfileService.MaxSlots)]
    public SaveSlotView[] slots = null!;
    public Button backButton = null!;
    public Node deleteConfirmation = null!;
    public Text deletePrompt = null!;
    public Button cancelDeleteButton = null!;
    public Button confirmDeleteButton = null!;

    /// <summary>
    /// The slot the question is about, or -1 while none is asked.
    /// </summary>
    private int pendingDelete = -1;

    public Node SlotLayoutRoot => slots[0].Node.Parent!;

    public Node? LayoutSlot(int index) => slots.FirstOrDefault(slot => slot.SlotIndex == index)?.Node;

    protected override void Bind()
    {
        backButton.OnClick(GameSession.ReturnToEntry);
        cancelDeleteButton.OnClick(CancelDelete);
        confirmDeleteButton.OnClick(ConfirmDelete);
        // Begins without an open question, even when the page is bound again.
        CancelDelete();
        RefreshSlots();
    }

    public void RefreshSlots()
    {
        var summaries = ProfileService.GetSlotSummaries();
        // The game played last goes on with one click. Its time may not be the latest: clocks can be wrong.
        var next = ProfileService.HasActiveSlot ? ProfileService.ActiveSlotIndex
            : summaries.Where(summary => summary.Occupied).MaxBy(summary => summary.UpdatedUtcTicks)?.Index ?? 0;
        var bound = new HashSet<int>();
        foreach (var slot in slots)
        {
            // Each index must lie within the summaries and occur once. With as many cards as
            // summaries, that also means no slot is left out.
            if (slot.SlotIndex < 0 || slot.SlotIndex >= summaries.Count || !bound.Add(slot.SlotIndex))
                throw new InvalidOperationException("Save page slot indices must be unique and complete.");
            slot.Bind(summaries[slot.SlotIndex], EnterSlot, RequestDelete);
            slot.enterButton.Node.Get<AuthoredStepButton>()?.Show(slot.SlotIndex == next);
        }
    }

    public void EnterSlot(int index)
    {
        // An occupied slot is selected and an empty one created; the game goes on only if that
        // succeeded.
        if (ProfileService.HasSlot(index) ? ProfileService.SelectSlot(index) : ProfileService.CreateSlot(index, null))
            GameSession.EnterSelectedSlot();
    }

    public void RequestDelete(int index)
    {
        pendingDelete = index;
        // The index counts from zero, the text from one: index 2 asks about 03.
        deletePrompt.Content = $"确定删除存档 0{index + 1}？\n武将、铜钱、段位与战绩会一并删除。";
        deleteConfirmation.Active = true;
    }

    public void ConfirmDelete()
    {
        // If the deletion fails, the question stays open with its slot, so the player can try
        // again or cancel.
        if (pendingDelete < 0 || !ProfileService.DeleteSlot(pendingDelete))
            return;
        CancelDelete();
        RefreshSlots();
    }

    public void CancelDelete()
    {
        // Cleared along with hiding the question, so a later ConfirmDelete finds nothing to
        // delete.
        pendingDelete = -1;
        deleteConfirmation.Active = false;
    }
}
