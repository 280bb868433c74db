namespace Pelwick.Gameplay;

/// <summary>How things follow the player: quick to leave, soft to land. In real time, so also while the battle stands
/// still.</summary>
public static class UiMotion
{
    /// <summary>The next step on the way; the rest of it shrinks by this power of e each second. It does arrive, so that
    /// what has come to rest is not drawn again.</summary>
    public static float Approach(float from, float to, float speed)
        => MathF.Abs(to - from) < 0.0005f ? to : from + (to - from) * (1 - MathF.Exp(-speed * Clock.RealDelta));

    public static Vector2 Approach(Vector2 from, Vector2 to, float speed)
        => new(Approach(from.X, to.X, speed), Approach(from.Y, to.Y, speed));
}
