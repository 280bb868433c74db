using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Tells what one file wrote from what stands in the templates that it uses.</summary>
internal sealed class Scope(Scope? user = null)
{
    public bool IsWithin(Scope other)
    {
        for (var scope = this; scope is not null; scope = scope.User)
        {
            if (scope == other)
                return true;
        }
        return false;
    }

    public Scope? User => user;
}

/// <summary>A rectangle in design pixels from the top left.</summary>
internal readonly record struct Place(float X, float Y, float Width, float Height)
{
    public static readonly Place Page = new(0, 0, 1920, 1080);

    public Place Moved(float right, float down) => this with { X = X + right, Y = Y + down };
}

/// <summary>What is to be set on a component: a value, or the name of other nodes until these are known.</summary>
internal sealed record Setting(Member Member, string Where)
{
    public object? Value { get; set; }

    public string? Reference { get; init; }

    /// <summary>Taken from a node of the field's own name, not written down.</summary>
    public bool IsFound { get; init; }
}

internal sealed class ComponentPlan(Type type, Scope scope, string where)
{
    public Type Type => type;

    public Scope Scope => scope;

    public string Where => where;

    public List<Setting> Settings { get; } = [];

    public NodePlan Node { get; set; } = null!;

    public bool IsWidget => type.Assembly == typeof(ComponentPlan).Assembly;

    public Setting? SettingOf(Member member) => Settings.Find(setting => setting.Member == member);

    public void Set(Setting setting)
    {
        Settings.RemoveAll(other => other.Member == setting.Member);
        Settings.Add(setting);
    }
}

/// <summary>What a file says about one node, with all templates and styles worked in.</summary>
internal sealed class NodePlan(string name, Scope scope, string where)
{
    /// <summary>The first is the node's own; fields find it by any of them.</summary>
    public string[] Names { get; set; } = name.Split('=');

    public string Name => Names[0];

    public Scope Scope => scope;

    public string Where => where;

    public NodePlan? Parent { get; private set; }

    public List<NodePlan> Children { get; } = [];

    public List<ComponentPlan> Components { get; } = [];

    public bool Active { get; set; } = true;

    public Place Place { get; set; }

    /// <summary>The file gives no place: the node is as large as its parent.</summary>
    public bool FillsParent { get; set; }

    /// <summary>The file gives only a size: the node stands at the side by which it is held.</summary>
    public bool StandsAtAnchor { get; set; }

    /// <summary>The same rectangle as the template that the node uses has it: its children count from there.</summary>
    public Place? TemplatePlace { get; set; }

    /// <summary>The file says which side stays where it is.</summary>
    public bool IsHeld { get; set; }

    public Vector2 AnchorMin { get; set; } = new(0, 1);

    public Vector2 AnchorMax { get; set; } = new(0, 1);

    public Vector2 Pivot { get; set; } = new(0, 1);

    public float Scale { get; set; } = 1;

    public float Angle { get; set; }

    /// <summary>Number in its template, in reading order.</summary>
    public int Index { get; set; }

    public void Add(NodePlan child)
    {
        child.Parent = this;
        Children.Add(child);
    }

    public ComponentPlan Add(ComponentPlan component)
    {
        component.Node = this;
        Components.Add(component);
        return component;
    }

    /// <summary>This node and all below it, in reading order.</summary>
    public IEnumerable<NodePlan> All() => Children.SelectMany(child => child.All()).Prepend(this);

    /// <summary>The node's own component of that type, or the first one below it.</summary>
    public ComponentPlan? First(Type type)
        => All().SelectMany(node => node.Components).FirstOrDefault(component => type.IsAssignableFrom(component.Type));

    public NodePlan? At(string path)
    {
        var node = this;
        foreach (var name in path.Split('/'))
        {
            node = node.Children.Find(child => child.Names.Contains(name));
            if (node is null)
                return null;
        }
        return node;
    }

    /// <summary>The same once more, for a file that uses the template in which this node stands.</summary>
    public NodePlan Copy(Func<Scope, Scope> scopes)
    {
        var copy = new NodePlan(Name, scopes(scope), where) { Names = Names, Active = Active, Place = Place, FillsParent = FillsParent, StandsAtAnchor = StandsAtAnchor, TemplatePlace = TemplatePlace };
        copy.TakeFrom(this, scopes);
        return copy;
    }

    /// <summary>Takes over how another node is held, its components and its children.</summary>
    public void TakeFrom(NodePlan other, Func<Scope, Scope> scopes)
    {
        (IsHeld, AnchorMin, AnchorMax, Pivot, Scale, Angle) = (other.IsHeld, other.AnchorMin, other.AnchorMax, other.Pivot, other.Scale, other.Angle);
        foreach (var component in other.Components)
        {
            var copy = Add(new ComponentPlan(component.Type, scopes(component.Scope), component.Where));
            copy.Settings.AddRange(component.Settings.Where(setting => !setting.IsFound).Select(setting => setting with { }));
        }
        foreach (var child in other.Children)
            Add(child.Copy(scopes));
    }
}
