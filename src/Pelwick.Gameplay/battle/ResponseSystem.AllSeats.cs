/*
 * Carries a trick that reaches many seats as a chain of separate resolutions, so that negation or
 * an answer in one step spares only that seat. ResolveGlobalResponse and ResolveGlobalHeal both
 * walk GetGlobalTargets and settle the wagers on a seat before moving on. Coroutines cannot return
 * a value, so the helpers report through callbacks that set a local of the caller; such a local
 * means something only after its yield return has finished.
 */
namespace Pelwick.Gameplay;

// 南蛮入侵, 万箭齐发 and 桃园结义: each seat in turn is hit or healed on its own.
public partial class ResponseSystem
{
    /// <summary>These tricks are nullified seat by seat, not as a whole.</summary>
    private static bool IsPerTargetGlobalTrick(Card card) => Expansion16Controller.GlobalCard(card);

    /// <summary>The seats that an all-seat trick goes through, the user first; under 蛊惑 those that chance has drawn.</summary>
    private static List<Player> GetGlobalTargets(Player user)
        => Expansion16Controller.InSeatOrder(Expansion16Controller.Current?.confusedTargets ?? GetAlivePlayersInActionOrder(user), user);

    private IEnumerator ResolveGlobalResponse(Card trick, Player user, CardType[] responseTypes)
    {
        // Remembered so that only a match that ends in mid-trick stops the loop; without a running
        // match at the start the seats are still visited.
        var wasRunning = TurnManager.Instance is { IsGameRunning: true };
        var confused = Expansion16Controller.Current?.confusedTargets is not null;
        var first = true;
        foreach (var seat in GetGlobalTargets(user))
        {
            if (wasRunning && TurnManager.Instance is not { IsGameRunning: true })
                yield break;
            // The user is passed over, unless 蛊惑 drew the targets: then it can be hit by its own
            // trick.
            if ((seat == user && !confused) || !Expansion16Controller.CanTarget(user, seat))
                continue;

            // Skipped seats leave first untouched, so the gap falls only between seats that are
            // really resolved: none before the first, one before each later one.
            if (!first)
                yield return Expansion16Controller.HealthTargetGap();
            first = false;
            yield return ResolveGlobalResponseTarget(trick, user, seat, responseTypes);
            yield return FinishWagers(seat);
        }
    }

    private IEnumerator ResolveGlobalResponseTarget(Card trick, Player user, Player target, CardType[] responseTypes)
    {
        yield return Expansion16Controller.OnTarget(user, target, trick);
        // Looked at after the target hook, so a seat no longer alive by then is neither asked nor
        // hit.
        if (!target.IsAlive)
            yield break;
        // Comes before negation, so no seat is asked to nullify a trick that 藤甲 stops anyway.
        if (target.HasEquipment(EquipmentKey.TengJia))
        {
            yield return Announce(EquipmentKey.TengJia, $"【藤甲】令锦囊对{target.playerName}无效", $"【藤甲】发动：【{trick.DisplayName}】无效");
            yield break;
        }

        var negated = false;
        yield return TryNegateTrick(trick, user, target, answer => negated = answer);
        if (negated)
        {
            UI_MainPanel.Instance?.AddLog($"【{trick.DisplayName}】对{target.playerName}的效果被抵消");
            yield break;
        }

        var answered = false;
        // A trick that cannot be responded to skips the question; answered stays false and the
        // damage follows.
        if (!Expansion16Controller.CardCannotBeRespondedTo(user, trick))
            yield return AnswerGlobalTrick(trick, target, responseTypes, () => answered = true);
        if (!answered)
            yield return DealDamageAndWait(target, 1, user);
    }

    private IEnumerator AnswerGlobalTrick(Card trick, Player target, CardType[] responseTypes, Action answered)
    {
        // A list with 闪 takes the dodge route, any other the attack route; only the dodge route
        // tries 八卦阵 first.
        var asksForShan = responseTypes.Contains(CardType.Shan);
        if (asksForShan)
        {
            var dodged = false;
            yield return TryBaGuaShan(target, 1, 1, () => dodged = true);
            if (dodged)
            {
                UI_MainPanel.Instance?.AddLog($"【八卦阵】为{target.playerName}响应【{trick.DisplayName}】提供一张闪");
                answered();
                yield break;
            }
        }

        Card? answer = null;
        yield return ChooseAnswer(
            target,
            asksForShan ? CardType.Shan : CardType.Sha,
            card => CanRespondAsAny(target, card, responseTypes),
            $"请选择响应【{trick.DisplayName}】的牌，取消则受到伤害",
            () => FindResponseCard(target, responseTypes),
            card => answer = card);
        // The callback, not the chosen card, tells the caller that the demand was met.
        yield return asksForShan
            ? target.UseShanResponseAndWait(answer, answered)
            : target.UseShaResponseAndWait(answer, answered);
    }

    private IEnumerator ResolveGlobalHeal(Card trick, Player user)
    {
        foreach (var seat in GetGlobalTargets(user))
        {
            // Unlike the harmful tricks this one includes the user. A seat at 4 of 4 is passed
            // over before any hook or negation; one at 3 of 4 goes on.
            if (!Expansion16Controller.CanTarget(user, seat) || seat.currentHP >= seat.maxHP)
                continue;
            yield return Expansion16Controller.OnTarget(user, seat, trick);

            var negated = false;
            yield return TryNegateTrick(trick, user, seat, answer => negated = answer);
            if (negated)
                UI_MainPanel.Instance?.AddLog($"【桃园结义】对{seat.playerName}的回复效果被抵消");
            else
                seat.Heal(1);
            yield return FinishWagers(seat);
        }
    }

    private static IEnumerator FinishWagers(Player seat)
        => Guarded(Expansion16Controller.Current is { } use ? NewFiveController.FinishWagers(use, seat) : null);
}
