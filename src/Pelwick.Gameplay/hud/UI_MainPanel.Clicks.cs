namespace Pelwick.Gameplay;

// What a click on a hand card, on Confirm or on Cancel means. It depends on what the player is asked.
public partial class UI_MainPanel
{
    /// <summary>
    /// All that the player can be asked. Several may be open at once, for a skill may ask in the middle of another
    /// question: the first in this order takes the clicks.
    /// </summary>
    private enum Question
    {
        /// <summary>Yes or no, and the answer is there; the question is about to close.</summary>
        Answered,
        SkillPick,
        Seats,
        Seat,
        YesNo,
        PublicCard,
        Feeding,

        // While the panel is busy it takes no answer to these.
        CardPair,
        Conversion,
        HandCard,
        Response,
        AreaCard,
        Discard,
        Play,
        None,
    }

    /// <summary>In seconds of real time: a click that was meant for Cancel, or for nothing while others played, does not end the
    /// turn, and a card that was meant to be played is not discarded.</summary>
    private const float LateClick = 0.5f;

    private Picture? cancelButtonSprite;

    /// <summary>Cancel does something else now, or is not there.</summary>
    private bool cannotEndTurn;

    /// <summary>When Cancel last began to end the turn.</summary>
    private float endOfferedAt = -LateClick;

    /// <summary>When a play phase last ended, or was interrupted, without the player's doing.</summary>
    private float playLostAt = -LateClick;

    private Question Asked
        => optionalActionActive && optionalActionResolved ? Question.Answered
            : NativeSelecting ? Question.SkillPick
            : frogTargetSelection ? Question.Seats
            : playerSelectionActive ? Question.Seat
            : optionalActionActive ? Question.YesNo
            : cardPoolSelectionActive ? Question.PublicCard
            : feedingFishSelection ? Question.Feeding
            : zhangBaSkillActive ? Question.CardPair
            : generalSkillActive ? Question.Conversion
            : handCardSelectionActive ? Question.HandCard
            : responseActive ? Question.Response
            : areaSelectionActive ? Question.AreaCard
            : discardPhaseActive ? Question.Discard
            : playPhaseActive ? Question.Play
            : Question.None;

    /// <summary>A hand card was clicked.</summary>
    public void SelectCard(int index)
    {
        if (!currentPlayer.Exists() || index < 0 || index >= currentPlayer.handCards.Count || Expansion16UI.IsOpen)
            return;
        var card = currentPlayer.handCards[index];
        var asked = Asked;
        if (interactionBusy && asked >= Question.CardPair && !handCardSelectionActive)
            return;

        switch (asked)
        {
            case Question.SkillPick when nativeCards:
                ToggleNativeCard(card);
                return;
            case Question.Feeding:
                selectedCardIndex = index == selectedCardIndex ? -1 : index;
                UpdateSelectedCardDescription();
                break;
            case Question.Discard when Clock.RealTime - playLostAt >= LateClick:
                ToggleDiscardCard(index);
                return;
            case Question.CardPair:
                ToggleZhangBaCard(index);
                break;
            case Question.Conversion:
                if (index == selectedCardIndex)
                {
                    EnterGeneralSkillMode(conversionSkill);
                    return;
                }
                if (!CanConvertNow(card))
                    return;
                Select(index);
                break;
            case Question.HandCard:
            case Question.Response:
            case Question.Play:
                if (index == selectedCardIndex)
                {
                    ClearPlaySelection();
                    return;
                }
                if (asked != Question.Play && !Answers(asked, card))
                    return;
                Select(index);
                break;
            default:
                return;
        }
        UpdateConfirmState();
    }

    private void Select(int index)
    {
        selectedCardIndex = index;
        generalSkillEquipmentCard = null;
        if (!handCardSelectionActive && !responseActive)
            PrepareTargets();
        if (generalSkillActive)
            RefreshAreaCards();
        UpdateSelectedCardDescription();
        UpdateSkillButtons();
    }

