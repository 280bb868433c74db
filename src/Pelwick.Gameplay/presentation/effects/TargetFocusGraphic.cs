/*
 * Draws four corner brackets and, for a chosen seat, a check mark. SetState stores the two flags
 * and asks for a new drawing, in which Fill takes colour, inset and pulse from the flags and the
 * clock. Every line, bracket arm or check mark, ends up in Stroke as one quad.
 */
namespace Pelwick.Gameplay;

/// <summary>Corner brackets round a seat: cyan where it may be chosen, gold with a check mark where it is.</summary>
public sealed class TargetFocusGraphic : Shape
{
    private static readonly Color ChosenColor = new(1, 0.78f, 0.18f);
    private static readonly Color AvailableColor = new(0.18f, 0.91f, 1);

    public TargetFocusGraphic() => CatchesPointer = false;

    public bool Available { get; private set; }

    public bool Selected { get; private set; }

    /// <summary>The pulse goes on as long as this is called.</summary>
    public void SetState(bool available, bool selected)
    {
        Available = available;
        Selected = selected;
        // With neither flag set the shape is switched off and no redraw is asked for.
        Enabled = available || selected;
        if (Enabled)
            Redraw();
    }

    protected override void Fill(Mesh mesh)
    {
        if (!Available && !Selected)
            return;
        var time = Clock.RealTime;
        var color = (Selected ? ChosenColor : AvailableColor).Alpha(0.75f + 0.25f * MathF.Sin(5 * time));
        // An available seat's brackets breathe between 3 and 7 inwards; a chosen one's stand still
        // at 3.
        var inset = new Vector2(Selected ? 3 : 5 + 2 * MathF.Sin(3 * time));
        var arm = 0.23f * Math.Min(Rect.Width, Rect.Height);
        var (min, max) = (Rect.Min + inset, Rect.Max - inset);

        // Thin lines in a wide glow.
        Brackets(mesh, min, max, arm, 11, color.Alpha(0.18f));
        Brackets(mesh, min, max, arm, Selected ? 4 : 2.5f, color);
        if (!Selected)
            return;

        var foot = new Vector2(Rect.Center.X - 1, Rect.Top - 20);
        Stroke(mesh, foot + new Vector2(-6, 6), foot, 3, color);
        Stroke(mesh, foot, foot + new Vector2(11, 13), 3, color);
    }

    private static void Brackets(Mesh mesh, Vector2 min, Vector2 max, float arm, float width, Color color)
    {
        // The signs of the arms point from each corner towards the middle.
        Bracket(mesh, min, new(arm, arm), width, color);
        Bracket(mesh, new(min.X, max.Y), new(arm, -arm), width, color);
        Bracket(mesh, max, new(-arm, -arm), width, color);
        Bracket(mesh, new(max.X, min.Y), new(-arm, arm), width, color);
    }

    /// <summary>
    /// Only the first stroke is lengthened, by half a width against its arm: at width 4 it starts 2
    /// further out, level with the outer edge of the second.
    /// </summary>
    private static void Bracket(Mesh mesh, Vector2 corner, Vector2 arms, float width, Color color)
    {
        // This one also fills the corner.
        Stroke(mesh, corner - new Vector2(MathF.CopySign(width / 2, arms.X), 0), corner + arms with { Y = 0 }, width, color);
        Stroke(mesh, corner, corner + arms with { X = 0 }, width, color);
    }

    private static void Stroke(Mesh mesh, Vector2 from, Vector2 to, float width, Color color)
    {
        var way = to - from;
        // A line without length has no direction, and normalizing it would give NaN points.
        if (way.Length() < 0.00001f)
            return;
        var side = Vector2.Normalize(new(-way.Y, way.X)) * width / 2;
        mesh.Quad(from - side, from + side, to + side, to - side, color);
    }
}
