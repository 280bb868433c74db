/*
 * Asks the player for a card and hands it to a callback, with null or an empty list where there is
 * none. Cards of the player's own areas are mostly chosen through SelectSkillCards. Hand card
 * answers, another seat's areas and public cards each have their own group of fields: the
 * coroutine fills them, yields Ask, and reads the result once a click, autoplay or the clock has
 * ended the wait. The fields hold one question per family, and they must be set before Ask starts
 * to check them.
 */
using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// Questions for one card: from the hand, from somebody's areas, or out of several public ones.
public partial class UI_MainPanel
{
    /// <param name="trick">What the answer is about, where that is a trick.</param>
    public virtual IEnumerator WaitForHandCardSelection(Player? player, Func<Card, bool>? filter, string prompt, bool canCancel, Action<Card?> completed, CardType? responseAs = null, Card? trick = null)
    {
        // A blocked hand does not answer, but converted equipment still does.
        if (responseAs is not null && Expansion16Controller.HandBlocked(player))
        {
            // The lambda captures the variable filter, which is reassigned here; without this copy
            // it would call itself without end.
            var wanted = filter;
            filter = card => !player!.handCards.Contains(card) && Fits(wanted, card);
        }
        // A seat that cannot answer gets null at once, even where cancelling is not allowed, and
        // no question opens.
        if (!IsHudSeat(player) || !HoldsAnswer(player, filter, responseAs))
        {
            completed(null);
            yield break;
        }

        OpenHandCards(filter, prompt, canCancel, responseAs);
        Card? picked = null;
        yield return Ask(new()
        {
            Prompt = prompt,
            Trick = trick,
            Waits = () => !handCardSelectionResolved,
            Close = () =>
            {
                // Must be read here: once Close returns, Ask resets the selection, and the marked
                // card is needed below if time ran out.
                picked = GetSelectedCard();
                CloseHandCards();
            },
        });
        // An answer counts as given, a null from cancelling too. If time ran out and an answer is
        // due, the marked card goes first: with A, B, C in hand and C marked, the order tried is
        // C, A, B. Only the hand is searched, so this can still be null.
        completed(handCardSelectionResolved ? handCardSelectionResult
            : canCancel ? null
            : player.handCards.OrderBy(card => card != picked).FirstOrDefault(card => Fits(filter, card)));
    }

    private bool IsHudSeat([NotNullWhen(true)] Player? player) => player.Exists() && player == currentPlayer;

    /// <summary>
    /// A hand card that a skill would convert counts only if the filter lets it through; worn
    /// equipment is tested for conversion instead of against the filter.
    /// </summary>
    private static bool HoldsAnswer(Player player, Func<Card, bool>? filter, CardType? responseAs)
        => player.handCards.Exists(card => Fits(filter, card))
            || (responseAs is { } type && player.GetEquipmentCards().Exists(card => CanConvertForResponse(player, card, type)))
            || (responseAs == CardType.Sha && player.CanRespondWithZhangBa);

    private static bool Fits(Func<Card, bool>? filter, Card card) => filter is null || filter(card);

    private void OpenHandCards(Func<Card, bool>? filter, string prompt, bool canCancel, CardType? responseAs)
    {
        handCardSelectionActive = true;
        // Cleared because closing leaves the last answer in place, and a leftover true would end
        // the new question at once.
        handCardSelectionResolved = false;
        handCardSelectionResult = null;
        handCardSelectionFilter = filter;
        handCardSelectionPrompt = prompt;
        handCardSelectionCanCancel = canCancel;
        handCardSelectionResponseAs = responseAs;
    }

    /// <summary>
    /// Leaves the resolved flag and the result alone, as WaitForHandCardSelection reads both after
    /// Ask has closed the question.
    /// </summary>
    private void CloseHandCards()
    {
        // The set-aside mark goes too, or TakeQuestionsUpAgain would make the closed question
        // active again.
        handCardSelectionActive = setAside.HandCard = false;
        handCardSelectionFilter = null;
        handCardSelectionResponseAs = null;
    }

    /// <summary>Whether a hand card answers as what it is.</summary>
    public bool IsNaturalResponseCard(Card? card, CardType responseAs)
    {
        if (card is null || !currentPlayer.Exists() || Expansion16Controller.HandBlocked(currentPlayer) || !Fits(handCardSelectionFilter, card))
            return false;
        // Sha is matched through Card.IsSha, not by equality, so that method decides which types
        // count as one.
        return responseAs == CardType.Sha ? Card.IsSha(card.type) : card.type == responseAs;
    }

