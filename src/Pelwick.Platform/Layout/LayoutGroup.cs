using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Arranges the active objects directly below its own.</summary>
public abstract class LayoutGroup : LayoutPart, ILayoutSize
{
    private readonly List<Node> arranged = [];
    private Insets padding;
    private Align align;

    public Insets Padding
    {
        get => padding;
        set => Change(ref padding, value);
    }

    /// <summary>Where the children stand when there is room to spare.</summary>
    public Align Align
    {
        get => align;
        set => Change(ref align, value);
    }

    /// <summary>The children that take part, in order.</summary>
    private protected List<Node> Arranged
    {
        get
        {
            arranged.Clear();
            foreach (var child in Node.Children)
            {
                if (child.Active && child.Exists() && child.LayoutElement is not { IsRunning: true, Ignore: true })
                    arranged.Add(child);
            }
            return arranged;
        }
    }

    Vector2 ILayoutSize.Preferred(float width)
        => Inside(width - padding.Left - padding.Right) + new Vector2(padding.Left + padding.Right, padding.Top + padding.Bottom);

    /// <summary>Places the children along x (0) or y (1).</summary>
    internal abstract void Arrange(int axis);

    /// <summary>The size of all children together.</summary>
    private protected abstract Vector2 Inside(float width);

    /// <summary>The room between the paddings, counted from the left or from the top.</summary>
    private protected (float Start, float Length) Room(int axis) => axis == 0
        ? (padding.Left, Node.Width - padding.Left - padding.Right)
        : (padding.Top, Node.Height - padding.Top - padding.Bottom);

    /// <summary>The share of the spare room that lies before the children.</summary>
    private protected float Before(int axis) => axis == 0 ? (int)align % 3 / 2f : (int)align / 3 / 2f;

    private protected static void Place(Node child, int axis, float start, float length, float scale = 1)
    {
        if (axis == 0)
        {
            child.AnchorMin = child.AnchorMin with { X = 0 };
            child.AnchorMax = child.AnchorMax with { X = 0 };
            child.SizeDelta = child.SizeDelta with { X = length };
            child.Position = child.Position with { X = start + length * scale * child.Pivot.X };
        }
        else
        {
            child.AnchorMin = child.AnchorMin with { Y = 1 };
            child.AnchorMax = child.AnchorMax with { Y = 1 };
            child.SizeDelta = child.SizeDelta with { Y = length };
            child.Position = child.Position with { Y = -start - length * scale * (1 - child.Pivot.Y) };
        }
    }
}
