/*
 * Looks for a card's picture under "Cards/" from the most particular name to the most general, and
 * gives null when none of them loads.
 */
namespace Pelwick.Gameplay;

/// <summary>Finds the picture of a card.</summary>
public static class CardVisualResolver
{
    public static Picture? GetCardSprite(Card? card)
    {
        if (card is null)
            return null;
        if (card is SnowLeopardCard)
            return Load("SnowLeopard");

        // Equipment without a picture of its own falls through to the one of its type.
        if (card is NamedEquipmentCard equipment && Load(equipment.Key.ToString()) is { } own)
            return own;
        var name = card.type.ToString();
        if ((Load(name) ?? Load(name.ToLowerInvariant())) is { } face)
            return face;
        // Strikes without a face under their type name use the one named after their damage
        // nature, with Normal for cards that are no ShaCard.
        return Card.IsSha(card.type) ? Load(((card as ShaCard)?.Nature ?? DamageNature.Normal).ToString()) : null;
    }

    public static Picture? GetCardBack() => Load("CardBack");

    private static Picture? Load(string name) => GameplayAssets.Load<Picture>("Cards/" + name);
}
