using System.Numerics;

namespace Pelwick.Platform;

/// <summary>A tree of objects that can be made any number of times, read from a file of the content folder.</summary>
public sealed class Template
{
    private readonly List<NodePlan> roots;
    private readonly List<string> problems = [];
    private List<NodePlan>? nodes;

    /// <summary>Binds every scene and template of the content folder and tells what is wrong or missing, one line
    /// each. Templates among the pieces are completed by those that use them.</summary>
    public static List<string> CheckAll()
    {
        var found = new List<string>();
        foreach (var table in new[] { "aliases.txt", "nine-parts.txt", "styles.txt" })
            ContentFolder.ReadTable(table, found.Add);
        foreach (var file in ContentFolder.Files("*.template").Concat(ContentFolder.Files("*.scene")).Order())
        {
            var name = ContentFolder.NameOf(file);
            try
            {
                var template = Read(File.ReadAllText(file), name);
                found.AddRange(template.Problems);
                if (!name.StartsWith("Pieces"))
                    found.AddRange(template.Missing());
            }
            catch (ContentException problem)
            {
                found.Add(problem.Message);
            }
        }
        return found.Distinct().ToList();
    }

    private Template(string text, string file)
    {
        roots = new ContentReader(problems).Read(text, file);
        if (roots.Count == 0 && problems.Count == 0)
            problems.Add($"{file}: no node in it");
    }

    internal NodePlan Root => roots.Count == 1 ? roots[0] : throw new ContentException($"{roots.ElementAtOrDefault(1)?.Where}: a template has one root");

    /// <summary>What is wrong with the file, one line each, with file and line number.</summary>
    public IReadOnlyList<string> Problems
    {
        get
        {
            Connect();
            return problems;
        }
    }

    /// <summary>What components rely on and no file gives them.</summary>
    internal IEnumerable<string> Missing()
        => from component in Connect().SelectMany(node => node.Components)
           where !component.IsWidget
           let sample = Activator.CreateInstance(component.Type)!
           from member in Member.Of(component.Type).Values
           where component.SettingOf(member) switch
           {
               null => member.IsRequired && member.Get(sample) is null,
               { Value: Target[] named } => named.Length != (member.Count ?? named.Length),
               _ => false,
           }
           select $"{component.Where}: {component.Type.Name} asks for {member.Name} ({(member.Count is { } count ? $"{count} " : "")}{(member.Element ?? member.Type).Name})";

    /// <summary>Reads the text of a template; <paramref name="file"/> appears in messages.</summary>
    public static Template Read(string text, string file) => new(text, file);

    /// <summary>Makes the tree below a parent, or as a root of the active scene.</summary>
    public Node Create(Node? parent = null)
    {
        var making = new Making(Sound());
        var root = making.Make(Root.Index, plan => new Node(plan.Name, parent, active: false));
        root.Active = Root.Active;
        return root;
    }

    /// <summary>Makes the tree and gives the component that it was made for, on its root or first below.</summary>
    public T Create<T>(Node? parent = null) where T : class
    {
        var root = Create(parent);
        return root.Find<T>() ?? throw new InvalidOperationException($"{root.Name} holds no {typeof(T).Name}.");
    }

    /// <summary>Begins to read the pictures of the page, beside everything that goes on until it is first drawn.</summary>
    public void Warm()
    {
        var pictures = Connect().SelectMany(node => node.Components).SelectMany(component => component.Settings)
            .Select(setting => setting.Value).OfType<Picture>().Distinct();
        foreach (var picture in pictures)
        {
            // The colour that a tinted one gets may not be known yet; what it is made from is.
            picture.Prepare(Screen.Scale);
            picture.Light?.Prepare(Screen.Scale);
        }
    }

    /// <summary>Makes all roots in a scene. They wake together, when everything is there.</summary>
    internal void CreateIn(Scene scene)
    {
        var making = new Making(Sound());
        var made = roots.ConvertAll(root => making.Make(root.Index, plan => new Node(plan.Name, scene, active: false)));
        for (var i = 0; i < made.Count; i++)
            made[i].Active = roots[i].Active;
    }

    private List<NodePlan> Sound()
    {
        var all = Connect();
        return problems.Count == 0 ? all : throw new ContentException(string.Join('\n', problems));
    }

    private List<NodePlan> Connect()
    {
        if (nodes is not null)
            return nodes;
        nodes = roots.SelectMany(root => root.All()).ToList();
        for (var i = 0; i < nodes.Count; i++)
            nodes[i].Index = i;
        new References(nodes, problems).Connect();
        return nodes;
    }
}

