/*
 * Lets picked cards stand for another card, either to answer a pending request or to make a play.
 * Entering a mode drops the earlier selection, raises that mode's flag and redraws; later picks
 * are checked against the request or the possible targets. Confirming takes one of three ways: an
 * answer goes back to the request without a target, a single-card play is completed with a
 * description of the cards and targets, and otherwise the play starts at once as a coroutine. Hand
 * picks are held as indices into the hand, so they mean something only while they match its
 * current order.
 */
namespace Pelwick.Gameplay;

// Cards that serve as others: what a general's skill turns into an attack, two hand cards under 丈八蛇矛, and recasting.
public partial class UI_MainPanel
{
    /// <summary>The attack that the two cards picked for 丈八蛇矛 would make.</summary>
    private ShaCard? zhangBaSha;

    /// <summary>The skill that turns the picked card into another.</summary>
    private string conversionSkill = "";

    private bool IsAnsweringWithSha => handCardSelectionActive && handCardSelectionResponseAs == CardType.Sha;

    /// <summary>武圣, 龙胆 and 双雄: the player picks a card and then, unless it is an answer, a target.</summary>
    private void EnterGeneralSkillMode(string skill)
    {
        if (interactionBusy || !currentPlayer.Exists() || (!handCardSelectionActive && !playPhaseActive))
            return;
        ResetSelection(false);
        generalSkillActive = true;
        conversionSkill = skill;
        SetResponsePrompt(handCardSelectionActive
            ? $"已发动【{skill}】，请选择转化牌"
            : $"【{skill}】：选择可转化的手牌{(skill == "武圣" ? "或装备" : "")}，再选择攻击目标");
        RefreshAreaCards();
        UpdateSkillButtons();
        UpdateConfirmState();
        BringAnswerIntoView();
    }

    private void ExitGeneralSkillMode()
    {
        ResetSelection(true);
        RestorePromptAfterMode();
        UpdateSkillButtons();
    }

    /// <summary>
    /// A pending request wins over the play phase, so leaving a mode in the middle of an answer
    /// shows that request's own prompt again. With neither active, the prompt stays as it is.
    /// </summary>
    private void RestorePromptAfterMode()
    {
        if (handCardSelectionActive)
            SetResponsePrompt(handCardSelectionPrompt);
        else if (playPhaseActive)
            SetResponsePrompt(PlayPrompt);
        BringAnswerIntoView();
    }

    /// <summary>Offers the seat's equipment in the local strip: 武圣 converts that too.</summary>
    public void PopulateGeneralSkillEquipmentArea()
    {
        if (localAreaCards is not { } strip)
            return;
        ClearAreaContainer(strip);
        if (!currentPlayer.Exists())
            return;
        CreateAreaSectionLabel(strip, $"{conversionSkill}\n装备");
        var equipment = currentPlayer.GetEquipmentCards();
        MarkEmpty(strip, equipment);
        foreach (var card in equipment)
        {
            // Equipment that cannot convert stays clickable, but a click on it only previews the
            // card.
            var converts = CanConvertNow(card);
            var face = AddAreaCard(
                strip, card, converts ? () => SelectGeneralSkillEquipment(card) : () => PreviewAreaCard(card),
                converts ? CardAnswer.Answers : CardAnswer.DoesNotAnswer);
            // The strip is rebuilt from nothing on each call, so the highlight has to be set again
            // from the stored pick.
            face.CardItem!.IsSelect = card == generalSkillEquipmentCard;
        }
        FitStrip(strip);
    }

    private void SelectGeneralSkillEquipment(Card card)
    {
        // Checked again at the click, because the state may have changed since the strip was
        // drawn.
        if (Asked != Question.Conversion || interactionBusy || !CanConvertNow(card))
            return;
        // A second click on the picked card starts the same skill's mode over.
        if (card == generalSkillEquipmentCard)
        {
            EnterGeneralSkillMode(conversionSkill);
            return;
        }
        // An equipment pick replaces a hand pick; -1 means that no hand card is selected.
        selectedCardIndex = -1;
        generalSkillEquipmentCard = card;
        if (!handCardSelectionActive)
            PrepareTargets();
        var wanted = Card.GetDisplayName(handCardSelectionResponseAs ?? CardType.Sha);
        SetCardDescription($"{conversionSkill}：将装备区的{card.GetTopLeftText()}【{card.DisplayName}】当【{wanted}】使用或打出");
        RefreshAreaCards();
        UpdateConfirmState();
    }

    /// <summary>Whether the skill turns the card into what is wanted now.</summary>
    private bool CanConvertNow(Card card)
    {
        // A requested type decides alone. Without one, equipment needs at least one legal target,
        // and a hand card goes by the skill's own rule: under 双雄 a kept card must exist and differ
        // in colour, so a kept red card rules out red ones.
        if (handCardSelectionResponseAs is { } type)
            return CanConvertForResponse(currentPlayer, card, type);
        if (currentPlayer!.GetEquipmentCards().Contains(card))
            return GetLegalConversionTargets(card).Count > 0;
        return Expansion16Controller.Has(currentPlayer, "双雄")
            ? currentPlayer.fembrillDuelColorCard is { } kept && kept.Color != card.Color
            : currentPlayer.CanConvertToSha(card);
    }