    public void OnConfirmClick()
    {
        var asked = Asked;
        if (asked == Question.Play && !interactionBusy)
        {
            ConfirmPlay();
            return;
        }
        if (!CanConfirm(asked) || (interactionBusy && asked >= Question.CardPair))
            return;

        switch (asked)
        {
            case Question.SkillPick:
                nativeFinished = nativeConfirmed = true;
                break;
            case Question.Seats:
                playerSelectionActive = false;
                frogTargetsConfirmed = true;
                break;
            case Question.YesNo:
                AnswerYesNo(true);
                break;
            case Question.Feeding:
                Begin(FeedFish(GetSelectedCard()!));
                break;
            case Question.CardPair:
                ConfirmZhangBa();
                break;
            case Question.Conversion:
                ConfirmConversion(GetSelectedCard()!);
                break;
            case Question.HandCard:
                AnswerWithHandCard(GetSelectedCard());
                break;
            case Question.Response:
                responseResolved = responseSucceeded = true;
                selectedResponseType = GetSelectedCard()!.type;
                PutFirstOfItsName(GetSelectedCard()!);
                break;
            case Question.Discard:
                confirmedDiscards = GetSelectedDiscardCards();
                discardPhaseResolved = true;
                break;
        }
    }

    public void OnCancelClick()
    {
        var asked = Asked;
        if (!CanCancel(asked) || (interactionBusy && asked >= Question.CardPair))
            return;
        if (MustAnswer(asked))
        {
            TakePicksBack(asked);
            return;
        }
        // A card that others wait for can be refused from within every way of choosing one.
        if (responseActive && asked is Question.CardPair or Question.Conversion or Question.HandCard)
            asked = Question.Response;

        switch (asked)
        {
            case Question.SkillPick:
                nativeChosenCards.Clear();
                nativeChosenPlayers.Clear();
                nativeFinished = true;
                nativeConfirmed = false;
                break;
            case Question.AreaCard:
                areaSelectionResult = null;
                areaSelectionResolved = true;
                break;
            case Question.Seats:
                playerSelectionActive = false;
                break;
            case Question.Seat:
                playerSelectionResult = null;
                playerSelectionActive = false;
                break;
            case Question.YesNo:
                AnswerYesNo(false);
                break;
            case Question.Feeding:
                ResetSelection(true);
                RestoreStatusAfterInteraction();
                break;
            case Question.CardPair:
                ExitZhangBaSkillMode(true);
                break;
            case Question.Conversion:
                ExitGeneralSkillMode();
                break;
            case Question.HandCard:
                AnswerWithHandCard(null);
                break;
            case Question.Response:
                responseResolved = true;
                responseSucceeded = false;
                break;
            case Question.Play when HasPicks(asked):
                ClearPlaySelection();
                break;
            case Question.Play when singleCardPlayActive:
                CompleteSingleCardPlay(null);
                break;
            case Question.Play when Clock.RealTime - endOfferedAt >= LateClick:
                OnEndTurnClick();
                break;
        }
    }

    private void TakePicksBack(Question asked)
    {
        nativeChosenCards.Clear();
        nativeChosenPlayers.Clear();
        ResetSelection(false);
        if (asked == Question.SkillPick)
            ShowNativePicks();
        else if (asked == Question.Discard)
            UpdateDiscardSelectionStatus();
    }

    private void AnswerYesNo(bool accepted)
    {
        optionalActionResolved = true;
        optionalActionAccepted = accepted;
    }

    private void AnswerWithHandCard(Card? card)
    {
        handCardSelectionResult = card;
        handCardSelectionResolved = true;
        // Worn equipment can answer as well, and Cancel answers with nothing.
        if (handCardSelectionResponseAs is not null && card is not null && currentPlayer!.handCards.Contains(card))
            PutFirstOfItsName(card);
    }

    /// <summary>An answer is played by its name, and the first such card of the hand goes: it has to be the picked one.</summary>
    private void PutFirstOfItsName(Card picked)
    {
        var hand = currentPlayer!.handCards;
        var first = hand.FindIndex(card => card.type == picked.type);
        hand.Remove(picked);
        hand.Insert(first, picked);
        RefreshHand();
    }

