using System.Numerics;

namespace Pelwick.Platform;

/// <summary>The mouse or finger. The window feeds it, or a test; objects answer through the pointer interfaces. An event
/// goes to the object under the pointer or the nearest one above it that answers such events.</summary>
public static class Pointer
{
    /// <summary>A hand in a hurry slips by nearly as much, during a click and between two. From here on a press becomes a drag, and
    /// another click means another place. In units of a page.</summary>
    private const float Slip = 16;

    /// <summary>From here on nobody slips, he pushes.</summary>
    private const float Push = 40;

    /// <summary>Who clicks twice presses again within this time, in seconds: the longest that systems allow.</summary>
    private const double DoubleClick = 0.5;

    /// <summary>No frame takes more of that time, in seconds: during a longer one the player sees nothing new, and its clicks
    /// may bear the time of its end.</summary>
    private const double LongestCountedFrame = 0.1;

    /// <summary>Some systems deliver one click as two, faster than any finger. In seconds.</summary>
    private const double Echo = 0.025;

    /// <summary>Where it is until it has moved.</summary>
    private static readonly Vector2 Outside = new(-1, -1);

    private static readonly PointerEvent Data = new();

    /// <summary>The object under the pointer and all above it, innermost first.</summary>
    private static readonly List<Node> Entered = [];

    private static Node? pressed;
    private static Node? clicking;
    private static Node? dragged;
    private static bool dragging;

    /// <summary>The version of the display list in which the pointer was last looked for.</summary>
    private static int seen;
    private static Vector2 pressedAt;

    /// <summary>The last thing that was pressed, as long as it stands for the same. It may belong to a battle that is over.</summary>
    private static readonly WeakReference<Node?> lastPressed = new(null);
    private static Vector2 lastPlace;
    private static double lastTime = double.NegativeInfinity;

    /// <summary>Until then a press on something else is the second half of the last click: without end as long as the player
    /// has not seen what that click has done.</summary>
    private static double secondHalfEnd = double.NegativeInfinity;

    static Pointer()
    {
        Loop.Input += Refresh;
        Loop.Draw += () => WasPressed = false;
        Loop.Emptied += Reset;
    }

    /// <summary>In pixels from the lower left of the screen, like every place in the world.</summary>
    public static Vector2 Position { get; private set; } = Outside;

    /// <summary>Whether the button is down or the finger on the screen.</summary>
    public static bool IsDown { get; private set; }

    /// <summary>Whether the button went down since the last frame, even if it is up again.</summary>
    public static bool WasPressed { get; private set; }

    /// <summary>The topmost object under the pointer that catches it.</summary>
    public static Node? Over => Entered.Count > 0 ? Entered[0].OrNone() : null;

    /// <summary>In pixels: a way that is shorter is none.</summary>
    public static float LongestSlip => Slip * Steadiness;

    /// <summary>Pixels for each unit of such a way: in a small window the hand is no steadier.</summary>
    private static float Steadiness => MathF.Max(Screen.Scale, 1);

    /// <summary>Whether this click is the second half of a double click that has met the same thing twice. What the first half has
    /// picked it leaves alone.</summary>
    public static bool IsSecondHalf { get; private set; }

    /// <summary>Whether it is within the object's rectangle, even behind something else.</summary>
    public static bool IsWithin(Node node) => node.Rect.Contains(node.ToLocal(Position));

    /// <summary>In pixels from the top left of the screen.</summary>
    public static void Move(float x, float y)
    {
        var place = new Vector2(x, Screen.Height - y);
        if (place == Position)
            return;
        Data.Delta = place - Position;
        Data.Position = Position = place;
        Enter(DisplayList.At(place));
        if (dragged.Exists())
            Drag();
    }

    /// <param name="time">When that was, in seconds of any clock: a slow frame takes several clicks at once. Without it the
    /// press is never the second half of a double click.</param>
    public static void Down(double time = double.PositiveInfinity)
    {
        if (IsDown)
            return;
        IsDown = true;
        Enter(DisplayList.At(Position));
        var over = Over;
        pressedAt = Position;
        dragged = Answering<IDrag>(over);
        var target = PressedBy(over);
        if (IsStray(target, time))
            return;
        // A third click in a row is meant like a first one.
        IsSecondHalf = !IsSecondHalf && IsQuick(time) && lastPressed.TryGetTarget(out var last) && last == target;
        WasPressed = true;
        InputField.Focused?.LeaveFor(target);
        clicking = Answering<IPointerClick>(over);
        pressed = target;
        if (target is not null)
            lastPressed.SetTarget(target);
        Tell<IPointerDown>(pressed, static (target, data) => target.OnPointerDown(data));
    }

    /// <param name="time">Without it no press is the second half of this click.</param>
    public static void Up(double time = double.NegativeInfinity)
    {
        if (!IsDown)
            return;
        IsDown = false;
        Enter(DisplayList.At(Position));
        if (pressed is not null)
            (lastTime, lastPlace, secondHalfEnd) = (time, Position, double.IsFinite(time) ? double.PositiveInfinity : time);
        Release();
        if (dragging)
        {
            Data.Dragged = dragged;
            Tell<IDrop>(Answering<IDrop>(Over), static (target, data) => target.OnDrop(data));
        }
        var clicked = !dragging && ReferenceEquals(clicking, Answering<IPointerClick>(Over)) ? clicking : null;
        Finish();
        Tell<IPointerClick>(clicked, static (target, data) => target.OnPointerClick(data));
    }

