namespace Pelwick.Gameplay;

/// <summary>The window in which a judgment card is turned over.</summary>
public sealed class AuthoredJudgmentView : Component
{
    public CanvasGroup Group = null!;
    public Node Panel = null!;

    /// <summary>The card, which turns with everything on it.</summary>
    public Node Face = null!;
    public Image Art = null!;
    public Text Title = null!;
    public Text Rule = null!;
    public Text State = null!;
    public Text Result = null!;

    /// <summary>The card's name in place of its picture.</summary>
    public Text Back = null!;
    public Text Suit = null!;
    public Text CardName = null!;

    /// <summary>Autoplay, whose notice lies below, ends with a press anywhere.</summary>
    protected override void Frame() => Group.CatchesPointer = TurnManager.Instance is not { IsLocalAutoplay: true };
}
