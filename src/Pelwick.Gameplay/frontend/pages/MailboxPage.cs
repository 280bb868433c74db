using System.Globalization;

namespace Pelwick.Gameplay;

/// <summary>The player's letters, over a page.</summary>
public static partial class MailboxPage
{
    /// <summary>The day on which a letter came, where the player is.</summary>
    public static string MailDate(string? date)
        => DateTime.TryParse(date, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var sent)
            ? sent.ToString("MM-dd", CultureInfo.InvariantCulture)
            : "系统邮件";
}
