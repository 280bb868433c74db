namespace Pelwick.Gameplay;

// 申满注: 高领 hands out 土豆, 投入 buys a card further passes.
public static partial class Expansion16Controller
{
    /// <summary>By a computer seat.</summary>
    private const int MostPaidPasses = 2;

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

    /// <summary>投入: cards of the same suit buy further passes, one each.</summary>
    private static IEnumerator Invest(Player p, Card card, Action<int> extraPasses)
    {
        var repeatable = Card.IsSha(card.type) || IsOrdinaryTrick(card);
        if (!repeatable || card.IsColorless || !Has(p, "投入") || !InOwnPlayPhase(p) || p.pack.investmentSuits.Contains(card.suit))
            yield break;

        var payable = p.GetDiscardableCards().FindAll(other => other.suit == card.suit);
        var aiCount = IsWorthRepeating(p, card) ? PassesWithoutLoss(p, card) : 0;
        List<Card> paid = [];
        yield return PickCards(p, payable, "【投入】：同时选择同花色费用牌，每张增加一次结算", 0, payable.Count, cards => paid = cards, aiCount: aiCount);
        if (paid.Count == 0)
            yield break;

        Flash(p, "投入");
        p.pack.investmentSuits.Add(card.suit);
        yield return DiscardBatch(p, paid);
        extraPasses(paid.Count);
        Log(p, $"【投入】令【{card.DisplayName}】共结算{1 + paid.Count}次");
    }

    /// <summary>蛊惑 may have turned a blow on the seat itself or a friend, and a gift on somebody else.</summary>
    private static bool IsWorthRepeating(Player p, Card card)
        => card.type == CardType.Potato
            || ((DamageCard(card) || card.type == CardType.WuZhongShengYou)
                && Current?.confusedTargets?.Exists(seat => AiStrategy.Spares(p, seat) == DamageCard(card)) != true);

    /// <summary>How many passes to pay for, but none that would kill a friend who has no answer to a trick through all seats.</summary>
    private static int PassesWithoutLoss(Player p, Card card)
    {
        AiStrategy.Decision play = new() { Card = card };
        var passes = MostPaidPasses;
        foreach (var seat in Living)
        {
            // The first pass costs a point as well, and one has to be left.
            if (TurnManager.Instance!.Protects(p, seat) && AiStrategy.ExpectedDamage(p, play, seat) > 0)
                passes = Math.Min(passes, seat.currentHP + seat.shieldValue - 2);
        }
        return Math.Max(0, passes);
    }

    private static IEnumerator AnnounceRepeat(Player p, Card card, List<Player> targets, int pass, int passes)
    {
        Log(p, $"【投入】追加结算【{card.DisplayName}】（{pass}/{passes}）");
        GameAudioManager.Instance?.PlayCardPlayed(p);
        if (BattleVfxController.Instance is { } effects)
        {
            effects.ShowCardRepeat(p, card, pass, passes);
            yield return Guarded(effects.PlayTargetArrowsUntilVisible(p, UI_MainPanel.GetAnimationTargets(card, p, targets)));
        }
    }
}

public sealed partial class Expansion16State
{
    /// <summary>投入: suits already paid this turn.</summary>
    [ThisTurn("投入")]
    public readonly HashSet<CardSuit> investmentSuits = [];
}
