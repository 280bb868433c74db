using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Brings groups and fitted sizes up to date, once a frame, where something has changed. Groups that stand in
/// each other are arranged together: first all widths, then the heights, since text needs its width to know its height.</summary>
internal static class LayoutPass
{
    /// <summary>Sizes that depend on each other in a circle would never settle.</summary>
    private const int MostRounds = 8;

    private static readonly List<Node> Waiting = [];
    private static readonly List<Node> Current = [];

    /// <summary>The version of the display list at the last pass: the search for the pointer may have made it anew since.</summary>
    private static int seen;

    static LayoutPass() => Loop.Layout += Run;

    /// <summary>The object's size, or what it wants, may be another now.</summary>
    public static void Mark(Node node)
    {
        var top = TakesPart(node) ? node : null;
        for (var above = node.Parent; above is not null && TakesPart(above); above = above.Parent)
            top = above;
        if (top is null || top.IsMarked)
            return;
        top.IsMarked = true;
        Waiting.Add(top);
    }

    public static void Run()
    {
        if (Waiting.Count == 0 && !DisplayList.IsStale && DisplayList.Version == seen)
            return;
        for (var round = 0; round < MostRounds && Waiting.Count > 0; round++)
        {
            Current.AddRange(Waiting);
            Waiting.Clear();
            foreach (var node in Current)
            {
                node.IsMarked = false;
                if (!node.IsActiveInTree)
                    continue;
                Arrange(node, 0);
                Arrange(node, 1);
            }
            Current.Clear();
        }
        ScrollView.FollowAll();
        seen = DisplayList.Version;
    }

    /// <summary>What the object wants, from its own settings, its text, its picture or its group.</summary>
    public static Vector2 Preferred(Node node, float width)
    {
        var wanted = Vector2.Zero;
        var element = node.LayoutElement is { IsRunning: true } own ? own : null;
        if (element is null || element.PreferredWidth < 0 || element.PreferredHeight < 0)
        {
            foreach (var component in node.Components)
            {
                if (component is ILayoutSize part && component.IsRunning)
                    wanted = Vector2.Max(wanted, part.Preferred(width));
            }
        }
        if (element is null)
            return wanted;
        if (element.PreferredWidth >= 0)
            wanted.X = element.PreferredWidth;
        if (element.PreferredHeight >= 0)
            wanted.Y = element.PreferredHeight;
        return Vector2.Max(wanted, new(element.MinWidth, element.MinHeight));
    }

    private static bool TakesPart(Node node)
        => node.LayoutGroup is { IsRunning: true } || node.SizeFitter is { IsRunning: true };

    private static void Arrange(Node node, int axis)
    {
        if (node.SizeFitter is { IsRunning: true } fitter)
        {
            if (axis == 0 && fitter.Width)
                node.Width = Preferred(node, float.PositiveInfinity).X;
            if (axis == 1 && fitter.Height)
                node.Height = Preferred(node, node.Width).Y;
        }
        if (node.LayoutGroup is { IsRunning: true } group)
            group.Arrange(axis);
        foreach (var child in node.Children)
        {
            if (child.IsActiveInTree && TakesPart(child))
                Arrange(child, axis);
        }
    }
}
