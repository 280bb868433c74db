namespace Pelwick.Gameplay;

/// <summary>Lets a page that was built in code fade and slide in; pages that are laid out stand there at once.</summary>
public class UiPageEntrance : Component
{
    private const float Seconds = 0.24f;
    private const float Way = 18;

    private CanvasGroup? group;
    private Vector2 destination;
    private float elapsed = Seconds;

    /// <summary>The wide layout owns the place of its page.</summary>
    private bool OnlyFades => Node.Above<ReleaseViewport>() is { IsResponsive: true };

    public void Begin()
    {
        group = Node.GetOrAdd<CanvasGroup>();
        // Begun again on its way, the page still goes to its old place.
        if (elapsed >= Seconds)
            destination = Node.Position;
        elapsed = 0;
        Enabled = true;
        Show(1);
    }

    protected override void Frame()
    {
        if (!group.Exists())
        {
            Enabled = false;
            return;
        }
        elapsed += Clock.RealDelta;
        var left = 1 - Math.Min(1, elapsed / Seconds);
        Show(left * left * left);
        if (left <= 0)
            Enabled = false;
    }

    private void Show(float distance)
    {
        group!.Alpha = 1 - distance;
        if (!OnlyFades)
            Node.Position = destination - new Vector2(0, Way * distance);
    }
}
