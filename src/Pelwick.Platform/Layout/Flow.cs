using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Children side by side like words, in as many lines as they need.</summary>
public sealed class Flow : LayoutGroup
{
    private Vector2 spacing;

    public Vector2 Spacing
    {
        get => spacing;
        set => Change(ref spacing, value);
    }

    internal override void Arrange(int axis) => Run(Room(0).Length, axis);

    private protected override Vector2 Inside(float width) => Run(width, null);

    /// <summary>Goes through the lines, placing the children if an axis is given, and tells the size of them all.</summary>
    private Vector2 Run(float width, int? axis)
    {
        var (place, line, size) = (Vector2.Zero, 0f, Vector2.Zero);
        foreach (var child in Arranged)
        {
            if (place.X > 0 && place.X + child.Width > width + 0.5f)
                (place, line) = (new(0, place.Y + line + spacing.Y), 0);
            if (axis == 0)
                Place(child, 0, Room(0).Start + place.X, child.Width);
            else if (axis == 1)
                Place(child, 1, Room(1).Start + place.Y, child.Height);
            line = Math.Max(line, child.Height);
            size = Vector2.Max(size, new(place.X + child.Width, place.Y + line));
            place.X += child.Width + spacing.X;
        }
        return size;
    }
}
