using System.Numerics;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>A graphic with all that it takes over from the objects above it.</summary>
internal struct Shown
{
    public Graphic Graphic;
    public SKMatrix Matrix;
    public SKRect Clip;

    /// <summary>The nearest mask that is no plain rectangle.</summary>
    public Mask? Shape;

    /// <summary>What it is drawn into, if not straight onto the screen.</summary>
    public Layer? Layer;
    public float Alpha;
    public bool Grey;
    public bool CatchesPointer;

    /// <summary>Where it draws, in pixels of the screen.</summary>
    public SKRect Bounds;
}

/// <summary>Every graphic that is switched on, from back to front.</summary>
internal static class DisplayList
{
    private static readonly List<(int Order, Node Root)> Roots = [];
    private static Shown[] items = new Shown[256];
    private static int count;

    /// <summary>Something may stand elsewhere than in the list.</summary>
    public static bool IsStale { get; set; } = true;

    /// <summary>Grows whenever the list has been made anew, by whoever needed it.</summary>
    public static int Version { get; private set; }

    public static Span<Shown> Items
    {
        get
        {
            if (IsStale)
                Build();
            return items.AsSpan(0, count);
        }
    }

    /// <summary>The object drawn last at a point of the world that catches the pointer.</summary>
    public static Node? At(Vector2 point)
    {
        var onScreen = new SKPoint(point.X, Screen.Height - point.Y);
        var shown = Items;
        for (var i = shown.Length - 1; i >= 0; i--)
        {
            ref var item = ref shown[i];
            var node = item.Graphic.Node;
            if (item.CatchesPointer && item.Graphic.CatchesPointer && item.Clip.Contains(onScreen)
                && node.Rect.Contains(node.ToLocal(point)) && AllFilters(node, point))
                return node;
        }
        return null;
    }

    private static bool AllFilters(Node node, Vector2 point)
    {
        foreach (var component in node.Components)
        {
            if (component is IHitFilter filter && component.IsRunning && !filter.IsRaycastLocationValid(point))
                return false;
        }
        return true;
    }

    private static void Build()
    {
        Array.Clear(items, 0, count);
        count = 0;
        foreach (var scene in Scenes.Loaded)
            Collect(scene);
        Collect(Scenes.Kept);
        var whole = new SKRect(0, 0, Screen.Width, Screen.Height);
        foreach (var (_, root) in Roots)
            Walk(root, whole, null, null, 1, false, true);
        Roots.Clear();
        // Working out the places has asked for no change, whatever it touched.
        IsStale = false;
        Version++;
    }

    private static void Collect(Scene scene)
    {
        foreach (var root in scene.Roots)
        {
            var canvas = root.Get<Canvas>();
            if (!root.IsActiveInTree || canvas is { Enabled: false })
                continue;
            var order = canvas?.SortingOrder ?? 0;
            var place = Roots.Count;
            while (place > 0 && Roots[place - 1].Order > order)
                place--;
            Roots.Insert(place, (order, root));
        }
    }

    private static void Walk(Node node, SKRect clip, Mask? shape, Layer? layer, float alpha, bool grey, bool catchesPointer)
    {
        if (node.CanvasGroup is { IsRunning: true } group)
        {
            if (group.AsOne && group.Alpha is > 0 and < 1)
                layer = group.Layer.Within(layer, group.Alpha);
            else
                alpha *= group.Alpha;
            grey |= group.Grey;
            catchesPointer &= group.CatchesPointer;
        }
        if (alpha <= 0 && !catchesPointer)
            return;
        if (node.Graphics is { } graphics)
        {
            foreach (var graphic in graphics)
            {
                if (!graphic.IsRunning)
                    continue;
                if (count == items.Length)
                    Array.Resize(ref items, count * 2);
                ref var item = ref items[count++];
                item.Graphic = graphic;
                item.Matrix = OnScreen(node.World);
                item.Clip = clip;
                item.Shape = shape;
                item.Layer = layer;
                item.Alpha = alpha;
                item.Grey = grey || graphic.Grey;
                item.CatchesPointer = catchesPointer;
            }
        }
        if (node.Mask is { IsRunning: true } mask && !clip.IsEmpty)
        {
            clip = SKRect.Intersect(clip, node.ScreenRect);
            shape = mask.HasShape ? mask : shape;
            if (mask.Fades)
                layer = mask.Layer.Within(layer);
        }
        foreach (var child in node.Children)
        {
            if (child.IsActiveInTree)
                Walk(child, clip, shape, layer, alpha, grey, catchesPointer);
        }
    }

    /// <summary>The same carried over to axes that point down, both in the object and on the screen.</summary>
    internal static SKMatrix OnScreen(in Matrix3x2 world) => new(
        world.M11, -world.M21, world.M31,
        -world.M12, world.M22, Screen.Height - world.M32,
        0, 0, 1);
}
