/*
 * Fills one row of the mailbox list. Bind sets both outcomes of each look, so a row can be bound
 * again when its letter or the selection changes. Selection shows in the ground and its edge, a
 * pending letter in the colour of the state and the envelope.
 */
namespace Pelwick.Gameplay;

/// <summary>One letter in the list of the mailbox.</summary>
public sealed class MailSummaryView : Component
{
    private const float EdgeWidth = 1.5f;
    private const float ChosenEdgeWidth = 3;
    private const float OpenedEnvelope = 0.5f;

    private static readonly Color Edge = GameUiTheme.SoftGold.Alpha(0.24f);
    private static readonly Color ChosenEdge = new(1, 0.78f, 0.18f);

    public Plate background = null!;
    public Button button = null!;
    public Image? envelope;
    public Text title = null!;
    public Text state = null!;

    public void Bind(ProfileService.MailRecord mail, bool selected, Action select)
    {
        // Decides the colours only; the words for read and unread come from the letter's own flag.
        var isPending = ProfileService.IsPending(mail);
        title.Content = mail.title ?? "";
        state.Content = $"{(mail.read ? "已读" : "● 未读")} · {mail.sender}";
        state.Color = isPending ? GameUiTheme.SoftGold : GameUiTheme.SecondaryText;
        // Half transparent once nothing is pending.
        envelope?.Color = Color.White.Alpha(isPending ? 1 : OpenedEnvelope);
        background.Color = selected ? GameUiTheme.SelectedSurface : GameUiTheme.Glass;
        background.Line = selected ? ChosenEdgeWidth : EdgeWidth;
        background.LineColor = selected ? ChosenEdge : Edge;
        button.OnClick(select);
    }
}
