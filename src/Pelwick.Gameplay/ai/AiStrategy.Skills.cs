namespace Pelwick.Gameplay;

// Whether and how to use the skills that need a plan.
public static partial class AiStrategy
{
    private const int MostPlaysForeseen = 8;

    public static bool ShouldUseActiveSkill(Player player, string skill)
    {
        // Close to death a peach comes before every skill but the one that heals.
        if (skill != "味真足" && player.currentHP <= 1 && player.GetCard(CardType.Tao) is { } peach && player.CanPlayCard(peach, player))
            return false;

        return skill switch
        {
            "理塘" => Expansion16Controller.AbolishedEquipmentCount > 0
                || (ChooseLitangCost(player, out var utility) is not null && utility > 0),
            "求玩" => player.currentHP > 2 || TurnManager.Instance!.GetAllies(player).Exists(ally => ally.GetDiscardableCards().Count > 0),
            "卖瓜" => Expansion16Controller.PlanSellMelon(player, out _, out _).Count > 0,
            "蛊惑" => CostsLessThan(8, player.handCards.FindAll(card => card.suit == CardSuit.Diamond)),
            "啤酒洗礼" => HasBeerPlan(player),
            "送橘" => player.currentHP > 2 || (player.juMark > 0 && player.currentHP < player.maxHP),
            "味真足" => player.currentHP < player.maxHP || player.GetDiscardableCards().Exists(card => card.suit == CardSuit.Heart),
            "外卖" => !player.HasCard(CardType.WaiMai) && CostsLessThan(6, player.GetDiscardableCards()),
            _ => true,
        };

        bool CostsLessThan(int limit, List<Card> cards) => SkillCost(player, ChooseSkillCost(player, cards)) < limit;
    }

    private static bool HasBeerPlan(Player player)
    {
        PlanBeer(player, out var costs, out var targets);
        return costs.Count > 0 && costs.Count == targets.Count;
    }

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

    /// <summary>啤酒洗礼: cheap cards to pay, and as many friends who have a use for the wine.</summary>
    public static void PlanBeer(Player? player, out List<Card> costs, out List<Player> targets)
    {
        costs = [];
        targets = [];
        if (!player.Exists() || TurnManager.Instance is not { } turns || Expansion16Controller.HandBlocked(player))
            return;

        foreach (var card in player.GetDiscardableCards().OrderBy(card => SkillCost(player, card)))
        {
            if (SkillCost(player, card) > 8)
                return;
            List<Card> proposed = [.. costs, card];
            var remaining = player.handCards.FindAll(held => !proposed.Contains(held));
            if (card.type == CardType.Tao || (card.type == CardType.Shan && player.currentHP < 3) || !player.handCards.Contains(card)
                || (Card.IsSha(card.type) && !remaining.Exists(held => Card.IsSha(held.type) || player.CanConvertToSha(held))))
                continue;

            var drinkers = turns.players
                .Where(seat => Expansion16Controller.CanTarget(player, seat) && turns.AreAllies(player, seat))
                .Select(seat => (seat, value: BeerTargetValue(player, seat, remaining)))
                .Where(drinker => drinker.value > 0)
                .OrderByDescending(drinker => drinker.value)
                .Select(drinker => drinker.seat)
                .ToList();
            if (drinkers.Count < proposed.Count)
                return;
            costs = proposed;
            targets = drinkers.GetRange(0, proposed.Count);
        }
    }

    private static int BeerTargetValue(Player player, Player target, List<Card> remaining)
    {
        var value = 0;
        if (target == player && MayStillAttack(player) && remaining.Exists(card
            => (Card.IsSha(card.type) || player.CanConvertToSha(card)) && Evaluate(player, card, !Card.IsSha(card.type)) is not null))
            value += 12;
        foreach (var card in remaining)
        {
            if (card.type is CardType.TaoYuanJieYi or CardType.WuGuFengDeng
                || (EvaluateCardAction(player, card) is { IsRecast: false } play && play.Targets.Contains(target)))
                value += 4;
        }
        return value;
    }

