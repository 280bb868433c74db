namespace Pelwick.Gameplay;

// 柊浪: 漂泊 hides cards that turn damage back, 武士斩 seals a hand, 武士道 dies in place of another.
public static partial class Expansion16Controller
{
    private const int MostConcealed = 3;

    /// <summary>漂泊: a card goes under the general, seen by its holder only.</summary>
    private static IEnumerator Conceal(Player p)
    {
        Card? hidden = null;
        yield return OfferForCard(p, "【漂泊】：暗置一张牌？", p.GetDiscardableCards(), "【漂泊】：仅你可见，选择暗置牌", card => hidden = card);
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

    /// <summary>漂泊: a hidden card of the same suit turns the damage back to its source.</summary>
    private static IEnumerator Reflect(Player p, int amount, Player source, DamageNature nature, bool ignoreArmor, CardSuit suit, Action reflected)
    {
        var matching = p.pack.concealed.FindAll(card => card.suit == suit);
        if (matching.Count == 0)
            yield break;
        Card? spent = null;
        yield return OfferForCard(
            p, "【漂泊】：消耗同花色暗置牌并反弹此次伤害？", matching, "【漂泊】：选择移去的暗置牌", card => spent = card,
            ai: WantsToReflect(p, amount, source));
        if (spent is null || !p.pack.concealed.Remove(spent))
            yield break;

        Player? recipient = null;
        yield return PickPlayer(p, Living.FindAll(seat => seat != p && seat != source), "【漂泊】：选择接收暗置牌的角色", seat => recipient = seat, friendly: true, mandatory: true);
        Flash(p, "漂泊");
        if (recipient.Exists())
        {
            Log(p, $"将【{spent.DisplayName}】交给{recipient.playerName}，反弹伤害");
            yield return Gain(recipient, spent, from: p, publicCard: true);
            if (spent.IsEquipment)
                yield return p.DrawCardsAndWait(2);
        }
        else
        {
            yield return DiscardLoose(p, spent);
        }
        p.RefreshUI();
        TargetArrow(p, source);

        reflected();
        yield return PassOn(reflectedDamage, source.TakeDamageAndWait(amount, p, ignoreArmor, nature));
    }

    /// <summary>Only an enemy may die of it, and a friend is hurt only to save one's own life.</summary>
    private static bool WantsToReflect(Player p, int amount, Player source)
        => TurnManager.Instance!.IsEnemy(p, source)
            || (amount < AiStrategy.DeadlyDamage(source) && (!Allied(p, source) || amount >= AiStrategy.DeadlyDamage(p)));

    /// <summary>Nobody but the holder knows the suits of the hidden cards.</summary>
    public static bool MayReflect(Player p, Card cause) => p.pack.concealed.Count > 0 && !cause.IsColorless && Has(p, "漂泊");

    private static bool CanSlash(Player p)
        => !p.pack.slashUsed && p.pack.abolished.Count < EverySlot.Length && AnyOther(p, other => CanTarget(p, other));

    /// <summary>武士斩: a slot of one's own for good, another's hand until the turn ends.</summary>
    public static IEnumerator SamuraiSlash(Player p)
    {
        var slots = EverySlot.Except(p.pack.abolished).ToList();
        var chosen = -1;
        yield return Choice(p, "【武士斩】：选择永久废除的装备栏", slots.ConvertAll(SlotLabel), index => chosen = index,
            ai: Math.Max(0, slots.FindIndex(slot => p.GetEquipment(slot) is null)), canCancel: true);
        if (chosen < 0)
            yield break;
        Player? target = null;
        yield return PickPlayer(p, Living.FindAll(seat => seat != p), "【武士斩】：选择封锁目标", seat => target = seat);
        if (!target.Exists())
            yield break;

        p.pack.slashUsed = true;
        Flash(p, "武士斩");
        Log(p, $"废除{SlotLabel(slots[chosen])}，封锁{target.playerName}的手牌");
        yield return Discard(p, p.GetEquipment(slots[chosen]));
        p.pack.abolished.Add(slots[chosen]);
        target.pack.sealedBy = p;
        target.RefreshUI();
    }

    private static string SlotLabel(EquipmentSlot slot) => slot switch
    {
        EquipmentSlot.Weapon => "武器栏",
        EquipmentSlot.Armor => "防具栏",
        EquipmentSlot.OffensiveHorse => "-1坐骑栏",
        _ => "+1坐骑栏",
    };

    /// <summary>武士道: the holder dies in place of the damaged seat.</summary>
    private static IEnumerator Sacrifice(Player holder, Player p, Action sacrificed)
    {
        var accepted = false;
        yield return Ask(holder, $"【武士道】：立即牺牲自己，防止{p.playerName}的致命伤害？", answer => accepted = answer, Allied(holder, p) && p.role == Role.Lord);
        if (!accepted)
            yield break;

        holder.pack.sacrificeUsed = true;
        sacrificed();
        Log(holder, $"发动【武士道】，替{p.playerName}牺牲");
        yield return SkillPresentation.PlaySpecialAndWait(holder, "武士道", SceneOrange);
        TargetArrow(holder, p);
        deathDepth++;
        try
        {
            yield return ForceDeath(holder);
            if (!p.IsDead)
                yield return LetDraw(holder, p, 3);
        }
        finally
        {
            Leave(ref deathDepth);
        }
        if (TurnManager.Instance is { } turns)
            yield return turns.RunGuardPlayPhases();
    }
}

public sealed partial class Expansion16State
{
    /// <summary>漂泊: the cards hidden under the general.</summary>
    public readonly List<Card> concealed = [];
    [ThisTurn("武士斩")]
    public bool slashUsed;

    /// <summary>The seat whose 武士斩 has sealed this hand.</summary>
    [ThisTurn("武士斩")]
    public Player? sealedBy;
    public bool sacrificeUsed;
}
