namespace Pelwick.Gameplay;

// 丑橘: 烂姜 makes its neighbours discard; when all four suits have gone by, 驱车 drives round the table.
public static partial class NewFiveController
{
    public static bool CanThrowGinger(Player p) => false;

    public static IEnumerator ThrowGinger(Player p)
    {
        yield break;
    }

    private static void CollectSuit(Card c)
    {
    }

    /// <summary>化作沥青.</summary>
    private static void NoteHorseNearGinger(Player wearer, Queue<Player> horseEvents)
    {
    }

    private static IEnumerator OfferDrive(Player p)
    {
        p.newFive.drivingPending--;
        yield break;
    }

    private static string DrivingStatus(NewFiveState state)
        => $"驱车花色:{string.Concat(state.drivingSuits.Select(Card.GetSuitSymbol))}{(state.drivingPending > 0 ? " 可发动" : "")}";
}

public sealed partial class NewFiveState
{
    // 烂姜 and 驱车.
    public bool gingerUsed;
    public bool drivingReady;
    public int drivingPending;

    /// <summary>
    /// Suits seen on their way to the discard pile during the holder's turn. Single suits are never taken out, so the
    /// set lists them in the order in which they came.
    /// </summary>
    public readonly HashSet<CardSuit> drivingSuits = [];
}
