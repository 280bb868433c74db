using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>The game's shape: the top right and bottom left corners cut off, the others round. The path is kept until
/// another one is asked for.</summary>
internal sealed class CutShape
{
    private SKPath? path;
    private (SKRect, float, float) madeFor;

    public SKPath In(SKRect area, float cut, float round)
    {
        if (path is not null && madeFor == (area, cut, round))
            return path;
        madeFor = (area, cut, round);
        path?.Dispose();
        return path = Make(area, cut, round);
    }

    private static SKPath Make(SKRect area, float cut, float round)
    {
        // A line may be wider than what it runs round.
        var most = Math.Max(0, Math.Min(area.Width, area.Height) / 2);
        cut = Math.Min(cut, most);
        round = Math.Clamp(round, 0, most);
        using var path = new SKPathBuilder();
        if (cut <= 0)
        {
            path.AddRoundRect(area, round, round);
            return path.Detach();
        }
        path.MoveTo(area.Left + round, area.Top);
        path.LineTo(area.Right - cut, area.Top);
        path.LineTo(area.Right, area.Top + cut);
        path.LineTo(area.Right, area.Bottom - round);
        path.QuadTo(area.Right, area.Bottom, area.Right - round, area.Bottom);
        path.LineTo(area.Left + cut, area.Bottom);
        path.LineTo(area.Left, area.Bottom - cut);
        path.LineTo(area.Left, area.Top + round);
        path.QuadTo(area.Left, area.Top, area.Left + round, area.Top);
        path.Close();
        return path.Detach();
    }
}
