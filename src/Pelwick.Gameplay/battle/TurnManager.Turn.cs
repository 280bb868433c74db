/*
 * Plays one seat's turn as a chain of coroutines, with RunTurn waiting for each phase before it
 * starts the next. Deaths are settled between phases, and checks after judgment and play end the
 * turn early for a player who has died. Skip flags on the player are cleared where they take
 * effect, so each costs one phase or turn. inDrawPhase and activePlayPhasePlayer tell the rest of
 * the class which phase runs, and finally blocks reset them.
 */
namespace Pelwick.Gameplay;

// One turn: prepare, judge, draw, play, discard, end.
public partial class TurnManager
{
    public const int CardsDrawnInATurn = 2;

    private const float PhasePause = 0.35f;
    private const float SkippedTurnPause = 0.25f;
    private const float LongPhasePause = 0.5f;

    public IEnumerator RunTurn(Player player)
    {
        yield return StartTurn(player);
        yield return SettleDeaths();
        yield return PreparePhase(player);
        yield return SettleDeaths();
        // Read only after the prepare phase, so the effects at the start of the turn and of that
        // phase still run in a skipped turn.
        if (player.SkipAllPhases)
        {
            // The draw and play flags go too: their phases are not reached, and the flags would
            // otherwise skip something in a later turn.
            player.SkipAllPhases = player.SkipPlayPhase = player.SkipDrawPhase = false;
            UI_MainPanel.Instance?.AddLog($"{player.playerName}跳过本回合所有阶段");
            yield return Wait.Seconds(SkippedTurnPause);
            yield break;
        }
        yield return Wait.Seconds(PhasePause);

        yield return JudgmentPhase(player);
        yield return SettleDeaths();
        // Judgment can kill the player or end the match; without this check the turn would go on
        // to draw cards.
        if (!isGameRunning || !player.IsAlive)
            yield break;
        yield return DrawPhase(player);
        yield return PlayPhase(player);
        yield return SettleDeaths();
        if (!player.IsAlive)
            yield break;
        yield return DiscardPhase(player);
        yield return EndPhase(player);
    }

    private IEnumerator StartTurn(Player player)
    {
        UI_MainPanel.Instance?.AddLog($"—— {player.playerName}的回合 ——");
        player.OnTurnStart();
        yield return Guarded(Expansion16Controller.OnTurnStart(player));
        // Walks a copy, because a bite can take several frames and a change to players meanwhile
        // would break the enumeration.
        foreach (var fish in players.ToArray())
        {
            if (fish != player)
                yield return Guarded(StealABite(fish));
        }
        yield return Guarded(FeastOnHealth(player));
        yield return Guarded(player.ResolveMamaRageStart());
        yield return Guarded(MeituanMouseController.OnTurnStart(player));
        yield return Guarded(PardovenController.OnTurnStart(player));
        yield return Guarded(KorrimundController.OnTurnStart(player));
        yield return Guarded(NewGeneralsController.OnTurnStart(player));
    }

    private IEnumerator PreparePhase(Player player)
    {
        SetTurnPhaseStatus(player, "准备阶段");
        // A player who skips all phases misses this landlord step, while the other prepare effects
        // below still run.
        if (landlordMatchActive && !player.SkipAllPhases)
            yield return Guarded(LandlordRules.Bahu(player));
        yield return Guarded(Expansion16Controller.OnPrepare(player));
        yield return Guarded(VellicorController.Instance?.OnTurnStarted(player));
        yield return Guarded(BeskornController.OnTurnStarted(player));
    }

    private IEnumerator JudgmentPhase(Player player)
    {
        SetTurnPhaseStatus(player, "判定阶段");
        if (landlordMatchActive)
            yield return Guarded(LandlordRules.Feiyang(player));
        // Checked after the landlord step, which may have taken several frames, so that no
        // judgment is resolved for a dead player or a finished match.
        if (!isGameRunning || !player.IsAlive)
            yield break;
        yield return ResolveJudgmentArea(player);
        yield return Guarded(NewFiveController.ResolvePending());
    }

