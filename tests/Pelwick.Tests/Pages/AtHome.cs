using Pelwick.Launcher;

namespace Pelwick.Tests.Pages;

/// <summary>A player with the story behind him, in the lobby.</summary>
public abstract class AtHome : IDisposable
{
    private protected readonly ProfileFolder folder = new();
    private protected readonly Stage stage = new();
    private readonly List<Action> growths = [];

    protected AtHome(string nickname = "阿明")
    {
        Preferences.SetString("LastAnnouncementVersion", ReleaseBuildInfo.Version);
        ProfileService.CreateSlot(0, nickname);
        ProfileService.CompleteStoryOpening();
        ProfileService.Data.storyNameEntered = true;
        GameSession.EnterSelectedSlot();
        stage.Wait(1);
    }

    public void Dispose()
    {
        growths.ForEach(undo => undo());
        // A page saves the settings when it goes.
        Loop.Reset();
        File.Delete(DataFolder.File("preferences.txt"));
        Preferences.Reload();
        folder.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>What a later version of the game may have, for as long as the test runs.</summary>
    protected void Grow<T>(List<T> list, params T[] more)
    {
        list.AddRange(more);
        growths.Add(() => list.RemoveAll(more.Contains));
    }

    protected void Open(string scene)
    {
        GameSession.Load(scene);
        stage.Wait(1);
    }

    /// <summary>Clicks a card in a list; the whole card is a button, and lies over its name.</summary>
    protected void Pick(string name) => stage.Click(Card(name).Node);

    /// <summary>Whether a hand meets the card where the list stands.</summary>
    protected bool CanReach(string name) => Card(name).Node is var card && stage.Reach(card)?.IsBelow(card) == true;

    internal static CatalogProductView Card(string name)
        => Scenes.All<CatalogProductView>(includeInactive: false).Single(card => card.title.Content == name);
}
