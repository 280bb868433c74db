namespace Pelwick.Tests;

/// <summary>One seat as a test speaks of it: what it is, holds, wears and does.</summary>
public sealed class Seat(Battle battle, Player player)
{
    public Player Player => player;

    public Seat Is(GeneralId general)
    {
        battle.Become(player, general);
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

    public Seat Suffers(int damage, int? from = null, DamageNature nature = DamageNature.Normal)
    {
        battle.Run(player.TakeDamageAndWait(damage, from is { } source ? battle[source].Player : null, nature: nature));
        return this;
    }

    public string Hand => string.Join(" ", player.handCards.Select(card => card.DisplayName));
}
