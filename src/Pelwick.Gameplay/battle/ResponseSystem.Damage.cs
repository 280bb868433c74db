/*
 * Adds up the bonuses on a hit, applies it through TakeDamageAndWait and passes elemental damage
 * on to other chained seats. DealDamageAndWait raises the amount step by step, hits the first
 * target and, if the damage gets through, runs ResolveChainDamage for the seats that were chained
 * before the hit. Both take the chain off in the onDamageApplied callback, so a seat whose damage
 * did not get through keeps it.
 */
namespace Pelwick.Gameplay;

// Damage of cards and skills, and how fire and thunder run along chained seats.
public partial class ResponseSystem
{
    /// <summary>
    /// Deals damage with everything that the source adds to it. Fire and thunder that get through to a chained seat
    /// spread to the other chained ones, with the same amount.
    /// </summary>
    public IEnumerator DealDamageAndWait(
        Player? target, int amount, Player? source, DamageNature nature = DamageNature.Normal, bool ignoreTargetArmor = false)
    {
        if (!target.Exists() || amount <= 0)
            yield break;

        // Remembered so that only a match that ends during the hit stops the spread; damage dealt
        // without a running match still spreads.
        var matchWasRunning = TurnManager.Instance is { IsGameRunning: true };
        var firstDamage = Expansion16Controller.BoostDamage(source, amount);
        if (!ignoreTargetArmor && BurnsRattan(target, nature))
        {
            firstDamage++;
            yield return Announce(EquipmentKey.TengJia, $"【藤甲】令{target.playerName}受到的火焰伤害+1", "【藤甲】发动：火焰伤害+1");
        }
        if (source.Exists())
            yield return Guarded(BeskornController.TryElbowBoost(source, target, firstDamage, ignoreTargetArmor, boosted => firstDamage = boosted));

        if (nature == DamageNature.Normal || !target.IsChained)
        {
            yield return target.TakeDamageAndWait(firstDamage, source, ignoreTargetArmor, nature, skipElbowBoost: true);
            yield break;
        }

        // Listed before the hit, because the callback below unchains the target. The target itself
        // is normally in the list, so fewer than two entries mean that there is nobody to pass the
        // damage to.
        var chained = ChainedPlayers();
        var applied = false;
        yield return target.TakeDamageAndWait(firstDamage, source, ignoreTargetArmor, nature, skipElbowBoost: true, onDamageApplied: through =>
        {
            if (!through)
                return;
            applied = true;
            Unchain(target);
        });
        if (!applied || chained.Count < 2 || (matchWasRunning && TurnManager.Instance is not { IsGameRunning: true }))
            yield break;

        GameAudioManager.Instance?.PlayTrickEffect(CardType.TieSuoLianHuan);
        UI_MainPanel.Instance?.AddLog("属性伤害触发铁索连环传导");
        yield return Expansion16Controller.HealthTargetGap();
        // Seats may have lost their chain while the first hit was resolved, so the list is checked
        // against the present state.
        chained.RemoveAll(seat => seat == target || !seat.IsChained);
        yield return Expansion16Controller.ResolveHealthTargets(
            chained, target, seat => ResolveChainDamage(seat, firstDamage, source, nature), stopIfSourceDies: false);
    }

    private static List<Player> ChainedPlayers()
    {
        var chained = new List<Player>();
        foreach (var seat in TurnManager.Instance?.players ?? [])
        {
            if (seat.Exists() && seat.IsAlive && seat.IsChained)
                chained.Add(seat);
        }
        return chained;
    }

    /// <summary>
    /// The amount arrives with the first target's bonuses in it, and this seat's own 藤甲 adds to a
    /// copy. With no other bonuses, 1 fire damage on a first target in 藤甲 becomes 2; a chained seat
    /// in 藤甲 then takes 3, one without it 2.
    /// </summary>
    private IEnumerator ResolveChainDamage(Player player, int propagatedDamage, Player? source, DamageNature nature)
    {
        if (!player.IsChained)
            yield break;

        var damage = propagatedDamage;
        if (BurnsRattan(player, nature))
        {
            damage++;
            yield return Announce(EquipmentKey.TengJia, $"【藤甲】令{player.playerName}受到的传导火焰伤害+1", "【藤甲】发动：传导火焰伤害+1");
        }
        yield return player.TakeDamageAndWait(damage, source, nature: nature, onDamageApplied: through =>
        {
            if (!through)
                return;
            RoleRules.NoteUse(source, player);
            Unchain(player);
        });
    }

    private static void Unchain(Player player)
    {
        player.IsChained = false;
        UI_MainPanel.Instance?.RefreshAll();
    }

    private static bool BurnsRattan(Player player, DamageNature nature)
        => nature == DamageNature.Fire && player.HasEquipment(EquipmentKey.TengJia);
}
