namespace Pelwick.Gameplay;

/// <summary>The attack, horse and conversion skills of the five classic generals.</summary>
public static class FiveTigerRules
{
    /// <summary>What skills add to one attack on one target.</summary>
    public sealed class ShaEffect
    {
        public bool cannotDodge;
        public int damageBonus;
        public int requiredShan = 1;
    }

    public static bool IgnoresDistance(Player p, Card? card) => false;

    public static void Suppress(Player target)
    {
    }

    public static void ClearSuppression()
    {
    }

    public static IEnumerator Prepare(Player p)
    {
        yield break;
    }

    public static IEnumerator OnShaTargeted(Player attacker, Player target, ShaEffect effect)
    {
        yield break;
    }

    public static int DamageBonus(Player attacker, Player target, Card sha) => 0;

    public static IEnumerator OptionalShaBonus(Player attacker, Card sha, Action<int> done)
    {
        done(0);
        yield break;
    }

    public static IEnumerator OnPlayed(Player p, Card card)
    {
        yield break;
    }

    public static IEnumerator TurnEnded(Player current)
    {
        yield break;
    }

    public static void HorseChanged(Player p, Card horse, bool equipped)
    {
    }
}
