namespace Pelwick.Gameplay;

// 117: 求玩 asks for an attack or a card, 神权 turns damage into cards.
public static partial class Expansion16Controller
{
    private static bool CanBeg(Player p)
        => p.pack.beggingUses < p.currentHP
            && AnyOther(p, other => CanTarget(p, other) && (CanPay(other) || other.GetShaCardOrConversion() is not null));

    private static bool WantsToBeg(Player p)
        => p.currentHP > 2 || TurnManager.Instance!.GetAllies(p).Exists(CanPay);

    public static IEnumerator Beg(Player p)
    {
        yield break;
    }

    public static IEnumerator Prayer(Player p)
    {
        yield break;
    }
}

public sealed partial class Expansion16State
{
    // Uses in the current turn, whoever's turn it is.
    public int beggingUses;

    /// <summary>神权: suits already discarded this turn.</summary>
    public readonly HashSet<CardSuit> prayerSuits = [];
}
