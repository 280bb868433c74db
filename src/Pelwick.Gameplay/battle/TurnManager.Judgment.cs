/*
 * Takes a seat's delayed tricks out of its judgment area one by one, asks whether each is negated,
 * and otherwise lets a drawn card decide the effect. ResolveJudgmentArea passes each trick to
 * ResolveDelayedTrick, which branches to SettleNegatedTrick or Judge. Two kinds only set a skip
 * flag on the seat, while lightning deals damage or moves on. Once removed, a trick lies in no
 * area, so each branch has to discard it or hand it on.
 */
namespace Pelwick.Gameplay;

// The judgment phase: the delayed tricks in front of a seat, the newest first.
public partial class TurnManager
{
    private const float JudgmentPause = 0.3f;
    /// <summary>
    /// Feeds both the displayed rule and the damage call, so the two cannot disagree.
    /// </summary>
    public const int LightningDamage = 3;

    /// <summary>Resolves the tricks that lie there now; one that arrives meanwhile waits for the next turn.</summary>
    public IEnumerator ResolveJudgmentArea(Player player)
    {
        // The copy keeps the indexes valid while resolving changes judgeCards.
        var tricks = player.judgeCards.ToArray();
        for (var i = tricks.Length - 1; i >= 0; i--)
        {
            // A trick can kill the seat, and its other tricks then lie in the discard pile, even if it lives again.
            if (!isGameRunning || !player.IsAlive)
                yield break;
            // An earlier trick's effects may have taken this one away already.
            if (player.judgeCards.Contains(tricks[i]))
                yield return ResolveDelayedTrick(player, tricks[i]);
        }
    }

    private IEnumerator ResolveDelayedTrick(Player player, Card trick)
    {
        GameAudioManager.Instance?.PlayTrickEffect(trick.type);
        var negated = false;
        // The callback delivers the answer; without a resolver the trick counts as not negated.
        if (ResponseSystem.Instance is { } resolver)
            yield return Guarded(resolver.TryNegateTrick(trick, player, player, result => negated = result));
        // The question takes time, so the seat may have died or lost the trick meanwhile.
        if (!player.IsAlive || !player.judgeCards.Contains(trick))
            yield break;

        // Removal comes before the search for lightning's next seat, so this seat counts as free
        // again and can get the card back when no other living seat can take it.
        player.RemoveJudgmentCard(trick);
        if (negated)
        {
            yield return SettleNegatedTrick(player, trick);
        }
        else if (CardManager.Instance?.DrawJudgeCard(player) is { } judgment)
        {
            yield return Guarded(Judge(player, trick, judgment));
            yield return DiscardWithAnimation(judgment, null);
        }
        else
        {
            UI_MainPanel.Instance?.AddLog($"没有可用的判定牌，【{trick.DisplayName}】直接置入弃牌堆");
            yield return DiscardWithAnimation(trick, player);
        }

        UI_MainPanel.Instance?.RefreshAll();
        yield return Wait.Seconds(JudgmentPause);
    }

    private IEnumerator SettleNegatedTrick(Player player, Card trick)
    {
        // Negation discards the other tricks, but lightning only skips its judgment here and still
        // travels on.
        if (trick.type != CardType.ShanDian)
        {
            yield return DiscardWithAnimation(trick, player);
            UI_MainPanel.Instance?.AddLog($"【{trick.DisplayName}】在判定前被无懈，移出判定区");
        }
        else if (GetNextAlivePlayerWithoutJudgeCard(player, CardType.ShanDian) is { } next)
        {
            yield return next.SetJudgmentCardAndWait(trick, player);
            UI_MainPanel.Instance?.AddLog($"【闪电】在判定前被无懈，移交给{next.playerName}");
        }
        else
        {
            yield return DiscardWithAnimation(trick, player);
        }
    }

    private IEnumerator Judge(Player player, Card trick, Card judgment)
    {
        switch (trick.type)
        {
            case CardType.LeBuSiShu:
                // Written both ways: a heart also clears a skip that was set before.
                player.SkipPlayPhase = judgment.suit != CardSuit.Heart;
                yield return ShowJudgment(player, "乐不思蜀", "红桃：正常出牌；其他花色：跳过出牌阶段", judgment,
                    player.SkipPlayPhase ? "非红桃，跳过出牌阶段" : "红桃，正常进入出牌阶段");
                yield return DiscardWithAnimation(trick, player);
                break;

            case CardType.BingLiangCunDuan:
                player.SkipDrawPhase = judgment.suit != CardSuit.Club;
                yield return ShowJudgment(player, "兵粮寸断", "梅花：正常摸牌；其他花色：跳过摸牌阶段", judgment,
                    player.SkipDrawPhase ? "非梅花，跳过摸牌阶段" : "梅花，正常进入摸牌阶段");
                yield return DiscardWithAnimation(trick, player);
                break;

            case CardType.ShanDian:
                yield return JudgeLightning(player, trick, judgment);
                break;

            default:
                // Discarded before the throw, or the removed trick would end up in no pile.
                yield return DiscardWithAnimation(trick, player);
                throw new InvalidOperationException($"Judge does not say what {trick.type} does.");
        }
    }

    private IEnumerator JudgeLightning(Player player, Card lightning, Card judgment)
    {
        // Both ends count: a spade 9 hits, a spade 10 or a heart 5 misses.
        var hits = judgment is { suit: CardSuit.Spade, rank: >= 2 and <= 9 };
        // Only for the announcement; the receiver is looked up again after the display.
        var next = GetNextAlivePlayerWithoutJudgeCard(player, CardType.ShanDian);
        yield return ShowJudgment(player, "闪电", $"黑桃2—9：受到{LightningDamage}点雷电伤害；否则移交闪电", judgment,
            hits ? $"黑桃2—9，受到{LightningDamage}点雷电伤害"
            : next is not null ? $"未命中，闪电移交给{next.playerName}"
            : "未命中，无可移交角色，弃置闪电");

        // The display takes time, and the seat it has named may be gone by now.
        next = hits ? null : GetNextAlivePlayerWithoutJudgeCard(player, CardType.ShanDian);
        if (next is not null)
        {
            yield return next.SetJudgmentCardAndWait(lightning, player);
            yield break;
        }
        // Reached on a hit or when no seat can take the card. It is in the pile before the damage,
        // which may kill the seat, is dealt.
        yield return DiscardWithAnimation(lightning, player);
        if (hits && ResponseSystem.Instance is { } resolver)
            yield return resolver.DealDamageAndWait(player, LightningDamage, null, DamageNature.Thunder, ignoreTargetArmor: false);
    }

    private static IEnumerator ShowJudgment(Player player, string reason, string rule, Card judgment, string result)
        => Guarded(UI_MainPanel.Instance?.ShowJudgment(player, reason, rule, judgment, result));

    /// <summary>
    /// The card changes place only after its animation. With no existing owner, as for a judgment
    /// card, it goes straight to CardManager.
    /// </summary>
    public IEnumerator DiscardWithAnimation(Card? card, Player? owner)
    {
        if (card is null)
            yield break;
        yield return Guarded(UI_MainPanel.Instance?.AnimateDiscardedCard(card, owner, -1));
        if (owner.Exists())
            owner.MoveToDiscard(card);
        else
            CardManager.Instance?.Discard(card);
    }
}
