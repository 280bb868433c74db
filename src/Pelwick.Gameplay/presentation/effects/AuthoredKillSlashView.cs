/*
 * Draws the blow as it looks at one moment: RenderAt turns the strength into a power that scales
 * each layer's size and opacity, and RenderLayer places one layer by its own start and life.
 * Nothing runs by itself, so the caller must pass a new time for each frame.
 */
namespace Pelwick.Gameplay;

/// <summary>The blow behind a banner: two slashes, a wave and its shards, each with a time of its own.</summary>
public sealed class AuthoredKillSlashView : Component
{
    public Image Arc = null!;
    public Image Counter = null!;
    public Image Shockwave = null!;
    public Image Impact = null!;

    /// <param name="strength">1 to 8.</param>
    public void RenderAt(float time, float strength)
    {
        // Strength 1 gives 0.76, 4.5 gives 0.88, and 8 or more gives 1.
        var power = 0.76f + 0.24f * Math.Clamp((strength - 1) / 7, 0, 1);
        RenderLayer(Arc, time, 0.04f, 1.02f, 1.1f * power, -17, power);
        RenderLayer(Counter, time, 0.14f, 0.86f, 0.8f * power, 12, 0.8f * power);
        RenderLayer(Shockwave, time, 0.15f, 1, 1.18f * power, -8, 0.65f * power);
        RenderLayer(Impact, time, 0.11f, 0.46f, 0.58f * power, 0, 0.75f * power);
    }

    private static void RenderLayer(Image image, float time, float start, float life, float scale, float angle, float power)
    {
        var share = (time - start) / life;
        image.Enabled = share is >= 0 and < 1;
        if (!image.Enabled)
            return;
        // Falls quickly, then slowly: halfway through its life a layer has 0.125 left and has
        // covered 87.5 % of the way from scale 0.46 to its own.
        var left = (1 - share) * (1 - share) * (1 - share);
        image.Node.Scale = new(0.46f + (scale - 0.46f) * (1 - left));
        image.Node.Angle = angle - 9 * left;
        image.Color = new(share, power, 1, (1 - share * share) * Math.Min(12 * share, 1) * power);
    }
}
