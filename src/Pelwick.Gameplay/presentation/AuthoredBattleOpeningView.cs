/*
 * Runs the title card as a coroutine over the images set on this component; Play starts it and
 * returns without waiting for the end.
 */
namespace Pelwick.Gameplay;

/// <summary>The title that opens a battle; it removes itself.</summary>
public class AuthoredBattleOpeningView : Component
{
    private const float Duration = 1.42f;

    public Image Backdrop = null!;
    public Image Slash = null!;
    public Text Title = null!;
    public Node TitleArea = null!;
    public AuthoredProgressionAtmosphere Atmosphere = null!;

    public void Play() => Run(Sequence());

    private IEnumerator Sequence()
    {
        try
        {
            yield return new TitleCard(Backdrop, TitleArea, Title, Slash, Atmosphere).Show(Duration);
        }
        finally
        {
            // Stands in a finally, so the node goes even if building the card throws.
            Node.Destroy();
        }
    }
}
