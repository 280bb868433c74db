namespace Pelwick.Gameplay;

/// <summary>
/// The judgement of computer seats: it scores what a seat could do now and takes the best. Nothing is remembered between
/// two choices, scores mean something only beside each other, and of equals the first one met wins. Enemies
/// are met in an order of chance.
/// </summary>
public static partial class AiStrategy
{
    /// <summary>One play: the card, how it is used and at whom.</summary>
    public sealed class Decision
    {
        public required Card Card { get; init; }

        /// <summary>In order; for 借刀杀人 the holder of the weapon first, its victim second.</summary>
        public List<Player> Targets { get; init; } = [];

        public bool IsConvertedSha { get; init; }

        public bool IsZhangBaSha { get; init; }

        public bool IsRecast { get; init; }

        public bool IsFembrillDuel { get; init; }

        /// <summary>The other half of an attack by 丈八蛇矛; for any other attack the wine that is drunk first.</summary>
        public Card? SecondCard { get; init; }

        public int Score { get; set; }
    }

    /// <summary>Names another player for some seats, against whom this one can be measured.</summary>
    public static Func<Player, Func<Player, HashSet<Card>?, Decision?>?>? PlaysFor { get; set; }

    /// <summary>That other player lends no judgement from here: whatever it is asked, it says yes and takes the first legal choice.</summary>
    internal static bool TakesWhatComes(Player seat) => PlaysFor?.Invoke(seat) is not null;

    /// <summary>The next play of a computer seat in its play phase; none when no play is worth its card.</summary>
    public static Decision? ChoosePlayAction(Player? ai, HashSet<Card>? excluded)
    {
        if (!ai.Exists() || !ai.IsAlive || TurnManager.Instance is null)
            return null;
        if (PlaysFor?.Invoke(ai) is { } other)
            return other(ai, excluded);

        Decision? best = null;
        var canDuel = Expansion16Controller.Has(ai, "双雄") && !Expansion16Controller.HandBlocked(ai);
        foreach (var card in ai.handCards)
        {
            if (excluded?.Contains(card) == true)
                continue;
            Offer(EvaluateCardAction(ai, card));
            if (!Card.IsSha(card.type) && ai.CanConvertToSha(card))
                Offer(AddPlayBenefits(ai, Evaluate(ai, card, isConvertedSha: true)));
            if (canDuel)
                Offer(EvaluateFembrillDuel(ai, card));
        }
        if (ai.GetShaCardOrConversion() is { } worn && !ai.handCards.Contains(worn) && excluded?.Contains(worn) != true)
            Offer(AddPlayBenefits(ai, Evaluate(ai, worn, isConvertedSha: true)));
        Offer(AddPlayBenefits(ai, EvaluateZhangBaSha(ai, excluded)));
        return best;

        void Offer(Decision? candidate)
        {
            if (PrefersAction(ai, candidate, best))
                best = candidate;
        }
    }

    /// <summary>The best way to play a card as itself; none when it should not be played.</summary>
    public static Decision? EvaluateCardAction(Player? player, Card? card)
    {
        if (!player.Exists() || !player.IsAlive || card is null || TurnManager.Instance is null
            || Evaluate(player, card, isConvertedSha: false) is not { } decision)
            return null;

        if (!decision.IsRecast)
        {
            // The victim of 借刀杀人 is no target of the card.
            var targets = card.type == CardType.JieDaoShaRen ? 1 : decision.Targets.Count;
            for (var i = 0; i < targets; i++)
            {
                if (!player.CanPlayCard(card, decision.Targets[i]))
                    return null;
            }
        }
        return AddPlayBenefits(player, decision);
    }

    public static bool PrefersAction(Player player, Decision? candidate, Decision? current)
    {
        if (candidate is not { Score: > 0 })
            return false;
        if (current is null)
            return true;
        var order = PlayOrder(player, candidate).CompareTo(PlayOrder(player, current));
        if (order == 0)
            order = Rank(player, candidate).CompareTo(Rank(player, current));
        if (order == 0 && SlotFilledBy(candidate) is { } slot && slot == SlotFilledBy(current))
            return IsWornBefore(player, candidate.Card, current.Card);
        return order > 0;
    }

    /// <summary>What a play brings comes before its score: first the blow that wins the match, last one at a stranger. Of several
    /// targets the last one was the least wanted.</summary>
    private static (int Outcome, int Score) Rank(Player player, Decision play)
    {
        var isAtStranger = play.Targets is [.., var last] && RoleRules.IsStranger(player, last);
        return (Wins(player, play) ? 2 : isAtStranger ? 0 : 1, play.Score);
    }

    /// <summary>The same card is better played at this target.</summary>
    private static bool IsBetterAim(Player player, Decision play, Decision? best)
        => play.Score > 0 && (best is null || Rank(player, play).CompareTo(Rank(player, best)) > 0);

    /// <summary>Comes before every score: healing in need, then what makes the attacks better, and the attacks last.</summary>
    private static int PlayOrder(Player player, Decision action)
    {
        var card = action.Card;
        if (action.IsFembrillDuel)
            return 2;
        if (IsAttack(action))
            return 1;
        return card.type switch
        {
            CardType.Tao when player.currentHP <= 2 => 5,
            CardType.Jiu => 3,
            CardType.GuoHeChaiQiao or CardType.ShunShouQianYang when OpensTheWay(player, action) => 3,
            _ => 2,
        };
    }

