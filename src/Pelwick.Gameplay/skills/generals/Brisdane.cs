namespace Pelwick.Gameplay;

// Brisdane: 咆哮 attacks without end and unnerves whoever attacks him, 万人敌 fills his hand with attacks.
public static partial class FiveTigerRules
{
    private static IEnumerator FillHandWithAttacks(Player p)
    {
        yield break;
    }

    private static IEnumerator RoarAt(Player attacker, Player target)
    {
        yield break;
    }
}
