/*
 * Resolves equipment effects around an attack and its dodge, as coroutines that ask a seat and
 * then act on the answer. Outcomes go back through callbacks: TryBaGuaShan calls dodged after a
 * red judgment, and ResolveDodgedSha calls forceOriginalHit once the axe is paid for; if the
 * effect is declined or fails, the callback is not called. The axe's price is collected by
 * DiscardOwnCards, while a follow-up attack goes through AttackWith.
 */
namespace Pelwick.Gameplay;

// The armour that dodges by itself, and the weapons that act before and after a dodge.
public partial class ResponseSystem
{
    /// <summary>In cards, for a dodged attack that hits all the same.</summary>
    private const int AxePrice = 2;

    /// <summary>八卦阵: a red judgment stands for one dodge.</summary>
    private static IEnumerator TryBaGuaShan(Player target, int responseNumber, int requiredCount, Action dodged)
    {
        if (!target.HasEquipment(EquipmentKey.BaGuaZhen) || CardManager.Instance is not { } piles)
            yield break;
        var judges = false;
        yield return Offer(target, $"【八卦阵】：是否判定第 {responseNumber}/{requiredCount} 张闪", () => true, yes => judges = yes);
        if (!judges)
            yield break;

        GameAudioManager.Instance?.PlayEquipmentEffect(EquipmentKey.BaGuaZhen);
        if (piles.DrawJudgeCard(target) is not { } card)
            yield break;
        var red = card.Color == CardColor.Red;
        // The finally block discards the judgment card even if showing it throws here or the
        // coroutine is disposed midway. The result is already held in red.
        try
        {
            if (UI_MainPanel.Instance is { } hud)
            {
                yield return Guarded(hud.ShowJudgment(
                    target, "八卦阵", "红色：视为打出闪；黑色：仍需响应", card, red ? "红色，视为打出一张闪" : "未触发，仍需打出闪"));
            }
        }
        finally
        {
            piles.Discard(card);
        }
        if (!red)
            yield break;
        // The dodge is reported before the played-card hooks run, so they meet it as already made.
        dodged();
        // It has neither suit nor rank that a skill could compare.
        yield return Expansion16Controller.OnPlayed(
            target, new ShanCard(CardSuit.Heart, rank: 0) { VirtualColorless = true }, used: false, finishNewFive: true);
    }

    /// <summary>雌雄双股剑: the target gives up a hand card, or the attacker draws one.</summary>
    private static IEnumerator ResolveCiXiong(Player attacker, Player target)
    {
        GameAudioManager.Instance?.PlayEquipmentEffect(EquipmentKey.CiXiongShuangGuJian);
        var hud = UI_MainPanel.Instance;
        if (hud is not null)
            yield return Guarded(hud.ShowEffectPrompt("【雌雄双股剑】发动：目标弃牌或令使用者摸牌", PromptSeconds));

        // Stays false for an empty hand, which leads straight to the attacker's draw. A computer
        // target that does not spare the attacker gives up a card only while it holds more than
        // two: with three it discards, with two the attacker draws.
        var discards = false;
        if (target.handCards.Count > 0)
        {
            yield return Offer(
                target, "【雌雄双股剑】：确定弃置一张手牌；取消则令对方摸一张牌",
                () => target.handCards.Count > 2 && !AiStrategy.Spares(target, attacker), yes => discards = yes);
        }
        if (!discards)
        {
            yield return attacker.DrawCardsAndWait(1);
            hud.OrNone()?.AddLog($"【雌雄双股剑】令{attacker.playerName}摸一张牌");
            yield break;
        }

        // The last hand card is what a computer seat gives up, and the fallback for a human whose
        // prompt ends without a choice.
        var card = target.handCards.LastOrDefault();
        if (Expansion16Controller.Human(target))
        {
            yield return Guarded(UI_MainPanel.Instance!.WaitForHandCardSelection(
                target, null, "【雌雄双股剑】：选择弃置一张手牌", false, chosen => card = chosen));
        }
        if (card is not null)
            yield return target.DiscardCardAndWait(card);
    }

