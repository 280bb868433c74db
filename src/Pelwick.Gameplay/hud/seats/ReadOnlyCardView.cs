namespace Pelwick.Gameplay;

/// <summary>A card that is only there to be seen, and explained.</summary>
public sealed class ReadOnlyCardView : Component
{
    public UI_CardItem face = null!;

    public void Bind(Card card, Action explain) => face.InitSelectable(card, explain);
}
