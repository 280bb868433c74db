namespace Pelwick.Gameplay;

// Attacks: at whom, with how much damage, and whether to drink first.
public static partial class AiStrategy
{
    private static Decision? EvaluateSha(Player ai, Card card, bool isConvertedSha)
    {
        if (isConvertedSha && IsTooGoodForSha(card))
            return null;

        var enemies = EnemiesOf(ai);
        var most = isConvertedSha ? 1 : ai.MostTargets(card);
        List<Player> targets = [];
        var score = 0;
        while (targets.Count < most)
        {
            var best = AimSha(ai, card, isConvertedSha, enemies, targets);
            if (best is null)
                break;
            score += targets.Count == 0 ? best.Score : 2;
            targets = best.Targets;
        }
        if (targets.Count == 0)
            return null;

        // A converted card is never a plain attack by its own type, so a conversion costs one point in all.
        if (card.type != CardType.Sha)
            score++;
        if (isConvertedSha)
            score -= 2;
        return new() { Card = card, Targets = targets, Score = score, IsConvertedSha = isConvertedSha };
    }

    /// <summary>The attack at the best enemy who is not among its <paramref name="targets"/> yet.</summary>
    /// <param name="wine">Will be drunk first.</param>
    private static Decision? AimSha(Player ai, Card card, bool converted, List<Player> enemies, List<Player> targets, Card? wine = null)
    {
        Decision? best = null;
        foreach (var enemy in enemies)
        {
            if (targets.Contains(enemy) || !CanHurt(ai, card, enemy, converted))
                continue;
            Decision play = new()
            {
                Card = card,
                SecondCard = wine,
                Targets = [.. targets, enemy],
                Score = ShaTargetScore(ai, card, enemy, converted, wine),
                IsConvertedSha = converted,
            };
            if (IsBetterAim(ai, play, best) && !IsBlunder(ai, play))
                best = play;
        }
        return best;
    }

    /// <summary>The attack is allowed, is not stopped by armour and burns no friend.</summary>
    private static bool CanHurt(Player ai, Card card, Player target, bool converted)
        => (converted ? ai.CanUseConvertedSha(card, target, ignorePlayPhaseLimit: false) : ai.CanPlayCard(card, target))
            && (converted || card.type == CardType.Sha || !WouldChainToAlly(ai, target))
            && CanStrike(ai, card, target, converted);

    private static int ShaTargetScore(Player ai, Card card, Player target, bool converted, Card? wine = null)
    {
        var damage = ExpectedShaDamage(ai, card, target, converted, wine);
        var kills = Kills(damage, target);
        var score = kills ? 13 : 7;
        if (target.shieldValue >= damage)
            score -= 3;
        if (ShaIsReliable(ai, card, target))
            score += 2;
        if (target.handCards.Count == 0)
            score += 2;
        if (target.currentHP >= ai.currentHP && Expansion16Controller.Has(ai, "找茬"))
            score += ai.currentHP < ai.maxHP ? 6 : 3;
        if (kills && ai.pack.shiPinActive)
            score += 3;

        if (BurnsRattan(ai, card, target, converted))
            score += 2;
        if (!converted && card.type != CardType.Sha)
            score += WouldChainToEnemy(ai, target) ? 2 : 1;
        return score;
    }

    /// <summary>A cat with lives left only falls for a moment: as long as an open friend of it lives, he is the one to beat.</summary>
    private static bool Kills(int damage, Player enemy)
        => damage >= enemy.currentHP + enemy.shieldValue
            && !(TurnManager.HasAnotherLife(enemy)
                && Expansion16Controller.Living.Exists(friend => friend != enemy && TurnManager.Instance!.AreKnownAllies(friend, enemy)));

    internal static int ExpectedShaDamage(Player player, Card card, Player target, bool converted, Card? wine = null)
    {
        var damage = 1 + player.ShaDamageBonusAmount + (wine is null ? 0 : 1);
        if (Expansion16Controller.Has(player, "惯性"))
            damage += player.handCards.Count(held => held != card && held != wine);
        if (card.suit == CardSuit.Heart && Expansion16Controller.Has(player, "武圣"))
            damage++;
        if (target.currentHP >= player.currentHP && Expansion16Controller.Has(player, "烈弓"))
            damage++;
        if (CanPayForShield(player))
            damage++;
        if (Expansion16Controller.Has(player, "泰山压顶"))
            damage++;
        if (Expansion16Controller.Has(player, "肘击") && HasAnyEquipmentCard(player))
            damage++;
        if (target.handCards.Count == 0 && player.HasEquipment(EquipmentKey.GuDingDao))
            damage++;

        if (IgnoresArmor(card, player.weapon))
            return damage;
        if (target.HasEquipment(EquipmentKey.BaiYinShiZi))
            return 1;
        return BurnsRattan(player, card, target, converted) ? damage + 1 : damage;
    }

    private static bool IgnoresArmor(Card card, Card? weapon)
        => Player.IsEquipment(weapon, EquipmentKey.QingGangJian) || card is ShaCard { IgnoreArmor: true };

