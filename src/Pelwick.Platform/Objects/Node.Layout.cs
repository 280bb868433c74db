using System.Numerics;

namespace Pelwick.Platform;

public sealed partial class Node
{
    private void LayoutChanged()
    {
    }

    private Vector2 ScreenPlace() => default;

    private void SetScreenPlace(Vector2 place)
    {
    }
}
