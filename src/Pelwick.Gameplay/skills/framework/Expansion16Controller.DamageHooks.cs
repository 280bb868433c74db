namespace Pelwick.Gameplay;

// What skills do before damage reaches a seat and after it has.
public static partial class Expansion16Controller
{
    /// <summary>The amount is known, armour and health are untouched. <paramref name="prevented"/> hears false at once and
    /// true when a skill has taken the damage away.</summary>
    public static IEnumerator BeforeDamage(Player p, int amount, Player? source, DamageNature nature, bool ignoreArmor, Action<bool> prevented)
    {
        prevented(false);
        var done = false;

        if (source.Exists() && source != p && source.IsAlive && !IsPassingOn(reflectedDamage)
            && Current?.card is { IsColorless: false } cause && Has(p, "漂泊"))
        {
            yield return Guarded(Reflect(p, amount, source, nature, ignoreArmor, cause.suit, () => done = true));
        }

        var lethal = amount >= 1 && !TurnManager.HasAnotherLife(p)
            && (NewFiveController.Sustained(p) ? NewFiveController.EndsFuyan(p, source) : amount - p.shieldValue >= p.currentHP);
        if (!done && lethal)
        {
            foreach (var q in Living)
            {
                if (q == p || q.pack.sacrificeUsed || !Has(q, "武士道"))
                    continue;
                yield return Guarded(Sacrifice(q, p, () => done = true));
                if (done)
                    break;
            }
        }

        if (done)
            prevented(true);
    }

    /// <summary>After the loss of health and the dying that it brought. <paramref name="oldPartner"/> and
    /// <paramref name="leopardInRange"/> tell how things stood when the damage began.</summary>
    public static IEnumerator AfterDamage(Player p, int amount, Player? source, DamageNature nature, Card? cause, Player? oldPartner, bool? leopardInRange)
    {
        if (amount < 1)
            yield break;
        using var resolution = ResponsePauseTracker.TrackResolution(p, "受伤后技能结算");

        yield return Guarded(PlossenAfterDamage(p, source, cause));
        if (source.Exists() && source != p && source.IsAlive && Has(source, "惩恶"))
            yield return Guarded(ChengE(source));
        yield return Guarded(SnowLeopardAfterDamage(p, source, cause));
        if (source.Exists() && source.IsAlive && p.IsAlive)
            yield return Guarded(LeopardAssault(source, p, leopardInRange));
        if (cause is { SkillOrigin: "乱战" } && source.Exists() && source.IsAlive)
        {
            Log(source, "因【乱战】摸一张牌");
            yield return source.DrawCardsAndWait(1);
        }

        foreach (var seat in Living)
        {
            if (Has(seat, "饮血"))
                TallyBlood(seat, amount);
            if (source.Exists() && seat.pack.decreeTarget == source && cause is not null && Card.IsSha(cause.type))
            {
                Log(seat, "因【天皇诏令】摸一张牌");
                yield return seat.DrawCardsAndWait(1);
            }
        }

        var partner = p.pack.confrontation;
        if (!IsPassingOn(sharedDamage))
            yield return DamagePartners(p, amount, source, nature, oldPartner);

        if (p.IsAlive)
            yield return AnswerAsSurvivor(p, amount, source, partner);
        yield return Guarded(DrainBlood());
    }

    /// <summary>Deals damage that a skill shares or turns back. Until it is settled the skill rests, or two holders would pass it to
    /// and fro for ever; but it answers to a card that is used meanwhile.</summary>
    private static IEnumerator PassOn(Stack<int> passedOn, IEnumerator damage)
    {
        passedOn.Push(frames.Count);
        try
        {
            yield return damage;
        }
        finally
        {
            // A new battle may have emptied it meanwhile.
            passedOn.TryPop(out _);
        }
    }

    private static bool IsPassingOn(Stack<int> passedOn)
        => passedOn.TryPeek(out var usesBefore) && !frames.Skip(usesBefore).Any(use => use.card is not null);

    /// <summary>受到伤害后: the skills of a seat that has survived its damage, and the dying that it brought.</summary>
    private static IEnumerator AnswerAsSurvivor(Player p, int amount, Player? source, Player? partner)
    {
        // Whose partner has just died of the same damage has chosen another already.
        if (Has(p, "Ostravel") && p.pack.confrontation == partner)
        {
            p.pack.confrontation = null;
            yield return Guarded(BindCat(p));
        }
        if (!p.pack.bearYang && source.Exists() && source != p && source.IsAlive && Has(p, "双绷"))
            yield return Guarded(BearYin(p, source));

        for (var point = 0; point < amount && p.IsAlive; point++)
        {
            if (Has(p, "炸鱼"))
                yield return Guarded(BlastFish(p));
            if (Has(p, "神权"))
                yield return Guarded(Prayer(p));
            if (Has(p, "嚼口香糖"))
                yield return Guarded(ChewGum(p));
        }

        if (Has(p, "奇应") && CanPay(p))
            yield return Guarded(ExchangeWithDeck(p));
        yield return Guarded(CopiedAfterDamage(p));
        if (TrevallicController.DancesInTheRain(p))
            yield return OptionalDraw(p, "雨中跳舞", 1);
    }
}
