using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Children of one size in rows.</summary>
public sealed class Grid : LayoutGroup
{
    private Vector2 cellSize = new(100, 100);
    private Vector2 spacing;
    private int columns;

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

    internal override void Arrange(int axis)
    {
        var children = Arranged;
        var (start, room) = Room(axis);
        var perRow = PerRow(Room(0).Length);
        var (size, step, count) = axis == 0
            ? (cellSize.X, cellSize.X + spacing.X, Math.Min(perRow, children.Count))
            : (cellSize.Y, cellSize.Y + spacing.Y, (children.Count + perRow - 1) / perRow);
        start += (room - (count * step - (step - size))) * Before(axis);
        for (var i = 0; i < children.Count; i++)
            Place(children[i], axis, start + step * (axis == 0 ? i % perRow : i / perRow), size);
    }

    private protected override Vector2 Inside(float width)
    {
        var count = Arranged.Count;
        if (count == 0)
            return default;
        var perRow = Math.Min(PerRow(width), count);
        return new Vector2(perRow, (count + perRow - 1) / perRow) * (cellSize + spacing) - spacing;
    }

    private int PerRow(float width)
        => columns > 0 ? columns : (int)Math.Clamp((width + spacing.X + 0.01f) / (cellSize.X + spacing.X), 1, 10_000);
}
