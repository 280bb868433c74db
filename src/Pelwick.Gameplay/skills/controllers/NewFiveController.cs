namespace Pelwick.Gameplay;

/// <summary>When the skills of Cumbrelt, ChouJu, NaiNiuMao and TaiDi have their turn, and in which order; what they do lies in the
/// generals' files.</summary>
public static partial class NewFiveController
{
    /// <summary>Whoever moves a card asks for pending skills; the run that is under way sees to all of them.</summary>
    private static bool resolving;

    public static void Reset() => resolving = false;

    public static IEnumerator GameStart()
    {
        foreach (var seat in Expansion16Controller.Living)
        {
            if (Owns(seat, GeneralId.NaiNiuMao))
                yield return Guarded(OfferFuyan(seat));
        }
        yield return ResolvePending();
    }

    /// <summary>After every change of a hand, and at the start of every turn.</summary>
    public static void Observe(Player p) => CompareHandWithHealth(p);

    public static void NoteDiscard(Card c) => CollectSuit(c);

    /// <summary>僵直 and 驱车 strike between the steps of the rules, one after another, until none is left.</summary>
    public static IEnumerator ResolvePending() => resolving || NextPending() is null ? Guarded(null) : ResolveEach();

    private static IEnumerator ResolveEach()
    {
        resolving = true;
        try
        {
            while (NextPending() is { } next)
                yield return Guarded(next);
        }
        finally
        {
            resolving = false;
        }
    }

    private static IEnumerator? NextPending()
    {
        var living = Expansion16Controller.Living;
        if (living.Find(seat => seat.newFive.stiffPending > 0) is { } stiff)
            return Stiffen(stiff);
        return living.Find(seat => seat.newFive.drivingPending > 0) is { } driver ? OfferDrive(driver) : null;
    }

    public static void OnEquipped(Player wearer, Card card, Queue<Player> horseEvents)
    {
        if (!card.IsHorse)
            return;
        // Each general hears 化作沥青 in its own way.
        foreach (var seat in Expansion16Controller.Living)
        {
            if (seat.generalId == GeneralId.NaiNiuMao || HearsHorseNearby(seat, wearer))
                horseEvents.Enqueue(seat);
        }
    }

    public static IEnumerator OnTarget(Player source, Player target, Expansion16Controller.UseFrame frame) => OfferWager(source, target, frame);

    public static void NoteResponse(Player p, Card response, bool used)
    {
        if (!used)
            NoteAnswer(p, response);
    }

    public static IEnumerator AfterPlayed(Player actor, Card card) => OfferBottle(actor, card);

    public static IEnumerator OnDamage(Player p, Player? source, bool wasDying)
    {
        yield return Guarded(AnswerDamageWithFuyan(p, wasDying));
        yield return Guarded(Despise(p, source));
    }

    public static IEnumerator AfterDamage(Player p) => OfferFierceYin(p);

    /// <summary>The state of the seat's skills in a few words; empty when there is nothing to tell.</summary>
    public static string Status(Player p) => p.generalId switch
    {
        GeneralId.Cumbrelt => BottleStatus(p.newFive),
        GeneralId.ChouJu => DrivingStatus(p.newFive),
        GeneralId.NaiNiuMao => FuyanStatus(p),
        GeneralId.TaiDi => FierceStatus(p.newFive),
        _ => p.newFive.contemptRange > 0 ? $"王之蔑视 范围+{p.newFive.contemptRange}" : "",
    };

    /// <summary>What stands on the skill's button.</summary>
    public static string SkillLabel(Player p, string skill) => skill switch
    {
        "追瓶" => $"{skill} {p.newFive.bottleUses}/{BottlesInATurn}",
        "凶悍" => p.newFive.teddyYang ? "凶悍·阳" : "凶悍·阴",
        "博弈" => $"{skill} {p.newFive.wagerUses}/{p.newFive.wagerBonus + 1}",
        _ => skill,
    };

    /// <summary>A dying seat counts; a dead one does not.</summary>
    private static bool Owns(Player? p, GeneralId general) => p.Exists() && !p.IsDead && p.generalId == general;

    /// <summary>The living seats around the table from this one on; from the first one when it has died.</summary>
    private static List<Player> InSeatOrder(Player p)
    {
        var living = Expansion16Controller.Living;
        return Expansion16Controller.InSeatOrder(living, living.Contains(p) ? p : living.FirstOrDefault());
    }

    /// <summary>A discard that nobody gets out of, as far as there are cards.</summary>
    private static IEnumerator DiscardRequired(Player p, int count, string skill)
    {
        var available = p.GetDiscardableCards();
        var needed = Math.Min(count, available.Count);
        if (needed > 0)
            yield return Expansion16Controller.DiscardExactly(p, available, needed, $"【{skill}】：弃置{needed}张牌");
    }

    private static IEnumerator Guarded(IEnumerator? routine) => Routine.Guarded(routine);

    // Nothing here calls what follows.
    public static bool CanActivate(Player p, string skill)
        => skill is "烂姜" or "赴阉" or "凶悍" && Expansion16Controller.CanActivate(p, skill);

    public static IEnumerator Activate(Player p, string skill)
    {
        if (CanActivate(p, skill))
            yield return Expansion16Controller.Activate(p, skill);
    }

    public static IEnumerator FinishWagerDiscard(Player source, Card removedCard)
    {
        yield return Guarded(UI_MainPanel.Instance?.AnimateDiscardedCard(removedCard, source, -1));
        source.MoveToDiscard(removedCard);
        yield return ResolvePending();
    }
}
