namespace Pelwick.Gameplay;

// 军师边牧: 观星 looks at both ends of the draw pile, 炸鱼 answers damage with it.
public static partial class Expansion16Controller
{
    // The ways of observing stars.
    private const int ArrangeTopFive = 0;
    private const int ShowTopThree = 1;
    private const int ShowBottomFive = 2;
    private const int TakeFromTopFive = 3;

    private static IEnumerator OfferStars(Player p, string question, int mode)
    {
        if (!p.IsAlive || !Has(p, "观星"))
            yield break;
        var accepted = false;
        yield return Ask(p, question, answer => accepted = answer);
        if (accepted)
            yield return Guarded(ObserveStars(p, mode));
    }

    /// <summary>Takes cards from one end of the draw pile, to be arranged or to be read; <paramref name="mode"/> tells which.</summary>
    public static IEnumerator ObserveStars(Player p, int mode)
    {
        if (CardManager.Instance is not { } piles)
            yield break;

        Flash(p, mode == TakeFromTopFive ? "炸鱼" : "观星");
        var count = mode == ShowTopThree ? 3 : 5;
        using var stars = new CardsOnShow(piles, count, bottom: mode == ShowBottomFive);
        if (stars.Cards.Count == 0)
            yield break;

        if (mode is ArrangeTopFive or TakeFromTopFive)
            yield return ArrangeStars(p, piles, stars.Cards, gainLimit: mode == TakeFromTopFive ? 2 : 0);
        else
            yield return ReadStars(p, stars.Cards, count, mode == ShowTopThree);
        p.RefreshUI();
    }

    private static IEnumerator ArrangeStars(Player p, CardManager piles, List<Card> cards, int gainLimit)
    {
        var order = new Expansion16UI.DeckResult();
        if (Human(p))
        {
            yield return Expansion16UI.ArrangeDeck(p, cards, gainLimit, arranged => order = arranged);
        }
        else
        {
            var best = cards.OrderByDescending(StarValue).ToList();
            order.gained.AddRange(best.Take(gainLimit));
            order.top.AddRange(best.Skip(gainLimit));
        }

        yield return GainBatch(p, order.gained);
        // Nobody else has seen them: they come from the seat, and not from the middle.
        order.discarded.ForEach(piles.RemoveFromProcessing);
        yield return DiscardBatch(p, order.discarded, loose: true);
        // The first card of either list ends up outermost.
        foreach (var card in Enumerable.Reverse(order.top))
            piles.PutAtEnd(card, bottom: false);
        foreach (var card in Enumerable.Reverse(order.bottom))
            piles.PutAtEnd(card, bottom: true);
        Log(p, $"将{order.top.Count}张牌置于牌堆顶、{order.bottom.Count}张置于牌堆底，获得{order.gained.Count}张，弃置{order.discarded.Count}张");
    }

    private static int StarValue(Card card) => card switch
    {
        { type: CardType.Tao } => 100,
        { type: CardType.Shan } => 70,
        { IsEquipment: true } => 50,
        _ => card.rank,
    };

    /// <summary>One suit is a gift, a run of ranks a blow; both may come together.</summary>
    private static IEnumerator ReadStars(Player p, List<Card> cards, int count, bool atPlayStart)
    {
        yield return TurnOver(p, cards);
        var sameSuit = cards.Count == count && cards.TrueForAll(card => card.suit == cards[0].suit);
        if (sameSuit)
        {
            Log(p, $"【观星】获得展示的{cards.Count}张牌");
            yield return GainBatch(p, cards, processing: true);
        }

        if (AreConsecutive(cards, count))
        {
            List<Player> struck = [];
            yield return PickPlayers(p, Living.FindAll(seat => seat != p), "【观星】：同时选择伤害目标（可不选）", 0, atPlayStart ? 2 : 1, seats => struck = seats);
            struck.ForEach(seat => RoleRules.NoteDamage(seat, p));
            yield return ResolveHealthTargets(struck, p, seat => atPlayStart
                ? SkillDamage(seat, 1, p, DamageNature.Fire)
                : SkillDamage(seat, 2, p, DamageNature.Thunder));
        }
        if (!sameSuit)
            yield return DiscardBatch(p, cards, loose: true);
    }

    /// <summary>A king is not followed by an ace.</summary>
    public static bool AreConsecutive(List<Card> cards, int required)
    {
        var ranks = cards.Select(card => card.rank).Order().ToList();
        return ranks.Count == required && ranks.Index().All(card => card.Item == ranks[0] + card.Index);
    }

    /// <summary>炸鱼, once for each point of damage.</summary>
    private static IEnumerator BlastFish(Player p)
    {
        var effect = -1;
        yield return Choice(p, "【炸鱼】：选择效果", ["观顶五张并获得至多两张", "执行观星·顶三张", "执行观星·底五张", "不发动"], index => effect = index);
        int? mode = effect switch
        {
            0 => TakeFromTopFive,
            1 => ShowTopThree,
            2 => ShowBottomFive,
            _ => null,
        };
        if (mode is not null)
            yield return ObserveStars(p, mode.Value);
    }
}