    /// <summary>After a dodge: 青龙偃月刀 attacks again, 贯石斧 makes the dodged attack hit.</summary>
    private IEnumerator ResolveDodgedSha(Player attacker, Player target, Action forceOriginalHit)
    {
        if (AiStrategy.Spares(attacker, target))
            yield break;

        // One test decides whether 青龙偃月刀 is offered at all, which cards may be chosen and what a
        // computer seat picks.
        bool Follows(Card card) => CanRespondAsSha(attacker, card) && attacker.MayAimSha(card, target) && attacker.ReachesWithSha(card, target);
        if (attacker.HasEquipment(EquipmentKey.QingLongYanYueDao) && attacker.GetDiscardableCards().Exists(Follows))
        {
            yield return NewGeneralsController.WaitForAiDecision(attacker);
            Card? next = null;
            // False sorts before true, so a computer seat looks at real attack cards first and at
            // convertible ones after them, the lowest skill cost first within each group.
            yield return ChooseAnswer(
                attacker,
                CardType.Sha,
                Follows,
                "【青龙偃月刀】：选择一张杀继续对该目标使用，或取消",
                () => attacker.isAI && !AiStrategy.Spares(attacker, target)
                    ? attacker.GetDiscardableCards().OrderBy(card => !Card.IsSha(card.type))
                        .ThenBy(card => AiStrategy.SkillCost(attacker, card)).FirstOrDefault(Follows)
                    : null,
                card => next = card,
                hasThought: true);
            if (next is not null)
            {
                GameAudioManager.Instance?.PlayEquipmentEffect(EquipmentKey.QingLongYanYueDao);
                yield return AttackWith(next, attacker, target, "青龙偃月刀");
                // A follow-up attack ends the method, so the axe below is reached only if no card
                // was chosen for it.
                yield break;
            }
        }

        if (!attacker.HasEquipment(EquipmentKey.GuanShiFu) || GetOwnDiscardCandidates(attacker).Count < AxePrice)
            yield break;
        var pays = false;
        yield return Offer(attacker, "【贯石斧】：是否弃置两张牌令此杀仍造成伤害", () => true, yes => pays = yes);
        // The weapon may be gone by the time the offer is answered, so it is checked again before
        // any card is paid.
        if (!pays || !attacker.HasEquipment(EquipmentKey.GuanShiFu))
            yield break;

        var paid = false;
        yield return DiscardOwnCards(attacker, AxePrice, () => paid = true);
        if (!paid)
            yield break;
        GameAudioManager.Instance?.PlayEquipmentEffect(EquipmentKey.GuanShiFu);
        if (UI_MainPanel.Instance is { } hud)
        {
            yield return Guarded(hud.ShowEffectPrompt("【贯石斧】发动：弃两张牌强制命中", PromptSeconds));
            hud.AddLog("【贯石斧】令被闪抵消的杀仍然命中");
        }
        forceOriginalHit();
    }

    /// <summary>What a seat may pay for 贯石斧: the axe does not pay for itself.</summary>
    private static List<Card> GetOwnDiscardCandidates(Player player)
        => player.GetDiscardableCards(null).FindAll(card => card != player.weapon);

    /// <summary>
    /// Calls paid only when exactly count different candidates were chosen and none of them is left
    /// in any area of the player. A cancelled selection leaves chosen empty, 0 cards instead of 2,
    /// and ends without a discard.
    /// </summary>
    private static IEnumerator DiscardOwnCards(Player player, int count, Action paid)
    {
        var candidates = GetOwnDiscardCandidates(player);
        List<Card> chosen = [];
        if (Expansion16Controller.Human(player))
        {
            yield return Guarded(UI_MainPanel.Instance!.WaitForOwnDiscardableCardsSelection(
                player, count, "【贯石斧】：选择两张牌（不能弃置贯石斧本身）", cards => chosen = cards, candidates.Contains));
            // The seat's cards may change while a human chooses, so the choice is checked against
            // a fresh list.
            candidates = GetOwnDiscardCandidates(player);
        }
        else
        {
            chosen = [.. candidates.OrderBy(card => AiStrategy.KeepValue(player, card)).Take(count)];
        }
        if (chosen.Count != count || chosen.Distinct().Count() != count || !chosen.TrueForAll(candidates.Contains))
            yield break;

        yield return Expansion16Controller.DiscardBatch(player, chosen);
        // A single chosen card that is still with the player is enough to withhold the hit.
        if (!player.GetAllCardsInAllAreas().Exists(chosen.Contains))
            paid();
    }
}
