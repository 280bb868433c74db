namespace Pelwick.Gameplay;

/// <summary>What a great title does over its time: it settles while light sweeps across the darkened screen.</summary>
public sealed class TitleCard(Image backdrop, Node frame, Text title, Image slash, AuthoredProgressionAtmosphere atmosphere)
{
    private const float SweepWay = 2500;

    private readonly Vector2 scale = frame.Scale;
    private readonly Vector2 place = slash.Node.Position;

    /// <param name="duration">In seconds.</param>
    /// <param name="holdDark">It grows darker to the end instead of fading away.</param>
    public IEnumerator Show(float duration, bool holdDark = false)
    {
        for (var elapsed = Clock.RealDelta; elapsed < duration; elapsed += Clock.RealDelta)
        {
            var share = elapsed / duration;
            var entrance = Math.Min(share / 0.27f, 1);
            var strength = entrance * (holdDark ? 1 : Math.Min((1 - share) / 0.32f, 1));
            backdrop.Color = new(0.01f, 0.015f, 0.015f, holdDark ? 0.1f + 0.88f * share : 0.76f * strength);
            frame.Scale = scale * (1.35f - 0.35f * Ease.Land(entrance));
            title.Color = new(1, 0.94f, 0.8f, strength);
            slash.Node.Position = place + new Vector2(SweepWay * (share - 0.5f), 0);
            slash.Color = new(1, 0.75f, 0.35f, 0.88f * strength);
            atmosphere.Animate(elapsed, strength);
            yield return null;
        }
    }
}
