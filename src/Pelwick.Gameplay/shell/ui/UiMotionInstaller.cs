/*
 * Attaches UiButtonMotion to the active buttons and begins the entrance of code-built pages, once
 * when enabled and again each time a scene opens.
 */
namespace Pelwick.Gameplay;

/// <summary>Gives every button of a newly loaded scene its motion.</summary>
public class UiMotionInstaller : Singleton<UiMotionInstaller>
{
    public static void Initialize()
    {
        if (Instance is not null)
            return;
        var node = new Node("UiMotionInstaller");
        node.Keep();
        node.Add<UiMotionInstaller>();
    }

    protected override void OnEnable()
    {
        Scenes.Opened += Install;
        // The scene that is already open will not raise the event for this subscriber.
        Run(Install());
    }

    protected override void OnDisable() => Scenes.Opened -= Install;

    private void Install(Scene scene) => Run(Install());

    private static IEnumerator Install()
    {
        // By then the scene's pages are built.
        yield return null;
        // Attach reuses a motion that is there, so repeated passes add nothing.
        foreach (var button in Scenes.All<Button>(includeInactive: false))
            UiButtonMotion.Attach(button);
        foreach (var canvas in Scenes.Active.All<Canvas>(includeInactive: false))
        {
            if (canvas.Node.Name == "AppCanvas" && canvas.Node.Get<ReleaseViewport>() is { UsesAuthoredContent: false, Content: { } page })
                page.GetOrAdd<UiPageEntrance>().Begin();
        }
    }
}
