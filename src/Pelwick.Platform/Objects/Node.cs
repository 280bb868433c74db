namespace Pelwick.Platform;

/// <summary>An object of a scene: a name, a place in the tree, components, and a rectangle on the screen.</summary>
public sealed partial class Node : SceneObject
{
    private readonly List<Node> children = [];
    private readonly List<Component> components = [];
    private bool active = true;
    private Scene scene;

    /// <summary>Without a parent the object becomes a root of the active scene.</summary>
    public Node(string name, Node? parent = null, bool active = true)
    {
        Name = name;
        this.active = active;
        scene = parent.Exists() ? parent.scene : Scenes.Active;
        Attach(parent.OrNone());
    }

    internal Node(string name, Scene scene, bool active = true)
    {
        Name = name;
        this.active = active;
        this.scene = scene;
        Attach(null);
    }

    public string Name { get; set; }

    public Node? Parent { get; private set; }

    public Scene Scene => scene;

    public Members<Node> Children => new(children);

    public Members<Component> Components => new(components);

    /// <summary>The object's own switch.</summary>
    public bool Active
    {
        get => active;
        set
        {
            if (active == value || IsDestroyed)
                return;
            active = value;
            if (Parent is null || Parent.IsActiveInTree)
                FollowActivity(value);
        }
    }

    /// <summary>Whether the object and everything above it is switched on.</summary>
    public bool IsActiveInTree { get; private set; }

    /// <summary>Place among the siblings; later ones are drawn over earlier ones.</summary>
    public int Index
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            LayoutChanged();
        }
    }

    private List<Node> Siblings => Parent is null ? scene.RootList : Parent.children;

    public T Add<T>() where T : Component, new() => Add(new T());

    public T Add<T>(T component) where T : Component
    {
        component.Node = this;
        components.Add(component);
        Notice(component);
        if (IsActiveInTree)
            component.FollowActivity();
        return component;
    }

    /// <summary>The object's first component of the type, or none.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T { } found && !component.IsDestroyed)
                return found;
        }
        return null;
    }

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first component of the type on the object or below it, depth first.</summary>
    public T? Find<T>(bool includeInactive = true) where T : class
    {
        if (IsDestroyed || (!includeInactive && !IsActiveInTree))
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (var child in children)
        {
            if (child.Find<T>(includeInactive) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Every component of the type on the object and below it, depth first.</summary>
    public List<T> All<T>(bool includeInactive = true) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    /// <summary>The first component of the type on the object or above it.</summary>
    public T? Above<T>() where T : class
    {
        for (var node = this; node.Exists(); node = node.Parent)
        {
            if (node.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The object at a path of names below this one, "HandFrame/Cards", or none.</summary>
    public Node? At(string path)
    {
        var node = this;
        foreach (var name in path.Split('/'))
        {
            node = node.children.Find(child => child.Name == name && !child.IsDestroyed);
            if (node is null)
                return null;
        }
        return node;
    }

    /// <summary>The first object of that name, this one or below it, depth first.</summary>
    public Node? Named(string name)
    {
        if (IsDestroyed)
            return null;
        if (Name == name)
            return this;
        foreach (var child in children)
        {
            if (child.Named(name) is { } found)
                return found;
        }
        return null;
    }

    public bool IsBelow(Node? other)
    {
        for (var node = this; node is not null; node = node.Parent)
        {
            if (ReferenceEquals(node, other))
                return true;
        }
        return false;
    }

    /// <summary>Moves the object below another one, or to the roots of its scene. With <paramref name="keepPlace"/> it
    /// stays where it is on the screen; otherwise its rectangle is read anew against the new parent.</summary>
    public void SetParent(Node? parent, bool keepPlace = false)
    {
        if (ReferenceEquals(Parent, parent))
            return;
        var place = World;
        Detach();
        if (parent is not null)
            MoveTo(parent.scene);
        Attach(parent);
        if (keepPlace)
            SetScreenPlace(place);
    }

    /// <summary>Keeps a root object alive over every change of scene.</summary>
    public void Keep()
    {
        Detach();
        MoveTo(Scenes.Kept);
        Attach(null);
    }

    /// <summary>The object and everything below it is gone at once; its parts are let go at the end of the frame.</summary>
    public void Destroy()
    {
        if (IsDestroyed)
            return;
        MarkDestroyed();
        Loop.AtFrameEnd(Detach);
    }

    public void Remove(Component component)
    {
        component.MarkDestroyed();
        Loop.AtFrameEnd(() => components.Remove(component));
    }

    public override string ToString() => Name;

    private void Attach(Node? parent)
    {
        Parent = parent;
        Siblings.Add(this);
        Resized();
        LayoutChanged();
        var activeAbove = parent is null || parent.IsActiveInTree;
        FollowActivity(active && activeAbove);
    }

    private void Detach()
    {
        Siblings.Remove(this);
        Parent?.LayoutChanged();
    }

    private void MoveTo(Scene target)
    {
        scene = target;
        foreach (var child in children)
            child.MoveTo(target);
    }

    private void FollowActivity(bool nowActive)
    {
        if (IsActiveInTree == nowActive || IsDestroyed)
            return;
        IsActiveInTree = nowActive;
        LayoutChanged();
        foreach (var component in components.ToArray())
        {
            if (!nowActive)
                component.StopAll();
            component.FollowActivity();
        }
        // One of the components may have switched the object over again.
        foreach (var child in children.ToArray())
            child.FollowActivity(IsActiveInTree && child.active);
    }

    private void MarkDestroyed()
    {
        foreach (var child in children.ToArray())
        {
            if (!child.IsDestroyed)
                child.MarkDestroyed();
        }
        foreach (var component in components.ToArray())
            component.MarkDestroyed();
        IsDestroyed = true;
        IsActiveInTree = false;
        Parent?.LayoutChanged();
    }

    private void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (IsDestroyed || (!includeInactive && !IsActiveInTree))
            return;
        foreach (var component in components)
        {
            if (component is T match && !component.IsDestroyed)
                found.Add(match);
        }
        foreach (var child in children)
            child.Collect(found, includeInactive);
    }
}
