namespace Pelwick.Gameplay;

// Judgments that skills ask for; those of delayed tricks belong to the turn.
public static partial class Expansion16Controller
{
    /// <summary>Turns the top card of the draw pile and discards it. <paramref name="done"/> gets the card, which then lies
    /// on the discard pile, or none when no card was left.</summary>
    public static IEnumerator Judge(Player p, string skill, Action<Card?> done, string? rule = null, Func<Card, string>? describeResult = null)
    {
        using var resolution = ResponsePauseTracker.TrackResolution(p, $"【{skill}】：判定结算");

        var cards = CardManager.Instance;
        var card = cards?.DrawJudgeCard(p);
        if (card is not null)
        {
            if (UI_MainPanel.Instance is { } hud)
            {
                var result = describeResult?.Invoke(card) ?? $"{card.GetTopLeftText()} {card.DisplayName}";
                yield return Guarded(hud.ShowJudgment(p, skill, rule ?? "翻开牌堆顶的一张牌", card, result));
            }
            cards.OrNone()?.Discard(card);
        }
        done(card);
        yield return Guarded(NewFiveController.ResolvePending());
    }
}
