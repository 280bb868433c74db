namespace Pelwick.Gameplay;

// 乱战 and the 饮血 that sets it off.
public static partial class Expansion16Controller
{
    /// <summary>Offers the chances of 乱战 won by damage; those not taken are lost.</summary>
    public static IEnumerator DrainBlood()
    {
        blood.Clear();
        yield break;
    }

    public static IEnumerator RandomBattle(Player p)
    {
        yield break;
    }
}
