using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>The one paint that everything is drawn with; setting it up anew is cheaper than keeping one for each
/// graphic.</summary>
internal static class Brush
{
    private const int MostFilters = 256;

    private static readonly SKPaint Paint = new();
    private static readonly Dictionary<(int, int, int, bool), SKColorFilter> Filters = [];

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

    /// <summary>For pictures, whose own colours are multiplied by this one.</summary>
    public static SKPaint Over(Color color, bool smoothEdge)
    {
        Paint.Color = SKColors.White.WithAlpha(Byte(color.A));
        Paint.ColorFilter = Filter(Step(color.R), Step(color.G), Step(color.B));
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
        return new(Byte(color.R), Byte(color.G), Byte(color.B), Byte(color.A));
    }

    private static float Light(Color color) => 0.3f * color.R + 0.59f * color.G + 0.11f * color.B;

    private static byte Byte(float part) => (byte)Math.Clamp(part * 255 + 0.5f, 0, 255);

    private static int Step(float part) => (int)(part * 255 + 0.5f);

    private static SKColorFilter? Filter(int red, int green, int blue)
    {
        if (!Grey && red == 255 && green == 255 && blue == 255)
            return null;
        if (Filters.TryGetValue((red, green, blue, Grey), out var filter))
            return filter;
        if (Filters.Count >= MostFilters)
            Filters.Clear();
        return Filters[(red, green, blue, Grey)] = Make(red / 255f, green / 255f, blue / 255f);
    }

    private static SKColorFilter Make(float red, float green, float blue)
    {
        if (!Grey && red <= 1 && green <= 1 && blue <= 1)
            return SKColorFilter.CreateBlendMode(new(Byte(red), Byte(green), Byte(blue)), SKBlendMode.Modulate);
        if (!Grey)
            return SKColorFilter.CreateColorMatrix([red, 0, 0, 0, 0, 0, green, 0, 0, 0, 0, 0, blue, 0, 0, 0, 0, 0, 1, 0]);
        float[] light = [0.3f, 0.59f, 0.11f];
        return SKColorFilter.CreateColorMatrix([
            light[0] * red, light[1] * red, light[2] * red, 0, 0,
            light[0] * green, light[1] * green, light[2] * green, 0, 0,
            light[0] * blue, light[1] * blue, light[2] * blue, 0, 0,
            0, 0, 0, 1, 0]);
    }
}
