/*
 * Scores equipment cards for a computer seat and decides whether one should replace what the seat
 * wears. EvaluateEquipment asks in turn whether attacks alone settle a weapon, whether the slot is
 * empty, whether the new piece is worth more, and whether a weapon at least reaches a new enemy.
 * EquipmentValue is the common scale, which SkillCost also reads for worn cards. Nothing is stored
 * between calls, and the distance checks need a TurnManager.Instance.
 */
namespace Pelwick.Gameplay;

// What equipment is worth, and when to change it.
public static partial class AiStrategy
{
    private static Decision? EvaluateEquipment(Player ai, Card card)
    {
        if (card.Slot is not { } slot || !ai.CanPlayCard(card, ai)
            || (slot == EquipmentSlot.OffensiveHorse && Expansion16Controller.HasSnowLeopard(ai)))
            return null;
        // A true result with score 0 refuses the weapon outright; a false one leaves the choice to
        // the comparison below, and the score is ignored.
        if (slot == EquipmentSlot.Weapon && card is NamedEquipmentCard weapon && TryJudgeBySha(ai, weapon, out var score))
            return score > 0 ? OnSelf(ai, card, score) : null;

        if (ai.GetEquipment(slot) is not { } current)
            return OnSelf(ai, card, CanAttackThanksTo(ai, card) ? 12 : 5);

        var gain = EquipmentValue(ai, card) - EquipmentValue(ai, current);
        // Losing the worn armour heals, so an equal piece can still replace it: gain 0 becomes 6
        // and the score 8.
        if (HealsWhenTakenOff(ai, current))
            gain += 6;
        // The skill benefits only help to decide here. AddPlayBenefits adds them to the score
        // later, so counting them in it now would count them twice. With gain -3 and a benefit of
        // 5 the score is 2, and 7 after that.
        if (gain + CardPlayBenefit(ai, card.category) + EquipmentDrawBenefit(ai, card) > 0)
            return OnSelf(ai, card, Math.Max(gain, 0) + 2);
        // A weapon that lost the comparison may still be worn for its reach.
        if (slot != EquipmentSlot.Weapon || !ReachesFurther(ai, card))
            return null;
        return OnSelf(ai, card, ai.GetShaCardOrConversion() is null ? 4 : 12);
    }

    /// <summary>The better piece of a slot, as the other would only be thrown away for it, unless that one draws a card or heals on
    /// the way.</summary>
    private static bool IsWornBefore(Player ai, Card card, Card other)
    {
        // On equal values the candidate counts as the worse piece, so the one met first stays
        // ahead unless the candidate draws or heals.
        var isBetter = EquipmentValue(ai, card) > EquipmentValue(ai, other);
        var worse = isBetter ? other : card;
        return HealsWhenTakenOff(ai, worse) || EquipmentDrawBenefit(ai, worse) > 0 ? !isBetter : isBetter;
    }

    private static bool HealsWhenTakenOff(Player wearer, Card? card)
        => Player.IsEquipment(card, EquipmentKey.BaiYinShiZi) && wearer.currentHP < wearer.maxHP;

    /// <summary>
    /// Some weapons are first of all a number of attacks. True when that alone decides, with no score for "keep what you
    /// wear".
    /// </summary>
    private static bool TryJudgeBySha(Player ai, NamedEquipmentCard weapon, out int score)
    {
        score = 0;
        if (weapon.Key == EquipmentKey.ZhuGeLianNu)
        {
            if (ai.HasUnlimitedSha)
                return false;
            // Only attacks beyond those the seat may still make anyway count. Three options with
            // the normal attack unused and no extras leave 2, which scores 18.
            var further = CountShaOptionsWithWeapon(ai, weapon) - (ai.HasUsedShaThisTurn ? 0 : 1) - ai.extraShaUsesForTurn;
            score = 14 + Math.Min(2 * further, 8);
            return further > 0;
        }

        var options = CountShaOptionsWithWeapon(ai, ai.weapon);
        // The score is still 0 here, so true means keeping the worn weapon while it allows attacks
        // that would otherwise be lost.
        if (options > 0)
            return Player.IsEquipment(ai.weapon, EquipmentKey.ZhuGeLianNu) && !ai.HasUnlimitedShaBySkill && (options > 1 || ai.HasUsedShaThisTurn);
        score = 8;
        return weapon.Key == EquipmentKey.ZhangBaSheMao && MayStillAttack(ai) && CanPayForZhangBa(ai, weapon);
    }

