namespace Pelwick.Gameplay;

// What nobody would do to himself or a friend: plays that skills turn against their own side. The scores do not see them.
public static partial class AiStrategy
{
    private static bool IsBlunder(Player player, Decision play)
    {
        if ((SlotFilledBy(play) is not null && play.Card.IsHorse && HurtsOwnSide(player, play.Card))
            || IsStruckByOwnLightning(player, play) || IsStruckDown(player, play) || KillsBoundCat(player, play)
            || TakesLastMelon(player, play) || KillsLordTooSoon(player, play) || CostsTribute(player, play))
            return true;
        return player.generalId switch
        {
            GeneralId.Beskorn => SlotFilledBy(play) is { } slot && BeskornController.IsExclusive(player.GetEquipment(slot)),
            GeneralId.Cumbrelt => IsStruckStiff(player, play.Card, play.SecondCard) && !(SurvivesStiffness(player, play) && Wins(player, play)),
            _ => false,
        };
    }

    /// <summary>Whoever must not strike this seat may still strike another.</summary>
    private static bool IsWrongTarget(Player player, Card card, Player seat)
        => IsBlunder(player, new() { Card = card, Targets = [seat] });

    private static EquipmentSlot? SlotFilledBy(Decision play) => IsUsedAsItself(play) ? play.Card.Slot : null;

    /// <summary>The card is neither made an attack nor a duel.</summary>
    private static bool IsUsedAsItself(Decision play) => !IsAttack(play) && !play.IsFembrillDuel;

    private static bool IsAimedAt(Decision play, Player seat)
        => play.Targets.Contains(seat) || (IsUsedAsItself(play) && Expansion16Controller.GlobalCard(play.Card));

    private static bool IsSpent(Decision? play, Card card) => card == play?.Card || card == play?.SecondCard;

    /// <summary>The first to be judged by 闪电 is whoever has laid it, and between two it soon comes back.</summary>
    private static bool IsStruckByOwnLightning(Player player, Decision play)
        => IsUsedAsItself(play) && play.Card.type == CardType.ShanDian && Expansion16Controller.Living.Count == 2
            && DeadlyDamage(player) <= TurnManager.LightningDamage && !KeepsRescue(player, play);

    /// <summary>化作沥青 would take a life of the seat itself, or any health of whom it protects.</summary>
    internal static bool HurtsOwnSide(Player wearer, Card horse)
    {
        var struck = new Queue<Player>();
        // A +1 horse takes its wearer away from a neighbour who would hear it, so the answer is as if it were on.
        var worn = wearer.defensiveHorse;
        if (horse.Slot == EquipmentSlot.DefensiveHorse)
            wearer.defensiveHorse = horse;
        try
        {
            Expansion16Controller.NoteWhomHorseHurts(wearer, horse, struck);
        }
        finally
        {
            wearer.defensiveHorse = worn;
        }

        // Whom 赴阉 keeps in play without health has none to lose.
        return Expansion16Controller.Living.Exists(seat => TurnManager.Instance!.Protects(wearer, seat)
            && (NewGeneralsController.DiesOfHorses(seat)
                || (seat is { currentHP: > 0, shieldValue: 0, juMark: 0 } && (seat != wearer || seat.currentHP == 1) && IsStruck(seat))));

        // 对峙 hands the damage on.
        bool IsStruck(Player seat)
            => struck.Contains(seat) || struck.Any(cat => Expansion16Controller.IsBoundTo(cat, seat) || Expansion16Controller.IsBoundTo(seat, cat));
    }

    /// <summary>A spy has lost when the lord dies before the others. Nobody knows whether he can answer a trick through all seats, which
    /// 投入 sends round up to three times.</summary>
    private static bool KillsLordTooSoon(Player player, Decision play)
        => RoleRules.IdentityOwner(player).role == Role.Spy && RoleRules.CurrentLord is { IsAlive: true } lord
            && TurnManager.Instance!.Protects(player, lord)
            && ExpectedDamage(player, play, lord) * (Expansion16Controller.Has(player, "投入") ? 3 : 1) >= DeadlyDamage(lord);

    /// <summary>A turn without a blow still brings cards by 帝王, and only a blow that kills is worth more. Two who wait for each other's
    /// cards would never end the match.</summary>
    private static bool CostsTribute(Player player, Decision play)
        => (IsAttack(play) || Expansion16Controller.DamageCard(play.Card))
            && TurnManager.Instance!.ResolvingTurnPlayer == player && NewGeneralsController.MayCollectTribute(player)
            && !Expansion16Controller.Living.Exists(seat => (seat != player && Expansion16Controller.Has(seat, "帝王"))
                || (IsEnemy(player, seat) && ExpectedDamage(player, play, seat) >= DeadlyDamage(seat)));

    /// <summary>A partner who survives the blow hands it on to the cat, which is the seat itself or a friend.</summary>
    private static bool KillsBoundCat(Player player, Decision play)
    {
        foreach (var cat in TurnManager.Instance!.players)
        {
            if (cat is not { pack.confrontation: { IsAlive: true } partner, IsAlive: true }
                || !Expansion16Controller.Allied(player, cat) || !Expansion16Controller.Has(cat, "Ostravel"))
                continue;
            var damage = ExpectedDamage(player, play, partner);
            if (damage >= DeadlyDamage(cat) && damage < DeadlyDamage(partner))
                return true;
        }
        return false;
    }

