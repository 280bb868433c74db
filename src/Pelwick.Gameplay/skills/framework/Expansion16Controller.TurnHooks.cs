namespace Pelwick.Gameplay;

// What skills do when the battle, a round and a turn begin.
public static partial class Expansion16Controller
{
    private const int MostConcealed = 3;

    private static readonly EquipmentSlot[] EverySlot = Enum.GetValues<EquipmentSlot>();

    public static IEnumerator OnGameStart()
    {
        yield return Guarded(ZodazevController.OnGameStart());

        foreach (var p in Living)
        {
            if (Has(p, "瓜棚"))
                yield return Guarded(MelonGameStart(p));
            if (Has(p, "冷藏"))
            {
                p.pack.frozen = true;
                Flash(p, "冷藏");
            }
            if (Has(p, "怀橘"))
                Flash(p, "怀橘");
            if (Has(p, "双绷"))
                yield return Choice(p, "【双绷】：选择初始形态", ["阳：调整体力", "阴：调整手牌"], index => p.pack.bearYang = index == 0);
            if (Has(p, "Ostravel"))
                yield return Guarded(BindCat(p));
        }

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
        if (VictoryReady())
        {
            foreach (var seat in Players)
                seat.pack.quennetReviveRound = -1;
            TurnManager.Instance?.TryFinishGame();
            yield break;
        }

        foreach (var seat in Players)
        {
            if (seat.generalId == GeneralId.Quennet && seat.IsDead && seat.pack.quennetReviveRound >= 0 && RoundNumber >= seat.pack.quennetReviveRound)
                yield return Guarded(ReturnFromSea(seat));
        }

        foreach (var p in Living)
        {
            if (p.pack.duzuPile.Count > 0 || !Has(p, "终结"))
                continue;
            var accepted = false;
            yield return Ask(p, "【终结】：武将牌上无牌，是否置牌并摸等量张牌？", answer => accepted = answer);
            if (!accepted || !p.IsAlive)
                continue;
            Flash(p, "终结");
            yield return Guarded(FillDuzuPileAndDraw(p, "【终结】：选择置于武将牌上的牌，至多5张，摸等量张牌"));
        }
    }

    /// <summary>Comes before all other work of a turn's start.</summary>
    public static IEnumerator OnTurnStart(Player current)
    {
        ZodazevController.OnTurnStart();
        foreach (var seat in Players)
        {
            seat.pack.ResetTurn();
            seat.newFive.ResetTurn();
            NewFiveController.Observe(seat);
        }
        yield return Guarded(NewFiveController.ResolvePending());

        current.newFive.fuyanTurnSha = current.newFive.fuyanSha;
        current.extraShaUsesForTurn += current.newFive.fuyanSha;

        if (current.pack.frozen)
        {
            current.pack.frozen = false;
            Flash(current, "冷藏");
            Log(current, "解除冷藏");
        }
        if (!string.IsNullOrEmpty(current.pack.copiedSkill))
            ReleaseCopy(current);

        if (current.currentHP < current.maxHP && Has(current, "神怒"))
        {
            var accepted = false;
            yield return OfferSkill(current, "神怒", "是否令本回合出杀次数+1", answer => accepted = answer);
            if (accepted)
            {
                Flash(current, "神怒");
                current.extraShaUsesForTurn++;
            }
        }
        current.extraShaUsesForTurn += current.pack.permanentSha;
        if (Has(current, "痞帅"))
            current.extraShaUsesForTurn += WornAtLeastOne(current);

        foreach (var p in Living)
        {
            if (p != current && p.pack.concealed.Count < MostConcealed && Has(p, "漂泊") && CanPay(p))
                yield return Guarded(Conceal(p));
        }
        current.RefreshUI();
    }

    /// <summary>痞帅: one random piece of equipment for each slot.</summary>
    private static IEnumerator WearOneOfEach(Player p)
    {
        Flash(p, "痞帅");
        foreach (var slot in EverySlot)
        {
            if (CardManager.Instance?.DrawRandomMatching(card => card.IsEquipment && card.Slot == slot) is { } equipment)
                yield return p.EquipAndWait(equipment);
            if (!p.IsAlive)
                yield break;
        }
    }

    /// <summary>坠海: Quennet comes back, unless it has no health left to come back with.</summary>
    private static IEnumerator ReturnFromSea(Player seat)
    {
        seat.pack.quennetReviveRound = -1;
        if (seat.maxHP <= 0)
        {
            seat.currentHP = 0;
            seat.MarkDead();
            yield break;
        }

        seat.pack.quennetRevived = true;
        TurnManager.Instance?.RestoreQuennet(seat);
        Flash(seat, "坠海", "坠海复活重新登场");
        BattleVfxController.Instance?.PlayRevive(seat, "坠海·殉情加强");
        Log(seat, "两轮后复活，殉情获得加强");
        yield return seat.DrawCardsAndWait(seat.initialHandCount);
    }

    /// <summary>漂泊: a card goes under the general, seen by its holder only.</summary>
    private static IEnumerator Conceal(Player p)
    {
        var accepted = false;
        yield return Ask(p, "【漂泊】：暗置一张牌？", answer => accepted = answer);
        if (!accepted)
            yield break;
        Card? hidden = null;
        yield return PickCard(p, p.GetDiscardableCards(), "【漂泊】：仅你可见，选择暗置牌", card => hidden = card);
        if (hidden is null)
            yield break;

        Flash(p, "漂泊");
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateCardIntoGeneralPile(hidden, p, true));
        if (p.RemoveSpecificCardFromArea(hidden) is not null)
        {
            p.pack.concealed.Add(hidden);
            p.RefreshUI();
        }
    }
}
