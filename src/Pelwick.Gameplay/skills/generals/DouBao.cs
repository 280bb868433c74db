namespace Pelwick.Gameplay;

// 豆包: 糖答 compares a gift with the draw pile, 奇应 exchanges a card with it.
public static partial class Expansion16Controller
{
    private static bool CanAskForSugar(Player p)
        => !p.pack.sugarDisabled && AnyOther(p, other => other.handCards.Count > 0 && CanTarget(p, other));

    public static IEnumerator Sugar(Player p)
    {
        yield break;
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

public sealed partial class Expansion16State
{
    public bool sugarDisabled;
}
