/*
 * Checks which of several open questions a confirm click, a cancel click or a picked hand card
 * goes to. A case names the open questions in words; Open turns the words into flags on the panel,
 * the handler under test runs, and Answered turns the flags back into words to compare. Open sets
 * the same flags whatever the order of the words, so the precedence seen is the panel's own.
 * Battle, player and panel are fields, and xunit builds a new instance of the class for each case.
 */
namespace Pelwick.Tests;

/// <summary>Skills ask in the middle of other questions; a click answers only the one that is served first.</summary>
public sealed class ClickTests : IDisposable
{
    private readonly Battle battle = Battle.With(seats: 3);
    private readonly Player me;
    private readonly UI_MainPanel hud;
    /// <summary>
    /// Remembers that a seat was asked for, since a lowered panel flag looks the same whether the
    /// question was closed or had not been open at all.
    /// </summary>
    private bool asksForSeat;

    public ClickTests()
    {
        me = battle[1].Holds("杀♠7", "闪♦2", "桃♥3").Player;
        me.isAI = false;
        hud = new Node("Hud").Add<TablePanel>();
        hud.SetCurrentPlayer(me);
    }

    public void Dispose() => battle.Dispose();

    /// <summary>
    /// An empty expectation means that nothing is marked as answered. With "seat response play" the
    /// open seat question keeps the click from the response beneath it.
    /// </summary>
    [Theory]
    [InlineData("pick yes-no hand", "pick")]
    [InlineData("yes-no hand response", "yes-no")]
    [InlineData("hand response discard play", "hand")]
    [InlineData("response discard play", "response")]
    [InlineData("discard play", "")]
    [InlineData("seat response play", "")]
    [InlineData("busy response", "")]
    [InlineData("busy yes-no", "yes-no")]
    public void ConfirmAnswersTheFirstQuestion(string open, string answered)
    {
        Open(open);
        // A card is picked beforehand, so that the questions that need one can be confirmed too.
        hud.selectedCardIndex = 0;

        hud.OnConfirmClick();

        Assert.Equal(answered, Answered(accepted: true));
    }

    /// <summary>
    /// Declining has another precedence than confirming: of "hand response" a cancel click declines
    /// the response, while a confirm click answers the hand question.
    /// </summary>
    [Theory]
    [InlineData("pick seat hand", "pick")]
    [InlineData("seat response", "seat")]
    [InlineData("yes-no response", "yes-no")]
    [InlineData("hand response", "response")]
    [InlineData("hand discard play", "hand")]
    [InlineData("area discard", "area")]
    [InlineData("busy response", "")]
    [InlineData("busy seat", "seat")]
    public void CancelDeclinesTheFirstQuestion(string open, string declined)
    {
        Open(open);

        hud.OnCancelClick();

        Assert.Equal(declined, Answered(accepted: false));
    }

    /// <summary>What a skill asks during the discard phase must be answerable, or nobody could save himself there.</summary>
    [Theory]
    [InlineData("response discard", true)]
    [InlineData("hand discard", true)]
    [InlineData("busy hand", true)]
    [InlineData("play", true)]
    [InlineData("busy play", false)]
    [InlineData("yes-no play", false)]
    [InlineData("seat hand", false)]
    [InlineData("", false)]
    public void AHandCardIsPickedForTheFirstQuestion(string open, bool isPicked)
    {
        Open(open);

        hud.SelectCard(0);

        Assert.Equal(isPicked ? 0 : -1, hud.selectedCardIndex);
        // Stays empty even in the cases with an open discard phase, which shows that the card went
        // to the question and not to the discard.
        Assert.Empty(hud.discardCardIndices);
    }

    /// <summary>坠海: a refusal would leave all her cards to the first living seat, who may have killed her.</summary>
    [Fact]
    public void TheDeadMustNameAnHeir()
    {
        Player? heir = null;
        me.MarkDead();
        hud.Run(hud.WaitForPlayerSelection(null, "", seat => heir = seat, allowDeadController: true, mandatory: true));

        // The refusal gets a tick of its own, so that the waiting coroutine could end on it. If it
        // did, the later choice of seat 3 would not reach heir.
        hud.OnCancelClick();
        Loop.Tick(1);
        hud.SelectPlayerBySeat(3);
        Loop.Tick(1);

        Assert.Equal(battle[3].Player, heir);
    }

    /// <summary>
    /// Sets the flags directly, without starting a coroutine. A word without a case, such as the
    /// empty one that splitting "" yields, leaves the panel as it is.
    /// </summary>
    private void Open(string questions)
    {
        foreach (var question in questions.Split(' '))
        {
            switch (question)
            {
                case "pick":
                    (hud.nativeCards, hud.nativeMax) = (true, 1);
                    break;
                case "yes-no":
                    hud.optionalActionActive = true;
                    break;
                case "seat":
                    hud.playerSelectionActive = asksForSeat = true;
                    break;
                case "hand":
                    hud.handCardSelectionActive = hud.handCardSelectionCanCancel = true;
                    break;
                case "response":
                    hud.responseActive = true;
                    hud.allowedResponseTypes.Add(CardType.Sha);
                    break;
                case "area":
                    hud.areaSelectionActive = hud.areaSelectionCanCancel = true;
                    break;
                case "discard":
                    (hud.discardPhaseActive, hud.discardRemaining) = (true, 1);
                    break;
                case "play":
                    hud.playPhaseActive = true;
                    break;
                case "busy":
                    hud.isActing = true;
                    break;
            }
        }
    }

    /// <summary>
    /// Lists the questions that ended with the given outcome. Two answers to one click would give
    /// two words, such as "pick hand", and fail the comparison. For "seat" and "area" the outcome
    /// is not looked at, just that the question is over.
    /// </summary>
    private string Answered(bool accepted)
    {
        var answers = new List<string>();
        if (hud.nativeFinished && hud.nativeConfirmed == accepted)
            answers.Add("pick");
        if (hud.optionalActionResolved && hud.optionalActionAccepted == accepted)
            answers.Add("yes-no");
        if (asksForSeat && !hud.playerSelectionActive)
            answers.Add("seat");
        // The null test binds tighter than the comparison, so a result counts as accepted and a
        // missing one as declined.
        if (hud.handCardSelectionResolved && hud.handCardSelectionResult is not null == accepted)
            answers.Add("hand");
        if (hud.responseResolved && hud.responseSucceeded == accepted)
            answers.Add("response");
        if (hud.areaSelectionResolved)
            answers.Add("area");
        return string.Join(' ', answers);
    }
}
