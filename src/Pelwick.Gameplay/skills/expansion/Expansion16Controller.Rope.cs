namespace Pelwick.Gameplay;

// 绳法 and the 惩恶 that it awakens.
public static partial class Expansion16Controller
{
    public static IEnumerator PlossenAwaken(Player owner)
    {
        yield break;
    }

    /// <summary>After the owner has damaged another seat.</summary>
    public static IEnumerator ChengE(Player owner)
    {
        yield break;
    }
}
