/*
 * Stands in for the player at the screen, so that battles run without input. Nearly all questions
 * pass through Ask, which records the prompt, waits, takes the next entry of Answers and hands the
 * result to the caller's callback. Several turns the names in an answer into the cards, seats or
 * options on offer and fails the test if one is missing. Tests fill Answers before the battle
 * runs, in the order of the questions, and read Log and Questions afterwards.
 */
namespace Pelwick.Tests;

/// <summary>The battle screen of a test: keeps the log, lets cards fly in no time, and gives the answers it was told to.</summary>
public sealed class RecordingPanel : UI_MainPanel
{
    public RecordingPanel() => authoredView = true;

    public List<string> Log { get; } = [];

    /// <summary>A line with these words ends in an error.</summary>
    public string? FailsAt { get; set; }

    public List<string> Questions { get; } = [];

    public List<string?> Notices { get; } = [];

    /// <summary>Cards that were drawn for everybody to see.</summary>
    public List<Card> OpenDraws { get; } = [];

    /// <summary>Cards that flew face up from one seat to another.</summary>
    public List<Card> OpenTransfers { get; } = [];

    /// <summary>Answers in the order in which they are asked for; without one the question runs out of time. Cards, seats and
    /// options go by their names, several of them in an array. A number is a seat, or an option counted from 0.</summary>
    public Queue<object?> Answers { get; } = new();

    /// <summary>Something on the screen holds up the play phase.</summary>
    public bool IsBusy { get; set; }

    public override bool ShouldPauseHumanPlayTimer => IsBusy;

    public bool CardsFly { get; set; }

    public override bool IsDiscardAnimationActive => CardsFly || base.IsDiscardAnimationActive;

    public override void AddLog(string? message)
    {
        // The line is stored before the error is thrown, so a test can still find it in the log.
        Log.Add(message ?? "");
        if (FailsAt is not null && Log[^1].Contains(FailsAt))
            throw new InvalidOperationException(FailsAt);
    }

    public override IEnumerator AnimateDrawCardsRoutine(Player? receiver, List<Card> cards, bool? revealOverride = null)
    {
        // Only an explicit true counts as open; null leaves the choice to the base class and is
        // not recorded.
        if (revealOverride == true)
            OpenDraws.AddRange(cards);
        return base.AnimateDrawCardsRoutine(receiver, cards, revealOverride);
    }

    public override IEnumerator AnimateTransferredCard(Card? card, Player? sourceOwner, Player? receiver, bool reveal)
    {
        if (reveal)
            OpenTransfers.Add(card!);
        return base.AnimateTransferredCard(card, sourceOwner, receiver, reveal);
    }

    public override IEnumerator ShowEffectPrompt(string? message, float duration)
    {
        Notices.Add(message);
        return base.ShowEffectPrompt(message, duration);
    }

    /// <summary>
    /// The answer must be a bool, as any other type fails in the cast. Without an answer the offer
    /// is declined.
    /// </summary>
    public override IEnumerator WaitForOptionalAction(string prompt, Action<bool> completed)
        => Ask(prompt, completed, false, answer => (bool)answer);

    public override IEnumerator WaitForCardResponse(Player? player, CardType[] allowedTypes, Action<CardType?> completed, string? prompt = null, bool manageTimer = true, Card? trick = null)
        => Ask(prompt ?? "", completed, null, answer => (CardType)answer);

    /// <summary>
    /// Without a filter all cards pass, because null != false is true. When the question cannot be
    /// cancelled, no answer means the first card that passes.
    /// </summary>
    public override IEnumerator WaitForHandCardSelection(Player? player, Func<Card, bool>? filter, string prompt, bool canCancel, Action<Card?> completed, CardType? responseAs = null, Card? trick = null)
        => PickOne(prompt, player!.GetDiscardableCards().FindAll(card => filter?.Invoke(card) != false), completed, mustPick: !canCancel);

    public override IEnumerator WaitForCardPoolSelection(
        List<Card>? cards, string prompt, Action<Card?> completed, HarvestChoicePanel? publicPanel = null, string title = "")
        => PickOne(prompt, cards!, completed, mustPick: true);

    /// <summary>
    /// With removeSelected the card leaves its area before the callback, which then gets what the
    /// removal returned.
    /// </summary>
    public override IEnumerator WaitForAreaCardSelection(Player? target, string actionText, Action<Card?> completed, Func<Card, bool>? filter = null, bool removeSelected = false)
        => PickOne(actionText, target!.GetAllCardsInAllAreas().FindAll(card => filter?.Invoke(card) != false),
            card => completed(removeSelected && card is not null ? target.RemoveSpecificCardFromArea(card) : card), mustPick: true);

    public override IEnumerator SelectSkillCards(Player owner, List<Card> pool, string prompt, int min, int max, bool differentSuits, Action<List<Card>> done, Func<Card, bool>? canSelect = null, Action<bool>? confirmed = null, bool mandatory = false, bool manageTimer = true)
    {
        // This method is no iterator, so refusals are dropped as soon as it is called, not when
        // the routine first runs.
        SkipRefusals(mandatory);
        return Ask(prompt, picked =>
        {
            // A refusal still reports an empty list, and only confirmed tells it apart from a
            // choice of no cards. The list goes first, so it is known when confirmed is called.
            done(picked ?? []);
            confirmed?.Invoke(picked is not null);
        }, null, answer => Several(answer, pool.FindAll(card => canSelect?.Invoke(card) != false), NamesCard));
    }

