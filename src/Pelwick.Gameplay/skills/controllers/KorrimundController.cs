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
