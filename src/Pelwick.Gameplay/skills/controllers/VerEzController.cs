namespace Pelwick.Gameplay;

/// <summary>The frog's will of general 8.</summary>
public static class VerEzController
{
    public static IEnumerator OnDamaged(Player player)
    {
        yield break;
    }

    public static bool CanUseJoy(Player? player) => false;

    public static IEnumerator UseJoy(Player user, IList<Player> selected)
    {
        yield break;
    }
}
