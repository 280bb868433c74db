namespace Pelwick.Gameplay;

/// <summary>Finds the picture on a card's face. Named equipment shares the one of its slot.</summary>
public static class CardVisualResolver
{
    public static Picture? GetCardSprite(Card? card)
    {
        if (card is null)
            return null;
        if (card is SnowLeopardCard)
            return Load("SnowLeopard");

        var name = card.type.ToString();
        if ((Load(name) ?? Load(name.ToLowerInvariant())) is { } face)
            return face;
        return Card.IsSha(card.type) ? Load(((card as ShaCard)?.Nature ?? DamageNature.Normal).ToString()) : null;
    }

    public static Picture? GetCardBack() => Load("CardBack");

    private static Picture? Load(string name) => GameplayAssets.Load<Picture>("Cards/" + name);
}
