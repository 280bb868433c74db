namespace Pelwick.Gameplay;

// The bar that shows how long the seat may still think.
public sealed partial class BattlePlayerPanel
{
    private float timerProgress;
    private bool timerRequested;
    private bool responseTimerVisible;

    /// <summary>The share of its time that the seat's bar shows; 0 without one.</summary>
    public float TimeLeft => authoredTimerFill.Node.Parent!.Active ? timerProgress : 0;

    /// <summary>A seat that has to answer shows that; the time of its own turn waits behind it.</summary>
    public void SetResponseTimerProgress(float normalized, bool visible)
    {
        responseTimerVisible = visible;
        RenderTimerProgress(normalized, visible);
    }

    public void SetAiTimerProgress(float normalized, bool visible)
    {
        if (!responseTimerVisible)
            RenderTimerProgress(normalized, visible);
    }

    /// <summary>A window with a bar of its own has opened or closed.</summary>
    public void RefreshTimerVisibility() => RenderTimerProgress(timerProgress, timerRequested);

    private void RenderTimerProgress(float normalized, bool visible)
    {
        timerProgress = Math.Clamp(normalized, 0, 1);
        timerRequested = visible;
        var shown = visible && player.Exists() && !player.IsDead && !player.IsLionForm && !player.pack.frozen
            && !(player == TurnManager.Instance?.LocalPlayer && UI_MainPanel.Instance is { HasModalDecisionTimer: true });
        authoredTimerFill.Node.Parent!.Active = shown;
        GameUiTheme.SetBarProgress(authoredTimerFill, shown ? timerProgress : 0);
    }
}
