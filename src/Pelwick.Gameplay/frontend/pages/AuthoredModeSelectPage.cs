/*
 * Each card is bound to its own work, then one of them is marked as the next step: the mode played
 * last, or the first card where no record fits.
 */
namespace Pelwick.Gameplay;

/// <summary>The choice of a game mode, where every match begins.</summary>
public class AuthoredModeSelectPage() : AuthoredScenePage("Mode selection")
{
    [Count(5)]
    public ModeCardView[] modes = null!;
    public Button backButton = null!;

    protected override void Bind()
    {
        foreach (var card in modes)
            card.Bind();
        backButton.OnClick(Open(GameSession.MainMenuScene));

        var next = LastPlayed() ?? modes[0];
        foreach (var card in modes)
            card.selectButton.Node.Get<AuthoredStepButton>()?.Show(card == next);
    }

    private ModeCardView? LastPlayed()
    {
        var history = ProfileService.Data.matchHistory!;
        // Newer matches stand at the end, so the search runs backwards and passes over modes
        // without a card here.
        for (var i = history.Count - 1; i >= 0; i--)
        {
            if (modes.FirstOrDefault(card => card.mode.ToString() == history[i].mode) is { } card)
                return card;
        }
        return null;
    }
}
