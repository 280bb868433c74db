namespace Pelwick.Gameplay;

// A seat at 0 health or below: its own skills, the skills of others, then peaches, asked for from the dying seat onward.
public partial class TurnManager
{
    private static readonly CardType[] RescueOfOthers = [CardType.Tao];
    private static readonly CardType[] RescueOfOneself = [CardType.Tao, CardType.Jiu];

    /// <summary>Some seat's fight for its life is not over, or has not even begun.</summary>
    public bool HasUnresolvedDying
    {
        get
        {
            if (resolvingDyingPlayers.Count > 0)
                return true;
            foreach (var seat in players)
            {
                if (seat.Exists() && (seat.IsDying || seat.currentHP <= 0) && CanStillFall(seat))
                    return true;
            }
            return false;
        }
    }

    /// <summary>Neither dead nor away nor held up by 赴阉.</summary>
    private static bool CanStillFall(Player seat) => !seat.IsDead && !seat.IsLionForm && !NewFiveController.Sustained(seat);

    /// <summary>
    /// Settles the life or death of a seat at 0 health or below; everything that lowers health waits for this.
    /// <paramref name="allowTrevallicLion"/>: Trevallic may leave the table as a lion instead.
    /// </summary>
    public IEnumerator ResolveDying(Player? dying, bool allowTrevallicLion)
    {
        if (!dying.Exists())
            yield break;
        if (dying.maxHP <= 0)
        {
            dying.currentHP = 0;
            HandlePlayerDeath(dying);
            yield return Expansion16Controller.ResolveDeaths();
            yield break;
        }
        if (!CanStillFall(dying) || resolvingDyingPlayers.Contains(dying))
            yield break;
        if (dying.currentHP > 0)
        {
            // The price of a skill has healed it, or an error has cut its rescue short. The match would wait for it for ever.
            if (dying.IsDying)
                dying.LeaveDyingState();
            yield break;
        }

        deathPipelineDepth++;
        try
        {
            // While the rescue runs, new damage leaves the seat to this routine, even during its last waits.
            do
            {
                resolvingDyingPlayers.Add(dying);
                try
                {
                    yield return ResolveDyingCore(dying, allowTrevallicLion);
                }
                finally
                {
                    resolvingDyingPlayers.Remove(dying);
                }
            }
            while (dying.currentHP <= 0 && CanStillFall(dying) && !handledDeaths.Contains(dying));

            yield return Guarded(SkillPresentation.WaitForSpecials());
            yield return Expansion16Controller.ResolveDeaths();
        }
        finally
        {
            deathPipelineDepth = Math.Max(0, deathPipelineDepth - 1);
        }
        yield return RunGuardPlayPhases();
    }

    private IEnumerator ResolveDyingCore(Player dying, bool allowTrevallicLion)
    {
        Expansion16Controller.NoteDying(dying);
        dying.EnterDyingState();

        yield return Guarded(NewFiveController.SustainDying(dying));
        if (NewFiveController.Sustained(dying))
            yield break;

        ZodazevController.OnGuardDying(dying);
        yield return Guarded(ZodazevController.OnDying(dying));
        if (dying.IsDead)
            yield break;

        yield return Guarded(Expansion16Controller.QuennetOnDying(dying));
        if (allowTrevallicLion)
            yield return Guarded(TrevallicController.OnTrevallicDyingDuringOtherTurn(dying));
        if (dying.IsLionForm)
        {
            UI_MainPanel.Instance?.RefreshAll();
            yield break;
        }
        yield return Guarded(BeskornController.OnEnterDying(dying));

        UI_MainPanel.Instance?.ClearProminentPrompt();
        using (ResponsePauseTracker.TrackRescue(dying))
        {
            yield return Expansion16Controller.Rescue(dying);
            yield return RunRescueRounds(dying);
        }

        if (dying.currentHP > 0)
            dying.LeaveDyingState();
        else if (IsFoughtFor(dying))
            HandlePlayerDeath(dying);

        // Whoever falls from here on is fought for when this is over, not beside it.
        resolvingDyingPlayers.Add(dying);
        yield return ResolveLifeTransitions();
        UI_MainPanel.Instance?.RefreshAll();
    }

