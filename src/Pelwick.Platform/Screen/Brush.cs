using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>The one paint that everything is drawn with; setting it up anew is cheaper than keeping one for each
/// graphic.</summary>
internal static class Brush
{
    private const int MostFilters = 256;

    // How bright the eye finds the three.
    private const float RedLight = 0.3f;
    private const float GreenLight = 0.59f;
    private const float BlueLight = 0.11f;

    /// <summary>Even black becomes brighter, by this share of what is added.</summary>
    private const float Glow = 0.2f;

    private static readonly SKPaint Paint = new();
    private static readonly Dictionary<Wash, SKColorFilter> Filters = [];

    /// <summary>Draws the next graphic without its colours.</summary>
    public static bool Grey { get; set; }

    /// <summary>For areas, lines and text in one colour.</summary>
    public static SKPaint Of(Color color)
    {
        Paint.Color = Plain(color);
        Paint.ColorFilter = null;
        Paint.Shader = null;
        Paint.IsAntialias = true;
        return Paint;
    }

    /// <summary>For pictures, whose own colours are multiplied by this one or, flat, replaced by it.</summary>
    public static SKPaint Over(Color color, bool smoothEdge, bool flat)
    {
        Paint.Color = SKColors.White.WithAlpha(Byte(color.A));
        Paint.ColorFilter = Filter(new(Step(color.R), Step(color.G), Step(color.B), flat, Grey));
        Paint.Shader = null;
        Paint.IsAntialias = smoothEdge;
        return Paint;
    }

    public static SKColor Plain(Color color)
    {
        if (Grey)
        {
            var light = Light(color);
            color = new(light, light, light, color.A);
        }
        return Kept(color);
    }

    /// <summary>For what is drawn more than once, or later: it loses its colours only then.</summary>
    public static SKColor Kept(Color color) => new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));

    private static float Light(Color color) => RedLight * color.R + GreenLight * color.G + BlueLight * color.B;

    private static byte Byte(float part) => (byte)Math.Clamp(part * 255 + 0.5f, 0, 255);

    private static int Step(float part) => (int)(part * 255 + 0.5f);

    private static SKColorFilter? Filter(Wash wash)
    {
        if (wash == Wash.None)
            return null;
        if (Filters.TryGetValue(wash, out var filter))
            return filter;
        if (Filters.Count >= MostFilters)
            Filters.Clear();
        return Filters[wash] = Make(wash, wash.Red / 255f, wash.Green / 255f, wash.Blue / 255f);
    }

    private static SKColorFilter Make(Wash wash, float red, float green, float blue)
    {
        if (wash.Flat)
            return SKColorFilter.CreateBlendMode(Plain(new(red, green, blue)), SKBlendMode.SrcIn);
        if (!wash.Grey && red <= 1 && green <= 1 && blue <= 1)
            return SKColorFilter.CreateBlendMode(new(Byte(red), Byte(green), Byte(blue)), SKBlendMode.Modulate);
        if (!wash.Grey)
            return SKColorFilter.CreateTable(Lit(1), Lit(red), Lit(green), Lit(blue));
        return SKColorFilter.CreateColorMatrix([
            RedLight * red, GreenLight * red, BlueLight * red, 0, 0,
            RedLight * green, GreenLight * green, BlueLight * green, 0, 0,
            RedLight * blue, GreenLight * blue, BlueLight * blue, 0, 0,
            0, 0, 0, 1, 0]);
    }

    /// <summary>What each of the 256 steps of red, green or blue becomes. What is dark brightens most, and what is nearly white
    /// stays so: paper keeps its colour.</summary>
    private static byte[] Lit(float part)
    {
        var steps = new byte[256];
        for (var i = 0; i < steps.Length; i++)
        {
            var own = i / 255f;
            steps[i] = Byte(part <= 1 ? own * part : own + (part - 1) * (1 - own) * (own + Glow));
        }
        return steps;
    }

    /// <summary>What happens to the colours of a picture; the parts go from 0 to 255 and beyond to brighten.</summary>
    private readonly record struct Wash(int Red, int Green, int Blue, bool Flat, bool Grey)
    {
        public static readonly Wash None = new(255, 255, 255, false, false);
    }
}
