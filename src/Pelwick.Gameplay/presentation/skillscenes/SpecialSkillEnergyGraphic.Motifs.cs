/*
 * Draws the shapes that set one general's scene apart from another's, behind the figure. FillBack
 * calls AddMotif, which picks a motif by Kind and General, and the methods below build it from
 * strokes, arcs and glows on the mesh they are given. They keep nothing between frames: all
 * movement comes from time, charge and burst, which Fill must have worked out before, and Tint
 * fades the colours with show.
 */
namespace Pelwick.Gameplay;

// What belongs to one general alone, between the dashes and the rays.
public sealed partial class SpecialSkillEnergyGraphic
{
    /// <summary>
    /// Opacities before Tint multiplies them by show: at a show of 0.5, Strong comes out as 0.32.
    /// </summary>
    private const float Strong = 0.64f;
    private const float Weak = 0.43f;

    private void AddMotif(Mesh mesh)
    {
        // Tested before the general, so a ritual has its seals whoever performs it.
        if (Kind == SpecialSkillKind.Ritual)
        {
            AddSeals(mesh);
            return;
        }
        switch (General)
        {
            case GeneralId.Vellicor or GeneralId.VerEz:
                AddWings(mesh);
                break;
            case GeneralId.Korrimund:
                AddHeartbeat(mesh);
                break;
            case GeneralId.NiuLai:
                // The length grows with charge, so both arcs start from nothing and are complete
                // at the blow.
                Arc(mesh, new(-310, 85), new(150, 220), 0.4f, 2.6f * charge, 6, Tint(Secondary, Strong), 30);
                Arc(mesh, new(310, 85), new(150, 220), 2.3f, 2.6f * charge, 6, Tint(Secondary, Strong), 30);
                break;
            case GeneralId.Emperor:
                AddSun(mesh);
                break;
            case GeneralId.Sorrendt or GeneralId.Plossen:
                // Half a turn of phase turns the sine's sign round: where one strand bulges out by
                // 12 the other dips in by 12, so they cross and look twisted.
                AddRope(mesh, 0, Tint(Secondary, Strong));
                AddRope(mesh, MathF.PI, Tint(Primary, Weak));
                break;
            case GeneralId.Quennet:
                AddSea(mesh);
                break;
            default:
                AddClaws(mesh, General == GeneralId.LiuHuaQiang ? 3 : 2);
                break;
        }
    }

    private void AddSeals(Mesh mesh)
    {
        // The gap of 0.175 of a turn, 63 degrees, is what lets the eye see the ring rotate.
        const float OpenRing = 0.825f * MathF.Tau;
        for (var i = 0; i < 4; i++)
        {
            var centre = Middle + Direction(i * MathF.PI / 2 + 0.22f * time) * new Vector2(430 - 35 * charge, 235);
            Arc(mesh, centre, new(48), i - 0.6f * time, OpenRing, 3, Tint(Secondary, Strong), 24);
            Arc(mesh, centre, new(61), i - 0.6f * time, OpenRing, 1.5f, Tint(Primary, Weak), 24);
            // Corners of a diamond, 18 to each side and 24 up and down, which stretches to 34 as
            // burst reaches 1.
            var (up, aside) = (new Vector2(0, 24 + 10 * burst), new Vector2(18, 0));
            var color = Tint(Secondary, Strong);
            mesh.Stroke(centre + up, centre + aside, 2, color);
            mesh.Stroke(centre + aside, centre - up, 2, color);
            mesh.Stroke(centre - up, centre - aside, 2, color);
            mesh.Stroke(centre - aside, centre + up, 2, color);
        }
    }

