namespace Pelwick.Gameplay;

/// <summary>The oranges of Dovu.</summary>
public static class DovuController
{
    public static bool CanUseSendOrange(Player? player) => false;

    public static IEnumerator UseSendOrange(Player player)
    {
        yield break;
    }
}
