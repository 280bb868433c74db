using SkiaSharp;

namespace Pelwick.Gameplay;

/// <summary>
/// Lies over the screen while one scene makes way for another, and takes the player's clicks. A quick change shows
/// nothing of it. On the way into a battle or out of one, the old picture stays until the new scene stands.
/// </summary>
public class SceneLoadingOverlay : Component
{
    /// <summary>Only a change that takes longer shows its progress, in seconds.</summary>
    private const float Patience = 0.35f;

    private static SceneLoadingOverlay? instance;

    public Canvas canvas = null!;
    public RawImage snapshot = null!;
    public Node artworkRoot = null!;
    public Node progressRoot = null!;
    public Image bar = null!;
    public Text label = null!;
    public Text percentage = null!;

    private SKImage? captured;
    private Routine? finish;
    private bool active;
    private bool combat;
    private float began;
    private string status = "";

    public static SceneLoadingOverlay Instance
    {
        get
        {
            if (instance.Exists())
                return instance;
            instance = GameplayAssets.Create<SceneLoadingOverlay>("UI/SceneTransition");
            instance.Node.Keep();
            instance.Hide();
            return instance;
        }
    }

    /// <summary>From 0 to 1; never goes back during one change.</summary>
    public float Progress { get; private set; }

    public void Begin(bool combatTransition)
    {
        finish?.Stop();
        Hide();
        Progress = 0;
        status = "正在加载资源…";
        combat = combatTransition;
        began = Clock.RealTime;
        active = true;
        if (combat)
            CaptureCurrentFrame();
        canvas.Enabled = true;
    }

    public void Report(float value, string text)
    {
        status = text;
        Progress = Math.Max(Progress, Math.Clamp(value, 0, 1));
    }

    public void Complete()
    {
        Report(1, "准备完成");
        Refresh();
        active = false;
        finish = Run(HideNextFrame());
    }

    /// <summary>The text goes into the log only, unless there is no page left that the player could go back to.</summary>
    public void Failed(string text, bool staysShown = false)
    {
        active = false;
        Log.Error(text);
        if (staysShown)
        {
            label.Content = text;
            progressRoot.Active = artworkRoot.Active = true;
        }
        else
        {
            Hide();
        }
    }

    protected override void Frame()
    {
        if (active)
            Refresh();
    }

    private void Refresh()
    {
        var isLong = Clock.RealTime - began >= Patience;
        progressRoot.Active = isLong;
        artworkRoot.Active = isLong && combat;
        bar.FillAmount = Progress;
        label.Content = status;
        percentage.Content = $"{(int)(Progress * 100)}%";
    }

    private void CaptureCurrentFrame()
    {
        try
        {
            captured = Painter.Still();
            snapshot.Picture = new(captured);
            snapshot.Node.Active = true;
        }
        catch (Exception error)
        {
            // The player must get out of a battle even when it can no longer be drawn.
            Log.Warning($"Transition snapshot unavailable: {error.Message}");
        }
    }

    private IEnumerator HideNextFrame()
    {
        yield return null;
        Hide();
        Log.Info($"SCENE_TAKES_CLICKS: {Scenes.Active.Name}");
    }

    private void Hide()
    {
        canvas.Enabled = false;
        artworkRoot.Active = progressRoot.Active = snapshot.Node.Active = false;
        snapshot.Picture = null;
        captured?.Dispose();
        captured = null;
    }

    // Nothing here calls what follows.
    public bool IsLoadingArtworkVisible => artworkRoot.Active;
}
