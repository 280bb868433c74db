using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Children of one size in rows.</summary>
public sealed class Grid : LayoutGroup
{
    /// <summary>For less than this, children are not set in other rows, which may leave a side of the list empty.</summary>
    private const float LeastGrowth = 1.15f;

    private Vector2 cellSize = new(100, 100);
    private Vector2 spacing;
    private int columns;
    private float largest = 1;

    public Vector2 CellSize
    {
        get => cellSize;
        set => Change(ref cellSize, value);
    }

    public Vector2 Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    /// <summary>How many stand in a row; 0 for as many as there is room for.</summary>
    public int Columns
    {
        get => columns;
        set => Change(ref columns, value);
    }

    /// <summary>In a list, how many times larger children may stand as long as all of them are seen without scrolling.</summary>
    public float Largest
    {
        get => largest;
        set => Change(ref largest, value);
    }

    internal override void Arrange(int axis)
    {
        var children = Arranged;
        var (start, room) = Room(axis);
        var (perRow, scale) = Fit(Room(0).Length, children.Count);
        var (size, step, count) = axis == 0
            ? (cellSize.X, cellSize.X + spacing.X, Math.Min(perRow, children.Count))
            : (cellSize.Y, cellSize.Y + spacing.Y, (children.Count + perRow - 1) / perRow);
        start += (room - (count * step - (step - size)) * scale) * Before(axis);
        for (var i = 0; i < children.Count; i++)
        {
            if (largest > 1)
                children[i].Scale = new(scale);
            Place(children[i], axis, start + step * scale * (axis == 0 ? i % perRow : i / perRow), size, scale);
        }
    }

    private protected override Vector2 Inside(float width)
    {
        var count = Arranged.Count;
        if (count == 0)
            return default;
        var (perRow, scale) = Fit(width, count);
        return Whole(count, perRow) * scale;
    }

    /// <summary>How many stand in a row, and how many times larger than their cells.</summary>
    private (int PerRow, float Scale) Fit(float width, int count)
    {
        var best = (PerRow: PerRow(width), Scale: 1f);
        if (largest <= 1 || Node.Parent is not { } view)
            return best;
        var height = view.Height - Padding.Top - Padding.Bottom;
        for (var perRow = 1; perRow <= count; perRow++)
        {
            var whole = Whole(count, perRow);
            var scale = Math.Min(largest, Math.Min(width / whole.X, height / whole.Y));
            if (scale > Math.Max(best.Scale, LeastGrowth))
                best = (perRow, scale);
        }
        return best;
    }

    private Vector2 Whole(int count, int perRow)
        => new Vector2(Math.Min(perRow, count), (count + perRow - 1) / perRow) * (cellSize + spacing) - spacing;

    private int PerRow(float width)
        => columns > 0 ? columns : (int)Math.Clamp((width + spacing.X + 0.01f) / (cellSize.X + spacing.X), 1, 10_000);
}
