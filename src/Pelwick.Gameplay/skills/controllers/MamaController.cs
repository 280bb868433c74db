namespace Pelwick.Gameplay;

/// <summary>The mother who comes to the table when NiuLai is hurt.</summary>
public static class MamaController
{
    public static IEnumerator OnNiuLaiDamaged(Player niuLai, Player? source)
    {
        yield break;
    }

    public static void RecordAttacker(Player mama, Player? source)
    {
    }

    public static List<Player> GetAttackTargets(Player mama) => [];

    public static Player? GetAttackTarget(Player mama) => null;
}
