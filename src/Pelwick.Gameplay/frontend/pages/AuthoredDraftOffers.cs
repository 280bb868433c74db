/*
 * Runs the choice of a general from a few offered candidates, for ranked matches and for identity
 * matches. Bind stores the mode and the callbacks, wires the controls and calls Refresh, which
 * fills the candidate cards from GameSession. Select and Reroll ask GameSession first and then
 * redraw. Offers and the chosen general live in GameSession, so this component holds only the mode
 * and the callbacks.
 */
namespace Pelwick.Gameplay;

/// <summary>The generals offered to the player before a ranked or an identity match: one is chosen, each may be changed
/// once for a card.</summary>
public sealed class AuthoredDraftOffers : Component
{
    public DraftCandidateView[] candidates = null!;
    public Button confirmButton = null!;
    public Text selection = null!;
    public Text stock = null!;
    public GeneralSkillsView? skills;

    private bool ranked;
    private Action<GeneralId>? selectionChanged;
    private Action? selectionCleared;

    public Node ConfirmLayout => confirmButton.Node;

    /// <summary>
    /// Asked anew at each use and not kept, so after a reroll the next read gives the new general.
    /// </summary>
    private IReadOnlyList<GeneralId> Offers
        => ranked ? GameSession.RankedOffersForSeat(GameSession.SelectedLocalSeat) : GameSession.JunZhengDraftOffers();

    public static bool Contains(IReadOnlyList<GeneralId> offers, GeneralId general) => offers.Contains(general);

    /// <param name="cleared">Done whenever nobody is chosen, also when the chosen one has been changed for another.</param>
    public void Bind(bool rankedDraft, Action<GeneralId>? changed, Action? cleared = null)
    {
        (ranked, selectionChanged, selectionCleared) = (rankedDraft, changed, cleared);
        confirmButton.OnClick(Confirm);
        foreach (var candidate in candidates)
            candidate.Pointed = skills.Exists() ? skills.Show : null;
        // Comes last because it reads the mode stored above and already reports a selection, or
        // the lack of one, to the callbacks.
        Refresh();
    }

    public void Refresh()
    {
        var offers = Offers;
        var cards = ProfileService.ItemCount(InventoryItemId.GeneralRerollCard);
        var nobodyIsLeft = false;
        for (var i = 0; i < candidates.Length; i++)
        {
            if (i >= offers.Count)
            {
                // With three cards and two offers the third card is emptied, so nothing from an
                // earlier refresh stays on it.
                candidates[i].Bind(null, available: false, null, null, showReroll: false, canReroll: false, ai: false);
                continue;
            }
            // The handlers below need a slot of their own. The loop variable is shared by all
            // rounds, and a handler using it would later see its final value, candidates.Length.
            var (slot, general) = (i, offers[i]);
            var wasRerolled = ranked ? GameSession.RankedOfferWasRerolled(slot) : GameSession.JunZhengOfferWasRerolled(slot);
            var canReroll = ranked ? GameSession.CanRerollRankedOffer(slot) : GameSession.CanRerollJunZhengOffer(slot);
            // One slot that has not been changed and still cannot be is enough to switch the note.
            // The number of cards is left out here and only disables the button below.
            nobodyIsLeft |= !wasRerolled && !canReroll;
            candidates[i].Bind(general, ranked || JunZhengDraftPages.CanSelectCandidate(general),
                () => Select(general), () => Reroll(slot), !wasRerolled, canReroll && cards > 0, ai: false);
        }
        // An earlier choice stands only while it is among the offers, so changing the chosen
        // general ends in the cleared callback.
        UpdateSelection(GameSession.HasGeneralSelection && Contains(offers, GameSession.SelectedGeneral));
        stock.Content = $"换将卡 × {cards} · {(nobodyIsLeft ? "没有其他已拥有的武将可换" : "每位候选仅可换 1 次")}";
    }

    public void Select(GeneralId general)
    {
        if (ranked)
        {
            // A refusal leaves the display as it was.
            if (!GameSession.SelectRankedGeneral(general))
                return;
        }
        else
        {
            if (!JunZhengDraftPages.CanSelectCandidate(general))
                return;
            GameSession.SelectedGeneral = general;
            GameSession.HasGeneralSelection = true;
        }
        // Must follow the writes to GameSession, because the highlight and the name are read from
        // there.
        UpdateSelection(true);
    }

    public void Reroll(int slot)
    {
        if (!(ranked ? GameSession.TryRerollRankedOffer(slot) : GameSession.TryRerollJunZhengOffer(slot)))
            return;
        Refresh();
        // The pointer is still over the card, which now shows another general.
        candidates[slot].Pointed?.Invoke(Offers[slot]);
    }

    public void Confirm()
    {
        if (ranked)
            GameSession.StartRankedBattle();
        else
            GameSession.StartBattle();
    }

    /// <summary>
    /// Calls one of the two callbacks every time, also on a refresh that changed nothing, so they
    /// must bear being repeated.
    /// </summary>
    public void UpdateSelection(bool valid)
    {
        var offers = Offers;
        for (var i = 0; i < candidates.Length; i++)
            candidates[i].SetSelected(valid && i < offers.Count && offers[i] == GameSession.SelectedGeneral, ai: false);
        confirmButton.Interactable = valid;
        selection.Content = valid ? $"已选：{GeneralCatalog.Get(GameSession.SelectedGeneral).Name}" : "请选择一位出战武将";
        if (valid)
            selectionChanged?.Invoke(GameSession.SelectedGeneral);
        else
            selectionCleared?.Invoke();
    }
}
