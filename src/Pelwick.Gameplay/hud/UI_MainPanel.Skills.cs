/*
 * Turns a click on a skill's button into an action or a mode of picking cards.
 * ActivateGeneralSkill either runs an expansion skill at once as a coroutine of the match, or
 * enters a mode in which the player first picks a card. Feeding is such a mode too:
 * EnterFeedingMode sets feedingFishSelection, and FeedFish later carries out the choice after
 * checking it again.
 */
namespace Pelwick.Gameplay;

// What a click on a skill's button starts.
public partial class UI_MainPanel
{
    public void ActivateGeneralSkill(int skillIndex)
    {
        if (!currentPlayer.Exists() || interactionBusy || ((IsAsked || cardResolutionActive) && !IsConversionAsked) || IsJudgmentVisible
            || (currentPlayer.pack.busy && !singleCardPlayActive) || Expansion16UI.IsOpen)
            return;

        var skills = Expansion16Controller.DisplaySkills(currentPlayer);
        // The index just past the skills is the feeding button; the range test below then ends the
        // method.
        if (skillIndex == skills.Count)
            EnterFeedingMode();
        if (skillIndex < 0 || skillIndex >= skills.Count || !skills[skillIndex].IsActive)
            return;

        var skill = skills[skillIndex];
        if (singleCardPlayActive && !IsConversion(skill))
            return;
        // Saved before the reset, which drops the selection.
        var picked = selectedCardIndex;
        // Whatever was picked goes, also when the table has changed and the skill is refused.
        ResetSelection(true);
        if (!CanActivateGeneralSkill(skill))
            return;
        if (Expansion16Controller.HasButton(skill.Name))
        {
            // RunBusy ends first and frees the panel; only then does RunActivePlaySkill restart
            // the time if the skill has fired. Begin drops all of it when no human play is being
            // waited for.
            Begin(RunActivePlaySkill(RunBusy(UseExpansionSkill(currentPlayer, skill.Name))));
            return;
        }
        EnterGeneralSkillMode(skill.Name);
        // Only the card that the skill turns comes back.
        SelectCard(picked);
    }

    private static IEnumerator UseExpansionSkill(Player player, string name)
    {
        ResponsePauseTracker.Begin(player, null);
        try
        {
            yield return Expansion16Controller.Activate(player, name);
        }
        finally
        {
            // In a finally block, so that the pause ends even when the skill fails midway.
            ResponsePauseTracker.End(player);
        }
    }

    private Player? FindLivingFish() => currentPlayer.Exists() ? TurnManager.Instance?.FishFor(currentPlayer) : null;

    /// <summary>
    /// Decides both whether the button can be pressed and whether the mode may be entered.
    /// </summary>
    private bool CanFeedFish
        => playPhaseActive && !IsPlayInteractionInProgress && currentPlayer is { fishFedThisPlayPhase: false, handCards.Count: > 0 }
            && FindLivingFish() is not null;

    private void EnterFeedingMode()
    {
        if (!CanFeedFish)
            return;
        ResetSelection(true);
        // From here on IsPlayInteractionInProgress is true, so the update below disables recasting
        // and feeding, while the play time runs on.
        feedingFishSelection = true;
        // The fish is named only when several live and the player could confuse them.
        var fed = TurnManager.Instance!.players.FindAll(TurnManager.IsLivingFish).Count > 1 ? $"蓝色大肥鱼（{FindLivingFish()!.playerName}）" : "蓝色大肥鱼";
        SetResponsePrompt($"【喂食】：选择一张手牌交给{fed}吞食，或点击取消");
        SetCardDescription($"【喂食】\n请选择一张手牌交给{fed}吞食");
        UpdateSkillButtons();
        UpdateConfirmState();
    }

    /// <summary>喂食: once in each of its play phases a seat may give the fish a hand card, and is rewarded by its kind.</summary>
    private IEnumerator FeedFish(Card card)
    {
        // Checked anew, since the table may have changed since the card was picked. CanFeedFish
        // would not do here: it is false while feedingFishSelection is set.
        if (playPhaseActive && !interactionBusy && !cardResolutionActive && currentPlayer is { fishFedThisPlayPhase: false } giver
            && giver.handCards.Contains(card) && FindLivingFish() is { } fish)
            yield return RunBusy(Feed(card, giver, fish));
    }

    private static IEnumerator Feed(Card card, Player giver, Player fish)
    {
        yield return TurnManager.Feed(fish, card, giver);
        // The swallowed trick is resolved completely before the giver draws; other kinds need no
        // further step here.
        if (card.category == CardCategory.Trick)
        {
            yield return fish.ResolveSwallowedTrickAndWait(card);
            yield return giver.DrawCardsAndWait(2);
        }
    }
}
