namespace Pelwick.Gameplay;

// The computer's play phase: a driver that watches the clock, and beside it the routine that thinks and plays.
public partial class TurnManager
{
    /// <summary>From this many 蛙志 marks on, a computer seat spends them on its side.</summary>
    private const int FrogWillWorthSpending = 4;

    private static readonly Color RiderBlue = new(0.2f, 0.75f, 0.95f);

    private IEnumerator RunAiPlayPhase(Player player)
    {
        var depth = extraPlayDepth;
        aiPlayTimerOwner = player;
        aiPlayTimeRemaining = PlayPhaseSeconds;
        aiPlayDecisionDepth = 0;
        ShowTimer(player, 1, visible: true);
        aiPlayRoutine = RunInMatch(RunAiPlayActions(player));
        try
        {
            while (isGameRunning)
            {
                if (extraPlayDepth != depth)
                {
                    yield return null;
                    continue;
                }
                if (aiPlayRoutine is not { IsDone: false })
                    yield break;

                AdvanceAiPlayTimer(Clock.Delta);
                ShowTimer(player, aiPlayTimeRemaining / PlayPhaseSeconds,
                    visible: aiPlayResolutionDepth == 0 && !ResponsePauseTracker.IsWaitingForOtherThan(player));
                if (AiPlayTimedOut(player))
                {
                    forceEndPlayPhase = true;
                    UI_MainPanel.Instance?.AddLog($"{player.playerName}出牌超时，自动结束出牌阶段");
                    yield break;
                }
                yield return null;
            }
        }
        finally
        {
            ClearAiPlayTimer();
        }
    }

    /// <summary>Only the owner's own thinking costs time, and only while nothing else holds up the table.</summary>
    public void AdvanceAiPlayTimer(float seconds)
    {
        if (!aiPlayTimerOwner.Exists() || aiPlayDecisionDepth == 0 || aiPlayResolutionDepth > 0
            || SpecialSkillCinematicController.IsBusy || ShouldHoldPlayForDeathSkills
            || ResponsePauseTracker.IsWaitingForOtherThan(aiPlayTimerOwner))
        {
            return;
        }
        aiPlayTimeRemaining = Math.Max(0, aiPlayTimeRemaining - seconds);
    }

    /// <returns>Whether the seat thinks on the clock of its play phase.</returns>
    public bool BeginAiPlayDecision(Player? player)
    {
        if (!OwnsAiPlayTimer(player))
            return false;
        aiPlayDecisionDepth++;
        return true;
    }

    public void EndAiPlayDecision(Player? player)
    {
        if (OwnsAiPlayTimer(player))
            aiPlayDecisionDepth = Math.Max(0, aiPlayDecisionDepth - 1);
    }

    public bool AiPlayTimedOut(Player? player) => OwnsAiPlayTimer(player) && aiPlayTimeRemaining <= 0;

    public void ResetAiPlayTimer(Player? player)
    {
        if (OwnsAiPlayTimer(player))
            aiPlayTimeRemaining = PlayPhaseSeconds;
    }

    private bool OwnsAiPlayTimer(Player? player) => player.Exists() && player == aiPlayTimerOwner;

    /// <summary>Stops the computer's play with everything that it waits for.</summary>
    private void ClearAiPlayTimer()
    {
        var playing = aiPlayRoutine;
        aiPlayRoutine = null;
        Stop(playing);
        ShowTimer(aiPlayTimerOwner, 0, visible: false);
        aiPlayTimerOwner = null;
        aiPlayDecisionDepth = 0;
        aiPlayResolutionDepth = 0;
    }

    private bool CanContinueAiPlay(Player? player)
        => isGameRunning && player.Exists() && player.IsAlive && !forceEndPlayPhase && !IsDrivenByHuman(player);

    private IEnumerator RunAiPlayActions(Player player)
    {
        // An extra play phase puts this routine's handle aside, so the handle has to be known before the first play.
        yield return null;
        if (!CanContinueAiPlay(player))
            yield break;
        UI_MainPanel.Instance?.SetStatus($"{player.playerName}出牌阶段");

        if (VellicorController.Instance is { } vellicor && vellicor.ShouldSaveForXiaoYao(player))
        {
            UI_MainPanel.Instance?.AddLog($"{player.playerName}保留不出牌的条件，准备发动【逍遥游】");
            yield break;
        }
        if (player.frogWill >= FrogWillWorthSpending && VerEzController.CanUseJoy(player))
        {
            yield return Guarded(VerEzController.UseJoy(
                player, players.FindAll(seat => seat.Exists() && seat.IsAlive && AreAllies(player, seat))));
            ResetAiPlayTimer(player);
        }
        yield return TryAiFeedFish(player);
        yield return PlayAiCards(player);

        if (BattleVfxController.Instance is { } effects)
            yield return Guarded(effects.WaitForTargetArrows());
        UI_MainPanel.Instance?.StopActorPhaseTimer(player);
    }

