/*
 * Runs skill work at three moments: the start of the battle, of a round and of a turn. The walks
 * go over lists made afresh by Living or Players, so a seat may die or join while a skill waits
 * for an answer. Steps run through Guarded cannot stop the ones after them by failing.
 */
namespace Pelwick.Gameplay;

// What skills do when the battle, a round and a turn begin.
public static partial class Expansion16Controller
{
    public static IEnumerator OnGameStart()
    {
        yield return Guarded(ZodazevController.OnGameStart());

        foreach (var p in Living)
        {
            if (Has(p, "瓜棚"))
                yield return Guarded(MelonGameStart(p));
            if (Has(p, "冷藏"))
                Freeze(p);
            if (Has(p, "怀橘"))
                Flash(p, "怀橘");
            if (Has(p, "双绷"))
                yield return ChooseBearForm(p);
            if (Has(p, "Ostravel"))
                yield return Guarded(BindCat(p));
        }

        // A second walk, so that the opening skills of every seat are finished before anybody is
        // equipped.
        foreach (var p in Living)
        {
            if (Has(p, "痞帅"))
                yield return Guarded(WearOneOfEach(p));
        }

        UI_MainPanel.Instance?.RefreshAll();
        yield return Guarded(NewFiveController.GameStart());
    }

    public static IEnumerator OnRoundStart()
    {
        RoundNumber++;
        // A battle that is ready to end brings nobody back and offers no pile; the round has been
        // counted all the same.
        if (VictoryReady())
        {
            GiveUpReturningFromSea();
            TurnManager.Instance?.TryFinishGame();
            yield break;
        }

        foreach (var seat in Players)
        {
            if (IsDueBackFromSea(seat))
                yield return Guarded(ReturnFromSea(seat));
        }

        // Living is read only after the returns, so a seat that came back alive in this round is
        // included.
        foreach (var p in Living)
        {
            if (Has(p, "终结"))
                yield return Guarded(OfferDuzuPile(p));
        }
    }

    /// <summary>Comes before all other work of a turn's start.</summary>
    public static IEnumerator OnTurnStart(Player current)
    {
        ZodazevController.OnTurnStart();
        foreach (var seat in Players)
        {
            // The mark also matches attributes derived from it, so play-phase memory is emptied
            // here too, while UntilOwnTurn fields are kept.
            SkillMemoryAttribute.Forget<ThisTurnAttribute>(seat);
            seat.pack.ResetTurn();
            seat.newFive.ResetTurn();
            NewFiveController.Observe(seat);
        }
        yield return Guarded(NewFiveController.ResolvePending());

        // Thawing precedes the skill checks below, because the skills of a frozen seat rest.
        if (current.pack.frozen)
            Thaw(current);
        if (!string.IsNullOrEmpty(current.pack.copiedSkill))
            ReleaseCopy(current);

        if (current.currentHP < current.maxHP && Has(current, "神怒"))
            yield return OfferAngryAttack(current);
        if (Has(current, "痞帅"))
            current.extraShaUsesForTurn += WornAtLeastOne(current);

        // Only seats other than the current one may conceal, and only below the limit.
        foreach (var p in Living)
        {
            if (p != current && p.pack.concealed.Count < MostConcealed && Has(p, "漂泊") && CanPay(p))
                yield return Guarded(Conceal(p));
        }
        current.RefreshUI();
    }
}
