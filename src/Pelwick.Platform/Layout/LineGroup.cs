/*
 * Lines children up in a row or column and tells how large that line wants to be. The layout pass
 * calls Arrange for x, then for y: the axis equal to along shares out the length, the other fits
 * each child on its own. Inside measures without placing, and both go through Wanted. A controlled
 * height is worked out from the width the child has by then, so x must come first.
 */
using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Children side by side.</summary>
public sealed class Row() : LineGroup(0);

/// <summary>Children below each other.</summary>
public sealed class Column() : LineGroup(1);

/// <summary>Children in one line.</summary>
/// <param name="along">The line runs along x (0) or y (1).</param>
public abstract class LineGroup(int along) : LayoutGroup
{
    private float spacing;
    private bool controlsWidth;
    private bool controlsHeight;
    private bool expandsWidth;
    private bool expandsHeight;

    public float Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    /// <summary>Gives the children the width they want; otherwise they keep their own.</summary>
    public bool ControlsWidth
    {
        get => controlsWidth;
        set => Change(ref controlsWidth, value);
    }

    public bool ControlsHeight
    {
        get => controlsHeight;
        set => Change(ref controlsHeight, value);
    }

    /// <summary>Shares out all the width there is.</summary>
    public bool ExpandsWidth
    {
        get => expandsWidth;
        set => Change(ref expandsWidth, value);
    }

    public bool ExpandsHeight
    {
        get => expandsHeight;
        set => Change(ref expandsHeight, value);
    }

    internal override void Arrange(int axis)
    {
        if (axis == along)
            ArrangeAlong();
        else
            ArrangeAcross(axis);
    }

    private protected override Vector2 Inside(float width)
    {
        var children = Arranged;
        // An empty line has no gaps, so the count must not fall to -1.
        var (length, breadth) = (spacing * Math.Max(0, children.Count - 1), 0f);
        foreach (var child in children)
        {
            length += Wanted(child, along, width);
            breadth = Math.Max(breadth, Wanted(child, 1 - along, width));
        }
        return along == 0 ? new(length, breadth) : new(breadth, length);
    }

    private void ArrangeAlong()
    {
        var children = Arranged;
        var (start, room) = Room(along);
        var (total, least, flexible) = (spacing * Math.Max(0, children.Count - 1), 0f, 0f);
        foreach (var child in children)
        {
            var wanted = Wanted(child, along, float.PositiveInfinity);
            total += wanted;
            // Sums what the children can give up, not their minimums: 100 wanted with a minimum of
            // 60 adds 40.
            least += wanted - Math.Min(wanted, Least(child));
            flexible += Flexible(child, along);
        }
        var spare = room - total;
        // Two children wanting 100 each, minimum 60, no spacing, room 160: spare is -40 and least
        // 80, so each gives up half of its 40 and gets 80. The cap of 1 stops them at their
        // minimums.
        var shrink = Controls(along) && spare < 0 && least > 0 ? Math.Min(1, -spare / least) : 0;
        var grow = spare > 0 && flexible > 0 ? spare / flexible : 0;
        // Growing children use up the spare room; otherwise alignment splits what is left, which
        // is negative while the line still overflows.
        if (grow == 0)
            start += (spare + least * shrink) * Before(along);
        foreach (var child in children)
        {
            var wanted = Wanted(child, along, float.PositiveInfinity);
            var length = wanted - (wanted - Math.Min(wanted, Least(child))) * shrink;
            var share = grow * Flexible(child, along);
            // A child whose size is not controlled keeps it, and its share becomes empty room
            // after it.
            Place(child, along, start, Controls(along) ? length + share : length);
            start += length + share + spacing;
        }
    }

    private void ArrangeAcross(int axis)
    {
        var (start, room) = Room(axis);
        foreach (var child in Arranged)
        {
            var length = Wanted(child, axis, room);
            // Any positive flexibility fills the whole breadth; its amount counts only along the
            // line.
            if (Controls(axis))
                length = Flexible(child, axis) > 0 ? room : Math.Min(length, room);
            Place(child, axis, start + (room - length) * Before(axis), length);
        }
    }

    private bool Controls(int axis) => axis == 0 ? controlsWidth : controlsHeight;

    private float Wanted(Node child, int axis, float width)
    {
        if (!Controls(axis))
            return axis == 0 ? child.Width : child.Height;
        // By the time that heights are asked for, the widths stand.
        return axis == 0 ? LayoutPass.Preferred(child, width).X : LayoutPass.Preferred(child, child.Width).Y;
    }

    /// <summary>
    /// Without a running element the minimum is 0, so the child can shrink to nothing.
    /// </summary>
    private float Least(Node child)
        => child.LayoutElement is { IsRunning: true } element ? Math.Max(0, along == 0 ? element.MinWidth : element.MinHeight) : 0;

    private float Flexible(Node child, int axis)
    {
        // A negative or absent setting ends up as 0; expanding raises it to at least 1, while a
        // larger share of its own stays.
        var own = child.LayoutElement is { IsRunning: true } element ? axis == 0 ? element.FlexibleWidth : element.FlexibleHeight : -1;
        return Math.Max(own, (axis == 0 ? expandsWidth : expandsHeight) ? 1 : 0);
    }
}
