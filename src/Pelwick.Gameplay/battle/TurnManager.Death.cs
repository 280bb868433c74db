namespace Pelwick.Gameplay;

// Death, the ways back from it, and the seats that are called to the table in the middle of a match.
public partial class TurnManager
{
    private const int MostSeats = 8;

    /// <summary>Settles the death of a seat, once for each of its lives.</summary>
    public void HandlePlayerDeath(Player? defeated)
    {
        if (!defeated.Exists())
            return;
        if (defeated.generalId == GeneralId.NiuLai && defeated.mamaOwner.OrNone() is { } mama)
        {
            // A summoned mother leaves with her child, and nobody gets a reward for her.
            mama.lastDamageSource = null;
            mama.currentHP = 0;
            HandlePlayerDeath(mama);
        }
        if (!handledDeaths.Add(defeated))
            return;

        if (defeated.maxHP <= 0)
        {
            defeated.currentHP = 0;
        }
        else if (defeated.generalId == GeneralId.NiuLai && !defeated.mamaOwner.Exists() && !defeated.mamaSpawned)
        {
            // An error can come after half of the work: what it has left decides, here and below.
            Call(() => ReplaceWithMama(defeated));
            if (defeated.IsAlive)
            {
                handledDeaths.Remove(defeated);
                return;
            }
        }

        Call(NewGeneralsController.OnDeath);
        Call(() => LoseOneOfNineLives(defeated));
        if (pendingMaoRevivals.Contains(defeated))
            return;

        defeated.MarkDead();
        UI_MainPanel.Instance?.AddLog($"{defeated.playerName}阵亡");
        Expansion16Controller.QueueDeath(defeated);
        // 坠海 hands them on to another seat. Their flight outlives the match that this death may end.
        if (!Expansion16Controller.Has(defeated, "坠海"))
            cardsOnTheirWay.Add(Run(defeated.LetGoOfAllCards()));
        defeated.roleRevealed = true;

        var killer = defeated.lastDamageSource.OrNone();
        if (killer == defeated)
            killer = null;
        if (killer is not null)
            CreditKill(killer, defeated);

        GameAudioManager.Instance?.PlayDeathVoice(defeated);
        if (killer is not null)
            GameAudioManager.Instance?.PlayKillVoice(killer);

        if (teamDeathDrawActive && IsTeamDeathDrawParticipant(defeated))
            ComfortAllies(defeated);

        pendingVictoryCheck = true;
        if (HasFinalLordDeath)
            TryFinishGame();
    }

    /// <summary>A death moves cards while the caller goes on. Whoever settles it waits for them, and then for the skills that answer
    /// to a changed hand.</summary>
    public IEnumerator WaitForCardsOfTheDead()
    {
        while (cardsOnTheirWay.Count > 0)
        {
            var cards = cardsOnTheirWay[0];
            yield return cards;
            cardsOnTheirWay.Remove(cards);
        }
        yield return Guarded(PardovenController.ResolvePending());
    }

    private void CreditKill(Player killer, Player defeated)
    {
        killer.killCount++;
        if (killer.pack.shiPinUsed && Expansion16Controller.Has(killer, "势拼"))
            killer.pack.shiPinResetPending = true;
        if (killer == ResolvingTurnPlayer && IsEnemyForKillStreak(killer, defeated))
        {
            enemyKillsThisTurn++;
            CombatFeedbackController.PlayKillFeedback(enemyKillsThisTurn);
        }

        if (!identityMatchActive || !killer.IsAlive)
            return;
        if (killer.role == Role.Lord && defeated.role == Role.Loyalist)
        {
            cardsOnTheirWay.Add(Run(killer.LetGoOfHandAndEquipment()));
            UI_MainPanel.Instance?.AddLog("主公误杀忠臣，弃置所有手牌和装备牌");
        }
        else if (defeated.role == Role.Rebel)
        {
            killer.DrawCards(3, animate: true);
            UI_MainPanel.Instance?.AddLog($"{killer.playerName} 杀死反贼，摸三张牌");
        }
    }

    private void ComfortAllies(Player defeated)
    {
        foreach (var ally in GetAllies(defeated))
        {
            if (!ally.IsAlive || !IsTeamDeathDrawParticipant(ally))
                continue;
            ally.DrawCards(1, animate: true);
            UI_MainPanel.Instance?.AddLog($"{ally.playerName}因队友阵亡摸一张牌");
        }
    }

    /// <summary>Summoned seats neither cause nor receive the draw at a partner's death.</summary>
    public static bool IsTeamDeathDrawParticipant(Player? player)
        => player.Exists() && player.generalId != GeneralId.Rider && !player.riderOwner.Exists()
            && (player.generalId != GeneralId.Mama || !player.mamaOwner.Exists());

