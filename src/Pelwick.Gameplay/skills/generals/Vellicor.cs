namespace Pelwick.Gameplay;

/// <summary>The debate, the roaming and the butterfly form of general 6.</summary>
public sealed class VellicorController : Singleton<VellicorController>
{
    public void Bind(List<Player> players)
    {
    }

    public void Unbind()
    {
    }

    public IEnumerator OnTurnStarted(Player player)
    {
        yield break;
    }

    public IEnumerator OnRoundEnd()
    {
        yield break;
    }

    public IEnumerator OnTurnEnded(Player player)
    {
        yield break;
    }

    public IEnumerator RunButterflyPlayPhase(Player butterfly)
    {
        yield break;
    }

    public bool IsButterfly(Player? player) => false;

    public bool IsDebating(Player? player) => false;

    public bool IsDebateCard(Card? card) => false;

    public bool ShouldSaveForXiaoYao(Player? player) => false;

    public int ExtraPlayCost(Player player, Card played, Card? second, bool equipment) => 0;

    public void OnXiaoYaoGainedCard(Player player, Card card)
    {
    }

    public void OnCardLeftPersonalPile(Player player, Card card)
    {
    }
}
