namespace Pelwick.Gameplay;

// Selkavin: 马术 lives on horses, 铁骑 rides its target's skills down.
public static partial class FiveTigerRules
{
    private static IEnumerator RideDown(Player attacker, Player target, ShaEffect effect)
    {
        yield break;
    }

    /// <summary>马术.</summary>
    public static void HorseChanged(Player p, Card horse, bool equipped)
    {
    }
}