    /// <summary>A skill brings a dead seat back, free of what burdened it.</summary>
    public void RestoreForSkillRevival(Player? player, int hp)
    {
        if (!player.Exists())
            return;

        player.pack.quennetReviveRound = -1;
        if (player.maxHP <= 0)
        {
            player.currentHP = 0;
            HandlePlayerDeath(player);
            return;
        }

        handledDeaths.Remove(player);
        player.pack.deathResolved = player.pack.lastWeaponSpent = false;
        player.lastDamageSource = null;
        player.poison = 0;
        player.IsChained = false;
        player.IsFlipped = false;
        // It may have died between the judgment of a trick and the phase that the trick had taken from it.
        player.SkipDrawPhase = player.SkipPlayPhase = false;
        player.ClearWineAtTurnEnd();
        player.ReviveForNewLife(hp);
    }

    public void RestoreQuennet(Player? player) => RestoreForSkillRevival(player, player?.maxHP ?? 0);

    /// <summary>There is a free place, or one that nobody will come back to.</summary>
    public bool HasRoomForSummon => players.Count < MostSeats || players.Exists(CanReuseSummonSeat);

    /// <summary>Brings a computer seat to the table that fights for its owner and plays after him. At a full table it takes the
    /// place of a dead seat; without one nobody comes.</summary>
    public Player? Summon(Player owner, GeneralId general, int hand)
    {
        if (!HasRoomForSummon)
            return null;
        var replaced = players.Count < MostSeats ? null : players.Find(CanReuseSummonSeat);
        var place = replaced?.seatIndex ?? owner.seatIndex % MostSeats + 1;
        foreach (var seat in players)
        {
            if (replaced is null && seat.seatIndex >= place)
                seat.seatIndex++;
        }

        var summoned = new Node($"{general}_{place}", Node).Add<Player>();
        summoned.generalId = general;
        summoned.ResetForNewGame();
        summoned.NameBySeat(summoned.General.Name);
        summoned.isAI = true;
        summoned.seatIndex = place;
        summoned.teamId = owner.teamId;
        summoned.initialHandCount = hand;
        summoned.DrawCards(hand, animate: false);

        if (replaced is null && place <= players.Count)
            TellWhoMovedOn(summoned, place, players.Count);
        InsertSummonedPlayerAfter(owner, summoned, replaced);
        NameMothers();
        Call(() => RuntimeBattleBuilder.AddOrReplacePlayerPanel(replaced, summoned));
        BattleVfxController.Instance?.PlaySummon(owner, summoned);
        return summoned;
    }

    /// <summary>Seats are called by their numbers, so whoever reads older lines of the log has to know.</summary>
    private static void TellWhoMovedOn(Player newcomer, int first, int last)
    {
        static string Places(int from, int to) => from == to ? $"{from}号位" : $"{from}至{to}号位";
        UI_MainPanel.Instance?.AddLog($"{newcomer.General.Name}坐到{first}号位，原{Places(first, last)}顺延为{Places(first + 1, last + 1)}");
    }

    /// <summary>Whether a summoned seat may take the place of this one: dead, and nothing will bring it back.</summary>
    public bool CanReuseSummonSeat(Player? player)
        => player.Exists() && player.IsDead && player != LocalPlayer && player.generalId != GeneralId.Quennet
            && !Expansion16Controller.Has(player, "坠海") && !Expansion16Controller.HasPendingDeath(player)
            && !ZodazevController.ReservesRevivalSeat(player) && !IsAwaitingLifeTransition(player);

    /// <summary>
    /// Puts a summoned seat into the turn order, by the seat number that its skill has given it. Whoever is playing
    /// keeps the turn, and the round still starts where it did.
    /// </summary>
    public void InsertSummonedPlayerAfter(Player? anchor, Player? summoned, Player? replaced)
    {
        if (!summoned.Exists())
            return;

        // A replaced seat can be the one whose slot is running: the newcomer takes over its place.
        var current = CurrentPlayer;
        if (current is null || current == replaced)
            current = summoned;
        if (replaced is not null)
        {
            players.Remove(replaced);
            // What a dead seat still had for itself is nobody's now.
            foreach (var card in (Card[])[.. replaced.personalDrawPile, .. replaced.personalDiscardPile])
                CardManager.Instance?.Discard(card);
        }
        players.Add(summoned);
        players.Sort((left, right) => left.seatIndex.CompareTo(right.seatIndex));

        currentPlayerIndex = players.IndexOf(current);

        if (roundStartPlayer is not null)
            roundStartPlayerIndex = players.IndexOf(roundStartPlayer);
        if (roundStartPlayerIndex < 0)
        {
            roundStartPlayerIndex = 0;
            roundStartPlayer = players[0];
        }
    }

    // Nothing here calls what follows.
    public void SetCurrentPlayerAfterSummon(Player? summoned)
    {
        if (summoned.Exists() && players.Contains(summoned))
            currentPlayerIndex = players.IndexOf(summoned);
    }
}
