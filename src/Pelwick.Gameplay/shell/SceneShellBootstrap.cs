namespace Pelwick.Gameplay;

/// <summary>Finds the page of a loaded scene and binds it.</summary>
public static class SceneShellBootstrap
{
    public static void BuildScene(Scene scene)
    {
    }
}
