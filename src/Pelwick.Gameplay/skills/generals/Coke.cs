namespace Pelwick.Gameplay;

// coke: 痞帅 begins the battle fully dressed and attacks once more for each piece it wears.
public static partial class Expansion16Controller
{
    private static readonly EquipmentSlot[] EverySlot = Enum.GetValues<EquipmentSlot>();

    /// <summary>痞帅: one random piece of equipment for each slot.</summary>
    private static IEnumerator WearOneOfEach(Player p)
    {
        Flash(p, "痞帅");
        foreach (var slot in EverySlot)
        {
            if (CardManager.Instance?.DrawRandomMatching(card => card.IsEquipment && card.Slot == slot) is { } equipment)
                yield return p.EquipAndWait(equipment);
            if (!p.IsAlive)
                yield break;
        }
    }

    /// <summary>How many cards a seat wears, but at least one: the measure of 痞帅.</summary>
    private static int WornAtLeastOne(Player p) => Math.Max(1, p.GetEquipmentCards().Count);

    private static IEnumerator DrawForLooks(Player p)
    {
        Flash(p, "痞帅");
        yield return p.DrawCardsAndWait(WornAtLeastOne(p));
    }
}
