/*
 * Plays one judgment as a coroutine: the overlay fades in, the card shrinks to a sliver,
 * TurnJudgmentCard swaps its face at that moment, the card widens again, and then the outcome and
 * the log line appear. AnimateJudgment drives these movements by calling a closure once per frame.
 * The field judgmentOverlay marks a running showing, and later calls wait on it through
 * IsJudgmentVisible.
 */
namespace Pelwick.Gameplay;

// The window in which a judgment card is turned over. The judgment itself is decided before.
public partial class UI_MainPanel
{
    private const float JudgmentHold = 1.15f;

    public bool IsJudgmentVisible => judgmentOverlay.Exists();

    public virtual IEnumerator ShowJudgment(Player? actor, string reason, string rule, Card? card, string result)
    {
        PlayerInfoPanel.Instance?.Hide();
        // No yield lies between leaving this loop and setting judgmentOverlay, so of two callers
        // waiting for the same window one gets through and the other goes on waiting.
        while (IsJudgmentVisible)
            yield return null;

        var who = actor.Exists() ? actor.playerName + " · " : "";
        var shownCard = card is null ? "无判定牌" : $"{card.GetTopLeftText()} {card.DisplayName}";
        var outcome = card is null ? "牌堆中没有可用的判定牌" : result;
        var line = $"{who}{reason}判定：{shownCard}；{outcome}";
        if (RuntimeUiFactory.ContentRoot(Node.Above<Canvas>()) is not { } page)
        {
            AddLog(line);
            yield break;
        }

        // Over the table and the notice of autoplay, but below the menu's windows: they stop time, and a half turned card with it.
        var menu = page.Find<BattleMenuController>();
        var view = GameplayAssets.Create<AuthoredJudgmentView>("UI/Judgment", menu?.Node ?? page);
        judgmentOverlay = view.Node;
        if (menu is not null)
            view.Node.Index = menu.autoplaySurface.Index + 1;
        try
        {
            view.Title.Content = $"{who}【{reason}】判定";
            view.Rule.Content = "判定条件：" + rule;
            view.State.Content = "正在翻开判定牌…";
            view.Result.Content = "";
            view.Art.Picture = CardVisualResolver.GetCardBack();

            yield return AnimateJudgment(0.2f, progress =>
            {
                view.Group.Alpha = progress;
                view.Panel.Scale = new(0.92f + 0.08f * progress);
            });
            yield return Wait.Seconds(0.28f);
            yield return AnimateJudgment(0.18f, progress => view.Face.Scale = new(1 - 0.98f * progress, 1));
            // The face now has 0.02 of its width, from 1 - 0.98, and the next movement starts near
            // the same 0.02, so the change of picture is hardly seen.
            TurnJudgmentCard(view, card);
            yield return AnimateJudgment(0.2f, progress => view.Face.Scale = new(0.02f + 0.98f * progress, 1));

            view.State.Content = "判定结果 · " + shownCard;
            view.Result.Content = outcome;
            AddLog(line);
            yield return AnimateJudgment(0.18f, progress => view.Result.Color = view.Result.Color.Alpha(progress));
            yield return Wait.Seconds(JudgmentHold);

            // Taken once, so that each frame offsets from the same start; subtracting from the
            // current position would add the steps up and carry the face further than 22.
            var place = view.Face.Position;
            yield return AnimateJudgment(0.24f, progress =>
            {
                view.Group.Alpha = 1 - progress;
                view.Face.Position = place - new Vector2(0, 22 * progress);
            });
        }
        finally
        {
            // Runs after an exception too. An overlay left standing would keep later calls of
            // ShowJudgment waiting.
            view.Node.Destroy();
            judgmentOverlay = null;
        }
    }

    private static void TurnJudgmentCard(AuthoredJudgmentView view, Card? card)
    {
        var ink = card?.Color == CardColor.Red ? new Color(0.75f, 0.08f, 0.08f) : Color.Black;
        view.Art.Picture = CardVisualResolver.GetCardSprite(card);
        view.Art.Color = view.Art.Picture is null ? RuntimeUiFactory.Paper : Color.White;
        // The label stands in for a missing picture, with the card's name on the paper colour.
        view.Back.Node.Active = view.Art.Picture is null;
        view.Back.Content = card?.DisplayName ?? "—";
        view.Suit.Content = card?.GetTopLeftText() ?? "—";
        view.Back.Color = view.Suit.Color = ink;
        view.CardName.Content = card?.DisplayName ?? "无判定牌";
    }

    /// <summary>
    /// Time is added before the update, so the last call works with an elapsed at or past duration:
    /// with 0.2 and frames of 0.08 it sees 0.08, 0.16 and 0.24. A duration of zero gives no update.
    /// </summary>
    private static IEnumerator AnimateJudgment(float duration, Action<float> update)
    {
        for (var elapsed = 0f; elapsed < duration;)
        {
            elapsed += Clock.Delta;
            update(Ease.Smooth(Ease.Share(elapsed, 0, duration)));
            yield return null;
        }
    }

    // Nothing here calls what follows.
    public IEnumerator ShowJudgment(Card? delayedCard, Card? judgeCard, string result)
        => ShowJudgment(null, delayedCard?.DisplayName ?? "判定", "翻开牌堆顶的一张牌进行判定", judgeCard, result);

    /// <summary>
    /// Turns a corner and a size into two corners: x 10, y 20, width 100 and height 30 give (10,
    /// 20) and (110, 50).
    /// </summary>
    public static Text JudgmentLabel(Node parent, string name, string value, float size, Color color, float x, float y, float width, float height)
        => RuntimeUiFactory.Label(parent, name, value, size, color, Align.Left, Vector2.Zero, Vector2.Zero, new(x, y), new(x + width, y + height));
}
