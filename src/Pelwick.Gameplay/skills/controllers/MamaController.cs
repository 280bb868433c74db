namespace Pelwick.Gameplay;

/// <summary>The mother who comes to the table when NiuLai is hurt, and goes for everyone who did it.</summary>
public static class MamaController
{
    public static IEnumerator OnNiuLaiDamaged(Player niuLai, Player? source)
    {
        yield break;
    }

    public static void RecordAttacker(Player mama, Player? source)
    {
        if (source.Exists() && source != mama && source != mama.mamaOwner && !mama.mamaAttackers.Contains(source))
            mama.mamaAttackers.Add(source);
    }

    /// <summary>In the order in which they attacked.</summary>
    public static List<Player> GetAttackTargets(Player? mama)
    {
        if (!mama.Exists())
            return [];
        RecordAttacker(mama, mama.mamaTarget);
        return mama.mamaAttackers.FindAll(attacker => attacker.Exists() && attacker.IsAlive && attacker != mama && attacker != mama.mamaOwner);
    }

    public static Player? GetAttackTarget(Player? mama) => GetAttackTargets(mama).FirstOrDefault();
}
