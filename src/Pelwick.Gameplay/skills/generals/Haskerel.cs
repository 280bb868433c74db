namespace Pelwick.Gameplay;

// 苏豹行: 骑豹 is his horse, and its 雪豹 tears equipment slots away; 豹袭 plays a victim's card, 理塘 makes a colour certain.
public static partial class Expansion16Controller
{
    private static readonly Color SnowBlue = new(0.7f, 0.86f, 1);

    public static bool HasSnowLeopard(Player? p)
        => p.Exists() && !p.IsDead && p.offensiveHorse is null && !p.pack.abolished.Contains(EquipmentSlot.OffensiveHorse)
            && Has(p, "骑豹");

    /// <summary>Over all living seats.</summary>
    public static int AbolishedEquipmentCount
    {
        get
        {
            var count = 0;
            if (TurnManager.Instance is { } turns)
            {
                foreach (var seat in turns.players)
                    count += seat.Exists() && seat.IsAlive ? seat.pack.abolished.Count : 0;
            }
            return count;
        }
    }

    public static string EquipmentSlotName(EquipmentSlot slot) => slot switch
    {
        EquipmentSlot.Weapon => "武器栏",
        EquipmentSlot.Armor => "防具栏",
        EquipmentSlot.OffensiveHorse => "减一马栏",
        _ => "加一马栏",
    };

    /// <summary>骑豹: an attack of the rider costs its victim a slot; an attack on the rider may win it back.</summary>
    public static IEnumerator SnowLeopardAfterDamage(Player victim, Player? source, Card? cause)
    {
        if (cause is null || !Card.IsSha(cause.type) || !source.Exists() || source == victim || !source.IsAlive
            || (Current is { } use && use.card == cause && use.user != source))
            yield break;
        if (HasSnowLeopard(source) && victim.IsAlive)
            yield return Guarded(AbolishOneSlot(source, victim));
        if (source.IsAlive)
            yield return Guarded(OfferSlotBack(source, victim));
    }

    private static IEnumerator AbolishOneSlot(Player rider, Player victim)
    {
        var slots = EverySlot.Except(victim.pack.abolished).ToList();
        if (slots.Count == 0)
            yield break;
        // What is worn there is lost as well.
        var spares = AiStrategy.Spares(rider, victim);
        var suggested = Math.Max(0, slots.FindIndex(slot => victim.GetEquipment(slot) is null == spares));
        var chosen = -1;
        yield return Choice(rider, $"【雪豹】：废除{victim.playerName}的一个装备栏", slots.ConvertAll(EquipmentSlotName), index => chosen = index, suggested);
        yield return AbolishBySnowLeopard(rider, victim, slots[chosen < 0 ? suggested : chosen]);
    }

    public static IEnumerator AbolishBySnowLeopard(Player owner, Player victim, EquipmentSlot slot)
    {
        if (!victim.IsAlive || !victim.pack.abolished.Add(slot))
            yield break;
        victim.pack.snowLeopardAbolishedBy[slot] = owner;
        Log(owner, $"【雪豹】废除{victim.playerName}的{EquipmentSlotName(slot)}");
        yield return Discard(victim, victim.GetEquipment(slot));
        SkillPresentation.Activate(owner, "骑豹", SnowBlue);
        victim.RefreshUI();
        yield return Guarded(PardovenController.ResolvePending());
    }

    private static IEnumerator OfferSlotBack(Player p, Player rider)
    {
        var slots = p.pack.snowLeopardAbolishedBy
            .Where(entry => entry.Value == rider && p.pack.abolished.Contains(entry.Key)).Select(entry => entry.Key).ToList();
        if (slots.Count == 0)
            yield break;
        var accepted = false;
        yield return Ask(p, "【雪豹】：对废除你装备栏的角色造成杀伤害，是否恢复一个装备栏？", answer => accepted = answer);
        if (!accepted)
            yield break;
        var chosen = 0;
        yield return Choice(p, "【雪豹】：选择恢复的装备栏", slots.ConvertAll(EquipmentSlotName), index => chosen = Math.Max(0, index));
        if (RestoreSnowLeopardSlot(p, rider, slots[chosen]))
            Log(p, $"【雪豹】恢复{EquipmentSlotName(slots[chosen])}");
    }

    public static bool RestoreSnowLeopardSlot(Player p, Player owner, EquipmentSlot slot)
    {
        var pack = p.pack;
        if (!pack.snowLeopardAbolishedBy.TryGetValue(slot, out var rider) || rider != owner || !pack.abolished.Remove(slot))
            return false;
        pack.snowLeopardAbolishedBy.Remove(slot);
        p.RefreshUI();
        return true;
    }

