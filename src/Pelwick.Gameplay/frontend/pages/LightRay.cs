/*
 * Builds the ray from three pairs of vertices, at the foot, at Brightest and at the top, whose
 * colours blend in between.
 */
namespace Pelwick.Gameplay;

/// <summary>A ray that widens upwards from its foot and fades at both ends.</summary>
public sealed class LightRay : Shape
{
    private const float FootWidth = 0.1f;
    private const float Brightest = 0.25f;

    protected override void Fill(Mesh mesh)
    {
        var clear = Color.Alpha(0);
        AddPair(mesh, 0, clear);
        AddPair(mesh, Brightest, Color);
        AddPair(mesh, 1, clear);
        // Joins each pair to the next: triangles 0-1-2 and 1-2-3, then 2-3-4 and 3-4-5.
        for (var i = 0; i < 4; i += 2)
        {
            mesh.Triangle(i, i + 1, i + 2);
            mesh.Triangle(i + 1, i + 2, i + 3);
        }
    }

    private void AddPair(Mesh mesh, float height, Color color)
    {
        // At a width of 100 the half is 5 at the foot, 16.25 at a quarter of the height and 50 at
        // the top.
        var half = Rect.Width / 2 * (FootWidth + (1 - FootWidth) * height);
        var middle = new Vector2(Rect.Center.X, Rect.Y + Rect.Height * height);
        mesh.Add(middle - new Vector2(half, 0), color);
        mesh.Add(middle + new Vector2(half, 0), color);
    }
}
