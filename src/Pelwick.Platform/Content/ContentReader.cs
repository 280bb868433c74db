/*
 * Turns the indented lines of a scene or template into a tree of node plans with their components
 * and values. Read keeps the lines that are still open on a stack, which tells each line the nodes
 * it stands below. ReadLine then goes on with those nodes, changes one inside them or makes new
 * ones. Make settles the place, attaches the node and lets Apply take the other words from left to
 * right; the field current carries the component from one word to the next, so their order
 * matters. A mistake ends only its line, so the plans may be incomplete when problems has grown.
 */
using System.Globalization;
using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Reads the text of a scene or template into plans of its nodes. The format is described in the content
/// folder's README. Mistakes are collected, so that one look shows them all.</summary>
internal sealed class ContentReader(List<string> problems)
{

    /// <summary>
    /// Given to every node and component made here; Use puts the scopes of a template under it.
    /// </summary>
    private readonly Scope scope = new();

    /// <summary>The component that the last word was about: colours and settings go to it first.</summary>
    private ComponentPlan? current;

    /// <summary>What a word stands for, or none.</summary>
    public static string? Style(string word) => ContentFolder.Table("styles.txt").GetValueOrDefault(word);

    public List<NodePlan> Read(string text, string file)
    {
        var roots = new List<NodePlan>();
        var open = new Stack<(int Indent, List<NodePlan> Nodes)>();
        try
        {
            foreach (var line in ContentLine.Read(text, file))
            {
                // A line that goes on with a node may stand below it or further in.
                var goesOn = line.Words[0] == "+" ? 1 : 0;
                // Closes the lines that this one does not stand below. After a node at indent 2, a
                // plain line at 2 closes it (2 >= 2), while a + at 2 leaves it open (2 < 3) and so
                // goes on with it.
                while (open.TryPeek(out var above) && above.Indent >= line.Indent + goesOn)
                    open.Pop();
                var parents = open.TryPeek(out var parent) ? parent.Nodes : null;
                try
                {
                    open.Push((line.Indent, ReadLine(line, parents, roots)));
                }
                catch (ContentException problem)
                {
                    problems.Add(problem.Message);
                    // An empty list, unlike null, is a parent without nodes: lines further in make
                    // nothing, add no further problems and do not become roots.
                    open.Push((line.Indent, []));
                }
            }
        }
        catch (ContentException problem)
        {
            // A text without an end lands here. ContentLine.Read splits the whole file before the
            // first line is handled, so no node is returned then.
            problems.Add(problem.Message);
        }
        return roots;
    }

    /// <summary>Several nodes where the line repeats one or stands below such a line.</summary>
    private List<NodePlan> ReadLine(ContentLine line, List<NodePlan>? parents, List<NodePlan> roots)
    {
        var name = line.Words[0];
        if (name == "+")
        {
            // The number picks the part of words with bars, so one + line can give each of several
            // nodes its own text.
            for (var i = 0; i < Need(parents, line).Count; i++)
                Apply(parents![i], line, 1, i);
            return parents!;
        }
        // The changed nodes, not their parents, are returned, so lines further in belong to them.
        if (name[0] == '.')
            return Need(parents, line).Select((parent, i) => Change(parent, name[1..], line, i)).ToList();

        var nodes = new List<NodePlan>();
        if (parents is null)
            nodes.AddRange(Make(null, line, roots.Add));
        else
        {
            for (var i = 0; i < parents.Count; i++)
            {
                // With several parents, the parent's number chooses among words with bars. The
                // shift below keeps the distance to each parent: a child written at x 120 for
                // parents at 100 and 544 stands at 120 and 564.
                var made = Make(parents[i], line, parents[i].Add, parents.Count > 1 ? i : null);
                // Places are written for the first of several parents; a node without one stands where its own parent does.
                foreach (var node in made.Where(node => !node.FillsParent || node.Place != parents[i].Place))
                    node.Place = node.Place.Moved(parents[i].Place.X - parents[0].Place.X, parents[i].Place.Y - parents[0].Place.Y);
                nodes.AddRange(made);
            }
        }
        return nodes;
    }

    /// <summary>
    /// Refuses null, which means that no line is open above. An empty list passes, as it belongs to
    /// a line that has already been reported.
    /// </summary>
    private static List<NodePlan> Need(List<NodePlan>? parents, ContentLine line)
        => parents ?? throw new ContentException($"{line.Where}: there is no node above this line");

