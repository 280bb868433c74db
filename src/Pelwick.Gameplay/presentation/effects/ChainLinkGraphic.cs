/*
 * Draws a row of swaying links between the seat pairs that ChainLineOverlay.FindChains gives.
 * Every frame asks for a redraw, since the sway depends on the time.
 */
namespace Pelwick.Gameplay;

/// <summary>A swaying chain from each chained seat to the next; kept off like <see cref="ChainLineOverlay"/>.</summary>
public sealed class ChainLinkGraphic : Shape
{
    private const float LinkLength = 34;

    /// <summary>How much of the way to the next link one covers.</summary>
    private const float Covered = 0.72f;

    private static readonly Color Shadow = new(0.24f, 0.19f, 0.1f);

    protected override void Frame() => Redraw();

    protected override void Fill(Mesh mesh)
    {
        foreach (var (from, to) in ChainLineOverlay.FindChains())
            AddChain(mesh, Node.ToLocal(from.Node.WorldPosition), Node.ToLocal(to.Node.WorldPosition));
    }

    private void AddChain(Mesh mesh, Vector2 start, Vector2 end)
    {
        var way = end - start;
        var along = way.Length() > 0.00001f ? Vector2.Normalize(way) : Vector2.Zero;
        var aside = new Vector2(-along.Y, along.X);
        // A way of 340 gets 10 links. Fewer than 4 or more than 32 are not drawn, so beyond 1088
        // the links grow longer instead.
        var count = Math.Clamp((int)MathF.Round(way.Length() / LinkLength), 4, 32);
        for (var i = 0; i < count; i++)
        {
            // Each link is a little ahead of the one before, so a wave runs along the chain. Both
            // ends shift alike, which keeps the link from tilting.
            var sway = 2.5f * MathF.Sin(0.85f * i + 5.5f * Clock.RealTime) * aside;
            var isWide = i % 2 == 0;
            AddQuad(mesh,
                start + way * i / count + sway,
                start + way * Math.Min((i + Covered) / count, 1) + sway,
                aside * (isWide ? 7 : 4),
                isWide ? Color : Shadow.Alpha(Color.A));
        }
    }

    private static void AddQuad(Mesh mesh, Vector2 start, Vector2 end, Vector2 side, Color tint)
        => mesh.Quad(start - side, start + side, end + side, end - side, tint);
}
