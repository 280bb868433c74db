namespace Pelwick.Platform;

/// <summary>The loaded scenes. New objects without a parent go into the active one.</summary>
public static partial class Scenes
{
    private static readonly List<Scene> Open = [];
    private static Scene? active;

    /// <summary>Objects here outlive every change of scene.</summary>
    public static Scene Kept { get; private set; } = new("Kept");

    /// <summary>The scene now shown; an empty one before the first load.</summary>
    public static Scene Active
    {
        get => active ??= Create("Start");
        set => active = value.IsLoaded ? value : throw new InvalidOperationException($"Scene is not loaded: {value.Name}");
    }

    public static Members<Scene> Loaded => new(Open);

    /// <summary>Adds an empty scene beside the loaded ones.</summary>
    public static Scene Create(string name)
    {
        var scene = new Scene(name);
        Open.Add(scene);
        return scene;
    }

    public static void Unload(Scene scene)
    {
        if (!scene.IsLoaded)
            return;
        foreach (var root in scene.Roots.ToArray())
            root.Destroy();
        scene.IsLoaded = false;
        Open.Remove(scene);
        if (ReferenceEquals(active, scene))
            active = Open.LastOrDefault();
    }

    /// <summary>The first component of the type in any scene, the active one first.</summary>
    public static T? Find<T>(bool includeInactive = true) where T : class => All<T>(includeInactive).FirstOrDefault();

    public static IEnumerable<T> All<T>(bool includeInactive = true) where T : class
        => ActiveFirst().SelectMany(scene => scene.All<T>(includeInactive));

    public static Node? Named(string name)
        => ActiveFirst().Select(scene => scene.Named(name)).FirstOrDefault(found => found.Exists());

    /// <summary>Ends every scene, as at the end of the process; tests begin with this.</summary>
    internal static void Reset()
    {
        foreach (var scene in Open.Append(Kept).ToArray())
            Unload(scene);
        active = null;
        last = null;
        Kept = new("Kept");
    }

    private static Scene[] ActiveFirst() => [Active, .. Open.Where(scene => !ReferenceEquals(scene, active)), Kept];
}
