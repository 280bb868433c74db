namespace Pelwick.Gameplay;

/// <summary>The three forms of general 10.</summary>
public static class KorrimundController
{
    public static readonly Dictionary<Player, KorrimundForm> Forms = [];

    public static void Reset()
    {
    }

    public static IEnumerator OnTurnStart(Player p)
    {
        yield break;
    }

    public static IEnumerator OnTurnEnd(Player p)
    {
        yield break;
    }
}

public enum KorrimundForm
{
    None,
    Sprite,
    Qiaolezi,
    Train,
}

public partial class Player
{
    /// <summary>One bit for each form that general 10 has taken already.</summary>
    public int korrimFormsMask;
    public bool korrimAwakened;
    public int korrimCountdown;
}
