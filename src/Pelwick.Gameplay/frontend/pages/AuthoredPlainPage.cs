namespace Pelwick.Gameplay;

/// <summary>Holds the place of a page that is still to come: its name and the way back.</summary>
public class AuthoredPlainPage : AuthoredScenePage
{
    public Button backButton = null!;

    protected override void Bind()
    {
        Node.Get<ReleaseViewport>()?.Initialize();
        backButton.Clicked = GoBack;
    }

    private static void GoBack() => Open(GameSession.MainMenuScene);
}
