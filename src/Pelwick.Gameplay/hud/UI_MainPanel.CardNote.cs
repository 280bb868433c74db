namespace Pelwick.Gameplay;

// The note beside the middle of the table, which tells what a card or a skill does.
public partial class UI_MainPanel
{
    /// <summary>Between the note and the buttons that it gives way to.</summary>
    private const float NoteDistance = 12;

    // Round its text: above and below together, and left and right.
    private const float NoteMargin = 28;
    private const float NoteSides = 38;

    /// <summary>What skills do takes more words, and at this width all of them stand between seats and prompt line.</summary>
    private const float SkillNoteWidth = 360;
    private const float CardNoteWidth = 300;

    // Where the note about a card goes when its place is taken.
    private static readonly Vector2 BelowStrips = new(104, -162);
    private static readonly Vector2 BelowHarvest = new(104, -238);

    private string cardNote = "";

    /// <summary>The note is the text of a skill, which the player has asked for.</summary>
    private bool explainsSkill;

    // What the pointer rests on: a card, or a skill's button.
    private Card? pointedCard;
    private string pointedNote = "";
    private int? pointedSkill;

    private Player? turnOfNote;
    private Vector2? cardNotePlace;

    private float noteShift;
    private bool responsiveDescriptionLayout;

    /// <summary>A text beside the middle of the table; without one the note tells of the trick that asks the player or how much
    /// he has picked, or is gone.</summary>
    public void SetCardDescription(string? message)
    {
        cardNote = !string.IsNullOrEmpty(message) ? message : TrickInQuestion is { } trick ? NoteOn(trick) : PickCount;
        explainsSkill = false;
        ShowCardNote();
    }

    public void UpdateSelectedCardDescription() => SetCardDescription(NoteOn(GetSelectedCard()));

    /// <summary>As long as the pointer rests on a card, the note speaks of that one.</summary>
    public void PointAtCard(Card? card) => PointAt(card, null, NoteOn(card));

    public void PointAtMark(string note) => PointAt(null, null, note);

    /// <summary>The same with a skill's button. One that goes takes no other text along.</summary>
    private void PointAtSkill(int index, bool isPointed)
    {
        if (isPointed)
            PointAt(null, index, NoteOnSkill(index));
        else if (pointedSkill == index)
            PointAt(null, null, "");
    }

    private void PointAt(Card? card, int? skillIndex, string note)
    {
        if (IsDestroyed)
            return;
        (pointedCard, pointedSkill, pointedNote) = (card, skillIndex, note);
        ShowCardNote();
    }

    /// <summary>The text that a long press has brought goes with the next turn or click.</summary>
    private void ForgetExplanations()
    {
        var turn = TurnManager.Instance?.CurrentPlayer;
        var isOver = turn != turnOfNote;
        turnOfNote = turn;
        if (explainsSkill && (isOver || Pointer.WasPressed))
            SetCardDescription("");
    }

    /// <summary>Beside cards that lie open the note has no room.</summary>
    private Card? TrickInQuestion => openQuestions.Count > 0 && !HarvestChoicePanel.IsOpen ? openQuestions[^1].Trick : null;

    private string PickCount
        => NativeSelecting ? $"已选 {NativeCount} / {nativeMax}{(nativeCards && nativeMin > 0 ? $" · 至少 {nativeMin} 张" : "")}"
            : frogTargetSelection ? $"已选 {frogTargets.Count} / {frogTargetMax}"
            : "";

    internal static string NoteOn(Card? card) => card is null ? "" : $"{card.DisplayName}  {card.GetTopLeftText()}\n{card.Explanation}";

    /// <summary>Equipment that a skill has turned into another card is that card now, and the count of picked cards always
    /// counts.</summary>
    internal string CardNote
        => pointedNote == "" || (pointedCard is not null && pointedCard == generalSkillEquipmentCard) ? cardNote
            : !explainsSkill && Asked is Question.SkillPick or Question.Seats or Question.CardPair ? $"{pointedNote}\n{cardNote}"
            : pointedNote;

    /// <summary>How far the note stands below its usual place, to which it returns when it is shown anew.</summary>
    internal float NoteDescent => cardNotePlace is { } usual ? usual.Y - cardDescriptionBubble!.Node.Position.Y : 0;

    internal void ShowCardNote()
    {
        if (!cardDescriptionText.Exists() || !cardDescriptionBubble.Exists())
            return;
        cardDescriptionText.Content = CardNote;
        cardDescriptionBubble.Node.Active = !string.IsNullOrWhiteSpace(CardNote) && !BattleMenuController.OpeningChoiceActive;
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
        // There stands a phone's local seat.
        if (responsiveDescriptionLayout)
            aside.X = 0;
        cardNotePlace ??= note.Position;
        note.Position = cardNotePlace.Value + aside + new Vector2(noteShift, 0);
        if (!responsiveDescriptionLayout)
            note.Width = aside == default && SpeaksOfSkill ? SkillNoteWidth : CardNoteWidth;
        // Below the harvest there is no room to rise, and below the strips the prompt line ends before the note.
        var rise = aside == BelowHarvest ? 0 : HeightOver(Node.At(aside == default ? "ResponsePromptBackground" : "HandFrame"), note);
        note.Position += new Vector2(0, rise);
        // Other things may lie there.
        authoredDescriptionShade.Active = aside != default || rise > 0;
    }

    private bool SpeaksOfSkill => pointedNote == "" ? explainsSkill : pointedCard is null;

    /// <summary>By how much a long text would cover what lies below it.</summary>
    private float HeightOver(Node? below, Node note)
    {
        if (responsiveDescriptionLayout || below is null)
            return 0;
        var foot = note.LocalPosition.Y - cardDescriptionText!.PreferredSize(note.Width - NoteSides).Y - NoteMargin;
        return Math.Max(0, below.LocalPosition.Y + below.Rect.Top + NoteDistance - foot);
    }
}
