using System.Numerics;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>
/// The rectangle. Its sides keep their distances to the anchors, which are shares of the parent's rectangle from 0 to 1;
/// y points up. Reading is cheap: what has changed is worked out when it is next asked for.
/// </summary>
public sealed partial class Node
{
    private Vector2 anchorMin = new(0.5f);
    private Vector2 anchorMax = new(0.5f);
    private Vector2 pivot = new(0.5f);
    private Vector2 position;
    private Vector2 sizeDelta = new(100);
    private Vector2 scale = Vector2.One;
    private float angle;

    // While one is false, so it is for everything below that depends on it.
    private bool sized;
    private bool placed;
    private Rect rect;
    private Matrix3x2 world = Matrix3x2.Identity;

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Resize(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Resize(ref anchorMax, value);
    }

    /// <summary>The point that <see cref="Position"/> places and round which the object turns and grows, from 0 to 1.</summary>
    public Vector2 Pivot
    {
        get => pivot;
        set => Resize(ref pivot, value);
    }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 Position
    {
        get => position;
        set => Move(ref position, value);
    }

    /// <summary>How much larger than the rectangle between the anchors; the size itself where these meet.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set => Resize(ref sizeDelta, value);
    }

    /// <summary>From the lower left anchor to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => position - sizeDelta * pivot;
        set
        {
            var change = value - OffsetMin;
            if (IsNothing(change))
                return;
            sizeDelta -= change;
            position += change * (Vector2.One - pivot);
            Resized();
        }
    }

    /// <summary>From the upper right anchor to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => position + sizeDelta * (Vector2.One - pivot);
        set
        {
            var change = value - OffsetMax;
            if (IsNothing(change))
                return;
            sizeDelta += change;
            position += change * pivot;
            Resized();
        }
    }

    public Vector2 Scale
    {
        get => scale;
        set => Move(ref scale, value);
    }

    /// <summary>In degrees, turning to the left.</summary>
    public float Angle
    {
        get => angle;
        set
        {
            if (angle == value)
                return;
            angle = value;
            Moved();
        }
    }

    /// <summary>The rectangle in the object's own units, seen from its pivot.</summary>
    public Rect Rect
    {
        get
        {
            if (!sized)
                Measure();
            return rect;
        }
    }

    /// <summary>Setting it leaves the anchors alone.</summary>
    public float Width
    {
        get => Rect.Width;
        set => SizeDelta = new(sizeDelta.X + value - Rect.Width, sizeDelta.Y);
    }

    public float Height
    {
        get => Rect.Height;
        set => SizeDelta = new(sizeDelta.X, sizeDelta.Y + value - Rect.Height);
    }

    /// <summary>The pivot's place in the parent's own units.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            var outer = ParentRect;
            return outer.Min + outer.Size * (anchorMin + (anchorMax - anchorMin) * pivot) + position;
        }
        set => Position += value - LocalPosition;
    }

    /// <summary>The pivot's place in the world, which is counted in pixels from the lower left of the screen.</summary>
    public Vector2 WorldPosition
    {
        get => World.Translation;
        set => LocalPosition = Matrix3x2.Invert(ParentWorld, out var back) ? Vector2.Transform(value, back) : default;
    }

    /// <summary>The smallest upright rectangle of the world that holds the object.</summary>
    public Rect WorldRect
    {
        get
        {
            var own = Rect;
            var first = ToWorld(own.Min);
            var second = ToWorld(own.Max);
            var third = ToWorld(new(own.X, own.Top));
            var fourth = ToWorld(new(own.Right, own.Y));
            var min = Vector2.Min(Vector2.Min(first, second), Vector2.Min(third, fourth));
            var size = Vector2.Max(Vector2.Max(first, second), Vector2.Max(third, fourth)) - min;
            return new(min.X, min.Y, size.X, size.Y);
        }
    }

    /// <summary>The same rectangle as windows and pictures count it, from the top left of the screen.</summary>
    public SKRect ScreenRect
    {
        get
        {
            var place = WorldRect;
            return new(place.X, Screen.Height - place.Top, place.Right, Screen.Height - place.Y);
        }
    }

    /// <summary>Carries the object's own units into the world.</summary>
    internal Matrix3x2 World
    {
        get
        {
            if (!placed)
                Place();
            return world;
        }
    }

    public Vector2 ToWorld(Vector2 local) => Vector2.Transform(local, World);

    /// <summary>An object without extent has no such place: then the numbers are none, and no rectangle contains them.</summary>
    public Vector2 ToLocal(Vector2 worldPoint)
        => Matrix3x2.Invert(World, out var back) ? Vector2.Transform(worldPoint, back) : new(float.NaN);

    /// <summary>Waits for the next pass over the layouts.</summary>
    internal bool IsMarked { get; set; }

    /// <summary>The rectangle may have another size, and all below it with it.</summary>
    internal void Resized()
    {
        InvalidateSize();
        Moved();
    }

    private void Resize(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        Resized();
    }

    private void Move(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        Moved();
    }

    // Offsets are worked out, so the same value comes back a little off.
    private static bool IsNothing(Vector2 change) => MathF.Abs(change.X) + MathF.Abs(change.Y) < 0.0005f;

    private void Moved()
    {
        InvalidatePlace();
        if (IsActiveInTree)
            Painter.Touch();
    }

    private void InvalidateSize()
    {
        if (!sized)
            return;
        sized = false;
        LayoutPass.Mark(this);
        foreach (var child in children)
        {
            if (child.anchorMin != child.anchorMax)
                child.InvalidateSize();
        }
    }

    private void InvalidatePlace()
    {
        if (!placed)
            return;
        placed = false;
        foreach (var child in children)
            child.InvalidatePlace();
    }

    private void Measure()
    {
        sized = true;
        var size = RootCanvas is { } canvas
            ? new Vector2(Screen.Width, Screen.Height) / canvas.ScaleFactor
            : ParentRect.Size * (anchorMax - anchorMin) + sizeDelta;
        rect = new(-size.X * pivot.X, -size.Y * pivot.Y, size.X, size.Y);
    }

    private void Place()
    {
        placed = true;
        if (RootCanvas is { } canvas)
        {
            world = Matrix3x2.CreateScale(canvas.ScaleFactor);
            world.Translation = new Vector2(Screen.Width, Screen.Height) * pivot;
            return;
        }
        world = Matrix3x2.CreateScale(scale);
        if (angle != 0)
            world *= Matrix3x2.CreateRotation(angle * MathF.PI / 180);
        world.Translation = LocalPosition;
        world *= ParentWorld;
    }

    private Canvas? RootCanvas => Parent is null ? Get<Canvas>() : null;

    // A root without a canvas stands on a page of the design size in the middle of the screen.
    private Rect ParentRect
        => Parent is null ? new(-Screen.DesignSize.X / 2, -Screen.DesignSize.Y / 2, Screen.DesignSize.X, Screen.DesignSize.Y) : Parent.Rect;

    private Matrix3x2 ParentWorld
        => Parent is null ? new(Screen.Scale, 0, 0, Screen.Scale, Screen.Width / 2f, Screen.Height / 2f) : Parent.World;

    /// <summary>The object or what stands directly below it has come, gone or changed places.</summary>
    private void LayoutChanged()
    {
        LayoutPass.Mark(this);
        Painter.Touch();
    }

    /// <summary>Takes up the place, turn and growth that the object had below another parent.</summary>
    private void SetScreenPlace(Matrix3x2 place)
    {
        if (!Matrix3x2.Invert(ParentWorld, out var back))
            return;
        var own = place * back;
        Scale = new(new Vector2(own.M11, own.M12).Length(), new Vector2(own.M21, own.M22).Length());
        Angle = MathF.Atan2(own.M12, own.M11) * 180 / MathF.PI;
        WorldPosition = place.Translation;
    }
}
