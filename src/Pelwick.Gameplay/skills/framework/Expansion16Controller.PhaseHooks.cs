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

        if (!p.pack.awakened && p.pack.bellyCount >= 2 && Has(p, "减肥"))
        {
            yield return SkillPresentation.PlaySpecialAndWait(p, "减肥", SceneColor);
            p.pack.awakened = true;
            p.maxHP = p.currentHP;
            p.RefreshUI();
        }

        yield return OfferStars(p, "【观星】：观看并整理牌堆顶五张牌？", 0);
    }

    /// <summary>At the start of every play phase, extra ones included.</summary>
    public static IEnumerator OnPlayStart(Player p)
    {
        p.newFive.gingerUsed = false;
        p.pack.melonTransferTargets.Clear();
        p.pack.melonEffectTargets.Clear();
        p.pack.melonTransferUsed = p.pack.melonEffectUsed = false;
        yield return Guarded(PlossenAwaken(p));
        p.pack.chickenCraftUsed = false;
        p.pack.love.Clear();
        yield return OfferStars(p, "【观星】：展示牌堆顶三张牌？", 1);
    }

    public static IEnumerator OnEndPhase(Player p)
    {
        if (!p.IsAlive)
            yield break;
        if (Has(p, "大胃袋"))
        {
            Flash(p, "大胃袋");
            p.currentHP *= 2;
            p.maxHP *= 2;
            p.pack.bellyCount++;
            p.RefreshUI();
        }
        yield return OfferStars(p, "【观星】：展示牌堆底五张牌？", 2);
    }

    public static IEnumerator OnTurnEnd(Player p)
    {
        if (p.IsAlive && Has(p, "泰山压顶"))
        {
            yield return ReduceMax(p, 1);
            if (p.IsAlive)
                yield return p.DrawCardsAndWait(2);
        }
        if (p.IsAlive && Has(p, "痞帅"))
        {
            Flash(p, "痞帅");
            yield return p.DrawCardsAndWait(WornAtLeastOne(p));
        }
        if (p.IsAlive && Has(p, "鼓舞士气"))
            yield return Guarded(RaiseMorale(p));

        foreach (var seat in Players)
        {
            if (ReferenceEquals(seat.pack.sealedBy, p))
                seat.pack.sealedBy = null;
            seat.ClearWineAtTurnEnd();
            seat.pack.sincereCryPending = false;
            seat.pack.ClearHaskerelHuaTurnEffects();
        }
        yield return DrainEquipment();
        yield return ResolveDeaths();
    }

    private static IEnumerator OfferStars(Player p, string question, int mode)
    {
        if (!p.IsAlive || !Has(p, "观星"))
            yield break;
        var accepted = false;
        yield return Ask(p, question, answer => accepted = answer);
        if (accepted)
            yield return Guarded(ObserveStars(p, mode));
    }

    private static bool NobodyIsNear(Player p)
        => TurnManager.Instance is { } turns && !AnyOther(p, other => turns.GetDistance(other, p) <= 1);

    /// <summary>高领: a 土豆 for any seat.</summary>
    private static IEnumerator HandOutPotato(Player p)
    {
        Flash(p, "高领");
        Player? recipient = null;
        yield return PickPlayer(p, Living, "【高领】：选择一名角色获得一张土豆（可选择自己）", seat => recipient = seat, friendly: true, mandatory: true);
        recipient = recipient.OrNone() ?? p;
        if (!recipient.IsAlive)
            yield break;
        yield return Gain(recipient, new Expansion16Card(CardType.Potato), publicCard: true);
        Log(p, $"【高领】令{recipient.playerName}获得一张【土豆】");
    }

    /// <summary>鼓舞士气: health for cards of the own faction, and a 万箭齐发 out of nothing.</summary>
    private static IEnumerator RaiseMorale(Player p)
    {
        Flash(p, "鼓舞士气");
        yield return p.LoseHpAndWait(1);
        if (!p.IsAlive)
            yield break;

        var faction = Living.FindAll(seat => SameFaction(p, seat));
        List<Player> inspired = [];
        yield return PickPlayers(p, faction, "【鼓舞士气】：同时选择任意名同势力角色摸牌", 0, faction.Count, seats => inspired = seats, friendly: true);
        foreach (var seat in inspired)
        {
            TargetArrow(p, seat);
            yield return seat.DrawCardsAndWait(1);
        }

        var volley = CardFactory.Create(CardType.WanJianQiFa, CardSuit.Spade, 1);
        volley.VirtualColorless = true;
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimatePlayedCard(volley, p, -1));
        yield return ResolveUse(p, volley, [p]);
        yield return OnPlayed(p, volley, used: true, finishNewFive: true);
    }
}