    /// <summary>Whether Confirm would do something now.</summary>
    private bool CanConfirm(Question asked) => asked switch
    {
        Question.SkillPick => !nativeFinished && NativeCount >= nativeMin && NativeCount <= nativeMax,
        Question.Seats => frogTargets.Count > 0,
        Question.YesNo or Question.Answered => true,
        Question.Feeding => GetSelectedCard() is not null,
        Question.CardPair => skillCardIndices.Count == 2 && (IsAnsweringWithSha || selectedPlayTargets.Count == 1),
        Question.Conversion => CanConfirmConversion(GetSelectedCard()),
        Question.HandCard or Question.Response => GetSelectedCard() is { } card && Answers(asked, card),
        Question.Discard => discardCardIndices.Count > 0 && discardCardIndices.Count <= discardRemaining,
        Question.Play => GetSelectedCard() is { } card && currentPlayer!.MayUseOn(card, GetSelectedPlayTargets(card)),
        _ => false,
    };

    /// <summary>Somebody has played a card against the player, perhaps because the player's own skill made them.</summary>
    private bool AsksForResponse(Question asked)
        => asked == Question.Response || (asked == Question.HandCard && handCardSelectionResponseAs is not null);

    /// <summary>Nobody gets out of the question, unless its time runs out: Cancel only takes the picks back.</summary>
    private bool MustAnswer(Question asked) => asked switch
    {
        Question.SkillPick => nativeMandatory,
        Question.Seat => playerSelectionMandatory,
        Question.HandCard => !handCardSelectionCanCancel && !responseActive,
        Question.AreaCard => !areaSelectionCanCancel,
        Question.Discard => true,
        _ => false,
    };

    private bool HasPicks(Question asked) => asked switch
    {
        Question.SkillPick => NativeCount > 0 && !nativeFinished,
        Question.Discard => discardCardIndices.Count > 0,
        Question.HandCard or Question.Play => selectedCardIndex >= 0 || selectedPlayTargets.Count > 0,
        _ => false,
    };

    /// <summary>Whether Cancel would do something now.</summary>
    private bool CanCancel(Question asked) => asked switch
    {
        _ when MustAnswer(asked) => HasPicks(asked),
        Question.SkillPick => !nativeFinished,
        Question.Play => HasPicks(asked) || singleCardPlayActive || CanFinishPlayPhase(),
        Question.Answered or Question.PublicCard or Question.None => false,
        _ => true,
    };

    /// <summary>Whether the card is one that the question wants.</summary>
    private bool Answers(Question asked, Card card) => asked switch
    {
        Question.HandCard when handCardSelectionResponseAs is { } type => IsNaturalResponseCard(card, type),
        Question.HandCard => handCardSelectionFilter?.Invoke(card) ?? true,
        Question.Response => allowedResponseTypes.Contains(card.type),
        Question.Conversion => CanConvertNow(card),
        Question.SkillPick => nativePool.Contains(card) && (nativeCardFilter?.Invoke(card) ?? true),
        _ => true,
    };

    /// <summary>Brings the two buttons up to date, and the edges of the cards that may be picked or are.</summary>
    public void UpdateConfirmState()
    {
        var asked = Asked;
        // One of several cards is taken by a click on it, and some of these questions leave no way out.
        var isShown = asked is not (Question.None or Question.PublicCard or Question.AreaCard)
            || (areaSelectionActive && areaSelectionCanCancel);
        if (actionBarBackground.Exists())
            actionBarBackground.Node.Active = isShown;

        var offersEnd = CanFinishPlayPhase();
        var canCancel = isShown && !interactionBusy && CanCancel(asked);
        if (cannotEndTurn)
            endOfferedAt = Clock.RealTime;
        cannotEndTurn = !isShown || (canCancel && !offersEnd);

        if (Confirm_Button.Exists())
        {
            var canConfirm = CanConfirm(asked);
            Confirm_Button.Node.Active = isShown;
            Confirm_Button.Interactable = canConfirm && !interactionBusy;
            if (Confirm_Button.Node.Get<Image>() is { } face)
                face.Picture = canConfirm ? Confirm_Button_Normal : Confirm_Button_Disable;
        }
        if (Cancel_Button.Exists())
        {
            Cancel_Button.Node.Active = isShown;
            Cancel_Button.Interactable = canCancel;
            // The key takes back what the player has begun or picked. It neither ends the turn nor refuses what others ask.
            Cancel_Button.Node.Get<EscapeButton>()!.Enabled = !offersEnd
                && ((activePlaySkill && !AsksForResponse(asked)) || openQuestions.Count == 0 || MustAnswer(asked)
                    || (asked is Question.CardPair or Question.Conversion && !responseActive));
            SetCancelEndTurnVisual(offersEnd);
        }
        ShowPicks();
    }

