namespace Pelwick.Gameplay;

/// <summary>Lets the face of a card follow the pointer, and brings it back when no zone takes it.</summary>
public sealed class ExpansionDeckDragCard : Component, IBeginDrag, IDrag, IEndDrag
{
    [field: NonSerialized]
    public ExpansionDeckBoard Board { get; internal set; } = null!;

    [field: NonSerialized]
    public Card Card { get; internal set; } = null!;

    public void OnBeginDrag(PointerEvent data)
    {
        // The zone below is to receive the card.
        Node.Get<CanvasGroup>()!.CatchesPointer = false;
        Node.SetParent(Board.Canvas, keepPlace: true);
        Node.Pivot = Node.AnchorMin = Node.AnchorMax = new(0.5f, 0.5f);
        OnDrag(data);
    }

    public void OnDrag(PointerEvent data) => Node.Position = Board.Canvas.ToLocal(data.Position) - Board.Canvas.Rect.Center;

    public void OnEndDrag(PointerEvent data)
    {
        Node.Get<CanvasGroup>()!.CatchesPointer = true;
        Board.Layout();
    }
}
