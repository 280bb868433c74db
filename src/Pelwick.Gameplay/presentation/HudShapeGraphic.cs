namespace Pelwick.Gameplay;

/// <summary>A plain shape in one colour: the rings, shields and sparks of effects.</summary>
public sealed class HudShapeGraphic : Platform.Shape
{
    private const int Steps = 48;

    /// <summary>Where a ring's hole begins, as a share of its radius.</summary>
    private const float Hole = 0.86f;

    private static readonly Vector2[] ShieldCorners = [new(-0.46f, 0.46f), new(0.46f, 0.46f), new(0.4f, -0.14f), new(0, -0.5f), new(-0.4f, -0.14f)];
    private static readonly Vector2[] DiamondCorners = [new(0, 0.5f), new(0.5f, 0), new(0, -0.5f), new(-0.5f, 0)];

    public Shape shape;

    public enum Shape
    {
        /// <summary>This and the ring are round in every rectangle; the others stretch with it.</summary>
        Circle,
        Shield,
        Diamond,
        Ring,
    }

    protected override void Fill(Mesh mesh)
    {
        switch (shape)
        {
            case Shape.Circle:
                FillCircle(mesh);
                break;
            case Shape.Ring:
                FillRing(mesh);
                break;
            case Shape.Shield:
                FillPolygon(mesh, ShieldCorners);
                break;
            case Shape.Diamond:
                FillPolygon(mesh, DiamondCorners);
                break;
        }
    }

    private void FillCircle(Mesh mesh)
    {
        var radius = Math.Min(Rect.Width, Rect.Height) / 2;
        var middle = mesh.Add(Rect.Center, Color);
        for (var i = 0; i <= Steps; i++)
        {
            mesh.Add(Rect.Center + Direction(i) * radius, Color);
            if (i > 0)
                mesh.Triangle(middle, middle + i, middle + i + 1);
        }
    }

    private void FillRing(Mesh mesh)
    {
        var radius = Math.Min(Rect.Width, Rect.Height) / 2;
        for (var i = 0; i <= Steps; i++)
        {
            var outer = mesh.Add(Rect.Center + Direction(i) * radius, Color);
            var inner = mesh.Add(Rect.Center + Direction(i) * radius * Hole, Color);
            if (i == 0)
                continue;
            mesh.Triangle(outer - 2, outer, inner);
            mesh.Triangle(outer - 2, inner, inner - 2);
        }
    }

    private void FillPolygon(Mesh mesh, Vector2[] corners)
    {
        var middle = mesh.Add(Rect.Center, Color);
        foreach (var corner in corners)
            mesh.Add(Rect.Center + Rect.Size * corner, Color);
        for (var i = 0; i < corners.Length; i++)
            mesh.Triangle(middle, middle + 1 + i, middle + 1 + (i + 1) % corners.Length);
    }

    private static Vector2 Direction(int step)
    {
        // The last step is exactly the first, so that no seam is softened between them.
        var (sin, cos) = MathF.SinCos(step % Steps * MathF.Tau / Steps);
        return new(cos, sin);
    }
}
