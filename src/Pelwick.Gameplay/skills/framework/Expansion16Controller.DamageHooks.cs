namespace Pelwick.Gameplay;

// What skills do before damage reaches a seat and after it has.
public static partial class Expansion16Controller
{
    private static readonly Color SacrificeColor = new(1, 0.48f, 0.14f);

    /// <summary>The amount is known, armour and health are untouched. <paramref name="prevented"/> hears false at once and
    /// true when a skill has taken the damage away.</summary>
    public static IEnumerator BeforeDamage(Player p, int amount, Player? source, DamageNature nature, bool ignoreArmor, Action<bool> prevented)
    {
        prevented(false);
        var done = false;

        if (source.Exists() && source != p && source.IsAlive && reflectionDepth == 0
            && Current?.card is { IsColorless: false } cause && Has(p, "漂泊"))
        {
            yield return Guarded(Reflect(p, amount, source, nature, ignoreArmor, cause.suit, () => done = true));
        }

        var lethal = amount >= 1 && amount - p.shieldValue >= p.currentHP;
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
            yield return source.DrawCardsAndWait(1);

        foreach (var seat in Living)
        {
            if (Has(seat, "饮血"))
                TallyBlood(seat, amount);
            if (source.Exists() && seat.pack.decreeTarget == source && cause is not null && Card.IsSha(cause.type))
                yield return seat.DrawCardsAndWait(1);
        }

        if (linkedDamageDepth == 0)
            yield return DamagePartners(p, amount, source, nature, oldPartner);

        if (p.IsAlive)
            yield return AnswerDamage(p, amount, source);
        yield return Guarded(DrainBlood());
    }

    /// <summary>The skills of a seat that has survived its damage.</summary>
    private static IEnumerator AnswerDamage(Player p, int amount, Player? source)
    {
        if (Has(p, "Ostravel"))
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
        yield return Guarded(CopiedAfterDamage(p, amount, source));
        if (TrevallicController.IsRaining && Has(p, "雨中跳舞"))
            yield return OptionalDraw(p, "雨中跳舞", 1);
    }

