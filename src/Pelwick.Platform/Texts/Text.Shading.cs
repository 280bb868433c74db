using System.Runtime.InteropServices;
using SkiaSharp;

namespace Pelwick.Platform;

// A line of text may take its colours from a little picture that is stretched over it.
public sealed partial class Text
{
    /// <summary>From the baseline up to the upper edge of a Chinese character, and down to its lower edge.</summary>
    private const float Above = 0.84f;
    private const float Below = 0.08f;

    private SKImage? shades;
    private SKShader? shader;
    private bool isUnlit;

    /// <summary>Colours a single line: from left to right along its upper edge and along its lower edge, passing from each
    /// colour to the next. They are multiplied by the text's own colour.</summary>
    public void Shade(ReadOnlySpan<Color> upper, ReadOnlySpan<Color> lower)
    {
        Span<SKColor> pixels = stackalloc SKColor[upper.Length + lower.Length];
        isUnlit = true;
        for (var i = 0; i < upper.Length; i++)
        {
            pixels[i] = Brush.Kept(upper[i]);
            pixels[upper.Length + i] = Brush.Kept(lower[i]);
            isUnlit &= upper[i].A <= 0 && lower[i].A <= 0;
        }
        DropShader();
        shades?.Dispose();
        shades = SKImage.FromPixelCopy(new(upper.Length, 2, SKColorType.Bgra8888, SKAlphaType.Unpremul), MemoryMarshal.AsBytes(pixels));
        Redraw();
    }

    internal override bool IsClear => isUnlit || base.IsClear;

    private SKPaint BrushOver(Color color)
    {
        if (shades is null || lines.Count == 0)
            return Brush.Of(color);
        shader ??= Stretch(shades, lines[0]);
        var brush = Brush.Over(color, smoothEdge: true, flat: false);
        brush.Shader = shader;
        return brush;
    }

    /// <summary>The middles of the two rows of pixels come to lie on the upper and lower edge.</summary>
    private static SKShader Stretch(SKImage image, in Line line)
    {
        var height = (Above + Below) * line.Size;
        var place = SKMatrix.CreateScaleTranslation(line.Width / image.Width, height, line.Left, line.Baseline - Above * line.Size - height / 2);
        return image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), place);
    }

    private void DropShader()
    {
        shader?.Dispose();
        shader = null;
    }
}
