namespace Pelwick.Gameplay;

// 做鸡.
public static partial class Expansion16Controller
{
    public static bool IsFireCard(Card? c) => c is { type: CardType.HuoSha or CardType.HuoGong };

    public static IEnumerator Cook(Player p)
    {
        yield break;
    }
}