    /// <summary>
    /// A plain name makes one node. Card[2..4] makes Card[2], Card[3] and Card[4], and a range
    /// whose end is below its start makes none. Bars and steps count from 0 whatever the first
    /// number is, hence i - first.
    /// </summary>
    private List<NodePlan> Make(NodePlan? parent, ContentLine line, Action<NodePlan> add, int? among = null)
    {
        var name = line.Words[0];
        var (first, last) = (0, 0);
        var range = name.IndexOf("..", StringComparison.Ordinal);
        if (range > 0)
        {
            var start = name.IndexOf('[');
            if (!int.TryParse(name[(start + 1)..range], out first) || !int.TryParse(name[(range + 2)..name.IndexOf(']')], out last))
                throw new ContentException($"{line.Where}: {name} should end like [0..3]");
            name = name[..start];
        }
        var nodes = new List<NodePlan>();
        for (var i = first; i <= last; i++)
        {
            var node = new NodePlan(range > 0 ? $"{name}[{i}]" : name, scope, line.Where);
            var (place, words) = ReadPlace(line, 1, parent);
            node.FillsParent = place is null;
            // Reading began at word 1, so going on at word 3 means that just a width and a height
            // were given.
            node.StandsAtAnchor = words == 3;
            if (place is null)
                Hold(node, "fill", line.Where);
            node.Place = place ?? parent?.Place ?? Place.Page;
            // Added before its words are read, for these may name what stands around it.
            Attach(node, parent, add);
            Apply(node, line, words, range > 0 ? i - first : among ?? 0);
            // Comes after Apply, since a template used there may replace the place, and an earlier
            // shift would be lost.
            Move(node, line, i - first);
            nodes.Add(node);
        }
        return nodes;
    }

    /// <summary>A name with slashes stands for nodes in each other; those that are missing are made.</summary>
    private void Attach(NodePlan node, NodePlan? parent, Action<NodePlan> add)
    {
        // For Bar/Label below a node, Bar is sought among the direct children and made if missing,
        // with the parent's place. A top line has no parent to search, so there Bar is made anew
        // for each node.
        var path = node.Name.Split('/');
        foreach (var step in path[..^1])
        {
            var next = parent?.Children.Find(child => child.Name == step);
            if (next is null)
            {
                next = new(step, scope, node.Where) { Place = parent?.Place ?? Place.Page };
                Hold(next, "fill", node.Where);
                add(next);
            }
            parent = next;
            add = next.Add;
        }
        // The node was made with the whole path as its name; only the last step is its own.
        node.Names[0] = path[^1];
        add(node);
    }

    /// <summary>Up to four numbers after the name: x, y, width, height, or only width and height for a node that stands
    /// where it is held.</summary>
    private static (Place? Place, int Words) ReadPlace(ContentLine line, int from, NodePlan? parent)
    {
        // Counts numbers up to the first other word, at most four. A plain text size right after a
        // width and height would be a third number and so an error; after four numbers it is left
        // for Apply, and 30/36 is no number at all.
        Span<float> numbers = stackalloc float[4];
        var count = 0;
        while (count < 4 && from + count < line.Words.Count && TryNumber(line.Words[from + count], out numbers[count]))
            count++;
        var corner = parent?.Place ?? default;
        return count switch
        {
            0 => (null, from),
            2 => (new(corner.X, corner.Y, numbers[0], numbers[1]), from + 2),
            4 => (new(numbers[0], numbers[1], numbers[2], numbers[3]), from + 4),
            _ => throw new ContentException($"{line.Where}: a place has four numbers (x, y, width, height) or two (width, height)"),
        };
    }

    /// <summary>Sets a repeated node off from the first one: "step:444,0", or "step:302,424,3" for rows of three.</summary>
    private static void Move(NodePlan node, ContentLine line, int number)
    {
        // With step:302,424,3 the node of number 4 moves by 4 % 3 * 302 = 302 and 4 / 3 * 424 =
        // 424. Without a third number all stand in one line: step:444,0 moves number 2 by 888.
        // Number 0 stays where it is.
        var step = line.Words.Find(word => word.StartsWith("step:"))?[5..].Split(',').Select(part => Number(part, line.Where)).ToArray() ?? [];
        if (step.Length == 0)
            return;
        var perRow = step.Length > 2 ? (int)step[2] : 0;
        var down = step.Length > 1 ? step[1] : 0;
        node.Place = perRow > 0
            ? node.Place.Moved(number % perRow * step[0], number / perRow * down)
            : node.Place.Moved(number * step[0], number * down);
    }

    /// <summary>Changes a node that stands in the template which the parent uses.</summary>
    private NodePlan Change(NodePlan parent, string path, ContentLine line, int number)
    {
        var node = parent.At(path) ?? parent.All().FirstOrDefault(inner => inner.Names.Contains(path))
            ?? throw new ContentException($"{line.Where}: there is no {path} in {parent.Name}");
        var (place, words) = ReadPlace(line, 1, null);
        // Without numbers the node keeps the place it has from the template.
        if (place is { } changed)
            node.Place = changed;
        Apply(node, line, words, number);
        return node;
    }

