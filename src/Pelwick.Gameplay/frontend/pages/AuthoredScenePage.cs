namespace Pelwick.Gameplay;

/// <summary>
/// A page that is laid out in its scene. Binding it once fills in the player's state and connects its buttons. Whoever
/// changes the scene does that; a page that came in another way binds itself a moment later.
/// </summary>
public abstract class AuthoredScenePage : Component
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
            Bind();
            initialized = true;
        }
        finally
        {
            initializing = false;
        }
    }

    protected abstract void Bind();

    /// <summary>Lets a button do something once, however often its page is bound.</summary>
    public static void Connect(Button button, Action action)
    {
        button.Clicked -= action;
        button.Clicked += action;
    }

    /// <summary>What most buttons do.</summary>
    protected static void Open(string scene)
    {
        GameAudioManager.Instance?.PlayUiClick();
        GameSession.Load(scene);
    }

    protected override IEnumerator? Start()
    {
        do
            yield return null;
        while (GameplayScenes.IsSceneLoading);
        yield return null;
        InitializeView();
    }
}
