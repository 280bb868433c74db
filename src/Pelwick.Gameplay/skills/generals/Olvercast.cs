/*
 * Strengthens an attack through DrawTheBow, which writes its bonuses into the ShaEffect it is
 * given, and lets other seats shoot at the one whose turn ended. ShootAfter walks the seats and
 * runs OfferShot for each, which filters the usable attacks, asks, and plays the chosen card as a
 * virtual attack.
 */
namespace Pelwick.Gameplay;

// Olvercast: 烈弓 reaches everybody and hurts the strong, 穿杨 shoots after other seats' turns.
public static partial class FiveTigerRules
{
    private static IEnumerator DrawTheBow(Player attacker, Player target, ShaEffect effect)
    {
        // Ties count for both conditions: with 3 cards against 3 and 2 health against 4, the
        // attack cannot be dodged and deals 1 more. Both results are fixed before the question, so
        // the effect matches what was offered.
        var outnumbers = attacker.handCards.Count >= target.handCards.Count;
        var isWeaker = attacker.currentHP <= target.currentHP;
        if (!outnumbers && !isWeaker)
            yield break;

        var accepted = false;
        var gains = (outnumbers ? " 目标不能使用闪。" : "") + (isWeaker ? " 伤害+1。" : "");
        yield return Expansion16Controller.Ask(attacker, $"【烈弓】：对{target.playerName}发动本次满足的效果？{gains}", yes => accepted = yes);
        if (!accepted)
            yield break;
        effect.cannotDodge |= outnumbers;
        effect.damageBonus += isWeaker ? 1 : 0;
        Expansion16Controller.Flash(attacker, "烈弓");
    }

    /// <summary>穿杨: every holder may answer the turn that has just ended, in seat order.</summary>
    private static IEnumerator ShootAfter(Player current)
    {
        var seats = Expansion16Controller.Players;
        var ended = Math.Max(0, seats.IndexOf(current));
        // Starts at 1 to leave out the current seat and wraps round: with 4 seats and index 2, the
        // order is 3, 0, 1.
        for (var step = 1; step < seats.Count; step++)
            yield return Routine.Guarded(OfferShot(seats[(ended + step) % seats.Count], current));
    }

    private static IEnumerator OfferShot(Player p, Player current)
    {
        if (!p.IsAlive || !Expansion16Controller.Has(p, "穿杨") || p.handCards.Count < current.handCards.Count
            || Expansion16Controller.HandBlocked(p))
            yield break;

        var reaches = TurnManager.Instance is { } turns && turns.IsInAttackRange(p, current);
        // Out of range, a card still qualifies if it ignores distance by itself.
        var attacks = p.handCards.FindAll(card => Card.IsSha(card.type) && (reaches || IgnoresDistance(p, card)) && p.MayAimSha(card, current));
        if (attacks.Count == 0)
            yield break;

        var accepted = false;
        yield return Expansion16Controller.OfferSkill(
            p, "穿杨", $"立即对{current.playerName}使用一张杀", yes => accepted = yes, ai: TurnManager.Instance!.IsEnemy(p, current));
        if (!accepted)
            yield break;
        Card? arrow = null;
        yield return Expansion16Controller.PickCard(p, attacks, "【穿杨】：选择要使用的杀", card => arrow = card);
        if (arrow is not null)
            yield return Expansion16Controller.VirtualSha(p, current, "穿杨", arrow);
    }
}
