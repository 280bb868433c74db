namespace Pelwick.Gameplay;

// Olvercast: 烈弓 reaches everybody, 穿杨 shoots after other seats' turns.
public static partial class FiveTigerRules
{
    private static IEnumerator DrawTheBow(Player attacker, Player target, ShaEffect effect)
    {
        yield break;
    }

    private static IEnumerator ShootAfter(Player current)
    {
        yield break;
    }
}
