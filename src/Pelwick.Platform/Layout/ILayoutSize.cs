using System.Numerics;

namespace Pelwick.Platform;

/// <summary>A component that knows how large its object should be.</summary>
internal interface ILayoutSize
{
    /// <param name="width">The width that there is; text wraps at it.</param>
    Vector2 Preferred(float width);
}
