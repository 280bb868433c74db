namespace Pelwick.Gameplay;

/// <summary>A card that is only there to be seen.</summary>
public sealed class ReadOnlyCardView : Component
{
    public UI_CardItem face = null!;

    public void Bind(Card card) => face.Init(-1, card);
}