    /// <summary>豹袭: a card of one's own buys a look at the victim's hand, and the use of a card there.</summary>
    /// <param name="wasInRange">How the seats stood when the damage began.</param>
    public static IEnumerator LeopardAssault(Player user, Player victim, bool? wasInRange)
    {
        bool BothLive() => user.IsAlive && victim.IsAlive;

        if (user == victim || !BothLive() || victim.handCards.Count == 0 || !CanPay(user) || !Has(user, "豹袭")
            || TurnManager.Instance is not { } turns || !(wasInRange ?? turns.GetDistance(user, victim) == 1))
            yield break;
        var accepted = false;
        yield return OfferSkill(
            user, "豹袭", $"是否弃置自己的一张牌，观看{victim.playerName}的手牌并选择一张立即使用；若没有可使用的牌，改为获得一张手牌",
            answer => accepted = answer, ai: !Allied(user, victim));
        if (!accepted || !BothLive())
            yield break;

        Card? cost = null;
        yield return PickCard(user, user.GetDiscardableCards(), "【豹袭】：先弃置自己的一张牌", card => cost = card);
        if (cost is null || !user.GetDiscardableCards().Contains(cost))
            yield break;
        yield return Discard(user, cost);
        if (!BothLive())
            yield break;
        Flash(user, "豹袭");

        Card? chosen = null;
        yield return LookAtHand(user, victim, card => chosen = card);
        if (!BothLive())
            yield break;
        var usable = victim.handCards.FindAll(card => CanPlayLeopardCard(user, victim, card));
        if (usable.Count > 0)
            yield return PlayLeopardCard(user, victim, chosen is not null && usable.Contains(chosen) ? chosen : usable[0]);
        else
            yield return TakeAsPrey(user, victim, chosen is not null && victim.handCards.Contains(chosen) ? chosen : victim.handCards.FirstOrDefault());
    }

    /// <summary>The user sees the whole hand and names a card that it can use or, where there is none, any card.</summary>
    private static IEnumerator LookAtHand(Player user, Player victim, Action<Card?> done)
    {
        List<Card> hand = [.. victim.handCards];
        if (hand.Count == 0)
            yield break;
        var usable = hand.FindAll(card => CanPlayLeopardCard(user, victim, card));
        var canUse = usable.Count > 0;
        yield return NewGeneralsController.WaitForAiDecision(user);
        if (Human(user))
        {
            var task = canUse ? "选择一张立即使用，随后选择目标" : "没有可使用的牌，选择获得一张手牌";
            yield return WhileAnswering(user, UI_MainPanel.Instance!.SelectSkillCards(
                user, hand, $"【豹袭】：观看{victim.playerName}的手牌，{task}", 1, 1, false, cards => done(cards.FirstOrDefault()),
                canUse ? usable.Contains : victim.handCards.Contains, mandatory: true));
            yield break;
        }
        done(canUse ? usable.MaxBy(card => DamageCard(card) ? 10 : 5) : hand.MaxBy(card => card.type == CardType.Tao ? 20 : DamageCard(card) ? 10 : 5));
    }

    private static IEnumerator TakeAsPrey(Player user, Player victim, Card? card)
    {
        if (card is null || victim.RemoveSpecificCardFromArea(card) is null)
            yield break;
        yield return ReceiveFrom(victim, user, card);
        Log(user, $"【豹袭】获得{victim.playerName}的一张手牌");
        yield return Guarded(PardovenController.ResolvePending());
        victim.RefreshUI();
    }

    public static bool CanPlayLeopardCard(Player user, Player victim, Card card)
        => user != victim && user.IsAlive && victim.IsAlive && victim.handCards.Contains(card) && LeopardTargets(user, victim, card).Count > 0;

    /// <summary>The seats on which the user could use a card that still lies with its owner.</summary>
    public static List<Player> LeopardTargets(Player user, Player owner, Card card)
    {
        if (!user.IsAlive || HandBlocked(user))
            return [];
        // Fire needs a card that the owner can show when this one is gone.
        var burnsItself = card.type == CardType.HuoGong && owner.handCards is [var last] && last == card;
        using var use = new PileUse(user, card);
        return Living.FindAll(seat => IsLegalTarget(user, card, seat) && !(burnsItself && seat == owner));
    }

    /// <summary>The card goes into the user's hand and is used from there.</summary>
    public static IEnumerator PlayLeopardCard(Player user, Player victim, Card card)
    {
        if (!CanPlayLeopardCard(user, victim, card) || victim.RemoveSpecificCardFromArea(card) is null)
            yield break;
        yield return ReceiveFrom(victim, user, card);
        Log(user, $"【豹袭】取得{victim.playerName}的【{card.DisplayName}】并立即使用");

        using (new PileUse(user, card))
        {
            var legal = LeopardTargets(user, victim, card);
            if (legal.Count == 0 || !user.handCards.Contains(card))
                yield break;
            var most = user.MostTargets(card);
            var prompt = $"【豹袭·{card.DisplayName}】：{(most > 1 ? $"选择1至{most}名目标" : "选择使用目标")}";
            List<Player> targets = [];
            yield return PickTargets(user, card, legal, most, prompt, "【豹袭·借刀杀人】：选择持刀者出杀的目标", seats => targets = seats, mandatory: true);
            if (targets.Count == 0)
                yield break;
            yield return user.UseCardAndWait(card, targets);
        }
        yield return Guarded(PardovenController.ResolvePending());
        victim.RefreshUI();
        user.RefreshUI();
    }

