/*
 * Lets a black attack start a duel of hand cards whose result is extra damage for that attack.
 * Pindian runs it in order: the attacker agrees, both seats pick, both cards leave their hands,
 * are shown, compared and settled, and the outcome reaches the caller through the bonus callback.
 * IsEvil decides twice, first for the points a card is worth to its player, then for whether the
 * other seat takes it.
 */
namespace Pelwick.Gameplay;

// 黯劫: 暗力 lets black cards reach further and its black attacks contest their targets; 极恶 makes black cards win.
public static partial class Expansion16Controller
{
    private const int PointsOfEvil = 3;

    /// <summary>暗力: a card from each hand; the higher one decides. Hands the attack's extra damage to <paramref name="bonus"/>.</summary>
    public static IEnumerator Pindian(Player attacker, Player target, Card sha, Action<int> bonus)
    {
        // Zero is reported before the first exit, so a duel that is refused or broken off leaves
        // the caller without extra damage.
        bonus(0);
        if (sha.Color != CardColor.Black || attacker.handCards.Count == 0 || target.handCards.Count == 0 || !Has(attacker, "暗力"))
            yield break;
        var accepted = false;
        yield return Ask(attacker, $"【暗力】：与{target.playerName}拼点？赢则此杀伤害+1，输则你摸一张牌", answer => accepted = answer, ai: !Allied(attacker, target));
        if (!accepted)
            yield break;

        Flash(attacker, "暗力");
        Card? own = null;
        Card? other = null;
        yield return PickDuelCard(attacker, card => own = card);
        yield return PickDuelCard(target, card => other = card);
        // Hands can change while the seats choose, so both picks are checked again before either
        // card moves; a duel that ends here costs nobody a card.
        if (own is null || other is null || !attacker.handCards.Contains(own) || !target.handCards.Contains(other)
            || CardManager.Instance is not { } piles)
            yield break;

        attacker.RemoveSpecificCardFromArea(own);
        target.RemoveSpecificCardFromArea(other);
        using var duel = new CardsOnShow(piles, own, other);
        foreach (var (seat, card) in new[] { (attacker, own), (target, other) })
        {
            if (IsEvil(seat, card))
                Flash(seat, "极恶");
        }
        yield return ShowCards(attacker, duel.Cards, opponent: target);

        // A black 9 played by a holder of 极恶 counts 12 and beats a red 11, while without the skill
        // it would lose 9 to 11.
        var (points, against) = (DuelPoints(attacker, own), DuelPoints(target, other));
        Log(attacker, $"拼点 {points} 对 {against}：{(points > against ? "胜" : points < against ? "负" : "平局")}");
        yield return ShowDuelResult(attacker, target, points, against);
        yield return SettleDuelCard(other, target, attacker);
        yield return SettleDuelCard(own, attacker, target);
        yield return Guarded(NewFiveController.ResolvePending());
        attacker.RefreshUI();
        target.RefreshUI();

        // A tie gives neither the extra damage nor the consolation card.
        bonus(points > against ? 1 : 0);
        if (points < against && attacker.IsAlive)
        {
            Flash(attacker, "暗力");
            yield return attacker.DrawCardsAndWait(1);
            Log(attacker, "【暗力】拼点失败，摸一张牌");
        }
    }

    private static IEnumerator PickDuelCard(Player p, Action<Card?> done)
    {
        // The computer compares points after the skill's bonus, so a holder of 极恶 prefers a black
        // 11, worth 14, to a red 13.
        if (Human(p))
            yield return PickCard(p, [.. p.handCards], "【暗力】：选择你的拼点牌", done);
        else
            done(p.handCards.MaxBy(card => DuelPoints(p, card)));
    }

    private static bool IsEvil(Player p, Card card) => card.Color == CardColor.Black && Has(p, "极恶");

    private static int DuelPoints(Player p, Card card) => card.rank + (IsEvil(p, card) ? PointsOfEvil : 0);

    private static IEnumerator ShowDuelResult(Player attacker, Player target, int points, int against)
    {
        if (BattleVfxController.Instance is not { } effects)
            yield break;
        using var resolution = ResponsePauseTracker.TrackResolution(attacker, "拼点结果");
        yield return Guarded(effects.ShowPindianResult(attacker, target, points, against));
    }

    /// <summary>极恶 takes the opponent's black card.</summary>
    private static IEnumerator SettleDuelCard(Card card, Player owner, Player opponent)
    {
        // The skill is looked up on the opponent here, not on the card's owner, so a seat's own 极恶
        // does not bring its own card back.
        if (!IsEvil(opponent, card))
            return ResponseSystem.DiscardTaken(card, owner);
        Log(opponent, $"因【极恶】获得{owner.playerName}的【{card.DisplayName}】");
        return Gain(opponent, card, from: owner, publicCard: true);
    }
}
