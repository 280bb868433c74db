namespace Pelwick.Gameplay;

// 豆包: 糖答 compares a gift with the draw pile, 奇应 exchanges a card with it.
public static partial class Expansion16Controller
{
    private static bool CanAskForSugar(Player p)
        => !p.pack.sugarDisabled && AnyOther(p, other => other.handCards.Count > 0 && CanTarget(p, other));

    private static bool WantsToAskForSugar(Player p) => !p.pack.sugarRefused;

    /// <summary>糖答: the gift stays when the card turned over is of its category.</summary>
    public static IEnumerator Sugar(Player p)
    {
        Player? giver = null;
        yield return PickPlayer(p, Living.FindAll(seat => seat != p && seat.handCards.Count > 0), "【糖答】：选择有手牌的角色", seat => giver = seat);
        if (!giver.Exists())
            yield break;
        // A refusal costs nothing, and what saves a life is for friends.
        var offered = giver.handCards.FindAll(card => Human(giver) || Allied(giver, p) || !AiStrategy.SavesItsHolder(card));
        Card? gift = null;
        yield return PickCard(giver, offered, $"【糖答】：交给{p.General.Name}一张手牌", card => gift = card);
        if (gift is null)
        {
            p.pack.sugarRefused = true;
            Log(giver, "拒绝【糖答】");
            yield break;
        }
        Flash(p, "糖答");
        Log(giver, $"交给{p.playerName}一张牌");
        yield return Give(giver, p, gift);
        yield return Guarded(PardovenController.ResolvePending());

        var end = -1;
        yield return Choice(p, "【糖答】：展示哪一端？", ["牌堆顶", "牌堆底"], index => end = index);
        if (CardManager.Instance is not { } piles)
            yield break;
        using var turned = new CardsOnShow(piles, 1, bottom: end == 1);
        if (turned.Cards is not [var answer])
            yield break;
        yield return TurnOver(p, turned.Cards);
        yield return DiscardLoose(p, answer);

        if (answer.category == gift.category)
        {
            p.pack.sugarDisabled = true;
            Log(giver, "因【糖答】摸两张牌，此技能本回合失效");
            yield return giver.DrawCardsAndWait(2);
            yield break;
        }
        // 空城计 may have taken it back.
        if (!p.handCards.Contains(gift))
            yield break;
        yield return Choice(p, $"【糖答】：将对方交来的【{gift.DisplayName}】放在哪一端？", ["牌堆顶", "牌堆底"], index => end = index);
        Log(p, $"将{giver.playerName}交来的牌置于牌堆{(end == 1 ? "底" : "顶")}");
        yield return PutIntoDeck(p, gift, bottom: end == 1);
    }

    /// <summary>奇应: a card to one end of the draw pile, the card from the other end to the hand.</summary>
    private static IEnumerator ExchangeWithDeck(Player p)
    {
        Card? given = null;
        yield return OfferForCard(p, "【奇应】：以一张牌交换牌堆另一端的牌？", p.GetDiscardableCards(), "【奇应】：选择放入牌堆的牌", card => given = card);
        if (given is null)
            yield break;
        var bottom = false;
        yield return Choice(p, "【奇应】：放在哪一端？", ["放顶摸底", "放底摸顶"], index => bottom = index == 1);

        Flash(p, "奇应");
        var isGiven = false;
        yield return PutIntoDeck(p, given, bottom, () => isGiven = true);
        if (isGiven)
            yield return Gain(p, CardManager.Instance?.TakeEndCard(!bottom, processing: false));
    }
}

public sealed partial class Expansion16State
{
    [ThisTurn("糖答")]
    public bool sugarDisabled;

    /// <summary>Somebody has kept his cards; a computer seat asks nobody again.</summary>
    [ThisTurn("糖答")]
    public bool sugarRefused;
}
