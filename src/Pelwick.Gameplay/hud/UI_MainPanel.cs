namespace Pelwick.Gameplay;

/// <summary>The battle screen: the local hand, the questions that the rules ask, flights and the log.</summary>
public class UI_MainPanel : Singleton<UI_MainPanel>
{
    /// <summary>The seats at which the arrows of a played card point.</summary>
    public static List<Player> GetAnimationTargets(Card card, Player owner, List<Player>? explicitTargets) => explicitTargets ?? [];

    public virtual void AddLog(string? message)
    {
    }

    public virtual void RefreshAll()
    {
    }

    public virtual void SetStatus(string? message)
    {
    }

    public virtual void SetCurrentPlayer(Player? player)
    {
    }

    public virtual void BeginPlayPhase()
    {
    }

    public virtual void EndPlayPhase()
    {
    }

    public virtual void OnEndTurnClick()
    {
    }

    public virtual bool HasUncommittedPlaySkill => false;

    public virtual bool IsLocalPlayerPrompted => false;

    public virtual bool ShouldPauseHumanPlayTimer => false;

    /// <summary>Discarded cards are on their way to the pile.</summary>
    public virtual bool IsDiscardAnimationActive => false;

    public virtual float DecisionDeadline(float duration) => SpecialSkillCinematicController.DecisionTime + duration;

    public virtual void SetProminentPrompt(string? message)
    {
    }

    public virtual void ClearProminentPrompt()
    {
    }

    public virtual IEnumerator ShowEffectPrompt(string? message, float duration)
    {
        yield break;
    }

    public virtual void StartActorPhaseTimer(Player player, float duration, float elapsed)
    {
    }

    public virtual void StopActorPhaseTimer(Player? player = null)
    {
    }

    public virtual void StopPhaseTimer(bool clear)
    {
    }

    public virtual Action SuspendPlayInteraction(bool refreshCards) => () => { };

    public virtual IEnumerator ShowJudgment(Player actor, string reason, string rule, Card card, string result)
    {
        yield break;
    }

    public virtual IEnumerator AnimatePlayedCard(Card card, Player owner, int sourceIndex, List<Player>? targets = null)
    {
        yield break;
    }

    public virtual IEnumerator AnimateDiscardedCard(Card card, Player? owner, int sourceIndex)
    {
        yield break;
    }

    public virtual IEnumerator AnimateDiscardedCards(List<Card> cards, Player? owner, List<int> sourceIndices)
    {
        yield break;
    }

    public virtual IEnumerator AnimateTransferredCard(Card card, Player sourceOwner, Player receiver, bool reveal)
    {
        yield break;
    }

    public virtual IEnumerator AnimateTransferredCards(List<Card> cards, Player sourceOwner, Player receiver, bool reveal)
    {
        yield break;
    }

    public virtual IEnumerator AnimateGainedCard(Card card, Player receiver, bool reveal)
    {
        yield break;
    }

    public virtual IEnumerator AnimateDrawCardsRoutine(Player receiver, List<Card> cards, bool? revealOverride = null)
    {
        yield break;
    }

    public virtual void PlayDrawAnimation(Player receiver, List<Card> cards)
    {
    }

    public virtual IEnumerator AnimateRevealedHandCard(Card card, Player owner)
    {
        yield break;
    }

    public virtual IEnumerator AnimateEquippedCard(Card card, Player owner)
    {
        yield break;
    }

    public virtual IEnumerator AnimateRecastCard(Card card, Player owner, int sourceIndex)
    {
        yield break;
    }

    public virtual IEnumerator AnimateCardIntoSwallowedArea(Card card, Player sourceOwner, Player fish)
    {
        yield break;
    }

    public virtual IEnumerator AnimateCardIntoGeneralPile(Card card, Player owner, bool concealed)
    {
        yield break;
    }

    public virtual IEnumerator AnimateCardToDeck(Card card, Player owner, bool bottom)
    {
        yield break;
    }

    public virtual IEnumerator WaitForDiscardSelection(Player player, int count, float duration)
    {
        yield break;
    }

    public virtual IEnumerator WaitForCardResponse(Player player, float duration, CardType[] allowedTypes, Action<CardType?> completed, string? prompt = null, bool manageTimer = true)
    {
        completed(null);
        yield break;
    }

    public virtual IEnumerator WaitForHandCardSelection(Player player, Func<Card, bool>? filter, string prompt, bool canCancel, float duration, Action<Card?> completed, CardType? responseAs = null)
    {
        completed(null);
        yield break;
    }

    public virtual IEnumerator WaitForOptionalAction(string prompt, float duration, Action<bool> completed)
    {
        completed(false);
        yield break;
    }

    public virtual IEnumerator WaitForAreaCardSelection(Player target, string actionText, Action<Card?> completed, Func<Card, bool>? filter = null, bool removeSelected = false)
    {
        completed(null);
        yield break;
    }

    public virtual IEnumerator WaitForHorseSelection(Player target, Action<Card?> completed)
    {
        completed(null);
        yield break;
    }

    public virtual IEnumerator WaitForOwnDiscardableCardsSelection(Player player, int count, string prompt, float duration, Action<List<Card>> completed, Func<Card, bool>? filter = null)
    {
        completed([]);
        yield break;
    }

    public virtual IEnumerator WaitForCardPoolSelection(List<Card> cards, string prompt, Action<Card?> completed, HarvestChoicePanel? publicPanel = null)
    {
        completed(null);
        yield break;
    }

    public virtual IEnumerator WaitForChoices(string prompt, List<string> options, float duration, Action<int> completed)
    {
        completed(-1);
        yield break;
    }

    public virtual IEnumerator SelectSkillCards(Player owner, List<Card> pool, string prompt, int min, int max, bool differentSuits, Action<List<Card>> done, Func<Card, bool>? canSelect = null, Action<bool>? confirmed = null)
    {
        done([]);
        yield break;
    }

    public virtual IEnumerator WaitForPlayerSelection(Func<Player, bool> filter, string prompt, float duration, Action<Player?> completed, bool allowDeadController = false, bool secret = false)
    {
        completed(null);
        yield break;
    }
}
