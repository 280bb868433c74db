namespace Pelwick.Gameplay;

// 理塘.
public static partial class Expansion16Controller
{
    public static bool LitangMakesUnrespondable(Player p, Card card)
        => p.pack.litangColor is { } color && !card.IsColorless && card.Color == color;

    public static IEnumerator UseLitang(Player p)
    {
        yield break;
    }
}