    /// <summary>
    /// Each line starts without a current component, so a colour cannot reach one from the line
    /// before. Words already read as a place are skipped.
    /// </summary>
    private void Apply(NodePlan node, ContentLine line, int from, int number)
    {
        current = null;
        foreach (var word in line.Words.Skip(from))
            Apply(node, ContentLine.Choose(word, number), line.Where);
    }

    /// <summary>
    /// The first branch that fits wins, so their order is part of the format. A quoted text may
    /// contain colons because quotes are tested first, and a colour's name is tested before styles
    /// because it is a style too. An upper-case word is a component unless it has a slash:
    /// UI/OpeningHand is a picture.
    /// </summary>
    private void Apply(NodePlan node, string word, string where)
    {
        if (word[0] == '"')
        {
            current = TextOf(node, where);
            Set(current, nameof(Text.Content), word, where);
        }
        else if (IsColor(word))
        {
            Set(current ?? Having(node, nameof(Text.Color)) ?? throw new ContentException($"{where}: nothing here has a colour"),
                nameof(Text.Color), word, where);
        }
        else if (char.IsAsciiDigit(word[0]))
        {
            // 30 sets only the size; 30/36 also sets a line height of 36 and makes the text wrap
            // from the top left.
            current = TextOf(node, where);
            var sizes = word.Split('/');
            Set(current, nameof(Text.Size), sizes[0], where);
            if (sizes.Length > 1)
            {
                Set(current, nameof(Text.LineHeight), sizes[1], where);
                Set(current, nameof(Text.Wraps), "true", where);
                Set(current, nameof(Text.Align), nameof(Align.TopLeft), where);
            }
        }
        else if (word[0] == '<')
        {
            Use(node, word.Trim('<', '>'), where);
        }
        else if (word.IndexOf(':') is > 0 and var colon)
        {
            SetNamed(node, word[..colon], word[(colon + 1)..], where);
        }
        else if (Style(word) is { } style)
        {
            // The words of a style act as if they stood on the line, and may be styles themselves.
            // The last one decides what current is afterwards.
            foreach (var part in ContentLine.Split(style, where))
                Apply(node, part, where);
        }
        else if (char.IsAsciiLetterUpper(word[0]) && !word.Contains('/'))
        {
            var type = ComponentTypes.Find(word) ?? throw new ContentException($"{where}: there is no component {word}");
            // A component the node already has is spoken of again, not added twice, so a later +
            // line can go on setting it.
            current = node.Components.Find(component => component.Type == type) ?? node.Add(new ComponentPlan(type, scope, where));
        }
        else
        {
            current = node.Components.Find(component => component.Type == typeof(Image))
                ?? node.Add(new ComponentPlan(typeof(Image), scope, where));
            Set(current, nameof(Image.Picture), word, where);
        }
    }

    /// <summary>"#FFEDCC", "gold" or, at a quarter of its opacity, "gold/25".</summary>
    private static bool IsColor(string word)
        => word[0] == '#' || Style(word.Split('/')[0]) is ['#', ..] style && !style.Contains(' ');

    /// <summary>
    /// Names in the switch come first, then members of the node's components, then nodes below it.
    /// Only the first colon separates, so Title:Size:30 hands Size:30 to the node Title.
    /// </summary>
    private void SetNamed(NodePlan node, string name, string value, string where)
    {
        switch (name)
        {
            case "step":
                // Make calls Move for this, once all words are applied.
                return;
            case "active":
                node.Active = value == "true";
                return;
            case "anchor":
                Hold(node, value, where);
                return;
            case "pivot":
                // Two numbers give the point itself; words such as top-left give the pivot that an
                // anchor there would have.
                node.Pivot = value.Contains(',') ? (Vector2)Values.Read(value, typeof(Vector2), where)! : Sides(value, where).Pivot;
                return;
            case "scale":
                node.Scale = Number(value, where);
                return;
            case "angle":
                node.Angle = Number(value, where);
                return;
        }
        if (Having(node, name) is { } component)
        {
            current = component;
            Set(component, name, value, where);
        }
        else if ((node.At(name) ?? node.All().Skip(1).FirstOrDefault(below => below.Names.Contains(name))) is { } inner)
        {
            // Current belongs to the outer node and would otherwise catch the inner node's colour.
            // Afterwards it stays with the inner node: in Title:"Hi" gold, the gold goes to
            // Title's text.
            current = null;
            Apply(inner, value, where);
        }
        else
        {
            throw new ContentException($"{where}: nothing here has a {name}");
        }
    }