    private static bool BurnsRattan(Player ai, Card card, Player target, bool converted)
        => target.HasEquipment(EquipmentKey.TengJia)
            && (ai.HasEquipment(EquipmentKey.ZhuQueYuShan) || (card.type == CardType.HuoSha && !converted));

    /// <summary>我的刀盾 hurts its holder to make an attack certain, which it can bear now.</summary>
    private static bool CanPayForShield(Player player)
        => (player.shieldValue > 0 || player.currentHP > 1) && Expansion16Controller.Has(player, "我的刀盾");

    private static bool HasAnyEquipmentCard(Player player)
        => (player.weapon ?? player.armor ?? player.offensiveHorse ?? player.defensiveHorse) is not null
            || player.handCards.Exists(card => card.IsEquipment);

    /// <summary>The target will not dodge.</summary>
    private static bool ShaIsReliable(Player player, Card card, Player target)
    {
        if (target.handCards.Count == 0 && !target.HasEquipment(EquipmentKey.BaGuaZhen))
            return true;
        return Expansion16Controller.LitangMakesUnrespondable(player, card) || CanPayForShield(player)
            || (player.handCards.Count - 1 >= target.handCards.Count && Expansion16Controller.Has(player, "烈弓"));
    }

    /// <summary>An attack that nobody dodges would hurt the target.</summary>
    /// <param name="weaponOverride">The answer is as if the seat wore this weapon.</param>
    public static bool CanStrike(Player? ai, Card? card, Player? target, bool converted = false, Card? weaponOverride = null)
        => ai.Exists() && target.Exists() && card is not null && !IsBeyondHarm(ai, target) && !PardovenController.Protected(target)
            && PassesArmor(ai, card, target, converted, weaponOverride);

    internal static bool PassesArmor(Player ai, Card card, Player target, bool converted = false, Card? weaponOverride = null)
    {
        var weapon = weaponOverride ?? ai.weapon;
        if (IgnoresArmor(card, weapon))
            return true;
        if (Player.IsEquipment(target.armor, EquipmentKey.RenWangDun))
            return card.Color != CardColor.Black;
        if (!Player.IsEquipment(target.armor, EquipmentKey.TengJia))
            return true;
        return (!converted && card.type is CardType.HuoSha or CardType.LeiSha)
            || (Player.IsEquipment(weapon, EquipmentKey.ZhuQueYuShan) && !WouldChainToAlly(ai, target));
    }

    /// <summary>Wine is worth what it adds to the attack that will follow.</summary>
    private static Decision? EvaluateWine(Player player, Card wine)
    {
        if (!player.CanPlayCard(wine, player))
            return null;

        var enemies = EnemiesOf(player);
        Decision? attack = null;
        foreach (var card in player.GetDiscardableCards())
        {
            if (card == wine || !CanServeAsSha(player, card))
                continue;
            if (AimSha(player, card, !Card.IsSha(card.type), enemies, [], wine) is { } play && IsBetterAim(player, play, attack))
                attack = play;
        }
        var score = attack is null ? 0 : WineScore(player, attack);
        return score > 0 ? OnSelf(player, wine, score) : null;
    }

    private static int WineScore(Player player, Decision attack)
    {
        var enemy = attack.Targets[0];
        if (enemy.HasEquipment(EquipmentKey.BaiYinShiZi) && !IgnoresArmor(attack.Card, player.weapon))
            return 0;
        var kills = Kills(ExpectedDamage(player, attack, enemy), enemy);
        // The last health point is worth more: the wine could save it.
        if (!kills && player.currentHP <= 1)
            return 0;
        return (kills ? 14 : 8) + (ShaIsReliable(player, attack.Card, enemy) ? 3 : 0);
    }

    /// <summary>With how many cards, apart from one that is being spent, the seat can answer a demand for an attack.</summary>
    private static int CountShaResponses(Player player, Card? spent)
    {
        var count = 0;
        foreach (var card in player.GetDiscardableCards())
        {
            if (card != spent && (Card.IsSha(card.type) || player.CanConvertToSha(card)))
                count++;
        }
        return count;
    }

    /// <summary>Once the card is spent, the seat can still attack the target.</summary>
    private static bool HasFollowUpSha(Player? ai, Player? target, Card? spentCard)
    {
        if (!ai.Exists() || !target.Exists())
            return false;
        foreach (var card in ai.handCards)
        {
            if (card == spentCard)
                continue;
            if (Card.IsSha(card.type) ? ai.CanPlayCard(card, target) : ai.CanUseConvertedSha(card, target, ignorePlayPhaseLimit: false))
                return true;
        }
        return false;
    }

    /// <summary>An attack, or a card that a skill makes one and that is no loss as such.</summary>
    private static bool CanServeAsSha(Player player, Card card)
        => Card.IsSha(card.type) || (!IsTooGoodForSha(card) && player.CanConvertToSha(card));

    private static bool IsTooGoodForSha(Card card) => card.type is CardType.Tao or CardType.WuXieKeJi or CardType.WuZhongShengYou;

    private static bool MayStillAttack(Player player)
        => !player.HasUsedShaThisTurn || player.extraShaUsesForTurn > 0 || player.HasUnlimitedSha;
}
