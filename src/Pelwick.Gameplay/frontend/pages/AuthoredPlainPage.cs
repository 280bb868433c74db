namespace Pelwick.Gameplay;

/// <summary>Holds the place of a page that is still to come: its name and the way back.</summary>
public class AuthoredPlainPage : AuthoredScenePage
{
    public Button backButton = null!;

    protected override void Bind() => backButton.OnClick(Open(GameSession.MainMenuScene));
}