    /// <summary>The component that has such a member: the one just spoken of, else the latest.</summary>
    private ComponentPlan? Having(NodePlan node, string member)
        => current is not null && Member.Find(current.Type, member) is not null
            ? current
            : node.Components.FindLast(component => Member.Find(component.Type, member) is not null);

    /// <summary>
    /// The text just spoken of comes first, even one in an inner node; a new one is added only if
    /// First finds none.
    /// </summary>
    private ComponentPlan TextOf(NodePlan node, string where)
        => (current?.Type == typeof(Text) ? current : null)
            ?? node.First(typeof(Text))
            ?? node.Add(new ComponentPlan(typeof(Text), scope, where));

    private static void Set(ComponentPlan component, string name, string value, string where)
    {
        // The type must have the member; SetNamed makes sure of it through Having. A reference is
        // kept as its word, anything else is read at once by the member's type.
        var member = Member.Find(component.Type, name)!;
        component.Set(member.IsReference
            ? new(member, where) { Reference = value }
            : new(member, where) { Value = Values.Read(value, member.Type, where) });
    }

    /// <summary>Works another template into the node, which keeps its own name and, if it has one, its own place.</summary>
    private void Use(NodePlan node, string name, string where)
    {
        // A name without a slash is looked up in Pieces.
        var template = Assets.Load<Template>(name.Contains('/') ? name : $"Pieces/{name}")
            ?? throw new ContentException($"{where}: there is no template {name}");
        var root = template.Root;
        // Lives for one use, so parts that share a scope in the template share one here too, while
        // a second use of the template gets scopes of its own. A scope without a user gets this
        // reader's scope as user.
        var inner = new Dictionary<Scope, Scope>();
        node.TakeFrom(root, Within);
        node.TemplatePlace = root.Place;
        // Either side can switch the node off; a later active:true switches it on again.
        node.Active &= root.Active;
        // The template's place counts only where the line gave none. If the template has just a
        // size, that is joined to the parent's corner.
        if (node.FillsParent && !root.FillsParent)
        {
            var corner = node.Parent?.Place ?? default;
            node.StandsAtAnchor = root.StandsAtAnchor;
            node.Place = root.StandsAtAnchor ? root.Place with { X = corner.X, Y = corner.Y } : root.Place;
        }
        else if (!node.FillsParent && root.FillsParent)
        {
            // The fill anchors taken from the template would not suit a node with its own place.
            // Hold also sets IsHeld, so that is taken back afterwards.
            Hold(node, "top-left", where);
            node.IsHeld = false;
        }

        Scope Within(Scope original)
            => inner.TryGetValue(original, out var known) ? known : inner[original] = new(original.User is { } user ? Within(user) : scope);
    }

    /// <summary>What stays as it is when the parent changes its size: a side, the middle, or with "fill", "wide" and
    /// "tall" the distances on both sides.</summary>
    private static void Hold(NodePlan node, string sides, string where)
    {
        var (min, max, pivot) = Sides(sides, where);
        (node.IsHeld, node.AnchorMin, node.AnchorMax, node.Pivot) = (true, min, max, pivot);
    }

    private static (Vector2 Min, Vector2 Max, Vector2 Pivot) Sides(string words, string where)
    {
        // Starts at the top left, where y is 1 at the top, and lets each word replace one or both
        // axes. So bottom means bottom left, and order counts: middle-left is (0, 0.5), but
        // left-middle is (0.5, 0.5), as middle sets both. The pivot is halfway between the
        // anchors: wide gives (0.5, 1).
        var (x, y) = ((Min: 0f, Max: 0f), (Min: 1f, Max: 1f));
        var middle = (0.5f, 0.5f);
        foreach (var word in words.Split('-'))
        {
            (x, y) = word switch
            {
                "left" => ((0, 0), y),
                "right" => ((1, 1), y),
                "top" => (x, (1, 1)),
                "bottom" => (x, (0, 0)),
                "middle" => (middle, middle),
                "centre" => (middle, y),
                "wide" => ((0, 1), y),
                "tall" => (x, (0, 1)),
                "fill" => ((0, 1), (0, 1)),
                _ => throw new ContentException($"{where}: a node cannot be held at {word}"),
            };
        }
        return (new(x.Min, y.Min), new(x.Max, y.Max), new((x.Min + x.Max) / 2, (y.Min + y.Max) / 2));
    }

    private static float Number(string word, string where)
        => TryNumber(word, out var number) ? number : throw new ContentException($"{where}: {word} is not a number");

    /// <summary>
    /// The invariant culture keeps the point as decimal mark, whatever language the player's system
    /// has.
    /// </summary>
    private static bool TryNumber(string word, out float number)
        => float.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}
