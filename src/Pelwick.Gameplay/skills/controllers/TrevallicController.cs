namespace Pelwick.Gameplay;

/// <summary>The rain scene and the lion form of general 24.</summary>
public static class TrevallicController
{
    /// <summary>A rain owner exists and is in its rain form.</summary>
    public static bool IsRaining => false;

    public static void Reset()
    {
    }

    public static IEnumerator OnPlayPhaseStart(Player player)
    {
        yield break;
    }

    public static IEnumerator OnCardPlayed(Player player, Card card)
    {
        yield break;
    }

    public static IEnumerator OnTrevallicDyingDuringOtherTurn(Player dying)
    {
        yield break;
    }

    public static IEnumerator OnTurnEnd(Player endedPlayer)
    {
        yield break;
    }
}
