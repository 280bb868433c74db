namespace Pelwick.Gameplay;

// What skills do when a card was played, a card was put on, and health was regained.
public static partial class Expansion16Controller
{
    /// <summary>After a card was used, or played in answer.</summary>
    public static IEnumerator OnPlayed(Player? p, Card? card, bool used, bool finishNewFive)
    {
        if (!p.Exists() || card is null)
            yield break;

        NewFiveController.NoteResponse(p, card, used);
        ZodazevController.OnPlayed(p, card, used);
        yield return Guarded(DuzuOnPlayed(p, card));

        if (p.IsAlive)
        {
            yield return Guarded(FiveTigerRules.OnPlayed(p, card));
            if (Has(p, "唐笑"))
                yield return Laugh(p, card);
            if (Has(p, "圣爱"))
                yield return Guarded(HolyLove(p, card));
        }

        if (finishNewFive)
            yield return Guarded(NewFiveController.AfterPlayed(p, card));
    }

    /// <summary>Nothing can be asked while a card is being put on: what needs a question waits for the next
    /// <see cref="DrainEquipment"/>.</summary>
    public static void OnEquipped(Player p, Card c)
    {
        NoteWhomHorseHurts(p, c, horseEvents);
        FiveTigerRules.HorseChanged(p, c, true);
        if (c.Color == CardColor.Black && Has(p, "暗力"))
            darkEquipment.Enqueue(p);
    }

    /// <summary>化作沥青 damages these seats as soon as the wearer has the card on. 耄耋 dies of it at once and is not among them.</summary>
    public static void NoteWhomHorseHurts(Player wearer, Card card, Queue<Player> hurt)
    {
        NewFiveController.OnEquipped(wearer, card, hurt);
        if (!card.IsHorse)
            return;
        foreach (var seat in Living)
        {
            if (seat.generalId == GeneralId.OstravelCat)
                hurt.Enqueue(seat);
        }
    }

    public static IEnumerator DrainEquipment()
    {
        if (TurnManager.Instance is { } turns)
            yield return turns.ResolveLifeTransitions();
        // The run that is under way takes the new events too.
        if (drainingEquipment)
            yield break;

        drainingEquipment = true;
        try
        {
            while (darkEquipment.TryDequeue(out var holder))
            {
                if (holder.Exists() && holder.IsAlive)
                    yield return Guarded(OptionalDraw(holder, "暗力", 1));
            }
            while (horseEvents.TryDequeue(out var seat))
            {
                if (seat.Exists() && seat.IsAlive)
                    yield return Guarded(TurnToAsphalt(seat));
            }
        }
        finally
        {
            drainingEquipment = false;
        }
        yield return Guarded(NewFiveController.ResolvePending());
    }
}
