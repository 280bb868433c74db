/*
 * Turns references between the nodes of a template into Target values, kept as settings of the
 * components, which a Making later exchanges for the objects it has created. Connect works in
 * three passes: Offer gathers candidates by name, Fill chooses among them, and ReadReference looks
 * up the paths that were written down. Each node needs its Index beforehand, since targets are
 * made of those numbers. A path that leads nowhere adds a line to the shared problems list and the
 * work goes on, so one run can report several.
 */
namespace Pelwick.Platform;

/// <summary>Another object of the same tree, by its number in the template; without a component the node itself.</summary>
internal readonly record struct Target(int Node, int Component = -1);

/// <summary>
/// Connects components with the nodes they name. What no file writes down is found by name: a node fills the field of
/// its own name in the nearest component above it, or on it, that has one and was written in the same file. Widgets
/// take part without keeping the node from the game's own components.
/// </summary>
internal sealed class References(List<NodePlan> nodes, List<string> problems)
{
    /// <summary>
    /// The number comes from the brackets in a node's name and is -1 for a bare name. Candidates
    /// stand in the order of the node list, so the first of them is the earliest node.
    /// </summary>
    private readonly Dictionary<(ComponentPlan, Member), List<(int Number, NodePlan Node)>> found = [];

    public void Connect()
    {
        foreach (var node in nodes)
        {
            foreach (var name in node.Names)
                Offer(node, name);
        }
        // Settings are added only after every node has made its offers. Offer passes over a member
        // that has a setting, so adding them earlier would turn away the later elements of a list.
        foreach (var ((component, member), candidates) in found)
        {
            if (Fill(component, member, candidates) is { } value)
                component.Settings.Add(new(member, component.Where) { Value = value, IsFound = true });
        }
        foreach (var component in nodes.SelectMany(node => node.Components))
        {
            foreach (var setting in component.Settings.Where(setting => setting.Reference is not null))
                setting.Value = ReadReference(component, setting);
        }
    }

    private void Offer(NodePlan node, string name)
    {
        var number = -1;
        var bracket = name.IndexOf('[');
        // For "Slot[3]" the bracket is at 4, so one character (7 - 4 - 2) is read from position 5:
        // the number is 3 and the name becomes "Slot".
        if (bracket > 0 && int.TryParse(name.AsSpan(bracket + 1, name.Length - bracket - 2), out number))
            name = name[..bracket];
        for (var above = node; above is not null; above = above.Parent)
        {
            foreach (var component in above.Components)
            {
                var member = component.IsWidget ? Member.Find(component.Type, name) : Member.Of(component.Type).GetValueOrDefault(name);
                // A member with a setting from the file, "none" included, is not filled by name.
                if (member is not { IsReference: true } || !component.Scope.IsWithin(node.Scope) || component.SettingOf(member) is not null)
                    continue;
                var candidates = found.GetValueOrDefault((component, member)) ?? (found[(component, member)] = []);
                // A widget keeps only the first node offered, and the climb goes on past it. A
                // component of the game takes every one and ends the climb.
                if (candidates.Count == 0 || !component.IsWidget)
                    candidates.Add((number, node));
                if (!component.IsWidget)
                    return;
            }
        }
    }

    private object? Fill(ComponentPlan component, Member member, List<(int Number, NodePlan Node)> candidates)
    {
        if (member.Element is null)
        {
            // Candidates of the wrong type drop out before they are counted, so only two that fit
            // are reported as ambiguous.
            var fitting = candidates.Select(candidate => (candidate.Node, Target: Fit(candidate.Node, member.Type)))
                .Where(candidate => candidate.Target is not null).ToList();
            if (fitting.Count > 1)
                problems.Add($"{fitting[1].Node.Where}: {member.Name} of {component.Type.Name} could also be the node at {fitting[0].Node.Where}; say which with {member.Name}:PATH");
            return fitting.Count > 0 ? fitting[0].Target : null;
        }
        // A node that bears the list's bare name and is no element itself holds the elements.
        if (candidates.Exists(candidate => candidate.Number >= 0))
            candidates.RemoveAll(candidate => candidate.Number < 0);
        else if (candidates is [var (_, single)] && !IsElement(single, member.Element))
            candidates = single.Children.Select((child, i) => (i, child)).ToList();
        // Numbers give the order, not the position: "Slot[5]" and "Slot[2]" become elements 1 and
        // 0. Equal numbers keep the order of the nodes, because OrderBy is stable.
        var targets = candidates.OrderBy(candidate => candidate.Number)
            .Select(candidate => Fit(candidate.Node, member.Element)).OfType<Target>().ToArray();
        return targets.Length > 0 ? targets : null;
    }

    private object? ReadReference(ComponentPlan component, Setting setting)
    {
        // The setting stays, with null as its value, so the member is set to null on purpose.
        if (setting.Reference == "none")
            return null;
        if (setting.Member.Element is null)
            return Named(component, setting.Reference!, setting.Member.Type, setting.Where);
        return setting.Reference!.Split(';')
            .Select(path => Named(component, path, setting.Member.Element, setting.Where)).OfType<Target>().ToArray();
    }

    /// <summary>Looks below the component first, then further and further round it.</summary>
    private Target? Named(ComponentPlan component, string path, Type type, string where)
    {
        for (var above = component.Node; above is not null; above = above.Parent)
        {
            // The nearest match decides. If it lacks the type, that is a problem, and the search
            // does not go on to a farther node of the same name.
            if (Below(above, path) is { } node)
                return Fit(node, type) ?? Problem($"{path} has no {type.Name}");
        }
        foreach (var root in nodes.Where(node => node.Parent is null))
        {
            // This reaches the other roots, and paths that begin with a root's name: with a root
            // "Page", "Page/Top/Title" is looked up as "Top/Title" from that root.
            if (root.Names.Contains(path) || path.StartsWith(root.Name + "/") || Below(root, path) is not null)
            {
                var node = root.Names.Contains(path) ? root
                    : path.StartsWith(root.Name + "/") ? root.At(path[(root.Name.Length + 1)..]) : Below(root, path);
                return node is null ? Problem($"there is no {path}") : Fit(node, type) ?? Problem($"{path} has no {type.Name}");
            }
        }
        return Problem($"there is no node {path}");

        Target? Problem(string text)
        {
            problems.Add($"{where}: {text}");
            return null;
        }
    }

    /// <summary>
    /// Depth first: the node's own names, then the path from it, then each child's whole branch in
    /// turn.
    /// </summary>
    private static NodePlan? Below(NodePlan node, string path)
        => node.Names.Contains(path) ? node
            : node.At(path) ?? node.Children.Select(child => Below(child, path)).FirstOrDefault(found => found is not null);

    /// <summary>
    /// For a list of plain nodes this is false, so a single node with the list's bare name gives
    /// its children as the elements.
    /// </summary>
    private static bool IsElement(NodePlan node, Type type)
        => type != typeof(Node) && node.Components.Exists(component => type.IsAssignableFrom(component.Type));

    /// <summary>
    /// The index is taken from the component's own node, which need not be the node that was asked.
    /// </summary>
    private static Target? Fit(NodePlan node, Type type)
    {
        if (type == typeof(Node))
            return new(node.Index);
        return node.First(type) is { } component ? new(component.Node.Index, component.Node.Components.IndexOf(component)) : null;
    }
}