    /// <summary>瓜棚 would take the life of its keeper, the seat itself or a friend, when the turn ends, and the seat knows of no card
    /// left that would save him.</summary>
    private static bool TakesLastMelon(Player player, Decision play)
    {
        var turns = TurnManager.Instance!;
        var keeper = turns.players.Find(seat => Expansion16Controller.Has(seat, "瓜棚") && seat.IsAlive && Expansion16Controller.Allied(player, seat));
        if (keeper is null || Wins(player, play))
            return false;
        var living = Expansion16Controller.Living;
        if (living.Exists(seat => Expansion16Controller.Allied(player, seat) && turns.SeesHand(player, seat)
                && seat.handCards.Exists(card => !IsSpent(play, card) && SavesKeeper(seat, card))))
            return false;

        var holders = living.FindAll(seat => seat.pack.melons.Count > 0);
        // Once the melons are gone, only the card that saves him must stay. Whoever dies takes his melons along.
        return holders.Count == 0
            ? SavesKeeper(player, play.Card) || SavesKeeper(player, play.SecondCard)
            : holders.TrueForAll(seat => ExpectedDamage(player, play, seat) >= Math.Min(seat.pack.melons.Count, DeadlyDamage(seat)));

        bool SavesKeeper(Player holder, Card? card) => holder == keeper ? SavesItsHolder(card) : card is { type: CardType.Tao };
    }

    /// <summary>瓜棚 without melons or 鼓舞士气 will leave the seat dying, and only a card in its hand will save it.</summary>
    private static bool FallsWhenTurnEnds(Player player)
        => (player.currentHP == 1 && Expansion16Controller.Has(player, "鼓舞士气"))
            || (Expansion16Controller.Has(player, "瓜棚") && Expansion16Controller.Living.TrueForAll(seat => seat.pack.melons.Count == 0));

    private static bool KeepsRescue(Player player, Decision? play)
        => player.handCards.Exists(card => !IsSpent(play, card) && SavesItsHolder(card));

    internal static bool SavesItsHolder(Card? card) => card is { type: CardType.Tao or CardType.Jiu };

    /// <summary>If nobody answers it, the play ends the battle: the last enemy dies or, for a rebel, the lord.</summary>
    private static bool Wins(Player player, Decision play)
    {
        Player? last = null;
        foreach (var seat in TurnManager.Instance!.players)
        {
            if (!seat.IsAlive || (player.role == Role.Rebel ? seat != RoleRules.CurrentLord : Expansion16Controller.Allied(player, seat)))
                continue;
            if (last is not null)
                return false;
            last = seat;
        }
        return last is { juMark: 0 } && ExpectedDamage(player, play, last) >= DeadlyDamage(last);
    }

    /// <summary>No damage is deadly to whom 九命 or 冰红茶 brings back. Whom 赴阉 keeps in play without health dies of more only in a
    /// duel: there 王之蔑视 ends 赴阉.</summary>
    internal static int DeadlyDamage(Player seat)
    {
        if (TurnManager.HasAnotherLife(seat) || seat.HasEquipment(EquipmentKey.BingHongCha))
            return int.MaxValue;
        return !NewFiveController.Sustained(seat) ? seat.currentHP + seat.shieldValue : Expansion16Controller.Living.Count == 2 ? 1 : int.MaxValue;
    }

    /// <summary>What the play does to the seat if nobody answers it.</summary>
    internal static int ExpectedDamage(Player player, Decision play, Player seat)
    {
        if (seat == player || !IsAimedAt(play, seat))
            return 0;
        if (IsAttack(play))
            return ExpectedShaDamage(player, play.Card, seat, play.IsConvertedSha, wine: play.IsZhangBaSha ? null : play.SecondCard);
        var isStopped = Expansion16Controller.GlobalCard(play.Card) && seat.HasEquipment(EquipmentKey.TengJia);
        if (!Expansion16Controller.DamageCard(play.Card) || isStopped)
            return 0;
        return TrickDamage(player);
    }

    private static int TrickDamage(Player player) => Expansion16Controller.Has(player, "泰山压顶") ? 2 : 1;

    /// <summary>僵直 would strike the seat as soon as these cards have left its hand.</summary>
    public static bool IsStruckStiff(Player player, params IEnumerable<Card?> spent)
    {
        if (player.generalId != GeneralId.Cumbrelt || !Expansion16Controller.Has(player, "僵直"))
            return false;
        var left = player.handCards.Except(spent).Count();
        // A peach is looked at twice: when it is spent and when it has healed.
        var healed = spent.Any(card => card is { type: CardType.Tao }) ? 1 : 0;
        return left < player.handCards.Count && left >= player.currentHP && left <= player.currentHP + healed;
    }

    /// <summary>A duel costs one more if the other seat has any card that may win it.</summary>
    private static bool SurvivesStiffness(Player player, Decision play)
    {
        var mayLose = play.Card.type == CardType.JueDou && play.Targets.Exists(seat => seat.GetAllCardsInAllAreas().Count > 0);
        return player.currentHP + player.shieldValue > NewFiveController.StiffDamage + (mayLose ? 1 : 0);
    }
}
