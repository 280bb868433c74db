namespace Pelwick.Platform;

/// <summary>A component of which a scene holds one, reached by <see cref="Instance"/> while it exists.</summary>
public abstract class Singleton<T> : Component where T : Singleton<T>
{
    private static T? instance;

    public static T? Instance => instance.OrNone();

    protected override void Wake() => instance = (T)this;

    protected override void OnDestroy()
    {
        // The next scene's component may have woken already.
        if (ReferenceEquals(instance, this))
            instance = null;
    }
}
