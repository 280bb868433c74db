namespace Pelwick.Gameplay;

/// <summary>
/// A page that is laid out in its scene. Binding it once fills in the player's state and connects its buttons. Whoever
/// changes the scene does that; a page that came in another way binds itself a moment later.
/// </summary>
/// <param name="name">What an error calls the page whose scene lacks something; without a name nothing is checked.</param>
public abstract class AuthoredScenePage(string? name = null) : Component
{
    private bool initialized;
    private bool initializing;

    public virtual bool CanBind => true;

    public void InitializeView()
    {
        if (initialized || initializing || !CanBind)
            return;
        initializing = true;
        try
        {
            RuntimeBattleLayout.Active = RuntimeBattleLayout.SavedScene = false;
            if (name is not null)
                RequireReferences($"{name} references are incomplete.");
            Node.Get<ReleaseViewport>()?.Initialize();
            Bind();
            initialized = true;
        }
        finally
        {
            initializing = false;
        }
    }

    /// <summary>By now everything that the page needs is there and fits the window.</summary>
    protected abstract void Bind();

    /// <summary>What most buttons do.</summary>
    protected internal static Action Open(string scene) => () => GameSession.Load(scene);

    protected override IEnumerator? Start()
    {
        do
            yield return null;
        while (GameplayScenes.IsSceneLoading);
        yield return null;
        InitializeView();
    }
}
