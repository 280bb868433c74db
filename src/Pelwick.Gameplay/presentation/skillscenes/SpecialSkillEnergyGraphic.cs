namespace Pelwick.Gameplay;

/// <summary>
/// The energy round the figure of a skill scene: glows, dashes that circle, rays, a ring that bursts at the blow, and the
/// general's own motif. One lies behind the figure, another with sparks before it.
/// </summary>
public sealed partial class SpecialSkillEnergyGraphic : Shape
{
    private const int Sparks = 48;
    private const int Rays = 24;
    private const int Dashes = 9;

    /// <summary>Turns from spark to spark by which they never line up.</summary>
    private const float GoldenTurn = 0.618034f;

    /// <summary>The middle of most shapes: the general's chest.</summary>
    private static readonly Vector2 Middle = new(0, 65);

    public SpecialSkillKind Kind;
    public Color Primary = Color.White;
    public Color Secondary = Color.White;

    /// <summary>Lies before the figure.</summary>
    public bool Front;

    public GeneralId General;

    /// <summary>When the blow falls, in the time that <see cref="SetFrame"/> gets.</summary>
    public float ImpactAt = 0.74f;

    private float time;
    private float opacity;

    /// <summary>How near the blow is, from 0 to 1.</summary>
    private float charge;

    /// <summary>How far what the blow has set free has come, from 0 to 1.</summary>
    private float burst;

    private float show;

    /// <param name="elapsed">From 0 to 2.4, however long the scene takes.</param>
    public void SetFrame(float elapsed, float alpha)
    {
        time = elapsed;
        opacity = alpha;
        Redraw();
    }

    protected override void Fill(Mesh mesh)
    {
        charge = Ease.Share(time, 0, ImpactAt);
        burst = Ease.Share(time, ImpactAt, ImpactAt + 0.48f);
        show = opacity * Ease.Share(time, 0, 0.2f);
        if (show <= 0)
            return;
        if (Front)
            FillFront(mesh);
        else
            FillBack(mesh);
    }

    private void FillFront(Mesh mesh)
    {
        AddSparks(mesh);

        // The edge of the table, on which the name lands.
        var sinceBlow = time - ImpactAt;
        var blow = MathF.Exp(-4 * Math.Max(sinceBlow, 0)) * Ease.Share(sinceBlow, -0.06f, 0.01f);
        mesh.Stroke(new(-640, -264), new(640, -264), 3 + 9 * blow, Tint(Secondary, 0.5f + 0.4f * blow));
        for (var side = -1; side <= 1; side += 2)
        {
            mesh.Stroke(new(390 * side, -290), new(530 * side, -250), 1.5f, Tint(Primary, burst));
            mesh.Stroke(new(530 * side, -250), new(610 * side, -290), 1.5f, Tint(Secondary, burst));
        }
    }

    /// <summary>They fly apart at the blow; before an awakening they gather first.</summary>
    private void AddSparks(Mesh mesh)
    {
        for (var i = 0; i < Sparks; i++)
        {
            var outward = Direction(MathF.Tau * GoldenTurn * i + 0.14f * time);
            var distance = Kind == SpecialSkillKind.Awakening && time < ImpactAt
                ? 480 - 340 * charge
                : 190 + burst * (150 + 21 * (i % 7));
            var place = Middle + distance * outward * new Vector2(1, 0.69f);
            if (Kind == SpecialSkillKind.Death)
                place.Y += (time - 0.5f) * (35 + 21 * (i % 5));

            var twinkle = MathF.Sin(80 * GoldenTurn * i + 4 * time);
            var alpha = Ease.Share(time, 0.3f, 0.55f) * (0.3f + 0.4f * twinkle * twinkle);
            // The face stays free.
            if (place.Y > 230 && MathF.Abs(place.X) < 150)
                alpha *= 0.12f;
            var color = Tint(i % 3 == 0 ? Secondary : Primary, alpha);
            var along = new Vector2(outward.Y, -outward.X);
            mesh.Stroke(place + (4 + i % 3) * along, place - (7 + i % 5) * along, 1.4f, color);
            mesh.Stroke(place - 4 * outward, place + 4 * outward, 0.9f, color);
        }
    }

    private void FillBack(Mesh mesh)
    {
        AddGlows(mesh);

        var spin = time * (Kind == SpecialSkillKind.Death ? -0.33f : 0.5f);
        var radius = 275 + 55 * burst;
        for (var i = 0; i < Dashes; i++)
        {
            var angle = spin + MathF.Tau * i / Dashes;
            Arc(mesh, Middle, new(radius, 0.78f * radius), angle, 0.48f, 2.8f, Tint(Primary, 0.64f), 7);
            Arc(mesh, Middle, new(radius + 15, 0.78f * (radius + 15)), -angle, 0.27f, 1, Tint(Secondary, 0.65f), 5);
        }
        AddMotif(mesh);

        var spread = (time - ImpactAt) / 0.6f;
        if (spread is > 0 and < 1)
            Arc(mesh, Middle, new(270 + 430 * spread, 220 + 280 * spread), 0, MathF.Tau, 3 + 5 * (1 - spread), Tint(Secondary, 0.7f * (1 - spread)), 64);

        var start = 215 + 70 * burst;
        for (var i = 0; i < Rays; i++)
        {
            var outward = Direction(0.25f * spin + MathF.Tau * i / Rays) * new Vector2(1, 0.65f);
            var end = start + 200 * burst + 60 + 33 * (i % 5);
            mesh.Stroke(Middle + start * outward, Middle + end * outward, (i % 4 == 0 ? 7 : 2) * (burst + 0.4f), Tint(i % 2 == 0 ? Primary : Secondary, 0.2f + 0.3f * burst));
        }

        if (Kind != SpecialSkillKind.Limited)
            return;
        var slash = Ease.Share(time, ImpactAt - 0.2f, ImpactAt + 0.1f);
        mesh.Stroke(new(-650, -130), new(-650 + 1300 * slash, 180), 6, Tint(Secondary, MathF.Sin(MathF.PI * slash)));
    }

    private void AddGlows(Mesh mesh)
    {
        mesh.Glow(new(0, 50), new(490 + 150 * burst, 370 + 95 * burst), Tint(Primary, 0.24f));
        mesh.Glow(new(-150, 30), new(490, 260), Tint(Secondary, 0.14f));
        var drift = time * (Kind == SpecialSkillKind.Death ? -0.21f : 0.25f);
        for (var i = 0; i < 7; i++)
        {
            var place = Direction(0.91f * i + drift) * new Vector2(210, 110) - new Vector2(0, 110);
            mesh.Glow(place, new(210 + 40 * (i % 3), 85 + 20 * (i % 4)), Tint(i % 2 == 0 ? Primary : Secondary, 0.1f));
        }
    }

    private static Vector2 Direction(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new(cos, sin);
    }

    /// <summary>The colour of a stroke, which fades together with the whole.</summary>
    private Color Tint(Color color, float alpha) => color.Alpha(alpha * show);

    private static void Arc(Mesh mesh, Vector2 centre, Vector2 radii, float start, float length, float thickness, Color color, int segments)
    {
        var before = centre + radii * Direction(start);
        for (var i = 1; i <= segments; i++)
        {
            var next = centre + radii * Direction(start + length * i / segments);
            mesh.Stroke(before, next, thickness, color);
            before = next;
        }
    }
}
