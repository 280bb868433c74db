namespace Pelwick.Gameplay;

/// <summary>The skills of general 5 and its two exclusive items.</summary>
public sealed class BeskornController : Singleton<BeskornController>
{
    public void Bind(List<Player> players)
    {
    }

    public IEnumerator OnTurnStarted(Player player)
    {
        yield break;
    }

    public IEnumerator OnEnterDying(Player dying)
    {
        yield break;
    }

    public IEnumerator OnTurnEnd(Player player)
    {
        yield break;
    }

    public IEnumerator TryElbowBoost(Player source, Player target, int incomingDamage, Action<int> damageSetter)
    {
        yield break;
    }

    public static void RecordBasketballDamage(Player? source, Card? card, int amount)
    {
    }

    public static bool CanDiscardFromArea(Player target, Card? card, Player? discarder) => true;
}

public partial class Player
{
    public int elbowPoints;
}
