namespace Pelwick.Gameplay;

/// <summary>Whether a click on a hand card answers what the player is asked.</summary>
public enum CardAnswer
{
    NothingAsked,
    Answers,
    DoesNotAnswer,
}

/// <summary>One card face of the battle screen: a hand card, a card in flight, a card to pick.</summary>
public sealed class UI_CardItem : Component, IPointerEnter, IPointerExit, IPointerClick
{
    /// <summary>How far a picked card rises.</summary>
    private const float Lift = 20;

    /// <summary>How long its picture takes to a new place in the hand.</summary>
    private const float GlideSeconds = 0.1f;

    private static readonly Color ArtColor = new(0.98f, 0.98f, 0.96f);
    private static readonly Color RedInk = new(0.75f, 0.05f, 0.05f);
    private static readonly Color BlackInk = new(0, 0, 0);

    public bool authoredView;

    /// <summary>Where the card lies in the hand: it stays when the card rises, or the pointer at its foot would meet the next one.</summary>
    public Plate place = null!;

    /// <summary>Holds everything else, which rises with it.</summary>
    public Image CardImage = null!;
    public Node shadow = null!;
    public Text authoredName = null!;
    public Text authoredSuit = null!;
    public Text authoredDebate = null!;
    public Node chosenEdge = null!;
    public Node answerEdge = null!;
    public Node shade = null!;

    private bool isSelect;
    private bool isPointed;

    /// <summary>Where in the row the card lay in the last frame; none for one that has just come.</summary>
    private float? placeBefore;

    // How far the picture lies beside its place, and where and when it set out.
    private float aside;
    private float glidesFrom;
    private float glidesSince;

    /// <summary>The card's place in the hand; -1 for one that is only shown.</summary>
    public int cardID { get; private set; }

    public Card? Card { get; private set; }

    /// <summary>Raises the card.</summary>
    public bool IsSelect
    {
        get => isSelect;
        set
        {
            if (isSelect == value)
                return;
            isSelect = value;
            CardImage.Node.Position += new Vector2(0, value ? Lift : -Lift);
            chosenEdge.Active = value;
        }
    }

    public void Init(int id, Card? card)
    {
        if (!authoredView || !CardImage.Exists() || !authoredName.Exists() || !authoredSuit.Exists() || !authoredDebate.Exists())
            throw new InvalidOperationException("CardItem requires its editor-authored labels.");

        cardID = id;
        Card = card;
        // A card that is only shown leaves the clicks to what it lies on.
        CardImage.CatchesPointer = place.CatchesPointer = id >= 0;
        CardImage.Color = ArtColor;
        // One that cannot be drawn keeps its place, or clicks on all that follow would mean others.
        Call(ShowFace);
    }

    private void ShowFace()
    {
        var art = CardVisualResolver.GetCardSprite(Card);
        CardImage.Picture = art;
        authoredName.Content = Card?.DisplayName ?? "";
        authoredName.Node.Active = art is null;
        ShowSuit();
    }

    /// <summary>A skill can give the card another one while it lies here.</summary>
    public void ShowSuit()
    {
        authoredSuit.Content = Card?.GetTopLeftText() ?? "";
        authoredSuit.Color = Card?.Color == CardColor.Red ? RedInk : BlackInk;
    }

    /// <summary>Darkens a card that a skill cannot take; 1 is its own light.</summary>
    public void Dim(float light) => CardImage.Color = new(ArtColor.R * light, ArtColor.G * light, ArtColor.B * light);

    public void SetDebateMark(bool active) => authoredDebate.Node.Active = active;

    public void ShowAnswer(CardAnswer answer)
    {
        answerEdge.Active = answer == CardAnswer.Answers && !isSelect;
        shade.Active = answer == CardAnswer.DoesNotAnswer;
    }

    public void OnPointerEnter(PointerEvent data) => PointAt(true);

    public void OnPointerExit(PointerEvent data) => PointAt(false);

    /// <summary>The row has given every card its place, where clicks meet it at once. The picture follows.</summary>
    /// <param name="shift">By how much the whole row has moved by itself.</param>
    public void Glide(float shift)
    {
        if (!IsRunning)
            return;
        var way = placeBefore is { } before ? before - Node.Position.X - shift : -aside;
        if (way != 0)
            (glidesFrom, glidesSince) = (aside + way, Clock.RealTime);
        placeBefore = Node.Position.X;

        var next = glidesFrom * (1 - Ease.Smooth(Ease.Share(Clock.RealTime, glidesSince, glidesSince + GlideSeconds)));
        if (next == aside)
            return;
        var step = new Vector2(next - aside, 0);
        CardImage.Node.Position += step;
        shadow.Position += step;
        aside = next;
        CardImage.CatchesPointer = aside == 0 && place.CatchesPointer;
    }

    protected override void OnDisable()
    {
        PointAt(false);
        placeBefore = null;
    }

    private void PointAt(bool value)
    {
        if (isPointed == value)
            return;
        isPointed = value;
        UI_MainPanel.Instance?.PointAtCard(value ? Card : null);
    }

    public void OnPointerClick(PointerEvent data)
    {
        if (IsSelect && Pointer.IsSecondHalf)
            return;
        GameAudioManager.Instance?.PlayCardSelect();
        UI_MainPanel.Instance?.SelectCard(cardID);
    }

    /// <summary>A card that is only shown, and still answers a click.</summary>
    public void InitSelectable(Card? card, Action onClick)
    {
        Init(-1, card);
        CardImage.CatchesPointer = true;
        Node.Get<Button>()!.Clicked = onClick;
    }
}
