/*
 * Builds the mailbox window, with the list of letters on the left and the opened letter on the
 * right, and shows it over a page. Show looks for a mailbox already on the root and has Build make
 * one just when there is none, so the same window serves again later. Build collects the nodes in
 * an AuthoredMailbox on the veil, with AddLetter supplying the pattern for the list entries.
 */
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

public static partial class MailboxPage
{
    private static readonly Color ListGround = new(0.015f, 0.027f, 0.028f, 0.94f);
    private static readonly Color PaperGround = new(0.13f, 0.15f, 0.13f, 0.96f);
    private static readonly Color PaperEdge = new(0.88f, 0.68f, 0.37f, 0.46f);
    private static readonly Vector2 ButtonSize = new(220, 57);

    public static void Show(Node root)
        => (root.At("Mailbox")?.Get<AuthoredMailbox>() ?? Build(root)).Show();

    /// <summary>
    /// Does not hide the veil, since its caller shows the mailbox straight away. The node name
    /// Mailbox has to match the one that Show looks up.
    /// </summary>
    private static AuthoredMailbox Build(Node root)
    {
        var window = MenuOverlayUi.Modal(root, "Mailbox", "邮件 · 来信", new(1430, 840), out var veil);
        // Modal starts the title at 0.76; raising it to 0.87 keeps it clear of the two panels,
        // which reach up to 0.85.
        window.At("Title")!.AnchorMin = new(0, 0.87f);

        var list = window.AddPanel("LetterList", new(0.03f, 0.15f, 0.33f, 0.85f), ListGround, PaperEdge, 1.5f);
        RuntimeUiFactory.VerticalScrollArea(list, "MailScroll", Vector2.Zero, Vector2.One, out var letters);
        // Heights are not controlled by this column, so each letter brings its own.
        letters.Add(new Column { Spacing = 14, Padding = new(13, 18, 13, 18), ControlsWidth = true, ExpandsWidth = true });
        letters.Add<SizeFitter>();

        var paper = window.AddPanel("LetterPaper", new(0.36f, 0.15f, 0.97f, 0.85f), PaperGround, PaperEdge, 1.5f);
        // Without a reward the letter has more room.
        var text = paper.AddRect("Letter", new(0.06f, 0.15f, 0.94f, 0.74f));
        text.Add(new Column { Spacing = 18, ControlsWidth = true, ExpandsWidth = true, ControlsHeight = true });
        var body = text.AddText("Body", "", 25, Place.Whole, align: Align.TopLeft);
        (body.AutoSize, body.MinSize) = (true, 20);
        // Asks for no height of its own and takes whatever the column has left. The letter area is
        // 0.59 × 0.7 × 840, about 347 units; with the rewards shown, 147 and the spacing of 18 go
        // off, and about 182 remain. Text that does not fit shrinks from 25 to no less than 20.
        body.Node.Add(new LayoutElement { PreferredHeight = 0, FlexibleHeight = 1 });
        var attachments = RewardIconStrip.Add(text, "MailAttachments", Place.Whole);
        attachments.Node.Add(new LayoutElement { PreferredHeight = 147 });

        // The reward dialog and the question before clearing are children of the veil, not of the
        // window, and are added after it, so they lie over the whole mailbox.
        return veil.Add(new AuthoredMailbox
        {
            content = letters,
            template = letters.AddTemplate(AddLetter),
            empty = list.AddText("EmptyMailbox", "暂无邮件", 26, Place.Whole, SecondaryText, Align.Center).Node,
            heading = paper.AddText("Heading", "", 33, new(0.06f, 0.84f, 0.94f, 0.98f), SoftGold, bold: true),
            sender = paper.AddText("Sender", "", 21, new(0.06f, 0.77f, 0.94f, 0.86f), SecondaryText),
            body = body,
            status = paper.AddText("Status", "", 22, new(0.06f, 0.03f, 0.63f, 0.12f), SoftGold),
            attachments = attachments,
            claimButton = RuntimeUiFactory.Button(paper, "ClaimReward", "领取奖励", new(0.81f, 0.075f), Vector2.Zero, ButtonSize, null, fontSize: 24),
            archiveHint = window.AddText("ArchiveHint", "", 21, new(0.04f, 0.03f, 0.56f, 0.12f), SecondaryText),
            clearButton = RuntimeUiFactory.Button(window, "ClearMail", "清空邮件", new(0.675f, 0.08f), Vector2.Zero, ButtonSize, null, fontSize: 24),
            closeButton = RuntimeUiFactory.Button(window, "Close", "关闭信箱", new(0.86f, 0.08f), Vector2.Zero, ButtonSize, null, fontSize: 24),
            grant = RewardIconStrip.AddDialog(veil),
            confirmation = MenuOverlayUi.Question(veil, "ClearMailConfirmation", new(760, 400), new(0.06f, 0.3f, 0.94f, 0.75f), 25),
        });
    }

    /// <summary>
    /// Runs as the template's builder; title and state start empty, and the background is handed
    /// over along with the button so that the view can reach both.
    /// </summary>
    private static MailSummaryView AddLetter(Node list)
    {
        var letter = list.AddPanel("Letter", default, Glass, Gold);
        letter.Height = 125;
        return letter.Add(new MailSummaryView
        {
            background = letter.Get<Plate>()!,
            button = Clickable(letter, null),
            title = letter.AddText("Title", "", 24, new(0.05f, 0.37f, 0.95f, 0.9f), bold: true),
            state = letter.AddText("State", "", 19, new(0.05f, 0.07f, 0.95f, 0.35f)),
        });
    }
}
