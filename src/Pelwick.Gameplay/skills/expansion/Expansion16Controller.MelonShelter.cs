namespace Pelwick.Gameplay;

// 瓜棚.
public static partial class Expansion16Controller
{
    public static IEnumerator MelonGameStart(Player owner)
    {
        yield break;
    }

    public static IEnumerator MelonAfterDamage(Player victim, int amount, Player? source)
    {
        yield break;
    }

    public static IEnumerator RefillEmptyMelonShelter()
    {
        yield break;
    }

    public static void ResetMelonShelter()
    {
    }
}
