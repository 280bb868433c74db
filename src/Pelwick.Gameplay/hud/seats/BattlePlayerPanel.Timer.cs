namespace Pelwick.Gameplay;

// The bar that shows how long the seat may still think.
public sealed partial class BattlePlayerPanel
{
    private const float ShortestMobileTimer = 960;
    private const float LongestMobileTimer = 1320;

    /// <summary>Between the hand and the line that tells what is asked.</summary>
    private const float MobileTimerHeight = 267;

    private float timerProgress;
    private bool timerRequested;
    private bool responseTimerVisible;
    private MobileUiLayout.Original? originalLocalTimer;

    /// <summary>The share of its time that the seat's bar shows; 0 without one.</summary>
    public float TimeLeft => authoredTimerFill.Node.Parent!.Active ? timerProgress : 0;

    /// <summary>For windows that cover the local player's bar.</summary>
    internal static float LocalTimeLeft => Of(TurnManager.Instance?.LocalPlayer)?.TimeLeft ?? 0;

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
        try
        {
            ShowTime(visible && HasTime);
        }
        catch (Exception error)
        {
            // The rules ask for it in every frame of a play phase, and go on without it.
            Log.Exception(error);
        }
    }

    private void ShowTime(bool shown)
    {
        authoredTimerFill.Node.Parent!.Active = shown;
        GameUiTheme.SetBarProgress(authoredTimerFill, shown ? timerProgress : 0);
        LayoutLocalMobileTimer();
    }

    private bool HasTime
    {
        get
        {
            if (!player.Exists() || player.IsLionForm || player.pack.frozen)
                return false;
            var table = player == TurnManager.Instance?.LocalPlayer ? UI_MainPanel.Instance : null;
            // A skill may ask its fallen owner something.
            return table is not { HasModalDecisionTimer: true } && (!player.IsDead || table is { IsAsked: true });
        }
    }

    /// <summary>On a phone's wide page the local seat's time runs along the whole hand.</summary>
    private void LayoutLocalMobileTimer()
    {
        var bar = authoredTimerFill.Node.Parent!;
        if (!IsWide || player != TurnManager.Instance?.LocalPlayer || UI_MainPanel.Instance is not { } table)
        {
            originalLocalTimer?.Restore(bar);
            originalLocalTimer = null;
            return;
        }
        originalLocalTimer ??= new(bar);
        var room = Node.Above<ReleaseViewport>()!.Content!.Width - MobileUiLayout.BattleRightInset(table.Node);
        var frame = table.Node.Rect;
        bar.AnchorMin = bar.AnchorMax = bar.Pivot = new(0.5f, 0.5f);
        bar.SizeDelta = new(Math.Clamp((room - 74) * 0.72f, ShortestMobileTimer, LongestMobileTimer), 10);
        bar.WorldPosition = table.Node.ToWorld(new(frame.X + (room + 34) * 0.5f, frame.Y + MobileTimerHeight));
    }
}