    private bool CanConfirmConversion(Card? source)
    {
        if (source is null || !currentPlayer.Exists())
            return false;
        // An answer needs no target; a play needs exactly one, so none or two fail the pattern.
        return handCardSelectionResponseAs is { } type
            ? CanConvertForResponse(currentPlayer, source, type)
            : selectedPlayTargets is [var target] && IsLegalConversionTarget(source, target);
    }

    /// <summary>
    /// Needs a source that CanConfirmConversion accepts, since the last two branches read the first
    /// target unchecked. The answer comes first because it may have no target at all.
    /// </summary>
    private void ConfirmConversion(Card source)
    {
        if (handCardSelectionResponseAs is not null)
            AnswerWithHandCard(source);
        else if (singleCardPlayActive)
            CompleteSingleCardPlay(new() { Card = source, IsConvertedSha = true, Targets = [.. selectedPlayTargets] });
        else if (Expansion16Controller.Has(currentPlayer, "双雄"))
            Begin(Resolve(NewGeneralsController.UseFembrillDuel(currentPlayer!, source, selectedPlayTargets[0])));
        else
            Begin(Resolve(currentPlayer!.UseConvertedShaAndWait(source, selectedPlayTargets[0])));
    }

    private string CardPairPrompt => $"丈八蛇矛：选择两张手牌，点击确定视为{(IsAnsweringWithSha ? "打出杀" : "使用杀")}";

    /// <summary>丈八蛇矛: the player picks two hand cards and then, unless they are an answer, a target.</summary>
    public void EnterZhangBaSkillMode()
    {
        if (interactionBusy || !currentPlayer.Exists() || !(IsAnsweringWithSha || playPhaseActive)
            || !currentPlayer.HasEquipment(EquipmentKey.ZhangBaSheMao) || currentPlayer.handCards.Count < 2
            || Expansion16Controller.HandBlocked(currentPlayer))
            return;
        // Remembered before the reset and selected again once the mode is on, so a card picked
        // earlier can carry over.
        var picked = selectedCardIndex;
        ResetSelection(true);
        zhangBaSkillActive = true;
        SetResponsePrompt(CardPairPrompt);
        SetCardDescription("丈八蛇矛：已选择 0/2 张手牌");
        UpdateSkillButtons();
        UpdateConfirmState();
        SelectCard(picked);
    }

    /// <summary>
    /// Pass false for restoreStatus to leave the current prompt standing.
    /// </summary>
    public void ExitZhangBaSkillMode(bool restoreStatus)
    {
        zhangBaSkillActive = false;
        skillCardIndices.Clear();
        selectedPlayTargets.Clear();
        SetCardDescription("");
        if (restoreStatus)
            RestorePromptAfterMode();
        UpdateSkillButtons();
        UpdateConfirmState();
    }

    private void ToggleZhangBaCard(int index)
    {
        // Removing comes first, so a click on a picked card drops it, and a third card is ignored:
        // with 4 and 1 picked, 7 changes nothing, while 4 leaves only 1.
        if (!skillCardIndices.Remove(index) && skillCardIndices.Count < 2)
            skillCardIndices.Add(index);
        SetCardDescription($"丈八蛇矛：已选择 {skillCardIndices.Count}/2 张手牌");
        if (handCardSelectionActive)
            return;

        if (skillCardIndices.Count < 2)
        {
            SetResponsePrompt(CardPairPrompt);
            return;
        }
        // Used at once, the cards count in the order of the hand.
        if (!singleCardPlayActive)
            skillCardIndices.Sort();
        // The first index gives suit and rank. Picks 4 then 1 are sorted to 1, 4, so card 1
        // counts; in a single-card play the click order stays and card 4 counts.
        var first = currentPlayer!.handCards[skillCardIndices[0]];
        zhangBaSha = new(first.suit, first.rank);
        PrepareTargets();
    }

    /// <summary>
    /// Needs two picked indices and, unless it is an answer, a target.
    /// </summary>
    private void ConfirmZhangBa()
    {
        var hand = currentPlayer!.handCards;
        var (first, second) = (hand[skillCardIndices[0]], hand[skillCardIndices[1]]);
        if (IsAnsweringWithSha)
        {
            handCardSelectionResult = currentPlayer.CreateZhangBaResponse(first, second);
            // A null response leaves the request open.
            handCardSelectionResolved = handCardSelectionResult is not null;
            return;
        }

        var target = selectedPlayTargets[0];
        if (singleCardPlayActive)
        {
            CompleteSingleCardPlay(new() { Card = first, SecondCard = second, IsZhangBaSha = true, Targets = [target] });
            return;
        }
        Begin(Resolve(currentPlayer.UseZhangBaAsShaAndWait(first, second, target)));
    }

    /// <summary>铁索连环 can be exchanged for a new card.</summary>
    private IEnumerator RecastSelectedTieSuo()
    {
        // The body runs only when the coroutine is first stepped, so the selection is read then;
        // any other card, or none, ends it without effect.
        if (!interactionBusy && currentPlayer.Exists() && GetSelectedCard() is { type: CardType.TieSuoLianHuan } card)
            yield return Resolve(currentPlayer.RecastCardAndWait(card));
    }
}
