/*
 * Runs small routines on a host and compares the trace they leave with the expected one. Tell
 * builds them: it notes its name before each step, carries out an Action itself, yields anything
 * else and notes its end in a finally. Stories covers the order while routines run, and Ends
 * covers what is left to do when one is cut off from outside. The remaining tests deal with rings
 * of waiting routines, stepping by hand, jumps of the clock and the text of a logged error.
 */
namespace Pelwick.Tests;

/// <summary>
/// Each routine here writes its life down: its name whenever it goes on, "/name" in its finally, and "|" stands between
/// two frames. So a row of the table is a story and the exact order in which it must happen.
/// </summary>
public class RoutineTests
{
    private readonly List<string> trace = [];
    private readonly Node node;
    private readonly Host host;

    public RoutineTests()
    {
        Loop.Reset();
        node = new("Host");
        host = node.Add<Host>();
    }

    /// <summary>
    /// The rows are made before there is a test object, so each takes it as t. A tick lasts 0.1: at
    /// half speed it brings 0.05 game seconds, so Wait.Seconds(0.08) takes two frames and
    /// Wait.RealSeconds(0.08) only one. The name appears once for each step, so "a a" is the change
    /// of speed and then the wait.
    /// </summary>
    public static TheoryData<string, Func<RoutineTests, IEnumerator>, string> Stories => new()
    {
        { "the first step happens inside the call", t => t.Tell("a", null, null), "a | a | /a" },
        { "a nested routine that never waits costs no frame", t => t.Tell("a", t.Tell("b", t.Tell("c"))), "a b /c /b /a" },
        { "the caller goes on in the frame in which the nested one ends", t => t.Tell("a", t.Tell("b", null), null), "a b | /b a | /a" },
        { "game seconds follow the clock's scale", t => t.Tell("a", Slower, Wait.Seconds(0.08f)), "a a | | /a" },
        { "real seconds do not", t => t.Tell("a", Slower, Wait.RealSeconds(0.08f)), "a a | /a" },
        { "a running routine can be awaited", t => t.Tell("a", t.host.Run(t.Tell("b", null))), "b a | /b /a" },
        { "an awaited routine that fails ends alone", t => t.Tell("a", t.host.Run(t.Tell("b", Fail))), "b /b a /a" },
        { "an error ends every caller, innermost first", t => t.Tell("a", t.Tell("b", t.Tell("c", null, Fail))), "a b c | c /c /b /a" },
        { "a guard lets its caller go on", t => t.Tell("a", Routine.Guarded(t.Tell("b", t.Tell("c", null, Fail))), null), "a b c | c /c /b a | /a" },
        { "the nearest guard answers", t => t.Tell("a", Routine.Guarded(t.Tell("b", Routine.Guarded(t.Tell("c", Fail)), null))), "a b c /c b | /b /a" },
        { "a guard may stand outermost, and round nothing", t => Routine.Guarded(t.Tell("a", Routine.Guarded(null), Fail)), "a a /a" },
        { "two guards are as good as one", t => t.Tell("a", Routine.Guarded(Routine.Guarded(t.Tell("b", Fail))), null), "a b /b a | /a" },
        { "an error in a finally spares the callers' finally", t => t.Tell("a", t.Tell("b", new AtEnd(Fail), Fail)), "a b /b /a" },
        { "what nobody can wait for is an error", t => t.Tell("a", Routine.Guarded(t.Tell("b", "soon")), null), "a b /b a | /a" },
        { "a stop from inside waits until the step has returned", t => t.Tell("a", t.Tell("b", t.StopAll, t.Tell("never"))), "a b b /b /a" },
        { "so does the end of the owner", t => t.Tell("a", t.Tell("b", t.Destroy, null)), "a b b /b /a" },
        { "a finally may stop its own routine", t => t.Tell("a", t.Tell("b", new AtEnd(t.StopAll), null), null), "a b | /b /a" },
        { "nothing starts on an owner that is going", t => t.Tell("a", new AtEnd(() => t.host.Run(t.Tell("never", null))), t.Destroy, null), "a a /a" },
    };

    public static TheoryData<string, Action<RoutineTests, Routine>> Ends => new()
    {
        { "stopped", (_, routine) => routine.Stop() },
        { "stopped twice", (_, routine) => { routine.Stop(); routine.Dispose(); } },
        { "all routines of the owner stopped", (t, _) => t.host.StopAll() },
        { "owner switched off", (t, _) => t.node.Active = false },
        { "owner destroyed", (t, _) => t.node.Destroy() },
        { "component removed", (t, _) => t.node.Remove(t.host) },
        { "scene unloaded", (t, _) => Scenes.Unload(t.node.Scene) },
    };

    [Theory]
    [MemberData(nameof(Stories))]
    public void HappensInThisOrder(string story, Func<RoutineTests, IEnumerator> begin, string expected)
    {
        // Run already carries out the first step, which is why a trace has names before its first
        // "|".
        var routine = host.Run(begin(this));
        // Five frames are more than any story needs. The limit turns a routine that never ends
        // into a failure instead of a hang.
        for (var frame = 0; frame < 5 && !routine.IsDone; frame++)
        {
            trace.Add("|");
            Loop.Tick(0.1);
        }

        Assert.True(expected == string.Join(' ', trace), $"{story}: {string.Join(' ', trace)}");
        Assert.True(routine.IsDone);
    }