/// <summary>One making of a template: the objects that came from it, by their number there.</summary>
internal sealed class Making(List<NodePlan> plans, Node[]? others = null)
{
    private readonly Node[] nodes = others is null ? new Node[plans.Count] : [.. others];

    /// <summary>Makes the node of that number and all below it. While its root is off nothing in it wakes, so every
    /// component finds its references set.</summary>
    public Node Make(int index, Func<NodePlan, Node> makeRoot)
    {
        var plan = plans[index];
        var root = makeRoot(plan);
        Build(plan, root);
        Settle(plan);
        return root;
    }

    /// <summary>The node once more, as its file has it. What it names outside itself stays the same.</summary>
    public Node Copy(int index, Node? parent)
    {
        var copy = new Making(plans, nodes).Make(index, plan => new Node(plan.Name, parent, active: false));
        copy.Active = plans[index].Active;
        return copy;
    }

    private void Build(NodePlan plan, Node node)
    {
        nodes[plan.Index] = node;
        node.MadeBy(this, plan.Index);
        Layout(plan, node);
        foreach (var component in plan.Components)
            node.Add((Component)Activator.CreateInstance(component.Type)!);
        foreach (var child in plan.Children)
            Build(child, new Node(child.Name, node, child.Active));
    }

    private void Settle(NodePlan plan)
    {
        var node = nodes[plan.Index];
        for (var i = 0; i < plan.Components.Count; i++)
        {
            foreach (var setting in plan.Components[i].Settings)
                setting.Member.Set(node.Components[i], Resolve(setting));
        }
        foreach (var child in plan.Children)
            Settle(child);
    }

    private object? Resolve(Setting setting) => setting.Value switch
    {
        Target target => Find(target),
        Target[] targets => Values.List(setting.Member.Type, targets.Select(Find)),
        var value => value,
    };

    private SceneObject Find(Target target)
        => target.Component < 0 ? nodes[target.Node] : nodes[target.Node].Components[target.Component];

    private static void Layout(NodePlan plan, Node node)
    {
        var parent = plan.Parent is null ? Place.Page
            : plan.Parent.TemplatePlace is { } place && plan.Scope != plan.Parent.Scope && plan.Scope.IsWithin(plan.Parent.Scope) ? place
            : plan.Parent.Place;
        var left = plan.Place.X - parent.X;
        var top = parent.Height - (plan.Place.Y - parent.Y);
        var size = new Vector2(plan.Place.Width, plan.Place.Height);
        var parentSize = new Vector2(parent.Width, parent.Height);
        // What lies directly on a page stays in the middle of a wider screen.
        var staysInMiddle = !plan.IsHeld && !plan.StandsAtAnchor && FillsPage(plan.Parent);
        var (anchorMin, anchorMax) = staysInMiddle ? (new(0.5f, 1), new(0.5f, 1)) : (plan.AnchorMin, plan.AnchorMax);
        var held = (anchorMax - anchorMin) * parentSize;
        node.AnchorMin = anchorMin;
        node.AnchorMax = anchorMax;
        node.Pivot = plan.Pivot;
        node.SizeDelta = size - held;
        node.Position = plan.StandsAtAnchor
            ? new(left, top - parent.Height)
            : new Vector2(left, top - size.Y) + size * plan.Pivot - anchorMin * parentSize - held * plan.Pivot;
        node.Scale = new(plan.Scale);
        node.Angle = plan.Angle;
    }

    private static bool FillsPage(NodePlan? plan)
        => plan is { AnchorMin: { X: 0, Y: 0 }, AnchorMax: { X: 1, Y: 1 } } && plan.Place == Place.Page;
}

public sealed partial class Node
{
    private Making? making;
    private int madeAs;

    /// <summary>For an object that is put together in code: makes another one like it, with the given parent.</summary>
    public Func<Node?, Node>? MakeAnother { get; set; }

    /// <summary>Another object like this one, as the content file describes it: later changes are not copied.</summary>
    public Node Copy(Node? parent = null)
        => MakeAnother is { } make ? make(parent) : (making ?? throw new InvalidOperationException($"{Name} was not made from a template")).Copy(madeAs, parent);

    internal void MadeBy(Making making, int index)
    {
        this.making = making;
        madeAs = index;
    }
}

public static class Copying
{
    /// <summary>Copies the component's whole object and gives the same component of the copy.</summary>
    public static T Copy<T>(this T component, Node? parent = null) where T : Component
        => component.Node.Copy(parent).Get<T>()!;
}
