/*
 * Draws the equipment and the delayed tricks that lie before a seat. RefreshEquipment and
 * RefreshJudgments compare the player's cards with worn and judged, which remember what each place
 * showed last, and redraw only the places that differ. Both read the player without a check, so it
 * must be set before they run. Explain links each redrawn tag to the main panel, which is told the
 * card while the tag is pointed at.
 */
namespace Pelwick.Gameplay;

// The cards that lie before the seat: one line for each piece of equipment, one tag for each delayed trick.
public sealed partial class BattlePlayerPanel
{
    /// <summary>
    /// Indexed by the value of EquipmentSlot, so the order has to match that enum and
    /// authoredEquipment.
    /// </summary>
    private static readonly string[] SlotNames = ["武器", "防具", "−1马", "+1马"];

    private static readonly Color AbolishedText = new(0.72f, 0.74f, 0.74f);
    private static readonly Color AbolishedGround = new(0.20f, 0.22f, 0.23f, 0.94f);

    /// <summary>What one slot shows.</summary>
    private readonly record struct WornCard(Card? Card, bool Abolished);

    private void RefreshEquipment()
    {
        for (var i = 0; i < authoredEquipment.Length; i++)
        {
            var slot = (EquipmentSlot)i;
            var shown = new WornCard(player!.GetEquipment(slot), player.pack.abolished.Contains(slot));
            // A card really worn in the slot goes first. This is settled before the comparison, so
            // that gaining or losing the snow leopard counts as a change.
            if (slot == EquipmentSlot.OffensiveHorse && shown.Card is null && Expansion16Controller.HasSnowLeopard(player))
                shown = shown with { Card = Expansion16Controller.SnowLeopard };
            // Compares the card and the abolished flag together, so an empty slot that is
            // abolished is redrawn too.
            if (worn[i] == shown)
                continue;
            worn[i] = shown;
            ShowEquipment(i, shown);
        }
    }

    private void ShowEquipment(int slot, WornCard shown)
    {
        var tag = authoredEquipment[slot];
        tag.Node.Active = shown.Card is not null || shown.Abolished;
        if (!tag.Node.Active)
            return;
        var name = equipmentNames[slot];
        name.Content = shown.Abolished ? SlotNames[slot] + "  废除" : GetCardTagText(shown.Card);
        name.Color = shown.Abolished ? AbolishedText : Color.White;
        // Past the check above, the card can be null only in an abolished slot, which never
        // reaches GetCardTagColor.
        tag.Color = shown.Abolished ? AbolishedGround : GetCardTagColor(shown.Card!);
        var picture = shown.Abolished ? "status-abolished"
            : shown.Card is NamedEquipmentCard { Key: not EquipmentKey.None } named ? "gear-" + named.Key
            : "gear-SnowLeopard";
        gear[slot].Picture = GameplayAssets.Load<Picture>("Pieces/" + picture);
        Explain(tag, shown.Card);
    }

    private void RefreshJudgments()
    {
        // Tags and cards are matched by index: with 1 card, the first tag shows it and the others
        // are hidden.
        for (var i = 0; i < authoredJudgments.Length; i++)
        {
            var card = i < player!.judgeCards.Count ? player.judgeCards[i] : null;
            var tag = authoredJudgments[i];
            tag.Node.Active = card is not null;
            if (card == judged[i])
                continue;
            judged[i] = card;
            // An emptied tag keeps its old text and colour, which do not show while it is hidden.
            // Remembering the null makes a returning card count as new.
            if (card is null)
                continue;
            judgmentNames[i].Content = GetCardTagText(card);
            tag.Color = GetCardTagColor(card);
            Explain(tag, card);
        }
    }

    /// <summary>
    /// The callback holds the card given here, so it must be set again whenever the tag's card
    /// changes.
    /// </summary>
    private static void Explain(Image tag, Card? card)
        => tag.Node.GetOrAdd<HoverNote>().Follow(isPointed => UI_MainPanel.Instance?.PointAtCard(isPointed ? card : null));

    /// <summary>
    /// Equipment shows its full name and other cards a single character. The Math.Min keeps an
    /// empty name from being cut beyond its end.
    /// </summary>
    private static string GetCardTagText(Card? card) => card switch
    {
        null => "",
        { IsEquipment: true } => card.DisplayName,
        { type: CardType.LeBuSiShu } => "乐",
        { type: CardType.ShanDian } => "雷",
        { type: CardType.BingLiangCunDuan } => "兵",
        _ => card.DisplayName[..Math.Min(1, card.DisplayName.Length)],
    };

    private static Color GetCardTagColor(Card card) => card.type switch
    {
        CardType.LeBuSiShu => new(0.62f, 0.47f, 0.14f, 0.98f),
        CardType.ShanDian => new(0.42f, 0.26f, 0.62f, 0.98f),
        CardType.BingLiangCunDuan => new(0.20f, 0.36f, 0.62f, 0.98f),
        CardType.Weapon => new(0.45f, 0.28f, 0.12f, 0.98f),
        CardType.Armor => new(0.30f, 0.34f, 0.38f, 0.98f),
        CardType.OffensiveHorse => new(0.52f, 0.22f, 0.16f, 0.98f),
        CardType.DefensiveHorse => new(0.20f, 0.40f, 0.24f, 0.98f),
        _ => new(0.24f, 0.26f, 0.26f, 0.98f),
    };
}