    [Theory]
    [MemberData(nameof(Ends))]
    public void EndsInnermostFirstAndOnlyOnce(string way, Action<RoutineTests, Routine> end)
    {
        // The innermost finally stops all routines of the host while they are already being ended.
        // Neither that second stop nor the guard in between may run a finally twice or skip one.
        var routine = host.Run(Tell("a", Routine.Guarded(Tell("b", Tell("c", new AtEnd(StopAll), null)))));

        end(this, routine);
        // One more frame, so that a routine which was not really ended would go on and spoil the
        // trace.
        Loop.Tick(0.1);

        Assert.True("a b c /c /b /a" == string.Join(' ', trace), $"{way}: {string.Join(' ', trace)}");
        Assert.True(routine.IsDone);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void WhatWouldWaitForItselfGoesOn(int length)
    {
        var chain = new Routine[length];
        for (var i = 0; i < length; i++)
        {
            var next = (i + 1) % length;
            // Run starts the routine before the array is full, so the neighbour is looked up only
            // when it is needed. By then the first yield has let a frame pass. With length 1 the
            // routine waits for itself, with 3 they wait in a ring.
            chain[i] = host.Run(WaitFor(() => chain[next]));
        }

        for (var frame = 0; frame <= length; frame++)
            Loop.Tick(0.1);

        Assert.All(chain, routine => Assert.True(routine.IsDone));

        static IEnumerator WaitFor(Func<Routine> other)
        {
            yield return null;
            yield return other();
        }
    }

    [Fact]
    public void StepsByHandThrowTheErrorAfterEveryFinally()
    {
        using var routine = new Routine(Tell("a", Tell("b", null, Fail)));

        // The first step runs as far as the null in b. The second reaches Fail and throws, but
        // only after both finally blocks have left their mark; b appears twice because it has two
        // steps.
        Assert.True(routine.Step());
        Assert.Throws<InvalidOperationException>(() => routine.Step());
        Assert.Equal(["a", "b", "b", "/b", "/a"], trace);
    }

    [Fact]
    public void TheClockJumpsFromWaitToWait()
    {
        // The inner Run is evaluated first, so b is already waiting its 60 seconds when a begins
        // to wait for b.
        host.Run(Tell("a", host.Run(Tell("b", Wait.Seconds(60)))));

        var frames = 0;
        // Jumps straight to the end of the next wait and returns false when nothing is left to
        // wait for. At a fixed 0.1 a tick the same minute would take 600 frames.
        while (Loop.TickToNextWait())
            frames++;

        Assert.Equal(60, Clock.Time, 0.1);
        Assert.InRange(frames, 1, 2);
    }

    /// <summary>The stack alone does not tell which skill of whom has asked for the step that failed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnErrorIsLoggedWithAllRoutinesAboveIt(bool guarded)
    {
        var lines = new List<string>();
        void Note(LogLevel level, string line) => lines.Add(line);
        Log.Written += Note;
        try
        {
            host.Run(Outer());
            Loop.Tick(0.1);
        }
        finally
        {
            Log.Written -= Note;
        }

        // The pattern wants the names from the innermost routine outwards, and (?s) lets it run
        // across line breaks. Single makes sure that the error is logged once, with a guard and
        // without.
        Assert.Matches("(?s)on purpose.*Tell.*Inner.*Outer", Assert.Single(lines));

        IEnumerator Outer()
        {
            yield return guarded ? Routine.Guarded(Inner()) : Inner();
        }

        IEnumerator Inner()
        {
            yield return Tell("a", null, Fail);
        }
    }

    /// <summary>
    /// Hands out a delegate instead of throwing here, so that the error comes up inside the routine
    /// when Tell reaches the step.
    /// </summary>
    private static Action Fail => () => throw new InvalidOperationException("on purpose");

    private static Action Slower => () => Clock.Scale = 0.5f;

    private Action StopAll => host.StopAll;

    private Action Destroy => node.Destroy;

    /// <summary>An <see cref="Action"/> among the steps is done, everything else is yielded.</summary>
    private IEnumerator Tell(string name, params object?[]? steps)
    {
        // A lone null passed to params arrives as a null array and stands here for one step that
        // waits a frame. Tell("c") with no steps gets an empty array instead, so it never notes
        // its name and only leaves "/c".
        steps ??= [null];
        try
        {
            foreach (var step in steps.Where(step => step is not AtEnd))
            {
                trace.Add(name);
                if (step is Action act)
                    act();
                else
                    yield return step;
            }
        }
        finally
        {
            // The end is noted before the AtEnd actions run, so it stays in the trace even if one
            // of them throws.
            trace.Add("/" + name);
            foreach (var end in steps.OfType<AtEnd>())
                end.Act();
        }
    }

    private sealed record AtEnd(Action Act);

    private sealed class Host : Component;
}