    /// <summary>The same button takes something back or, with nothing to take back, ends the phase.</summary>
    private void SetCancelEndTurnVisual(bool endTurn)
    {
        if (Cancel_Button.Node.Find<Text>() is { } label)
            label.Content = endTurn ? "回合结束" : "取消";
        if (Cancel_Button.Node.Get<Image>() is not { } face)
            return;
        cancelButtonSprite ??= face.Picture;
        face.Picture = endTurn ? authoredEndTurn ?? cancelButtonSprite : cancelButtonSprite;
    }

    /// <summary>Raises the picked cards; while a certain card is asked for, the others lie in the shade.</summary>
    private void ShowPicks()
    {
        var asked = Asked;
        foreach (var (index, item) in cardItems)
        {
            item.IsSelect = index == selectedCardIndex || skillCardIndices.Contains(index) || discardCardIndices.Contains(index)
                || (nativeCards && nativeChosenCards.Contains(item.Card!));
            item.ShowAnswer(HowAnswers(asked, item));
        }
    }

    private CardAnswer HowAnswers(Question asked, UI_CardItem item)
    {
        var card = item.Card!;
        if (Expansion16UI.IsOpen || (!item.IsSelect && IsOneTooMany(asked, card)))
            return CardAnswer.DoesNotAnswer;
        var asksForHandCard = asked is Question.Feeding or Question.CardPair or Question.Conversion or Question.HandCard or Question.Response
            || (asked == Question.SkillPick && nativeCards);
        if (!asksForHandCard)
            return HasModalDecisionTimer || asked is <= Question.PublicCard or Question.AreaCard
                || (asked == Question.Play && (interactionBusy || !IsPlayable(card)))
                    ? CardAnswer.DoesNotAnswer
                    : CardAnswer.NothingAsked;
        return Answers(asked, card) ? CardAnswer.Answers
            // A skill darkens what it cannot take by itself.
            : asked == Question.SkillPick ? CardAnswer.NothingAsked
            : CardAnswer.DoesNotAnswer;
    }

    /// <summary>The card would do, but enough others are picked, and it would take the place of none of them.</summary>
    private bool IsOneTooMany(Question asked, Card card) => asked switch
    {
        Question.SkillPick => nativeMax > 1 && nativeChosenCards.Count == nativeMax && Answers(asked, card)
            && !(nativeDifferentSuits && nativeChosenCards.Exists(picked => picked.suit == card.suit)),
        Question.CardPair => skillCardIndices.Count == 2,
        Question.Discard => discardCardIndices.Count == discardRemaining,
        _ => false,
    };

    public Card? GetSelectedCard()
    {
        if (generalSkillActive && generalSkillEquipmentCard is not null)
            return generalSkillEquipmentCard;
        return currentPlayer.Exists() && selectedCardIndex >= 0 && selectedCardIndex < currentPlayer.handCards.Count
            ? currentPlayer.handCards[selectedCardIndex]
            : null;
    }

    /// <summary>Takes back everything that is picked, and with <paramref name="clearSkillModes"/> also what for.</summary>
    public void ResetSelection(bool clearSkillModes)
    {
        if (clearSkillModes)
        {
            generalSkillActive = zhangBaSkillActive = false;
            skillCardIndices.Clear();
        }
        selectedCardIndex = -1;
        generalSkillEquipmentCard = null;
        feedingFishSelection = false;
        discardCardIndices.Clear();
        selectedPlayTargets.Clear();
        if (clearSkillModes)
            Call(RefreshAreaCards);
        Call(UpdateSelectedCardDescription);
        Call(UpdateSkillButtons);
        Call(UpdateConfirmState);
    }
}
