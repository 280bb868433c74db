using System.Globalization;

namespace Pelwick.Launcher;

/// <summary>How much has been done of something large, in bytes. As a text: "3.4 / 12.6 MB".</summary>
public sealed record DownloadProgress(long Done, long Size)
{
    private const double Megabyte = 1 << 20;

    public float Share => Done / Math.Max(1f, Size);

    public override string ToString()
        => string.Create(CultureInfo.InvariantCulture, $"{Done / Megabyte:0.0} / {Size / Megabyte:0.0} MB");
}

/// <summary>Shows how far a download is. Hidden beside texts about anything else.</summary>
public sealed class DownloadBar : Component
{
    public Image share = null!;

    public void Show(DownloadProgress? progress)
    {
        Node.Active = progress is not null;
        share.FillAmount = progress?.Share ?? 0;
    }
}
