namespace Pelwick.Gameplay;

/// <summary>The window in which everybody sees the cards of 五谷丰登 and who takes which.</summary>
public class HarvestChoicePanel(List<Card> cards) : IDisposable
{
    protected List<Card> Cards { get; private set; } = cards;

    public virtual void SetChooser(Player? player, bool resolving)
    {
    }

    public virtual void RefreshCards(List<Card> cards) => Cards = cards;

    public virtual void ShowPicked(Player player, Card card, int remaining)
    {
    }

    public virtual void Dispose() => GC.SuppressFinalize(this);
}
