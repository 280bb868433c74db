namespace Pelwick.Gameplay;

/// <summary>A title that lies over the page for a moment.</summary>
public class AuthoredTitleSequence : Component
{
    public Image backdrop = null!;
    public AuthoredProgressionAtmosphere atmosphere = null!;
    public Text title = null!;
    public Node titleFrame = null!;
    public Image slash = null!;

    private TitleCard? card;

    /// <param name="heading">The title.</param>
    /// <param name="duration">In seconds.</param>
    /// <param name="complete">Done at the end.</param>
    /// <param name="holdDark">The screen stays dark until then.</param>
    public void Play(string heading, float duration, Action? complete = null, bool holdDark = false)
    {
        StopAll();
        Node.Active = true;
        Node.Index = int.MaxValue;
        title.Content = heading;
        card ??= new(backdrop, titleFrame, title, slash, atmosphere);
        Run(Sequence(duration, complete, holdDark));
    }

    private IEnumerator Sequence(float duration, Action? complete, bool holdDark)
    {
        yield return Guarded(card!.Show(duration, holdDark));
        // Whatever comes next may begin with a picture of the screen, which must still be dark.
        Call(() => complete?.Invoke());
        Node.Active = false;
    }
}