    private void AddWings(Mesh mesh)
    {
        for (var i = 0; i < 6; i++)
        {
            var centre = new Vector2(0, 60) + Direction(i * MathF.PI / 3 + 0.15f * time) * new Vector2(410, 200);
            // The half width swings between 12 and 32, which looks like flapping; i puts each pair
            // out of step with the next. Moving each ellipse aside by exactly this width makes the
            // two touch at the centre.
            var wing = new Vector2(22 + 10 * MathF.Sin(7 * time + i), 35);
            var aside = new Vector2(wing.X, 0);
            Arc(mesh, centre - aside, wing, 0, MathF.Tau, 2, Tint(Secondary, Strong), 28);
            Arc(mesh, centre + aside, wing, 0, MathF.Tau, 2, Tint(Primary, Weak), 28);
            mesh.Glow(centre, new(75, 50), Tint(Secondary, 0.12f));
        }
    }

    /// <summary>Beats from both edges of the screen towards the heart.</summary>
    private void AddHeartbeat(Mesh mesh)
    {
        for (var side = -1; side <= 1; side += 2)
        {
            var before = new Vector2(620 * side, 45);
            for (var i = 1; i <= 14; i++)
            {
                // A repeating peak, dip and two flat points. Charge scales them, so the line is
                // flat at first and beats fully at the blow.
                var beat = (i % 4) switch { 1 => 48, 2 => -75, _ => 0 };
                var next = new Vector2((620 - 25 * i) * side, 45 + charge * beat);
                mesh.Stroke(before, next, 2.8f + 2 * burst, Tint(Secondary, Strong));
                before = next;
            }
        }
    }

    private void AddSun(Mesh mesh)
    {
        var centre = new Vector2(0, 140);
        Arc(mesh, centre, new(380, 300), 0, MathF.Tau, 7, Tint(Secondary, Strong), 60);
        for (var i = 0; i < 12; i++)
        {
            // Flattened by 0.8 so that the spokes start close to the ring: 380 * 0.8 is 304,
            // against its vertical radius of 300.
            var outward = Direction(i * MathF.PI / 6) * new Vector2(1, 0.8f);
            mesh.Stroke(centre + 380 * outward, centre + (470 + 65 * burst) * outward, 4, Tint(Primary, Weak));
        }
    }

    private void AddRope(Mesh mesh, float phase, Color color)
    {
        const int Steps = 80;
        var before = At(0);
        for (var i = 1; i <= Steps; i++)
        {
            var next = At(i);
            mesh.Stroke(before, next, 2.4f, color);
            before = next;
        }

        Vector2 At(int step)
        {
            // The remainder brings step 80 back to the angle of step 0, so the loop closes without
            // a seam.
            var angle = MathF.Tau * (step % Steps) / Steps;
            var radius = 405 + 50 * (1 - charge) + 12 * MathF.Sin(12 * angle + 3 * time + phase);
            return new Vector2(0, 55) + radius * Direction(angle) * new Vector2(1, 0.67f);
        }
    }

    private void AddSea(Mesh mesh)
    {
        const float End = 640, Step = 28;
        for (var i = 0; i < 4; i++)
        {
            // From -620 to 640 are 45 whole steps of 28. Math.Min holds the last stroke at End if
            // a changed Step no longer fits.
            for (var x = -620f; x < End; x += Step)
                mesh.Stroke(At(x), At(Math.Min(x + Step, End)), 2.4f, Tint(Secondary, Strong));

            Vector2 At(float x) => new(x, 52 * i - 150 + 24 * MathF.Sin(0.012f * x + 3 * time + i));
        }
    }

    private void AddClaws(Mesh mesh, int count)
    {
        // With the blow at 0.74 the claws tear from 0.56 to 0.84.
        var drawn = Ease.Share(time, ImpactAt - 0.18f, ImpactAt + 0.1f);
        var (way, beside) = (new Vector2(690, 500) * drawn, new Vector2(14, 0));
        for (var i = 0; i < count; i++)
        {
            // Spaced by 220 evenly round -390: two start at -500 and -280, three at -610, -390 and
            // -170.
            var start = new Vector2((i - (count - 1) / 2f) * 220 - 390, -190);
            mesh.Stroke(start, start + way, 5, Tint(Secondary, Strong));
            mesh.Stroke(start + beside, start + beside + way, 12, Tint(Primary, 0.18f));
        }
    }
}