    /// <summary>
    /// From the dying seat onward everybody may give one card, round after round, until the seat is above 0 health or
    /// everybody has refused it as it is now.
    /// </summary>
    private IEnumerator RunRescueRounds(Player dying)
    {
        var refusals = 0;
        for (var offset = 0; refusals < players.Count && dying.currentHP <= 0 && !dying.IsDead && IsFoughtFor(dying); offset++)
        {
            refusals++;
            var responder = players[(players.IndexOf(dying) + offset) % players.Count];
            if (!CanRescue(responder, dying))
                continue;

            CardType? rescue = null;
            yield return ChooseRescue(responder, dying, type => rescue = type);
            if (rescue is not { } chosen)
                continue;

            // The card can be lost during the responder's thinking pause; only one that was played heals.
            yield return responder.UseResponseCardAndWait(chosen, () =>
            {
                refusals = 0;
                RoleRules.NoteSupport(responder, dying);
                dying.Heal(1);
                if (dying.currentHP > 0)
                    EndFightFor(dying);
            });
        }
    }

    private bool IsFoughtFor(Player dying) => resolvingDyingPlayers.Contains(dying);

    /// <summary>Skills answer the card that has saved the seat, and a blow of theirs brings a dying of its own.</summary>
    private void EndFightFor(Player saved)
    {
        resolvingDyingPlayers.Remove(saved);
        saved.LeaveDyingState();
    }

    private static bool CanRescue(Player responder, Player dying)
        => responder.Exists() && (responder.IsAlive || responder == dying) && !Expansion16Controller.HandBlocked(responder);

    private static CardType[] RescuesOf(Player responder, Player dying) => responder == dying ? RescueOfOneself : RescueOfOthers;

    /// <summary>Partners see each other's hands, and so whether all their cards together would save him.</summary>
    private bool IsLostToPartners(Player dying)
    {
        if (!isTwoAgainstTwo)
            return false;
        // Each card cures one layer of poison or heals one point.
        var cards = players.FindAll(seat => CanRescue(seat, dying) && ArePartners(seat, dying))
            .Sum(seat => seat.handCards.Count(card => RescuesOf(seat, dying).Contains(card.type)));
        return cards < dying.poison + 1 - dying.currentHP;
    }

    private IEnumerator ChooseRescue(Player responder, Player dying, Action<CardType?> completed)
    {
        var allowed = RescuesOf(responder, dying);
        CardType? answer = null;
        bool isHuman;
        do
        {
            isHuman = Expansion16Controller.Human(responder);
            if (isHuman)
            {
                // For an enemy it would read like an order.
                var use = IsKnownFriend(responder, dying) ? "请使用" : "可使用";
                var cure = dying.poison > 0 ? $"清除{dying.poison}层中毒并" : "";
                yield return UI_MainPanel.Instance!.WaitForCardResponse(
                    responder, allowed, type => answer = type,
                    $"是否救援{dying.playerName}？体力值为{dying.currentHP}，需要{cure}回复至1点体力：{use}{UI_MainPanel.NamesOf(allowed)}");
            }
            else if (FindRescue(responder, dying, allowed) is { } found)
            {
                answer = found;
                yield return NewGeneralsController.WaitForAiDecision(responder);
            }
            else
            {
                yield break;
            }
        }
        // Autoplay closes the question with any card that fits, and whoever ends it decides himself whom he saves.
        while (Expansion16Controller.Human(responder) != isHuman);
        completed(answer);
    }

    /// <summary>With what a computer seat saves the dying one, if it wants to.</summary>
    private CardType? FindRescue(Player responder, Player dying, CardType[] allowed)
    {
        // Whoever is dying has nothing to spare, and a skill may yet draw for what he plays.
        if (responder != dying && (!Protects(responder, dying) || IsLostToPartners(dying)))
            return null;
        foreach (var type in allowed)
        {
            if (responder.HasCard(type))
                return type;
        }
        return null;
    }
}
