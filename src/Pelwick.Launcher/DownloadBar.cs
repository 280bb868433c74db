using System.Globalization;
using System.Text.RegularExpressions;

namespace Pelwick.Launcher;

/// <summary>Shows how far a download is, as the text beside it says: "3.4 / 12.6 MB". Hidden beside other texts.</summary>
public sealed partial class DownloadBar : Component
{
    private const double Megabyte = 1 << 20;

    public Image share = null!;

    /// <summary>The words that the bar understands.</summary>
    public static string Describe(long received, long size)
        => string.Create(CultureInfo.InvariantCulture, $"{received / Megabyte:0.0} / {size / Megabyte:0.0} MB");

    public void Follow(string text)
    {
        var numbers = Progress().Match(text);
        Node.Active = numbers.Success;
        if (numbers.Success)
            share.FillAmount = Number(1) / Math.Max(0.1f, Number(2));

        float Number(int group) => float.Parse(numbers.Groups[group].ValueSpan, CultureInfo.InvariantCulture);
    }

    [GeneratedRegex(@"([\d.]+) / ([\d.]+) MB")]
    private static partial Regex Progress();
}
