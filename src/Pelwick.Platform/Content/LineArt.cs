using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>
/// The lines and plain areas of a vector file, to be drawn anew in every frame. A large thin figure that turns or grows
/// takes twenty times as long as an image. It is drawn in one colour; of the file only circles, paths, widths and
/// opacities count.
/// </summary>
internal sealed partial class LineArt
{
    /// <summary>On the outermost element of such a file.</summary>
    public const string Mark = "shape-rendering=\"geometricPrecision\"";

    private readonly List<(SKPath Path, float Width, float Opacity)> parts = [];

    public LineArt(string source)
    {
        foreach (Match element in Elements().Matches(source))
        {
            var values = Attributes().Matches(element.Groups[2].Value).ToDictionary(match => match.Groups[1].Value, match => match.Groups[2].Value);
            float Number(string name, float usual) => values.TryGetValue(name, out var text) ? float.Parse(text, CultureInfo.InvariantCulture) : usual;
            var width = Number("stroke-width", 0);
            parts.Add((PathOf(element.Groups[1].Value, values, Number), width, Number(width > 0 ? "stroke-opacity" : "fill-opacity", 1)));
        }
    }

    public void Draw(SKCanvas canvas, Color color)
    {
        foreach (var (path, width, opacity) in parts)
        {
            var pen = Brush.Of(color.Alpha(color.A * opacity));
            pen.Style = width > 0 ? SKPaintStyle.Stroke : SKPaintStyle.Fill;
            pen.StrokeWidth = width;
            canvas.DrawPath(path, pen);
            pen.Style = SKPaintStyle.Fill;
        }
    }

    private static SKPath PathOf(string kind, Dictionary<string, string> values, Func<string, float, float> number)
    {
        if (kind == "path")
            return SKPath.ParseSvgPathData(values["d"]);
        using var circle = new SKPathBuilder();
        circle.AddCircle(number("cx", 0), number("cy", 0), number("r", 0));
        return circle.Detach();
    }

    [GeneratedRegex("<(circle|path) ([^>]*)/>")]
    private static partial Regex Elements();

    [GeneratedRegex("([a-z-]+)=\"([^\"]*)\"")]
    private static partial Regex Attributes();
}
