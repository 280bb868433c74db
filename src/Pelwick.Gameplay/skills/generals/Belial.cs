namespace Pelwick.Gameplay;

// 黯劫: 暗力 lets black cards reach further and its black attacks contest their targets.
public static partial class Expansion16Controller
{
    /// <summary>Hands the attack's extra damage to <paramref name="bonus"/>.</summary>
    public static IEnumerator Pindian(Player attacker, Player target, Card sha, Action<int> bonus)
    {
        bonus(0);
        yield break;
    }
}
