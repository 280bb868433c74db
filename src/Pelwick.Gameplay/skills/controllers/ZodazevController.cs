namespace Pelwick.Gameplay;

/// <summary>When the titles of ToyokawaSakiko and the guard of MisumiUika have their effect, and in which order; what they do lies
/// in the generals' files.</summary>
public static partial class ZodazevController
{
    /// <summary>No winner is sought while a title cycle or a reassembly is being resolved.</summary>
    public static bool DefersVictory => ResolvingVeviravuzu || ResolvingReassembly;

    public static void Reset()
    {
        states.Clear();
        guards.Clear();
        previousCards.Clear();
        pendingRevivals.Clear();
        pendingVeviravuzu.Clear();
        ResolvingVeviravuzu = ResolvingReassembly = false;
    }

    /// <summary>All titles are given before anybody chooses whom to guard.</summary>
    public static IEnumerator OnGameStart()
    {
        foreach (var seat in Expansion16Controller.Living)
        {
            if (seat.generalId == GeneralId.ToyokawaSakiko)
                yield return Guarded(HandOutTitles(seat));
        }
        foreach (var seat in Expansion16Controller.Living)
        {
            if (seat.generalId == GeneralId.MisumiUika)
                yield return Guarded(ChooseWhomToGuard(seat));
        }
    }

    public static void OnTurnStart()
    {
        foreach (var state in states.Values)
            state.ResetTurn();
        foreach (var guard in guards.Values)
            SkillMemoryAttribute.Forget<ThisTurnAttribute>(guard);
    }

    public static IEnumerator OnRoundEnd()
    {
        yield return Guarded(ResolvePending());
        yield return Guarded(PenalizeIdleOwners());
    }

    /// <summary>A card was used or, if not <paramref name="used"/>, played in answer.</summary>
    public static void OnPlayed(Player? p, Card? card, bool used)
    {
        if (!p.Exists() || card is null)
            return;
        NoteUikaCard(p, card);
        if (!used)
            CountForZodazev(p);
    }

    public static void OnJudgment(Player? p, Card? card) => NoteUikaCard(p, card);

    public static void OnCardGain(Player p) => Timoris(p);

    public static void OnHeal(Player p) => Amoris(p);

    /// <summary>A seat was damaged and has not fallen dying yet.</summary>
    public static IEnumerator OnDamage(Player target, Player? source, Card? cause)
    {
        yield return Guarded(AvengeGuarded(target, source));
        yield return Guarded(Mortis(target, cause));
    }

    /// <summary>The damage has been answered by everybody else.</summary>
    public static IEnumerator AfterDamage(Player? source) => Doloris(source);

    public static void OnGuardDying(Player owner) => RescueForTheGuarded(owner);

    public static IEnumerator OnDying(Player owner) => BreakUp(owner);

    public static IEnumerator OnGuardTargetDeath(Player target) => MournGuarded(target);

    /// <summary>The dead are asked for no title, so a death can complete a cycle.</summary>
    public static void OnTitleHolderDeath()
    {
        foreach (var state in states.Values)
        {
            if (state.TryCompleteCycle())
                pendingVeviravuzu.Enqueue(state.Owner);
        }
        UI_MainPanel.Instance?.RefreshAll();
    }

    /// <summary>A faulty skill costs a log line; the rest of the hook goes on.</summary>
    private static IEnumerator Guarded(IEnumerator? routine) => Routine.Guarded(routine);
}
