/*
 * Answers questions about equipment slots that skills have abolished, reading each seat's pack
 * afresh on every call, so no count is stored that could go stale.
 */
namespace Pelwick.Gameplay;

// 骑豹 and 雪豹.
public static partial class Expansion16Controller
{
    /// <summary>
    /// An abolished slot is empty too, so emptiness alone is not enough: the slot must still exist.
    /// </summary>
    public static bool HasSnowLeopard(Player? p)
        => p.Exists() && p.IsAlive && p.offensiveHorse is null && !p.pack.abolished.Contains(EquipmentSlot.OffensiveHorse)
            && Has(p, "骑豹");

    /// <summary>Over all living seats.</summary>
    public static int AbolishedEquipmentCount
    {
        // Two living seats with 1 and 2 abolished slots give 3; without a TurnManager the result
        // is 0.
        get
        {
            var count = 0;
            if (TurnManager.Instance is { } turns)
            {
                foreach (var seat in turns.players)
                    count += seat.Exists() && seat.IsAlive ? seat.pack.abolished.Count : 0;
            }
            return count;
        }
    }

    public static string EquipmentSlotName(EquipmentSlot slot) => slot switch
    {
        EquipmentSlot.Weapon => "武器栏",
        EquipmentSlot.Armor => "防具栏",
        EquipmentSlot.OffensiveHorse => "减一马栏",
        _ => "加一马栏",
    };

    public static IEnumerator SnowLeopardAfterDamage(Player victim, Player? source, Card? cause)
    {
        yield break;
    }
}