    /// <summary>漂泊: a hidden card of the same suit turns the damage back to its source.</summary>
    private static IEnumerator Reflect(Player p, int amount, Player source, DamageNature nature, bool ignoreArmor, CardSuit suit, Action reflected)
    {
        var matching = p.pack.concealed.FindAll(card => card.suit == suit);
        if (matching.Count == 0)
            yield break;
        var accepted = false;
        yield return Ask(p, "【漂泊】：消耗同花色暗置牌并反弹此次伤害？", answer => accepted = answer);
        if (!accepted)
            yield break;
        Card? spent = null;
        yield return PickCard(p, matching, "【漂泊】：选择移去的暗置牌", card => spent = card);
        if (spent is null || !p.pack.concealed.Remove(spent))
            yield break;

        Player? recipient = null;
        yield return PickPlayer(p, Living.FindAll(seat => seat != p && seat != source), "【漂泊】：选择接收暗置牌的角色", seat => recipient = seat, friendly: true, mandatory: true);
        Flash(p, "漂泊");
        if (recipient.Exists())
        {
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
        reflectionDepth++;
        try
        {
            yield return source.TakeDamageAndWait(amount, p, ignoreArmor, nature);
        }
        finally
        {
            Leave(ref reflectionDepth);
        }
    }

    /// <summary>武士道: the holder dies in place of the damaged seat.</summary>
    private static IEnumerator Sacrifice(Player holder, Player p, Action sacrificed)
    {
        var accepted = false;
        yield return Ask(holder, $"【武士道】：立即牺牲自己，防止{p.playerName}的致命伤害？", answer => accepted = answer, Allied(holder, p) && p.role == Role.Lord);
        if (!accepted)
            yield break;

        holder.pack.sacrificeUsed = true;
        sacrificed();
        yield return SkillPresentation.PlaySpecialAndWait(holder, "武士道", SacrificeColor);
        TargetArrow(holder, p);
        deathDepth++;
        try
        {
            yield return ForceDeath(holder);
            if (!p.IsDead)
                yield return p.DrawCardsAndWait(3);
        }
        finally
        {
            Leave(ref deathDepth);
        }
    }

    /// <summary>饮血: two points of damage anywhere at the table win a chance; an odd one is kept.</summary>
    private static void TallyBlood(Player holder, int amount)
    {
        var total = holder.pack.damageRemainder + amount;
        holder.pack.damageRemainder = total % 2;
        if (total >= 2)
            blood[holder] = blood.GetValueOrDefault(holder) + total / 2;
    }

    /// <summary>Ostravel: whoever is bound to the seat, and whoever it was bound to, suffers the same.</summary>
    private static IEnumerator DamagePartners(Player p, int amount, Player? source, DamageNature nature, Player? oldPartner)
    {
        var partners = Living.FindAll(seat => seat != p && seat.pack.confrontation == p && Has(seat, "Ostravel"));
        if (oldPartner.Exists() && !oldPartner.IsDead)
            partners.Add(oldPartner);
        if (partners.Count == 0)
            yield break;

        linkedDamageDepth++;
        try
        {
            yield return ResolveHealthTargets(partners, p, seat => seat.TakeDamageAndWait(amount, source, nature: nature));
        }
        finally
        {
            Leave(ref linkedDamageDepth);
        }
    }

    /// <summary>双绷·阴: the source's hand becomes as large as the holder's.</summary>
    private static IEnumerator BearYin(Player p, Player source)
    {
        var accepted = false;
        yield return Ask(p, "【双绷·阴】：令来源手牌数与你相同并转阳？", answer => accepted = answer, p.handCards.Count < source.handCards.Count || Allied(p, source));
        if (!accepted)
            yield break;

        p.pack.bearYang = true;
        Flash(p, "双绷·阴");
        var size = p.handCards.Count;
        if (source.handCards.Count < size)
            yield return source.DrawCardsAndWait(size - source.handCards.Count);

        var excess = source.handCards.Count - size;
        if (excess <= 0)
            yield break;
        List<Card> hand = [.. source.handCards];
        List<Card> chosen = [];
        yield return PickCards(source, hand, "【双绷】：同时选择多余手牌", excess, excess, cards => chosen = [.. cards]);
        // Nobody gets out of this discard by letting the question pass.
        chosen.AddRange(CheapestFirst(source, hand.FindAll(card => !chosen.Contains(card))).Take(excess - chosen.Count));
        yield return DiscardBatch(source, chosen);
    }

    private static IEnumerator BlastFish(Player p)
    {
        var effect = -1;
        yield return Choice(p, "【炸鱼】：选择效果", ["观顶五张并获得至多两张", "执行观星·顶三张", "执行观星·底五张", "不发动"], index => effect = index);
        int? mode = effect switch
        {
            0 => 3,
            1 => 1,
            2 => 2,
            _ => null,
        };
        if (mode is not null)
            yield return ObserveStars(p, mode.Value);
    }

    private static IEnumerator ChewGum(Player p)
    {
        var accepted = false;
        yield return Ask(p, "【嚼口香糖】：是否判定？", answer => accepted = answer);
        if (!accepted)
            yield break;

        Flash(p, "嚼口香糖");
        Card? judged = null;
        yield return Judge(p, "嚼口香糖", card => judged = card, "红色：回复1点体力；黑色：摸一张牌", Describe);
        if (judged is null)
            yield break;
        if (judged.Color == CardColor.Red)
            p.Heal(1);
        else
            yield return p.DrawCardsAndWait(1);

        string Describe(Card card)
        {
            if (card.Color != CardColor.Red)
                return "黑色，摸一张牌";
            return p.currentHP < p.maxHP ? "红色，回复1点体力" : "红色，回复1点体力（已满体力）";
        }
    }

    /// <summary>奇应: a card to one end of the draw pile, the card from the other end to the hand.</summary>
    private static IEnumerator ExchangeWithDeck(Player p)
    {
        var accepted = false;
        yield return Ask(p, "【奇应】：以一张牌交换牌堆另一端的牌？", answer => accepted = answer);
        if (!accepted)
            yield break;
        Card? given = null;
        yield return PickCard(p, p.GetDiscardableCards(), "【奇应】：选择放入牌堆的牌", card => given = card);
        if (given is null)
            yield break;
        var bottom = false;
        yield return Choice(p, "【奇应】：放在哪一端？", ["放顶摸底", "放底摸顶"], index => bottom = index == 1);

        Flash(p, "奇应");
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateCardToDeck(given, p, bottom));
        if (CardManager.Instance is not { } cards || p.RemoveSpecificCardFromArea(given) is null)
            yield break;
        cards.PutAtEnd(given, bottom);
        yield return Gain(p, cards.TakeEndCard(!bottom, false));
        p.RefreshUI();
    }
}
