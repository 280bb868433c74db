/*
 * Matches cards against a demand for 杀 or 闪, counting both the card's own type and what the player
 * can convert it to. The CanRespond tests judge one given card, while the Find methods search for
 * one and return null when nothing fits. FindResponseCard tries the listed types first and then
 * falls back on FindShanCard or FindShaResponseCard.
 */
namespace Pelwick.Gameplay;

// Which card may answer a demand, and which one a computer seat takes.
public partial class ResponseSystem
{
    /// <summary>
    /// A blocked hand bars only real attacks here; conversion is still asked. CanRespondAsAny
    /// refuses everything in that case.
    /// </summary>
    private static bool CanRespondAsSha(Player player, Card card)
        => (Card.IsSha(card.type) && !Expansion16Controller.HandBlocked(player)) || player.CanConvertToSha(card);

    private static bool CanRespondAsAny(Player player, Card card, CardType[] responseTypes)
    {
        if (Expansion16Controller.HandBlocked(player))
            return false;
        return responseTypes.Contains(card.type)
            || (responseTypes.Contains(CardType.Shan) && player.CanConvertToShan(card))
            || (AsksForSha(responseTypes) && player.CanConvertToSha(card));
    }

    private static Card? FindShanCard(Player player)
        => Expansion16Controller.HandBlocked(player)
            ? null
            : player.GetCard(CardType.Shan) ?? player.handCards.Find(player.CanConvertToShan);

    /// <summary>An attack, a card that passes for one, or the cheapest pair for 丈八蛇矛.</summary>
    public Card? FindShaResponseCard(Player? player)
    {
        if (!player.Exists())
            return null;
        if (player.GetShaCardOrConversion() is { } single)
            return single;
        // Worn equipment is considered only after the hand has offered no single card.
        if (player.GetEquipmentCards().Find(player.CanConvertToSha) is { } worn)
            return worn;
        if (!player.CanRespondWithZhangBa)
            return null;

        // Works on a copy: taking the first card out keeps it from being chosen twice and leaves
        // the real hand alone.
        var hand = player.handCards.ToList();
        var first = AiStrategy.ChooseSkillCost(player, hand)!;
        hand.Remove(first);
        return player.CreateZhangBaResponse(first, AiStrategy.ChooseSkillCost(player, hand));
    }

    private Card? FindResponseCard(Player player, CardType[] responseTypes)
    {
        if (Expansion16Controller.HandBlocked(player))
            return null;
        if (player.handCards.Find(card => responseTypes.Contains(card.type)) is { } listed)
            return listed;
        // 闪 decides alone: a list that also held an attack type would not reach the search for
        // attacks.
        if (responseTypes.Contains(CardType.Shan))
            return FindShanCard(player);
        return AsksForSha(responseTypes) ? FindShaResponseCard(player) : null;
    }

    private static bool AsksForSha(CardType[] responseTypes) => Array.Exists(responseTypes, Card.IsSha);
}