    public static bool LitangMakesUnrespondable(Player p, Card card)
        => p.pack.litangColor is { } color && !card.IsColorless && card.Color == color;

    private static bool CanUseLitang(Player p)
        => InOwnPlayPhase(p) && !p.pack.litangUsed && (CanPay(p) || AbolishedEquipmentCount > 0);

    /// <summary>理塘: the abolished slots of the whole table are cards; the colour of the one that is paid becomes certain.</summary>
    public static IEnumerator UseLitang(Player p)
    {
        p.pack.litangUsed = true;
        Flash(p, "理塘");
        var count = AbolishedEquipmentCount;
        Log(p, $"【理塘】统计废除装备栏：{count}");
        List<Card> drawn = [];
        yield return p.DrawCardsAndWait(count, drawn);
        if (!p.IsAlive)
            yield break;

        Card? cost = null;
        yield return NewGeneralsController.WaitForAiDecision(p);
        if (Human(p))
        {
            yield return PickCard(p, p.GetDiscardableCards(), "【理塘】：弃置一张牌，本回合同颜色牌不能被响应", card => cost = card, mandatory: drawn.Count > 0);
            // Only who has drawn nothing can refuse.
            if (cost is null && HasRefused(p))
            {
                p.pack.litangUsed = false;
                yield break;
            }
            // Time that runs out pays with what is picked.
            cost ??= UI_MainPanel.Instance!.nativeChosenCards.FirstOrDefault();
        }
        else
        {
            cost = AiStrategy.ChooseLitangCost(p, out _);
        }
        // Nobody gets out of paying by letting the question pass.
        var held = p.GetDiscardableCards();
        if (cost is null || !held.Contains(cost))
            cost = held.FirstOrDefault();
        if (cost is null)
            yield break;

        var color = cost.Color;
        yield return Discard(p, cost);
        if (color == CardColor.Colorless)
            yield break;
        p.pack.litangColor = color;
        Log(p, $"【理塘】本回合{(color == CardColor.Red ? "红色" : "黑色")}牌不能被响应");
        p.RefreshUI();
    }
}

public static partial class AiStrategy
{
    public static bool WantsLitang(Player player)
        => Expansion16Controller.AbolishedEquipmentCount > 0 || (ChooseLitangCost(player, out var utility) is not null && utility > 0);

    /// <summary>理塘 makes cards of the paid card's colour certain, so it pays with the colour of what the seat will play.</summary>
    /// <param name="utility">Above 0 when the skill gains more than the card.</param>
    public static Card? ChooseLitangCost(Player player, out int utility)
    {
        var hand = player.handCards;
        var worths = hand.ConvertAll(card => CertaintyWorth(player, card));
        Card? best = null;
        utility = int.MinValue;
        foreach (var cost in player.GetDiscardableCards())
        {
            var gain = -SkillCost(player, cost);
            for (var i = 0; i < hand.Count; i++)
            {
                if (hand[i] != cost && hand[i].Color == cost.Color && !cost.IsColorless)
                    gain += worths[i];
            }
            if (Expansion16Controller.DamageCard(cost))
                gain -= 5;
            if (best is not null && gain <= utility)
                continue;
            best = cost;
            utility = gain;
        }
        return best;
    }

    /// <summary>What it is worth that nobody may answer the card that the seat would play.</summary>
    private static int CertaintyWorth(Player player, Card card)
    {
        var play = EvaluateCardAction(player, card);
        if (play is null && player.CanConvertToSha(card))
            play = Evaluate(player, card, isConvertedSha: true);
        if (play is null or { IsRecast: true })
            return 0;
        if (play.IsConvertedSha || Expansion16Controller.DamageCard(card))
            return 10;
        return card is { category: CardCategory.Trick, IsDelayedTrick: false } ? 4 : 0;
    }
}

public sealed partial class Expansion16State
{
    /// <summary>Who abolished which slot with 雪豹, in the order in which it happened.</summary>
    public readonly OrderedDictionary<EquipmentSlot, Player> snowLeopardAbolishedBy = [];

    // 理塘: cards of the chosen colour cannot be answered this turn.
    [ThisTurn("理塘")]
    public bool litangUsed;
    [ThisTurn("理塘")]
    public CardColor? litangColor;
}
