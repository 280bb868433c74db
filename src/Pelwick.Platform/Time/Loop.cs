namespace Pelwick.Platform;

/// <summary>
/// The frame: input, component frames, routines, late frames, layout, drawing. The window calls <see cref="Tick"/> once
/// a frame; tests call it with any step they like and never sleep.
/// </summary>
public static class Loop
{
    private static readonly List<Component> Running = [];
    private static readonly List<Component> Newcomers = [];
    private static readonly List<Routine> Routines = [];
    private static readonly List<Action> Endings = [];

    /// <summary>How long nothing will happen unless the player does something; endless on a page that only stands there.</summary>
    internal static double SecondsUntilNextWork => Running.Count + Newcomers.Count > 0 ? 0 : SecondsUntilNextRoutine;

    private static double SecondsUntilNextRoutine
    {
        get
        {
            var next = double.PositiveInfinity;
            foreach (var routine in Routines)
                next = Math.Min(next, routine.SecondsUntilDue);
            return next;
        }
    }

    /// <summary>Steps that the screen layer puts into the frame.</summary>
    public static event Action? Input;

    public static event Action? Layout;

    public static event Action? Draw;

    /// <summary>The screen layer forgets the last test, too.</summary>
    public static event Action? Emptied;

    /// <summary>Asked before the program ends. Whoever answers false tells the player why, and lets the next request pass.</summary>
    public static Func<bool>? MayQuit { get; set; }

    public static bool QuitRequested { get; private set; }

    /// <summary>One frame. Game time moves by the real seconds times the clock's scale.</summary>
    public static void Tick(double realSeconds)
    {
        Clock.Advance(realSeconds);
        Input?.Invoke();
        StartNewcomers();
        RunFrames();
        RunRoutines();
        RunLateFrames();
        Layout?.Invoke();
        Draw?.Invoke();
        EndFrame();
    }

    /// <summary>One frame that is as long as every routine still waits: a battle without a screen jumps from wait to wait. It
    /// takes the place of whole frames of <paramref name="frame"/> real seconds, so that everything happens as in these. False
    /// when nothing runs any more.</summary>
    public static bool TickToNextWait(double frame = 1 / 60.0)
    {
        var next = SecondsUntilNextRoutine;
        if (double.IsPositiveInfinity(next) && Newcomers.Count == 0)
            return false;
        Tick(double.IsPositiveInfinity(next) ? frame : Math.Max(1, Math.Ceiling(next / frame)) * frame);
        return true;
    }

    public static void Quit() => QuitRequested = QuitRequested || MayQuit?.Invoke() != false;

    /// <summary>Ends all scenes, routines and times, so that a test finds an empty world.</summary>
    public static void Reset()
    {
        foreach (var routine in Routines.ToArray())
            routine.Stop();
        Scenes.Reset();
        EndFrame();
        Routines.Clear();
        Running.Clear();
        Newcomers.Clear();
        QuitRequested = false;
        MayQuit = null;
        Clock.Reset();
        Emptied?.Invoke();
    }

    internal static void Schedule(Routine routine)
    {
        routine.Advance();
        if (!routine.IsDone)
            Routines.Add(routine);
    }

    internal static void Enlist(Component component)
    {
        if (component.IsListed)
            return;
        component.IsListed = true;
        Newcomers.Add(component);
    }

    internal static void AtFrameEnd(Action ending) => Endings.Add(ending);

    private static void StartNewcomers()
    {
        if (Newcomers.Count == 0)
            return;
        var starting = Newcomers.ToArray();
        Newcomers.Clear();
        foreach (var component in starting)
        {
            component.RunStart();
            component.IsListed = component.NeedsFrames && component.IsRunning;
            if (component.IsListed)
                Running.Add(component);
        }
    }

    // Components and routines that appear during a frame wait for the next one, so the lists are walked by index
    // up to the length they had.
    private static void RunFrames()
    {
        for (int i = 0, count = Running.Count; i < count; i++)
            Running[i].RunFrame();
    }

    private static void RunRoutines()
    {
        for (int i = 0, count = Routines.Count; i < count; i++)
            Routines[i].Advance();
        Routines.RemoveAll(routine => routine.IsDone);
    }

    private static void RunLateFrames()
    {
        for (int i = 0, count = Running.Count; i < count; i++)
            Running[i].RunLateFrame();
        Running.RemoveAll(Leaves);
    }

    private static bool Leaves(Component component)
    {
        component.IsListed = component.IsRunning;
        return !component.IsListed;
    }

    private static void EndFrame()
    {
        for (var i = 0; i < Endings.Count; i++)
            Endings[i]();
        Endings.Clear();
    }
}
