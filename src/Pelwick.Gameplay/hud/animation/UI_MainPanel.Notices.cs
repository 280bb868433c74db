namespace Pelwick.Gameplay;

// Notices in the prompt line, which the questions use too.
public partial class UI_MainPanel
{
    /// <summary>Stays until <see cref="ClearProminentPrompt"/> or the next text.</summary>
    public virtual void SetProminentPrompt(string? message) => SetResponsePrompt(message);

    public virtual void ClearProminentPrompt() => SetResponsePrompt("");

    public virtual IEnumerator ShowEffectPrompt(string? message, float duration)
    {
        if (string.IsNullOrWhiteSpace(message))
            yield break;
        SetProminentPrompt(message);
        yield return Wait.Seconds(duration);
        // A question that has opened meanwhile has the line now.
        if (localResponsePrompt == message)
            ClearProminentPrompt();
    }
}