    /// <summary>丈八蛇矛 would make attacks of cards that the seat can do without.</summary>
    private static bool CanPayForZhangBa(Player ai, NamedEquipmentCard spear)
    {
        // The spear itself cannot pay, as it leaves the hand when worn.
        var payments = ai.handCards.FindAll(card => card != spear && KeepValue(ai, card) < 6);
        if (payments.Count < 2)
            return false;
        foreach (var enemy in EnemiesOf(ai))
        {
            if (TurnManager.Instance!.GetDistance(ai, enemy) > spear.AttackRange)
                continue;
            foreach (var payment in payments)
            {
                // One fitting card is enough, because the pair takes suit and rank from its first
                // card and the second only adds to the price.
                if (CanStrike(ai, new ShaCard(payment.suit, payment.rank), enemy, converted: false, spear))
                    return true;
            }
        }
        return false;
    }

    private static bool CanAttackThanksTo(Player ai, Card card) => ReachesFurther(ai, card) && ai.GetShaCardOrConversion() is not null;

    /// <summary>The card brings an enemy into reach.</summary>
    private static bool ReachesFurther(Player ai, Card card)
    {
        var reach = TurnManager.Instance!.GetAttackRange(ai);
        var newReach = card.Slot switch
        {
            EquipmentSlot.Weapon => card.AttackRange,
            EquipmentSlot.OffensiveHorse => reach + 1,
            _ => 0,
        };
        if (newReach <= reach)
            return false;
        foreach (var enemy in EnemiesOf(ai))
        {
            var distance = TurnManager.Instance!.GetDistance(ai, enemy);
            // With reach 1 and a weapon of range 3, enemies at distance 2 or 3 count, but one at
            // distance 1 was in reach already.
            if (distance > reach && distance <= newReach)
                return true;
        }
        return false;
    }

    /// <summary>How many hand cards could hurt somebody as attacks if the seat wore this weapon.</summary>
    private static int CountShaOptionsWithWeapon(Player ai, Card? weapon)
    {
        if (Expansion16Controller.HandBlocked(ai))
            return 0;
        var enemies = EnemiesOf(ai);
        var count = 0;
        foreach (var card in ai.handCards)
        {
            if (card == weapon || !CanServeAsSha(ai, card))
                continue;
            foreach (var enemy in enemies)
            {
                if (WouldReach(ai, card, enemy, weapon) && CanStrike(ai, card, enemy, !Card.IsSha(card.type), weapon))
                {
                    count++;
                    // A card can be spent once, so it counts once however many enemies it could
                    // hit.
                    break;
                }
            }
        }
        return count;
    }

    private static bool WouldReach(Player ai, Card card, Player enemy, Card? weapon)
        => ai.generalId == GeneralId.Rider || ai.mamaNoDistance || ai.fishShaNoDistance || enemy.pack.sealedBy == ai
            || FiveTigerRules.IgnoresDistance(ai, card)
            || TurnManager.Instance!.GetDistance(ai, enemy) <= (weapon?.AttackRange ?? 1);

    internal static int EquipmentValue(Player player, Card? card)
    {
        if (card is null)
            return 0;
        var reach = card.Slot == EquipmentSlot.Weapon ? 2 * card.AttackRange : 0;
        if (card is not NamedEquipmentCard named)
            return reach > 0 ? reach : 5;
        // Two responses make the first case 10, and four or more reach its cap of 16. A seat with
        // unlimited attacks by skill falls through to the last case, where only range counts.
        return named.Key switch
        {
            EquipmentKey.ZhuGeLianNu when !player.HasUnlimitedShaBySkill => 4 + Math.Min(3 * CountShaResponses(player, spent: null), 12),
            EquipmentKey.QingGangJian => reach + (EnemiesOf(player).Exists(enemy => enemy.armor is not null) ? 7 : 2),
            EquipmentKey.ZhuQueYuShan => reach + (EnemiesOf(player).Exists(enemy => enemy.HasEquipment(EquipmentKey.TengJia)) ? 6 : 2),
            EquipmentKey.BaGuaZhen => 9,
            EquipmentKey.RenWangDun => 8,
            EquipmentKey.TengJia => EnemiesOf(player).Exists(MayBurnRattan) ? 3 : 7,
            EquipmentKey.BaiYinShiZi => player.currentHP < 3 ? 8 : 6,
            _ => reach > 0 ? reach + 2 : 5,
        };
    }

    private static bool MayBurnRattan(Player enemy)
        => enemy.HasEquipment(EquipmentKey.ZhuQueYuShan) || Expansion16Controller.Has(enemy, "烈弓");
}
