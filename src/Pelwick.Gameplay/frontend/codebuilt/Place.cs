namespace Pelwick.Gameplay;

/// <summary>
/// Where a piece lies in its parent: the shares of the parent's width and height at which its sides stand, then how many
/// units further right or up they are.
/// </summary>
public readonly record struct Place(float Left, float Bottom, float Right, float Top,
    float LeftBy = 0, float BottomBy = 0, float RightBy = 0, float TopBy = 0)
{
    public static readonly Place Whole = new(0, 0, 1, 1);

    /// <summary>A size round a point, which is given by its share of the parent and the way from there.</summary>
    public static Place Around(Vector2 anchor, Vector2 position, Vector2 size)
    {
        var (from, to) = (position - size / 2, position + size / 2);
        return new(anchor.X, anchor.Y, anchor.X, anchor.Y, from.X, from.Y, to.X, to.Y);
    }

    internal Vector2 Min => new(Left, Bottom);

    internal Vector2 Max => new(Right, Top);

    internal Vector2 OffsetMin => new(LeftBy, BottomBy);

    internal Vector2 OffsetMax => new(RightBy, TopBy);
}
