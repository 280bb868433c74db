namespace Pelwick.Gameplay;

// What nobody would do to himself or a friend: plays that skills turn against their own side. The scores do not see them.
public static partial class AiStrategy
{
    private static bool IsBlunder(Player player, Decision play)
    {
        if (SlotFilledBy(play) is not null && play.Card.IsHorse && KillsOwnSide(player, play.Card))
            return true;
        return player.generalId switch
        {
            GeneralId.Beskorn => SlotFilledBy(play) is { } slot && BeskornController.IsExclusive(player.GetEquipment(slot)),
            GeneralId.OstravelCat => IsKilledByItsOwnBlow(player, play),
            _ => IsStruckStiff(player, play.Card, play.SecondCard),
        };
    }

    private static EquipmentSlot? SlotFilledBy(Decision play) => IsAttack(play) || play.IsFembrillDuel ? null : play.Card.Slot;

    /// <summary>化作沥青 would take a life of the seat itself or of a friend.</summary>
    private static bool KillsOwnSide(Player wearer, Card horse)
    {
        var struck = new Queue<Player>();
        // A +1 horse takes its wearer away from a neighbour who would hear it, so the answer is as if it were on.
        var worn = wearer.defensiveHorse;
        if (horse.Slot == EquipmentSlot.DefensiveHorse)
            wearer.defensiveHorse = horse;
        Expansion16Controller.NoteWhomHorseHurts(wearer, horse, struck);
        wearer.defensiveHorse = worn;

        // Whom 赴阉 keeps in play without health does not die of more damage.
        return Expansion16Controller.Living.Exists(seat => Expansion16Controller.Allied(wearer, seat)
            && (NewGeneralsController.DiesOfHorses(seat) || (seat is { currentHP: 1, shieldValue: 0 } && struck.Contains(seat))));
    }

    /// <summary>A partner who survives the blow hands it on to the cat.</summary>
    private static bool IsKilledByItsOwnBlow(Player cat, Decision play)
    {
        if (!(IsAttack(play) || Expansion16Controller.DamageCard(play.Card))
            || cat.pack.confrontation is not { IsAlive: true } partner || !Expansion16Controller.Has(cat, "Ostravel"))
            return false;
        var damage = IsAttack(play) ? ExpectedShaDamage(cat, play.Card, partner, play.IsConvertedSha) : 1;
        return (play.Targets.Contains(partner) || Expansion16Controller.GlobalCard(play.Card))
            && damage >= cat.currentHP + cat.shieldValue && damage < partner.currentHP + partner.shieldValue;
    }

    /// <summary>僵直 would kill the seat as soon as these cards have left its hand.</summary>
    public static bool IsStruckStiff(Player player, params IEnumerable<Card?> spent)
    {
        if (player.generalId != GeneralId.Cumbrelt || player.currentHP > NewFiveController.StiffDamage || !Expansion16Controller.Has(player, "僵直"))
            return false;
        var left = player.handCards.Except(spent).Count();
        // A peach is looked at twice: when it is spent and when it has healed.
        var healed = spent.Any(card => card is { type: CardType.Tao }) ? 1 : 0;
        return left >= player.currentHP && left <= Math.Min(player.currentHP + healed, NewFiveController.StiffDamage);
    }
}