    /// <summary>How many more cards the actor will play in this phase, as an observer would guess.</summary>
    public static int EstimateRemainingPlays(Player? actor, Player? observer, bool afterWine)
    {
        if (!actor.Exists() || !actor.IsAlive || Expansion16Controller.HandBlocked(actor))
            return 0;
        // An opponent sees only the backs of the cards.
        if (observer.Exists() && !Expansion16Controller.Allied(observer, actor))
            return Math.Min(3 * Math.Max(actor.handCards.Count - 1, 0) / 5, 6);

        var isUnlimited = actor.HasUnlimitedSha
            || actor.handCards.Exists(card => Player.IsEquipment(card, EquipmentKey.ZhuGeLianNu) && EvaluateCardAction(actor, card) is not null);
        var attacksLeft = isUnlimited ? actor.handCards.Count : AttacksLeft(actor);
        var plays = 0;
        foreach (var card in actor.handCards)
        {
            if (afterWine && card.type == CardType.Jiu)
                continue;
            var isAttack = Card.IsSha(card.type);
            var isPlayed = EvaluateCardAction(actor, card) is not null;
            if (!isAttack && isPlayed)
            {
                plays += card.type == CardType.WuZhongShengYou ? 2 : 1;
                continue;
            }
            if (attacksLeft > 0 && (isAttack ? isPlayed : actor.CanConvertToSha(card) && Evaluate(actor, card, isConvertedSha: true) is not null))
            {
                attacksLeft--;
                plays++;
            }
        }
        return Math.Min(plays, MostPlaysForeseen);
    }

    private static int AttacksLeft(Player player) => player.extraShaUsesForTurn + (player.HasUsedShaThisTurn ? 0 : 1);

    /// <summary>空城计 shields a seat without cards: a cheap gift ends that, if two hits can then follow.</summary>
    public static Card? ChooseEmptyCityGift(Player? donor, Player? receiver)
    {
        if (!donor.Exists() || !receiver.Exists() || !donor.IsAlive || !PardovenController.Protected(receiver)
            || Expansion16Controller.HandBlocked(donor) || !IsEnemy(donor, receiver))
            return null;

        var gift = ChooseSkillCost(donor, donor.handCards.FindAll(card
            => !Expansion16Controller.DamageCard(card) && !donor.CanConvertToSha(card) && !IsTooGoodForSha(card)
                && card.type is not (CardType.Shan or CardType.Jiu)));
        if (gift is null || SkillCost(donor, gift) > 4)
            return null;

        var wasActive = receiver.emptyCityActive;
        receiver.emptyCityActive = false;
        try
        {
            return CountHits(donor, receiver, gift) >= 2 ? gift : null;
        }
        finally
        {
            receiver.emptyCityActive = wasActive;
        }
    }

    private static int CountHits(Player donor, Player receiver, Card gift)
    {
        var inOwnPlay = TurnManager.Instance!.IsInOwnPlayPhase(donor);
        var allowance = donor.HasUnlimitedSha ? donor.handCards.Count : inOwnPlay ? AttacksLeft(donor) : donor.extraShaUsesForTurn + 1;
        var attacks = 0;
        var duels = 0;
        foreach (var card in donor.handCards)
        {
            if (card == gift)
                continue;
            if (card.type == CardType.JueDou && donor.CanPlayCard(card, receiver))
                duels++;
            if (attacks < allowance && CanServeAsSha(donor, card) && IsLegalHit(donor, card, receiver, inOwnPlay)
                && ShaCanDamageTarget(donor, card, receiver, !Card.IsSha(card.type)))
                attacks++;
        }
        return attacks + duels;
    }

    private static bool IsLegalHit(Player donor, Card card, Player receiver, bool inOwnPlay)
    {
        if (!Card.IsSha(card.type))
            return donor.CanUseConvertedSha(card, receiver, ignorePlayPhaseLimit: !inOwnPlay);
        return donor.CanPlayCard(inOwnPlay ? card : new ShaCard(card.suit, card.rank) { IgnoreUsageLimit = true }, receiver);
    }

    /// <summary>双雄 gives up the normal draw, which pays with enough cards of one colour to duel with.</summary>
    public static bool ShouldActivateFembrillDraw(Player? player)
    {
        if (!player.Exists() || !player.IsAlive || player.handCards.Count < 3 || Expansion16Controller.HandBlocked(player)
            || TurnManager.Instance is null)
            return false;

        var red = 0;
        var black = 0;
        foreach (var card in player.handCards)
        {
            if (IsTooGoodForSha(card) || (card.type == CardType.Shan && player.currentHP < 3))
                continue;
            red += card.Color == CardColor.Red ? 1 : 0;
            black += card.Color == CardColor.Black ? 1 : 0;
        }
        if (red < 2 && black < 2)
            return false;
        var duel = new JueDouCard(CardSuit.Spade, 1);
        return EnemiesOf(player).Exists(enemy => player.CanPlayCard(duel, enemy));
    }

    /// <summary>Hand cards of the other colour become duels.</summary>
    public static Card? ChooseFembrillDrawCard(Player player, List<Card> revealed)
        => revealed.MaxBy(shown => KeepValue(player, shown) + 4 * player.handCards.Count(held
            => held.Color != shown.Color && held.type is not (CardType.Tao or CardType.WuZhongShengYou)));
}
