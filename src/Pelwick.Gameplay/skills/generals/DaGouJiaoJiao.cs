namespace Pelwick.Gameplay;

// 大狗（叫）: charges up over a round and lets go at its end.
public partial class Player
{
    public int dogCharge;
    public bool dogCharging;
}

public static partial class NewGeneralsController
{
    private static void ResetCharge(Player seat)
    {
    }

    private static IEnumerator OfferCharge()
    {
        yield break;
    }

    /// <summary>One step for every charging seat: at the end of a turn, and at a death.</summary>
    private static void AddCharge()
    {
    }

    /// <summary>A card played in its own turn costs charge.</summary>
    private static void SpendCharge(Player p)
    {
    }

    /// <summary>A hand card lost out of its turn costs all of it.</summary>
    private static void LoseCharge(Player p, int previousCount)
    {
    }

    private static IEnumerator ReleaseCharges()
    {
        yield break;
    }
}
