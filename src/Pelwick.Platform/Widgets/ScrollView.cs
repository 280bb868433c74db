using System.Collections;
using System.Numerics;

namespace Pelwick.Platform;

/// <summary>Shows a part of something larger, moved by wheel, drag or scrollbar and never beyond its ends.</summary>
public sealed class ScrollView : Component, IBeginDrag, IDrag, IEndDrag, IScroll
{
    /// <summary>How fast it glides to where wheel or drag have sent it.</summary>
    private const float Speed = 14;

    /// <summary>How far it goes on after a drag, in seconds of the drag's own speed.</summary>
    private const float Impetus = 0.12f;

    /// <summary>Over which time that speed is measured at the least, in seconds: some mice report many times in a frame.</summary>
    private const double ShortestMeasure = 0.008;

    private static readonly List<ScrollView> Shown = [];

    private Scrollbar? verticalScrollbar;
    private (float Window, float Around)? drawn;
    private Routine? gliding;
    private Vector2 goal;
    private Vector2 velocity;

    // Where and when its measure began.
    private Vector2 measuredFrom;
    private double measuredSince;

    /// <summary>What is moved.</summary>
    public Node? Content { get; set; }

    /// <summary>What it is seen through; without one the object itself.</summary>
    public Node? Viewport { get; set; }

    /// <summary>What the view stands in, if that is to be only as high as the content needs. It never grows beyond the
    /// height at which it is drawn.</summary>
    public Node? Window { get; set; }

    public Scrollbar? VerticalScrollbar
    {
        get => verticalScrollbar;
        set
        {
            verticalScrollbar = value;
            if (value is null)
                return;
            value.Moved = down => NormalizedPosition = NormalizedPosition with { Y = 1 - down };
            value.Turned = OnScroll;
        }
    }

    public bool Vertical { get; set; } = true;

    public bool Horizontal { get; set; }

    /// <summary>Units for each notch of the wheel.</summary>
    public float Sensitivity { get; set; } = 60;

    /// <summary>Where the view stands: x from 0 at the left to 1 at the right, y from 0 at the bottom to 1 at the top.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            var hidden = Hidden;
            var offset = Offset;
            return new(hidden.X > 0 ? offset.X / hidden.X : 0, hidden.Y > 0 ? 1 - offset.Y / hidden.Y : 1);
        }
        set
        {
            LayoutPass.Run();
            gliding?.Stop();
            gliding = null;
            Offset = new Vector2(value.X, 1 - value.Y) * Hidden;
        }
    }

    private Node View => Viewport.Exists() ? Viewport : Node;

    /// <summary>By how much the content is larger than the view.</summary>
    private Vector2 Hidden => Content.Exists() ? Vector2.Max(Content.Rect.Size - View.Rect.Size, Vector2.Zero) : default;

    /// <summary>How far the view stands from the content's top left corner; kept within the content.</summary>
    private Vector2 Offset
    {
        get
        {
            if (!Content.Exists())
                return default;
            var (view, content, place) = (View.Rect, Content.Rect, Content.LocalPosition);
            return new(view.X - place.X - content.X, place.Y + content.Top - view.Top);
        }
        set
        {
            if (!Content.Exists())
                return;
            var kept = Vector2.Clamp(value, Vector2.Zero, Hidden);
            var change = kept - Offset;
            if (MathF.Abs(change.X) > 0.01f || MathF.Abs(change.Y) > 0.01f)
                Content.Position += new Vector2(-change.X, change.Y);
        }
    }

    /// <summary>Moves a part of the content into the middle, as far as the content's ends allow.</summary>
    public void Reveal(Node part)
    {
        NormalizedPosition = Vector2.UnitY;
        var (view, place) = (View.ScreenRect, part.ScreenRect);
        Offset = new Vector2(place.MidX - view.MidX, place.MidY - view.MidY) / View.World.M11;
    }

    public void OnBeginDrag(PointerEvent data)
    {
        velocity = default;
        (measuredFrom, measuredSince) = (data.Position, Clock.ExactRealTime);
    }

    public void OnDrag(PointerEvent data)
    {
        gliding?.Stop();
        gliding = null;
        Offset += Pull(data.Delta);
        var time = Clock.ExactRealTime - measuredSince;
        if (time < ShortestMeasure)
            return;
        velocity = Pull(data.Position - measuredFrom) / (float)time;
        (measuredFrom, measuredSince) = (data.Position, Clock.ExactRealTime);
    }

    public void OnEndDrag(PointerEvent data)
    {
        if (Clock.ExactRealTime - measuredSince < 0.05)
            Glide(Offset + velocity * Impetus);
    }

    public void OnScroll(PointerEvent data)
    {
        var from = gliding is { IsDone: false } ? goal : Offset;
        var (right, down) = (data.Delta.X, -data.Delta.Y);
        // Most mice have no other wheel for a row.
        Glide(from + Along(new(Vertical ? right : right + down, down)) * Sensitivity);
    }

    protected override void OnEnable() => Shown.Add(this);

    protected override void OnDisable()
    {
        Shown.Remove(this);
        gliding = null;
        if (verticalScrollbar.Exists())
            verticalScrollbar.Show(0, seen: 1);
    }

    /// <summary>Content may have grown or shrunk: keeps the views within it, and their bars true.</summary>
    internal static void FollowAll()
    {
        foreach (var view in Shown)
            view.Follow();
    }

    private void Follow()
    {
        if (!Content.Exists())
            return;
        if (Window.Exists())
        {
            var (highest, around) = drawn ??= (Window.Height, Window.Height - View.Height);
            var height = Math.Min(highest, Content.Height + around);
            // Set again and again, a height that cannot be met exactly would never come to rest.
            if (MathF.Abs(Window.Height - height) > 0.01f)
                Window.Height = height;
        }
        Offset = Offset;
        if (verticalScrollbar.Exists())
            verticalScrollbar.Show(1 - NormalizedPosition.Y, View.Height / Math.Max(Content.Height, 1));
    }

    /// <summary>How far the content would come along with the pointer, in pixels.</summary>
    internal float Follows(Vector2 way)
        => Vector2.Distance(Vector2.Clamp(Offset + Pull(way), Vector2.Zero, Hidden), Offset) * View.World.M11;

    private Vector2 Along(Vector2 way) => new(Horizontal ? way.X : 0, Vertical ? way.Y : 0);

    /// <summary>By how much a way of the pointer, in pixels, moves the view.</summary>
    private Vector2 Pull(Vector2 way) => Along(new(-way.X, way.Y)) / View.World.M11;

    private void Glide(Vector2 to)
    {
        goal = Vector2.Clamp(to, Vector2.Zero, Hidden);
        if (gliding is null or { IsDone: true })
            gliding = Run(Glide());
    }

    private IEnumerator Glide()
    {
        Vector2 before;
        do
        {
            before = Offset;
            Offset += (goal - before) * (1 - MathF.Exp(-Speed * Clock.RealDelta));
            yield return null;
        }
        // A list that has become shorter ends before the goal.
        while (Offset != before && Vector2.Distance(Offset, goal) > 0.3f);
        Offset = goal;
    }
}