    public override IEnumerator WaitForDiscardSelection(Player? player, int count, float duration)
    {
        // Takes nothing from Answers: the player's own routine picks the cards, and the fixed text
        // marks that a discard was due.
        Questions.Add("弃牌");
        yield return player!.DiscardOverflowCardsAndWait();
    }

    /// <summary>The card comes first, then the seats that it is played at.</summary>
    public override IEnumerator WaitForSingleCardPlay(Player? owner, string prompt, Action<AiStrategy.Decision?> done)
        => Ask(prompt, done, null, answer =>
        {
            // ["杀", "2"] plays 杀 at seat 2, while "桃" alone names no seat and so is played at the
            // owner.
            var (card, seats) = answer is string[] words ? (words[0], words[1..]) : ((string)answer, []);
            return new()
            {
                Card = Several(card, owner!.handCards, NamesCard)[0],
                Targets = seats.Length > 0 ? Several(seats, Seats(null), NamesSeat) : [owner],
            };
        });

    public override IEnumerator WaitForPlayerSelection(Func<Player, bool>? filter, string prompt, Action<Player?> completed, bool allowDeadController = false, bool secret = false, bool mandatory = false)
    {
        SkipRefusals(mandatory);
        // With no seat to choose, the caller gets null at once. No question is recorded and no
        // answer is used up, so the queue stays in step.
        if (Seats(filter).Count == 0)
        {
            completed(null);
            yield break;
        }
        yield return Ask(prompt, completed, null, answer => Several(answer, Seats(filter), NamesSeat)[0]);
    }

    /// <summary>
    /// Without an answer the callback gets an empty list, never null.
    /// </summary>
    public override IEnumerator WaitForMultiPlayerSelection(Func<Player, bool>? filter, string prompt, int maxTargets, Action<List<Player>> completed)
        => Ask(prompt, seats => completed(seats!), [], answer => Several(answer, Seats(filter), NamesSeat));

    public override IEnumerator SelectSkillTargets(Player owner, List<Player> pool, string prompt, int min, int max, Action<List<Player>> done, bool mandatory = false)
        => Ask(prompt, seats => done(seats!), [], answer => Several(answer, pool, NamesSeat));

    /// <summary>
    /// A number is used as the index directly, while text picks the first option that contains it.
    /// No answer gives -1.
    /// </summary>
    public override IEnumerator WaitForChoices(string prompt, List<string> options, Action<int> completed, bool canCancel = false)
        => Ask(prompt, completed, -1, answer => answer as int? ?? options.IndexOf(Several(answer, options, (name, option) => option.Contains(name))[0]));

    /// <summary>A mandatory question takes none.</summary>
    private void SkipRefusals(bool mandatory)
    {
        // Drops the nulls at the head of the queue: null, null, "2" leaves "2". It stops at the
        // first real answer or when the queue is empty.
        while (mandatory && Answers.TryPeek(out var refusal) && refusal is null)
            Answers.Dequeue();
    }

    /// <summary>A question that must be answered gets the first card, once its time has run out.</summary>
    private IEnumerator PickOne(string prompt, List<Card> pool, Action<Card?> completed, bool mustPick = false)
        => Ask(prompt, completed, mustPick ? pool.FirstOrDefault() : null, answer => Several(answer, pool, NamesCard)[0]);

    private IEnumerator Ask<T>(string prompt, Action<T?> completed, T? none, Func<object, T?> read)
    {
        // Recorded before the answer is read, because Several names the latest question when it
        // fails.
        Questions.Add(prompt);
        // A queued answer costs a single step. An empty queue waits for the whole time limit, so
        // code that depends on a timeout really sees one.
        yield return Answers.Count > 0 ? null : Wait.Seconds(DecisionTimeLimit);
        // A queued null is a refusal: it gives the same result as no answer, but without the wait.
        completed(Answers.TryDequeue(out var answer) && answer is not null ? read(answer) : none);
    }

    /// <summary>
    /// Dead seats are left out before the caller's filter is asked.
    /// </summary>
    private static List<Player> Seats(Func<Player, bool>? filter)
        => TurnManager.Instance!.players.FindAll(seat => seat.IsAlive && filter?.Invoke(seat) != false);

    /// <summary>
    /// The plain name takes the first such card, and the name with its corner text picks a
    /// particular one.
    /// </summary>
    private static bool NamesCard(string name, Card card) => name == card.DisplayName || name == card.DisplayName + card.GetTopLeftText();

    /// <summary>
    /// Numbers count from 1, as the tests number their seats.
    /// </summary>
    private static bool NamesSeat(string name, Player seat)
        => name == seat.playerName || name == $"{TurnManager.Instance!.players.IndexOf(seat) + 1}";

    private List<T> Several<T>(object answer, List<T> offered, Func<string, T, bool> names)
    {
        // Works on a copy, so the caller's list stays whole. Each pick leaves the copy, so "桃",
        // "桃" finds two different cards and fails if there is only one.
        List<T> left = [.. offered];
        List<T> picked = [];
        // A single answer is treated as an array of one and turned into text, so the seat number 2
        // is compared as "2".
        foreach (var name in answer as string[] ?? [$"{answer}"])
        {
            var found = left.FindIndex(thing => names(name, thing));
            Assert.True(found >= 0, $"{name} is no answer to {Questions[^1]}");
            picked.Add(left[found]);
            left.RemoveAt(found);
        }
        return picked;
    }
}
