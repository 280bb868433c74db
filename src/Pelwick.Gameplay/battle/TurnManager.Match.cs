namespace Pelwick.Gameplay;

// The life of a match around its loop: seats, start, end, autoplay.
public partial class TurnManager
{
    /// <summary>The loop, and whatever a seat does beside it.</summary>
    private readonly List<Routine> matchRoutines = [];

    protected override IEnumerator Start()
    {
        while (GameplayScenes.IsSceneLoading)
            yield return null;
        var view = Scene.Find<AuthoredBattleView>();
        while (view.Exists() && !view.IsReady)
            yield return null;

        CachePlayers();
        UI_MainPanel.Instance?.SetCurrentPlayer(LocalPlayer);
    }

    /// <summary>Finds the seats and, once for each battle scene, puts them in order.</summary>
    public void CachePlayers()
    {
        players.RemoveAll(seat => !seat.Exists());
        if (!seatingInitialized)
        {
            if (players.Count <= 1)
                players = [.. Scenes.All<Player>(includeInactive: false).OrderBy(seat => seat.Node.Index)];
            LocalPlayer = FirstHumanSeat();
            EnsurePlayerCount(ModeDefinition.Of(gameMode).Seats);
            AssignSeatsTeamsAndGenerals();
            EnsureUniqueStartingGenerals();
            seatingInitialized = true;
        }
        else if (!LocalPlayer.Exists() || !players.Contains(LocalPlayer))
        {
            LocalPlayer = FirstHumanSeat();
        }

        if (RuntimeBattleLayout.UseSavedSceneLayout)
            Call(() => RuntimeBattleBuilder.RebindSavedPlayerPanels(this));
    }

    private Player? FirstHumanSeat() => players.Find(seat => !seat.isAI) ?? players.FirstOrDefault();

    public void StartGame()
    {
        CachePlayers();
        if (isGameRunning || players.Count < 2 || CardManager.Instance is not { } piles)
            return;

        LogFile.Note($"{ModeDefinition.Of(gameMode).Title}: {string.Join(", ", players.Select(seat => $"{seat.playerName} = {GeneralCatalog.Get(seat.generalId).Name}"))}");
        ForgetSeats();
        piles.InitializeDeck();
        NoteDeck(piles);
        ChooseMatchRules();
        handledDeaths.Clear();
        pendingMaoRevivals.Clear();
        resolvingDyingPlayers.Clear();
        revivingMao = null;
        resolvingMaoRevival = false;

        DealOpeningHands(piles);
        BeginRoundsWith(players[0]);
        firstTurnOfGame = true;
        suppressRoundStart = false;
        matchStartTime = Clock.Time;
        completedMatchSeconds = 0;
        isGameRunning = true;
        AssignRoles();
        // Skills compare a hand with the health, and a role gives some.
        foreach (var seat in players)
            seat.RefreshUI();

        Call(() => BeskornController.Bind(players));
        foreach (var seat in players)
        {
            if (seat.generalId == GeneralId.Rider)
                seat.isAI = true;
        }
        UI_MainPanel.Instance?.SetCurrentPlayer(LocalPlayer);
        RunInMatch(GameLoop());
    }

    protected override void OnDestroy()
    {
        ForgetSeats();
        base.OnDestroy();
    }

    /// <summary>Skills and rules remember seats outside the scene, and each would keep its whole battle in memory.</summary>
    private static void ForgetSeats()
    {
        Expansion16Controller.Reset();
        ResponsePauseTracker.Reset();
        RoleRules.EndIdentityMatch();
    }

    /// <summary>Runs what must not outlive the match.</summary>
    public Routine RunInMatch(IEnumerator body)
    {
        matchRoutines.RemoveAll(routine => routine.IsDone);
        var running = Run(body);
        matchRoutines.Add(running);
        return running;
    }

    /// <summary>Everybody plays a role that the others have to guess. The mode tells before any role is dealt.</summary>
    private bool HasHiddenRoles
        => players.Count >= 3 && (ModeDefinition.Of(gameMode).Play == RoomPlayMode.Identity
            || (gameMode == GameMode.FriendRoom && GameSession.PreparedIdentityRoles.Count > 2));

