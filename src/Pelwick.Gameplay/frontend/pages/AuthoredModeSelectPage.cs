namespace Pelwick.Gameplay;

/// <summary>The choice of a game mode, where every match begins.</summary>
public class AuthoredModeSelectPage : AuthoredScenePage
{
    private const int Modes = 5;

    public ModeCardView[] modes = null!;
    public Button backButton = null!;

    protected override void Bind()
    {
        if (modes is not { Length: Modes } || !modes.All(card => card.Exists()) || !backButton.Exists())
            throw new InvalidOperationException("Mode selection references are incomplete.");
        Node.Get<ReleaseViewport>()?.Initialize();

        foreach (var card in modes)
            card.Bind();
        Connect(backButton, Back);

        var next = LastPlayed() ?? modes[0];
        foreach (var card in modes)
            card.selectButton.Node.Get<AuthoredStepButton>()?.Show(card == next);
    }

    public void Back() => Open(GameSession.MainMenuScene);

    private ModeCardView? LastPlayed()
    {
        var history = ProfileService.Data.matchHistory!;
        for (var i = history.Count - 1; i >= 0; i--)
        {
            if (modes.FirstOrDefault(card => card.mode.ToString() == history[i].mode) is { } card)
                return card;
        }
        return null;
    }
}
