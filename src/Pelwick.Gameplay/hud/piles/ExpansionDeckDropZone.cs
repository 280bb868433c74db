namespace Pelwick.Gameplay;

/// <summary>A zone of the deck board. A card goes where it is dropped among those that lie there.</summary>
public sealed class ExpansionDeckDropZone : Component, IDrop
{
    [field: NonSerialized]
    public ExpansionDeckBoard Board { get; internal set; } = null!;

    public int Zone { get; internal set; }

    public void OnDrop(PointerEvent data)
    {
        if (data.Dragged?.Get<ExpansionDeckDragCard>() is { } dropped && dropped.Board == Board
            && Board.Move(dropped.Card, Zone, ExpansionDeckBoard.IndexAt(Node, data.Position)))
        {
            GameAudioManager.Instance?.PlayUiClick();
        }
    }
}