    /// <summary>Whether a skill of the seat turns the card into the answer.</summary>
    public static bool CanConvertForResponse(Player? player, Card? card, CardType responseAs)
        => player.Exists() && responseAs switch
        {
            CardType.Sha => player.CanConvertToSha(card),
            CardType.Shan => player.CanConvertToShan(card),
            _ => false,
        };

    /// <summary>
    /// With removeSelected the card has already left its area when completed gets it. If time runs
    /// out, the first fitting card is taken, provided the target is still there.
    /// </summary>
    public virtual IEnumerator WaitForAreaCardSelection(Player? target, string actionText, Action<Card?> completed, Func<Card, bool>? filter = null, bool removeSelected = false)
    {
        // Searched afresh at each call, since the areas can change while the question is open.
        Card? First() => target.Exists() ? target.GetAllCardsInAllAreas().Find(card => Fits(filter, card)) : null;
        if (!target.Exists() || First() is null)
        {
            completed(null);
            yield break;
        }

        var prompt = $"{actionText} · {target.playerName}";
        if (target == currentPlayer)
        {
            Card? own = null;
            yield return SelectSkillCards(
                target, target.GetAllCardsInAllAreas().FindAll(card => Fits(filter, card)), prompt, 1, 1, differentSuits: false,
                cards => own = cards.FirstOrDefault(), mandatory: true);
            // No choice was made, so the first card that fits now stands in, unless the seat has
            // died meanwhile.
            own ??= IsThere(target) ? First() : null;
            completed(own is not null && removeSelected ? target.RemoveSpecificCardFromArea(own) : own);
            yield break;
        }

        OpenAreas(target, filter, canCancel: false);
        // OpenAreas does not touch these two flags, so they are set for this question here;
        // CloseAreas puts them back to false and true.
        areaSelectionAllowHiddenHand = true;
        areaSelectionRemoveSelected = removeSelected;
        yield return Ask(new()
        {
            Prompt = prompt,
            Waits = () => !areaSelectionResolved && target.Exists() && target.IsAlive,
            Close = CloseAreas,
        });

        var card = areaSelectionResult;
        // Only an unanswered question needs the removal here, for ResolveAreaSelection has done it
        // for a clicked card.
        if (!areaSelectionResolved && target.Exists() && target.IsAlive && (card = First()) is not null && removeSelected)
            card = target.RemoveSpecificCardFromArea(card);
        completed(card);
    }

    /// <summary>A piece of equipment to pay with, from the hand or worn.</summary>
    public virtual IEnumerator WaitForOwnEquipmentSelection(Player? player, Action<Card?> completed)
        => WaitForOwnDiscardableCardSelection(player, "选择装备手牌或装备区的牌", completed, card => card.IsEquipment, canCancel: true);

    public virtual IEnumerator WaitForOwnGiftSelection(Player? player, string prompt, Action<Card?> completed, bool manageTimer = true)
        => WaitForOwnDiscardableCardsSelection(player, 1, prompt, cards => completed(cards.FirstOrDefault()), manageTimer: manageTimer);

    /// <summary>麒麟弓. The picked horse has left its seat already.</summary>
    public virtual IEnumerator WaitForHorseSelection(Player? target, Action<Card?> completed)
    {
        if (!target.Exists() || target.GetHorseCards().Count == 0)
        {
            completed(null);
            yield break;
        }

        const string Prompt = "【麒麟弓】：点击目标的一张坐骑牌，或点击取消";
        if (target == currentPlayer)
        {
            // This way only picks the card, so the callback removes the horse from its seat.
            yield return WaitForOwnDiscardableCardSelection(
                target, Prompt, horse => completed(horse is null ? null : target.RemoveSpecificCardFromArea(horse)), target.GetHorseCards().Contains, canCancel: true);
            yield break;
        }

        // The removal flag keeps the true that CloseAreas leaves, so ResolveAreaSelection takes
        // the horse off. Without an answer the result stays null, and no horse is chosen instead.
        OpenAreas(target, card => card == target.offensiveHorse || card == target.defensiveHorse, canCancel: true);
        yield return Ask(new() { Prompt = Prompt, Waits = () => !areaSelectionResolved, Close = CloseAreas });
        completed(areaSelectionResult);
    }

    /// <summary>A card of the hand or a worn one.</summary>
    public virtual IEnumerator WaitForOwnDiscardableCardSelection(Player? player, string prompt, Action<Card?> completed, Func<Card, bool>? filter = null, bool canCancel = false)
        => WaitForOwnDiscardableCardsSelection(player, 1, prompt, cards => completed(cards.FirstOrDefault()), filter, mandatory: !canCancel);

