namespace Pelwick.Gameplay;

/// <summary>The player's letters, over a page.</summary>
public static partial class MailboxPage
{
    /// <summary>The day on which a letter came, where the player is.</summary>
    public static string MailDate(string? date) => ProfileService.LocalTime(date, "MM-dd") ?? "系统邮件";
}
