namespace Pelwick.Gameplay;

// 浅掩: 终结 sets a pile of cards aside, and 真伪 lives on it after every third card that anybody plays.
public static partial class Expansion16Controller
{
    /// <summary>终结, at the start of a round while no card lies on the general.</summary>
    private static IEnumerator OfferDuzuPile(Player p)
    {
        if (p.pack.duzuPile.Count > 0)
            yield break;
        var accepted = false;
        yield return Ask(p, "【终结】：武将牌上无牌，是否置牌并摸等量张牌？", answer => accepted = answer);
        if (!accepted || !p.IsAlive)
            yield break;
        Flash(p, "终结");
        yield return Guarded(FillDuzuPileAndDraw(p, "【终结】：选择置于武将牌上的牌，至多5张，摸等量张牌"));
    }

    public static IEnumerator FillDuzuPileAndDraw(Player p, string prompt)
    {
        yield break;
    }

    public static IEnumerator DuzuOnPlayed(Player actor, Card card)
    {
        yield break;
    }
}

public sealed partial class Expansion16State
{
    // 终结 and 真伪.
    public readonly List<Card> duzuPile = [];
    public readonly HashSet<string> truthChoices = [];
    public int duzuPlayedCount;
    public bool sincereCryPending;
}