    private void ChooseMatchRules()
    {
        var mode = ModeDefinition.Of(gameMode);
        identityMatchActive = HasHiddenRoles;
        landlordMatchActive = players.Count == 3 && mode.Play == RoomPlayMode.Landlord;
        teamDeathDrawActive = mode.Play == RoomPlayMode.TeamBattle;
        isTwoAgainstTwo = teamDeathDrawActive && mode.Seats == 4;
    }

    private void DealOpeningHands(CardManager piles)
    {
        var hands = ModeDefinition.Of(gameMode).OpeningHands;
        foreach (var seat in players)
        {
            seat.ResetForNewGame();
            seat.initialHandCount = hands[seat.seatIndex - 1];
            seat.DrawCardsToList(seat.initialHandCount);
        }
        if (gameMode == GameMode.Prologue && LocalPlayer.Exists()
            && piles.DrawRandomMatching(card => Player.IsEquipment(card, EquipmentKey.QingLongYanYueDao)) is { } blade)
        {
            LocalPlayer.Equip(blade);
        }
    }

    private void AssignRoles()
    {
        if (identityMatchActive)
        {
            var lord = RoleRules.AssignRoles(players, GameSession.PreparedIdentityRoles);
            RoleRules.BeginIdentityMatch(players);
            if (lord is not null)
            {
                BeginRoundsWith(lord);
                UI_MainPanel.Instance?.AddLog($"主公是 {lord.playerName}（体力上限 +1）");
            }
        }
        if (landlordMatchActive && LandlordRules.AssignRoles(players) is { } landlord)
        {
            BeginRoundsWith(landlord);
            UI_MainPanel.Instance?.AddLog(
                $"斗地主：{landlord.playerName}为地主（主），体力上限+1，拥有【飞扬】【跋扈】；其余玩家为农民（农）");
            UI_MainPanel.Instance?.AddLog(LandlordRules.Skills);
        }
    }

    private void BeginRoundsWith(Player first)
    {
        roundStartPlayer = first;
        currentPlayerIndex = roundStartPlayerIndex = players.IndexOf(first);
    }

    /// <summary>Ends the match where it stands. Nothing of it asks a question or starts a phase after this.</summary>
    public void StopGame()
    {
        completedMatchSeconds = MatchElapsedSeconds;
        isGameRunning = false;
        // First of all: whatever fails below, nothing of the match goes on behind its result.
        foreach (var routine in matchRoutines)
            routine.Stop();
        foreach (var seat in players)
            seat.pack.quennetReviveRound = -1;
        OpeningHandPhase?.Cancel();
        if (IsLocalAutoplay && LocalPlayer.Exists())
            LocalPlayer.isAI = false;
        IsLocalAutoplay = false;

        SimultaneousResponseWindow.CancelAll();
        ClearAiPlayTimer();

        pendingVictoryCheck = false;
        deathPipelineDepth = 0;
        queuedPlayPhases.Clear();
        cardsOnTheirWay.Clear();
        waitingForHumanTurn = false;
        TrevallicController.Reset();
        ResponsePauseTracker.Reset();
        if (identityMatchActive)
            RoleRules.EndIdentityMatch();
        UI_MainPanel.Instance?.ResetInteractionState();
        VellicorController.Instance?.EndDebates();
    }

    /// <summary>Ends the match as soon as the skill scene or the dying is over that has held up the victory.</summary>
    protected override void LateFrame()
    {
        if (!isGameRunning || !pendingVictoryCheck || SpecialSkillCinematicController.IsBusy || SomebodyIsDying)
            return;
        pendingVictoryCheck = false;
        TryFinishGame();
    }

    /// <summary>Hands the local seat to the computer or back; the running play phase follows at once, and the computer drops
    /// what it was only thinking about.</summary>
    public void SetLocalAutoplay(bool value)
    {
        if (!LocalPlayer.Exists() || (value && (!isGameRunning || !LocalPlayer.IsAlive)))
            return;
        IsLocalAutoplay = value;
        LocalPlayer.isAI = value;
        if (!value && OwnsAiPlayTimer(LocalPlayer) && IsAiUndecided)
            Stop(aiPlayRoutine);
        UI_MainPanel.Instance?.RefreshAll();
        UI_MainPanel.Instance?.AddLog(value ? "已开启托管，人机接管本地玩家" : "已取消托管，恢复手动操作");
    }
}
