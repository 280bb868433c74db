namespace Pelwick.Gameplay;

// Drummet: 龙胆 turns attacks into dodges and back, and draws for both.
public static partial class FiveTigerRules
{
    private static IEnumerator DrawWithDragon(Player p, Card card)
    {
        yield break;
    }
}
