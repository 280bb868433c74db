/*
 * Runs a seat's skills in its prepare, play and end phases and after its turn, one at a time, so
 * that each step meets what the last one changed. Only the turn's end still works for a dead seat,
 * because its clean-up concerns the whole table.
 */
namespace Pelwick.Gameplay;

// What skills do in the phases of a turn and when it has ended.
public static partial class Expansion16Controller
{
    public static IEnumerator OnPrepare(Player p)
    {
        if (!p.IsAlive)
            yield break;
        yield return Guarded(FiveTigerRules.Prepare(p));
        if (p.IsAlive && Has(p, "高领") && NobodyIsNear(p))
            yield return Guarded(HandOutPotato(p));
        if (Has(p, "减肥"))
            yield return LoseWeight(p);
        yield return OfferStars(p, "【观星】：观看并整理牌堆顶五张牌？", ArrangeTopFive);
    }

    /// <summary>At the start of every play phase, extra ones included.</summary>
    public static IEnumerator OnPlayStart(Player p)
    {
        // Clearing comes first, so that what the skills below record for this phase is kept.
        SkillMemoryAttribute.Forget<ThisPlayPhaseAttribute>(p, p.pack, p.newFive);
        yield return Guarded(PlossenAwaken(p));
        yield return OfferStars(p, "【观星】：展示牌堆顶三张牌？", ShowTopThree);
    }

    public static IEnumerator OnEndPhase(Player p)
    {
        if (!p.IsAlive)
            yield break;
        if (Has(p, "大胃袋"))
            GrowBelly(p);
        yield return OfferStars(p, "【观星】：展示牌堆底五张牌？", ShowBottomFive);
    }

    public static IEnumerator OnTurnEnd(Player p)
    {
        // Life is tested anew before each skill, as the previous one may have cost it.
        if (p.IsAlive && Has(p, "泰山压顶"))
            yield return EndTurnUnderTheMountain(p);
        if (p.IsAlive && Has(p, "痞帅"))
            yield return DrawForLooks(p);
        if (p.IsAlive && Has(p, "鼓舞士气"))
            yield return Guarded(RaiseMorale(p));

        foreach (var seat in Players)
        {
            // A seal ends with its layer's turn; one laid by another seat stays.
            if (ReferenceEquals(seat.pack.sealedBy, p))
                seat.pack.sealedBy = null;
            seat.ClearWineAtTurnEnd();
            seat.pack.sincereCryPending = false;
            seat.pack.ClearHaskerelHuaTurnEffects();
        }
        yield return DrainEquipment();
        // Last, to settle deaths still queued, as LowerMax kills without working the queue off.
        yield return ResolveDeaths();
    }
}