    public virtual IEnumerator WaitForOwnDiscardableCardsSelection(Player? player, int count, string prompt, Action<List<Card>> completed, Func<Card, bool>? filter = null, bool mandatory = false, bool manageTimer = true)
    {
        // With fewer fitting cards than count, nothing is asked and the list is empty, even if
        // mandatory: one card for a count of 2 is not offered.
        var pool = player.Exists() ? player.GetDiscardableCards().FindAll(card => Fits(filter, card)) : [];
        if (player.Exists() && pool.Count >= count)
            yield return SelectSkillCards(player, pool, prompt, count, count, differentSuits: false, completed, mandatory: mandatory, manageTimer: manageTimer);
        else
            completed([]);
    }

    private void OpenAreas(Player? target, Func<Card, bool>? filter, bool canCancel)
    {
        areaSelectionActive = true;
        areaSelectionResolved = false;
        areaSelectionResult = null;
        areaSelectionTarget = target;
        areaSelectionFilter = filter;
        areaSelectionCanCancel = canCancel;
    }

    private void CloseAreas()
    {
        areaSelectionActive = setAside.AreaCard = false;
        areaSelectionTarget = null;
        areaSelectionFilter = null;
        areaSelectionCanCancel = areaSelectionAllowHiddenHand = false;
        // Removing is the resting state; a question that only wants to look at the pick must
        // switch it off after OpenAreas.
        areaSelectionRemoveSelected = true;
    }

    /// <summary>Answers with a card that lies in one of the target's areas; none stands for any card of its hidden hand.
    /// While a skill keeps the card where it is, the question stays open.</summary>
    public void ResolveAreaSelection(Card? card)
    {
        if (!areaSelectionActive || areaSelectionResolved || !areaSelectionTarget.Exists())
            return;
        var target = areaSelectionTarget;
        if (card is null)
        {
            // The filter holds for the hidden hand as well, so the random pick comes from fitting
            // cards only. If there are none, the click is ignored and the question stays open.
            var hidden = areaSelectionAllowHiddenHand ? target.handCards.FindAll(held => Fits(areaSelectionFilter, held)) : [];
            if (hidden.Count == 0)
                return;
            card = Chance.Pick(hidden);
        }
        else if (!Fits(areaSelectionFilter, card) || !target.GetAllCardsInAllAreas().Contains(card))
        {
            return;
        }

        areaSelectionResult = areaSelectionRemoveSelected ? target.RemoveSpecificCardFromArea(card) : card;
        areaSelectionResolved = areaSelectionResult is not null;
    }

    /// <summary>Without an answer the player gets what the computer would take.</summary>
    /// <param name="title">Of the window that opens where there is no public one.</param>
    public virtual IEnumerator WaitForCardPoolSelection(
        List<Card>? cards, string prompt, Action<Card?> completed, HarvestChoicePanel? publicPanel = null, string title = "选择")
    {
        var chooser = TurnManager.Instance?.LocalPlayer.OrNone() ?? currentPlayer;
        if (cards is not { Count: > 0 } || !chooser.Exists())
        {
            completed(null);
            yield break;
        }

        // A panel made here is disposed of in Close, while one that was passed in only has its
        // choice ended.
        var panel = publicPanel ?? new(cards, title);
        cardPoolSelectionActive = true;
        cardPoolSelectionResult = null;
        autoplayCardPool = cards;
        panel.BeginChoice(chooser, card =>
        {
            // The flag is both open mark and guard: the first valid pick clears it, which ends the
            // wait and makes later clicks count for nothing.
            if (!cardPoolSelectionActive || !cards.Contains(card))
                return;
            cardPoolSelectionResult = card;
            cardPoolSelectionActive = false;
        });
        yield return Ask(new()
        {
            Prompt = prompt + " · 选择一张牌获得",
            Waits = () => cardPoolSelectionActive && chooser.Exists() && chooser.IsAlive,
            Close = () =>
            {
                cardPoolSelectionActive = false;
                autoplayCardPool = null;
                panel.EndChoice();
                if (publicPanel is null)
                    panel.Dispose();
            },
            ShowTime = panel.SetTimeRemaining,
        });
        // The result is still null when time ran out, autoplay took over or the chooser died; the
        // computer's choice from the same cards then stands.
        completed(cardPoolSelectionResult ?? AiStrategy.ChooseHarvestCard(chooser, cards));
    }
}
