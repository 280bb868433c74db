namespace Pelwick.Gameplay;

// The note beside the middle of the table, which tells what a card does.
public partial class UI_MainPanel
{
    /// <summary>Between the note and the buttons that it gives way to.</summary>
    private const float NoteDistance = 12;

    // Where the note about a card goes when its place is taken.
    private static readonly Vector2 BelowStrips = new(104, -152);
    private static readonly Vector2 BelowHarvest = new(104, -238);

    private string cardNote = "";
    private Card? pointedCard;
    private Vector2? cardNotePlace;

    private float noteShift;
    private bool responsiveDescriptionLayout;

    /// <summary>A text beside the middle of the table; without one the note is gone.</summary>
    public void SetCardDescription(string? message)
    {
        cardNote = message ?? "";
        ShowCardNote();
    }

    public void UpdateSelectedCardDescription() => SetCardDescription(NoteOn(GetSelectedCard()));

    /// <summary>As long as the pointer rests on a card that may be picked, the note speaks of that one.</summary>
    public void PointAtCard(Card? card)
    {
        if (IsDestroyed)
            return;
        pointedCard = card;
        ShowCardNote();
    }

    private static string NoteOn(Card? card) => card is null ? "" : $"{card.DisplayName}  {card.GetTopLeftText()}\n{card.ShortDescription}";

    private void ShowCardNote()
    {
        if (!cardDescriptionText.Exists() || !cardDescriptionBubble.Exists())
            return;
        var text = pointedCard is null ? cardNote : NoteOn(pointedCard);
        cardDescriptionText.Content = text;
        cardDescriptionBubble.Node.Active = !string.IsNullOrWhiteSpace(text);
        PlaceCardNote(cardDescriptionBubble.Node);
    }

    /// <summary>The wide layout has just moved the note, or put it back.</summary>
    internal void SetResponsiveDescriptionLayout(bool enabled)
    {
        if (cardDescriptionBubble is not { } note || (!enabled && !responsiveDescriptionLayout))
            return;
        responsiveDescriptionLayout = enabled;
        noteShift = 0;
        cardNotePlace = note.Node.Position;
        PlaceCardNote(note.Node);
    }

    /// <summary>On a phone the note gives way to buttons that stand there only for the moment.</summary>
    private void KeepNoteBeside(Node? buttons)
    {
        if (cardDescriptionBubble is not { } note)
            return;
        noteShift = buttons is null ? 0
            : Math.Min(buttons.Position.X - buttons.Width / 2 - NoteDistance - note.Node.Width / 2 - (cardNotePlace ?? note.Node.Position).X, 0);
        PlaceCardNote(note.Node);
    }

    private void PlaceCardNote(Node note)
    {
        var aside = HarvestChoicePanel.IsSpread ? BelowHarvest
            : localAreaCards is { Active: true } || enemyAreaCards is { Active: true } ? BelowStrips
            : default;
        cardNotePlace ??= note.Position;
        note.Position = cardNotePlace.Value + aside + new Vector2(noteShift, 0);
        // Other things may lie there.
        authoredDescriptionShade.Active = aside != default;
    }
}