    /// <summary>The player sees a new frame. A long one may have kept the second half of a double click waiting.</summary>
    /// <param name="took">How long it was on its way, from the input on, in seconds.</param>
    public static void SeeFrame(double time, double took = 0)
    {
        if (double.IsPositiveInfinity(secondHalfEnd))
            secondHalfEnd = time + DoubleClick;
        else if (time - took < secondHalfEnd)
            secondHalfEnd += Math.Max(0, took - LongestCountedFrame);
    }

    /// <summary>The button is up again, but nobody knows where that was: nothing is clicked or dropped.</summary>
    public static void Lose()
    {
        if (!IsDown)
            return;
        IsDown = false;
        Release();
        Finish();
    }

    /// <summary>The object and all in it stand for something else from now on. Whoever has just clicked there, or is about
    /// to, means what it was before.</summary>
    public static void Renew(Node node)
    {
        if (lastPressed.TryGetTarget(out var last) && last.IsBelow(node))
            lastPressed.SetTarget(null);
        if (clicking?.IsBelow(node) == true)
            clicking = null;
    }

    /// <summary>Turns of the wheel, upwards positive, and of one that also turns sideways, to the right positive.</summary>
    public static void Wheel(float turns, float sideways = 0)
    {
        Data.Delta = new(sideways, turns);
        Tell<IScroll>(Answering<IScroll>(Over), static (target, data) => target.OnScroll(data));
    }

    private static void Reset()
    {
        Lose();
        Entered.Clear();
        Data.Position = Position = Outside;
        WasPressed = IsSecondHalf = false;
        lastPressed.SetTarget(null);
        lastTime = secondHalfEnd = double.NegativeInfinity;
    }

    /// <summary>Things also move under a pointer that rests.</summary>
    private static void Refresh()
    {
        if (!DisplayList.IsStale && DisplayList.Version == seen)
            return;
        Data.Delta = default;
        Enter(DisplayList.At(Position));
        seen = DisplayList.Version;
    }

    private static void Drag()
    {
        if (!dragging)
        {
            var way = Position - pressedAt;
            // A list that would not move leaves the press to what lies in it.
            var counts = way.Length() < Push * Steadiness ? dragged!.Get<ScrollView>()?.Follows(way) : null;
            if ((counts ?? way.Length()) < LongestSlip && pressed?.Get<Selectable>() is not IDrag)
                return;
            dragging = true;
            if (!ReferenceEquals(pressed, dragged))
                Release();
            Tell<IBeginDrag>(dragged, static (target, data) => target.OnBeginDrag(data));
        }
        Tell<IDrag>(dragged, static (target, data) => target.OnDrag(data));
    }

    /// <summary>The second half of a double click finds another thing where the first half has changed the screen.</summary>
    private static bool IsStray(Node? target, double time)
    {
        if (IsAtLastPlace && time - lastTime is >= 0 and < Echo)
            return true;
        return IsQuick(time) && (!lastPressed.TryGetTarget(out var last) || (last != target && !IsNextInList(target, last)));
    }

    private static bool IsAtLastPlace => Vector2.Distance(Position, lastPlace) < LongestSlip;

    private static bool IsQuick(double time) => IsAtLastPlace && time < secondHalfEnd;

    /// <summary>Of two cards side by side, copies with one name, a quick player means both, while the first lies where it was.
    /// Anything else beside it may be what the first click has brought.</summary>
    private static bool IsNextInList(Node? target, Node last)
        => target is not null && target.Parent == last.Parent && target.Name == last.Name && last == PressedBy(DisplayList.At(lastPlace));

    private static void Finish()
    {
        if (dragging)
            Tell<IEndDrag>(dragged, static (target, data) => target.OnEndDrag(data));
        Data.Dragged = clicking = dragged = null;
        dragging = false;
    }

    private static void Release()
    {
        Tell<IPointerUp>(pressed, static (target, data) => target.OnPointerUp(data));
        pressed = null;
    }

    private static void Enter(Node? over)
    {
        if (ReferenceEquals(over, Entered.Count > 0 ? Entered[0] : null))
            return;
        var before = Entered.ToArray();
        Entered.Clear();
        for (var node = over; node is not null; node = node.Parent)
            Entered.Add(node);
        foreach (var node in before)
        {
            if (!Entered.Contains(node))
                Tell<IPointerExit>(node, static (target, data) => target.OnPointerExit(data));
        }
        foreach (var node in Entered.ToArray())
        {
            if (!before.Contains(node))
                Tell<IPointerEnter>(node, static (target, data) => target.OnPointerEnter(data));
        }
    }

    private static Node? PressedBy(Node? over) => Answering<IPointerDown>(over) ?? Answering<IPointerClick>(over);

    private static Node? Answering<T>(Node? node) where T : class
    {
        for (; node is not null; node = node.Parent)
        {
            foreach (var component in node.Components)
            {
                if (component is T && component.IsRunning)
                    return node;
            }
        }
        return null;
    }

    private static void Tell<T>(Node? node, Action<T, PointerEvent> hook) where T : class
    {
        if (!node.Exists())
            return;
        // An answer may add components or remove them.
        for (var i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is not T target || !node.Components[i].IsRunning)
                continue;
            try
            {
                hook(target, Data);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
