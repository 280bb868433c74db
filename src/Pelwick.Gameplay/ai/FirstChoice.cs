/*
 * Picks a move by order alone. Play walks the hand, asks Targets for seats in the order
 * TurnManager lists them, and returns the first pairing that the player's own rule checks allow,
 * or null. AreaCard is separate: it names one card of a given seat without removing it.
 */
namespace Pelwick.Gameplay;

/// <summary>A player without judgement: the first legal card at the first legal target. Better players are measured
/// against it.</summary>
public static class FirstChoice
{
    public static AiStrategy.Decision? Play(Player ai, HashSet<Card>? excluded)
    {
        var seats = TurnManager.Instance?.players;
        if (seats is null)
            return null;
        foreach (var card in ai.handCards)
        {
            if (excluded?.Contains(card) == true)
                continue;
            // Null means that no seat is legal for this card, so the search goes on with the next
            // one in hand.
            if (Targets(ai, card, seats) is { } targets)
                return new() { Card = card, Targets = targets };
        }
        return null;
    }

    /// <summary>The first card that can be seen or felt: hand, equipment, judgment area.</summary>
    public static Card? AreaCard(Player? target)
    {
        if (target == null)
            return null;
        if (target.handCards.Count > 0)
            return target.handCards[0];
        return target.weapon ?? target.armor ?? target.offensiveHorse ?? target.defensiveHorse
            ?? (target.judgeCards.Count > 0 ? target.judgeCards[0] : null);
    }

    private static List<Player>? Targets(Player ai, Card card, List<Player> seats)
    {
        // A card without a target is checked against its own user, who then fills the list.
        if (!card.RequiresTarget)
            return ai.CanPlayCard(card, ai) ? [ai] : null;
        foreach (var target in seats)
        {
            if (ReferenceEquals(target, ai) || !ai.CanPlayCard(card, target))
                continue;
            if (card.type != CardType.JieDaoShaRen)
                return [target];
            // The borrowed sword needs two seats in this order: who strikes, then who is struck.
            // If no victim fits, the outer loop tries the next holder.
            foreach (var victim in seats)
            {
                if (ai.CanUseBorrowedSword(target, victim))
                    return [target, victim];
            }
        }
        return null;
    }
}
