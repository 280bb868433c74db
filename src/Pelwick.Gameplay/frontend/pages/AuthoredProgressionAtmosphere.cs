/*
 * Animate works out the whole picture from the time and strength given to it, and keeps no motion
 * of its own between calls. The caller therefore drives it frame by frame, and may start again at
 * any time; a strength of 0 makes all of it transparent.
 */
namespace Pelwick.Gameplay;

/// <summary>A turning halo with rays and rising sparks, behind whatever is being celebrated.</summary>
public class AuthoredProgressionAtmosphere : Component
{
    public Image halo = null!;
    public Node rayContainer = null!;
    public Node sparkContainer = null!;

    public Color haloColor = new(0.035f, 0.77f, 0.88f);
    public Color rayColor = new(1, 0.43f, 0.04f);
    public Color sparkColor = new(1, 0.93f, 0.8f);

    /// <summary>In degrees a second.</summary>
    public float haloSpeed = 22;

    /// <summary>Where sparks begin, from the middle.</summary>
    public float sparkRadius = 55;

    private List<LightRay>? rays;
    private List<Image>? sparks;

    /// <param name="time">In seconds since it began.</param>
    /// <param name="strength">From 0 to 1.</param>
    public void Animate(float time, float strength)
    {
        // Gathered on the first call only; rays or sparks added later would not move.
        rays ??= rayContainer.All<LightRay>();
        sparks ??= sparkContainer.All<Image>();

        halo.Node.Angle = haloSpeed * time;
        halo.Node.Scale = new(1 + 0.065f * MathF.Sin(5.3f * time));
        halo.Color = haloColor.Alpha(0.44f * strength);

        for (var i = 0; i < rays.Count; i++)
        {
            var ray = rays[i];
            // Neighbours turn against each other at 8 degrees a second, from evenly spread starts:
            // with 12 rays, 30 degrees apart.
            ray.Node.Angle = (i % 2 == 0 ? 8 : -8) * time + 360f * i / rays.Count;
            ray.Color = rayColor.Alpha((0.05f + 0.055f * MathF.Sin(7 * time + i)) * strength);
        }

        for (var i = 0; i < sparks.Count; i++)
        {
            var spark = sparks[i];
            var course = 0.65f * time + 0.137f * i;
            // Keeps only the fraction, so a spark starts over from the middle about every 1.5
            // seconds.
            course -= MathF.Floor(course);
            // The reach differs by spark: index 3 gives 111 % 105 = 6, so 131 before the factor
            // 1.9.
            var radius = sparkRadius + 1.9f * course * (125 + 37 * i % 105);
            var (sine, cosine) = MathF.SinCos(MathF.Tau * i / sparks.Count);
            spark.Node.Position = new Vector2(cosine, sine) * radius;
            spark.Node.Scale = new(0.6f + 0.7f * course);
            // The sine is 0 at both ends of the course, which hides the jump back.
            spark.Color = sparkColor.Alpha(0.83f * MathF.Sin(MathF.PI * course) * strength);
        }
    }
}
