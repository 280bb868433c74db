using System.Collections;

namespace Pelwick.Platform;

/// <summary>A scene on its way from the content folder. An address that leads nowhere is a load that failed.</summary>
public sealed class SceneLoad : IOperation
{
    public bool IsDone { get; private set; }

    /// <summary>From 0 to 1.</summary>
    public float Progress => IsDone ? 1 : 0;

    /// <summary>None while it is on its way, and for a load that failed.</summary>
    public Scene? Scene { get; private set; }

    internal IEnumerator Run(string address)
    {
        Template? template = null;
        Try(() => template = Read(address));
        // The frame that asked for the scene is shown first, since it tells the player to wait. The scene's pictures are
        // read meanwhile.
        yield return null;
        if (template is not null)
            Try(() => Scenes.Announce(Scene = Create(template, Path.GetFileName(address))));
        IsDone = true;
    }

    private static void Try(Action step)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    private static Template? Read(string address)
    {
        if (ContentFolder.Find(address, ".scene") is not { } file)
            return null;
        var template = Template.Read(File.ReadAllText(file), ContentFolder.NameOf(file));
        template.Warm();
        return template;
    }

    private static Scene Create(Template template, string name)
    {
        var scene = Scenes.Create(name);
        try
        {
            template.CreateIn(scene);
            return scene;
        }
        catch
        {
            Scenes.Unload(scene);
            throw;
        }
    }
}

public static partial class Scenes
{
    private static SceneLoad? last;

    /// <summary>A scene has been loaded; its objects are awake, and start in the next frame.</summary>
    public static event Action<Scene>? Opened;

    /// <summary>One scene is open, and no other on its way.</summary>
    public static bool AreSettled => Open.Count == 1 && (last is null || last.IsDone);

    internal static void Announce(Scene scene) => Opened?.Invoke(scene);

    /// <summary>Loads the scene at an address ("Scenes/Shop") beside the others; it becomes active only when told to.</summary>
    public static SceneLoad Load(string address)
    {
        last = new();
        Routine.Run(last.Run(address));
        return last;
    }
}
