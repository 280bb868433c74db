namespace Pelwick.Gameplay;

/// <summary>One card to look at or to pick: its face or its back.</summary>
public sealed class AuthoredCardFaceView : Component, IPointerEnter, IPointerExit
{
    private static readonly Color FaceTint = new(0.82f, 0.79f, 0.66f);
    private static readonly Color BackTint = new(0.16f, 0.25f, 0.31f);
    private static readonly Color RedOnDark = new(1, 0.52f, 0.46f);
    private static readonly Color RedOnPaper = new(0.72f, 0.04f, 0.04f);

    public Button Button = null!;

    /// <summary>The light round a card that can be clicked.</summary>
    public Node? answerEdge;

    /// <summary>The light round a card that is chosen.</summary>
    public Node? chosenEdge;

    /// <summary>Draws the card just as in the hand; a view without it has the parts below.</summary>
    public UI_CardItem? CardItem;

    public Image? Art;
    public Text? Fallback;
    public Text? Caption;

    /// <summary>The face has no picture, only texts on paper.</summary>
    public bool TextArea;

    /// <summary>Gets the card when the pointer comes to rest on it, and none when it leaves.</summary>
    public Action<Card?>? PointedAt { get; set; }

    public bool IsPointed { get; private set; }

    /// <summary>None when only its back is to be seen.</summary>
    public Card? Card { get; private set; }

    public void OnPointerEnter(PointerEvent data) => PointAt(true);

    public void OnPointerExit(PointerEvent data) => PointAt(false);

    protected override void OnDisable() => PointAt(false);

    /// <summary>A face that goes elsewhere leaves alone what is told of the one under the pointer.</summary>
    private void PointAt(bool value)
    {
        if (IsPointed == value)
            return;
        IsPointed = value;
        PointedAt?.Invoke(value ? Card : null);
    }

    public void Bind(Card? card, bool reveal)
    {
        Card = reveal ? card : null;
        // A card that cannot be clicked is still to be seen well.
        Button.Colors = Button.Colors with { Disabled = Color.White };
        if (CardItem.Exists())
        {
            CardItem.Init(-1, card);
            return;
        }
        SetClickable(false);
        Call(() => Show(card, reveal));
    }

    private void Show(Card? card, bool reveal)
    {
        var name = reveal ? card?.DisplayName ?? "" : "";
        var corner = reveal ? card?.GetTopLeftText() ?? "" : "";
        var isRed = reveal && card?.Color == CardColor.Red;
        Fallback!.Content = name;
        if (TextArea)
        {
            Fallback.Node.Active = reveal;
            Caption!.Content = corner;
            Caption.Color = isRed ? RedOnPaper : Color.Black;
            return;
        }
        Art!.Picture = reveal ? CardVisualResolver.GetCardSprite(card) : CardVisualResolver.GetCardBack();
        Art.Color = reveal ? FaceTint : BackTint;
        Fallback.Node.Active = reveal && Art.Picture is null;
        Caption!.Content = reveal ? $"{corner}\n{name}" : "暗置";
        Caption.Color = isRed ? RedOnDark : Color.White;
    }

    public void SetClickable(bool value)
    {
        Button.Interactable = value;
        if (answerEdge.Exists())
            answerEdge.Active = value;
    }

    /// <summary>A click chooses the card or takes it back.</summary>
    public void ShowChoice(bool isChosen)
    {
        SetClickable(true);
        answerEdge!.Active = !isChosen;
        chosenEdge!.Active = isChosen;
    }
}