    private IEnumerator PlayAiCards(Player player)
    {
        var failedCards = new HashSet<Card>();
        var chaseDecided = player.generalId != GeneralId.Rider;
        while (CanContinueAiPlay(player))
        {
            while (ShouldHoldPlayForDeathSkills)
                yield return null;
            if (!CanContinueAiPlay(player))
                yield break;
            yield return Guarded(Expansion16Controller.AiAct(player));
            if (!CanContinueAiPlay(player))
                yield break;

            var decision = AiStrategy.ChoosePlayAction(player, failedCards);
            if (!chaseDecided && (decision is null || IsAttack(decision)))
            {
                chaseDecided = true;
                if (decision is not null && player.handCards.Find(card => Card.IsSha(card.type)) is { } sha
                    && MeituanMouseController.GetAttackTarget(player) is { } prey && player.CanPlayCard(sha, prey))
                {
                    yield return Chase(player, sha, prey);
                    continue;
                }
            }
            if (decision is null)
                yield break;

            yield return NewGeneralsController.WaitForAiDecision(player);
            if (!CanContinueAiPlay(player))
                yield break;

            // A refused play leaves its card where it was: in the hand, or worn when worn equipment was to be an attack.
            var card = decision.Card;
            var wasInHand = player.handCards.Contains(card);
            yield return ResolveAiPlayCard(player, CarryOut(player, decision));
            if (wasInHand ? player.handCards.Contains(card) : player.GetEquipmentCards().Contains(card))
            {
                failedCards.Add(card);
            }
            else
            {
                failedCards.Clear();
                ResetAiPlayTimer(player);
            }
        }
    }

    private static bool IsAttack(AiStrategy.Decision decision)
        => decision.IsConvertedSha || decision.IsZhangBaSha || Card.IsSha(decision.Card.type);

    /// <summary>A rider's first attack of the phase goes to whoever has eaten its owner's deliveries.</summary>
    private IEnumerator Chase(Player rider, Card sha, Player prey)
    {
        yield return NewGeneralsController.WaitForAiDecision(rider);
        if (!CanContinueAiPlay(rider))
            yield break;
        SkillPresentation.Activate(rider, "追击", RiderBlue);
        yield return ResolveAiPlayCard(rider, rider.UseCardAndWait(sha, prey));
        ResetAiPlayTimer(rider);
    }

    private static IEnumerator CarryOut(Player player, AiStrategy.Decision decision)
    {
        var card = decision.Card;
        var target = decision.Targets.FirstOrDefault();
        if (decision.IsRecast)
            return player.RecastCardAndWait(card, allowAnyHandCard: false);
        if (decision.IsFembrillDuel)
            return NewGeneralsController.UseFembrillDuel(player, card, target);
        if (decision.IsZhangBaSha)
            return player.UseZhangBaAsShaAndWait(card, decision.SecondCard, target, ignoreUsageLimit: false);
        if (decision.IsConvertedSha)
            return player.UseConvertedShaAndWait(card, target, ignorePlayPhaseLimit: false);
        return player.UseCardAndWait(card, decision.Targets);
    }

    /// <summary>While a card of the seat takes its effect, the seat's time stands still.</summary>
    private IEnumerator ResolveAiPlayCard(Player player, IEnumerator action)
    {
        aiPlayResolutionDepth++;
        ResetAiPlayTimer(player);
        try
        {
            yield return action;
        }
        finally
        {
            aiPlayResolutionDepth = Math.Max(0, aiPlayResolutionDepth - 1);
        }
    }

    /// <summary>喂食: once in a play phase a seat may give the fish one hand card to swallow.</summary>
    private IEnumerator TryAiFeedFish(Player player)
    {
        if (!player.IsAlive || player.fishFedThisPlayPhase || player.handCards.Count == 0)
            yield break;
        var fish = players.Find(seat => seat.Exists() && seat.IsAlive && seat.generalId == GeneralId.BlueBigFatFish);
        if (fish is null || ChooseFishFood(player, fish) is not { } food)
            yield break;

        yield return NewGeneralsController.WaitForAiDecision(player);
        if (!player.IsAlive || !fish.IsAlive || !player.handCards.Contains(food) || !fish.SwallowCard(food, player))
            yield break;

        ResetAiPlayTimer(player);
        player.fishFedThisPlayPhase = true;
        if (food.category == CardCategory.Equipment)
            player.fishShaNoDistance = true;
        else if (food.category == CardCategory.Trick)
            yield return player.DrawCardsAndWait(2);

        if (UI_MainPanel.Instance is { } hud)
        {
            hud.AddLog($"{player.playerName}发动【喂食】，将一张牌交给{fish.playerName}吞食");
            yield return Guarded(hud.AnimateCardIntoSwallowedArea(food, player, fish));
        }
        if (food.category == CardCategory.Trick)
            yield return fish.ResolveSwallowedTrickAndWait(food);
    }

    /// <summary>A friend gives what the fish can use; an enemy pays only to reach the fish with an attack.</summary>
    private Card? ChooseFishFood(Player player, Player fish)
    {
        if (AreAllies(player, fish))
            return player.handCards.Find(card => card.category != CardCategory.Basic) ?? player.handCards[0];

        var canAttack = player.handCards.Exists(card => Card.IsSha(card.type)
            ? player.CanPlayCard(card, fish)
            : player.CanConvertToSha(card) && player.CanUseConvertedSha(card, fish, ignorePlayPhaseLimit: false));
        return canAttack
            ? player.handCards.Find(card => card is { category: CardCategory.Equipment, Color: CardColor.Black })
            : null;
    }
}
