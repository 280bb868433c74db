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
            if (Has(p, "唐笑") && p.pack.laughed.Add(card.category))
            {
                Flash(p, "唐笑");
                yield return p.DrawCardsAndWait(1);
            }
            if (Has(p, "圣爱") && InOwnPlayPhase(p))
            {
                p.pack.love.Add(card.category);
                if (p.pack.love.Count == 3)
                    yield return Guarded(HolyLove(p));
            }
        }

        if (finishNewFive)
            yield return Guarded(NewFiveController.AfterPlayed(p, card));
    }

    /// <summary>Nothing can be asked while a card is being put on: what needs a question waits for the next
    /// <see cref="DrainEquipment"/>.</summary>
    public static void OnEquipped(Player p, Card c)
    {
        NewFiveController.OnEquipped(p, c, horseEvents);
        FiveTigerRules.HorseChanged(p, c, true);
        if (c.Color == CardColor.Black && Has(p, "暗力"))
            darkEquipment.Enqueue(p);
        if (c.Slot is not (EquipmentSlot.OffensiveHorse or EquipmentSlot.DefensiveHorse))
            return;
        foreach (var seat in Living)
        {
            if (seat.generalId == GeneralId.OstravelCat)
                horseEvents.Enqueue(seat);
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

    /// <summary>Ostravel: partners heal together. The mirrored heal is not mirrored again.</summary>
    public static void OnHeal(Player p, int amount)
    {
        if (amount <= 0 || syncingHeal)
            return;
        syncingHeal = true;
        try
        {
            foreach (var holder in Living)
            {
                var partner = holder.pack.confrontation;
                if (!partner.Exists() || !Has(holder, "Ostravel"))
                    continue;
                var mirrored = holder == p ? partner : partner == p ? holder : null;
                if (!mirrored.Exists() || mirrored.IsDead)
                    continue;
                TargetArrow(p, mirrored);
                mirrored.Heal(amount);
            }
        }
        finally
        {
            syncingHeal = false;
        }
    }

    private static IEnumerator HolyLove(Player p)
    {
        p.pack.love.Clear();
        var accepted = false;
        yield return Ask(p, "【圣爱】：已集齐三种类别，是否发动？", answer => accepted = answer);
        if (!accepted)
            yield break;

        Flash(p, "圣爱");
        var effect = -1;
        yield return Choice(p, "【圣爱】：选择效果", ["自己摸三张", "失去1体力，与另一角色各摸两张"], index => effect = index);
        if (effect == 0)
        {
            yield return p.DrawCardsAndWait(3);
        }
        else if (effect == 1)
        {
            Player? other = null;
            yield return PickPlayer(p, Living.FindAll(seat => seat != p), "【圣爱】：选择另一名角色", seat => other = seat, friendly: true);
            if (!other.Exists())
                yield break;
            yield return p.LoseHpAndWait(1);
            if (!p.IsAlive)
                yield break;
            yield return p.DrawCardsAndWait(2);
            if (other.IsAlive)
                yield return other.DrawCardsAndWait(2);
        }
    }

    private static IEnumerator TurnToAsphalt(Player seat)
    {
        Flash(seat, "化作沥青");
        yield return SkillDamage(seat, 1, null, DamageNature.Normal);
        if (seat.generalId == GeneralId.ChouJu && seat.IsAlive)
            yield return seat.DrawCardsAndWait(1);
    }
}
