using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Platform;

/// <summary>
/// Anything that lives in a scene and can be destroyed. A destroyed object counts as gone at once, although its
/// memory is let go at the end of the frame: <c>==</c>, <see cref="Existence.Exists"/> and every search agree on it.
/// <c>?.</c> and <c>is null</c> do not ask: use them only on what a search or an <c>Instance</c> has just returned.
/// </summary>
public abstract class SceneObject
{
    public bool IsDestroyed { get; private protected set; }

    public static bool operator ==(SceneObject? left, SceneObject? right)
        => ReferenceEquals(left, right) || (!left.Exists() && !right.Exists());

    public static bool operator !=(SceneObject? left, SceneObject? right) => !(left == right);

    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => System.Runtime.CompilerServices.RuntimeHelpers.GetHashCode(this);
}

public static class Existence
{
    /// <summary>The one test for "there is such an object": neither missing nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] this SceneObject? thing) => thing is { IsDestroyed: false };

    /// <summary>The object itself, or null when it is gone; makes <c>?.</c> and <c>??</c> safe.</summary>
    public static T? OrNone<T>(this T? thing) where T : SceneObject => thing.Exists() ? thing : null;
}
