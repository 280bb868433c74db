namespace Pelwick.Gameplay;

// The skill's name: gold, with a light that crosses it.
public sealed partial class SpecialSkillCinematicController
{
    /// <summary>Colours for each character, so that one can change from its left side to its right side.</summary>
    private const int Steps = 8;

    private const int LongestName = 32;

    private static readonly Color GoldAbove = new(1, 0.98f, 0.73f);
    private static readonly Color GoldBelowLeft = new(1, 0.58f, 0.1f);
    private static readonly Color GoldBelowRight = new(1, 0.76f, 0.2f);

    private static void PaintGoldTitle(Text label)
    {
        Span<Color> above = stackalloc Color[Steps * Math.Clamp(label.CharacterCount, 1, LongestName)];
        Span<Color> below = stackalloc Color[above.Length];
        above.Fill(GoldAbove);
        for (var i = 0; i < below.Length; i++)
        {
            var share = (i % Steps + 0.5f) / Steps;
            below[i] = new(1, float.Lerp(GoldBelowLeft.G, GoldBelowRight.G, share), float.Lerp(GoldBelowLeft.B, GoldBelowRight.B, share));
        }
        label.Shade(above, below);
    }

    /// <summary>The light stands in the middle of the first character at 0.92, in that of the last one 0.6 later.</summary>
    private static void AnimateTextSweep(Text label, float time)
    {
        var count = Math.Clamp(label.CharacterCount, 1, LongestName);
        var place = (time - 0.92f) / 0.6f;
        Span<Color> lights = stackalloc Color[Steps * count];
        for (var i = 0; i < lights.Length; i++)
        {
            var character = (i + 0.5f) / Steps - 0.5f;
            var distance = MathF.Abs(place - character / Math.Max(count - 1, 1));
            lights[i] = Color.White.Alpha(0.76f * Math.Clamp(1 - 5 * distance, 0, 1));
        }
        label.Shade(lights, lights);
    }
}
