namespace Pelwick.Gameplay;

/// <summary>The window in which news and updates speak to the player.</summary>
public class AuthoredUpdateDialog : Component
{
    public Canvas Canvas = null!;
    public Text Heading = null!;
    public Text Message = null!;
    public DownloadBar load = null!;
    public Button Primary = null!;
    public Text PrimaryCaption = null!;
    public Button Secondary = null!;
    public Text SecondaryCaption = null!;

    public void Say(string message, DownloadProgress? progress = null)
    {
        Message.Content = message;
        load.Show(progress);
    }
}
