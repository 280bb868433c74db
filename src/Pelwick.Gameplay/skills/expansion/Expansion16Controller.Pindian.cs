namespace Pelwick.Gameplay;

// 暗力: the contest of an attack.
public static partial class Expansion16Controller
{
    /// <summary>Hands the attack's extra damage to <paramref name="bonus"/>.</summary>
    public static IEnumerator Pindian(Player attacker, Player target, Card sha, Action<int> bonus)
    {
        bonus(0);
        yield break;
    }
}