    /// <summary>The play takes armour off a seat that will then be attacked.</summary>
    private static bool OpensTheWay(Player player, Decision action)
    {
        foreach (var target in action.Targets)
        {
            if (target.armor is not null && HasFollowUpSha(player, target, action.Card))
                return true;
        }
        return false;
    }

    private static bool IsAttack(Decision action)
        => !action.IsFembrillDuel && (action.IsConvertedSha || action.IsZhangBaSha || Card.IsSha(action.Card.type));

    /// <summary>Adds what the seat's skills gain by a play and takes off what it costs them; none when it must not be made.</summary>
    private static Decision? AddPlayBenefits(Player player, Decision? decision)
    {
        if (decision is null || IsBlunder(player, decision))
            return null;
        if (decision.IsRecast)
            return decision;

        var card = decision.Card;
        var isAttack = IsAttack(decision);
        var isOwnKind = IsUsedAsItself(decision);
        if (Expansion16Controller.Has(player, "泰山压顶") && player.maxHP < 2 && CostsMaxHp(decision, isOwnKind))
            return null;

        if (VellicorController.Instance is { } vellicor)
        {
            var cost = vellicor.ExtraPlayCost(player, card, decision.SecondCard, isOwnKind && card.IsEquipment);
            if (cost == int.MaxValue)
                return null;
            decision.Score -= cost;
        }

        var category = isAttack ? CardCategory.Basic : isOwnKind ? card.category : CardCategory.Trick;
        decision.Score += CardPlayBenefit(player, category);
        if (ZodazevController.MatchesUikaPreviousCard(player, card))
            decision.Score += 4;
        if (!isAttack && card.IsEquipment)
            decision.Score += EquipmentDrawBenefit(player, card);
        if (player.handCards.Count > player.HandLimit)
            decision.Score += 2;
        return decision.Score > 0 ? decision : null;
    }

    /// <summary>泰山压顶 pays for these plays with the health ceiling.</summary>
    private static bool CostsMaxHp(Decision decision, bool isOwnKind)
        => !isOwnKind || Expansion16Controller.DamageCard(decision.Card)
            || (decision.Card is { category: CardCategory.Trick, IsDelayedTrick: false } trick
                && !Expansion16Controller.GlobalCard(trick) && trick.type != CardType.TieSuoLianHuan);

    /// <summary>What the collectors of categories gain by playing one.</summary>
    internal static int CardPlayBenefit(Player player, CardCategory category)
    {
        var benefit = 0;
        if (Expansion16Controller.Has(player, "唐笑") && !player.pack.laughed.Contains(category))
            benefit += 5;
        if (Expansion16Controller.Has(player, "圣爱") && !player.pack.love.Contains(category))
        {
            benefit += player.pack.love.Count switch
            {
                0 => 2,
                1 => 5,
                _ => 14,
            };
        }
        return benefit;
    }

    /// <summary>What the seat draws for putting the card on.</summary>
    private static int EquipmentDrawBenefit(Player player, Card card)
    {
        var benefit = card.Color == CardColor.Black && Expansion16Controller.Has(player, "暗力") ? 4 : 0;
        if (card.IsHorse && Expansion16Controller.Has(player, "马术"))
            benefit += 8;
        return benefit;
    }

    /// <summary>双雄: a card of the other colour as a duel.</summary>
    private static Decision? EvaluateFembrillDuel(Player player, Card source)
    {
        if (player.fembrillDuelColorCard is not { } shown || source.Color == shown.Color || source.type == CardType.WuZhongShengYou
            || (source.type == CardType.Tao && player.currentHP < player.maxHP))
            return null;
        if (EvaluateDuel(player, new JueDouCard(source.suit, source.rank), source) is not { } duel
            || !NewGeneralsController.CanUseFembrillDuel(player, source, duel.Targets[0]))
            return null;

        return AddPlayBenefits(player, new()
        {
            Card = source,
            Targets = duel.Targets,
            Score = duel.Score - Math.Max(KeepValue(player, source) - 4, 0),
            IsFembrillDuel = true,
        });
    }

    /// <summary>丈八蛇矛: the best pair of hand cards to attack with.</summary>
    private static Decision? EvaluateZhangBaSha(Player ai, HashSet<Card>? excluded)
    {
        var hand = ai.handCards;
        if (hand.Count < 2 || !ai.HasEquipment(EquipmentKey.ZhangBaSheMao) || Expansion16Controller.HandBlocked(ai))
            return null;

        Decision? best = null;
        foreach (var first in hand)
        {
            // The attack takes suit and rank from the first card; the second only adds to the price.
            if (excluded?.Contains(first) == true
                || EvaluateSha(ai, new ShaCard(first.suit, first.rank), isConvertedSha: false) is not { } sha)
                continue;
            foreach (var second in hand)
            {
                if (first == second || excluded?.Contains(second) == true)
                    continue;
                var score = sha.Score - ZhangBaPrice(ai, first, second);
                if (score <= (best?.Score ?? 0))
                    continue;
                Decision pair = new() { Card = first, SecondCard = second, Targets = sha.Targets, Score = score, IsZhangBaSha = true };
                if (!IsBlunder(ai, pair))
                    best = pair;
            }
        }
        return best;
    }

    private static int ZhangBaPrice(Player ai, Card first, Card second)
    {
        var price = 2 + Math.Max(KeepValue(ai, first) + KeepValue(ai, second) - 6, 0) / 2;
        if (IsTooGoodForSha(first))
            price += 3;
        if (IsTooGoodForSha(second))
            price += 3;
        if (ai.currentHP <= 2 && (first.type == CardType.Shan || second.type == CardType.Shan))
            price += 3;
        return price;
    }
}
