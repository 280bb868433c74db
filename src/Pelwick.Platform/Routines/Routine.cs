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
public sealed class Routine : IOperation
{
    private readonly Component? owner;
    private readonly List<IEnumerator> nest = new(8);
    private IOperation? awaited;
    private bool stepping;
    private bool stopRequested;

    public Routine(IEnumerator body, Component? owner = null)
    {
        this.owner = owner;
        nest.Add(body);
    }

    public bool IsDone { get; private set; }

    /// <summary>The error that ended the routine, if one did.</summary>
    public Exception? Error { get; private set; }

    /// <summary>Runs a routine that belongs to no object; it ends by itself or by <see cref="Stop"/>.</summary>
    public static Routine Run(IEnumerator body)
    {
        var routine = new Routine(body);
        Loop.Schedule(routine);
        return routine;
    }

    /// <summary>Marks a nested routine whose error is logged and then forgotten: whoever waits for it goes on.</summary>
    public static IEnumerator Guarded(IEnumerator? body) => body is null ? Nothing.Instance : new Guard(body);

    /// <summary>For code that drives a routine by hand: runs it up to its next wait; false once it has ended. An error
    /// is thrown here after every <c>finally</c> has run.</summary>
    public bool Step()
    {
        Advance();
        if (Error is not null)
            ExceptionDispatchInfo.Throw(Error);
        return !IsDone;
    }

    /// <summary>Ends the routine and everything nested in it, innermost first. From inside its own step this takes
    /// effect as soon as that step has returned, because an iterator cannot be disposed while it runs.</summary>
    public void Stop()
    {
        if (IsDone)
            return;
        if (stepping)
        {
            stopRequested = true;
            return;
        }
        Unwind(0);
        Finish();
    }

    /// <summary>One frame's worth of work. Errors end up in <see cref="Error"/>.</summary>
    internal void Advance()
    {
        if (IsDone || stepping)
            return;
        if (awaited is not null)
        {
            if (!awaited.IsDone)
                return;
            awaited = null;
        }

        stepping = true;
        try
        {
            while (nest.Count > 0 && !stopRequested && StepInnermost())
            {
            }
        }
        finally
        {
            stepping = false;
        }

        if (stopRequested)
            Unwind(0);
        if (nest.Count == 0)
            Finish();
    }

    /// <summary>When the next step can be due, for a clock that jumps from wait to wait; 0 is the next frame.</summary>
    internal double SecondsUntilDue => awaited is Wait wait ? wait.SecondsLeft : 0;

    /// <summary>Steps the innermost iterator; false when the routine now waits for something.</summary>
    private bool StepInnermost()
    {
        var innermost = nest[^1];
        try
        {
            if (!innermost.MoveNext())
            {
                nest.RemoveAt(nest.Count - 1);
                (innermost as IDisposable)?.Dispose();
                return true;
            }
            return Take(innermost.Current);
        }
        catch (Exception error)
        {
            Fail(error);
            return true;
        }
    }

    private bool Take(object? yielded)
    {
        switch (yielded)
        {
            case null:
                return false;
            case Guard guard:
                nest.Add(guard);
                nest.Add(guard.Body);
                return true;
            case IEnumerator nested:
                nest.Add(nested);
                return true;
            case IOperation operation:
                if (operation.IsDone)
                    return true;
                awaited = operation;
                return false;
            default:
                throw new InvalidOperationException($"A routine cannot wait for {yielded.GetType().Name}.");
        }
    }

    /// <summary>An error ends the nested routines up to the nearest guard, which swallows it, or all of them.</summary>
    private void Fail(Exception error)
    {
        var guard = nest.FindLastIndex(body => body is Guard);
        Unwind(guard < 0 ? 0 : guard);
        if (guard < 0)
            Error = error;
        Log.Exception(error);
    }

    private void Unwind(int downTo)
    {
        awaited = null;
        while (nest.Count > downTo)
        {
            var innermost = nest[^1];
            nest.RemoveAt(nest.Count - 1);
            try
            {
                (innermost as IDisposable)?.Dispose();
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }

    private void Finish()
    {
        IsDone = true;
        owner?.Forget(this);
    }

    /// <summary>Lies below the guarded body in the nest, so that unwinding knows where to stop.</summary>
    private sealed class Guard(IEnumerator body) : IEnumerator
    {
        public IEnumerator Body => body;

        public object? Current => null;

        public bool MoveNext() => false;

        public void Reset() => throw new NotSupportedException();
    }

    private sealed class Nothing : IEnumerator
    {
        public static readonly Nothing Instance = new();

        public object? Current => null;

        public bool MoveNext() => false;

        public void Reset()
        {
        }
    }
}
