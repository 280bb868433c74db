namespace Pelwick.Gameplay;

// 豹袭.
public static partial class Expansion16Controller
{
    /// <summary><paramref name="wasInRange"/> tells how the seats stood when the damage began.</summary>
    public static IEnumerator LeopardAssault(Player user, Player victim, bool? wasInRange)
    {
        yield break;
    }
}
