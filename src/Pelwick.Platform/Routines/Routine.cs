using System.Collections;
using System.Runtime.ExceptionServices;

namespace Pelwick.Platform;

/// <summary>Something a routine can wait for.</summary>
public interface IOperation
{
    bool IsDone { get; }
}

/// <summary>
/// Long work that pauses between frames, written as an iterator. It may yield null (next frame), a <see cref="Wait"/>,
/// another iterator (run to its end as part of this one), a running routine or any other <see cref="IOperation"/>.
/// A nested iterator that never waits costs no frame.
/// </summary>
public sealed class Routine : IOperation, IDisposable
{
    /// <summary>Keeps no state, so any number of routines may wait for it at once.</summary>
    private static readonly Guard Nothing = new(null);

    private readonly Component? owner;
    private readonly List<(IEnumerator Body, bool IsGuarded)> nest = new(8);
    private IOperation? awaited;
    private bool busy;
    private bool stopRequested;
    private string callersOfError = "";

    public Routine(IEnumerator body, Component? owner = null)
    {
        this.owner = owner;
        Enter(body);
    }

    public bool IsDone { get; private set; }

    /// <summary>The error that ended the routine, if one did.</summary>
    public Exception? Error { get; private set; }

    /// <summary>When the next step can be due, for a clock that jumps from wait to wait; 0 is the next frame.</summary>
    internal double SecondsUntilDue => awaited switch
    {
        _ when IsDone => double.PositiveInfinity,
        Wait wait => wait.SecondsLeft,
        Lookout lookout => lookout.SecondsUntilDue,
        Routine { IsDone: false } other => other.SecondsUntilDue,
        _ => 0,
    };

    /// <summary>Runs a routine that belongs to no object; it ends by itself or by <see cref="Stop"/>.</summary>
    public static Routine Run(IEnumerator body)
    {
        var routine = new Routine(body);
        Loop.Schedule(routine);
        return routine;
    }

    /// <summary>Marks a nested routine whose error is logged and then forgotten: whoever waits for it goes on. Round nothing it
    /// costs nothing, which suits a method that often finds nothing to do.</summary>
    public static IEnumerator Guarded(IEnumerator? body) => body is null ? Nothing : body as Guard ?? new Guard(body);

    /// <summary>For code that drives a routine by hand: runs it up to its next wait; false once it has ended. An error
    /// is thrown here after every <c>finally</c> has run.</summary>
    public bool Step()
    {
        Resume();
        if (Error is not null)
            ExceptionDispatchInfo.Throw(Error);
        return !IsDone;
    }

    /// <summary>Ends the routine and everything nested in it, innermost first. From inside its own step this takes
    /// effect as soon as that step has returned, because an iterator cannot be disposed while it runs.</summary>
    public void Stop()
    {
        stopRequested = true;
        if (!busy && !IsDone)
            End();
    }

    public void Dispose() => Stop();

    /// <summary>One frame's worth of work. Nobody waits here for an error, so it is logged.</summary>
    internal void Advance()
    {
        if (IsDone)
            return;
        Resume();
        if (Error is not null)
            Log.Exception(Error, callersOfError);
    }

    private void Resume()
    {
        if (busy || IsDone)
            return;
        if (awaited is not null)
        {
            if (!awaited.IsDone)
                return;
            awaited = null;
        }

        busy = true;
        while (StepInnermost() && !stopRequested)
        {
        }
        busy = false;

        if (stopRequested || nest.Count == 0)
            End();
    }

    /// <summary>False when the routine now waits for something or has ended.</summary>
    private bool StepInnermost()
    {
        try
        {
            var innermost = nest[^1].Body;
            if (innermost.MoveNext())
                return innermost.Current is { } yielded && Take(yielded);
            nest.RemoveAt(nest.Count - 1);
        }
        catch (Exception error)
        {
            Fail(error);
        }
        return nest.Count > 0;
    }

    private void Enter(IEnumerator body) => nest.Add(body is Guard guard ? (guard.Body, true) : (body, false));

    /// <summary>False when what was yielded takes time.</summary>
    private bool Take(object yielded)
    {
        switch (yielded)
        {
            case IEnumerator nested:
                if (nested != Nothing)
                    Enter(nested);
                return true;
            case IOperation operation:
                if (operation.IsDone)
                    return true;
                if (WaitsForThis(operation))
                    throw new InvalidOperationException("A routine would wait for itself.");
                awaited = operation;
                return false;
            default:
                throw new InvalidOperationException($"A routine cannot wait for {yielded.GetType().Name}.");
        }
    }

    /// <summary>Directly or through others: neither would ever go on.</summary>
    private bool WaitsForThis(IOperation? operation)
    {
        while (operation is Routine other && other != this)
            operation = other.awaited;
        return operation == this;
    }

    /// <summary>An error ends the nested routines up to the nearest guard, or all of them.</summary>
    private void Fail(Exception error)
    {
        var guard = nest.FindLastIndex(nested => nested.IsGuarded);
        var callers = Callers();
        Unwind(Math.Max(guard, 0));
        if (guard < 0)
            (Error, callersOfError) = (error, callers);
        else
            Log.Exception(error, callers);
    }

    /// <summary>Each step begins in this class, so the stack of an error knows only the innermost routine.</summary>
    private string Callers() => string.Concat(nest.AsEnumerable().Reverse().Select(nested => $"\n   in the routine {nested.Body}"));

    private void End()
    {
        awaited = null;
        // A finally may stop the routine once more.
        busy = true;
        Unwind(0);
        busy = false;
        IsDone = true;
        owner?.Forget(this);
    }

    private void Unwind(int downTo)
    {
        while (nest.Count > downTo)
        {
            var innermost = nest[^1].Body;
            nest.RemoveAt(nest.Count - 1);
            try
            {
                (innermost as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Exception(error, Callers());
            }
        }
    }

    /// <summary>Only marks its body, which is run in its place. Round nothing it is run itself, and ends at once.</summary>
    private sealed class Guard(IEnumerator? body) : IEnumerator
    {
        public IEnumerator Body => body ?? this;

        public object? Current => null;

        public bool MoveNext() => false;

        public void Reset() => throw new NotSupportedException();
    }
}
