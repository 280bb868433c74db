namespace Pelwick.Gameplay;

// Drummet: 龙胆 turns attacks into dodges and back, and draws for both.
public static partial class FiveTigerRules
{
    private static IEnumerator DrawWithDragon(Player p, Card card)
    {
        if (!p.IsAlive || !(Card.IsSha(card.type) || card.type == CardType.Shan))
            yield break;
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(p, "龙胆", "使用或打出杀或闪后，是否摸一张牌", yes => accepted = yes);
        if (!accepted)
            yield break;
        Expansion16Controller.Flash(p, "龙胆", "龙胆摸牌");
        yield return p.DrawCardsAndWait(1);
    }
}