    private IEnumerator DrawPhase(Player player)
    {
        SetTurnPhaseStatus(player, "摸牌阶段");
        CheckNobodyPlays();
        // IsInDrawPhase reads this flag, and reports true only while no extra play phase is
        // running. The finally block clears it even when drawing throws.
        inDrawPhase = true;
        try
        {
            // A skip goes before the general's own way of drawing, and is used up here.
            if (player.SkipDrawPhase)
            {
                player.SkipDrawPhase = false;
                UI_MainPanel.Instance?.SetStatus($"{player.playerName}的回合 · 摸牌阶段（受【兵粮寸断】影响，跳过）");
                UI_MainPanel.Instance?.AddLog($"{player.playerName}跳过摸牌阶段");
            }
            else if (player.generalId == GeneralId.FembrillTollaver)
            {
                yield return Guarded(NewGeneralsController.ResolveFembrillDraw(player));
            }
            else
            {
                List<Card> drawn = [];
                // Both bonuses add to the base of 2, so a frogDrawBonus of 1 alone asks for 3
                // cards. The log counts the drawn list, not the number asked for.
                yield return player.DrawCardsAndWait(CardsDrawnInATurn + player.OrangesThatCount + player.frogDrawBonus, drawn);
                if (drawn.Count > 0)
                    UI_MainPanel.Instance?.AddLog($"{player.playerName}摸 {drawn.Count} 张牌");
            }
        }
        finally
        {
            inDrawPhase = false;
        }
        UI_MainPanel.Instance?.RefreshAll();
        yield return Wait.Seconds(LongPhasePause);
    }

    private IEnumerator PlayPhase(Player player)
    {
        SetTurnPhaseStatus(player, "出牌阶段");
        // Leaves before activePlayPhasePlayer is set, so a skipped phase does not count as an
        // active play phase.
        if (player.SkipPlayPhase)
        {
            player.SkipPlayPhase = false;
            UI_MainPanel.Instance?.SetStatus($"{player.playerName}的回合 · 出牌阶段（受【乐不思蜀】影响，跳过）");
            UI_MainPanel.Instance?.AddLog($"{player.playerName}跳过出牌阶段");
            // The computer would discard at once, and the player may know better.
            if (player == LocalPlayer && player.handCards.Count > player.HandLimit)
                yield return NewGeneralsController.WaitForAiDecision(player);
            yield break;
        }

        // Set before the hooks run, so that IsInOwnPlayPhase is already true for them.
        // forceEndPlayPhase is cleared so that an earlier request to end cannot cut this phase
        // short.
        activePlayPhasePlayer = player;
        forceEndPlayPhase = false;
        try
        {
            yield return Guarded(Expansion16Controller.OnPlayStart(player));
            if (player.generalId == GeneralId.Trevallic)
                yield return Guarded(TrevallicController.OnPlayPhaseStart(player));
            yield return PlayOrFlutter(player);
        }
        finally
        {
            activePlayPhasePlayer = null;
        }
    }

    private IEnumerator DiscardPhase(Player player)
    {
        SetTurnPhaseStatus(player, "弃牌阶段");
        CheckNobodyPlays();
        // Six cards with a limit of 4 give an excess of 2. At zero or below nobody is asked, and
        // DiscardToLimit runs instead.
        var excess = player.handCards.Count - player.HandLimit;
        // After 挥霍 everything goes at the end of the turn: there is nothing to choose.
        if (excess > 0 && !player.extravaganceActiveThisTurn && IsDrivenByHuman(player) && UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.WaitForDiscardSelection(player, excess, UI_MainPanel.DecisionTimeLimit));
        else
            yield return DiscardToLimit(player);
        UI_MainPanel.Instance?.RefreshAll();
        yield return Wait.Seconds(LongPhasePause);
    }

    /// <summary>A computer seat chooses what it gives up; anybody else loses the newest cards.</summary>
    internal IEnumerator DiscardToLimit(Player? player)
    {
        if (!player.Exists())
            yield break;
        // With null or an empty choice from the strategy, a computer seat falls back to the
        // overflow discard.
        if (player.isAI && AiStrategy.ChooseDiscards(player) is { Count: > 0 } chosen)
            yield return player.DiscardCardsAndWait(chosen);
        else
            yield return player.DiscardOverflowCardsAndWait();
    }

    private IEnumerator EndPhase(Player player)
    {
        SetTurnPhaseStatus(player, "结束阶段");
        yield return Guarded(Expansion16Controller.OnEndPhase(player));
        yield return Wait.Seconds(PhasePause);
    }

    /// <summary>
    /// Does nothing without a player or a panel. The local seat is tested before the alliance, so
    /// it is not shown as its own teammate.
    /// </summary>
    private void SetTurnPhaseStatus(Player? player, string phase)
    {
        if (!player.Exists() || UI_MainPanel.Instance is not { } hud)
            return;
        var side = player == LocalPlayer ? "本地玩家" : AreAllies(LocalPlayer, player) ? "队友" : "敌方";
        hud.SetStatus($"{side} {player.playerName}的回合 · {phase}");
    }
}
