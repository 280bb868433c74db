namespace Pelwick.Gameplay;

// The one main loop of a battle: the opening, then one turn slot after another. StopGame ends it wherever it waits.
public partial class TurnManager
{
    private const float BattleStartSeconds = 1.42f;
    private const float IdentityRevealSeconds = 4.5f;
    private const float IdentityFadeSeconds = 0.5f;

    private IEnumerator GameLoop()
    {
        yield return Guarded(Open());
        while (!IsOver())
        {
            var seat = CurrentPlayer!;
            if (BeginsRound(seat))
                yield return Guarded(BeginRound());

            if (seat.IsFlipped)
            {
                if (seat.IsAlive)
                    Call(() => UI_MainPanel.Instance?.AddLog($"{seat.playerName}翻面，跳过本回合"));
                seat.IsFlipped = false;
                yield return Guarded(TrevallicController.OnTurnEnd(seat));
                PassTurnOn();
                continue;
            }

            var hadTurn = seat.IsAlive;
            ResolvingTurnPlayer = hadTurn ? seat : null;
            enemyKillsThisTurn = 0;
            // A dead seat's slot must cost a frame: with everybody dead and a skill scene still playing, the loop
            // would never come to rest.
            yield return hadTurn ? Guarded(RunTurn(seat)) : null;
            yield return Guarded(SettleDeaths());
            yield return Guarded(EndTurnSlot(seat, hadTurn));
            yield return Guarded(SettleDeaths());
            ResolvingTurnPlayer = null;
            enemyKillsThisTurn = 0;

            Call(CheckTable);
            // An error can come after half of the work: what it has left decides.
            Call(() => TakeExtraTurn(seat));
            if (!suppressRoundStart)
                PassTurnOn();
        }
    }

    /// <summary>A death can begin where nothing waits for it, as when a horse is put on. It is settled before the match goes on, and
    /// never beside it: the play phases that it brings would run beside another one.</summary>
    private IEnumerator SettleDeaths() => SomebodyIsDying ? SettleEachDeath() : RunGuardPlayPhases();

    private IEnumerator SettleEachDeath()
    {
        while (SomebodyIsDying && !IsOver())
        {
            foreach (var seat in players.ToArray())
                yield return ResolveDying(seat, allowTrevallicLion: true);
            yield return Expansion16Controller.ResolveDeaths();
            yield return null;
        }
        yield return RunGuardPlayPhases();
    }

    private bool IsOver() => !isGameRunning || TryFinishGame();

    private void PassTurnOn() => currentPlayerIndex = (currentPlayerIndex + 1) % players.Count;

    private IEnumerator Open()
    {
        RunInMatch(Guarded(GameAudioManager.EnsureExists().PrepareBattleVoices(players)));
        SpecialSkillCinematicController.LoadAhead(players);
        if (identityMatchActive && LocalPlayer.Exists())
            yield return Guarded(IdentityRevealRoutine(LocalPlayer));
        OpeningHandPhase = new(players, LocalPlayer);
        yield return Guarded(OpeningHandPhase.Run());
        CombatFeedbackController.PlayBattleStart();
        yield return Wait.RealSeconds(BattleStartSeconds);
        yield return Guarded(Expansion16Controller.OnGameStart());
    }

    /// <summary>Shows the local player its role until it is acknowledged, then fades.</summary>
    private IEnumerator IdentityRevealRoutine(Player local)
    {
        if (BattleWindows.Open<AuthoredIdentityRevealView>("IdentityReveal") is not { } overlay)
            yield break;
        IsRevealingIdentity = true;
        try
        {
            overlay.Show(local.role);
            var closing = Clock.RealTime + IdentityRevealSeconds;
            while (!overlay.Acknowledged && Clock.RealTime < closing)
                yield return null;
            for (var fade = Clock.RealDelta; fade < IdentityFadeSeconds; fade += Clock.RealDelta)
            {
                overlay.SetAlpha(1 - fade / IdentityFadeSeconds);
                yield return null;
            }
        }
        finally
        {
            IsRevealingIdentity = false;
            overlay.Node.Destroy();
        }
    }

    /// <summary>Rounds begin with the first turn and before every slot of the seat that started the first one.</summary>
    private bool BeginsRound(Player seat)
    {
        if (suppressRoundStart)
        {
            suppressRoundStart = false;
            return false;
        }
        return firstTurnOfGame || seat == (roundStartPlayer.OrNone() ?? players[roundStartPlayerIndex]);
    }

    private IEnumerator BeginRound()
    {
        if (!firstTurnOfGame)
        {
            yield return Guarded(ZodazevController.OnRoundEnd());
            yield return Guarded(NewGeneralsController.OnRoundEnd());
            yield return Guarded(VellicorController.Instance?.OnRoundEnd());
        }
        MeituanMouseController.OnRoundStart();
        NewGeneralsController.OnRoundStart();
        yield return Guarded(Expansion16Controller.OnRoundStart());
        yield return Guarded(NewGeneralsController.ChooseRoundSkills());
        GiveGuardMarks();
        firstTurnOfGame = false;
    }

    /// <summary>What follows a turn. Most of it also follows the empty slot of a dead seat.</summary>
    internal IEnumerator EndTurnSlot(Player seat, bool hadTurn)
    {
        if (IsOver())
            yield break;
        yield return Guarded(VellicorController.Instance?.OnTurnEnded(seat));
        if (seat.IsAlive)
            yield return Guarded(BeskornController.OnTurnEnd(seat));
        yield return Guarded(MeituanMouseController.OnTurnEnd(seat));
        yield return Guarded(PardovenController.OnTurnEnd(seat));
        yield return Guarded(KorrimundController.OnTurnEnd(seat));
        yield return Guarded(PardovenController.ResolvePending());
        yield return Guarded(seat.ResolvePoisonEndTurn());
        if (hadTurn)
            yield return Guarded(NewGeneralsController.OnTurnEnd(seat));
        yield return Guarded(TrevallicController.OnTurnEnd(seat));
        if (hadTurn)
        {
            yield return Guarded(Expansion16Controller.OnTurnEnd(seat));
            // The turn is over for whoever was silenced in it. What follows may silence others, until the slot ends.
            FiveTigerRules.ClearSuppression();
            yield return Guarded(FiveTigerRules.TurnEnded(seat));
            // These can kill as well, and a lion that they have sent away comes back with the others of this turn.
            yield return Guarded(TrevallicController.OnTurnEnd(seat));
        }

        if (IsOver())
            yield break;
        if (hadTurn)
            yield return Guarded(Expansion16Controller.RefillEmptyMelonShelter());
        if (IsOver())
            yield break;

        FiveTigerRules.ClearSuppression();
        if (seat.couPenguinMarks > 0)
        {
            seat.couPenguinMarks = 0;
            seat.RefreshUI();
            UI_MainPanel.Instance?.AddLog($"{seat.playerName}回合结束，移除凑企鹅标记");
        }
        // An extra play phase may have fed the fish in the turn of another seat.
        foreach (var fed in players.FindAll(fed => fed.fishShaNoDistance))
        {
            fed.fishShaNoDistance = false;
            fed.RefreshUI();
        }
    }
}
