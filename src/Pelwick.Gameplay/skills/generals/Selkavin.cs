/*
 * Rewards each change of horse with two cards, and lets an attack silence its target and then
 * judge for either a hit that cannot be dodged or two cards.
 */
namespace Pelwick.Gameplay;

// Selkavin: 马术 lives on horses, 铁骑 rides its target's skills down.
public static partial class FiveTigerRules
{
    /// <summary>马术. Horses come and go in the middle of other moves, so nobody waits for the draw.</summary>
    public static void HorseChanged(Player p, Card horse, bool equipped)
    {
        if (!horse.IsHorse || !p.IsAlive || !Expansion16Controller.Has(p, "马术"))
            return;
        // Only putting a horse on adds a use of Sha; losing one still draws.
        if (equipped)
            p.extraShaUsesForTurn++;
        Expansion16Controller.Flash(p, "马术");
        p.DrawCards(2, animate: true);
    }

    private static IEnumerator RideDown(Player attacker, Player target, ShaEffect effect)
    {
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(
            attacker, "铁骑", $"令{target.playerName}非锁定技失效至本回合结束，并判定：红色强制命中，黑色摸两张牌", yes => accepted = yes);
        if (!accepted)
            yield break;

        Expansion16Controller.Flash(attacker, "铁骑");
        // Suppression comes before the judgment, so it holds whatever the colour.
        Suppress(target);
        Card? judgment = null;
        yield return Expansion16Controller.Judge(
            attacker,
            $"铁骑 · 目标{target.playerName}",
            card => judgment = card,
            "红色：此杀不能被闪避；黑色：摸两张牌",
            card => card.Color == CardColor.Red
                ? $"红色，对{target.playerName}的此杀不能被闪避"
                : $"黑色，{attacker.playerName}摸两张牌");
        // The flag sits on this one Sha's effect. A missing judgment matches neither colour and
        // changes nothing.
        if (judgment?.Color == CardColor.Red)
            effect.cannotDodge = true;
        else if (judgment?.Color == CardColor.Black)
            yield return attacker.DrawCardsAndWait(2);
    }
}
