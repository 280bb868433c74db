namespace Pelwick.Gameplay;

// Brisdane: 万人敌 fills his hand with attacks, 咆哮 uses them without end and unnerves whoever attacks him.
public static partial class FiveTigerRules
{
    /// <summary>万人敌, in the prepare phase.</summary>
    private static IEnumerator FillHandWithAttacks(Player p)
    {
        var missing = p.maxHP - p.handCards.Count;
        if (!p.IsAlive || missing <= 0 || !Expansion16Controller.Has(p, "万人敌"))
            yield break;

        Expansion16Controller.Flash(p, "万人敌");
        List<Card> made = [];
        for (var i = 0; i < missing; i++)
        {
            var sha = new ShaCard((CardSuit)Chance.Range(0, 4), Chance.Range(1, 14)) { DestroyOnDiscard = true, SkillOrigin = "万人敌" };
            made.Add(sha);
            p.GainCard(sha);
        }
        if (UI_MainPanel.Instance is { } hud)
            yield return hud.AnimateDrawCardsRoutine(p, made, revealOverride: true);
    }

    /// <summary>咆哮 costs an attacker a card, unless everybody knows the two as allies.</summary>
    private static IEnumerator RoarAt(Player attacker, Player target)
    {
        var cards = attacker.GetDiscardableCards(target);
        if (cards.Count == 0 || TurnManager.Instance!.AreKnownAllies(target, attacker))
            yield break;
        Expansion16Controller.Flash(target, "咆哮");
        yield return Expansion16Controller.Discard(attacker, Chance.Pick(cards), target);
    }
}
