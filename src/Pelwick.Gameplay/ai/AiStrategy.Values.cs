namespace Pelwick.Gameplay;

// What a seat's cards are worth to it: what it discards, pays and picks.
public static partial class AiStrategy
{
    /// <summary>The worth of holding a card.</summary>
    internal static int KeepValue(Player owner, Card card) => TakesWhatComes(owner) ? 0 : card.type switch
    {
        CardType.Sha or CardType.HuoSha or CardType.LeiSha => HoldsAttacks(owner, 2) ? 3 : 6,
        CardType.Shan => 8,
        CardType.Tao => 9 + 2 * Math.Max(owner.maxHP - owner.currentHP, 0),
        CardType.Jiu => FallsWhenTurnEnds(owner) ? 9 : 5,
        CardType.WuXieKeJi => 7,
        CardType.GuoHeChaiQiao or CardType.ShunShouQianYang or CardType.NanManRuQin or CardType.WanJianQiFa
            or CardType.Weapon or CardType.Armor or CardType.OffensiveHorse or CardType.DefensiveHorse => 4,
        CardType.JueDou => HoldsAttacks(owner, 2) ? 5 : 2,
        CardType.WuZhongShengYou => 6,
        CardType.JieDaoShaRen or CardType.HuoGong or CardType.TieSuoLianHuan => 2,
        CardType.LeBuSiShu or CardType.BingLiangCunDuan or CardType.ShanDian or CardType.TaoYuanJieYi or CardType.WuGuFengDeng
            or CardType.WaiMai or CardType.Potato or CardType.ChengJiSiJi => 3,
    };

    private static bool HoldsAttacks(Player owner, int count)
    {
        foreach (var card in owner.handCards)
        {
            if (Card.IsSha(card.type) && --count == 0)
                return true;
        }
        return false;
    }

    /// <summary>The price of giving a card up, from the hand or from a slot.</summary>
    public static int SkillCost(Player player, Card? card)
    {
        if (card is null)
            return int.MaxValue;
        if (TakesWhatComes(player))
            return 0;
        var cost = KeepValue(player, card);
        if (card.Slot is { } slot && player.GetEquipment(slot) == card)
            cost += EquipmentValue(player, card);
        if (card.type == CardType.WuZhongShengYou)
            cost += 3;
        if (card.type == CardType.Shan)
        {
            if (player.handCards.Count(held => held.type == CardType.Shan) > 1)
                cost -= 3;
            else if (player.currentHP < 3)
                cost += 4;
        }
        return cost;
    }

    /// <summary>What goes at the end of the turn. All cards are valued beside the whole hand.</summary>
    public static List<Card> ChooseDiscards(Player? ai)
    {
        if (!ai.Exists() || ai.handCards.Count <= ai.HandLimit)
            return [];
        return [.. ai.handCards.OrderBy(card => KeepValue(ai, card)).Take(ai.handCards.Count - ai.HandLimit)];
    }

    public static Card? ChooseRecastCard(Player player) => player.handCards.MinBy(card => KeepValue(player, card));

    public static Card? ChooseHarvestCard(Player? player, List<Card>? cards)
    {
        if (cards is null)
            return null;
        return player.Exists() ? cards.MaxBy(card => KeepValue(player, card)) : cards.FirstOrDefault();
    }

    public static Card? ChooseSkillCost(Player player, List<Card> cards) => cards.MinBy(card => SkillCost(player, card));

    /// <summary>What the seat gains by removing a card of the target, or by taking it.</summary>
    /// <param name="spentCard">The card that this costs the seat.</param>
    public static int AreaCardScore(Player? ai, Player? target, Card? card, bool gain, Card? spentCard)
    {
        if (!ai.Exists() || !target.Exists() || card is null || TurnManager.Instance is not { } turns)
            return 0;
        if (TakesWhatComes(ai))
            return 1;
        if (!gain && card.IsEquipment && !BeskornController.CanDiscardFromArea(target, card, ai))
            return 0;

        var waitsForJudgment = target.judgeCards.Contains(card);
        if (turns.AreAllies(ai, target))
            return waitsForJudgment ? 9 : 0;
        if (waitsForJudgment || !IsEnemy(ai, target))
            return 0;
        if (card == target.armor)
            return HasFollowUpSha(ai, target, spentCard) ? 15 : 9;
        if (card.Slot is { } slot && card == target.GetEquipment(slot))
            return GainsByLosing(target, card) ? 0 : 7;
        // An empty hand would protect him from the attack that is to follow.
        if (target.handCards.Count == 1 && Expansion16Controller.Has(target, "空城计") && HasFollowUpSha(ai, target, spentCard))
            return 0;
        return gain ? 5 : 4;
    }

    /// <summary>马术 draws more for a horse that is taken off than it was worth.</summary>
    public static bool GainsByLosing(Player target, Card worn) => worn.IsHorse && Expansion16Controller.Has(target, "马术");

    public static Card? ChooseAreaCard(Player ai, Player? target, bool gain)
    {
        if (!target.Exists())
            return null;
        Card? best = null;
        var bestScore = 0;
        foreach (var card in target.GetAllCardsInAllAreas())
        {
            var score = AreaCardScore(ai, target, card, gain, spentCard: null);
            if (score <= bestScore)
                continue;
            best = card;
            bestScore = score;
        }
        return best;
    }

    /// <summary>From behind all cards of a hand look alike: where the choice falls on one of them, chance takes any.</summary>
    public static Card WithoutLooking(Player target, Card chosen, List<Card> candidates)
        => target.handCards.Contains(chosen) ? Chance.Pick(candidates.FindAll(target.handCards.Contains)) : chosen;

    /// <summary>寒冰剑: two of the target's cards are worth more than the one point of damage.</summary>
    public static bool ShouldUseIceSword(Player? ai, Player? target, int damage, DamageNature nature, bool ignoreArmor)
    {
        if (!ai.Exists() || !target.Exists() || TurnManager.Instance is null || !IsEnemy(ai, target))
            return false;

        var expected = Expansion16Controller.BoostDamage(ai, damage);
        if (nature == DamageNature.Fire && !ignoreArmor && target.HasEquipment(EquipmentKey.TengJia))
            expected++;
        if (Expansion16Controller.Has(ai, "肘击") && HasAnyEquipmentCard(ai))
            expected++;
        if (expected != 1 || target.currentHP + target.shieldValue <= 1)
            return false;

        var cards = target.GetDiscardableCards(ai);
        if (cards.Count < 2)
            return false;
        var gain = cards.Select(card => IceSwordDiscardScore(ai, target, card)).OrderDescending().Take(2).Sum();
        // A hit that only costs armour points is worth nothing.
        var hit = target.shieldValue > 0 ? 0 : target.currentHP < 3 ? 10 : 7;
        return gain > hit;
    }

    public static int IceSwordDiscardScore(Player ai, Player? target, Card? card)
    {
        var score = AreaCardScore(ai, target, card, gain: false, spentCard: null);
        var heals = target.Exists() && card == target.armor && HealsWhenTakenOff(target, card);
        return heals ? score - 6 : score;
    }
}
