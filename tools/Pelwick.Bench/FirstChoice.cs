/*
 * Picks a move by order alone: the cards as they lie in the hand, then the seats as they stand in
 * the list. Play asks Targets for each card and takes the first that gets an answer; null means
 * that no card can be played.
 */
namespace Pelwick.Bench;

/// <summary>
/// A player without judgement: the first legal card at the first legal target. The computer player is measured against it.
/// </summary>
public static class FirstChoice
{
    public static AiStrategy.Decision? Play(Player ai, HashSet<Card>? excluded)
    {
        var seats = TurnManager.Instance!.players;
        foreach (var card in ai.handCards)
        {
            if (excluded?.Contains(card) != true && Targets(ai, card, seats) is { } targets)
                return new() { Card = card, Targets = targets };
        }
        return null;
    }

    private static List<Player>? Targets(Player ai, Card card, List<Player> seats)
    {
        // Such a card is aimed at the player itself, and only if that is legal.
        if (!card.RequiresTarget || card.type == CardType.ChengJiSiJi)
            return ai.CanPlayCard(card, ai) ? [ai] : null;
        foreach (var target in seats)
        {
            if (ReferenceEquals(target, ai) || !ai.CanPlayCard(card, target))
                continue;
            if (card.type != CardType.JieDaoShaRen)
                return [target];
            // This card needs two seats, the one addressed and then its victim. If no victim fits,
            // the next target is tried.
            foreach (var victim in seats)
            {
                if (ai.CanUseBorrowedSword(target, victim))
                    return [target, victim];
            }
        }
        return null;
    }
}
