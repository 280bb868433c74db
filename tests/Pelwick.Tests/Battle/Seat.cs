namespace Pelwick.Tests;

/// <summary>One seat as a test speaks of it: what it is, holds, wears and does.</summary>
public sealed class Seat(Battle battle, Player player)
{
    public Player Player => player;

    public Seat Is(GeneralId general)
    {
        Battle.Become(player, general);
        return this;
    }

    public Seat Has(int hp, int? max = null)
    {
        player.maxHP = max ?? player.maxHP;
        player.currentHP = hp;
        return this;
    }

    public Seat Holds(params string[] cards)
    {
        foreach (var card in cards)
            player.handCards.Add(battle.Take(card));
        player.RefreshUI();
        return this;
    }

    public Seat Wears(params string[] cards)
    {
        foreach (var card in cards)
            player.Equip(battle.Take(card));
        return this;
    }

    /// <summary>Lies in the judgment area, the last one placed last.</summary>
    public Seat Faces(params string[] tricks)
    {
        foreach (var trick in tricks)
            player.judgeCards.Add(battle.Take(trick));
        return this;
    }

    public Seat Uses(string card, params int[] on)
    {
        var held = player.handCards.Find(held => held.DisplayName == card)
            ?? throw new ArgumentException($"{player.playerName} does not hold {card}.");
        var targets = on.Length == 0 ? [player] : on.Select(seat => battle[seat].Player).ToList();
        battle.Run(player.UseCardAndWait(held, targets));
        return this;
    }

    /// <summary>The other seat means this one, as with a skill that lets it choose.</summary>
    public Seat Suffers(int damage, int? from = null, DamageNature nature = DamageNature.Normal)
    {
        var source = from is { } seat ? battle[seat].Player : null;
        RoleRules.NoteDamage(player, source);
        battle.Run(player.TakeDamageAndWait(damage, source, nature: nature));
        return this;
    }

    /// <summary>A person plays the seat from now on and gives these answers, in this order; see
    /// <see cref="RecordingPanel.Answers"/>. What is asked beyond them runs out of time.</summary>
    public Seat Answers(params object?[] answers)
    {
        player.isAI = false;
        battle.Turns.LocalPlayer = player;
        foreach (var answer in answers)
            battle.Hud.Answers.Enqueue(answer);
        return this;
    }

    /// <summary>A person plays the seat from now on and lets every question pass.</summary>
    public Seat Declines() => Answers();

    /// <summary>A person plays the seat, and its play phase stays open.</summary>
    public Seat IsPlaying()
    {
        if (!battle.Turns.IsInOwnPlayPhase(player))
        {
            Answers();
            battle.Hud.IsBusy = true;
            battle.Turns.Run(battle.Turns.RunExtraPlayPhase(player, "", unrestricted: false));
            battle.RunUntil(() => battle.Turns.IsInOwnPlayPhase(player));
        }
        return this;
    }

    /// <summary>Starts a skill by its button, in a play phase that stays open.</summary>
    public Seat Presses(string skill)
    {
        IsPlaying();
        Assert.True(Expansion16Controller.CanActivate(player, skill), $"the button {skill} is not lit");
        battle.Run(Expansion16Controller.Activate(player, skill));
        return this;
    }

    /// <summary>A computer seat starts a skill and answers for itself.</summary>
    public Seat Chooses(string skill)
    {
        Assert.True(Expansion16Controller.CanActivate(player, skill), $"{player.playerName} cannot start {skill}");
        battle.Run(Expansion16Controller.Activate(player, skill));
        return this;
    }

    /// <summary>A whole turn and what follows it; a computer seat plays as it likes.</summary>
    public Seat TakesTurn()
    {
        battle.Turns.ResolvingTurnPlayer = player;
        battle.Run(battle.Turns.RunTurn(player));
        battle.Run(battle.Turns.EndTurnSlot(player, hadTurn: true));
        battle.Turns.ResolvingTurnPlayer = null;
        return this;
    }

    public string Hand => string.Join(" ", player.handCards.Select(card => card.DisplayName));
}
