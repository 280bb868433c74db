namespace Pelwick.Gameplay;

// 沉潮: 殉情 gives his health to the dying; 坠海 lets him return two rounds after his first death, and stronger.
public static partial class Expansion16Controller
{
    private const int RoundsInTheSea = 2;

    public static bool QuennetEnhanced(Player p)
        => p.pack.quennetRevived || p.pack is { copiedSkill: "殉情", copiedQuennetEnhanced: true };

    /// <summary>殉情 after his return: lost health draws cards.</summary>
    public static IEnumerator QuennetOnHpLost(Player p)
    {
        var lost = p.maxHP - p.currentHP;
        if (!p.IsDead && lost > 0 && QuennetEnhanced(p) && Has(p, "殉情"))
            yield return OptionalDraw(p, "殉情", lost);
    }

    /// <summary>殉情: two cards for his own dying, a point of his health for another's.</summary>
    public static IEnumerator QuennetOnDying(Player dying)
    {
        if (!dying.pack.quennetDyingDrawn && !QuennetEnhanced(dying) && Has(dying, "殉情"))
        {
            dying.pack.quennetDyingDrawn = true;
            yield return OptionalDraw(dying, "殉情", 2);
        }
        foreach (var seat in Living)
        {
            if (seat != dying && CanBeSaved(dying) && Has(seat, "殉情"))
                yield return Guarded(OfferHealth(seat, dying));
        }
    }

    private static bool CanBeSaved(Player dying) => dying is { IsDead: false, IsLionForm: false, currentHP: <= 0 };

    private static IEnumerator OfferHealth(Player p, Player dying)
    {
        var gives = p.currentHP >= 2 || p.HasCard(CardType.Tao) || p.HasCard(CardType.Jiu) || DiesFor(p, dying);
        // Whoever pays nothing could save a holder of Amoris for ever, since that brings the next Veviravuzu.
        gives &= p.CanLoseHp || !ZodazevController.ResolvingVeviravuzu;
        var accepted = false;
        yield return Ask(
            p, $"【殉情】：失去1点体力，救援{dying.playerName}？", answer => accepted = answer, ai: gives && TurnManager.Instance!.Protects(p, dying));
        if (!accepted || !p.IsAlive || !CanBeSaved(dying))
            yield break;

        var enhanced = QuennetEnhanced(p);
        Flash(p, "殉情");
        TargetArrow(p, dying);
        yield return p.LoseHpAndWait(1);
        if (dying.IsDead)
            yield break;
        RoleRules.NoteSupport(p, dying);
        dying.Heal(1);
        if (enhanced)
            yield return dying.DrawCardsAndWait(1);
    }

    /// <summary>A loyalist loses with his lord. The one point must save him, and nothing else be sure to.</summary>
    private static bool DiesFor(Player p, Player dying)
        => p.role == Role.Loyalist && dying == RoleRules.CurrentLord && dying is { currentHP: 0, poison: 0 }
            && !TurnManager.HasAnotherLife(dying) && !dying.HasEquipment(EquipmentKey.BingHongCha)
            && !(dying.pack.ingredients.Count > 0 && Has(dying, "护客"));

    /// <summary>坠海: all his cards and full health for one other seat. His first death is not his last.</summary>
    public static IEnumerator QuennetDeath(Player p)
    {
        p.pack.quennetDeaths++;
        yield return SkillPresentation.PlaySpecialAndWait(p, "坠海", SceneViolet);
        Player? heir = null;
        yield return PickPlayer(p, Living.FindAll(seat => seat != p), "【坠海】：选择获得所有牌并回满体力的角色", seat => heir = seat, friendly: true, mandatory: true);
        heir = heir.OrNone() ?? Living.Find(seat => seat != p && CanTarget(p, seat));
        if (heir is null)
        {
            yield return p.LoseAllCardsToDiscardPileAndWait();
        }
        else
        {
            yield return GainBatch(heir, TakeEverything(p), from: p, publicCard: true);
            heir.HealToFull();
            Log(p, $"【坠海】令{heir.playerName}获得所有牌并回满体力");
        }

        if (p is { maxHP: > 0, generalId: GeneralId.Quennet, pack.quennetDeaths: 1 })
            p.pack.quennetReviveRound = RoundNumber + RoundsInTheSea;
        p.RefreshUI();
    }

    /// <summary>All that lies with the seat, but not its melons.</summary>
    private static List<Card> TakeEverything(Player p)
    {
        var cards = p.GetAllCardsInAllAreas();
        using (p.BeginCardBatch())
        {
            foreach (var card in cards)
                p.RemoveCardFromAllAreasSilently(card);
        }
        foreach (var pile in new[] { p.swallowedCards, p.pack.duzuPile, p.pack.ingredients, p.pack.concealed })
        {
            cards.AddRange(pile);
            pile.Clear();
        }
        return cards;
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

    private static GeneralSkillDefinition EnhancedDevotion()
        => Expansion16Catalog.S("殉情", Expansion16Catalog.QuennetAfterText);

    private static string QuennetStatus(Expansion16State pack)
    {
        if (pack.quennetRevived)
            return "殉情·复活后";
        return pack.quennetReviveRound >= 0
            ? $"坠海·待复活 {Math.Max(0, pack.quennetReviveRound - RoundNumber)}轮"
            : "殉情·复活前";
    }

    private static bool IsDueBackFromSea(Player seat)
        => seat.generalId == GeneralId.Quennet && seat.IsDead && seat.pack.quennetReviveRound >= 0 && RoundNumber >= seat.pack.quennetReviveRound;

    /// <summary>The match is decided: nobody comes back into it.</summary>
    private static void GiveUpReturningFromSea()
    {
        foreach (var seat in Players)
            seat.pack.quennetReviveRound = -1;
    }
}

public sealed partial class Expansion16State
{
    // 坠海 and 殉情.
    public bool quennetRevived;
    public bool quennetDyingDrawn;
    public int quennetDeaths;

    /// <summary>The round in which the dead seat comes back; -1 for none.</summary>
    public int quennetReviveRound = -1;
}
