/*
 * Lets the owner of a skill pick cards or seats and hands the picks to a callback.
 * SelectSkillCards and SelectSkillTargets fill the shared native fields, then AskForSkill sets the
 * limits and builds the question, which waits until nativeFinished is set or the owner is no
 * longer there. Clicks arrive at ToggleNativeCard and ToggleNativeTarget, which change the chosen
 * lists and refresh the display through ShowNativePicks. The fields hold one question at a time,
 * so the picks are copied out when it ends.
 */
namespace Pelwick.Gameplay;

// Cards or seats for a skill, picked in the hand and at the table themselves.
public partial class UI_MainPanel
{
    /// <summary>
    /// Passed to Dim for cards that cannot be taken; those that can get 1.
    /// </summary>
    private const float UntakeableHandCard = 0.45f;
    private const float UntakeableStripCard = 0.55f;

    internal bool NativeSelecting => nativeCards || nativeTargets;

    internal int NativeCount => nativeCards ? nativeChosenCards.Count : nativeChosenPlayers.Count;

    /// <summary>Cards of the pool that do not lie in the hand are offered in the strip above it.</summary>
    /// <param name="confirmed">Learns whether the player has confirmed the choice, which may be empty.</param>
    /// <param name="mandatory">There is no way out. What is picked when the time runs out counts, though it may be too little.</param>
    public virtual IEnumerator SelectSkillCards(Player owner, List<Card> pool, string prompt, int min, int max, bool differentSuits, Action<List<Card>> done, Func<Card, bool>? canSelect = null, Action<bool>? confirmed = null, bool mandatory = false, bool manageTimer = true)
    {
        nativeCards = true;
        nativeMandatory = mandatory;
        nativeCardFilter = canSelect;
        nativeDifferentSuits = differentSuits;
        nativePool.Clear();
        nativePool.AddRange(pool.Distinct());
        nativeChosenCards.Clear();
        // The maximum counts only cards that pass the filter: a pool of 5 with 3 that fit turns a
        // max of 4 into 3.
        yield return AskForSkill(owner, prompt + (differentSuits ? " · 每个花色至多一张" : ""),
            min, Math.Min(max, nativePool.Count(card => Fits(canSelect, card))), RefreshNativeSelection, () =>
            {
                nativeCards = false;
                nativeCardFilter = null;
                foreach (var item in cardItems.Values)
                    item.Dim(1);
            }, manageTimer);

        // The picks are handed over before the confirmation, so a caller that uses both already
        // has the cards when confirmed runs.
        done(HasChosen(owner) ? [.. nativeChosenCards] : []);
        confirmed?.Invoke(nativeConfirmed && IsThere(owner));
    }

    public virtual IEnumerator SelectSkillTargets(Player owner, List<Player> pool, string prompt, int min, int max, Action<List<Player>> done, bool mandatory = false)
    {
        nativeTargets = true;
        nativeMandatory = mandatory;
        nativePlayerPool.Clear();
        // Dead and repeated seats are dropped first, because the size of this pool caps the
        // maximum below.
        nativePlayerPool.AddRange(pool.Distinct().Where(seat => seat.Exists() && seat.IsAlive));
        nativeChosenPlayers.Clear();
        yield return AskForSkill(owner, prompt + " · 选择后确定", min, Math.Min(max, nativePlayerPool.Count), ShowNativePicks, () => nativeTargets = false);
        done(HasChosen(owner) ? [.. nativeChosenPlayers] : []);
    }

    /// <summary>
    /// Unfinished picks count only in a mandatory question; in any other they are dropped and the
    /// caller gets an empty list.
    /// </summary>
    private bool HasChosen(Player owner) => (nativeFinished || nativeMandatory) && IsThere(owner);

    /// <summary>
    /// Not an iterator itself, so the limits and flags are set as soon as it is called, before the
    /// returned question takes its first step. The Begin made here is matched by the End in Close.
    /// </summary>
    private IEnumerator AskForSkill(Player owner, string prompt, int min, int max, Action? shown, Action close, bool manageTimer = true)
    {
        nativeFinished = nativeConfirmed = false;
        nativeMax = max;
        // Keeps the minimum within reach: when 2 are wanted and only 1 can be picked, both limits
        // become 1.
        nativeMin = Math.Min(min, max);
        ResponsePauseTracker.Begin(owner, null);
        return Ask(new()
        {
            Prompt = prompt,
            Waits = () => !nativeFinished && IsThere(owner),
            Shown = shown,
            Close = () =>
            {
                close();
                ResponsePauseTracker.End(owner);
            },
            HasCountdown = manageTimer,
        });
    }

    /// <summary>Picks a card or takes it back. One that does not go with those picked before takes their place.</summary>
    public void ToggleNativeCard(Card card)
    {
        if (!nativeCards || nativeFinished || !nativePool.Contains(card))
            return;
        if (!Fits(nativeCardFilter, card))
        {
            // The note then tells what it does, beside the count.
            PointAtCard(card);
            return;
        }
        // A card already chosen is taken back. Otherwise room is made first: with different suits,
        // a new heart pushes out the chosen heart, and with a maximum of 1 the new card replaces
        // the old. If the list is still full after that, the click changes nothing.
        if (!nativeChosenCards.Remove(card))
        {
            if (nativeDifferentSuits)
                nativeChosenCards.RemoveAll(picked => picked.suit == card.suit);
            if (nativeMax == 1)
                nativeChosenCards.Clear();
            if (nativeChosenCards.Count < nativeMax)
                nativeChosenCards.Add(card);
        }
        ShowNativePicks();
    }

    public void ToggleNativeTarget(Player player)
    {
        if (!nativeTargets || nativeFinished || !player.IsAlive || !nativePlayerPool.Contains(player))
            return;
        // The same rule as for cards without the suits: a lone pick is replaced, but at a larger
        // maximum a further seat is ignored until one is taken back.
        if (!nativeChosenPlayers.Remove(player))
        {
            if (nativeMax == 1)
                nativeChosenPlayers.Clear();
            if (nativeChosenPlayers.Count < nativeMax)
                nativeChosenPlayers.Add(player);
        }
        ShowNativePicks();
    }

    public void RefreshNativeSelection()
    {
        foreach (var item in cardItems.Values)
            item.Dim(nativePool.Contains(item.Card!) && Fits(nativeCardFilter, item.Card!) ? 1 : UntakeableHandCard);

        if (localAreaCards.Exists() && currentPlayer.Exists())
        {
            // The strip is emptied before it is filled, since a repeated refresh would otherwise
            // add the same cards again.
            ClearAreaContainer(localAreaCards);
            var elsewhere = nativePool.FindAll(card => !currentPlayer.handCards.Contains(card));
            localAreaCards.Active = elsewhere.Count > 0;
            foreach (var card in elsewhere)
            {
                var face = AddAreaCard(localAreaCards, card, () => ToggleNativeCard(card), CardAnswer.NothingAsked);
                face.CardItem!.Dim(Fits(nativeCardFilter, card) ? 1 : UntakeableStripCard);
            }
            FitStrip(localAreaCards);
        }
        ShowNativePicks();
    }

    private void ShowNativePicks()
    {
        // Without a strip the loop runs over nothing, and the confirm state below is still brought
        // up to date.
        foreach (var face in localAreaCards?.All<UI_CardItem>() ?? [])
        {
            face.IsSelect = nativeChosenCards.Contains(face.Card!);
            face.ShowAnswer(HowAnswers(Question.SkillPick, face));
        }
        SetCardDescription("");
        UpdateConfirmState();
    }
}
