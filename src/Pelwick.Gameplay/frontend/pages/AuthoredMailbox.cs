/*
 * Shows the letters of ProfileService as a list with one of them open. Show wires the buttons and
 * opens the latest; Select marks a letter as read, fills the page and rebuilds the list, so rows
 * and page agree. Claim and Clear change the stored letters first and then select again. Without
 * an active save slot letters can be looked at, but not claimed or cleared.
 */
namespace Pelwick.Gameplay;

/// <summary>The player's letters, over the lobby. Opening one reads it; its reward is claimed here.</summary>
public class AuthoredMailbox : Component
{
    /// <summary>Up to so many times the height of its page, a letter is written smaller; a longer one scrolls.</summary>
    private const float LongestShrunk = 1.15f;

    public MailSummaryView template = null!;
    public Node content = null!;
    public Node empty = null!;

    public Text heading = null!;
    public Text sender = null!;
    public Text body = null!;
    public Text status = null!;
    public AuthoredRewardStrip attachments = null!;
    public Button claimButton = null!;

    public Text archiveHint = null!;
    public Button clearButton = null!;
    public Button closeButton = null!;

    public AuthoredRewardDialog grant = null!;
    public AuthoredActionDialog confirmation = null!;

    private CopiedRows<MailSummaryView>? rows;
    /// <summary>
    /// An id and not the record, because the letters are fetched again after each change. It is
    /// null while there are none.
    /// </summary>
    private string? selectedId;

    public void Show()
    {
        Node.Active = true;
        // Asks for the last place among its siblings, so that it is drawn over the lobby.
        Node.Index = int.MaxValue;
        claimButton.OnClick(Claim);
        clearButton.OnClick(ConfirmClear);
        closeButton.OnClick(Close);
        grant.Close();
        confirmation.Close();
        archiveHint.Content = ProfileService.HasActiveSlot ? "已读和清空状态保存在当前存档" : "系统来信预览 · 创建或读取存档后保存已读状态";
        SelectLatest();
    }

    public void Close() => Node.Active = false;

    private void SelectLatest()
    {
        // The latest letter is the last of the list. An empty list does not match and falls
        // through to the placeholder text.
        if (ProfileService.GetMails() is [.., var latest])
        {
            Select(latest);
            content.Above<ScrollView>()?.NormalizedPosition = Vector2.One;
            return;
        }
        selectedId = null;
        heading.Content = "暂无邮件";
        sender.Content = status.Content = "";
        body.Content = "新的系统来信和等级奖励会显示在这里。";
        claimButton.Node.Active = attachments.Node.Active = false;
        FitLetter();
        RebuildList();
    }

    private void Select(ProfileService.MailRecord mail)
    {
        selectedId = mail.id;
        // Marked as read before RebuildList, so that the row is already drawn that way.
        ProfileService.ReadMail(mail.id!);
        heading.Content = mail.title ?? "";
        sender.Content = $"发件人：{mail.sender}    {MailboxPage.MailDate(mail.sentUtc)}";
        body.Content = mail.body ?? "";
        if (mail.HasReward)
            attachments.Show(ProfileService.MailRewardIcons(mail), animate: false);
        attachments.Node.Active = claimButton.Node.Active = mail.HasReward;
        claimButton.Interactable = !mail.deliveredReward && ProfileService.HasActiveSlot;
        // Delivered is asked first, since a claimed letter still has its reward and would
        // otherwise read as waiting.
        status.Content = mail.deliveredReward ? "奖励状态：已到账" : mail.HasReward ? "奖励待领取" : "系统来信 · 已读";
        FitLetter();
        RebuildList();
    }

    private void FitLetter()
    {
        if (body.Node.Above<ScrollView>() is not { } page)
            return;
        // The measurements below need the new text and nodes to be laid out already.
        Canvas.ForceUpdate();
        var (length, room) = (body.PreferredSize(body.Node.Width).Y, page.Node.Height);
        // On a page 400 high the limit is 460: a letter of 440 gets 400 and is shrunk to fit, one
        // of 500 keeps its length and scrolls.
        body.Node.Height = length > LongestShrunk * room ? length : room;
        page.NormalizedPosition = Vector2.One;
    }

    private void RebuildList()
    {
        var mails = ProfileService.GetMails();
        // Puts the newest letter at the top.
        mails.Reverse();
        empty.Active = mails.Count == 0;
        clearButton.Interactable = ProfileService.HasActiveSlot && ProfileService.ClearableMailCount > 0;
        // Built on first use and kept, so later calls fill the same rows again.
        rows ??= new(template, content);
        rows.Show(mails, (row, mail) => row.Bind(mail, mail.id == selectedId, () => Select(mail)));
    }

    private void Claim()
    {
        // The order counts: TryClaimMail does the claiming, and only then is the letter fetched,
        // so that claimed already carries the delivered state.
        if (selectedId is null || !ProfileService.TryClaimMail(selectedId) || ProfileService.GetMails().Find(mail => mail.id == selectedId) is not { } claimed)
            return;
        Select(claimed);
        // Written after Select, which sets a status of its own.
        status.Content = "奖励已领取 · 已存入背包";
        grant.Show(ProfileService.MailRewardIcons(claimed), "领取成功", "收入背包");
    }

    private void ConfirmClear()
        => confirmation.Show("清空邮件", "清空普通邮件和已领取奖励的邮件？\n\n含有未领取奖励的邮件会保留。", null, "确认清空", Clear);

    private void Clear()
    {
        var cleared = ProfileService.ClearMails();
        confirmation.Close();
        // The open letter may be among those cleared, so the selection starts afresh from what is
        // left.
        SelectLatest();
        archiveHint.Content = $"已清空 {cleared} 封邮件 · 未领取奖励的邮件已保留";
    }
}
