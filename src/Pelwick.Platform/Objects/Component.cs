using System.Collections;
using System.Reflection;

namespace Pelwick.Platform;

/// <summary>
/// A piece of behaviour on a <see cref="Platform.Node"/>. The hooks come in this order: <see cref="Wake"/> once, as soon
/// as the node is active; <see cref="OnEnable"/>; <see cref="Start"/> once, before the first frame; then every frame
/// <see cref="Frame"/> and <see cref="LateFrame"/>; <see cref="OnDisable"/>, always before <see cref="OnDestroy"/>.
/// </summary>
public abstract class Component : SceneObject
{
    private readonly FrameHooks hooks;
    private List<Routine>? routines;
    private bool enabled = true;
    private bool awake;
    private bool running;
    private bool started;
    private bool ending;

    protected Component() => hooks = FrameHooks.Of(GetType());

    public Node Node { get; internal set; } = null!;

    public Scene Scene => Node.Scene;

    /// <summary>The component's own switch; it runs while this is set and its node is active in the tree.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value)
                return;
            enabled = value;
            FollowActivity();
        }
    }

    public bool IsRunning => running;

    protected virtual void Wake() { }

    protected virtual void OnEnable() { }

    /// <summary>May return a routine, which the component then runs.</summary>
    protected virtual IEnumerator? Start() => null;

    protected virtual void Frame() { }

    protected virtual void LateFrame() { }

    protected virtual void OnDisable() { }

    protected virtual void OnDestroy() { }

    /// <summary>Runs a routine for as long as this component's node is active; its first step happens inside the call.</summary>
    public Routine Run(IEnumerator routine)
    {
        var handle = new Routine(routine, this);
        if (ending || !Node.IsActiveInTree)
        {
            Log.Warning($"A routine was started on the inactive object {Node.Name} and does not run.");
            handle.Stop();
            return handle;
        }
        (routines ??= []).Add(handle);
        Loop.Schedule(handle);
        return handle;
    }

    /// <summary>Stops a routine; harmless when there is none or it has ended.</summary>
    public static void Stop(Routine? routine) => routine?.Stop();

    public void StopAll()
    {
        if (routines is null)
            return;
        foreach (var routine in routines.ToArray())
            routine.Stop();
    }

    internal void Forget(Routine routine) => routines?.Remove(routine);

    /// <summary>Fails with this text when an object is missing that the component relies on: one whose field does not
    /// admit null, or one of a list.</summary>
    protected void RequireReferences(string otherwise)
    {
        if (Member.Of(GetType()).Values.FirstOrDefault(member => !member.IsComplete(this)) is { } incomplete)
            throw new InvalidOperationException(otherwise, new InvalidOperationException($"{GetType().Name}.{incomplete.Name} lacks an object."));
    }

    /// <summary>Lets an error in the routine cost a log line instead of the routines that wait for it.</summary>
    protected static IEnumerator Guarded(IEnumerator? routine) => Routine.Guarded(routine);

    /// <summary>Brings the hooks up to date with the component's and the node's activity.</summary>
    internal void FollowActivity()
    {
        if (!awake && !IsDestroyed && Node.IsActiveInTree)
        {
            awake = true;
            Call(Wake);
        }
        var shouldRun = enabled && !IsDestroyed && Node.IsActiveInTree;
        if (shouldRun == running)
            return;
        running = shouldRun;
        if (running)
        {
            if (!started || hooks.Any)
                Loop.Enlist(this);
            Call(OnEnable);
        }
        else
        {
            Call(OnDisable);
        }
    }

    /// <summary>Whether the loop knows the component already.</summary>
    internal bool IsListed { get; set; }

    internal bool NeedsFrames => hooks.Any || !started;

    internal void RunStart()
    {
        if (started || !running)
            return;
        started = true;
        IEnumerator? routine = null;
        Call(() => routine = Start());
        if (routine is not null && !IsDestroyed && Node.IsActiveInTree)
            Run(routine);
    }

    internal void RunFrame()
    {
        if (!hooks.Frame || !running)
            return;
        try
        {
            Frame();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    internal void RunLateFrame()
    {
        if (!hooks.LateFrame || !running)
            return;
        try
        {
            LateFrame();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    internal void MarkDestroyed()
    {
        if (IsDestroyed)
            return;
        // What a finally or OnDisable would start now could never be stopped again.
        ending = true;
        StopAll();
        if (running)
        {
            running = false;
            Call(OnDisable);
        }
        IsDestroyed = true;
        if (awake)
            Call(OnDestroy);
    }

    /// <summary>For a call that cannot wait: an error in it costs a log line, and the caller goes on.</summary>
    protected static void Call(Action hook)
    {
        try
        {
            hook();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>Which per-frame hooks a type has; the others are never called.</summary>
    private sealed record FrameHooks(bool Frame, bool LateFrame)
    {
        private static readonly Dictionary<Type, FrameHooks> Known = [];

        public bool Any => Frame || LateFrame;

        public static FrameHooks Of(Type type)
        {
            if (Known.TryGetValue(type, out var hooks))
                return hooks;
            return Known[type] = new(Overrides(type, nameof(Component.Frame)), Overrides(type, nameof(Component.LateFrame)));
        }

        private static bool Overrides(Type type, string method)
            => type.GetMethod(method, BindingFlags.Instance | BindingFlags.NonPublic, [])!.DeclaringType != typeof(Component);
    }
}
