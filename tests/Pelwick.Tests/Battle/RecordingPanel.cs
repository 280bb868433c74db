namespace Pelwick.Tests;

/// <summary>The battle screen of a test: keeps the log, lets cards fly in no time, and gives the answers it was told to.</summary>
public sealed class RecordingPanel : UI_MainPanel
{
    public RecordingPanel() => authoredView = true;

    public List<string> Log { get; } = [];

    public List<string> Questions { get; } = [];

    /// <summary>Answers in the order in which they are asked for; without one the question runs out of time.</summary>
    public Queue<object?> Answers { get; } = new();

    /// <summary>Something on the screen holds up the play phase.</summary>
    public bool IsBusy { get; set; }

    public override bool ShouldPauseHumanPlayTimer => IsBusy;

    public bool CardsFly { get; set; }

    public override bool IsDiscardAnimationActive => CardsFly;

    public override void AddLog(string? message) => Log.Add(message ?? "");

    public override IEnumerator WaitForOptionalAction(string prompt, float duration, Action<bool> completed)
        => Ask(prompt, completed, false);

    public override IEnumerator WaitForCardResponse(Player? player, float duration, CardType[] allowedTypes, Action<CardType?> completed, string? prompt = null, bool manageTimer = true)
        => Ask(prompt ?? "", completed, null);

    public override IEnumerator WaitForHandCardSelection(Player? player, Func<Card, bool>? filter, string prompt, bool canCancel, float duration, Action<Card?> completed, CardType? responseAs = null)
        => Ask(prompt, completed, null);

    public override IEnumerator WaitForChoices(string prompt, List<string> options, float duration, Action<int> completed)
        => Ask(prompt, completed, -1);

    private IEnumerator Ask<T>(string prompt, Action<T?> completed, T? none)
    {
        Questions.Add(prompt);
        yield return Answers.Count > 0 ? null : Wait.Seconds(15);
        completed(Answers.TryDequeue(out var answer) ? (T?)answer : none);
    }
}
