namespace Pelwick.Gameplay;

// Death, the ways back from it, and the seats that are called to the table in the middle of a match.
public partial class TurnManager
{
    private const float RevivalPause = 0.35f;

    private static readonly Color NineLivesAmber = new(0.85f, 0.55f, 0.15f);

    public bool HasPendingLifeTransition => resolvingMaoRevival || pendingMaoRevivals.Count > 0;

    /// <summary>The seat is dead for now and comes back with its next life.</summary>
    public bool IsAwaitingLifeTransition(Player? player)
        => player.Exists() && (player == revivingMao || pendingMaoRevivals.Contains(player));

    /// <summary>Settles the death of a seat, once for each of its lives.</summary>
    public void HandlePlayerDeath(Player? defeated)
    {
        if (!defeated.Exists())
            return;
        if (defeated.generalId == GeneralId.NiuLai && defeated.mamaOwner.OrNone() is { } mama)
            TakeAway(mama);
        if (!handledDeaths.Add(defeated))
            return;

        if (defeated.maxHP <= 0)
        {
            defeated.currentHP = 0;
        }
        else if (defeated.generalId == GeneralId.NiuLai && !defeated.mamaOwner.Exists() && !defeated.mamaSpawned)
        {
            ReplaceWithMama(defeated);
            return;
        }

        NewGeneralsController.OnDeath();
        if (defeated.maxHP > 0 && defeated.maoLives > 1 && defeated.generalId == GeneralId.MaoDie
            && Expansion16Controller.Has(defeated, "九命"))
        {
            defeated.maoLives--;
            defeated.maoHaqi = 0;
            pendingMaoRevivals.Enqueue(defeated);
            defeated.MarkDead();
            pendingVictoryCheck = true;
            return;
        }

        defeated.MarkDead();
        Expansion16Controller.QueueDeath(defeated);
        // 坠海 hands them on to another seat.
        if (!Expansion16Controller.Has(defeated, "坠海"))
            Run(defeated.LoseAllCardsToDiscardPileAndWait());
        defeated.roleRevealed = true;

        var killer = defeated.lastDamageSource.OrNone();
        if (killer == defeated)
            killer = null;
        if (killer is not null)
            CreditKill(killer, defeated);

        GameAudioManager.Instance?.PlayDeathVoice(defeated);
        if (killer is not null)
            GameAudioManager.Instance?.PlayKillVoice(killer);
        UI_MainPanel.Instance?.AddLog($"{defeated.playerName}阵亡");

        if (teamDeathDrawActive && IsTeamDeathDrawParticipant(defeated))
            ComfortAllies(defeated);

        pendingVictoryCheck = true;
        if (HasFinalLordDeath)
            TryFinishGame();
    }

    /// <summary>A summoned mother leaves with her child: no reward, no death skill, but no card stays behind.</summary>
    private void TakeAway(Player mama)
    {
        if (!handledDeaths.Add(mama))
            return;
        mama.currentHP = 0;
        mama.MarkDead();
        mama.LoseAllCardsToDiscardPile();
        foreach (var melon in mama.pack.melons)
            mama.MoveToDiscard(melon);
        mama.pack.melons.Clear();
    }

    private void ReplaceWithMama(Player niuLai)
    {
        SkillPresentation.BeginSpecial(niuLai, "妈妈", Player.MotherlyGold);
        niuLai.LoseAllCardsToDiscardPile();

        niuLai.generalId = GeneralId.Mama;
        niuLai.playerName = "妈妈";
        niuLai.maxHP = 8;
        niuLai.ReviveForNewLife(8);
        niuLai.initialHandCount = 4;
        niuLai.mamaOwner = null;
        niuLai.mamaTarget = niuLai.lastDamageSource;
        niuLai.mamaSpawned = true;
        niuLai.huMark = false;
        niuLai.mamaNoDistance = true;
        if (niuLai == LocalPlayer)
            UI_MainPanel.Instance?.SetCurrentPlayer(niuLai);
        niuLai.DrawCards(4, animate: true);
        handledDeaths.Remove(niuLai);

        UI_MainPanel.Instance?.AddLog("牛来阵亡，限定技发动：由妈妈代替出场");
        BattleVfxController.Instance?.PlayRevive(niuLai, "妈妈代替出场");
        niuLai.RefreshUI();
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
            Run(killer.DiscardAllHandAndEquipmentAndWait());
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

    /// <summary>Brings the seats with lives left back to the table, one after another.</summary>
    public IEnumerator ResolveLifeTransitions()
    {
        if (resolvingMaoRevival)
            yield break;

        resolvingMaoRevival = true;
        try
        {
            while (pendingMaoRevivals.TryDequeue(out var next))
            {
                if (!next.Exists())
                    continue;
                revivingMao = next;
                yield return next.LoseAllCardsToDiscardPileAndWait();
                if (UI_MainPanel.Instance.Exists())
                    yield return Wait.RealSeconds(RevivalPause);

                handledDeaths.Remove(next);
                if (next.maxHP < 1)
                {
                    revivingMao = null;
                    HandlePlayerDeath(next);
                    continue;
                }

                next.lastDamageSource = null;
                next.ReviveForNewLife(1);
                SkillPresentation.Activate(next, "九命", NineLivesAmber);
                BattleVfxController.Instance?.PlayRevive(next, "九命·复活");
                yield return next.DrawCardsAndWait(next.initialHandCount);
                yield return Guarded(ZodazevController.AfterDeathResolved(next));
                revivingMao = null;
                UI_MainPanel.Instance?.AddLog($"{next.playerName}发动【九命】，剩余{next.maoLives}条命");
            }
        }
        finally
        {
            revivingMao = null;
            resolvingMaoRevival = false;
        }
    }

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
        player.pack.deathResolved = false;
        player.lastDamageSource = null;
        player.poison = 0;
        player.IsChained = false;
        player.IsFlipped = false;
        player.ClearWineAtTurnEnd();
        player.ReviveForNewLife(hp);
    }

    public void RestoreQuennet(Player? player) => RestoreForSkillRevival(player, player?.maxHP ?? 0);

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
            players.Remove(replaced);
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

    public void SetCurrentPlayerAfterSummon(Player? summoned)
    {
        if (summoned.Exists() && players.Contains(summoned))
            currentPlayerIndex = players.IndexOf(summoned);
    }
}
