namespace Pelwick.Platform;

/// <summary>A loaded tree of objects. Two scenes may bear the same name: they are told apart by reference.</summary>
public sealed class Scene
{
    private readonly List<Node> roots = [];

    internal Scene(string name) => Name = name;

    public string Name { get; }

    public bool IsLoaded { get; internal set; } = true;

    public Members<Node> Roots => new(roots);

    /// <summary>Adds an empty root object.</summary>
    public Node Add(string name) => new(name, this);

    public T? Find<T>(bool includeInactive = true) where T : class => All<T>(includeInactive).FirstOrDefault();

    /// <summary>Every component of the type, roots in order and depth first.</summary>
    public IEnumerable<T> All<T>(bool includeInactive = true) where T : class
        => roots.ToArray().SelectMany(root => root.All<T>(includeInactive));

    /// <summary>The first object of that name, roots in order and depth first.</summary>
    public Node? Named(string name)
    {
        foreach (var root in roots)
        {
            if (root.Named(name) is { } found)
                return found;
        }
        return null;
    }

    internal List<Node> RootList => roots;
}
