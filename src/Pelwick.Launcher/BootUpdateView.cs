namespace Pelwick.Launcher;

/// <summary>The title picture while the game is on its way, and later the window that offers new content over the main
/// menu. As long as it is shown nothing below it can be pressed.</summary>
public sealed class BootUpdateView : Component
{
    private static Task<Template?>? reading;

    /// <summary>Keeps clear of cameras and round corners.</summary>
    public Node safeContent = null!;

    public Node starting = null!;
    public Text line = null!;

    public Node offering = null!;
    public Text status = null!;
    public DownloadBar load = null!;
    public Node buttons = null!;
    public Button download = null!;
    public Button later = null!;
    public Button restart = null!;

    /// <summary>Reads the view with its pictures while the system opens the window.</summary>
    public static void ReadAhead() => reading = Task.Run(Read);

    /// <summary>The view, or none where its template is missing: the game starts without it.</summary>
    public static BootUpdateView? Create()
    {
        var template = reading is null ? Read() : reading.Result;
        reading = null;
        if (template is null)
            Log.Error("Missing authored BootUpdate prefab.");
        return template?.Create<BootUpdateView>();
    }

    /// <param name="answer">Gets true for the download and false for later.</param>
    public void Bind(Action<bool> answer)
    {
        download.Clicked = () => answer(true);
        later.Clicked = () => answer(false);
        restart.Clicked = Loop.Quit;
        Screen.Resized += FitToSafeArea;
        FitToSafeArea();
    }

    public void Present(bool visible, string message, bool offered = false, bool downloaded = false, DownloadProgress? progress = null)
    {
        Node.Active = visible;
        // Before the first page there is nothing that a window could stand on.
        starting.Active = Scenes.Active.Roots.All(root => root == Node);
        offering.Active = !starting.Active;
        line.Content = status.Content = message;
        load.Show(progress);
        buttons.Active = offered || downloaded;
        download.Node.Active = later.Node.Active = offered;
        restart.Node.Active = downloaded;
    }

    protected override void OnDestroy() => Screen.Resized -= FitToSafeArea;

    private static Template? Read()
    {
        var template = Assets.Load<Template>("UI/BootUpdate");
        template?.Warm();
        return template;
    }

    private void FitToSafeArea()
    {
        var (safe, screen) = (Screen.SafeArea, new System.Numerics.Vector2(Screen.Width, Screen.Height));
        if (screen.X <= 0 || screen.Y <= 0)
            return;
        safeContent.AnchorMin = new System.Numerics.Vector2(safe.X, safe.Y) / screen;
        safeContent.AnchorMax = new System.Numerics.Vector2(safe.Right, safe.Top) / screen;
    }
}
